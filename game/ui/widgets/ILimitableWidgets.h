#pragma once

#include <cstdint>

namespace quillmoor {

/// Interface of the menu's widgets, whose number is limited.
class ILimitableWidgets {
 public:
  enum class Status : int32_t { ToStart, Running, Ended, Disabled, Pending };

  virtual ~ILimitableWidgets() = default;
  /// Widgets with lower numbers come first.
  virtual int GetWidgetPriority() = 0;
  virtual Status GetStatus() = 0;
  virtual void DrawWidget() = 0;
  virtual void EnableWidget(bool isActive) = 0;
};

}  // namespace quillmoor
