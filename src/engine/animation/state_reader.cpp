/*
 * Parses the XML of a state machine in two passes. The first takes the elements in file order:
 * includes, parameters, joints, clips, and the lengths, events and motion of states. The second
 * reads the rules and variants of the states collected in `made`, then the rules outside of
 * states. Mistakes are logged at their element and reading goes on. Order still matters in the
 * first pass: joints must come before the clips that move them, and an include before the states
 * that change it.
 */
#include "engine/animation/state_reader.h"

#include "engine/animation/state_machine.h"
#include "engine/base/xml_file.h"
#include "engine/scene/asset_faults.h"
#include "engine/scene/kind.h"

namespace {

using Node = pugi::xml_node;

constexpr float shortestState = 0.01f; // seconds

// Returns true if any component has the operation. It isn't known yet which object will use
// the state machine.
bool AnyKindHas(std::string_view operation) {
  const auto kinds = KindInfo::All();
  return std::any_of(kinds.begin(), kinds.end(),
                     [operation](const KindInfo* kind) { return kind->HasOperation(operation); });
}

struct RuleText {
  static void Describe(RecordMembers<RuleText>& members) {
    members.Member("to", &RuleText::to);
    members.Member("when", &RuleText::when);
  }
  std::string to, when;
};

struct ParameterText {
  static void Describe(RecordMembers<ParameterText>& members) {
    members.Member("name", &ParameterText::name);
    members.Member("value", &ParameterText::value);
  }
  std::string name;
  double value = 0;
};

// Works on its own copy of the list. Used for attributes that the caller handles itself.
Attributes Without(Attributes attributes, std::string_view name) {
  std::erase_if(attributes, [name](const auto& attribute) { return attribute.first == name; });
  return attributes;
}

// Replaces the element with the same name, or adds the new one at the end.
template <class T>
void Put(std::vector<T>& list, T named) {
  // Replacing in place keeps the element's index. For joints this matters, because the keys of
  // clips refer to them by number.
  const auto same = std::ranges::find(list, named.name, &T::name);
  (same == list.end() ? list.emplace_back() : *same) = std::move(named);
}

// Keeps each time at the same share of the length: 0.3 in a state of 0.6 seconds becomes 0.2 when
// the length becomes 0.4. `from` can't be 0, because ReadPlay replaces lengths below
// shortestState.
template <class T>
void Stretch(std::vector<T>& timed, float from, float to) {
  for (T& one : timed) one.at = one.at / from * to;
}

class Reader {
 public:
  Reader(std::string text, const std::string& name, StateMachine& machine)
      : file(std::move(text), name), machine(machine) {}

  void Read() {
    for (const Node& node : file.Top().children()) ReadElement(node);
    // Read the rules last, because they may name states and parameters that follow later.
    for (const auto& [node, state] : made) {
      ReadRules(node, *state);
      ReadVariants(node, *state);
    }
    ReadOuterRules();
  }

 private:
  // Returns false if an attribute is wrong. The other attributes are still read, so the caller needn't
  // log another error.
  template <class R>
  bool ReadRecord(const Node& node, const Attributes& attributes, R& record) {
    const auto wrong = RecordMembers<R>::Get().Read(attributes, {}, record);
    if (wrong) file.ComplainOfAttribute(node, *wrong);
    return !wrong;
  }

  // Reads a record with a time, which is either in seconds or in percent of the state's length.
  template <class R>
  bool ReadTimed(const Node& node, const AnimationState& state, R& record) {
    // "80%" in a state of 0.6 seconds gives 0.48. The state's length must be final before this
    // call, which is why ReadPlay reads the attributes before the children. If the part before the
    // percent sign is no number, the attribute goes through the normal reading, which reports it.
    const std::string_view at = node.attribute("at").value();
    float share = 0;
    if (!at.ends_with('%') || !ReadNumber(at.substr(0, at.size() - 1), share)) {
      return ReadRecord(node, AttributesOf(node), record);
    }
    record.at = share / 100 * state.length;
    return ReadRecord(node, Without(AttributesOf(node), "at"), record);
  }

  void Refuse(const Node& node) const {
    // Other nodes, such as text between elements, are passed over silently.
    if (node.type() == pugi::node_element)
      file.Complain(node, fmt::format("{} has no place here", node.name()));
  }

