#pragma once

#include "services/net/account_backend.h"

// Which of this device's players are signed in, and as whom. Each stays signed in until they
// sign out. Sign-ins are kept apart from the save, which may be sent elsewhere.
void OpenSignIns();
std::optional<Proof> SignInOf(const std::string& player);
void KeepSignIn(const std::string& player, const Proof& proof);  // unless they have one
void ForgetSignIn(const std::string& player);
