#include "game/collections/albums/screens/AlbumTimer.h"

#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/text/StringUtils.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AlbumTimer, Component, _timerActive, _timerFinished, _timerActiveText)

void AlbumTimer::CountTo(const DateTime& end) {
  Count(end).Forget();
}

Task<> AlbumTimer::Count(DateTime end) {
  co_await CancelledBy(_counting.Restart());
  constexpr int kYear = 365;
  TimeSpan left = end - TrustedTime::datetimeLocal();
  _timerActive->SetActive(left > TimeSpan() && left < TimeSpan::FromDays(kYear));
  for (; left > TimeSpan(); left = end - TrustedTime::datetimeLocal()) {
    _timerActiveText->SetText(
        StringUtils::FormatTimeSpan(left, StringUtils::TimeFormat::TwoLargestDenominations));
    co_await Seconds(1);
  }
  if (!_timerFinished) co_return;
  _timerActive->SetActive(false);
  _timerFinished->SetActive(true);
}

}  // namespace quillmoor
