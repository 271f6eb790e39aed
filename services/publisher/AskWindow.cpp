#include "services/publisher/AskWindow.h"

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace services {

using namespace engine;

COMPONENT(AskWindow, Component, _title, _text, _yes)
OPERATIONS(AskWindow, Yes, No)

Task<bool> AskWindow::Ask(std::string title, std::string text, std::string yes) {
  if (!Interface::Exists()) co_return false;
  const Ref<SceneObject> object = Template::Load("publisher/ask")->MakeCopy();
  Scenes::KeepAlways(*object);
  const Ref<AskWindow> window = object->FindBelow<AskWindow>();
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
