#include "game/shop/live/NextVideo.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(NextVideo, Popup, _text, _friends, _timeout)

Task<bool> NextVideo::WaitFor(int number, int count) {
  const Ref<NextVideo> screen = Template::Load("shop/videos/next-video")->Show().FindBelow<NextVideo>();
  screen->_text->SetKey("Videos.Next", number, count);
  screen->Show(false);
  const double end = Clock::RealNow() + screen->_timeout;
  co_await Until([screen, end] {
    return !screen || !screen->IsOpen() || Tidewell::IsRewardedVideoAvailable() || Clock::RealNow() >= end;
  });
  if (!screen || !screen->IsOpen()) co_return false;
  const bool isReady = Tidewell::IsRewardedVideoAvailable();
  isReady ? screen->Hide() : screen->ShowNoVideoMessage();
  co_return isReady;
}

void NextVideo::ShowNoVideoMessage() {
  _text->SetKey("Videos.None");
  _friends->SetActive(false);
}

}  // namespace quillmoor
