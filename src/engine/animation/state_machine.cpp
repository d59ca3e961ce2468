#include "engine/animation/state_machine.h"

#include <zlib.h>

#include <algorithm>
#include <unordered_map>

#include "engine/base/xml_file.h"
#include "engine/scene/field.h"
#include "engine/scene/kind.h"

namespace {

constexpr std::string_view layer = "Base Layer.";
constexpr float shortest = 0.01f; // seconds

std::unordered_map<int, std::string>& KnownNames() {
  static std::unordered_map<int, std::string> names;
  return names;
}

void TakeName(AnimationState& state) {
  if (state.name.starts_with(layer)) state.name.erase(0, layer.size());
  const std::string_view path = state.name;
  state.hashes = {AnimationHash(path.substr(path.rfind('.') + 1)), AnimationHash(path),
                  AnimationHash(std::string(layer) + state.name)};
}

// Which object will play the machine isn't known yet.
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

class Reader {
 public:
  Reader(std::string text, const std::string& name, StateMachine& machine)
      : file(std::move(text), name), machine(machine) {}

  void Read() {
    for (const pugi::xml_node& node : file.Top().children()) ReadElement(node, nullptr);
    // Rules may name states and parameters that come later.
    for (auto& [node, state] : waiting) {
      if (RuleText rule; ReadRecord(node, rule)) AddRule(node, rule, state ? state->rules : machine.rules);
    }
    const auto byTime = [](const auto& a, const auto& b) { return a.at < b.at; };
    for (const auto& [node, state] : made) {
      if (!state->next.empty()) AddRule(node, {state->next, "end"}, state->rules);
      std::stable_sort(state->events.begin(), state->events.end(), byTime);
      std::stable_sort(state->motion.begin(), state->motion.end(), byTime);
    }
  }

 private:
  // False when an attribute is wrong: the others are read, and what follows from it needs no line of its own.
  template <class R>
  bool ReadRecord(const pugi::xml_node& node, R& record) {
    const auto wrong = RecordMembers<R>::Get().Read(AttributesOf(node), {}, record);
    if (wrong) file.ComplainOfAttribute(node, *wrong);
    return !wrong;
  }

  void ReadElement(const pugi::xml_node& node, AnimationState* state) {
    const std::string_view kind = node.name();
    if (kind == "state") {
      ReadState(node);
    } else if (kind == "rule") {
      waiting.emplace_back(node, state);
    } else if (kind == "parameter") {
      ParameterText parameter;
      ReadRecord(node, parameter);
      machine.parameters[AnimationHash(parameter.name)] = parameter.value;
    } else if (kind == "event" && state) {
      ReadEvent(node, *state);
    } else if (kind == "motion" && state) {
      ReadRecord(node, state->motion.emplace_back());
    } else if (node.type() == pugi::node_element) {
      file.Complain(node, fmt::format("{} has no place here", kind));
    }
  }

  void ReadState(const pugi::xml_node& node) {
    const auto state = std::make_shared<AnimationState>();
    if (ReadRecord(node, *state) && state->name.empty()) file.Complain(node, "the state has no name");
    const bool takesTime =
        state->length >= shortest && state->speed > 0 && state->length / state->speed >= shortest;
    if (!takesTime) {
      file.Complain(node, "a state needs some length and speed");
      state->length = AnimationState::usualLength;
      state->speed = 1;
    }
    TakeName(*state);
    if (machine.Find(state->hashes.back())) {
      file.Complain(node, fmt::format("there is a state {} already", state->name));
    }
    machine.states.push_back(state);
    made.emplace_back(node, state);
    for (const pugi::xml_node& child : node.children()) ReadElement(child, state.get());
  }

  void ReadEvent(const pugi::xml_node& node, AnimationState& state) {
    ClipEvent& event = state.events.emplace_back();
    if (!ReadRecord(node, event)) return;
    if (!AnyKindHas(event.call)) {
      file.Complain(node, fmt::format("nobody has an operation \"{}\"", event.call));
    } else if (event.at < 0 || event.at > state.length) {
      file.Complain(node, "the event lies outside its state");
    }
  }

