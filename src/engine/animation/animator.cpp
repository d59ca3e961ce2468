#include "engine/animation/animator.h"

#include "engine/base/game_time.h"
#include "engine/base/guard.h"
#include "engine/base/missing.h"
#include "engine/physics/mover.h"

COMPONENT(Animator);

namespace {

// More in one frame would be a circle.
constexpr int mostChanges = 100;

// The value of the event that an operation takes, or the whole event.
void Call(Component& component, const ClipEvent& event) {
  const std::size_t hash = KindInfo::Hash(event.call);
  const KindInfo& kind = component.GetKind();
  if (!kind.HasOperation(event.call)) return;
  for (const Value& value : {Value(event), Value(event.whole), Value(event.real), Value(event.text)}) {
    const auto* operation = kind.FindOperation(event.call, hash, value);
    if (!operation || !operation->fit || operation->fit(value) != Value::Fit::Exact) continue;
    return operation->call(component, value);
  }
  if (const auto* operation = kind.FindOperation(event.call, hash, {})) operation->call(component, {});
}

void Send(const SceneObject& object, const ClipEvent& event) {
  for (const Ref<Component>& component : object.Components()) {
    if (component) Guard(*component, event.call, [&](Component& c) { Call(c, event); });
  }
}

// Where the clip has its object at a time.
ClipMotion MotionAt(const std::vector<ClipMotion>& motion, float time) {
  ClipMotion before;
  for (const ClipMotion& key : motion) {
    if (key.at > time) {
      const float part = (time - before.at) / (key.at - before.at);
      return {time, Blend(before.distance, key.distance, part), Blend(before.height, key.height, part)};
    }
    before = key;
  }
  return before;
}

} // namespace

void Animator::Describe(Kind<Animator>& kind) {
  kind.Name("animator");
  kind.Property("states", &Animator::States, &Animator::SetStates);
  kind.Member("speed", &Animator::speed);
}

void Animator::SetStates(std::shared_ptr<StateMachine> states) {
  machine = std::move(states);
  Reset();
}

void Animator::Reset() {
  parameters = machine ? machine->parameters : std::map<int, double>();
  EnterFirst();
}

void Animator::EnterFirst() {
  const bool isDescribed = machine && !machine->states.empty();
  Enter(isDescribed ? machine->states.front() : UndescribedState(AnimationHash("Idle")), 0);
}

void Animator::Set(AnimationKey parameter, double value) {
  double& current = parameters[parameter.hash];
  if (current != value) changed.insert(parameter.hash);
  current = value;
}

double Animator::Get(AnimationKey parameter) const {
  const auto found = parameters.find(parameter.hash);
  return found == parameters.end() ? 0 : found->second;
}

void Animator::Play(AnimationKey wanted, float normalizedTime) {
  const StatePtr described = machine ? machine->Find(wanted.hash) : nullptr;
  if (!described) {
    const std::string name = wanted.name.empty() ? std::to_string(wanted.hash) : std::string(wanted.name);
    ReportMissing("state", fmt::format("{} in {}", name, machine ? machine->path : Object().name));
  }
  Enter(described ? described : UndescribedState(wanted.hash), normalizedTime);
}

void Animator::Enter(StatePtr entered, float normalizedTime) {
  if (!entered) return;
  state = std::move(entered);
  ++entries;
  passes = state->loop ? Truncate<int>(normalizedTime) : 0;
  time = (normalizedTime - static_cast<float>(passes)) * state->length;
  atStart = true;
  changed.clear();
}

float Animator::NormalizedTime() const {
  return state ? static_cast<float>(passes) + time / state->length : 0;
}

void Animator::OnShown(bool shown) {
  if (!shown) return;
  EnterFirst();
  // The parameters that it has may lead on.
  for (const auto& [parameter, value] : parameters) changed.insert(parameter);
}

bool Animator::Holds(const StateRule& rule) const {
  if (rule.atEnd && passes == 0 && time < state->length) return false;
  return std::all_of(rule.conditions.begin(), rule.conditions.end(), [this](const auto& condition) {
    const double value = Get(condition.parameter);
    switch (condition.comparison) {
      case Comparison::Equal:
        return value == condition.value;
      case Comparison::Unequal:
        return value != condition.value;
      case Comparison::Above:
        return value > condition.value;
      case Comparison::Below:
        return value < condition.value;
      case Comparison::AtLeast:
        return value >= condition.value;
      case Comparison::AtMost:
        return value <= condition.value;
    }
    return false;
  });
}

StatePtr Animator::Next() {
  if (!machine) return nullptr;
  const std::set<int> news = std::exchange(changed, {});
  const auto isNews = [&news](const auto& condition) { return news.contains(condition.parameter); };
  for (const StateRule& rule : machine->rules) {
    if (machine->states[rule.to] == state || !Holds(rule)) continue;
    const auto& conditions = rule.conditions;
    if (conditions.empty() || std::any_of(conditions.begin(), conditions.end(), isNews)) {
      return machine->states[rule.to];
    }
  }
  for (const StateRule& rule : state->rules) {
    if (Holds(rule)) return machine->states[rule.to];
  }
  return nullptr;
}

void Animator::OnAnimate() {
  float left = Time().delta * speed;
  for (int changes = 0; changes < mostChanges && Live();) {
    if (StatePtr next = Next()) {
      Enter(std::move(next), 0);
      ++changes;
    }
    if (left <= 0) return;
    const int entry = entries;
    left = Advance(left);
    if (entry != entries) return;
  }
}

float Animator::Advance(float seconds) {
  const StatePtr playing = state;
  const float from = time, end = playing->length;
  const bool arrives = from < end && seconds * playing->speed >= end - from;
  const float to = arrives ? end : from + seconds * playing->speed;
  time = to;
  const bool first = std::exchange(atStart, false);
  Carry(from, to);

  const int entry = entries;
  for (const ClipEvent& event : playing->events) {
    const bool isDue = event.at <= to && (event.at > from || (first && event.at == from));
    if (isDue) Send(Object(), event);
    if (entry != entries || !Live()) return 0;
  }
  if (arrives && playing->loop) {
    ++passes;
    time = 0;
    atStart = true;
  }
  return arrives ? seconds - (to - from) / playing->speed : 0;
}

void Animator::Carry(float from, float to) const {
  if (state->motion.empty()) return;
  const ClipMotion before = MotionAt(state->motion, from), after = MotionAt(state->motion, to);
  const Vec3 way =
      Object().Forward() * (after.distance - before.distance) + up * (after.height - before.height);
  const Ref<Mover> mover = Object().Get<Mover>();
  if (mover && mover->Enabled()) {
    mover->Move(way);
  } else {
    Object().SetPosition(Object().Position() + way);
  }
}
