#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

// The services that the rest of the game uses. These classes suit a game without the service; the
// folders that provide the real ones derive from them.

// The player's data.
class PlayerStore {
 public:
  using Done = std::function<void(bool success)>;
  virtual ~PlayerStore() = default;

  // Saves in the background. `uploaded` is called once the online services have responded as well.
  virtual void Save(std::function<void()> uploaded = {}) {
    if (uploaded) uploaded();
  }
  virtual void WaitForSaves() {}
  // Compares with the copy that the online services keep, if the player is signed in.
  virtual void Sync(Done done) { done(true); }

  // ---- Of the current player
  virtual int CurrentLevelNumber() const { return 1; }
  virtual int LevelsCompleted() const { return 0; }
  virtual bool IsLevelWon() const { return false; }
  virtual bool IsLevelFinished() const { return false; }
  virtual bool IsLevelRunning() const { return false; }
  virtual void LeaveLevel() {}  // if there is one: it is saved for the player's return
  virtual float MusicVolume() const { return 0.5f; }
  virtual float SoundVolume() const { return 1; }
  virtual float VoiceVolume() const { return 1; }
  virtual std::string LastVazur3Track() const { return {}; }
  virtual void SetLastVazur3Track(const std::string& /*track*/) {}
};

class AdsService {
 public:
  virtual ~AdsService() = default;
  // Calls `started` in a later frame, when adverts can be shown. The game starts only then.
  virtual void Start(std::function<void()> started);
};

class AnalyticsService {
 public:
  using Parameters = std::initializer_list<std::pair<std::string_view, std::string>>;
  virtual ~AnalyticsService() = default;
  virtual void Report(std::string_view /*event*/, Parameters /*parameters*/ = {}) {}
};

// What other folders do when the game starts, in this order.
enum class StartStep {
  RemoteConfig,
  LevelFiles,
  RemoteTuning,
  Notifications,
  Content,     // what the game is made of: items, buildings, shop
  PlayerData,  // the player's save
  SocialLogin,
};

struct Services {
  std::unique_ptr<PlayerStore> player = std::make_unique<PlayerStore>();
  std::unique_ptr<AdsService> ads = std::make_unique<AdsService>();
  std::unique_ptr<AnalyticsService> analytics = std::make_unique<AnalyticsService>();
  std::map<StartStep, std::function<void()>> start;
};
Services& TheServices();

inline void AtStart(StartStep step, std::function<void()> call) {
  TheServices().start[step] = std::move(call);
}