  void ReadElement(const Node& node) {
    const std::string_view kind = node.name();
    if (kind == "state") {
      ReadState(node);
    } else if (kind == "include") {
      Include(node);
    } else if (kind == "clip") {
      ReadClip(node);
    } else if (kind == "joint") {
      if (Joint joint; ReadRecord(node, AttributesOf(node), joint)) Put(machine.joints, joint);
    } else if (kind == "parameter") {
      ParameterText parameter;
      // The result is ignored on purpose: a parameter with a wrong value is still registered, so
      // the conditions that use it don't cause further errors.
      ReadRecord(node, AttributesOf(node), parameter);
      machine.parameters[AnimationHash(parameter.name)] = parameter.value;
    } else if (kind != "rule") {
      Refuse(node);
    }
  }

  void Include(const Node& node) {
    AssetFaults faults;
    const auto other = LoadAssetAs<StateMachine>(node.attribute("states").value());
    if (!other) return file.Complain(node, faults.last);
    for (const StatePtr& state : other->states) {
      // The states are shared with the included machine, not copied. A state that this machine
      // already has, by its full path, wins over the included one.
      if (!machine.Find(state->hashes.back())) machine.states.push_back(state);
    }
    for (const auto& [parameter, value] : other->parameters) machine.parameters[parameter] = value;
    // Rules name their target by hash and not by pointer, so they also reach a state that this
    // file replaces later.
    machine.rules.insert(machine.rules.end(), other->rules.begin(), other->rules.end());
    // Clips are only taken together with their joints, since their keys mean nothing without that
    // list.
    if (other->joints.empty()) return;
    // Keys store the numbers of joints, so there can only be one list of joints.
    if (!machine.joints.empty()) return file.Complain(node, "there are joints already");
    machine.joints = other->joints;
    machine.clips = other->clips;
  }

  void ReadState(const Node& node) {
    const auto state = std::make_shared<AnimationState>();
    state->name = node.attribute("name").value();
    state->TakeName();
    const auto isSame = [&state](const StatePtr& other) { return other->name == state->name; };
    const auto same = std::ranges::find_if(machine.states, isSame);
    // Only states from this file count as duplicates; a state that came from an include may be
    // changed once.
    if (std::ranges::any_of(made, isSame, &Made::state)) {
      return file.Complain(node, fmt::format("there is a state {} already", state->name));
    }
    // A changed state starts as a copy of the included one and takes its place in the list.
    // Writing to the old object would also change the machine that it came from. The place in the
    // list is kept because the animator starts in the first state.
    if (same == machine.states.end()) {
      machine.states.push_back(state);
    } else {
      *state = **same;
      *same = state;
    }
    made.push_back({node, state});
    if (ReadPlay(node, *state) && state->name.empty()) file.Complain(node, "the state has no name");
  }

  // Reads the attributes that states and variants have in common. Keeps values that aren't given.
  bool ReadPlay(const Node& node, AnimationState& state) {
    // Needed for stretching, since reading the attributes overwrites the length.
    const float lengthBefore = state.length;
    // The name is left out because TakeName has already removed the layer from it, and reading it
    // again would put the layer back.
    const bool isRead = ReadRecord(node, Without(Without(AttributesOf(node), "when"), "name"), state);
    // Checks the time that the state really takes, too: a length of 0.05 at speed 10 lasts 0.005
    // seconds and is refused.
    if (state.length < shortestState || state.speed <= 0 || state.length / state.speed < shortestState) {
      file.Complain(node, "a state needs some length and speed");
      state.length = AnimationState::usualLength;
      state.speed = 1;
    }
    // Inherited events and motion are dropped if the element brings its own, otherwise stretched.
    // This must happen before the children are read, because their times already refer to the new
    // length.
    if (node.child("event")) state.events.clear();
    if (node.child("motion")) state.motion.clear();
    Stretch(state.events, lengthBefore, state.length);
    Stretch(state.motion, lengthBefore, state.length);
    for (const Node& child : node.children()) ReadInPlay(child, state);
    // Events at the same time keep their order in the file.
    std::ranges::stable_sort(state.events, {}, &ClipEvent::at);
    std::ranges::stable_sort(state.motion, {}, &ClipMotion::at);
    return isRead;
  }

  // Rules and variants are passed over here, as the second pass reads them. A variant inside a
  // variant is refused.
  void ReadInPlay(const Node& node, AnimationState& state) {
    const std::string_view kind = node.name(), within = node.parent().name();
    if (kind == "event") {
      ReadEvent(node, state);
    } else if (kind == "motion") {
      ReadTimed(node, state, state.motion.emplace_back());
    } else if (kind != "rule" && (kind != "variant" || within == "variant")) {
      Refuse(node);
    }
  }

