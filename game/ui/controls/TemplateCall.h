#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// For components whose events a template may answer: whenever the event comes, the operation is asked for as
/// if the component's object were a button with this `click`. Without an operation nothing happens.
void CallOn(engine::Event<>& event, const std::string& operation, engine::Component& asker);

}  // namespace quillmoor
