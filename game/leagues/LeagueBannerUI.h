#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class CountdownLabel;
struct LeagueSO;

/// Header of a league's table: its badge, its name in its colours, and the time left in the week.
class LeagueBannerUI : public engine::Component {
  REFLECTED
 public:
  void Show(const LeagueSO& league);
  void OpenInformation();

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::PictureView> _medal;
  engine::Ref<engine::Label> _leagueText;
  engine::Ref<CountdownLabel> _timer;
};

}  // namespace quillmoor
