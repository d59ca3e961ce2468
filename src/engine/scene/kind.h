#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/field.h"

// Information about a component class at run time: its name, its fields for templates and copies, its
// operations for calls by name, and its order in a frame.
class KindInfo {
 public:
  struct Operation {
    std::string name;
    std::size_t hash;
    Value::Fit (*fit)(const Value&); // null: the operation has no parameter
    std::function<void(Component&, const Value&)> call;
    std::function<Routine(Component&, const Value&)> routine; // null: the operation isn't a routine
  };

  std::string name;
  std::vector<std::shared_ptr<const Field>> fields;
  std::vector<Operation> operations; // sorted by hash, so that calls find their operation quickly
  std::unique_ptr<Component> (*make)() = nullptr;
  // Kinds with a lower order get their hooks first.
  int order = 0;
  bool onFrame = false, onLateFrame = false, onPhysicsStep = false, onTween = false, onAnimate = false;
  bool onShown = false, onStay = false;

  const Field* FindField(std::string_view field) const;
  // Returns the overload that suits the argument best, or null if there is none.
  const Operation* FindOperation(std::string_view operation, std::size_t hash, const Value& argument) const;
  bool HasOperation(std::string_view operation) const;

  std::unique_ptr<Component> Make() const;

  // Finds a kind by its name in templates: the class's name, or the one set with Kind::Name. Returns
  // null if there is none.
  static const KindInfo* Find(std::string_view name);
  static std::vector<const KindInfo*> All();
  static std::size_t Hash(std::string_view operation) { return std::hash<std::string_view>()(operation); }

  static bool Register(std::string name, const KindInfo& (*kind)());
  void SortOperations();
};

// Collects what a class describes in its Describe function. Derived classes also have everything that their
// base class describes.
template <class T>
class Kind {
 public:
  explicit Kind(KindInfo& info) : info(info) {}

  // Call it first if the class derives from another one that describes itself.
  template <class Base>
  void Extends();

  // Sets another name for templates, such as "label".
  void Name(std::string name) { info.name = std::move(name); }
  void Order(int order) { info.order = order; }

  // Adds a field that templates can set. Copies take its value over.
  template <class Owner, class F>
  void Member(std::string name, F Owner::* member) {
    AddField(std::make_shared<MemberField<T, F>>(std::move(name), static_cast<F T::*>(member)));
  }
  // Adds a member of a record in the class.
  template <class Owner, class Record, class F>
  void Member(std::string name, Record Owner::* record, F Record::* member) {
    Property(
        std::move(name), [=](const T& component) { return component.*record.*member; },
        [=](T& component, const F& value) { component.*record.*member = value; });
  }
  // Adds a field that is read and set with functions. Use it if a change of the value has effects.
  template <class Get, class Set>
  void Property(std::string name, Get get, Set set) {
    AddField(std::make_shared<PropertyField<T, Get, Set>>(std::move(name), get, set));
  }
  // Adds a setting for templates only. Use it if the values that it changes are copied anyway.
  template <class Owner, class V>
  void Setting(std::string name, void (Owner::*set)(V)) {
    AddField(std::make_shared<SettingField<T, std::decay_t<V>>>(std::move(name), set));
  }
  // Adds a component or object below this one, which is found by its path when the template is loaded.
  template <class Owner, class W>
  void Widget(std::string path, Ref<W> Owner::* member) {
    AddField(std::make_shared<WidgetField<T, W>>(std::move(path), static_cast<Ref<W> T::*>(member)));
  }

  // Adds an operation that can be called by name, with one argument or none. Overloads may share a name.
  template <class Owner, class Result, class... Args>
  void Operation(std::string name, Result (Owner::*function)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "an operation that is called by name takes one argument at most");
    AddOperation<Result, Args...>(std::move(name), function);
  }
  template <class Owner, class Result, class... Args>
  void Operation(std::string name, Result (Owner::*function)(Args...) const) {
    static_assert(sizeof...(Args) <= 1, "an operation that is called by name takes one argument at most");
    AddOperation<Result, Args...>(std::move(name), function);
  }

 private:
  void AddField(std::shared_ptr<const Field> field) { info.fields.push_back(std::move(field)); }

  template <class Result, class... Args, class Function>
  void AddOperation(std::string name, Function function) {
    const auto run = [function](Component& component, const Value& argument) -> Result {
      T& target = static_cast<T&>(component);
      if constexpr (sizeof...(Args) == 1) {
        return (target.*function)(argument.As<std::decay_t<Args>>()...);
      } else {
        return (target.*function)();
      }
    };
    KindInfo::Operation operation;
    operation.hash = KindInfo::Hash(name);
    operation.name = std::move(name);
    if constexpr (sizeof...(Args) == 1) {
      operation.fit = [](const Value& value) { return (value.FitFor<std::decay_t<Args>>(), ...); };
    } else {
      operation.fit = nullptr;
    }
    if constexpr (std::same_as<Result, Routine>) {
      operation.routine = run;
      operation.call = [run, name = operation.name](Component& component, const Value& argument) {
        StartRoutine(component, run(component, argument), name);
      };
    } else {
      operation.call = [run](Component& component, const Value& argument) {
        static_cast<void>(run(component, argument));
      };
    }
    info.operations.push_back(std::move(operation));
  }

  KindInfo& info;
};

template <class T>
const KindInfo& KindOf() {
  static const KindInfo info = [] {
    KindInfo made;
    made.name = TypeName(typeid(T));
    Kind<T> kind(made);
    T::Describe(kind);
    if constexpr (std::is_abstract_v<T>) {
      made.make = nullptr;
    } else {
      made.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    }
    // True if the class overrides the hook. Other classes don't take part in it, which saves time.
    using Hook = void (Component::*)();
    made.onFrame = !std::is_same_v<decltype(&T::OnFrame), Hook>;
    made.onLateFrame = !std::is_same_v<decltype(&T::OnLateFrame), Hook>;
    made.onPhysicsStep = !std::is_same_v<decltype(&T::OnPhysicsStep), Hook>;
    made.onTween = !std::is_same_v<decltype(&T::OnTween), Hook>;
    made.onAnimate = !std::is_same_v<decltype(&T::OnAnimate), Hook>;
    made.onShown = !std::is_same_v<decltype(&T::OnShown), void (Component::*)(bool)>;
    using ContactHook = void (Component::*)(Collider&);
    made.onStay = !std::is_same_v<decltype(&T::OnTriggerStay), ContactHook> ||
                  !std::is_same_v<decltype(&T::OnContactStay), ContactHook>;
    made.SortOperations();
    return made;
  }();
  return info;
}

template <class T>
template <class Base>
void Kind<T>::Extends() {
  static_assert(std::is_base_of_v<Base, T>);
  const KindInfo& base = KindOf<Base>();
  info.fields = base.fields;
  info.operations = base.operations;
  info.order = base.order;
}

// Registers the class by name. Use it once in the class's source file.
#define COMPONENT(T) [[maybe_unused]] static const bool registered##T = KindInfo::Register(#T, &KindOf<T>)
