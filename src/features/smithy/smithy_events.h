#pragma once
#include <functional>
#include <initializer_list>

#include "features/smithy/ui_smithy_manager.h"

using SmithyEvent = UI_SmithyManager::SmithyEvent;
using SmithyState = UI_SmithyManager::SmithyState;

// The parts of the smithy talk over the event bus. What is raised is heard in its next pass.
void RaiseSmithy(SmithyEvent event, Value param = {});

// Whether a handler runs while a state holds, or while it doesn't.
struct SmithyGate {
  SmithyGate(SmithyState state = SmithyState::Default, bool holds = true) : state(state), holds(holds) {}
  SmithyState state;
  bool holds;
};

void HearSmithy(SceneObject& listener, std::initializer_list<SmithyEvent> events,
                const EventManager::EventFunc& handler, SmithyGate gate = {});

// For events that bring the smithy's data; any other payload does nothing.
EventManager::EventFunc WithSmithyData(std::function<void(const UI_SmithyData&)> show);

// Shows the object while the state holds, from the beginning on.
void ShowWhile(SmithyState state, SceneObject& listener, Ref<SceneObject> shown);
