#include "app/localization/count_of.h"

#include "app/localization/localer.h"

std::string CountOf(int count, std::string_view key) {
  return Localer::GetText("CountOf", count, NameForCount(count, key));
}

std::string NameForCount(int count, std::string_view key) {
  const std::string plural = Localer::GetText(std::string(key) + "_plural");
  return count == 1 || plural.starts_with('#') ? Localer::GetText(key) : plural;
}
