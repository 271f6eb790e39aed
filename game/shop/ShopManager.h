#pragma once

#include <optional>
#include <string>

#include "game/core/PlacementType.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/records/SalesData.h"
#include "services/publisher/Store.h"

namespace quillmoor {

/// Pays out what the player has bought in the store, wherever the game is just then. Screens that sell
/// something ask `Shop`, and let the goods fly when they hear `onPurchaseEnd`.
class ShopManager : public SingletonBehaviour<ShopManager>, public services::PurchaseListener {
  WIRED
 public:
  /// Each purchase that was asked for ends here once: true when its goods are the player's. They are saved
  /// then, and nothing but a picture is left to do.
  static inline engine::Event<const Sale&, bool> onPurchaseEnd;

  /// The store has other prices now, or other products.
  static inline engine::Event<> onPricesChanged;

  /// The store has it.
  static bool CanSell(const std::string& productId);
  /// The menu's page; in a level a window.
  static void ShowUI(PlacementType placement);
  /// Always a window, over the one that asks.
  static void ShowUIPopupMode(PlacementType placement);
  static void HideUI();

  /// Pays goods without events for the coins: their counter follows when they have flown to it. Whoever calls
  /// this saves. The price and the place are for the reports.
  static void GiveBundle(const ShopBundle& bundle, PlacementType placement = PlacementType::Shop);

  /// For good. Whoever calls this saves.
  static void RemoveAds();

  /// For `Shop`, just before the store is asked.
  static void OnPurchaseStart(const Sale& sale);

  bool OnPurchaseComplete(const services::Product& product, const services::Purchase& purchase) override;
  void OnPurchaseFailure(const std::string& reason, const services::Product* product,
                         const std::string& details) override;
  void OnStoreReady() override { onPricesChanged(); }
  void OnStoreFailure(const std::string& reason) override;
  void OnProductsChanged(const std::vector<std::string>& ids) override;

 protected:
  void Start() override;

 private:
  static void PrepareUI();
  engine::Task<> ListenToStore();
  bool HasComeWhatWasMissing() const;
  bool WaitForMenu();
  bool PayOut(const services::Product& product, const Sale& sale);
  static void Give(const ShopBundle& bundle, std::string_view placement, std::optional<float> price);
  static bool Restore(const ShopBundle& goods);
  bool PaySeller(const Sale& sale, const std::string& transactionId);
  void Ask(const Sale& sale);
  engine::Task<> LosePatience();
  engine::Task<> TellEnd(Sale sale, bool isPaid);
  void StopWaiting();
  void TellFailure(const std::string& reason);

  std::optional<Sale> _asked;  // the store has not answered yet
  engine::CancelSource _asking{*this};
  float _patience = 30;  // seconds for its answer
  // A payment that needs them has come.
  bool _isWaitingForMenu = false, _isWaitingForLists = false;
};

}  // namespace quillmoor
