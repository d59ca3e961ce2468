#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/pose_clip.h"
#include "engine/base/enum_names.h"
#include "engine/scene/assets.h"

// Returns a number that identifies the name of a state or parameter. It is the same in each run,
// and never 0 or -1.
int AnimationHash(std::string_view name);

// Calls an operation of the animated object at a certain time. Depending on its parameter, the operation
// receives `whole`, `real`, `text`, this record, or nothing.
struct ClipEvent {
  static void Describe(RecordMembers<ClipEvent>& members);

  float at = 0; // seconds
  std::string call;
  int whole = 0;
  float real = 0;
  std::string text;
};

// How far the clip has moved its object since the clip's start.
struct ClipMotion {
  static void Describe(RecordMembers<ClipMotion>& members);

  float at = 0; // seconds
  float distance = 0, height = 0; // metres forward and upward
};

NAMED_ENUM(Comparison, int, Equal, Unequal, Above, Below, AtLeast, AtMost)

struct StateRule {
  struct Condition {
    int parameter;
    Comparison comparison;
    double value;
  };
  int to = 0; // hash of the full path of the next state
  std::vector<Condition> conditions; // all conditions must be true
  bool atEnd = false; // only applies at the end of the state
};

struct AnimationState;
using StatePtr = std::shared_ptr<const AnimationState>;

struct AnimationState {
  static constexpr float usualLength = 0.7f; // length of states that no file describes

  // Replaces the state if the conditions are true when the state starts. Keeps the state's name and rules.
  struct Variant {
    StateRule when;
    StatePtr state;
  };

  static void Describe(RecordMembers<AnimationState>& members);
  // Calculates the hashes of the name.
  void TakeName();
  // Returns true if the hash belongs to the state's short name, group path or full path: "Slash",
  // "Attack.Slash" or "Base Layer.Attack.Slash".
  bool Is(int hash) const;

  std::string name; // includes the group
  float length = usualLength; // seconds
  bool loop = false;
  float speed = 1;
  std::string next; // state that follows at the end
  std::string clip; // clip that poses the joints; empty: the first clip
  float cycles = 1; // how many times the clip plays during the state
  std::vector<ClipEvent> events; // in the order of their times
  std::vector<ClipMotion> motion;
  std::vector<StateRule> rules;
  std::vector<Variant> variants;
  std::array<int, 3> hashes{};
};

// The states that an Animator plays, read from a hand-written file. The animator starts in the first state.
//   <states>
//     <include states="Figures/Reactions"/>
//     <parameter name="State" value="1"/>
//     <state name="Idle" length="2" loop="1"> <rule to="Roll" when="State=4, Stamina>0.5"/> </state>
//     <state name="Move.Roll" length="0.6" clip="roll" next="Idle">
//       <event at="0.1" call="PlaySound" text="roll"/> <motion at="80%" distance="3"/>
//       <variant when="Grade>1" length="0.4"> <motion at="100%" distance="5"/> </variant>
//     </state>
//     <rule to="Idle" when="State=1"/>
//     <joint name="Body" at="root_bone/Bip001" position="0 0.7 0"/>
//     <clip name="roll"> <key from="stand"/> <key at="1" Body="360 0 0" Body.move="0 -0.3 0"/> </clip>
//   </states>
// A condition can also be "Armed" or "!Armed" for flags, or "end" for the end of the state. Rules outside of
// states apply to all states. They are only checked when one of their parameters has changed. `when` on a
// state is short for such a rule.
// To change a state of an included file, write a state with the same name. Its events and motion are
// stretched to the new length, unless new ones are given. New rules are checked before the old ones. A clip
// with the name of an included clip replaces that clip.
// A key changes the pose of the previous key, or the first pose of the clip that `from` names.
class StateMachine : public Asset {
 public:
  static constexpr std::string_view ending = ".states";

  StateMachine(std::string text, const std::string& file);
  // Returns null if the state machine doesn't have the state.
  StatePtr Find(int hash) const;
  const PoseClip* FindClip(std::string_view name) const;
  std::size_t MemorySize() const override { return states.size() * sizeof(AnimationState); }

  std::vector<StatePtr> states;
  std::map<int, double> parameters; // initial values
  std::vector<StateRule> rules;
  std::vector<Joint> joints;
  std::vector<PoseClip> clips;
};

// Returns a state of standard length for a name that no file describes. Used for units without animations.
StatePtr UndescribedState(int hash);
