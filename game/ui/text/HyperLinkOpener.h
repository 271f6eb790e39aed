#pragma once

#include "engine/ui/Input.h"

namespace quillmoor {

/// Opens the links in a text, to web pages or mail addresses: `<link=https://…>our terms</link>`.
class HyperLinkOpener : public engine::TouchTarget {
  REFLECTED
 public:
  void OnTouchClick(engine::Touch& touch) override;
};

}  // namespace quillmoor
