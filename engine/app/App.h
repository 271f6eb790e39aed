#pragma once

#include <memory>
#include <string>

#include "engine/Scene.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Interface.h"

namespace engine {

/// The program around a game: its window, its pictures and sounds, and one frame after another. Hidden, it
/// draws the same pictures without a display; blind, it draws nothing and runs where nothing can be drawn.
class App {
 public:
  struct Settings {
    std::string title;
    glm::ivec2 size{540, 960};
    bool isHidden = false, isBlind = false;
    int samples = 4;
    std::string preparedFolder;  // where things are kept that only make the next start quicker; none if empty
  };
  explicit App(const Settings& settings);
  ~App();

  /// Until the player closes the window.
  void Run();
  /// One frame of this length: what the player did, the game, the picture.
  void RunFrame(float seconds);
  /// The game's own share of a frame, without drawing.
  void RunLogic(float seconds);
  void Draw();
  Picture TakePicture();

  /// Sees each event of the window first, as an `SDL_Event`; true keeps it from the game.
  std::function<bool(const void* event)> takeEvent;
  /// Draws over the finished picture, such as a developers' panel.
  std::function<void()> drawOver;
  engine::Window& TheWindow() { return *_window; }

  Loop& GetLoop() { return _loop; }

 private:
  void StartDrawing(const Settings& settings);
  void ReadEvents();
  static void ReadKey(int key);
  static void ShowKeyboard();
  void Leave();
  void StartSounds(bool isHeard);
  Loop _loop;
  std::unique_ptr<Window> _window;
  std::unique_ptr<Renderer> _renderer;
  std::unique_ptr<Interface> _interface;
  Frame _frame;
  bool _isClosed = false;
};

}  // namespace engine
