#pragma once
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/base/value.h"
#include "engine/scene/object.h"

// Parts of the game to which events belong.
enum class eEventMainKey : std::int32_t {
  EMK_SELECT_MAIN_CHARACTER,
  EMK_COMMON_UI,
  EMK_HERO_SETTING,
  EMK_INGAME,
  EMK_GLOBAL,
  EMK_NOTICE_DIRTYMARK,
  EMK_DEVICE_INFO,
  EMK_PVP_ARENA,
  EMK_BEGINING_NOTICE,
  EMK_MARKET,
  EMK_STORAGE,
  EMK_NORMAL_MAKE_ITEM,
  EMK_QUEST_TUTORIAL,
  EMK_COSTUME_SHOP,
  EMK_POPUP_RESTORE_EXP,
  EMK_CAPTCHA,
};

// Payload of an event. It is valid until the handler returns.
struct EventParam {
  virtual ~EventParam() = default;
  Value param;
};

// A key within a main key: a number, or a value of the receiving window's own enumeration.
struct EventSubKey {
  EventSubKey(std::int32_t value) : value(value) {}
  template <class E>
    requires std::is_enum_v<E>
  EventSubKey(E value) : value(static_cast<std::int32_t>(value)) {}
  std::int32_t value;
};

// The client's event bus. A window declares a tree of states, and registers handlers that only run in certain
// states. Any code can post an event by its keys. The handlers run in the next frame's pass, or at once with
// ExcuteEvent.
class EventManager {
 public:
  using EventFunc = std::function<void(EventParam&)>;
  using SetState = std::function<bool()>;

  // Handlers of one object for one pair of keys. They no longer run once the object is destroyed.
  class EventObject {
   public:
    // Handlers for the same state run in the order in which they were added. With `positive` false, the
    // handler runs while the state is false.
    void SetEventFunc(int objectIndex, int state, EventFunc handler, bool positive = true);
    // "4,!19,5" stands for: state 4 true, state 19 false and state 5 true.
    void SetEventFunc(int objectIndex, std::string_view states, EventFunc handler); // nothing calls this

    Ref<SceneObject> cur_game_object;

   private:
    friend class EventManager;
    struct Term {
      int state;
      bool positive;
    };
    struct Handler {
      std::string states; // as the caller has written them
      std::vector<Term> terms;
      EventFunc call;
    };
    // Inserts the handler behind others for the same states. So groups of states keep the order in which they
    // were first used.
    static void Insert(std::list<Handler>& handlers, Handler added);

    bool IsGone() const { return hasObject && !cur_game_object; }

    bool hasObject = false;
    int stateObjectIndex = 0;
    // These are lists because a handler may add handlers while it runs.
    std::list<Handler> singleStateHandlers;
    std::list<Handler> multiStateHandlers;
  };

  static EventManager& instance();

  // Posts an event, and returns its payload to be filled. The handlers run in the next frame.
  template <class Param = EventParam>
  Param& CreateEventRegister(eEventMainKey main, EventSubKey sub) {
    return static_cast<Param&>(Post(main, sub, CreateEventParam<Param>()));
  }
  // Posts an event with one value. The handlers run in the next frame.
  void PostEvent(eEventMainKey main, EventSubKey sub, Value param) {
    CreateEventRegister(main, sub).param = std::move(param);
  }
  // Deleted because it is ambiguous: ExcuteEvent runs the handlers at once, PostEvent in the next frame.
  void CreateEventRegister(eEventMainKey main, EventSubKey sub, auto&& payload, auto&&...) = delete;
  void ExcuteEvent(eEventMainKey main, EventSubKey sub, Value param = {});

  template <class Param = EventParam>
  std::unique_ptr<Param> CreateEventParam() {
    auto& pool = payloads[typeid(Param)];
    if (pool.empty()) return std::make_unique<Param>();
    std::unique_ptr<Param> payload(static_cast<Param*>(pool.back().release()));
    pool.pop_back();
    payload->param = {};
    return payload;
  }

  // If several objects register for the same keys, the first one runs last. The reference is valid until it
  // is released.
  EventObject& CreateEventObject(eEventMainKey main, EventSubKey sub, Ref<SceneObject> object);
  std::shared_ptr<EventObject> FindEventObject(eEventMainKey main, EventSubKey sub,
                                               Ref<SceneObject> object) const;
  void ReleaseEventObject(); // nothing calls this
  void ReleaseEventObject(eEventMainKey main);
  void ReleaseEventObject(eEventMainKey main, EventSubKey sub);
  void ReleaseEventObject(const EventObject& registration);

  // Adds a state to an owner's tree. State 0 is the root, and its own parent. A state is only true while all
  // states above it are. All instances of a window share a tree: a state calls the evaluator of the oldest
  // instance that still exists, or is false if there is none.
  void CreateEventState(int objectIndex, int state, int parent, Ref<SceneObject> owner, SetState evaluator);
  bool HasEventObject(int objectIndex) const { return states.contains(objectIndex); }
  void ReleaseEventState(int objectIndex);
  void ReleaseEventState(); // nothing calls this
  // Evaluates all states now, for handlers that need them in the same frame.
  void UpdateState();

  // Evaluates all states, then runs the events that were posted since the last pass.
  void Update();

 private:
  using Registrations = std::vector<std::shared_ptr<EventObject>>;

  struct Event {
    std::int64_t key;
    std::unique_ptr<EventParam> payload;
  };
  struct EventState {
    struct Evaluator {
      Ref<SceneObject> owner;
      SetState call;
    };
    bool state = false;
    std::vector<Evaluator> evaluators;
    std::vector<int> children;
  };
  using StateTree = std::map<int, EventState>;

  static std::int64_t Key(eEventMainKey main, EventSubKey sub) {
    return (static_cast<std::int64_t>(main) << 32) | static_cast<std::uint32_t>(sub.value);
  }
  EventParam& Post(eEventMainKey main, EventSubKey sub, std::unique_ptr<EventParam> payload);
  void Dispatch(std::int64_t key, std::unique_ptr<EventParam> payload);
  static void Call(const EventObject& registration, bool singleState, const StateTree* tree, std::int64_t key,
                   EventParam& payload);
  std::shared_ptr<StateTree> FindTree(int objectIndex) const;
  static const EventState* FindState(const StateTree* tree, int index);
  static void CheckState(StateTree& tree, int index, bool parentHolds);
  static bool Traces();
  static void Trace(std::string_view line);

  // The list for a key is never changed, only replaced. So an event that is being handled keeps the list with
  // which it started.
  std::unordered_map<std::int64_t, std::shared_ptr<const Registrations>> registrations;
  std::map<int, std::shared_ptr<StateTree>> states;
  // Events also keep the state trees with which they started: one for each registration. If a handler runs
  // another event at once, the trees of that event are added at the end.
  std::vector<std::shared_ptr<StateTree>> treesInUse;
  std::unordered_map<std::type_index, std::vector<std::unique_ptr<EventParam>>> payloads;
  std::vector<Event> posted;
  std::vector<Event> running;
};

// Returns the index of a window class's state tree, which all its instances share.
template <class Window>
int EventOwner() {
  return static_cast<int>(typeid(Window).hash_code());
}

// Runs the event bus once a frame. There is only one, and it survives scene changes.
class EventSystemObject : public Component {
 public:
  static void Describe(Kind<EventSystemObject>& kind);
  static inline Ref<EventSystemObject> instance;

  void OnCreate() override;
  void OnFrame() override { EventManager::instance().Update(); }

  bool log = false; // writes the trace lines of the event bus to the log
};
