#include "minigames/puzzles/castle/castle_board.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

constexpr Vec2 kFirstRoom{-522, -304}, kRoomPitch{156, 130};
constexpr float kItemSpacing = 108, kCardMargin = 50;  // on a card
constexpr float kTime = 0.2f, kDimmed = 0.35f;

// From one item to the next on a card, which arranges them as in the castle.
Vec2 StepOnCard(ERuleType relation) {
  const bool isVertical = relation >= ERuleType::CR_Above1 && relation != ERuleType::CR_Adjacent;
  return (isVertical ? Vec2{0, -1} : Vec2{1, 0}) * kItemSpacing;
}

std::string Sentence(int first, ERuleType relation, int second) {
  const auto item = [](int id) { return Localer::GetText(fmt::format("CP_item_{}", id)); };
  return Localer::GetText(fmt::format("CP_rule_{}", NameOf(relation)), item(first), item(second));
}

void Fade(Object* picture, float alpha) {
  CancelTweens(picture);
  FadeTo(picture, alpha, kTime * std::abs(alpha - ShownColor(*picture).a));
}

}  // namespace

std::string FormRuleDescription(const CastleRuleData& clue) {
  return Sentence(clue.Item_A, clue.RuleType_A, clue.Item_B) + " " +
         (clue.HasThird() ? Sentence(clue.Item_B, clue.RuleType_B, clue.Item_C) : "");
}

Vec2 CastleBoard::PlaceOf(BoardPos room) {
  return kFirstRoom + room.ToVec2() * kRoomPitch;
}

void CastleBoard::Fields(FieldVisitor& field) {
  PuzzleBoard::Fields(field);
  field("ItemsSprites", _itemsSprites);
}

void CastleBoard::Created() {
  PuzzleBoard::Created();
  for (const BoardPos room : _rules.Rooms().Places())
    MakePiece("CastleSlot", Field(), PlaceOf(room));
  for (const SpriteRef& sprite : _itemsSprites) {
    _items.emplace_back(MakePiece("CastleItem", Field()));
    _items.back()->Child("Picture")->Get<Image>()->SetSprite(sprite);
  }
}

bool CastleBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<CastleLevelData>(EMinigameType::Castle, level);
  return _level != nullptr;
}

void CastleBoard::Build() {
  _rules = CastleRules(*_level);
  _selected.reset();
  for (std::size_t id = 0; id < _items.size(); ++id) {
    const BoardPos room = _rules.GetItemPos(static_cast<int>(id));
    CancelTweens(_items[id].Get());
    _items[id]->SetActive(_rules.Rooms().Contains(room));
    _items[id]->SetPosition(PlaceOf(room));
    _items[id]->SetScale(1);
    _items[id]->Child("Selector")->SetActive(false);
  }
  Clear(*Find("RulesContainer"));
  _cards.clear();
  for (const CastleRuleData& clue : _level->Rules) _cards.emplace_back(MakeCard(clue));
  FitCards();
  Explain(std::nullopt);
  CheckWinCondition();
}

// Centres the clues on their board. The fewer there are, the larger they are.
void CastleBoard::FitCards() {
  constexpr Vec2 kRoom{670, 516};
  constexpr float kLargest = 1.7f;
  Vec2 low{kRoom}, high{kRoom * -1.0f};
  for (const Ref<Object>& card : _cards) {
    const Vec2 from = card->Position() - card->Rect()->Size() / 2, to = from + card->Rect()->Size();
    low = {std::min(low.x, from.x), std::min(low.y, from.y)};
    high = {std::max(high.x, to.x), std::max(high.y, to.y)};
  }
  for (const Ref<Object>& card : _cards) card->SetPosition(card->Position() - (low + high) / 2);
  const Vec2 size = high - low;
  Find("RulesContainer")->SetScale(std::min({kRoom.x / size.x, kRoom.y / size.y, kLargest}));
}

