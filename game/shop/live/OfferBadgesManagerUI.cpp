#include "game/shop/live/OfferBadgesManagerUI.h"

#include "engine/content/Template.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/shop/live/OfferBadgeUI.h"
#include "game/ui/widgets/WidgetController.h"
#include "game/ui/widgets/WidgetLimitation.h"

namespace quillmoor {

using namespace engine;
using zephro::ZephroLive;

COMPONENT(OfferBadgesManagerUI, Component, _badge)

void OfferBadgesManagerUI::Start() {
  ZephroLive::SubscribeOnInitFinishedEvent({*this, &OfferBadgesManagerUI::Init});
}

void OfferBadgesManagerUI::Init() {
  for (const auto& feature : ZephroLive::FeatureClient().GetActiveFeatures()) {
    if (feature->ShouldDisplayBadges()) Add(feature);
  }
}

void OfferBadgesManagerUI::Add(const std::shared_ptr<zephro::offers::Feature>& feature) {
  const auto badge = Template::Load(_badge)->Show(Owner()).Find<OfferBadgeUI>();
  badgesShown.push_back(badge);
  badge->Init(*feature);
  if (const auto limit = Owner().FindAbove<WidgetLimitation>()) limit->AddWidget(badge->Widget());
}

void OfferBadgesManagerUI::UpdateBadgeByName(const std::string& name) {
  for (const Ref<OfferBadgeUI>& badge : badgesShown) {
    if (badge->Name() == name) badge->DrawWidget();
  }
}

}  // namespace quillmoor
