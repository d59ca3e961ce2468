/*
 * Holds one argument in a variant and hands it out as the type that a parameter wants. The
 * constructors reduce many types to a few: integers and enums become 64-bit integers,
 * floating-point numbers become double, and records go into std::any. FitFor tells how well the
 * content suits a type, and As then extracts it. Both choose by the same kinds of types, so a
 * change to one needs its match in the other.
 */
#pragma once
#include <any>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/number.h"
#include "engine/base/ref.h"

// The argument of an operation that is called by name.
class Value {
 public:
  Value() = default;
  Value(bool flag) : held(flag) {}
  Value(std::integral auto number) : held(static_cast<std::int64_t>(number)) {}
  Value(std::floating_point auto number) : held(static_cast<double>(number)) {}
  // Without this, a literal would become a bool, since a pointer converts to bool more readily
  // than to a string_view.
  Value(const char* text) : held(std::string(text)) {}
  Value(std::string_view text) : held(std::string(text)) {}
  Value(std::string text) : held(std::move(text)) {}
  template <class T>
  Value(Ref<T> ref) : held(Ref<Entity>(ref)) {}
  // Accepts any record. Each receiver gets a copy.
  template <class T>
    requires(std::is_class_v<T> && !std::same_as<T, Value>)
  Value(T record) : held(std::any(std::move(record))) {}
  template <class T>
    requires std::is_enum_v<T>
  Value(T value) : held(static_cast<std::int64_t>(value)) {}

  bool None() const { return held.index() == 0; }

  enum class Fit { None, Converts, Exact };

  // Returns how well the value suits a parameter of type T. Integers and floating-point numbers can be
  // converted.
  template <class T>
  Fit FitFor() const;
  // Returns the value as T. Only call it if the value fits.
  template <class T>
  T As() const;

 private:
  // The empty state must stay first, because None() tests for index 0.
  std::variant<std::monostate, bool, std::int64_t, double, std::string, Ref<Entity>, std::any> held;
};

// Has no definition for other types, which is how AnyRef tells references apart.
template <class T>
struct RefTarget;
template <class T>
struct RefTarget<Ref<T>> {
  using Type = T;
};
template <class T>
concept AnyRef = requires { typename RefTarget<T>::Type; };

template <class T>
Value::Fit Value::FitFor() const {
  const auto fit = [](bool fits) { return fits ? Fit::Exact : Fit::None; };
  if constexpr (std::same_as<T, Value>) {
    // Takes anything, even no value, but ranks below a parameter of the exact type.
    return Fit::Converts;
  } else if constexpr (std::same_as<T, bool>) {
    return fit(std::holds_alternative<bool>(held));
  } else if constexpr (std::integral<T> || std::is_enum_v<T>) {
    return std::holds_alternative<std::int64_t>(held) ? Fit::Exact
           : std::holds_alternative<double>(held)     ? Fit::Converts
                                                      : Fit::None;
  } else if constexpr (std::floating_point<T>) {
    return std::holds_alternative<double>(held)         ? Fit::Exact
           : std::holds_alternative<std::int64_t>(held) ? Fit::Converts
                                                        : Fit::None;
  } else if constexpr (std::same_as<T, std::string> || std::same_as<T, std::string_view>) {
    return fit(std::holds_alternative<std::string>(held));
  } else if constexpr (AnyRef<T>) {
    const auto* ref = std::get_if<Ref<Entity>>(&held);
    // A null reference suits a Ref to any class; a living target must be of the wanted class.
    return fit(ref && (!*ref || ref->template As<typename RefTarget<T>::Type>()));
  } else {
    const auto* any = std::get_if<std::any>(&held);
    // The type must be the very same: a record of a derived class doesn't fit its base.
    return fit(any && std::any_cast<T>(any));
  }
}

template <class T>
T Value::As() const {
  if constexpr (std::same_as<T, Value>) {
    return *this;
  } else if constexpr (std::same_as<T, bool>) {
    return std::get<bool>(held);
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<T>(As<std::int64_t>());
  } else if constexpr (std::is_arithmetic_v<T>) {
    if (const auto* whole = std::get_if<std::int64_t>(&held)) return Convert<T>(*whole);
    return Convert<T>(std::get<double>(held));
  } else if constexpr (std::same_as<T, std::string> || std::same_as<T, std::string_view>) {
    // As a string_view, this points into the Value, which must outlive it.
    return std::get<std::string>(held);
  } else if constexpr (AnyRef<T>) {
    return std::get<Ref<Entity>>(held).template As<typename RefTarget<T>::Type>();
  } else {
    return std::any_cast<T>(std::get<std::any>(held));
  }
}
