#pragma once

#include "services/publisher/DebugPanel.h"

namespace zephro {

/// Testers see here how each offer stands and why it does not come, move its times for this run, and fire its
/// triggers.
class ZephroLiveDebugger : public services::DebugSection {
 public:
  std::string Title() const override { return "ZephroLive"; }
  int Order() const override { return 0; }
  bool IsBuiltEachTime() const override { return true; }
  void Build(services::DebugScreen& screen) override;
};

}  // namespace zephro
