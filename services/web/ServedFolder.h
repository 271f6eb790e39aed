#pragma once

#include <filesystem>
#include <string>

#include "services/web/Web.h"

namespace services {

/// A folder in place of a web host: `web->Serve("https://host.test", ServedFolder("https://host.test",
/// folder))`.
class ServedFolder {
 public:
  ServedFolder(std::string host, std::filesystem::path folder)
      : _host(std::move(host)), _folder(std::move(folder)) {}

  /// The file that lies at the end of the address. What leads out of the folder is not found.
  WebReply operator()(const WebRequest& request) const;

 private:
  std::string _host;
  std::filesystem::path _folder;
};

}  // namespace services
