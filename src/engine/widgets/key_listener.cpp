/*
 * Offers a pressed key to the enabled listeners, the latest enabled first, until one takes it.
 * Listeners join and leave a shared list when they are enabled and disabled, and are skipped while
 * something covers their middle. TapKey answers its key by running the same handlers as a click,
 * and KeyNamed and DigitOf translate between keys, names and digits.
 */
#include "engine/widgets/key_listener.h"

#include <fmt/format.h>

#include <map>
#include <vector>

#include "engine/drawing/camera.h"
#include "engine/widgets/control.h"
#include "engine/widgets/second_tap.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/touch_area.h"

COMPONENT(TapKey);

namespace {

std::vector<Ref<KeyListener>>& Listeners() {
  static std::vector<Ref<KeyListener>> listeners;
  return listeners;
}

} // namespace

void KeyListener::OnEnable() {
  Listeners().emplace_back(*this);
}

void KeyListener::OnDisable() {
  std::erase_if(Listeners(), [this](const auto& listener) { return !listener || listener.Get() == this; });
}

bool KeyListener::Offer(Key key) {
  if (TouchesLocked()) return false;
  // Copy the list, because the listeners may change it.
  const std::vector<Ref<KeyListener>> listeners = Listeners();
  for (auto listener = listeners.rbegin(); listener != listeners.rend(); ++listener) {
    // An earlier listener may have destroyed this one, so the copied reference can be null by now.
    if (!*listener || !(*listener)->Front()) continue;
    bool isTaken = false;
    RunGuarded((*listener)->KindName(), [&] { isTaken = (*listener)->TakeKey(key); });
    if (isTaken) return true;
  }
  return false;
}

// Returns the touch area at the middle of the widget if it belongs to something below this object,
// otherwise null. So a window in front also keeps keys away from what it covers.
Ref<TouchArea> KeyListener::Front() const {
  const auto widget = Object().Get<Widget>();
  const auto camera = InterfaceCamera::Of(Object());
  if (!widget || !camera) return {};
  const auto middle = camera->ToScreen(Object().ToWorld(Vec3(widget->LocalRect().Center(), 0)));
  const auto area = TouchArea::At(Vec2(middle));
  return area && area->Object().IsBelow(Object()) ? area : nullptr;
}

void TapKey::Describe(Kind<TapKey>& kind) {
  kind.Name("key");
  kind.Member("stroke", &TapKey::stroke);
}

bool TapKey::TakeKey(Key key) {
  if (KeyNamed(stroke) != key) return false;
  // Offer has just checked that Front() isn't null, and the code below relies on that.
  const Ref<TouchArea> area = Front();
  static SecondTap last; // of any such key: the player doesn't change keys between two quick strikes
  // A guarded or repeated stroke still counts as taken, or it would reach the listeners behind
  // this one.
  if (TapGuard::Guards(Object()) || last.Misses(area->Object(), Vec2(0))) return true;
  const AsCurrentControl current(area->Object());
  for (const Ref<Control>& control : area->Object().GetAll<Control>()) {
    // Each handler may destroy the other controls or the area, so both are checked again before
    // use.
    if (control) control->OnClick();
  }
  if (area) area->click.Run();
  return true;
}

std::optional<Key> KeyNamed(std::string_view name) {
  static const auto named = [] {
    std::map<std::string, Key, std::less<>> keys{{"return", Key::Return},       {"escape", Key::Escape},
                                                 {"backspace", Key::Backspace}, {"space", Key::Space},
                                                 {"shift", Key::LeftShift},     {"control", Key::LeftControl},
                                                 {"alt", Key::LeftAlt},         {"pad.", Key::KeypadPeriod}};
    for (int i = 0; i < 12; ++i) keys[fmt::format("f{}", i + 1)] = Key(static_cast<int>(Key::F1) + i);
    // The keypad's 0 comes after its 9: i = 0 gives "pad1", and i = 9 gives "pad0".
    for (int i = 0; i < 10; ++i)
      keys[fmt::format("pad{}", (i + 1) % 10)] = Key(static_cast<int>(Key::Keypad1) + i);
    return keys;
  }();
  // A single character is its own key code, so upper and lower case differ. An unknown or empty
  // name gives `nullopt`, which equals no key in TakeKey.
  if (name.size() == 1) return Key(name[0]);
  const auto found = named.find(name);
  return found == named.end() ? std::nullopt : std::optional(found->second);
}

std::optional<int> DigitOf(Key key) {
  const int code = static_cast<int>(key), pad = code - static_cast<int>(Key::Keypad1);
  if (code >= '0' && code <= '9') return code - '0';
  if (pad >= 0 && pad < 10) return (pad + 1) % 10;
  return {};
}
