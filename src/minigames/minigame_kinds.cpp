#include "minigames/minigame_kinds.h"

#include <algorithm>

#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "ui/base_ui_controller.h"

namespace {

using enum EMinigameType;

constexpr MinigameFrame VillageFrame(Vec2 size, float scale, Vec2 closeButton) {
  return {size, scale, closeButton, -400, 250};
}
constexpr MinigameFrame Unseen(MinigameFrame frame) {
  frame.isShown = false;
  return frame;
}
constexpr MinigameFrame WithoutButtons(MinigameFrame frame) {
  frame.hasButtons = false;
  return frame;
}

constexpr MinigameKind kKinds[] = {
    {Glyphs, "gate", "MinigameGlyphs"},
    {LockPicking, "treasure_chest", "MinigameLockPicking"},
    {LightCave, "cave", "MinigameLightCave"},
    {WireRevude, "river", "MinigameWire"},
    {MoveWater, "watermill", "MinigameMoveWater"},
    {BridgeBuilder, "woodbridge", "MinigameBridgeBuilder"},
    {BridgeBuilder, "waterfall", "MinigameBridgeBuilder"},
    {Castle, "castle", "MinigameCastle"},
    {Pipes, "pipes", "MinigamePipes", VillageFrame({883, 680}, 1.2f, {493, 369})},
    {Difference, "difference", "MinigameDifference", VillageFrame({905, 670}, 1.2f, {505, 360})},
    {InvisiblePainting, "invisible_painting", "MinigamePainting",
     Unseen(VillageFrame({980, 816}, 1, {458, 360}))},
    {Vezuveder, "vezuveder", "", WithoutButtons(VillageFrame({1400, 790}, 1, {665, 360}))},
    {Bloomsday, "bloomsday", "", VillageFrame({1040, 810}, 1, {485, 365})},
    {RovivArazi, "roviv_arazi", "", WithoutButtons(VillageFrame({1340, 810}, 1, {635, 365}))},
    {Pokitaire, "pokitaire", "", VillageFrame({1050, 830}, 1, {490, 375})},
};

constexpr VillageMinigame kVillageMinigames[] = {
    {Difference, "StoryDialogue-9", "StoryDialogue-10", "MinigameRivevaru", "DLG_RIVEVARU_Main"},
    {Pipes, "StoryDialogue-11", "StoryDialogue-12", "MinigameHadrick", "DLG_HADRICK_Main"},
    {InvisiblePainting, "StoryDialogue-13", "StoryDialogue-14", "MinigameCaius", "DLG_CAIUS_Main"},
};

}  // namespace

std::string MinigameKind::Bundle() const {
  return std::string(NameOf(type)) + "minigame";
}

const MinigameKind* FindMinigameKind(EMinigameType type) {
  const auto found = std::ranges::find(kKinds, type, &MinigameKind::type);
  return found != std::end(kKinds) ? found : nullptr;
}

EMinigameType GetMiniGame(std::string_view name) {
  const auto found = std::ranges::find(kKinds, name, &MinigameKind::name);
  return found != std::end(kKinds) ? found->type : None;
}

std::string GetMinigameName(EMinigameType type) {
  const MinigameKind* kind = FindMinigameKind(type);
  return kind && type >= Pipes ? std::string(kind->name) : std::string();
}

void OpenMinigame(EMinigameType type, int level) {
  OpenWindow(UIConsts::FORM_ID::MINIGAME, {{"type", GetMinigameName(type)}, {"level", level}});
}

const VillageMinigame* FindVillageMinigame(EMinigameType type) {
  const auto found = std::ranges::find(kVillageMinigames, type, &VillageMinigame::type);
  return found != std::end(kVillageMinigames) ? found : nullptr;
}

int VillageMinigameReward() {
  int& gems = Player().MinigameCurrentRewardCount;
  if (gems <= 0) gems = GameRandom().Range(2, 5);
  return gems;
}
