#include "services/account/sign_ins.h"

#include <algorithm>
#include <filesystem>

#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"

namespace {

constexpr std::string_view kGoogleIdKey = "GoogleLoginUserIDKey";

Preferences& SignIns() {
  static Preferences signIns;
  return signIns;
}

// For sign-ins saved without their owner: the player who synced last, or else the current one.
std::string LikelyOwner() {
  return std::ranges::max_element(Settings().Users, {},
                                  [](const auto& user) {
                                    const auto& [name, player] = user;
                                    return std::pair(player->LastOnlineSaveTimeStamp,
                                                     player == Settings().User);
                                  })
      ->first;
}

}  // namespace

// Older games kept one sign-in for each provider, in a file of its own.
void OpenSignIns() {
  SignIns().Open(UserFilePath("sign-ins"));
  for (const auto& [provider, file] : {std::pair(Provider::Facebook, "sign-in-facebook.json"),
                                       {Provider::Google, "sign-in-google.json"}}) {
    const auto old = ReadProof(ReadUserFile(file).value_or(""), provider);
    if (!old) continue;
    KeepSignIn(Prefs().GetString("SignedInPlayer", LikelyOwner()), *old);
    std::error_code error;
    const bool isKept = SignIns().HasFile() && SignIns().Flush();
    if (isKept) std::filesystem::remove(UserFilePath(file), error);
  }
}

std::optional<Proof> SignInOf(const std::string& player) {
  return ReadProof(SignIns().GetString(player));
}

void KeepSignIn(const std::string& player, const Proof& proof) {
  if (player.empty() || SignInOf(player)) return;
  if (proof.provider == Provider::Google) Prefs().SetString(kGoogleIdKey, proof.userId);
  SignIns().SetString(player, ToJsonText(proof));
  SignIns().Flush();
}

void ForgetSignIn(const std::string& player) {
  Prefs().Remove(kGoogleIdKey);
  SignIns().Remove(player);
  SignIns().Flush();
}
