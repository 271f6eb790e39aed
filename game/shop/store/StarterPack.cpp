#include "game/shop/store/StarterPack.h"

#include "game/core/SavedFiles.h"
#include "game/shop/kit/Shop.h"
#include "game/shop/store/ProductSales.h"

namespace quillmoor {

namespace {
constexpr const char* kBought = "start purchased";
}

std::optional<Sale> StarterPack::Find() {
  auto sale = ProductSales::Find(ShopBundlesData::BundleTypes::Starter, kProductId);
  return sale && Shop::GetProduct(sale->productId) ? sale : std::nullopt;
}

bool StarterPack::Is(const std::string& productId) {
  if (productId.starts_with(kProductId)) return true;
  const auto sale = Find();
  return sale && sale->productId == productId;
}

bool StarterPack::IsBought() {
  return SavedFiles::Preferences().GetInt(kBought) != 0;
}

void StarterPack::SetBought() {
  SavedFiles::Preferences().SetInt(kBought, 1);
  SavedFiles::Preferences().Save();
}

}  // namespace quillmoor
