#pragma once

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

  /// True when the panel has answered an event of the window. The key F1 opens and closes it.
  bool Take(const void* event);
  void Draw();

 private:
  void Start();
  void DrawScreen(DebugScreen& screen);
  static void DrawControl(DebugControl& control);
  DebugPanel& _panel;
  SDL_Window* _window;
  std::string _page;
  bool _isStarted = false;
};

}  // namespace services
