#include "services/ranking/play_list_item.h"

#include <algorithm>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "services/account/vostrel_play_fab.h"
#include "ui/base_ui_controller.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr Color kOutlineOnCard{0.42f, 0.21f, 0.06f, 1}, kOutlineOnGreen{0.07f, 0.29f, 0.13f, 1};
constexpr float kOutlineWidth = 2.5f;

void CloseLeaderboard() {
  GameFlow& flow = GameManager::Flow();
  if (!flow.IsWindowOpened(FORM_ID::LEADERBOARD)) return;
  flow.GetFormFromID(FORM_ID::LEADERBOARD)->Get<BaseUIController>()->Hide();
}

}  // namespace

std::vector<Ref<PlayListItem>> PlayListItem::MakeRows(Object& list, float top) {
  std::vector<Ref<PlayListItem>> rows;
  for (int i = 0; i < Ranking::LIST_SIZE; ++i) {
    Object* row = Scenes().Make("Prefabs/UI/play_window/PlayListItem", &list);
    if (!row) break;
    row->SetName("Item_" + std::to_string(i));
    row->SetPosition({START_X, top - ITEMS_DY * static_cast<float>(i)});
    rows.emplace_back(row->Get<PlayListItem>());
  }
  return rows;
}

void PlayListItem::ShowRows(const std::vector<Ref<PlayListItem>>& rows, const Ranking& ranking,
                            bool needRepaint) {
  const std::vector<LeaderboardData> entries = ranking.Rows();
  for (std::size_t i = 0; i < rows.size(); ++i) {
    rows[i]->SetActive(i < entries.size());
    if (i < entries.size()) rows[i]->InitItem(entries[i]);
    rows[i]->UpdateHighlight(needRepaint);
  }
}

void PlayListItem::Fields(FieldVisitor& field) {
  FIELDS(_avatars, _medals, _darkHighlight);
}

void PlayListItem::Created() {
  _avatar = Find<Image>("Avatar");
  _highlight = Find<Image>("Highlight");
  _medal = Find<Image>("Medal");
  _inviteButton = GetObject().Child("InviteButton");
  _nameText = Find<Label>("NameText");
  _placeText = Find<Label>("PlaceText");
  _pointsText = Find<Label>("PointsText");
  On("InviteButtonOnClick", [this] { InviteButtonOnClick(); });
  On("EnvelopeButtonOnClick", [] { CloseLeaderboard(); });
}

void PlayListItem::InitItem(const LeaderboardData& data) {
  _data = data;
  const auto avatar = static_cast<std::size_t>(data.AvatarId);
  if (avatar < _avatars.size()) _avatar->SetSprite(_avatars[avatar]);
  _nameText->SetText(data.Name);
  _inviteButton->SetActive(data.IsPlayer && !VostrelPlayFab::Friends().empty());
  ShowNumbers();
}

void PlayListItem::InitItemDynamic(const std::vector<LeaderboardData>& datas) {
  const auto own = std::ranges::find(datas, _data.UniqueId, &LeaderboardData::UniqueId);
  if (own == datas.end()) return;
  _data.Place = own->Place;
  if (!_data.IsPlayer) _data.Points = own->Points;  // the player's points follow the score display
  ShowNumbers();
}

void PlayListItem::ShowPlace(int place) {
  _placeText->SetText(std::to_string(place));
  _medal->SetActive(place >= 1 && place <= std::ssize(_medals));
  if (_medal->IsActive()) _medal->SetSprite(_medals[static_cast<std::size_t>(place - 1)]);
}

void PlayListItem::ShowNumbers() {
  ShowPlace(_data.Place);
  _pointsText->SetText(_data.Points == -1 ? Localer::GetText("Invite")
                                          : std::to_string(_data.Points));
}

void PlayListItem::DisableItem(int place) {
  _nameText->SetText("");
  _pointsText->SetText("");
  ShowPlace(place);
  _highlight->SetActive(false);
}

void PlayListItem::SetPointsTextForce(int points) {
  if (!_data.IsPlayer || points <= _data.Points) return;
  _data.Points = points;
  ShowNumbers();
}

void PlayListItem::UpdateHighlight(bool needRepaint) {
  _highlight->SetActive(_data.IsPlayer);
  if (!needRepaint) return;
  _highlight->SetSprite(_darkHighlight);
  for (const Ref<Label>& text : {_nameText, _placeText, _pointsText}) {
    text->SetTint({});
    text->SetOutline(_data.IsPlayer ? kOutlineOnGreen : kOutlineOnCard, kOutlineWidth);
  }
}

void PlayListItem::SetVisible(bool state) {
  Get<CanvasGroup>()->SetAlpha(state ? 1 : 0.4f);
  Get<CanvasGroup>()->SetInteractable(state);
}

void PlayListItem::InviteButtonOnClick() {
  constexpr int kSendInvite = 5;
  CloseLeaderboard();
  OpenWindow(FORM_ID::SELECTFRIENDS_WINDOW,
             {{"WindowMode", kSendInvite}, {"PreselectedUser", _data.Name}});
}
