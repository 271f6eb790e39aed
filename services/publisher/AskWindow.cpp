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
  SceneObject& object = Template::Load("publisher/ask")->MakeCopy();
  const Ref<AskWindow> window = object.FindBelow<AskWindow>();
  window->_title->SetText(title);
  window->_text->SetText(text);
  window->_yes->SetText(yes);
  object.SetActive(true);
  const Completion<bool> answer = window->_answer;
  const bool isYes = co_await answer;
  if (window) Destroy(Ref<SceneObject>(window->Owner()));
  co_return isYes;
}

}  // namespace services
