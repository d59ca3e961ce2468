#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/host/key.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

class TouchArea;

// Receives keys while a finger could touch its object. Text fields get keys first, then these
// listeners, then the game.
class KeyListener : public Component {
 public:
  static void Describe(Kind<KeyListener>&) {}
  void OnEnable() override;
  void OnDisable() override;

  // Called by the platform layer. Returns true if a listener has used the key.
  static bool Offer(Key key);

 protected:
  // Returns true if the listener uses the key. The one that was shown last is asked first.
  virtual bool TakeKey(Key key) = 0;

  // Returns the touch area at the middle of this object's widget, or null if another object is in front.
  Ref<TouchArea> Front() const;
};

// A key that acts like a tap on its object: <key at="Frame/Yes" stroke="return"/>
class TapKey : public KeyListener {
 public:
  static void Describe(Kind<TapKey>& kind);

  std::string stroke; // a name that KeyNamed accepts

 private:
  bool TakeKey(Key key) override;
};

// Accepts a letter or digit, or "return", "escape", "backspace", "space", "shift", "control", "alt",
// "f1", "pad0", "pad."
std::optional<Key> KeyNamed(std::string_view name);
std::optional<int> DigitOf(Key key);
