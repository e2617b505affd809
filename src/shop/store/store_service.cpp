#include "shop/store/store_service.h"

#include "engine/files/named_fields.h"

void StorePurchase::Fields(FieldVisitor& field) {
  FIELDS(transactionId, productId, note);
}