  void ReadEvent(const Node& node, AnimationState& state) {
    ClipEvent& event = state.events.emplace_back();
    // The event is already in the list at this point, so it stays there even if a complaint
    // follows. Times of exactly 0 and exactly the state's length are accepted.
    if (!ReadTimed(node, state, event)) return;
    if (!AnyKindHas(event.call)) {
      file.Complain(node, fmt::format("nobody has an operation \"{}\"", event.call));
    } else if (event.at < 0 || event.at > state.length) {
      file.Complain(node, "the event lies outside its state");
    }
  }

  void ReadVariants(const Node& node, AnimationState& state) {
    if (node.child("variant")) state.variants.clear();
    for (const Node& child : node.children("variant")) {
      // The variant starts with the state's length, speed and clip, so its element only needs to
      // give what differs. Events, motion and rules aren't inherited.
      const auto variant = std::make_shared<AnimationState>(state);
      variant->events.clear();
      variant->motion.clear();
      variant->rules.clear();
      variant->variants.clear();
      ReadPlay(child, *variant);
      ReadRules(child, *variant);
      // A variant without a readable `when` is logged by ReadWhen and dropped. The rule's `to`
      // stays 0, because the variant itself is the target.
      const auto when = ReadWhen(child, child.attribute("when").value());
      if (when) state.variants.push_back({*when, variant});
    }
  }

  // Adds the new rules in front of the existing ones.
  void ReadRules(const Node& node, AnimationState& state) {
    std::vector<StateRule> rules;
    for (const Node& child : node.children("rule")) ReadRule(child, rules);
    // `next` is short for a rule that applies at the end without conditions. It replaces inherited
    // rules of that kind, and an empty `next` just removes them, so that nothing follows the
    // state.
    if (node.attribute("next")) {
      std::erase_if(state.rules, [](const StateRule& rule) { return rule.atEnd && rule.conditions.empty(); });
      if (!state.next.empty()) AddRule(node, {state.next, "end"}, rules);
    }
    // Check rules without conditions last, because they always apply at the end of the state.
    state.rules.insert(state.rules.begin(), rules.begin(), rules.end());
    std::ranges::stable_partition(state.rules,
                                  [](const StateRule& rule) { return !rule.conditions.empty(); });
  }

  void ReadOuterRules() {
    std::vector<StateRule> rules;
    for (const Node& node : file.Top().children()) {
      const std::string_view kind = node.name();
      if (kind == "rule") ReadRule(node, rules);
      if (kind != "state" || !node.attribute("when")) continue;
      // `when` on a state becomes a rule that leads to that state, in file order with the other
      // outer rules.
      AddRule(node, {node.attribute("name").value(), node.attribute("when").value()}, rules);
    }
    // Rules from includes are already in the list, so the rules of this file go in front of them.
    machine.rules.insert(machine.rules.begin(), rules.begin(), rules.end());
  }

  void ReadRule(const Node& node, std::vector<StateRule>& rules) {
    if (RuleText rule; ReadRecord(node, AttributesOf(node), rule)) AddRule(node, rule, rules);
  }

  void AddRule(const Node& node, const RuleText& text, std::vector<StateRule>& rules) {
    const StatePtr target = machine.Find(AnimationHash(text.to));
    if (!target) return file.Complain(node, fmt::format("there is no state {}", text.to));
    auto rule = ReadWhen(node, text.when);
    if (!rule) return;
    // The text may use a short name, but the rule stores the hash of the full path, which also
    // tells apart states of different groups.
    rule->to = target->hashes.back();
    rules.push_back(*std::move(rule));
  }

  // One unreadable part discards the whole rule, since a rule that lost a condition would apply
  // too often. "State=4, end" gives one condition and sets atEnd. The caller fills in `to`.
  std::optional<StateRule> ReadWhen(const Node& node, std::string_view when) const {
    if (when.empty()) {
      file.Complain(node, fmt::format("a {} has to say when", node.name()));
      return std::nullopt;
    }
    StateRule rule;
    for (const std::string& part : SplitList(when)) {
      if (part == "end") {
        rule.atEnd = true;
      } else if (const auto condition = ReadCondition(part)) {
        rule.conditions.push_back(*condition);
      } else {
        file.Complain(node, fmt::format("{} is no condition on a parameter", part));
        return std::nullopt;
      }
    }
    return rule;
  }

