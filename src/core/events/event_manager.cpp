/*
 * Delivers events to registered handlers, which run only if the states they name are as they want.
 * Posting queues a payload under a key that joins main and sub key. Update evaluates the state
 * trees and then dispatches the queue, while ExcuteEvent dispatches at once. Dispatch looks up the
 * key's registrations, calls their handlers and puts the payload into a pool for its type. A
 * state's parent has to be created before the state itself.
 */
#include "core/events/event_manager.h"

#include <algorithm>
#include <charconv>

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/handlers.h"
#include "engine/base/type_name.h"
#include "engine/scene/event_listener.h"

COMPONENT(EventSystemObject);

namespace {

// Logs an error if the object is shown for the first time as it registers and none of its
// components is an EventListener.
void ExpectToHearAll(const SceneObject& object) {
  const auto listens = [](const Ref<Component>& each) {
    return dynamic_cast<const EventListener*>(each.Get());
  };
  if (!IsFirstShown(object) || std::ranges::any_of(object.Components(), listens)) return;
  LogError(
      "{} was hidden and has received no events until now: its class has to be an EventListener "
      "(event_listener.h)",
      object.Path());
}

} // namespace

void EventManager::EventObject::Insert(std::list<Handler>& handlers, Handler added) {
  // The search runs backwards, and base() of a reverse iterator points just behind the entry
  // found. With handlers for "0", "0", "3", another "0" becomes the third. The texts are compared
  // as written, so "4,5" and "5,4" are separate groups.
  const auto last = std::find_if(handlers.rbegin(), handlers.rend(),
                                 [&added](const Handler& entry) { return entry.states == added.states; });
  handlers.insert(last == handlers.rend() ? handlers.end() : last.base(), std::move(added));
}

void EventManager::EventObject::SetEventFunc(int objectIndex, int state, EventFunc handler, bool positive) {
  // A registration has one tree index for all its handlers, so the latest call decides in which
  // tree the earlier handlers look up their states too.
  stateObjectIndex = objectIndex;
  Insert(singleStateHandlers, {std::to_string(state), {{state, positive}}, std::move(handler)});
}

void EventManager::EventObject::SetEventFunc(int objectIndex, std::string_view statesText,
                                             EventFunc handler) {
  stateObjectIndex = objectIndex;
  Handler entry{std::string(statesText), {}, std::move(handler)};
  for (std::string piece : SplitList(statesText)) {
    const bool negated = piece.find('!') != piece.npos;
    // from_chars accepts no leading spaces or signs such as '!', so they go first: " !19" becomes
    // 19 with negated true. A piece without digits leaves state at 0, the root.
    std::erase_if(piece, [](char letter) { return letter == '!' || letter == ' '; });
    int state = 0;
    std::from_chars(piece.data(), piece.data() + piece.size(), state);
    entry.terms.push_back({state, !negated});
  }
  Insert(multiStateHandlers, std::move(entry));
}

EventManager& EventManager::instance() {
  static EventManager manager;
  return manager;
}

EventParam& EventManager::Post(eEventMainKey main, EventSubKey sub, std::unique_ptr<EventParam> payload) {
  posted.push_back({Key(main, sub), std::move(payload)});
  // Trace checks this again, but the check here avoids formatting the text for each event while
  // the log is off.
  if (Traces()) {
    Trace(fmt::format("RegisterEvent MainKey : {}, SubKey : {}", static_cast<int>(main), sub.value));
  }
  // The payload has its own place on the heap, so the reference stays valid when further posts
  // make the queue grow.
  return *posted.back().payload;
}

// Doesn't evaluate the states: the handlers see the results of the last UpdateState.
void EventManager::ExcuteEvent(eEventMainKey main, EventSubKey sub, Value param) {
  auto payload = CreateEventParam();
  payload->param = std::move(param);
  Dispatch(Key(main, sub), std::move(payload));
}

EventManager::EventObject& EventManager::CreateEventObject(eEventMainKey main, EventSubKey sub,
                                                           Ref<SceneObject> object) {
  if (!object) LogMgr::Log(LogEnum::Default, "Warning, Not Set a cur_game_object");
  if (object) ExpectToHearAll(*object);
  auto registration = std::make_shared<EventObject>();
  registration->cur_game_object = object;
  // Tells a registration made without an object, which stays until it is released, from one whose
  // object was destroyed. In both, cur_game_object is null.
  registration->hasObject = static_cast<bool>(object);
  auto& current = registrations[Key(main, sub)];
  // For a new key, operator[] has just added a null pointer, so the list starts empty.
  auto changed = current ? *current : Registrations();
  // Remove registrations whose object was destroyed without releasing them.
  std::erase_if(changed, [](const auto& old) { return old->IsGone(); });
  changed.push_back(registration);
  current = std::make_shared<const Registrations>(std::move(changed));
  return *registration;
}

