#pragma once

#include <cstdint>
#include <string>

#include "engine/files/named_fields.h"

// A player as a row of an online database.
struct DatabaseUser {
  std::string Name, FacebookID;
  std::int64_t TimeStamp = 0;
  std::string StoredData;

  void Fields(FieldVisitor& field) { FIELDS(Name, FacebookID, TimeStamp, StoredData); }
};
