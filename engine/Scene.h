#pragma once

// Includes the engine's core: scenes, objects, components, tasks and motions.

#include "engine/Action.h"
#include "engine/Cancel.h"
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Ease.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Loop.h"
#include "engine/Maths.h"
#include "engine/Motion.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "engine/SceneTransform.h"
#include "engine/Scenes.h"
#include "engine/ScopeGuards.h"
#include "engine/Task.h"
#include "engine/Waits.h"
