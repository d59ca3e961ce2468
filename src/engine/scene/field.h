#pragma once
#include <array>
#include <charconv>
#include <cmath>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/handlers.h"
#include "engine/base/math.h"
#include "engine/base/type_name.h"
#include "engine/scene/assets.h"
#include "engine/scene/component.h"

// Names and texts of a template's attributes.
using Attributes = std::vector<std::pair<std::string, std::string>>;

// The text of a field in a template, and the objects from which references in it are searched.
struct FieldText {
  std::string_view text;
  Ref<SceneObject> root; // root object of the file
  Ref<SceneObject> self; // object to which the field belongs

  FieldText With(std::string_view other) const { return {other, root, self}; }
};

// Finds the copy of each original object while a tree is copied.
class CopyMap {
 public:
  void Add(const Entity& original, Entity& copy) { copies.emplace(&original, &copy); }
  void AddComponent(const Component& original, Component& copy) {
    Add(original, copy);
    components.emplace_back(&original, &copy);
  }
  // Copies the described fields of all components. Call it when all copies exist, so that fields
  // can refer to them.
  void CopyFields() const;
  // Returns the copy of the object or component. If the original is outside of the copied tree, returns the
  // original.
  template <class T>
  Ref<T> Of(const Ref<T>& original) const {
    const auto found = copies.find(original.Get());
    return found == copies.end() ? original : Ref<T>(dynamic_cast<T*>(found->second));
  }

 private:
  // Plain pointers are safe, because this object only exists for one copy.
  std::unordered_map<const Entity*, Entity*> copies;
  std::vector<std::pair<const Component*, Component*>> components;
};

// Returns Card0, Card1, Card2 and Card3 for "Card0..3", and the text itself for all others.
std::vector<std::string> ExpandFamily(std::string_view text);
// Splits the text at commas, and removes white space around the parts. An empty text has no parts.
std::vector<std::string> SplitList(std::string_view text);
// Reads exactly as many numbers as `numbers` has, separated by white space.
bool ReadNumbers(std::string_view text, std::span<float> numbers);
bool ReadColor(std::string_view text, Color& color);
Ref<SceneObject> FindReferred(const FieldText& path);
Ref<Component> FindComponent(SceneObject& object, bool (*suits)(Component&));
// Reads "OnClickYes", "Frame/Other:Operation" or "Operation(3)", or several of them separated by ";". Returns
// false if no object has the operation.
bool ReadBindings(const FieldText& text, std::vector<Binding>& bindings);

// Members of a record that is a field. The record lists them in a static function
// Describe(RecordMembers<R>&).
template <class R>
class RecordMembers;
template <class R>
concept DescribedRecord = requires(RecordMembers<R>& members) { R::Describe(members); };

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsHandlers : std::false_type {};
template <class... Args>
struct IsHandlers<Handlers<Args...>> : std::true_type {};
template <class T>
struct AssetTarget : std::false_type {};
template <class T>
struct AssetTarget<std::shared_ptr<T>> : std::is_base_of<Asset, T> {
  using Type = T;
};

// Returns false, and doesn't change the value, unless the whole text is a finite number.
template <class T>
bool ReadNumber(std::string_view text, T& value) {
  T number{};
  const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
  if (read.ec != std::errc() || read.ptr != text.data() + text.size() || !std::isfinite(number)) return false;
  value = number;
  return true;
}

// Reads the name or the number of a value. If the enumeration has names, only accepts numbers that have one.
template <class E>
bool ReadEnumeration(std::string_view text, E& value) {
  std::optional<E> read;
  if (std::underlying_type_t<E> number{}; ReadNumber(text, number)) read = static_cast<E>(number);
  if constexpr (NamedEnum<E>) read = ValueOf<E>(read ? NameOf(*read) : text);
  value = read.value_or(value);
  return read.has_value();
}

