#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "services/ranking/ranking.h"

// One row of a ranking.
class PlayListItem : public Component {
 public:
  static constexpr float START_X = 148, ITEMS_DY = 50;

  // Creates the rows of a list, downward from `top`.
  static std::vector<Ref<PlayListItem>> MakeRows(Object& list, float top);
  // Rows without an entry are hidden.
  static void ShowRows(const std::vector<Ref<PlayListItem>>& rows, const Ranking& ranking,
                       bool needRepaint = false);

  void Created() override;
  void Fields(FieldVisitor& field) override;

  void InitItem(const LeaderboardData& data);
  void InitItemDynamic(const std::vector<LeaderboardData>& datas);  // after a change of its entry
  void DisableItem(int place);
  void SetPointsTextForce(int points);     // only the player's, and never lowers them
  void UpdateHighlight(bool needRepaint);  // repainted: with white text
  void SetVisible(bool state);             // false: faded, and ignores touches

  const LeaderboardData& Data() const { return _data; }

 private:
  void ShowPlace(int place);
  void ShowNumbers();
  void InviteButtonOnClick();

  LeaderboardData _data;
  Ref<Image> _avatar, _highlight, _medal;
  Ref<Object> _inviteButton;
  Ref<Label> _nameText, _placeText, _pointsText;
  SpriteRef _darkHighlight;
  std::vector<SpriteRef> _avatars, _medals;
};
