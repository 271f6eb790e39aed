#pragma once

#include "game/data/records/SalesData.h"
#include "game/liveoffers/IZephroLiveBridge.h"

namespace quillmoor {

/// Connects the live offers to the game: to its coins, store, goods and popups.
class QuillmoorZephroLiveBridge : public zephro::IZephroLiveBridge, public engine::Tracked {
 public:
  QuillmoorZephroLiveBridge();

  /// Returns the sale of a live offer that sells this product now, or has sold it; `nullopt` if there is
  /// none.
  static std::optional<Sale> FindSale(const std::string& productId);

  std::string FindMistake(const zephro::offers::Feature& feature) override;
  std::string FindMistake(const std::string& shelf, const zephro::Product& product) override;
  int PlayerLevel() override;
  bool CurrencyAvailability(const std::string& currency, int amount) override;
  void CurrencyDebit(const std::string& currency, int amount) override;
  void PurchaseIAP(const std::string& productId) override;
  bool RewardingMethod(const zephro::offers::Transaction& transaction) override;
  void ShowRewardedVideo(engine::Action<bool> onEnd) override;
  engine::Task<bool> WaitForVideo(int number, int count) override;
  bool ShowFeature(zephro::offers::Feature& feature) override;

 private:
  void OnPurchaseEnd(const Sale& sale, bool isPaid);
};

}  // namespace quillmoor
