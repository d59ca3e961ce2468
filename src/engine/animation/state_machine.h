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

// Stands for the name of a state or parameter; the same in each run, never 0 or -1.
int AnimationHash(std::string_view name);

// Calls an operation of the animated object at its time. What the operation takes is what it gets: the whole
// number, the real number, the text, this record, or nothing.
struct ClipEvent {
  static void Describe(RecordMembers<ClipEvent>& members);

  float at = 0; // seconds
  std::string call;
  int whole = 0;
  float real = 0;
  std::string text;
};

// How far the clip has carried its object by then, from where it began.
struct ClipMotion {
  static void Describe(RecordMembers<ClipMotion>& members);

  float at = 0; // seconds
  float distance = 0, height = 0; // forward and up
};

NAMED_ENUM(Comparison, int, Equal, Unequal, Above, Below, AtLeast, AtMost)

struct StateRule {
  struct Condition {
    int parameter;
    Comparison comparison;
    double value;
  };
  int to = 0; // the hash of a state's full path
  std::vector<Condition> conditions; // all must hold
  bool atEnd = false; // of the state
};

struct AnimationState;
using StatePtr = std::shared_ptr<const AnimationState>;

struct AnimationState {
  static constexpr float usualLength = 0.7f; // of states that no data describes

  // Plays in its place, under its name and with its rules, when the conditions hold as it begins.
  struct Variant {
    StateRule when;
    StatePtr state;
  };

  static void Describe(RecordMembers<AnimationState>& members);
  // Makes the hashes of its name.
  void TakeName();
  // By its short name, its group path or its full path: "Slash", "Attack.Slash", "Base Layer.Attack.Slash".
  bool Is(int hash) const;

  std::string name; // with its group
  float length = usualLength; // seconds
  bool loop = false;
  float speed = 1;
  std::string next; // follows at its end
  std::string clip; // poses the joints; without one, the first clip does
  std::vector<ClipEvent> events; // in the order of their times
  std::vector<ClipMotion> motion;
  std::vector<StateRule> rules;
  std::vector<Variant> variants;
  std::array<int, 3> hashes{};
};

// What an Animator plays, read from a file of people's own making. The first state is where it starts.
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
// A condition can also be "Armed" or "!Armed" for flags, and "end" for the end of the state. Rules outside of
// a state lead there from all others, once, when one of their parameters has changed; `when` on a state is
// short for such a rule.
// A state that was included is changed by naming it again: its events and motion stretch with its length
// unless it gets new ones, and the new rules are asked first. A clip that is named again is replaced.
// A key changes the pose of the key before it, or the first pose of the clip that `from` names.
class StateMachine : public Asset {
 public:
  static constexpr std::string_view ending = ".states";

  StateMachine(std::string text, const std::string& file);
  // None when the machine doesn't know it.
  StatePtr Find(int hash) const;
  const PoseClip* FindClip(std::string_view name) const;
  std::size_t MemorySize() const override { return states.size() * sizeof(AnimationState); }

  std::vector<StatePtr> states;
  std::map<int, double> parameters; // as they begin
  std::vector<StateRule> rules;
  std::vector<Joint> joints;
  std::vector<PoseClip> clips;
};

// A state that no data describes, for units without art: it plays for the usual time.
StatePtr UndescribedState(int hash);
