#pragma once

#include <optional>
#include <string>
#include <vector>

namespace quillmoor {

/// What stands on the reels of the slot machine, by its worth.
enum class ESlotSymbol : int { Minimum, Low, Medium, High, FreeToken };

struct SlotSymbol {
  std::string name, description;
  std::string icon;
  /// While the reel runs.
  std::string iconBlur;
  ESlotSymbol type{};
};

/// The five symbols of one look.
class SlotSymbolSet {
 public:
  /// By their worth, the free token last.
  std::vector<SlotSymbol> AsArray() const;
  /// What the first spin of the lesson shows.
  std::vector<SlotSymbol> TutorialSymbols() const;
  std::optional<SlotSymbol> GetSymbolByType(ESlotSymbol symbolType) const;
  /// So many different ones by chance, none of them of these types; none where the symbols do not suffice.
  std::vector<std::optional<SlotSymbol>> GetRandomSymbolsExcluding(const std::vector<ESlotSymbol>& symbols,
                                                                   int amount) const;

  SlotSymbol minValueSymbol, lowValueSymbol, midValueSymbol, highValueSymbol, freeTokenSymbol;
};

}  // namespace quillmoor
