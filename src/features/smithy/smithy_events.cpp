/*
 * Carries messages between the parts of the smithy through the event manager. RaiseSmithy posts
 * under the smithy's main key, and HearSmithy registers one handler for several events under the
 * same key, each bound to a state and to whether that state must hold.
 */
#include "features/smithy/smithy_events.h"

#include "features/smithy/ui_smithy_data.h"

void RaiseSmithy(SmithyEvent event, Value param) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_SMITHY, event, std::move(param));
}

void HearSmithy(SceneObject& listener, std::initializer_list<SmithyEvent> events,
                const EventManager::EventFunc& handler, SmithyGate gate) {
  for (const SmithyEvent event : events) {
    EventManager::instance()
        .CreateEventObject(eEventMainKey::EMK_SMITHY, event, listener)
        .SetEventFunc(EventOwner<UI_SmithyManager>(), static_cast<int>(gate.state), handler, gate.holds);
  }
}

EventManager::EventFunc WithSmithyData(std::function<void(const UI_SmithyData&)> show) {
  using Shared = std::shared_ptr<UI_SmithyData>;
  return [show = std::move(show)](EventParam& event) {
    if (event.param.FitFor<Shared>() == Value::Fit::Exact) show(*event.param.As<Shared>());
  };
}

void ShowWhile(SmithyState state, SceneObject& listener, Ref<SceneObject> shown) {
  const auto turn = [&](bool on) {
    HearSmithy(listener, {SmithyEvent::Initialize, SmithyEvent::Refresh},
               [shown, on](EventParam&) { shown->SetActive(on); }, {state, on});
  };
  // Two registrations with opposite gates: the same events show the object while the state holds
  // and hide it while it doesn't.
  turn(true);
  turn(false);
}
