#include "shop/store/local_store.h"

#include <algorithm>
#include <cerrno>
#include <random>
#include <utility>

#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"

namespace {

constexpr std::string_view kFile = "purchases.json";

QInAppProduct Describe(const StoreProduct& product) {
  const bool isOnShelf =
      Catalogue().XMLshopItemsData.Contains(EnumFromName<ShopItemType>(product.name));
  const double price = PriceOf(product, Catalogue());
  return {.Id = product.id,
          .LocalizedTitle = isOnShelf ? "ShopItemName" + product.name : "LocalStore.SpecialOffer",
          .LocalizedDescription = {},
          .IsoCurrencyCode = "USD",
          .LocalizedPrice = price,
          .LocalizedPriceString = fmt::format("${:.2f}", price),
          .AvailableToPurchase = true};
}

}  // namespace

void LocalStore::Start(const ProductTable& table, StoreListener& listener) {
  _listener = &listener;
  if (const auto text = ReadUserFile(kFile)) {
    const JsonDocument json(*text);
    if (json.Ok()) {
      FromJson(json.Root(), *this);
    } else {
      LogError("{} is damaged; it is kept as {}", kFile, KeepCopyOf(UserFilePath(kFile)));
    }
  }
  _products = table.products;
  const auto open = [this] {
    std::vector<QInAppProduct> products;
    for (const StoreProduct& product : _products) {
      products.push_back(Describe(product));
      products.back().LocalizedPriceString.clear();  // so that the game shows its own, tuned ones
    }
    _listener->OnInitialized(std::move(products));
    for (const StorePurchase& purchase : std::vector(_unfinished)) {
      _listener->ProcessPurchase(purchase);
    }
  };
  GameClock().AfterUnscaled(0, open, this);
}

void LocalStore::Fetch(const std::string&, std::function<void(std::optional<QInAppProduct>)> done) {
  done(std::nullopt);  // only the table's products exist
}

void LocalStore::Buy(const std::string& productId, const std::string& note) {
  const auto product = std::ranges::find(_products, productId, &StoreProduct::id);
  if (product == _products.end()) {
    return _listener->OnPurchaseFailed(PurchaseFailure::ProductUnavailable);
  }
  Object* dialog = _isOpen ? Scenes().Make("Prefabs/UI/shop/LocalStoreDialog") : nullptr;
  if (!dialog) return _listener->OnPurchaseFailed(PurchaseFailure::PurchasingUnavailable);
  Scenes().KeepAcrossScenes(dialog);
  dialog->Get<LocalStoreDialog>()->Ask(
      Describe(*product), [this, alive = Ref<LocalStore>(this), productId, note](bool pays) {
        if (!alive) return;
        pays ? Pay(productId, note) : _listener->OnPurchaseFailed(PurchaseFailure::UserCancelled);
      });
}

void LocalStore::Pay(const std::string& productId, const std::string& note) {
  // The time alone would repeat if the calendar is set back.
  const StorePurchase purchase{fmt::format("{:x}-{:x}", UniversalTicks(), std::random_device()()),
                               productId, note};
  _unfinished.push_back(purchase);
  // Refuses a payment that can't be saved for the next start.
  if (!WriteUserFile(kFile, ToJsonText(*this)) && !UserFolder().empty()) {
    TellThatNothingIsKept(errno);
    _unfinished.pop_back();
    return _listener->OnPurchaseFailed(PurchaseFailure::PaymentDeclined);
  }
  _listener->ProcessPurchase(purchase);
}

void LocalStore::Finish(const StorePurchase& purchase) {
  std::erase_if(_unfinished, [&](const StorePurchase& kept) {
    return kept.transactionId == purchase.transactionId;
  });
  WriteUserFile(kFile, ToJsonText(*this));
}

void LocalStoreDialog::Ask(const QInAppProduct& product, std::function<void(bool)> answer) {
  _answer = std::move(answer);
  _isAskedFor = true;
  Find<Label>("Product")->SetText(Localer::GetText(product.LocalizedTitle));
  Find<Label>("Price")->SetText(product.LocalizedPriceString);
  FadeGroupTo(&GetObject(), 1, 0.15f).Unscaled();
  On("ButtonPayOnClick", [this] { Answer(true); });
  On("ButtonCancelOnClick", [this] { Answer(false); });
}

void LocalStoreDialog::Answer(bool pays) {
  Scenes().Destroy(&GetObject());
  if (_answer) std::exchange(_answer, nullptr)(pays);
}
