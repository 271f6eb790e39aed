#include "game/collections/season/SeasonCover.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/ui/controls/RecolorableGroup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SeasonCover, Component, _cover, _figure, _title)

void SeasonCover::Show(const SeasonContent& season) {
  _cover->SetPicture(season.coverImage);
  _figure->SetPicture(season.figure);
  if (_title) _title->SetText(season.DisplayName());
  if (const Ref<RecolorableGroup> screen = Owner().FindAbove<RecolorableGroup>())
    screen->ApplyTheme(season.theme);
}

void SeasonCover::ShowCurrent() {
  if (const SeasonPass* pass = SeasonPassManager::current()) Show(pass->content());
}

}  // namespace quillmoor
