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

// The feature areas that events belong to.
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

// What an event carries. Payloads come from a pool for each class: only `param` starts empty, so who posts
// sets every field that the receiver reads. They are good until the handler returns.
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

// The client's event bus. A window declares a tree of states and registers handlers that the states gate;
// anyone posts an event by its keys; the handlers run in the next frame's pass, or at once where that is
// asked.
class EventManager {
 public:
  using EventFunc = std::function<void(EventParam&)>;
  using SetState = std::function<bool()>;

  // The handlers of one object for one pair of keys. They are silent once the object is gone.
  class EventObject {
   public:
    // Several handlers of a state and branch run in the order in which they were added. The negative branch
    // runs while the state is false.
    void SetEventFunc(int objectIndex, int state, EventFunc handler, bool positive = true);
    // "4,!19,5" stands for: state 4 true, state 19 false and state 5 true.
    void SetEventFunc(int objectIndex, std::string_view states, EventFunc handler);

    Ref<SceneObject> cur_game_object;

   private:
    friend class EventManager;
    struct Term {
      int state;
      bool positive;
    };
    struct Handler {
      std::string states; // as they were named
      std::vector<Term> terms;
      EventFunc call;
    };
    // Behind the others of the same states: states keep the order in which they were first named.
    static void Insert(std::list<Handler>& handlers, Handler added);

    bool IsGone() const { return hasObject && !cur_game_object; }

    bool hasObject = false;
    int state_object_index = 0;
    // Lists, since a handler may add handlers while it runs.
    std::list<Handler> singleStateHandlers;
    std::list<Handler> multiStateHandlers;
  };

  static EventManager& instance();

  // Posts an event for the next pass and hands out its payload to be filled.
  template <class Param = EventParam>
  Param& CreateEventRegister(eEventMainKey main, EventSubKey sub) {
    return static_cast<Param&>(Post(main, sub, CreateEventParam<Param>()));
  }
  // Posts an event that carries one value for the next pass.
  void PostEvent(eEventMainKey main, EventSubKey sub, Value param) {
    CreateEventRegister(main, sub).param = std::move(param);
  }
  // With a payload, say which you mean: ExcuteEvent runs the handlers at once, PostEvent in the next pass.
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

  // A later registration of the same keys runs before the first one. The reference is good until it is
  // released.
  EventObject& CreateEventObject(eEventMainKey main, EventSubKey sub, Ref<SceneObject> object);
  std::shared_ptr<EventObject> FindEventObject(eEventMainKey main, EventSubKey sub,
                                               Ref<SceneObject> object) const;
  void ReleaseEventObject();
  void ReleaseEventObject(eEventMainKey main);
  void ReleaseEventObject(eEventMainKey main, EventSubKey sub);
  void ReleaseEventObject(const EventObject& registration);

  // Adds a state to an owner's tree. State 0 is the top and its own parent; a state is true only while all
  // above it are. The instances of a window share a tree: a state asks the oldest that is still there, and
  // reads as false without any.
  void CreateEventState(int objectIndex, int state, int parent, Ref<SceneObject> owner, SetState evaluator);
  bool HasEventObject(int objectIndex) const { return states.contains(objectIndex); }
  void ReleaseEventState(int objectIndex);
  void ReleaseEventState();
  // Works out all states now, for handlers that need them in the same frame.
  void UpdateState();

  // Works out all states, then runs what was posted since the last pass.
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

  // The list of a key is never changed but replaced, so that an event goes on with the one it started with.
  std::unordered_map<std::int64_t, std::shared_ptr<const Registrations>> registrations;
  std::map<int, std::shared_ptr<StateTree>> states;
  // Likewise an event goes on with the trees it started with: one for each of its registrations, and on top
  // of them those of the events that its handlers run at once.
  std::vector<std::shared_ptr<StateTree>> treesInUse;
  std::unordered_map<std::type_index, std::vector<std::unique_ptr<EventParam>>> payloads;
  std::vector<Event> posted;
  std::vector<Event> running;
};

// The object index of a window class's state tree: all its instances share one.
template <class Window>
int EventOwner() {
  return static_cast<int>(typeid(Window).hash_code());
}

// Pumps the bus once a frame. It survives scene changes, and there is only one.
class EventSystemObject : public Component {
 public:
  static void Describe(Kind<EventSystemObject>& kind);
  static inline Ref<EventSystemObject> instance;

  void OnCreate() override;
  void OnFrame() override { EventManager::instance().Update(); }

  bool log = false; // switches the bus's trace lines on
};
