#include "game/data/server/DeviceNotes.h"

#include "game/data/server/NetworkManager.h"

namespace quillmoor {

using namespace engine;

namespace {

std::shared_ptr<services::OakmereStorage> Records() {
  const Ref<NetworkManager> network = FindFirst<NetworkManager>();
  return network ? network->storage : nullptr;
}

}  // namespace

std::string DeviceNotes::Read(const std::string& name) {
  const auto records = Records();
  return records ? records->Noted(name) : "";
}

void DeviceNotes::Keep(const std::string& name, const std::string& text) {
  if (const auto records = Records()) records->Note(name, text);
}

void DeviceNotes::KeepAtOnce(const std::string& name, const std::string& text) {
  Keep(name, text);
  if (const auto records = Records()) records->WriteToLocalAtOnce({});
}

}  // namespace quillmoor
