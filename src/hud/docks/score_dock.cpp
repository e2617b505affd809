#include "hud/docks/score_dock.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "levelitems/hud_effects.h"
#include "ui/components/popup_trigger.h"
#include "ui/pieces/counting_label.h"
#include "ui/pieces/rising_note.h"

namespace {

constexpr int kStars = 3;

Vec2 PlaceOfNote(const EventData& data) {
  constexpr Vec2 DOUBLE_POINTS_OFFSET{0, 30};
  return PlaceIn(data) + (data.Get<bool>("useOffset") ? DOUBLE_POINTS_OFFSET : Vec2{});
}

// Small sums are faint, as many come at once. Large ones stand out, above the find they are for.
void Weigh(Object& note, int points) {
  constexpr int kFew = 10, kMany = 50;
  constexpr Vec2 kAboveFind{0, 80};
  if (points < kFew) {
    note.SetScale(0.7f);
    note.Get<Label>()->SetAlpha(0.75f);
  } else if (points >= kMany) {
    note.SetScale(1.4f);
    note.SetPosition(note.Position() + kAboveFind);
    note.Get<Label>()->SetTint({1, 0.85f, 0.3f});
  }
}

int PointsNeeded(const ScoresData& scores, int star) {
  const bool isKnown = star >= 0 && star < std::ssize(scores.StarPointsNeeded);
  return isKnown ? scores.StarPointsNeeded[static_cast<std::size_t>(star)] : 0;
}

}  // namespace

float StarFill(const ScoresData& scores, int star, int points) {
  const int from = PointsNeeded(scores, star - 1), needed = PointsNeeded(scores, star) - from;
  if (needed <= 0) return points > from ? 1 : 0;
  return std::clamp(static_cast<float>(points - from) / static_cast<float>(needed), 0.0f, 1.0f);
}

void AddPoints(ScoresData& scores, int points) {
  scores.StarPoints += points;
  for (int star = 0; star < kStars; ++star) {
    if (scores.StarPoints >= PointsNeeded(scores, star)) scores.Stars = star + 1;
  }
}

void ScoreDock::Created() {
  _hud = GetObject().Parent();
  _pointsText = Find<CountingLabel>("PointsText");
  _pointsText->OnStep = [this](int points) { UpdateStars(points); };
  _fill = Find<Image>("Fill");
  _line = Find("Line");
  for (std::size_t i = 0; i < _stars.size(); ++i) _stars[i] = Find("SPP_" + std::to_string(i));

  OnLevelReady(_events, [this] { Init(); });
  _events.On(EventManager::OnAddScorePoints,
             [this](const EventData& data) { OnAddScorePoints(data); });
  _events.On(EventManager::OnPointsCountChangedEvent, [this] {
    AddPoints(LevelData().Scores, 0);
    _pointsText->CountTo(LevelData().Scores.StarPoints);
  });
  _events.On(EventManager::OnNeedPlusCommedationAnimEvent, [this](const EventData& data) {
    RisingNote::Show("PlusCommedationAnim", _hud.Get(), PlaceOfNote(data),
                     fmt::format("{0}/{0}", MapConsts::SHIELDS_FOR_ROYAL_COMMENDATION));
  });
}

void ScoreDock::Init() {
  if (LevelData().LevelType == LevelType::Cave) return OnCaveLevel();
  const ScoresData& scores = LevelData().Scores;
  for (int star = 0; Ref<Object> object : _stars) {
    object->Child("Star")->SetActive(false);
    object->Get<PopupTrigger>()->SetText(
        Localer::GetText("PointsNeeded", PointsNeeded(scores, star++)) + " " +
        Localer::GetText("pts"));
  }
  _celebrates = false;
  _pointsText->Set(scores.StarPoints);
  _celebrates = true;
}

void ScoreDock::OnCaveLevel() {
  _events.Clear();
  SetActive(false);
  Scenes().Make("Prefabs/UI/match_3_main_menu/CaveLevelText", GetObject().Parent());
}

void ScoreDock::OnAddScorePoints(const EventData& data) {
  ScoresData& scores = LevelData().Scores;
  AddPoints(scores, data.Get<int>("points"));
  data.Has("force") ? _pointsText->Set(scores.StarPoints) : _pointsText->CountTo(scores.StarPoints);
  if (!data.Has("dontneedanim")) ShowPoints(data);
}

void ScoreDock::ShowPoints(const EventData& data) {
  std::string text = data.Get<std::string>("popuptext");
  if (text.empty()) text = "+" + std::to_string(data.Get<int>("points"));
  Object* note = RisingNote::Show("AddScorePointsAnim", data.Get<Object*>("transform", _hud.Get()),
                                  PlaceOfNote(data), text);
  if (note && !data.Has("transform")) note->SetSiblingIndex(1);  // above the haze, below all panels
  if (note) Weigh(*note, data.Get<int>("points"));
  FlyLikeChip("ScroreTrail_particle", PlaceOfNote(data), *_line);
}

void ScoreDock::UpdateStars(int points) {
  float share = 0;
  for (int number = 0; Ref<Object> object : _stars) {
    const float fill = StarFill(LevelData().Scores, number++, points);
    Object& star = *object->Child("Star");
    if (fill == 1 && !star.IsActive()) Celebrate(star);
    share += (star.IsActive() ? 1 : fill) / kStars;
  }
  const Rect bar = _fill->GetObject().Rect()->Local();
  _fill->SetFillShare(share);
  _line->SetPosition({bar.x + share * bar.w, 0});
  EventManager::OnScoreTextUpdatedEvent.Call({{"points", points}});
}

void ScoreDock::Celebrate(Object& star) {
  star.SetActive(true);
  if (!_celebrates) return;
  if (!Player().LastLevelWinTrigger) MusicManager::PlaySound("new_star_achieved");
  star.GetInChildren<ParticleSystem>()->Play();
  ScaleTo(&star, {1.35f, 1.35f}, 0.2f).Curve(Ease::InOutSine).PingPong(2);
}

void ScoreDock::SetTriggers(bool on) {
  for (const Ref<Object>& star : _stars) star->Get<PopupTrigger>()->SetEnabled(on);
}
