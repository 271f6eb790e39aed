#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class IForeShadowing;

/// Shows one feature that is still to come in grey, with the level at which it opens: the first one of the
/// list that can be announced now.
class ForeShadowing : public engine::Component {
  WIRED
 public:
  static constexpr const char* ONCLICK_EVENT_NAME = "widget_foreshadowing_tapped";
  /// The player has tapped a feature that is announced.
  static void TrackAnalytics(const std::string& widgetName);

  void Init();
  void Refresh();

 protected:
  void Start() override { Init(); }

 private:
  using Widget = engine::Ref<engine::Component>;
  static IForeShadowing* InterfaceOf(const Widget& widget);
  Widget GetAvailableForeShadowing() const;
  engine::Task<> KeepFresh();

  std::vector<engine::Ref<engine::SceneObject>> _foreShadowingWidgets{
      engine::Ref<engine::SceneObject>(engine::Optional)};
  std::vector<Widget> _foreShadowingInterfaces;  // what answers on each of them
  Widget _currentForeShadowing;
};

}  // namespace quillmoor
