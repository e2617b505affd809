#pragma once

#include <string>
#include <string_view>

std::string LowerCase(std::string_view text);  // UTF-8, in any of our languages
