/*
 * Draws the progress of a MedallionBook on a row of containers. Show sets everything from the book
 * at once. ShowLastUnlock is for a strip drawn before the newest unlock: it takes a book that
 * already counts it and animates only the container, the count and the next picture. The container
 * ends in the same won look that Show would give it.
 */
#include "shop/medallions/medallion_strip.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "shop/medallions/medallion_book.h"
#include "shop/rewards/gift_box.h"

namespace {

constexpr Color kNotWon{0.62f, 0.56f, 0.5f, 0.6f};
constexpr std::size_t kCounted = 4;

}  // namespace

void MedallionContainer::SetWon(bool isWon) {
  Find<Image>("Medallion")->SetTint(isWon ? Color() : kNotWon);
  Find("CheckMark")->SetActive(isWon);
}

void MedallionContainer::ActivateUnlockingEffects() {
  MusicManager::PlaySingleSound("rewarding_riff_2");
  const Ref<Object> medallion = Find("Medallion"), sunburst = Find("Sunburst");
  ColorTo(medallion.Get(), Color(), 0.5f);
  ScaleTo(medallion.Get(), {1.4f, 1.4f}, 0.4f).Curve(Ease::OutBack).PingPong(2);
  sunburst->SetActive(true);
  // The check mark appears only here, once the sunburst has faded after two seconds.
  FadeTo(sunburst.Get(), 0, 2).Curve(Ease::InQuad).Then([this] { SetWon(true); });
}

void MedallionStrip::Show(const MedallionBook& book) {
  const MedallionsData* set = book.CurrentSet();
  SetActive(set != nullptr);
  if (!set) return;
  const auto containers = GetObject().GetAllInChildren<MedallionContainer>();
  for (std::size_t i = 0; i < containers.size(); ++i) {
    // Container i stands for medallion i. Those beyond the set's size are hidden and skipped, so
    // the set isn't indexed past its end.
    containers[i]->SetActive(i < set->mediallionsSet.size());
    if (!containers[i]->IsActive()) continue;
    containers[i]->Find<Image>("Medallion")->SetSprite(set->mediallionsSet[i].medallionImage);
    containers[i]->SetWon(book.IsWon(i));
  }
  Find<GiftBox>("SetGift")->SetOpen(Player().ReceivedMedallionsReward);
  ShowCount(book);
  ShowNext(book);
}

void MedallionStrip::ShowCount(const MedallionBook& book) {
  // The total is fixed at kCounted and the count is capped to it, so a fifth medallion would still
  // read 4/4.
  Find<Label>("MedallionSet")
      ->SetText(fmt::format("{} {}/{}", Localer::GetText("UI.DR_MedallionSet"),
                            std::min(book.WonCount(), kCounted), kCounted));
}

void MedallionStrip::ShowNext(const MedallionBook& book) {
  const MedallionsData* set = book.CurrentSet();
  // The number won is also the index of the next medallion, so a full set has none and the whole
  // part is hidden.
  const bool hasNext = set && book.WonCount() < set->mediallionsSet.size();
  Find("Next")->SetActive(hasNext);
  if (!hasNext) return;
  Find<Image>("NextMedallion")->SetSprite(set->mediallionsSet[book.WonCount()].medallionImage);
}

void MedallionStrip::ShowLastUnlock(const MedallionBook& book) {
  const auto containers = GetObject().GetAllInChildren<MedallionContainer>();
  // With nothing won, 0 - 1 wraps to the largest value, and the test below turns it away.
  const std::size_t last = book.WonCount() - 1;
  if (last >= containers.size()) return;
  containers[last]->ActivateUnlockingEffects();
  ShowCount(book);
  Find<ParticleSystem>("Sparkles")->Play();
  const Ref<Object> next = Find("NextMedallion");
  FadeTo(next.Get(), 0, 0.5f).Then([this, next] {
    // The picture is swapped while it is invisible. A new book is made because the one passed in
    // may be gone by the end of the fade.
    ShowNext(MedallionBook(Player()));
    FadeTo(next.Get(), 1, 2);
  });
}
