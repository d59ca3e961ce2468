/*
 * Turns the text of template attributes into numbers, colors, lists, references and bindings, and
 * copies described fields between components. ReadField in the header picks the function for a
 * field's type; a false result or a null reference tells it that the text didn't fit. References
 * are resolved while reading, so the objects and components they name must exist by then.
 */
#include "engine/scene/field.h"

#include <algorithm>

#include "engine/base/text_parts.h"
#include "engine/scene/kind.h"
#include "engine/scene/object.h"

namespace {

std::optional<int> ReadWhole(std::string_view text) {
  int number = 0;
  return ReadNumber(text, number) ? std::optional(number) : std::nullopt;
}

// Whole numbers are tried before real ones, so 3 gives an int and 3.5 a double; 3000000000 doesn't
// fit an int and becomes a double too.
Value ReadArgument(std::string_view text) {
  if (text.empty()) return {};
  if (const auto whole = ReadWhole(text)) return *whole;
  if (double real = 0; ReadNumber(text, real)) return real;
  if (text == "true" || text == "false") return text == "true";
  return text;
}

bool Receives(const SceneObject& object, const Binding& binding) {
  const std::size_t hash = KindInfo::Hash(binding.operation);
  const auto components = object.Components();
  return std::any_of(components.begin(), components.end(), [&](const Ref<Component>& component) {
    return component->GetKind().FindOperation(binding.operation, hash, binding.argument) != nullptr;
  });
}

} // namespace

void CopyMap::CopyFields() const {
  // Both components of a pair must have the same class, since the fields cast them to it without a
  // check.
  for (const auto& [from, to] : components) {
    for (const auto& field : from->GetKind().fields) field->Copy(*from, *to, *this);
  }
}

std::vector<std::string> ExpandFamily(std::string_view text) {
  constexpr std::string_view digits = "0123456789";
  constexpr int mostMembers = 10'000;
  const auto dots = text.find("..");
  if (dots == std::string_view::npos) return {std::string(text)};
  // For Slot01..12, `stem` is 4, the length of Slot, and `dots` is 6, so numbers are padded to 2
  // digits. If only digits precede the dots, npos + 1 wraps to 0.
  const auto stem = text.substr(0, dots).find_last_not_of(digits) + 1;
  const auto end = std::min(text.find_first_not_of(digits, dots + 2), text.size());
  const auto first = ReadWhole(text.substr(stem, dots - stem));
  const auto last = ReadWhole(text.substr(dots + 2, end - dots - 2));
  if (!first || !last || *last < *first || *last - *first >= mostMembers) return {std::string(text)};
  // Later ranges multiply the members: A0..1B0..1 gives A0B0, A0B1, A1B0 and A1B1. An empty rest
  // gives one empty text, so each number still yields a member.
  const std::vector<std::string> rests = ExpandFamily(text.substr(end));
  std::vector<std::string> members;
  for (int i = 0; i <= *last - *first; ++i) {
    // Use at least as many digits as the first number has: "Slot01..12".
    for (const std::string& rest : rests)
      members.push_back(fmt::format("{}{:0{}}{}", text.substr(0, stem), *first + i, dots - stem, rest));
  }
  return members;
}

std::vector<std::string> SplitList(std::string_view text) {
  std::vector<std::string> parts;
  while (!text.empty()) {
    const auto comma = text.find(',');
    parts.emplace_back(Trim(text.substr(0, comma)));
    // A comma at the end adds no part, but two commas in a row add an empty one.
    text = comma == std::string_view::npos ? std::string_view{} : text.substr(comma + 1);
  }
  return parts;
}

bool ReadNumbers(std::string_view text, std::span<float> numbers) {
  for (float& number : numbers) {
    text = Trim(text);
    // Writes straight into the caller's numbers, so those before a wrong one have changed when the
    // result is false.
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    if (read.ec != std::errc() || !std::isfinite(number)) return false;
    text.remove_prefix(static_cast<std::size_t>(read.ptr - text.data()));
  }
  return Trim(text).empty();
}

bool ReadColor(std::string_view text, Color& color) {
  if (text.starts_with('#')) text.remove_prefix(1);
  std::uint32_t value = 0;
  const auto read = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  if (read.ptr != text.data() + text.size() || (text.size() != 6 && text.size() != 8)) return false;
  // #FF8000 becomes 0xFF8000FF, which is opaque, and then 1, 0.502, 0 and 1.
  if (text.size() == 6) value = (value << 8) | 0xFF;
  const auto part = [value](int shift) { return static_cast<float>((value >> shift) & 0xFF) / 255.0f; };
  color = {part(24), part(16), part(8), part(0)};
  return true;
}

Ref<SceneObject> FindReferred(const FieldText& path) {
  if (path.text.starts_with('@')) return LoadTemplate(path.text.substr(1));
  if (path.text == ".") return path.self;
  return path.root ? path.root->Find(path.text) : nullptr;
}

Ref<Component> FindComponent(SceneObject& object, bool (*suits)(Component&)) {
  for (const Ref<Component>& component : object.Components()) {
    if (suits(*component)) return component;
  }
  return {};
}

bool ReadBindings(const FieldText& text, std::vector<Binding>& bindings) {
  bindings.clear();
  std::string_view rest = text.text;
  bool read = true;
  while (!rest.empty()) {
    const auto end = rest.find(';');
    std::string_view one = Trim(rest.substr(0, end));
    rest = end == std::string_view::npos ? std::string_view{} : rest.substr(end + 1);

    Binding binding;
    // The argument is cut off first: a colon in it must not count as the end of the path, and
    // Receives needs it to look up the operation.
    if (const auto open = one.find('('); open != std::string_view::npos && one.ends_with(')')) {
      binding.argument = ReadArgument(one.substr(open + 1, one.size() - open - 2));
      one = one.substr(0, open);
    }
    const auto colon = one.rfind(':');
    binding.operation = one.substr(colon == std::string_view::npos ? 0 : colon + 1);
    if (colon != std::string_view::npos) {
      binding.target = FindReferred(text.With(one.substr(0, colon)));
    } else {
      // Without a path, search from the field's own object upward for one that has the operation.
      binding.target = text.self;
      while (binding.target && !Receives(*binding.target, binding)) binding.target = binding.target->Parent();
    }
    if (!binding.target || !Receives(*binding.target, binding)) {
      // Drops only this binding; earlier ones stay and later ones are still read.
      read = false;
      continue;
    }
    bindings.push_back(std::move(binding));
  }
  return read;
}
