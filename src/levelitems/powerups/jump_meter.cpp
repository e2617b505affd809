#include "levelitems/powerups/jump_meter.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "board/level/islands.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "levelitems/hud_effects.h"
#include "levelitems/powerups/jump_charge.h"
#include "levelitems/powerups/power_up_charges.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kFillTime = 0.8f;

JumpCharge Charge() {
  return JumpCharge(Player());
}

void ShowJumpPiece(const Component& meter) {
  meter.Find<Image>("JumpMeterIcon")->SetSprite(MatchAnimFabrik::GetChipSprite(kJumpChip));
}

}  // namespace

void JumpMeter::Created() {
  _image1 = Find<Image>("JumpMeterFill1X");
  _image2 = Find<Image>("JumpMeterFill2X");
  _x2 = Find("JumpMeterFill2XComplete");
  _sunburst = Find("SunburstGUI");
  ShowJumpPiece(*this);
  Initdata();

  // Only now is it certain whether a saved level continues.
  _events.On(EventManager::OnHideLoaderEvent, [this] { Initdata(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this](const EventData& data) {
    if (!data.Has("type") || !data.Has("count") || Charge().IsFull()) return;
    Charge().Gain(data.Get<ResourceType>("type"), data.Get<int>("count"));
    FillTo(kFillTime);
  });
  _events.On(EventManager::OnShowAddResourceEffect, [this](const EventData& data) {
    if (!Charge().IsFull()) FlyChipEffect(data, kJumpChip, GetObject());
  });
  _events.On(EventManager::OnPowerUpClickedEvent, [this](const EventData& data) {
    if (data.Get<PowerUpType>("type") == PowerUpType::Boots) After(0, [this] { UseBoots(); });
  });
  _events.On(EventManager::OnMapMoveEvent, [this] {
    Charge().Spend();
    FillTo(kFillTime);
  });
}

void JumpMeter::Initdata() {
  Charge().Settle();
  _fill.Cancel();
  _shown = Charge().Value();
  Show(_shown);
}

// Runs after the board has handled the tap: boots that it refused are still charged.
void JumpMeter::UseBoots() {
  constexpr float kFlightTime = 1.35f, kBootsFillTime = 0.2f;
  if (IsCharged(PowerUpType::Boots)) return;
  Charge().FillStage();
  if (const Object* slot = FindDock("PowerUpsDock/PowerUpJumpEmpty")) {
    FlyEffect("ResourcesEffect7", PlaceOnCanvas(*slot), GetObject(), "JumpFillCollect",
              kFlightTime);
  }
  FillTo(kBootsFillTime, kFlightTime);
}

void JumpMeter::Step(float seconds) {
  constexpr float kLookTime = 0.5f;
  _sinceLook += seconds;
  if (_sinceLook < kLookTime) return;
  _sinceLook = 0;
  if (Charge().Value() < 1) GiveWayBack();
}

// Only a jump leads off an island, and earning one takes some 90 moves: refill it there.
void JumpMeter::GiveWayBack() {
  MatchBoard* board = LevelBoard();
  if (!board || board->Camera().IsZooming()) return;
  if (!IsOnIsland(board->Cells(), board->StartingPoint(), board->CenterPos())) return;
  Charge().FillStage();
  FillTo(kFillTime);
}

void JumpMeter::FillTo(float seconds, float delay) {
  _fill.Cancel();
  _fill = ChangeValue(&GetObject(), _shown, Charge().Value(), seconds, [this](float charge) {
            Show(charge);
          }).Delay(delay);
}

void JumpMeter::Show(float charge) {
  if (_shown < 1 && charge >= 1) MusicManager::PlaySound("jump_meter_filled");
  _shown = charge;
  _image1->SetFillShare(std::min(charge, 1.0f));
  _image2->SetFillShare(std::max(charge - 1, 0.0f));
  _sunburst->SetActive(charge >= 1);
  _x2->SetActive(charge >= 2);
}

// ---- The overview's copy

void JumpMeterMap::Created() {
  _flashingRedText = Find<Label>("flashingRedText");
  _events.On(EventManager::OnCantActivateMapJump, [this] { Flash(); });
  ShowJumpMeter();
}

void JumpMeterMap::ShowJumpMeter() {
  Find<Image>("JumpMeterFill1X")->SetFillShare(std::min(Charge().Value(), 1.0f));
  ShowJumpPiece(*this);
}

void JumpMeterMap::Flash() {
  Object* text = &_flashingRedText->GetObject();
  CancelTweens(text);
  _flashingRedText->SetTint({});
  ColorTo(text, {1, 0, 0, 1}, 0.2f).PingPong(6);
}
