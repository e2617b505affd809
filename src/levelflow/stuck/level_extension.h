#pragma once

#include <string>
#include <string_view>

struct MatchBoardData;
struct UserData;

// More moves or minutes for a level that has run out of them. An amount is minutes for a player in
// timed mode, and moves for all others.

enum class PaidWith { Gems, Advert, Refill };

int ExtensionPrice();  // gems
float ExtensionAmount(const UserData& player, PaidWith payment);

// Takes the payment and continues the level. Without payment, returns false and changes nothing.
bool ExtendLevel(UserData& player, MatchBoardData& level, PaidWith payment);

std::string_view OutOfTimeLayout(const UserData& player);  // a template's name
std::string AmountText(const UserData& player, PaidWith payment);
// How far the player has come, and what an advert would bring.
std::string StateText(const UserData& player, const MatchBoardData& level, bool isAdvertReady);
