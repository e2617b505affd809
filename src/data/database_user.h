#pragma once

#include <cstdint>
#include <string>

#include "engine/files/fields.h"

// A player as a row of an online database.
struct DatabaseUser {
  std::string Name, FacebookID;
  std::int64_t TimeStamp = 0;
  std::string StoredData;

  void Fields(FieldVisitor& field) {
    field("Name", Name);
    field("FacebookID", FacebookID);
    field("TimeStamp", TimeStamp);
    field("StoredData", StoredData);
  }
};
