#pragma once

#include "services/net/account_backend.h"

// Knows this device as a user without a name, for analytics and for the deletion of an account.
class FirebaseManager {
 public:
  // Once. The sinks of this game know at once whether they can work, and `onComplete` is called
  // only when they can.
  void Init(const std::function<void()>& onComplete);
  bool IsFirebaseReady() const { return !_user.empty(); }

  // The session proves whose account it is: without one nothing is sent.
  void SubmitAccDeletion(const Session& session, IAccountBackend::Done done) const;

 private:
  std::string _user;
};
FirebaseManager& TheFirebase();
