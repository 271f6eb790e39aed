#include "game/data/server/DeviceValues.h"

#include "game/data/server/NetworkManager.h"

namespace quillmoor {

using namespace engine;

namespace {

std::shared_ptr<services::OakmereStorage> Records() {
  const Ref<NetworkManager> network = FindFirst<NetworkManager>();
  return network ? network->storage : nullptr;
}

}  // namespace

std::string DeviceValues::Read(const std::string& name) {
  const auto records = Records();
  return records ? records->LocalText(name) : "";
}

void DeviceValues::Keep(const std::string& name, const std::string& text) {
  if (const auto records = Records()) records->SetLocalText(name, text);
}

void DeviceValues::KeepAtOnce(const std::string& name, const std::string& text) {
  Keep(name, text);
  if (const auto records = Records()) records->WriteToLocalAtOnce({});
}

}  // namespace quillmoor
