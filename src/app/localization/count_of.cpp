/*
 * Puts a number and a thing's name into the language's pattern; zero takes the plural, and a
 * missing plural falls back to the plain key.
 */
#include "app/localization/count_of.h"

#include "app/localization/localer.h"

std::string CountOf(int count, std::string_view key) {
  return Localer::GetText("CountOf", count, NameForCount(count, key));
}

std::string NameForCount(int count, std::string_view key) {
  const std::string plural = std::string(key) + "_plural";
  return Localer::GetText(count != 1 && Localer::HasText(plural) ? plural : key);
}