// Reads a value from its text in a template. Returns false if the text doesn't fit the type.
template <class T>
bool ReadField(const FieldText& from, T& value) {
  const std::string_view text = from.text;
  if constexpr (std::same_as<T, std::string>) {
    value = text;
    return true;
  } else if constexpr (std::same_as<T, bool>) {
    const bool on = text == "1" || text == "true";
    if (!on && text != "0" && text != "false") return false;
    value = on;
    return true;
  } else if constexpr (std::is_arithmetic_v<T>) {
    return ReadNumber(text, value);
  } else if constexpr (std::is_enum_v<T>) {
    return ReadEnumeration(text, value);
  } else if constexpr (requires { ReadValue(text, value); }) {
    return ReadValue(text, value); // declared beside the type
  } else if constexpr (std::same_as<T, Color>) {
    return ReadColor(text, value);
  } else if constexpr (std::same_as<T, Quat>) {
    Vec3 degrees;
    if (!ReadNumbers(text, std::span(&degrees.x, 3))) return false;
    value = FromEuler(degrees);
    return true;
  } else if constexpr (requires {
                         value.length();
                         value.x;
                       }) {
    return ReadNumbers(text, std::span(&value.x, static_cast<std::size_t>(value.length())));
  } else if constexpr (std::same_as<T, Ref<SceneObject>>) {
    value = FindReferred(from);
    return value != nullptr;
  } else if constexpr (AnyRef<T>) {
    using Target = typename RefTarget<T>::Type;
    const auto object = FindReferred(from);
    if (!object) return false;
    value = FindComponent(*object, [](Component& c) {
              return dynamic_cast<Target*>(&c) != nullptr;
            }).template As<Target>();
    return value != nullptr;
  } else if constexpr (AssetTarget<T>::value) {
    value = LoadAssetAs<typename AssetTarget<T>::Type>(text);
    return value != nullptr;
  } else if constexpr (IsHandlers<T>::value) {
    return ReadBindings(from, value.bindings);
  } else if constexpr (IsVector<T>::value) {
    value.clear();
    bool read = true;
    for (const std::string& part : SplitList(text)) {
      for (const std::string& member : ExpandFamily(part)) {
        typename T::value_type element{};
        read = ReadField(from.With(member), element) && read;
        value.push_back(std::move(element));
      }
    }
    return read;
  } else {
    static_assert(DescribedRecord<T>, "no template can give a value of this type");
    return false; // records have their own elements
  }
}

// Copies a field into the copy of its component. References inside the tree then lead to the copies.
template <class T>
void CopyField(const T& from, T& to, const CopyMap& copies) {
  if constexpr (AnyRef<T>) {
    to = copies.Of(from);
  } else if constexpr (IsHandlers<T>::value) {
    to.bindings = from.bindings;
    for (Binding& binding : to.bindings) binding.target = copies.Of(binding.target);
  } else if constexpr (IsVector<T>::value) {
    to.resize(from.size());
    for (std::size_t i = 0; i < from.size(); ++i) {
      if constexpr (std::same_as<T, std::vector<bool>>) {
        to[i] = from[i];
      } else {
        CopyField(from[i], to[i], copies);
      }
    }
  } else if constexpr (DescribedRecord<T>) {
    to = from;
    RecordMembers<T>::Get().Copy(from, to, copies);
  } else {
    to = from;
  }
}

template <class R>
class RecordMembers {
 public:
  static const RecordMembers& Get() {
    static const RecordMembers members = [] {
      RecordMembers made;
      R::Describe(made);
      return made;
    }();
    return members;
  }

  template <class F>
  void Member(std::string name, F R::* member) {
    members.push_back({std::move(name),
                       [member](const FieldText& text, R& record) { return ReadField(text, record.*member); },
                       [member](const R& from, R& to, const CopyMap& copies) {
                         CopyField(from.*member, to.*member, copies);
                       }});
  }

  // Returns the name of the first attribute that can't be read, or `nullopt` if all can.
  std::optional<std::string> Read(const Attributes& attributes, const FieldText& source, R& record) const {
    std::optional<std::string> wrong;
    for (const auto& [name, text] : attributes) {
      const auto member = std::find_if(members.begin(), members.end(),
                                       [&name = name](const Entry& entry) { return entry.name == name; });
      if (member == members.end() || !member->read(source.With(text), record)) wrong = wrong.value_or(name);
    }
    return wrong;
  }

  void Copy(const R& from, R& to, const CopyMap& copies) const {
    for (const Entry& member : members) member.copy(from, to, copies);
  }

