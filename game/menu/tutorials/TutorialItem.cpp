#include "game/menu/tutorials/TutorialItem.h"

namespace quillmoor {

using engine::Component;

COMPONENT(TutorialItem, Component, focusedObjectTags, pointerSpawnTag, pointerTargetTag, IsCoverClickToNext,
          tutorialCursor, delayToSpawnCursor, cursorOffset, cursorAngleOffset, textPrefab, delayToSpawnText,
          localizationKey, localizationParams, position, blockerPromptLocalizationKey, isBlockerColorOverride,
          blockerColor, isCoverColorDisableDuringBefore, isCoverColorDisableOnAfter, timeBefore, timeAfter,
          triggers)
COMPONENT(TutorialFunnel, Component, isResetOnStepUncomplete)

}  // namespace quillmoor
