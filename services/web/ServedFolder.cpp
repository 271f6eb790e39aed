#include "services/web/ServedFolder.h"

#include <fstream>
#include <iterator>

namespace services {

namespace fs = std::filesystem;

WebReply ServedFolder::operator()(const WebRequest& request) const {
  std::error_code failure;
  const fs::path wanted = fs::path(request.url.substr(_host.size())).relative_path();
  const fs::path folder = fs::canonical(_folder, failure);
  const fs::path file = failure ? fs::path() : fs::canonical(folder / wanted, failure);
  if (failure || !file.native().starts_with(folder.native() + "/") || !fs::is_regular_file(file, failure)) {
    return {.status = 404};
  }
  std::ifstream stream(file, std::ios::binary);
  return {.status = 200, .body = {std::istreambuf_iterator<char>(stream), {}}};
}

}  // namespace services
