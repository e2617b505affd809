#include "services/firebase_manager.h"

#include "engine/machine/platform.h"

FirebaseManager& TheFirebase() {
  static FirebaseManager manager;
  return manager;
}

void FirebaseManager::Init(const std::function<void()>& onComplete) {
  if (IsFirebaseReady() || !Online().firebase->IsReady()) return;
  _user = LastingGuid("FirebaseUserId");
  onComplete();
}

void FirebaseManager::SubmitAccDeletion(const Session& session, IAccountBackend::Done done) const {
  if (!IsFirebaseReady() || session.ticket.empty()) {
    return InALaterFrame([done] { done({.error = "nobody is signed in"}); });
  }
  Online().accounts->DeleteAccount(session,
                                   {{"firebaseId", _user},
                                    {"playfabId", session.playerId},
                                    {"authCode", Prefs().GetString("AppleAuthCode")}},
                                   std::move(done));
}
