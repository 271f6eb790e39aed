#include "game/liveoffers/purchases/Transaction.h"

#include "engine/time/Device.h"

namespace zephro::offers {

void Transaction::SetStatus(TransactionStatus newStatus) {
  if (newStatus == status) return;
  status = newStatus;
  lastUpdate = engine::Device::LocalNow();
}

}  // namespace zephro::offers
