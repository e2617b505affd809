#pragma once

#include <functional>
#include <memory>

// The player's online account, as the windows know it. It works as it stands for a device without
// one: nobody is signed in, and no account can be deleted.
class AccountService {
 public:
  enum class Provider { None, Apple, Facebook, Google };
  virtual ~AccountService() = default;

  virtual Provider SignedInWith() const { return Provider::None; }
  virtual void SubmitDeletion(std::function<void(bool deleted)> done);  // answers in a later frame
  virtual void GetRollBackSave() {}  // takes up the account's older copy of the save
};
AccountService& TheAccount();
void SetAccountService(std::unique_ptr<AccountService> service);
