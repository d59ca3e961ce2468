#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/scene/assets.h"

template <class R>
class RecordMembers;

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
  std::size_t to = 0;
  std::vector<Condition> conditions; // all must hold
  bool atEnd = false; // of the state
};

struct AnimationState {
  static constexpr float usualLength = 0.7f; // of states that no data describes

  static void Describe(RecordMembers<AnimationState>& members);
  // By its short name, its group path or its full path: "Slash", "Attack.Slash", "Base Layer.Attack.Slash".
  bool Is(int hash) const;

  std::string name; // with its group
  float length = usualLength; // seconds
  bool loop = false;
  float speed = 1;
  std::string next; // follows at its end
  std::vector<ClipEvent> events; // in the order of their times
  std::vector<ClipMotion> motion;
  std::vector<StateRule> rules;
  std::array<int, 3> hashes{};
};
using StatePtr = std::shared_ptr<const AnimationState>;

// What an Animator plays, read from a file of people's own making. The first state is where it starts.
//   <states>
//     <parameter name="State" value="1"/>
//     <state name="Idle" length="2" loop="1"> <rule to="Roll" when="State=4, Stamina>0.5"/> </state>
//     <state name="Move.Roll" length="0.6" next="Idle">
//       <event at="0.1" call="PlaySound" text="roll"/> <motion at="0.5" distance="3"/>
//     </state>
//     <rule to="Idle" when="State=1"/>
//   </states>
// A condition can also be "Armed" or "!Armed" for flags, and "end" for the end of the state. Rules outside of
// a state lead there from all others, once, when one of their parameters has changed.
class StateMachine : public Asset {
 public:
  static constexpr std::string_view ending = ".states";

  StateMachine(std::string text, const std::string& file);
  // None when the machine doesn't know it.
  StatePtr Find(int hash) const;
  std::size_t MemorySize() const override { return states.size() * sizeof(AnimationState); }

  std::vector<StatePtr> states;
  std::map<int, double> parameters; // as they begin
  std::vector<StateRule> rules;
};

// A state that no data describes, for units without art: it plays for the usual time.
StatePtr UndescribedState(int hash);