// Returns the oldest registration if the object has several for these keys.
std::shared_ptr<EventManager::EventObject> EventManager::FindEventObject(eEventMainKey main, EventSubKey sub,
                                                                         Ref<SceneObject> object) const {
  const auto found = registrations.find(Key(main, sub));
  if (found == registrations.end()) return nullptr;
  for (const auto& registration : *found->second) {
    if (registration->cur_game_object == object) return registration;
  }
  return nullptr;
}

void EventManager::ReleaseEventObject() {
  Trace("ReleaseEventObject");
  registrations.clear();
}

void EventManager::ReleaseEventObject(eEventMainKey main) {
  Trace(fmt::format("ReleaseEventObject MainKey : {}", static_cast<int>(main)));
  // The shift drops the sub key: main key 1 with sub key 5 is 0x100000005, which gives 1. Key
  // casts the sub key to unsigned, so a negative one doesn't spill into the upper half.
  std::erase_if(registrations,
                [main](const auto& entry) { return entry.first >> 32 == static_cast<int>(main); });
}

void EventManager::ReleaseEventObject(eEventMainKey main, EventSubKey sub) {
  Trace(fmt::format("ReleaseEventObject MainKey : {}", static_cast<int>(main)));
  registrations.erase(Key(main, sub));
}

void EventManager::ReleaseEventObject(const EventObject& registration) {
  for (auto& [key, current] : registrations) {
    const auto is = [&registration](const auto& entry) { return entry.get() == &registration; };
    if (std::none_of(current->begin(), current->end(), is)) continue;
    Trace(fmt::format("ReleaseEventObject MainKey : {}, SubKey : {}", key >> 32,
                      static_cast<std::int32_t>(key)));
    auto changed = *current;
    std::erase_if(changed, is);
    // Dropping the old list may destroy the registration, so the reference mustn't be used after
    // this line unless the caller or a running event holds it.
    current = std::make_shared<const Registrations>(std::move(changed));
    return;
  }
}

void EventManager::CreateEventState(int objectIndex, int state, int parent, Ref<SceneObject> owner,
                                    SetState evaluator) {
  if (!HasEventObject(objectIndex)) states[objectIndex] = std::make_shared<StateTree>();
  StateTree& tree = *states[objectIndex];
  const auto [entry, fresh] = tree.try_emplace(state);
  auto& evaluators = entry->second.evaluators;
  // An owner counts once for each state. If it creates the state again, its first evaluator stays.
  if (std::ranges::find(evaluators, owner, &EventState::Evaluator::owner) == evaluators.end()) {
    evaluators.push_back({owner, std::move(evaluator)});
  }
  if (!fresh) {
    return Trace(fmt::format(
        "Warning : EventManager.CreateEvent : dic_event_state_container already have the key : {}", state));
  }
  // A state without its parent stays in the tree but is linked to nothing, so CheckState doesn't
  // reach it and it remains false. Creating the parent later doesn't link it.
  if (!tree.contains(parent)) {
    return Trace(
        "Warning : EventManager.CreateEvent : dic_event_state_container don't have the parent state");
  }
  // The root names itself as its parent. As its own child it would make CheckState recurse without
  // end.
  if (parent != state) tree[parent].children.push_back(state);
}

std::shared_ptr<EventManager::StateTree> EventManager::FindTree(int objectIndex) const {
  const auto found = states.find(objectIndex);
  return found == states.end() ? nullptr : found->second;
}

const EventManager::EventState* EventManager::FindState(const StateTree* tree, int index) {
  if (!tree) return nullptr;
  const auto found = tree->find(index);
  return found == tree->end() ? nullptr : &found->second;
}

void EventManager::ReleaseEventState(int objectIndex) {
  states.erase(objectIndex);
}
void EventManager::ReleaseEventState() {
  states.clear();
}

void EventManager::CheckState(StateTree& tree, int index, bool parentHolds) {
  const auto found = tree.find(index);
  if (found == tree.end()) return;
  EventState& state = found->second;
  std::erase_if(state.evaluators, [](const auto& evaluator) { return !evaluator.owner; });
  // If the evaluator throws, the assignment below isn't reached and the state stays false.
  state.state = false;
  if (parentHolds && !state.evaluators.empty()) {
    // An error in one window mustn't stop the events of all others.
    RunGuarded("an event's state", [&state] { state.state = state.evaluators.front().call(); });
  }
  // Children are visited even below a false state, to clear their results from the last pass.
  // Their evaluators aren't called then.
  for (const int child : state.children) CheckState(tree, child, state.state);
}

