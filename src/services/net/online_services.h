#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "services/net/service_settings.h"

// The interfaces between the game and outside providers. Every call that takes a callback runs
// it exactly once, on the main thread, in a later frame.

using StringMap = std::map<std::string, std::string, std::less<>>;

// Named texts that are set remotely.
class IRemoteValues {
 public:
  enum class Origin { Default, Cached, Remote };
  virtual ~IRemoteValues() = default;

  virtual void Fetch(std::function<void(Origin)> done) = 0;
  virtual const StringMap& Values() const = 0;
};

enum class AdKind { Interstitial, Rewarded };
enum class AdEnd { NotDisplayed, Closed, Rewarded };

class IAdNetwork {
 public:
  virtual ~IAdNetwork() = default;

  virtual void Start(std::function<void()> started) = 0;
  virtual void SetConsent(bool given) = 0;
  virtual bool Offers(AdKind kind) const = 0;  // false: there is nothing to load
  virtual void Load(AdKind kind, const std::string& unit, std::function<void(bool)> done) = 0;
  virtual bool IsReady(AdKind kind, const std::string& unit) const = 0;
  virtual void Show(AdKind kind, const std::string& unit, std::function<void(AdEnd)> ended) = 0;
};

class IEventSink {
 public:
  struct Param {
    std::string name;
    std::variant<std::string, int> value;
  };
  virtual ~IEventSink() = default;

  virtual bool IsReady() const = 0;
  virtual void Send(const std::string& event, const std::vector<Param>& params) = 0;
};

class IAccountBackend;
class INotifications;
class ISignIn;

// The providers of this run, chosen by the settings. Tests replace them.
struct OnlineServices {
  ServiceSettings settings;
  std::unique_ptr<IRemoteValues> tuning, flags;
  std::unique_ptr<IAdNetwork> ads;
  std::unique_ptr<IEventSink> firebase, byteBrew;  // all events, and the milestones among them
  std::unique_ptr<IAccountBackend> accounts;
  std::unique_ptr<ISignIn> facebook, google;
  std::unique_ptr<INotifications> notifications;

  ~OnlineServices();
  void Connect(ServiceSettings chosen);
  bool keepsAccountsHere = false;  // and nowhere else: no shared folder or server is named
  bool NeedsNetworkForAccounts() const { return settings.accountAddress.starts_with("https:"); }
};
OnlineServices& Online();

// For providers that know their answer at once. Works even while the game's time is stopped.
void InALaterFrame(std::function<void()> call);
