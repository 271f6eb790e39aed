#include "services/server/OakmereAuthProvider.h"

#include "engine/files/Preferences.h"
#include "services/server/OakmereServer.h"

namespace services {

bool OakmereAuthProvider::IsLinked() const {
  return _preferences.GetInt(_name, -1) > 0;
}
void OakmereAuthProvider::SetLinked() {
  _preferences.SetInt(_name, 1);
  _preferences.Save();
}
void OakmereAuthProvider::SetUnlinked() {
  _preferences.SetInt(_name, -1);
  _preferences.Save();
}

}  // namespace services
