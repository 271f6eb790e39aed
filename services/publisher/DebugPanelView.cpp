#include "services/publisher/DebugPanelView.h"

#include <SDL.h>
#include <imgui.h>
#include <backends/imgui_impl_opengl3.h>
#include <backends/imgui_impl_sdl.h>

#include <array>
#include <cstring>

namespace services {

DebugPanelView::DebugPanelView(DebugPanel& panel, SDL_Window* window) : _panel(panel), _window(window) {}

DebugPanelView::~DebugPanelView() {
  if (!_isStarted) return;
  ImGui_ImplOpenGL3_Shutdown();
  ImGui_ImplSDL2_Shutdown();
  ImGui::DestroyContext();
}

void DebugPanelView::Start() {
  if (_isStarted) return;
  _isStarted = true;
  ImGui::CreateContext();
  ImGui::GetIO().IniFilename = nullptr;
  ImGui::GetIO().FontGlobalScale = 1.4f;
  ImGui_ImplSDL2_InitForOpenGL(_window, SDL_GL_GetCurrentContext());
  ImGui_ImplOpenGL3_Init("#version 300 es");
}

bool DebugPanelView::Take(const void* data) {
  const auto& event = *static_cast<const SDL_Event*>(data);
  if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F1) {
    _panel.IsOpen() ? _panel.Close() : _panel.Open();
    return true;
  }
  if (!_isStarted || !_panel.IsOpen()) return false;
  ImGui_ImplSDL2_ProcessEvent(&event);
  return ImGui::GetIO().WantCaptureMouse || ImGui::GetIO().WantCaptureKeyboard;
}

void DebugPanelView::Draw() {
  if (!_panel.IsOpen() || !_window) return;
  Start();
  ImGui_ImplOpenGL3_NewFrame();
  ImGui_ImplSDL2_NewFrame();
  ImGui::NewFrame();
  bool isOpen = true;
  ImGui::SetNextWindowSize({480, 700}, ImGuiCond_FirstUseEver);
  if (ImGui::Begin("Debug", &isOpen)) {
    for (const std::string& title : _panel.Titles()) {
      if (ImGui::Button(title.c_str())) _page = title;
      ImGui::SameLine();
    }
    ImGui::NewLine();
    ImGui::Separator();
    if (DebugScreen* screen = _panel.Show(_page)) DrawScreen(*screen);
  }
  ImGui::End();
  ImGui::Render();
  ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
  if (!isOpen) _panel.Close();
}

void DebugPanelView::DrawScreen(DebugScreen& screen) {
  bool isHidden = false;
  int number = 0;
  for (size_t i = 0; i < screen.Controls().size(); ++i) {
    DebugControl& control = screen.Controls()[i];
    ImGui::PushID(number++);
    if (control.kind == DebugControl::Kind::Foldout) {
      ImGui::SetNextItemOpen(control.isOn, ImGuiCond_Once);
      isHidden = !ImGui::CollapsingHeader(control.label.c_str());
    } else if (control.kind == DebugControl::Kind::FoldoutEnd) {
      isHidden = false;
    } else if (!isHidden) {
      DrawControl(control);
    }
    ImGui::PopID();
  }
}

void DebugPanelView::DrawControl(DebugControl& control) {
  switch (control.kind) {
    case DebugControl::Kind::Label:
      ImGui::TextWrapped("%s", control.text.c_str());
      break;
    case DebugControl::Kind::Button:
      if (ImGui::Button(control.label.c_str()) && control.onPress) control.onPress();
      break;
    case DebugControl::Kind::Toggle:
      if (ImGui::Checkbox(control.label.c_str(), &control.isOn) && control.onSwitch) control.onSwitch(control.isOn);
      break;
    case DebugControl::Kind::Input: {
      std::array<char, 256> text{};
      std::strncpy(text.data(), control.text.c_str(), text.size() - 1);
      const int flags = ImGuiInputTextFlags_EnterReturnsTrue | (control.isReadOnly ? ImGuiInputTextFlags_ReadOnly : 0);
      const bool isEntered =
          ImGui::InputTextWithHint(control.label.c_str(), control.hint.c_str(), text.data(), text.size(), flags);
      control.text = text.data();
      if (isEntered && control.onText) control.onText(control.text);
      break;
    }
    default: break;
  }
}

}  // namespace services
