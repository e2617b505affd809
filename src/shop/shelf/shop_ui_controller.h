#pragma once

#include <vector>

#include "engine/files/resources.h"
#include "shop/shelf/shop_origin.h"
#include "shop/shop_window.h"

class ItemSlotUIController;
class ScrollView;

// The shelf of everything that the store sells. Players who were sent here for gems are led back
// to where they came from.
class ShopUIController : public ShopWindow {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void ReInit() override;

  ItemSlotUIController* GetSlotItemByType(ShopItemType type) const;
  void StayOpenFor(Object* popUp) { _popUp = popUp; }

 private:
  void OnShowed() override;
  void BuildShelf();
  Routine Lesson();
  bool CanClose() const { return !_popUp && !_lesson.IsRunning(); }
  void Close();
  void OpenDailyRewardsInstead();

  Ref<ScrollView> _shelf;
  std::vector<Ref<ItemSlotUIController>> _slots;
  ShopOrigin _origin;
  Ref<Object> _popUp;
  RoutineHandle _lesson;
  EventListener _events;
};

// The heading of one of the shop's shelves.
class ShopTab : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void SetSelected(bool isSelected);

 private:
  SpriteRef _normalSprite, _selectedSprite;
};
