#pragma once

#include "services/publisher/DebugPanel.h"

namespace services {

/// Shows developers what the publisher's stand-ins know, and lets them fail in the running game.
class PublisherSection : public DebugSection {
 public:
  std::string Title() const override { return "Publisher"; }
  int Order() const override { return 20; }
  bool IsBuiltEachTime() const override { return true; }
  void Build(DebugScreen& screen) override;
};

}  // namespace services
