/*
 * Plays the states of a state machine on an object: it chooses the state, moves time on, sends the
 * events of clips, carries the object along and poses its joints. Each frame OnAnimate calls
 * PlayOn, which alternates between Next, which looks for a rule that leads elsewhere, and Advance,
 * which plays up to the end of a pass at most. Every change of state goes through Enter. Handlers
 * of events may play another state or destroy the object in the middle of a step, so the loops
 * compare `entries` and ask Live before they go on.
 */
#include "engine/animation/animator.h"

#include "engine/base/game_time.h"
#include "engine/base/missing.h"
#include "engine/physics/mover.h"
#include "engine/scene/guard.h"

COMPONENT(Animator);

namespace {

// Limit for changes of state and passes of a loop in one frame. Only a cycle of rules or an absurd speed
// needs more.
constexpr int mostSteps = 200;
// Keeps the time finite when the speed is absurdly high.
constexpr float longestFrame = 3600; // seconds
constexpr float meltingTime = 0.1f;
constexpr int framesBetweenLooks = 15;

// Calls the operation with the part of the event that suits its parameter, or with the whole event.
void Call(Component& component, const ClipEvent& event) {
  // Tries the whole event first, then its integer, its real number and its text, and calls the
  // first operation whose parameter fits exactly. If none does, an operation that can be called
  // without a value gets its turn.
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

// Returns how far the clip has moved its object at that time.
ClipMotion MotionAt(const std::vector<ClipMotion>& motion, float time) {
  // The keys must be in order of time. At 0.75, between keys at 0.5 and 1, part is (0.75 - 0.5) /
  // (1 - 0.5) = 0.5. After the last key the motion stays at that key's values.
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
  kind.Property("clips", &Animator::Clips, &Animator::SetClips);
  kind.Member("speed", &Animator::speed);
}

void Animator::SetStates(std::shared_ptr<StateMachine> states) {
  machine = std::move(states);
  // The skeleton was built from the joints of the old file, so FindJoints has to build it again.
  skeleton.reset();
  Reset();
}

void Animator::SetClips(std::shared_ptr<StateMachine> file) {
  clips = std::move(file);
  skeleton.reset();
  posedFor.reset();
}

void Animator::Reset() {
  parameters = machine ? machine->parameters : std::map<int, double>();
  EnterFirst();
}

void Animator::EnterFirst() {
  const bool isDescribed = machine && !machine->states.empty();
  Enter(isDescribed ? machine->states.front() : UndescribedState(AnimationHash("Idle")), 0);
  // Forgets the state that was left, so the first pose appears at once instead of being blended.
  before = {};
}

void Animator::Set(AnimationKey parameter, double value) {
  double& current = parameters[parameter.hash];
  // Only a real change counts as news for Next. A new parameter starts at 0, so setting it to 0 is
  // no change.
  if (current != value) changed.insert(parameter.hash);
  current = value;
}

double Animator::Get(AnimationKey parameter) const {
  const auto found = parameters.find(parameter.hash);
  return found == parameters.end() ? 0 : found->second;
}

// An unknown state is reported but entered all the same, as an undescribed one.
void Animator::Play(AnimationKey wanted, float normalizedTime) {
  const StatePtr known = machine ? machine->Find(wanted.hash) : nullptr;
  if (!known) {
    const std::string name = wanted.name.empty() ? std::to_string(wanted.hash) : std::string(wanted.name);
    ReportMissing("state", fmt::format("{} in {}", name, machine ? machine->path : Object().name));
  }
  Enter(known ? known : UndescribedState(wanted.hash), normalizedTime);
}

void Animator::Enter(StatePtr entered, float normalizedTime) {
  if (!entered) return;
  // Must come before ChooseVariant, which overwrites the state and time that Pose needs for
  // blending.
  before = {state, NormalizedTime(), Time().unscaledTime};
  described = std::move(entered);
  ChooseVariant(normalizedTime);
  ++entries;
  atStart = true;
  hasBegun = endWasSeen = false;
  framesToNextLook = 0;
  posedFor.reset();
  // Changes made before this entry no longer trigger the machine's rules. Those made afterwards
  // do, and may also choose another variant until the state has begun.
  changed.clear();
}

// Takes the first variant whose rule holds, or else the described state itself. For a loop of
// length 2, a normalizedTime of 2.25 becomes 2 passes and a time of 0.5. A state that doesn't loop
// has no passes, so its time may lie beyond its length.
void Animator::ChooseVariant(float normalizedTime) {
  const auto& variants = described->variants;
  const auto chosen =
      std::ranges::find_if(variants, [this](const auto& variant) { return Holds(variant.when); });
  state = chosen == variants.end() ? described : chosen->state;
  passes = state->loop ? std::trunc(normalizedTime) : 0;
  time = (normalizedTime - static_cast<float>(passes)) * state->length;
}

float Animator::NormalizedTime() const {
  return state ? static_cast<float>(passes) + time / state->length : 0;
}

void Animator::OnShown(bool shown) {
  if (!shown) return;
  // Comes first, because Enter clears the set that is filled below.
  EnterFirst();
  // Mark all present parameters as changed, because their rules may lead to another state.
  for (const auto& [parameter, value] : parameters) changed.insert(parameter);
}

// A rule without conditions holds, and a parameter that was never set counts as 0.
bool Animator::Holds(const StateRule& rule) const {
  if (rule.atEnd && !endWasSeen) return false;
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
  // Takes the changes out of the set, so each one is news for a single check.
  const std::set<int> news = std::exchange(changed, {});
  const auto isNews = [&news](const auto& condition) { return news.contains(condition.parameter); };
  for (const StateRule& rule : machine->rules) {
    // A rule of the whole machine is asked only at the end or after a change of one of its
    // parameters. Otherwise a condition that stays true would pull the animator out of each state
    // that Play enters. The rules of the states below need no change.
    const bool isAsked = rule.atEnd || (!news.empty() && std::ranges::any_of(rule.conditions, isNews));
    if (isAsked && !state->Is(rule.to) && Holds(rule)) return machine->Find(rule.to);
  }
  // Check the rules of the variant before those of its state.
  for (const AnimationState* owner : {state.get(), described.get()}) {
    for (const StateRule& rule : owner->rules) {
      if (Holds(rule)) return machine->Find(rule.to);
    }
  }
  return nullptr;
}

void Animator::OnAnimate() {
  if (!state) return;
  // Code may play a state first, and only then set the parameters that choose its variant.
  if (!hasBegun && !changed.empty()) ChooseVariant(NormalizedTime());
  // Noted before time moves on, so a rule for the end applies in the frame after the end was
  // reached, at the earliest.
  endWasSeen = NormalizedTime() >= 1;
  PlayOn(std::min(Time().delta * speed, longestFrame));
  if (Live() && SomethingHangsOnJoints()) Pose();
}

// Rules are checked before each step and once more after the last one, so parameters that an event
// has set take effect in the same frame.
void Animator::PlayOn(float seconds) {
  for (int steps = 0; steps < mostSteps && Live(); ++steps) {
    if (StatePtr next = Next()) Enter(std::move(next), 0);
    if (!(seconds > 0)) return; // also returns if the value isn't a number
    const int entry = entries;
    seconds = Advance(seconds);
    // An event has entered another state. The rest of the frame's time belonged to the old one and
    // is dropped.
    if (entry != entries) return;
  }
}

float Animator::Advance(float seconds) {
  // This copy keeps the state alive while its events are sent, even if one of them enters another
  // state.
  const StatePtr playing = state;
  const float from = time, end = playing->length;
  const bool arrives = from < end && seconds * playing->speed >= end - from;
  const float to = arrives ? end : from + seconds * playing->speed;
  time = to;
  hasBegun = true;
  const bool first = std::exchange(atStart, false);
  // Moves the object before the events are sent, so their handlers see its new position.
  Carry(from, to);

  const int entry = entries;
  for (const ClipEvent& event : playing->events) {
    // An event at `from` was already sent by the step that ended there, except at the start of a
    // pass. So an event at 0 is sent once per pass.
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

// Moves by the difference between the two times only, along the direction the object faces now, so
// the passes of a loop add up.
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

bool Animator::FindJoints() {
  if (!skeleton && ClipFile() && !ClipFile()->joints.empty()) skeleton.emplace(Object(), ClipFile()->joints);
  return skeleton.has_value();
}

// The answer is kept for 15 frames, because looking through the joints in each frame isn't needed.
// Enter sets the counter to 0, so a new state looks at once.
bool Animator::SomethingHangsOnJoints() {
  if (--framesToNextLook > 0) return carries;
  framesToNextLook = framesBetweenLooks;
  carries = FindJoints() && skeleton->Carries();
  return carries;
}

// Needs a clip file, which Pose ensures through FindJoints. A missing clip is replaced by the
// first one in the file. With 2 cycles, a normalizedTime of 0.75 becomes 1.5, and so the middle of
// the second cycle.
ClipMoment Animator::MomentOf(const AnimationState& posed, float normalizedTime) const {
  const StateMachine& file = *ClipFile();
  const PoseClip* clip = file.FindClip(posed.clip);
  if (!clip && !posed.clip.empty()) ReportMissing("clip", posed.clip + " in " + file.path);
  if (!clip && !file.clips.empty()) clip = &file.clips.front();
  const float part = normalizedTime * posed.cycles;
  return {clip, posed.loop || posed.cycles > 1 ? glm::fract(part) : part};
}

void Animator::Pose() {
  const std::pair now(Time().unscaledTime, NormalizedTime());
  // A second call at the same moment of the same frame has nothing to do.
  if (!state || posedFor == now || !FindJoints()) return;
  posedFor = now;
  const ClipMoment moment = MomentOf(*state, NormalizedTime());
  // 0.04 seconds after the change, melted is 0.4. The old state stays frozen at the moment it was
  // left, and from 0.1 seconds on only the new one counts.
  const float melted =
      before.state ? static_cast<float>(Time().unscaledTime - before.leftAt) / meltingTime : 1;
  skeleton->Pose(melted < 1 ? MomentOf(*before.state, before.normalizedTime) : moment, moment, melted);
}
