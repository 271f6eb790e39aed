// Stands in until Texts.cpp is there; delete it then.
#include "engine/content/Texts.h"
namespace engine {
const std::string& Texts::Get(std::string_view key) { static std::string s; s = std::string(key); return s; }
bool Texts::Has(std::string_view) { return true; }
Event<>& Texts::OnLanguageChanged() { static Event<> e; return e; }
void Texts::SetLanguage(std::string_view) {}
const std::string& Texts::Language() { static std::string s="EN"; return s; }
}
