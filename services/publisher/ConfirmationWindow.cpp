#include "services/publisher/ConfirmationWindow.h"

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace services {

using namespace engine;

COMPONENT(ConfirmationWindow, Component, _title, _text, _yes)
OPERATIONS(ConfirmationWindow, Yes, No)

Task<bool> ConfirmationWindow::Ask(std::string title, std::string text, std::string yes) {
  if (!Interface::Exists()) co_return false;
  const Ref<SceneObject> object = Template::Load("publisher/ask")->MakeCopy();
  Scenes::KeepAlways(*object);
  const Ref<ConfirmationWindow> window = object->FindBelow<ConfirmationWindow>();
  bool isYes = false;
  if (window) {
    window->_title->SetText(title);
    window->_text->SetText(text);
    window->_yes->SetText(yes);
    object->SetActive(true);
    const Completion<bool> answer = window->_answer;
    isYes = co_await answer;
  }
  if (object) Destroy(object);
  co_return isYes;
}

}  // namespace services
