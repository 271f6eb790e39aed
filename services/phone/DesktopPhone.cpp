#include "services/phone/DesktopPhone.h"

#include <SDL.h>

namespace services {

namespace {

bool HasWindow() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
}

}  // namespace

DesktopPhone::DesktopPhone(std::string ownScheme, const std::string& launchLink)
    : Phone(std::move(ownScheme)) {
  if (IsOwn(launchLink)) _launchLink = launchLink;
}

void DesktopPhone::Copy(const std::string& text) {
  _copied = text;
  if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

std::string DesktopPhone::CopiedText() const {
  if (!HasWindow()) return _copied;
  char* text = SDL_GetClipboardText();
  const std::string copied = text ? text : "";
  SDL_free(text);
  return copied;
}

bool DesktopPhone::OpenOutside(const std::string& link) {
  _opened.push_back(link);
  return !HasWindow() || SDL_OpenURL(link.c_str()) == 0;
}

}  // namespace services
