#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "engine/content/ContentCheck.h"
#include "engine/content/JsonFile.h"
#include "engine/content/Mistakes.h"
#include "engine/content/Theme.h"

// Content check of `content/leagues/leagues.json`: reports images and themes that do not exist.

namespace quillmoor {

using namespace engine;

namespace {

[[maybe_unused]] const bool isKnown = ContentCheck::AddCheck([] {
  constexpr const char* kAddress = "leagues/leagues";
  const auto file = Catalogue::Has(kAddress) ? JsonFile::Load(kAddress) : nullptr;
  if (!file) return;
  for (const JsonValue& league : file->Value()["leagues"].Items()) {
    for (const char* name : {"badge", "badgeGlow"}) {
      const JsonValue& picture = league[name];
      if (!Catalogue::Has("pictures/" + picture.Or("")))
        file->ReportAt(picture.IsNull() ? league : picture,
                       Format("There is no picture \"{}\" for {}.", picture.Or(""), name));
    }
    const std::string theme = league["theme"].Or("");
    if (!theme.empty() && !Theme::Has(theme))
      file->ReportAt(league["theme"], UnknownName("theme", theme, Theme::Names()));
  }
});

}  // namespace

}  // namespace quillmoor