Object* CastleBoard::MakeCard(const CastleRuleData& clue) {
  const Vec2 toSecond = StepOnCard(clue.RuleType_A);
  const Vec2 toLast = toSecond + (clue.HasThird() ? StepOnCard(clue.RuleType_B) : Vec2{});
  Object* card = MakePiece("CastleCard", *Find("RulesContainer"), {clue.X, clue.Y});
  card->Rect()->SetSize({toLast.x + 2 * kCardMargin, -toLast.y + 2 * kCardMargin});

  const auto addItem = [&](int item, Vec2 place) {
    Image* picture = MakePiece("CastleCardItem", *card, place - toLast / 2)->Get<Image>();
    picture->SetSprite(_itemsSprites[static_cast<std::size_t>(item)]);
  };
  const auto addSymbol = [&](ERuleType relation, Vec2 place) {
    Image* picture = MakePiece("CastleCardSymbol", *card, place - toLast / 2)->Get<Image>();
    picture->SetSprite(Picture(fmt::format("symbol_{}", static_cast<int>(relation))));
  };
  addItem(clue.Item_A, {});
  addItem(clue.Item_B, toSecond);
  addSymbol(clue.RuleType_A, toSecond / 2);
  if (clue.HasThird()) {
    addItem(clue.Item_C, toLast);
    addSymbol(clue.RuleType_B, (toSecond + toLast) / 2);
  }
  card->Child("Checkmark")->MoveToFront();
  return card;
}

Object& CastleBoard::ItemIn(BoardPos room) const {
  return *_items[static_cast<std::size_t>(_rules.Rooms()[room])];
}

// ---- Rooms

void CastleBoard::Press(Vec2 at) {
  if (const std::optional<std::size_t> card = CardAt(at)) return Explain(card);
  const BoardPos room = Rounded((at - kFirstRoom) * Vec2{1 / kRoomPitch.x, 1 / kRoomPitch.y});
  if (!_rules.Rooms().Contains(room) || _rules.Rooms()[room] == CastleRules::kNoItem) {
    return Ripple(at);
  }
  OnSlotClicked(room);
}

void CastleBoard::OnSlotClicked(BoardPos room) {
  if (!_selected) {
    MusicManager::PlaySound("move_water_pickup");
    return Select(room);
  }
  const BoardPos other = *_selected;
  Select(std::nullopt);
  if (other == room) return MusicManager::PlaySound("move_water_putdown");

  MusicManager::PlaySound("CP_correct");
  _rules.Swap(other, room);
  for (const BoardPos changed : {other, room}) {
    ItemIn(changed).MoveToFront();
    MoveTo(&ItemIn(changed), PlaceOf(changed), kTime).Curve(Ease::OutQuad);
  }
  CheckWinCondition();
}

void CastleBoard::Select(std::optional<BoardPos> room) {
  Object& item = ItemIn(room ? *room : *_selected);
  _selected = room;
  item.Child("Selector")->SetActive(room.has_value());
  ScaleTo(&item, room ? Vec2{1.15f, 1.15f} : Vec2{1, 1}, 0.1f);
}

void CastleBoard::CheckWinCondition() {
  for (std::size_t i = 0; i < _cards.size(); ++i) {
    Object* mark = _cards[i]->Child("Checkmark");
    const bool isMet = _rules.IsMet(_level->Rules[i]);
    if (isMet == mark->IsActive()) continue;
    MusicManager::PlaySound(isMet ? "castle_complete_clue" : "castle_uncomplete_clue");
    _cards[i]->Get<Image>()->SetTint(isMet ? Color{0.78f, 1, 0.7f, 1} : Color{});
    mark->SetActive(isMet);
    mark->SetScale(0);
    ScaleTo(mark, {1, 1}, kTime).Curve(Ease::OutBack);
  }
  if (_rules.IsSolved()) OnWinMinigame();
}

// ---- Cards

std::optional<std::size_t> CastleBoard::CardAt(Vec2 at) const {
  const Vec2 world = Field().ToWorld().Apply(at);
  for (std::size_t i = 0; i < _cards.size(); ++i) {
    if (BoundsOf(_cards[i]->Rect()->Local(), _cards[i]->ToWorld()).Contains(world)) return i;
  }
  return std::nullopt;
}

void CastleBoard::Move(Vec2 at) {
  if (_explained && CardAt(at) != _explained) Explain(std::nullopt);
}

void CastleBoard::Release(Vec2) {
  if (_explained) Explain(std::nullopt);
}

void CastleBoard::Explain(std::optional<std::size_t> card) {
  _explained = card;
  const CastleRuleData clue = card ? _level->Rules[*card] : CastleRuleData{};
  Find<Label>("RuleText")->SetText(card ? FormRuleDescription(clue) : Localer::GetText("CP_hint"));
  for (int id = 0; id < std::ssize(_items); ++id) {
    const Object& item = *_items[static_cast<std::size_t>(id)];
    const bool isNamed = id == clue.Item_A || id == clue.Item_B || id == clue.Item_C;
    Fade(item.Child("Glow"), isNamed ? 1 : 0);
    Fade(item.Child("Picture"), isNamed || !card ? 1 : kDimmed);
  }
}

}  // namespace minigames
