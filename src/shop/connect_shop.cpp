#include "shop/connect_shop.h"

void ConnectShop() {}
