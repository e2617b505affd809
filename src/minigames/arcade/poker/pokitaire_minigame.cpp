#include "minigames/arcade/poker/pokitaire_minigame.h"

#include <string>
#include <utility>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "engine/basics/random.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/routine.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "minigames/mini_game_ui_controller.h"

namespace minigames {
namespace {

constexpr float kSnapTime = 0.3f, kReturnTime = 0.5f, kHalfFlipTime = 0.3f, kFlightStep = 0.2f;
constexpr float kLiftedScale = 1.06f, kBottomScale = 0.76f;
constexpr Vec2 kTaskPitch{304, -50};
constexpr std::size_t kTasksInAColumn = 3;
constexpr Color kDoneTint{0.78f, 1, 0.62f, 1};

}  // namespace

void PokitaireMinigame::Created() {
  PuzzleBoard::Created();
  for (int column = 0; column < PokitaireCardManager::kColumns; ++column) {
    MakePiece("Placeholder", *Field().Child("Placeholders"), PokitaireCardManager::TopOf(column));
  }
}

void PokitaireMinigame::Build() {
  std::vector<PokerCard> deck = CreateListAllCards();
  GameRandom().Shuffle(deck);
  _rules = PokitaireCardManager(deck);
  _dragged.clear();
  _isSettling = false;

  Object& table = *Field().Child("Cards");
  Clear(table);
  _cards.clear();
  for (const PokitaireCardManager::Card& card : _rules.Cards()) {
    _cards.emplace_back(MakePiece("Card", table, card.place));
    _cards.back()->SetName(std::to_string(card.column) + std::to_string(card.row));
    if (card.isFaceUp) ShowFace(_cards.size() - 1);
  }

  Object& list = *Find("Tasks");
  Clear(list);
  _tasks.clear();
  for (const PokerTask& task : kPokerTasks) {
    const Vec2 cell{static_cast<float>(_tasks.size() / kTasksInAColumn),
                    static_cast<float>(_tasks.size() % kTasksInAColumn)};
    _tasks.emplace_back(MakePiece("PokitaireTask", list, cell * kTaskPitch));
    _tasks.back()->Child("title_txt")->Get<Label>()->SetText(Localer::GetText(task.title));
  }
}

// ---- The finger

std::optional<PokitaireMinigame::CardId> PokitaireMinigame::CardAt(Vec2 at) const {
  std::optional<CardId> topmost;
  for (CardId id = 0; id < _cards.size(); ++id) {
    const Object& card = *_cards[id];
    if (!_rules.StackOf(id) || !card.Rect()->Local().Contains(at - card.Position())) continue;
    if (!topmost || card.SiblingIndex() > _cards[*topmost]->SiblingIndex()) topmost = id;
  }
  return topmost;
}

void PokitaireMinigame::Press(Vec2 at) {
  const std::optional<CardId> touched = CardAt(at);
  if (_isSettling || !touched) return;
  _dragged = _rules.StackOf(*touched)->cards;
  for (const CardId card : _dragged) {
    _cards[card]->MoveToFront();
    _cards[card]->SetScale(kLiftedScale);
  }
  MusicManager::PlaySound("startDrag");
}

void PokitaireMinigame::Move(Vec2 at) {
  for (const CardId card : _dragged) {
    _cards[card]->SetPosition(_rules.Cards()[card].place + at - _pressedAt);
  }
}

void PokitaireMinigame::Release(Vec2 /*at*/) {
  if (_dragged.empty()) return;
  MusicManager::PlaySound("stopDrag");
  const CardId lowest = _dragged.front();
  auto move = CanPlay() ? _rules.Drop(lowest, _cards[lowest]->Position()) : std::nullopt;
  Run(Settle(std::exchange(_dragged, {}), std::move(move)));
}

// ---- After a drop

Routine PokitaireMinigame::Settle(std::vector<CardId> dropped,
                                  std::optional<PokitaireCardManager::Move> move) {
  _isSettling = true;
  // A card that was only touched is back at once.
  const Vec2 way = _rules.Cards()[dropped[0]].place - _cards[dropped[0]]->Position();
  float time = move ? kSnapTime : way.Length() > 1 ? kReturnTime : 0;
  for (const CardId card : dropped) {
    _cards[card]->SetScale(1);
    MoveTo(_cards[card].Get(), _rules.Cards()[card].place, time).Curve(Ease::OutQuad);
  }
  if (move) {
    for (const CardId card : move->turnedUp) Flip(card);
    if (!move->turnedUp.empty()) time = 2 * kHalfFlipTime;
    if (!move->completed.empty()) {
      SendToBottom(move->completed);
      Announce(move->hand);
    }
  }
  if (_rules.IsOver()) co_return Loose();
  co_await Seconds(time);
  _isSettling = false;
}

void PokitaireMinigame::Loose() {
  _isSettling = true;
  Run(WaitAndLoose());
}

Routine PokitaireMinigame::WaitAndLoose() {
  co_await Seconds(0.1f);
  co_await Until([this] { return CanPlay(); });
  Host().Hide();
}

void PokitaireMinigame::Flip(CardId card) {
  MusicManager::PlaySound("flipCard");
  ScaleTo(_cards[card].Get(), {0, 1}, kHalfFlipTime).Curve(Ease::OutQuad).Then([this, card] {
    ShowFace(card);
    ScaleTo(_cards[card].Get(), {1, 1}, kHalfFlipTime).Curve(Ease::OutQuad);
  });
}

void PokitaireMinigame::ShowFace(CardId card) {
  _cards[card]->Get<Image>()->SetSprite(Picture("cards/" + _rules.Cards()[card].face.Name()));
}

void PokitaireMinigame::SendToBottom(const std::vector<CardId>& hand) {
  float time = 0;
  for (const CardId id : hand) {
    Object* card = _cards[id].Get();
    time += kFlightStep;
    CancelTweens(card);
    card->MoveToFront();
    ScaleTo(card, {kBottomScale, kBottomScale}, time);
    Tween flight = MoveTo(card, _rules.Cards()[id].place, time).Curve(Ease::OutQuad);
    if (id != hand.front()) flight.Then([] { MusicManager::PlaySound("CardsBottom"); });
  }
}

// `count` is how many more times the hand must be made; at 0 the task is ticked.
void PokitaireMinigame::SetTaskNumber(std::size_t task, int count) {
  const Object& row = *_tasks[task];
  row.Child("tickgreen")->SetActive(count == 0);
  row.Child("number_txt")->Get<Label>()->SetText(count > 1 ? std::to_string(count) : "");
}

void PokitaireMinigame::Announce(PokerHand hand) {
  MusicManager::PlaySound("startDrag");
  if (hand == PokerHand::Nothing) return;
  MusicManager::PlaySound("Hand");
  MusicManager::PlaySound("Quota");
  for (std::size_t i = 0; i < _tasks.size(); ++i) {
    if (kPokerTasks[i].hand != hand) continue;
    Object* row = _tasks[i].Get();
    SetTaskNumber(i, 0);
    SetShownColor(*row, kDoneTint);
    row->SetScale(1.2f);
    ScaleTo(row, {1, 1}, 0.5f).Curve(Ease::OutBack);
    Sparkle(Field().ToWorld().Inverse().Apply(row->Child("tickgreen")->WorldPosition()));
  }
}

}  // namespace minigames
