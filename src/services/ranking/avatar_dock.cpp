#include "services/ranking/avatar_dock.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"

void AvatarDock::Created() {
  On("AvatarButtonOnClick", [this] { AvatarButtonOnClick(); });
  // The points may be added by a later subscriber to the same event.
  const auto follow = [this] { After(0, [this] { UpdateAvatar(); }); };
  _events.On(EventManager::OnPointsCountChangedEvent, follow);
  _events.On(EventManager::OnAddScorePoints, follow);
}

void AvatarDock::TryInit() {
  const auto& level = Player().MatchBoardData();
  if (!TheLevelInPlay().IsRunning()) {  // until then the record holds the previous board
    After(0.5f, [this] { TryInit(); });
    return;
  }
  _caveLevel = level->LevelType == LevelType::Cave;
  if (_caveLevel) return Show(Player().AvatarId, "", "");
  _ranking.Fill(Player().CurrentLevelNumber, level->Scores.StarPointsNeeded.back(),
                Ranking::Profiles::All);
  UpdateAvatar();
}

void AvatarDock::UpdateAvatar() {
  const auto& level = Player().MatchBoardData();
  if (!level || _ranking.Entries().empty()) return;
  _ranking.RaisePlayerTo(level->Scores.StarPoints);
  const LeaderboardData& shown = _ranking.Entries()[std::max(_ranking.PlayersIndex() - 1, 0)];
  const int before = std::exchange(_currentAvatarOwner, shown.UniqueId);
  if (before == shown.UniqueId) return;
  if (shown.IsPlayer) {
    Show(shown.AvatarId, Localer::GetText("YouAreRank"), Localer::GetText("NumberOne"));
  } else {
    Show(shown.AvatarId, shown.Name, std::to_string(shown.Points));
  }
  if (before != -1) Find<ParticleSystem>("Passed")->Play();
}

void AvatarDock::Show(int avatarId, const std::string& name, const std::string& score) {
  const auto avatar = static_cast<std::size_t>(avatarId);
  if (avatar < _avatars.size()) Find<Image>("Face")->SetSprite(_avatars[avatar]);
  Find("AvatarButton")->SetActive(true);
  Find("Plate")->SetActive(!name.empty());
  Find<Label>("NameText")->SetText(name);
  Find<Label>("ScoreText")->SetText(score);
}

void AvatarDock::AvatarButtonOnClick() const {
  if (!_caveLevel && !Player().LastLevelWinTrigger) OpenWindow(UIConsts::FORM_ID::LEADERBOARD);
}
