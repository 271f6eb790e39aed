#include "services/publisher/AdScreen.h"

#include <cmath>

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace services {

using namespace engine;

COMPONENT(AdScreen, Component, _kind, _count)
OPERATIONS(AdScreen, Leave)

Task<bool> AdScreen::Show(std::string kind, float seconds) {
  if (!Interface::Exists()) {
    co_await RealSeconds(seconds);
    co_return true;
  }
  SceneObject& object = Template::Load("publisher/ad")->MakeCopy();
  const Ref<AdScreen> screen = object.FindBelow<AdScreen>();
  screen->_kind->SetText(kind);
  screen->_left = seconds;
  object.SetActive(true);
  const Completion<bool> end = screen->_end;
  const bool isWhole = co_await end;
  if (screen) Destroy(Ref<SceneObject>(screen->Owner()));
  co_return isWhole;
}

void AdScreen::Update() {
  _left -= Clock::RealFrame();
  _count->SetText(_left > 0 ? ToText(static_cast<int>(std::ceil(_left))) : "0");
  if (_left <= 0) _end.Complete(true);
}

}  // namespace services
