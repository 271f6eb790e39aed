#include "game/partner/look/SlotSymbolSet.h"

#include <algorithm>

#include "engine/Random.h"

namespace quillmoor {

std::vector<SlotSymbol> SlotSymbolSet::AsArray() const {
  return {minValueSymbol, lowValueSymbol, midValueSymbol, highValueSymbol, freeTokenSymbol};
}

std::vector<SlotSymbol> SlotSymbolSet::TutorialSymbols() const {
  return {freeTokenSymbol, minValueSymbol, highValueSymbol};
}

std::optional<SlotSymbol> SlotSymbolSet::GetSymbolByType(ESlotSymbol symbolType) const {
  switch (symbolType) {
    case ESlotSymbol::Minimum:
      return minValueSymbol;
    case ESlotSymbol::Low:
      return lowValueSymbol;
    case ESlotSymbol::Medium:
      return midValueSymbol;
    case ESlotSymbol::High:
      return highValueSymbol;
    case ESlotSymbol::FreeToken:
      return freeTokenSymbol;
  }
  return {};
}

std::vector<std::optional<SlotSymbol>> SlotSymbolSet::GetRandomSymbolsExcluding(
    const std::vector<ESlotSymbol>& symbols, int amount) const {
  std::vector<SlotSymbol> candidates = AsArray();
  std::erase_if(candidates,
                [&](const SlotSymbol& one) { return std::ranges::find(symbols, one.type) != symbols.end(); });
  std::vector<std::optional<SlotSymbol>> drawn(static_cast<size_t>(std::max(0, amount)));
  for (auto& place : drawn) {
    if (candidates.empty()) break;
    const auto one = candidates.begin() + engine::Random::Int(0, static_cast<int32_t>(candidates.size()));
    place = *one;
    candidates.erase(one);
  }
  return drawn;
}

}  // namespace quillmoor