  void AddRule(const pugi::xml_node& node, const RuleText& text, std::vector<StateRule>& rules) {
    StateRule rule;
    const StatePtr target = machine.Find(AnimationHash(text.to));
    if (!target) return file.Complain(node, fmt::format("there is no state {}", text.to));
    rule.to = static_cast<std::size_t>(std::find(machine.states.begin(), machine.states.end(), target) -
                                       machine.states.begin());
    if (text.when.empty()) return file.Complain(node, "a rule has to say when");
    for (const std::string& part : SplitList(text.when)) {
      if (part == "end") {
        rule.atEnd = true;
      } else if (const auto condition = ReadCondition(part)) {
        rule.conditions.push_back(*condition);
      } else {
        return file.Complain(node, fmt::format("{} is no condition on a parameter", part));
      }
    }
    rules.push_back(std::move(rule));
  }

  std::optional<StateRule::Condition> ReadCondition(std::string_view text) const {
    static constexpr std::pair<std::string_view, Comparison> signs[] = {
        {"!=", Comparison::Unequal}, {">=", Comparison::AtLeast}, {"<=", Comparison::AtMost},
        {"=", Comparison::Equal},    {">", Comparison::Above},    {"<", Comparison::Below}};
    const bool isNot = text.starts_with('!');
    StateRule::Condition condition{0, isNot ? Comparison::Equal : Comparison::Unequal, 0};
    std::string_view name = text.substr(isNot);
    for (const auto& [sign, comparison] : signs) {
      const auto at = text.find(sign);
      if (at == std::string_view::npos) continue;
      std::string_view value = text.substr(at + sign.size());
      value.remove_prefix(std::min(value.find_first_not_of(' '), value.size()));
      if (!ReadField({value, {}, {}}, condition.value)) return std::nullopt;
      condition.comparison = comparison;
      name = text.substr(0, at);
      break;
    }
    condition.parameter = AnimationHash(name.substr(0, name.find_last_not_of(' ') + 1));
    return machine.parameters.contains(condition.parameter) ? std::optional(condition) : std::nullopt;
  }

  XmlFile file;
  StateMachine& machine;
  std::vector<std::pair<pugi::xml_node, AnimationState*>> waiting;
  std::vector<std::pair<pugi::xml_node, std::shared_ptr<AnimationState>>> made;
};

const bool isRegistered =
    RegisterAssetReader(std::string(StateMachine::ending), [](const std::filesystem::path& file) {
      auto text = ReadTextFile(file);
      return text ? std::make_shared<StateMachine>(*std::move(text), file.string()) : nullptr;
    });

} // namespace

int AnimationHash(std::string_view name) {
  const auto sum = crc32(0, reinterpret_cast<const Bytef*>(name.data()), static_cast<uInt>(name.size()));
  const int hash = static_cast<int>(static_cast<std::uint32_t>(sum));
  const int used = hash == 0 || hash == -1 ? 1 : hash;
  KnownNames().try_emplace(used, name);
  return used;
}

void ClipEvent::Describe(RecordMembers<ClipEvent>& members) {
  members.Member("at", &ClipEvent::at);
  members.Member("call", &ClipEvent::call);
  members.Member("whole", &ClipEvent::whole);
  members.Member("real", &ClipEvent::real);
  members.Member("text", &ClipEvent::text);
}

void ClipMotion::Describe(RecordMembers<ClipMotion>& members) {
  members.Member("at", &ClipMotion::at);
  members.Member("distance", &ClipMotion::distance);
  members.Member("height", &ClipMotion::height);
}

void AnimationState::Describe(RecordMembers<AnimationState>& members) {
  members.Member("name", &AnimationState::name);
  members.Member("length", &AnimationState::length);
  members.Member("loop", &AnimationState::loop);
  members.Member("speed", &AnimationState::speed);
  members.Member("next", &AnimationState::next);
}

bool AnimationState::Is(int hash) const {
  return std::find(hashes.begin(), hashes.end(), hash) != hashes.end();
}

StateMachine::StateMachine(std::string text, const std::string& file) {
  Reader(std::move(text), file, *this).Read();
}

StatePtr StateMachine::Find(int hash) const {
  const auto found =
      std::find_if(states.begin(), states.end(), [hash](const StatePtr& state) { return state->Is(hash); });
  return found == states.end() ? nullptr : *found;
}

StatePtr UndescribedState(int hash) {
  static std::unordered_map<int, StatePtr> states;
  StatePtr& known = states[hash];
  if (known) return known;
  const auto state = std::make_shared<AnimationState>();
  state->name = KnownNames()[hash];
  TakeName(*state);
  known = state;
  return known;
}