 private:
  struct Entry {
    std::string name;
    std::function<bool(const FieldText&, R&)> read;
    std::function<void(const R&, R&, const CopyMap&)> copy;
  };
  std::vector<Entry> members;
};

// One described field of a component class.
class Field {
 public:
  explicit Field(std::string name) : name(std::move(name)) {}
  virtual ~Field() = default;

  virtual bool Read(Component& component, const FieldText& text) const = 0;
  // Reads a record from its own element. For a list, adds the record. Returns the name of the wrong
  // attribute, if any.
  virtual std::optional<std::string> ReadRecord(Component&, const Attributes&, const FieldText&) const {
    return name;
  }
  virtual void Copy(const Component& from, Component& to, const CopyMap& copies) const = 0;
  // Sets a field that is found by its name instead of an attribute. Returns false if the object doesn't
  // exist.
  virtual bool Bind(Component&) const { return true; }

  std::string name;
};

template <class C, class F>
class MemberField final : public Field {
 public:
  MemberField(std::string name, F C::* member) : Field(std::move(name)), member(member) {}

  bool Read(Component& component, const FieldText& text) const override {
    return ReadField(text, static_cast<C&>(component).*member);
  }

  std::optional<std::string> ReadRecord(Component& component, const Attributes& attributes,
                                        const FieldText& source) const override {
    F& value = static_cast<C&>(component).*member;
    if constexpr (DescribedRecord<F>) {
      return RecordMembers<F>::Get().Read(attributes, source, value);
    } else if constexpr (IsVector<F>::value) {
      if constexpr (DescribedRecord<typename F::value_type>) {
        return RecordMembers<typename F::value_type>::Get().Read(attributes, source, value.emplace_back());
      }
    }
    return name;
  }

  void Copy(const Component& from, Component& to, const CopyMap& copies) const override {
    CopyField(static_cast<const C&>(from).*member, static_cast<C&>(to).*member, copies);
  }

 private:
  F C::* member;
};

template <class C, class Get, class Set>
class PropertyField final : public Field {
 public:
  PropertyField(std::string name, Get get, Set set) : Field(std::move(name)), get(get), set(set) {}

  bool Read(Component& component, const FieldText& text) const override {
    auto value = Current(component);
    if (!ReadField(text, value)) return false;
    std::invoke(set, static_cast<C&>(component), value);
    return true;
  }

  void Copy(const Component& from, Component& to, const CopyMap& copies) const override {
    auto value = Current(from);
    CopyField(Current(from), value, copies);
    std::invoke(set, static_cast<C&>(to), value);
  }

 private:
  auto Current(const Component& component) const {
    using Value = std::decay_t<std::invoke_result_t<Get, const C&>>;
    if constexpr (std::same_as<Value, std::string_view>) {
      return std::string(std::invoke(get, static_cast<const C&>(component)));
    } else {
      return Value(std::invoke(get, static_cast<const C&>(component)));
    }
  }

  Get get;
  Set set;
};

template <class C, class V>
class SettingField final : public Field {
 public:
  using Held = std::conditional_t<std::same_as<V, std::string_view>, std::string, V>;
  SettingField(std::string name, std::function<void(C&, const Held&)> set)
      : Field(std::move(name)), set(std::move(set)) {}

  bool Read(Component& component, const FieldText& text) const override {
    Held value{};
    if (!ReadField(text, value)) return false;
    set(static_cast<C&>(component), value);
    return true;
  }
  void Copy(const Component&, Component&, const CopyMap&) const override {}

 private:
  std::function<void(C&, const Held&)> set;
};

// A component or object at a path below the component's object.
template <class C, class W>
class WidgetField final : public Field {
 public:
  WidgetField(std::string path, Ref<W> C::* member) : Field(std::move(path)), member(member) {}

  bool Read(Component& component, const FieldText& text) const override {
    return ReadField(text, static_cast<C&>(component).*member);
  }
  bool Bind(Component& component) const override {
    const Ref<SceneObject> self(component.Object());
    return ReadField(FieldText{name, self, self}, static_cast<C&>(component).*member);
  }
  void Copy(const Component& from, Component& to, const CopyMap& copies) const override {
    CopyField(static_cast<const C&>(from).*member, static_cast<C&>(to).*member, copies);
  }

 private:
  Ref<W> C::* member;
};
