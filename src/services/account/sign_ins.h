#pragma once

#include "services/net/account_backend.h"

// Who of this device's players is signed in, and as whom. Each has a sign-in of their own, which
// ends only when they end it. It is kept apart from the save, which may be sent elsewhere.
void OpenSignIns();
std::optional<Proof> SignInOf(const std::string& player);
void KeepSignIn(const std::string& player, const Proof& proof);  // unless they have one
void ForgetSignIn(const std::string& player);
