#include "services/ranking/leader_board_list.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "services/ranking/play_list_item.h"

namespace {

constexpr float START_Y = 68;
constexpr float DYNAMIC_CHANGE_SPEED = 150;

int PlaceOf(const Ref<PlayListItem>& row) {
  return row->IsActive() ? row->Data().Place : Ranking::LIST_SIZE + 1;
}

}  // namespace

void LeaderBoardList::Created() {
  _events.On(EventManager::OnScoreTextUpdatedEvent, [this](const EventData& data) {
    for (const auto& row : _scrollItems) row->SetPointsTextForce(data.Get<int>("points"));
  });
}

void LeaderBoardList::Init(int level, int maxScores) {
  _level = level;
  _maxScores = maxScores;
  if (_scrollItems.empty()) _scrollItems = PlayListItem::MakeRows(GetObject(), START_Y);
  Refill();
}

void LeaderBoardList::FillRanking() {
  const auto& board = Player().MatchBoardData();
  _ranking.Fill(_level, _maxScores, Ranking::Profiles::Current,
                board ? board->Scores.StarPoints : 0);
}

void LeaderBoardList::Refill() {
  FillRanking();
  PlayListItem::ShowRows(_scrollItems, _ranking, _needRepaint);
}

void LeaderBoardList::UpdateUserLeaderBoard(int points) {
  const std::string key = std::to_string(Player().CurrentLevelNumber);
  MapPointData& record = Player().MapPointsData[key];
  if (record.Id.empty()) {
    record.Id = key;
    record.State = 1;
  }
  if (record.MaxPoints >= points) return;
  record.MaxPoints = points;

  FillRanking();
  for (const auto& row : _scrollItems) {
    row->InitItemDynamic(_ranking.Entries());
    if (row->Data().IsPlayer) row->GetObject().MoveToFront();
  }
  if (!_change.IsRunning()) _change = Run(ChangePositionsDynamic());
}

// Places that change while rows are moving are handled once the rows have arrived.
Routine LeaderBoardList::ChangePositionsDynamic() {
  while (!std::ranges::is_sorted(_scrollItems, {}, PlaceOf)) {
    std::ranges::stable_sort(_scrollItems, {}, PlaceOf);
    float longest = 0;
    for (std::size_t i = 0; i < _scrollItems.size(); ++i) {
      Object& row = _scrollItems[i]->GetObject();
      const float y = START_Y - PlayListItem::ITEMS_DY * static_cast<float>(i);
      const float seconds = std::abs(y - row.Position().y) / DYNAMIC_CHANGE_SPEED;
      row.SetName("Item_" + std::to_string(i));
      MoveYTo(&row, y, seconds).Curve(Ease::InOutSine);
      longest = std::max(longest, seconds);
    }
    co_await Seconds(longest + 0.01f);
  }
}
