#pragma once
#include <map>
#include <set>

#include "engine/animation/state_machine.h"
#include "engine/scene/object.h"

// The name of a state or parameter, or its hash.
struct AnimationKey {
  AnimationKey(int hash) : hash(hash) {}
  AnimationKey(std::string_view name) : hash(AnimationHash(name)), name(name) {}
  AnimationKey(const std::string& name) : hash(AnimationHash(name)), name(name) {}
  AnimationKey(const char* name) : hash(AnimationHash(name)), name(name) {}
  int hash;
  std::string_view name; // for the log, within the call; empty when only the hash was given
};

// Plays a state machine. Each time that its object is shown it starts anew, with the parameters that it has.
class Animator : public Component {
 public:
  static void Describe(Kind<Animator>& kind);

  std::shared_ptr<StateMachine> States() const { return machine; }
  // Starts anew.
  void SetStates(std::shared_ptr<StateMachine> states);
  // The file whose joints and clips pose the figure, so that one machine serves bodies of all kinds. Without
  // one, the machine's own do.
  std::shared_ptr<StateMachine> Clips() const { return clips; }
  void SetClips(std::shared_ptr<StateMachine> file);
  // Back to the first state and to the parameters as they began.
  void Reset();

  // Parameters are numbers; flags are 0 or 1. Those that the machine doesn't know are kept all the same.
  void Set(AnimationKey parameter, double value);
  double Get(AnimationKey parameter) const;
  bool HasParameters() const { return !parameters.empty(); }

  // At once: the next line reads the new state. Time 1 is its end.
  void Play(AnimationKey wanted, float normalizedTime = 0);
  void Replay() { Enter(described, 0); }
  bool In(AnimationKey wanted) const { return state && state->Is(wanted.hash); }
  // Of its full path.
  int StateHash() const { return state ? state->hashes.back() : 0; }
  // 1 after one play, and grows on.
  float NormalizedTime() const;
  // Whether it is in that state, and has come that far in it.
  bool HasPlayed(AnimationKey wanted, float normalizedTime = 1) const {
    return In(wanted) && NormalizedTime() >= normalizedTime;
  }
  // Seconds at the speed that its data gives; 0 when there is no state yet.
  float Length() const { return state ? state->length / state->speed : 0; }

  // Puts the joints where the state has them now. Whoever draws them asks for it; the animator does it by
  // itself only while something hangs on them.
  void Pose();

  void OnShown(bool shown) override;
  void OnAnimate() override;

  float speed = 1;

 private:
  void Enter(StatePtr entered, float normalizedTime);
  void EnterFirst();
  void ChooseVariant(float normalizedTime);
  // The state to which a rule leads now.
  StatePtr Next();
  bool Holds(const StateRule& rule) const;
  // Plays on for so many seconds, at most to the end of the state. Returns those that are left.
  float Advance(float seconds);
  void Carry(float from, float to) const;
  void PlayOn(float seconds);
  const StateMachine* ClipFile() const { return clips ? clips.get() : machine.get(); }
  ClipMoment MomentOf(const AnimationState& posed, float normalizedTime) const;
  // False for a unit that has none.
  bool FindJoints();
  bool SomethingHangsOnJoints();

  std::shared_ptr<StateMachine> machine, clips;
  std::map<int, double> parameters;
  std::set<int> changed; // parameters, since the rules were looked at or a state was played
  StatePtr described, state; // as the machine has it, and the variant of it that plays
  int entries = 0; // counts them, to see whether an event has led to another state
  double passes = 0;
  float time = 0; // seconds in this pass
  bool atStart = true; // events at that very time are still to come
  bool hasBegun = false; // and keeps its variant
  bool endWasSeen = false; // by a frame's hooks and routines

  std::optional<Skeleton> skeleton;
  bool carries = false;
  int framesToNextLook = 0; // at what hangs on the joints
  // The pose of the state before melts into that of this one.
  struct Left {
    StatePtr state;
    float normalizedTime = 0;
    double leftAt = 0;
  };
  Left before;
  std::optional<std::pair<double, float>> posedFor; // the time of the game and of the state
};
