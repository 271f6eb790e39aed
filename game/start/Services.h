#pragma once

#include <memory>
#include <string>

namespace engine {
class App;
}

namespace services {
class CrashLog;
class DebugPanelView;
class LocalStore;
}  // namespace services

namespace quillmoor {

/// Makes all outside services when the program starts, and takes them away at its end. On this machine they
/// are stand-ins for developers.
class Services {
 public:
  /// Everything that they keep lies in this folder. The link is the one that started the game, if any.
  Services(engine::App& app, const std::string& folder, const std::string& launchLink);
  ~Services();
  Services(const Services&) = delete;
  Services& operator=(const Services&) = delete;

 private:
  engine::App& _app;
  std::unique_ptr<services::CrashLog> _crashLog;
  std::unique_ptr<services::DebugPanelView> _panel;
  std::shared_ptr<services::LocalStore> _store;
};

}  // namespace quillmoor
