#include "minigames/village_minigame/minigame_start_window.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "data/player_settings.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "minigames/minigame_kinds.h"

void MinigameStartWindow::Created() {
  MinigamePopup::Created();
  On("ButtonPlayOnClick", [this] { Play(); });
  OnBack([this] { Hide(); }, {"ButtonClose", "RaycastBlocker"});
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { ShowOffer(); });
  ShowOffer();
}

void MinigameStartWindow::ShowOffer() {
  const VillageMinigame* game = FindVillageMinigame(Player().CurrentVillageMinigame);
  if (!game) return;
  const MinigameKind& kind = *FindMinigameKind(game->type);
  Part<Label>("Title")->SetText(Localer::GetText(kind.title));
  Part<Label>("Description")->SetText(Localer::GetText("Instructions_" + std::string(kind.name)));
  Part<Label>("Bubble")->SetText(Localer::GetText(game->bubble));
  Part<Label>("RewardCount")->SetText(std::to_string(VillageMinigameReward()));
  Part<Image>("Character")->SetSprite(MatchPrefabsCache::GetChipSprite(game->portrait));
}

void MinigameStartWindow::Play() {
  Hide();
  const EMinigameType kind = Player().CurrentVillageMinigame;
  OpenMinigame(kind, Player().VillageMinigameLevels.Get(kind));
}
