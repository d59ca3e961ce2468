#pragma once
#include <map>
#include <set>

#include "engine/animation/state_machine.h"
#include "engine/scene/object.h"

// Identifies a state or parameter, by its name or by the hash of its name.
struct AnimationKey {
  AnimationKey(int hash) : hash(hash) {}
  AnimationKey(std::string_view name) : hash(AnimationHash(name)), name(name) {}
  AnimationKey(const std::string& name) : hash(AnimationHash(name)), name(name) {}
  AnimationKey(const char* name) : hash(AnimationHash(name)), name(name) {}
  int hash;
  std::string_view name; // name for the log; only valid during the call; empty if only the hash was given
};

// Plays a state machine. Restarts with its present parameters each time its object is shown.
class Animator : public Component {
 public:
  static void Describe(Kind<Animator>& kind);

  std::shared_ptr<StateMachine> States() const { return machine; }
  // Replaces the state machine, and starts it from the beginning.
  void SetStates(std::shared_ptr<StateMachine> states);
  // File whose joints and clips pose the figure, so that figures with different bodies can share one state
  // machine. Null: the state machine's own joints and clips.
  std::shared_ptr<StateMachine> Clips() const { return clips; }
  void SetClips(std::shared_ptr<StateMachine> file);
  // Returns to the first state, and to the initial parameters.
  void Reset();

  // Parameters are numbers; flags are 0 or 1. Parameters that the state machine doesn't know are stored, too.
  void Set(AnimationKey parameter, double value);
  double Get(AnimationKey parameter) const;
  bool HasParameters() const { return !parameters.empty(); }

  // Enters the state at once, so that the caller's next line already sees the new state. Time 0 is the
  // state's start, 1 its end.
  void Play(AnimationKey wanted, float normalizedTime = 0);
  void Replay() { Enter(described, 0); }
  bool In(AnimationKey wanted) const { return state && state->Is(wanted.hash); }
  // Returns the hash of the state's full path.
  int StateHash() const { return state ? state->hashes.back() : 0; }
  // Returns 1 after the state has played once, 2 after the second time, and so on.
  float NormalizedTime() const;
  // Returns true if the animator is in that state, and has played it up to that time.
  bool HasPlayed(AnimationKey wanted, float normalizedTime = 1) const {
    return In(wanted) && NormalizedTime() >= normalizedTime;
  }
  // Returns the state's length in seconds at its own speed, or 0 if there is no state yet.
  float Length() const { return state ? state->length / state->speed : 0; }

  // Moves the joints to the positions for the present time. The code that draws the figure calls this. The
  // animator only calls it itself while other objects are attached to the joints.
  void Pose();

  void OnShown(bool shown) override;
  void OnAnimate() override;

  float speed = 1;

 private:
  void Enter(StatePtr entered, float normalizedTime);
  void EnterFirst();
  void ChooseVariant(float normalizedTime);
  // Returns the state to which a rule leads now, or null.
  StatePtr Next();
  bool Holds(const StateRule& rule) const;
  // Plays for up to `seconds`, but stops at the end of the state. Returns the seconds that are left.
  float Advance(float seconds);
  void Carry(float from, float to) const;
  void PlayOn(float seconds);
  const StateMachine* ClipFile() const { return clips ? clips.get() : machine.get(); }
  ClipMoment MomentOf(const AnimationState& posed, float normalizedTime) const;
  // Returns false if the figure has no joints.
  bool FindJoints();
  bool SomethingHangsOnJoints();

  std::shared_ptr<StateMachine> machine, clips;
  std::map<int, double> parameters;
  // Parameters that have changed since the rules were last checked or a state was played.
  std::set<int> changed;
  StatePtr described, state; // the state in the state machine, and the variant of it that is playing
  int entries = 0; // number of states entered; shows whether an event has led to another state
  double passes = 0;
  float time = 0; // seconds since the present pass began
  bool atStart = true; // events at exactly this time are still to come
  bool hasBegun = false; // the state has started, so its variant no longer changes
  bool endWasSeen = false; // the hooks and routines of a frame have seen the end of the state

  std::optional<Skeleton> skeleton;
  bool carries = false;
  int framesToNextLook = 0; // frames until the next check for objects attached to joints
  // The previous state, whose pose changes smoothly into the new one.
  struct Left {
    StatePtr state;
    float normalizedTime = 0;
    double leftAt = 0;
  };
  Left before;
  std::optional<std::pair<double, float>> posedFor; // game time and state time of the last pose
};
