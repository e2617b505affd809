#pragma once

#include "services/net/account_backend.h"

// Identifies this device as an anonymous user, for analytics and for deleting an account.
class FirebaseManager {
 public:
  // Calls `onComplete` at once, and only the first time, if the event sink is ready.
  void Init(const std::function<void()>& onComplete);
  bool IsFirebaseReady() const { return !_user.empty(); }

  // The session proves whose account it is: without one nothing is sent.
  void SubmitAccDeletion(const Session& session, IAccountBackend::Done done) const;

 private:
  std::string _user;
};
FirebaseManager& TheFirebase();
