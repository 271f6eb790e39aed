#include "game/modes/arena/AllStarArenaTutorial.h"

#include "game/ui/motion/TutorialMotion.h"

namespace quillmoor {

COMPONENT(AllStarArenaTutorial, Popup)

void AllStarArenaTutorial::Show(bool isInstant) {
  Popup::Show(isInstant);
  Owner().Find<TutorialMotion>()->Play();
}

}  // namespace quillmoor