  std::optional<StateRule::Condition> ReadCondition(std::string_view text) const {
    // Signs of two characters must come first. Otherwise "Stamina>=0.5" would be split at "=",
    // which leaves "Stamina>" as the name.
    static constexpr std::pair<std::string_view, Comparison> signs[] = {
        {"!=", Comparison::Unequal}, {">=", Comparison::AtLeast}, {"<=", Comparison::AtMost},
        {"=", Comparison::Equal},    {">", Comparison::Above},    {"<", Comparison::Below}};
    // Without a sign, the text is a flag: "Armed" means unequal to 0, "!Armed" means equal to 0.
    const bool isNot = text.starts_with('!');
    StateRule::Condition condition{0, isNot ? Comparison::Equal : Comparison::Unequal, 0};
    std::string_view name = text.substr(isNot);
    for (const auto& [sign, comparison] : signs) {
      const auto at = text.find(sign);
      if (at == std::string_view::npos) continue;
      std::string_view value = text.substr(at + sign.size());
      // If only spaces follow the sign, the search returns npos, which min limits to the length,
      // so the value becomes empty.
      value.remove_prefix(std::min(value.find_first_not_of(' '), value.size()));
      if (!ReadField({value, {}, {}}, condition.value)) return std::nullopt;
      condition.comparison = comparison;
      name = text.substr(0, at);
      break;
    }
    // Cuts the spaces between the name and the sign: "State = 4" gives "State".
    condition.parameter = AnimationHash(name.substr(0, name.find_last_not_of(' ') + 1));
    // Only parameters that are already registered count, so conditions can't be read in the first
    // pass.
    return machine.parameters.contains(condition.parameter) ? std::optional(condition) : std::nullopt;
  }

  void ReadClip(const Node& node) {
    PoseClip clip{node.attribute("name").value(), {}};
    for (const Node& child : node.children()) {
      if (std::string_view(child.name()) != "key") {
        Refuse(child);
        continue;
      }
      // The copy includes the time, so a key without `at` falls on the previous key's time.
      // Previous means earlier in the file, as sorting comes later.
      PoseClip::Key key = clip.keys.empty() ? PoseClip::Key() : clip.keys.back();
      for (const auto& [name, text] : AttributesOf(child)) {
        if (!ReadInKey(name, text, clip, key)) file.ComplainOfAttribute(child, name);
      }
      clip.keys.push_back(std::move(key));
    }
    // Two keys at the same time keep their order and make a jump: the pose moves towards the first
    // of them and continues from the second.
    std::ranges::stable_sort(clip.keys, {}, &PoseClip::Key::at);
    Put(machine.clips, std::move(clip));
  }

  // Returns false if the attribute is wrong; ReadClip then logs it but still adds the key.
  bool ReadInKey(std::string_view name, std::string_view text, const PoseClip& clip,
                 PoseClip::Key& key) const {
    if (name == "at") return ReadNumber(text, key.at) && key.at >= 0 && key.at <= 1;
    if (name == "from") {
      // The clip isn't in the machine yet, so its own name needs this special case, with which a
      // later key can return to the first pose. In the first key, the same name means an included
      // clip that this one will replace.
      const PoseClip* other = text == clip.name && !clip.keys.empty() ? &clip : machine.FindClip(text);
      if (!other || other->keys.empty()) return false;
      // Replaces the poses of all joints, including those set before it in this key, but keeps the
      // key's time.
      key.joints = other->keys.front().joints;
      return true;
    }
    constexpr std::string_view moved = ".move";
    const bool moves = name.ends_with(moved);
    if (moves) name.remove_suffix(moved.size());
    const auto joint = std::ranges::find(machine.joints, name, &Joint::name);
    if (joint == machine.joints.end()) return false;
    // Gives joints that no key has mentioned so far the resting pose, and makes room for the index
    // below.
    key.joints.resize(machine.joints.size());
    JointPose& pose = key.joints[static_cast<std::size_t>(joint - machine.joints.begin())];
    if (moves) return ReadField({text, {}, {}}, pose.move);
    // A single number is a rotation about x, because most joints only swing back and forth.
    pose.turn = Vec3(0);
    // "90" becomes (90, 0, 0), while "360 0 0" isn't a single number and is read as a vector.
    return ReadNumber(text, pose.turn.x) || ReadField({text, {}, {}}, pose.turn);
  }

  // Keeps the element for the second pass, along with a pointer through which the state can still
  // be changed; the machine's own pointers are const. The node is only a handle into `file`, so it
  // must not outlive the reader.
  struct Made {
    Node node;
    std::shared_ptr<AnimationState> state;
  };

  XmlFile file;
  StateMachine& machine;
  std::vector<Made> made; // states that this file has created or changed
};

} // namespace

void ReadStates(std::string text, const std::string& file, StateMachine& machine) {
  Reader(std::move(text), file, machine).Read();
}
