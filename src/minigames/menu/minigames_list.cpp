#include "minigames/menu/minigames_list.h"

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "minigames/mini_games_levels_container.h"
#include "minigames/minigame_kinds.h"

namespace {

using enum EMinigameType;

constexpr float kRowHeight = 80;

struct Listed {
  EMinigameType kind;
  const char* icon;
};
constexpr Listed kListed[] = {{Pipes, "art/puzzles/pipes/Triple"},
                              {Difference, "art/items/magnifying_glass"},
                              {InvisiblePainting, "art/village/icons/Easel"},
                              {Vezuveder, "art/arcade/buildings/11"}};

int LevelsOf(EMinigameType kind) {
  return kind == Vezuveder ? 1 : MiniGamesLevelsContainer::Count(kind);
}

void AddRow(Object& content, const Listed& game, int level) {
  const float top = kRowHeight * static_cast<float>(content.ChildCount());
  content.Rect()->SetSize({content.Rect()->Size().x, top + kRowHeight});
  Object* row = Scenes().Make("Prefabs/UI/minigames_menu/MinigameSelectionButton", &content);
  row->SetName(fmt::format("{}_{}", NameOf(game.kind), level));
  row->Rect()->SetAnchoredPosition({0, -top - kRowHeight / 2});
  row->Child("Icon")->Get<Image>()->SetSprite(Resources().GetSprite(game.icon));
  row->GetInChildren<Label>()->SetText(
      fmt::format("{} : {}", Localer::GetText(NameOf(game.kind)), level));
  row->Get<Button>()->OnClick([kind = game.kind, level] {
    MusicManager::PlaySound("button_click");
    OpenMinigame(kind, level);
  });
}

}  // namespace

void MinigamesList::Started() {
  Object& content = *Get<ScrollView>()->Content();
  for (const Listed& game : kListed) {
    for (int level = 0; level < LevelsOf(game.kind); ++level) AddRow(content, game, level);
  }
}
