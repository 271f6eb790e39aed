#pragma once

#include <map>
#include <string>

#include "services/publisher/DebugPanel.h"

struct SDL_Window;

namespace services {

/// Draws the debug panel over the game's window.
class DebugPanelView {
 public:
  DebugPanelView(DebugPanel& panel, SDL_Window* window);
  ~DebugPanelView();
  DebugPanelView(const DebugPanelView&) = delete;
  DebugPanelView& operator=(const DebugPanelView&) = delete;

  /// Takes an `SDL_Event`; true when it was meant for the panel. The key F1 opens and closes it.
  bool Take(const void* event);
  /// Hears each key that goes down and is not for the panel: 'l' for the L.
  std::function<void(int key)> onKey;
  void Draw();

 private:
  void Start();
  void DrawPages();
  void DrawScreen(DebugScreen& screen);
  void DrawIcon(const std::string& name);
  static void DrawControl(DebugControl& control);

  DebugPanel& _panel;
  SDL_Window* _window;
  std::string _page;
  DebugScreen* _screen = nullptr;  // of the page; none while the panel is closed
  std::map<std::string, uint32_t> _icons;
  bool _isStarted = false;
};

}  // namespace services
