#pragma once

#include "game/data/records/SalesData.h"
#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// Menu badge of the piggy bank. It shows how full the bank is, and a tap opens its popup.
class WidgetPiggy : public WidgetControllerUser {
  REFLECTED
 public:
  void OpenPiggyShop();
  Status GetStatus() override { return Status::Running; }
  void DrawWidget() override;

 protected:
  void Start() override;

 private:
  void OnPurchaseEnd(const Sale& sale, bool isPaid);

  engine::Ref<engine::PictureView> _icon;
  std::vector<std::string> _pictures;  // in the order of the series
};

}  // namespace quillmoor
