#pragma once

#include "engine/ui/Input.h"

namespace quillmoor {

/// Opens the web pages and mail addresses to which a text leads: `<link=https://…>our terms</link>`.
class HyperLinkOpener : public engine::TouchTarget {
  REFLECTED
 public:
  void OnTouchClick(engine::Touch& touch) override;
};

}  // namespace quillmoor
