#include "services/publisher/AdScreen.h"

#include <cmath>

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace services {

using namespace engine;

COMPONENT(AdScreen, Component, _title, _tag, _count)
OPERATIONS(AdScreen, Leave)

Task<bool> AdScreen::Show(std::string tag, float seconds) {
  if (!Interface::Exists()) {
    co_await RealSeconds(seconds);
    co_return true;
  }
  const Ref<SceneObject> object = Template::Load("publisher/ad")->MakeCopy();
  Scenes::KeepAlways(*object);
  const Ref<AdScreen> screen = object->FindBelow<AdScreen>();
  bool isCompleted = false;
  if (screen) {
    screen->_title->SetText("Ad");
    screen->_tag->SetText(tag);
    screen->_left = seconds;
    object->SetActive(true);
    const Completion<bool> end = screen->_end;
    isCompleted = co_await end;
  }
  if (object) Destroy(object);
  co_return isCompleted;
}

void AdScreen::Update() {
  _count->SetText(ToText(static_cast<int>(std::ceil(std::max(_left, 0.0f)))));
  if (_left <= 0) _end.Complete(true);
  _left -= Clock::RealDeltaTime();
}

}  // namespace services
