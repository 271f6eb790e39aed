#include "game/data/config/RemoteConfigsLoader.h"
#include "game/debug/pictures/Album.h"

namespace quillmoor {

namespace {

void OpenStart(Album& album) {
  engine::Scenes::Load("SetupScene");
  album.Wait(0.3f);
}

/// How it is once missions and collections have opened.
void OpenLaterMenu(Album& album) {
  RemoteConfigsLoader::missionsRemoteConfig.isEnabled = true;
  RemoteConfigsLoader::collectionsRemoteConfig.isEnabled = true;
  album.OpenMenu(27);
}

const Album::Pictures kPictures({
    {"start", OpenStart},
    {"menu", [](Album& album) { album.OpenMenu(1); }},
    {"menu-later", OpenLaterMenu},
});

}  // namespace

}  // namespace quillmoor
