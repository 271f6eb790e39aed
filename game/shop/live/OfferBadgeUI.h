#pragma once

#include "engine/time/TimeSpan.h"
#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class PictureView;
}
namespace zephro::offers {
class Feature;
enum class FeatureStatus : uint8_t;
}  // namespace zephro::offers

namespace quillmoor {

/// One of the publisher's offers in the menu. A tap opens it, whatever else is to come.
class OfferBadgeUI : public WidgetControllerUser {
  WIRED
 public:
  void Init(zephro::offers::Feature& feature);
  void BadgeClicked();

  Status GetStatus() override { return Status::Running; }
  void DrawWidget() override {}

 protected:
  virtual bool CanShow() const;
  /// For ever without an end.
  virtual engine::TimeSpan TimeLeft() const;
  /// What is bought leaves the menu.
  virtual void OnStatusChanged(zephro::offers::FeatureStatus status, zephro::offers::Feature& feature);

 private:
  void ShowWhileItRuns();

  engine::Ref<engine::PictureView> _icon;
  engine::Ref<zephro::offers::Feature> _feature;
  bool _isShown = true;
};

}  // namespace quillmoor
