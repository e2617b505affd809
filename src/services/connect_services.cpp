#include "services/connect_services.h"

void ConnectServices() {}
