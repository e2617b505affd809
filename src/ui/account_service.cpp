#include "ui/account_service.h"

#include "engine/time/clock.h"

namespace {

std::unique_ptr<AccountService>& Current() {
  static std::unique_ptr<AccountService> service = std::make_unique<AccountService>();
  return service;
}

}  // namespace

AccountService& TheAccount() {
  return *Current();
}
void SetAccountService(std::unique_ptr<AccountService> service) {
  Current() = std::move(service);
}

void AccountService::SubmitDeletion(std::function<void(bool deleted)> done) {
  GameClock().After(0, [done = std::move(done)] { done(false); });
}
