#include "game/partner/screens/PartnerEventUI.h"

#include "game/ui/View.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEventUI, Component)

namespace {

void Continue(const PopupParameters& parameters) {
  if (const auto* next = parameters.Find<Action<>>(View::PARAM_ON_CLOSE)) (*next)();
}

}  // namespace

void PartnerEventUI::ShowPresentationPopup(const PopupParameters& parameters) {
  Continue(parameters);
}

void PartnerEventUI::ShowReminderPopup(const PopupParameters& parameters) {
  Continue(parameters);
}

Task<bool> PartnerEventUI::TryShowEventEndPopup(Ref<PopupQueue>) {
  co_return false;
}

}  // namespace quillmoor
