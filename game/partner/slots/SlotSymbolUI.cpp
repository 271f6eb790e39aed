#include "game/partner/slots/SlotSymbolUI.h"

#include "engine/Random.h"
#include "engine/ui/PictureView.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SlotSymbolUI, Component, _image)

SlotSymbol SlotSymbolUI::RandomSymbol() {
  const std::vector<SlotSymbol> symbols = PartnerEventManager::GetSlotSymbols();
  return symbols.empty() ? SlotSymbol()
                         : symbols[static_cast<size_t>(Random::Int(0, static_cast<int32_t>(symbols.size())))];
}

void SlotSymbolUI::Init(int symbolID) {
  symbolID < 0 ? SetSymbol(RandomSymbol()) : SetSymbolByID(symbolID);
}

void SlotSymbolUI::SetSymbolByID(int symbolID) {
  const std::vector<SlotSymbol> symbols = PartnerEventManager::GetSlotSymbols();
  if (!symbols.empty()) SetSymbol(symbols.at(static_cast<size_t>(symbolID)));
}

void SlotSymbolUI::SetSymbol(SlotSymbol symbol) {
  _currentSymbol = std::move(symbol);
  UpdateImage();
}

void SlotSymbolUI::SetBlur(int blurLevel) {
  _blurStatus = blurLevel;
  UpdateImage();
}

void SlotSymbolUI::UpdateImage() {
  if (_blurStatus == 0) _image->SetPicture(_currentSymbol.icon);
  if (_blurStatus == 1) _image->SetPicture(_currentSymbol.iconBlur);
}

}  // namespace quillmoor