void EventManager::UpdateState() {
  // Continue by index, because an evaluator may add and release trees.
  for (auto next = states.begin(); next != states.end();) {
    // This copies the shared pointer, so the tree outlives its release by one of its own
    // evaluators.
    const auto [objectIndex, tree] = *next;
    CheckState(*tree, 0, true);
    // Finds the next greater index even if the current entry was erased meanwhile, where an
    // incremented iterator would be invalid.
    next = states.upper_bound(objectIndex);
  }
}

void EventManager::Update() {
  UpdateState();
  // Events that the handlers post now are handled in the next frame.
  std::swap(posted, running);
  for (Event& event : running) Dispatch(event.key, std::move(event.payload));
  // The next swap makes this vector the queue for new posts. Events left in it would be dispatched
  // again, with payloads that were already moved away.
  running.clear();
}

void EventManager::Dispatch(std::int64_t key, std::unique_ptr<EventParam> payload) {
  if (const auto found = registrations.find(key); found != registrations.end()) {
    const std::shared_ptr<const Registrations> all = found->second;
    // A nested event may make the vector reallocate, so this event remembers a position, not a
    // pointer. The tree of registration i is at firstTree + i.
    const std::size_t firstTree = treesInUse.size();
    for (const auto& registration : *all) treesInUse.push_back(FindTree(registration->stateObjectIndex));
    // The single-state handlers of all registrations run before the first multi-state handler of
    // any.
    for (const bool singleState : {true, false}) {
      for (std::size_t turn = 1; turn <= all->size(); ++turn) {
        // With three registrations, turns 1, 2, 3 give the indices 1, 2, 0. An empty list never
        // enters the loop, so there is no division by zero.
        const std::size_t i = turn % all->size(); // the first registration comes last
        Call(*(*all)[i], singleState, treesInUse[firstTree + i].get(), key, *payload);
      }
    }
    // Nested events have removed their own trees by now, so this cuts off just the trees of this
    // event.
    treesInUse.resize(firstTree);
  }
  // typeid of a reference yields the object's actual type. The pool has to match it, because
  // CreateEventParam casts what it takes out to that type. There only `param` is cleared; other
  // fields keep their old values until the poster sets them.
  const EventParam& returned = *payload;
  payloads[typeid(returned)].push_back(std::move(payload));
}

void EventManager::Call(const EventObject& registration, bool singleState, const StateTree* tree,
                        std::int64_t key, EventParam& payload) {
  // If the state doesn't exist, no handler for that state alone runs, whether it wants true or false. In a
  // list of states, a missing state counts as false.
  const auto holds = [singleState, tree](const EventObject::Term& term) {
    // States are read just before each handler, so a handler that calls UpdateState can change
    // which of the following ones run.
    const EventState* found = FindState(tree, term.state);
    return found ? found->state == term.positive : !singleState && !term.positive;
  };
  for (const auto& handler :
       singleState ? registration.singleStateHandlers : registration.multiStateHandlers) {
    // A handler may destroy its object. After that, no other handler of the object runs.
    if (registration.IsGone()) return;
    if (!handler.call || !std::ranges::all_of(handler.terms, holds)) continue;
    if (Traces()) {
      const auto callee = registration.cur_game_object;
      Trace(fmt::format("MainKey:{}, SubKey:{}, Func:{}, Callee{}{}", key >> 32,
                        static_cast<std::int32_t>(key), TypeName(handler.call.target_type()),
                        singleState ? ":" : "", callee ? callee->name : ""));
    }
    RunGuarded("an event's handler", [&] { handler.call(payload); });
  }
}

bool EventManager::Traces() {
  return EventSystemObject::instance && EventSystemObject::instance->log;
}

void EventManager::Trace(std::string_view line) {
  if (Traces()) LogMgr::Log(LogEnum::Default, line);
}

void EventSystemObject::Describe(Kind<EventSystemObject>& kind) {
  kind.Member("log", &EventSystemObject::log);
}

void EventSystemObject::OnCreate() {
  // A second component would run Update twice a frame, and events posted by handlers in the first
  // pass would then run in the same frame.
  if (!BecomeLastingInstance(*this, instance)) Remove();
}
