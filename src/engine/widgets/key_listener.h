#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/host/key.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

class TouchArea;

// Hears the keys that no input takes, before the game does, while a finger could reach it.
class KeyListener : public Component {
 public:
  static void Describe(Kind<KeyListener>&) {}
  void OnEnable() override;
  void OnDisable() override;

  // For the platform layer: true when one has taken the key.
  static bool Offer(Key key);

 protected:
  // True when it is meant. Of several, the last one to be shown is asked first.
  virtual bool TakeKey(Key key) = 0;

  // What a finger would touch in its middle; none while that isn't its own.
  Ref<TouchArea> Front() const;
};

// A key that taps what it stands on: <key at="Frame/Yes" name="return"/>
class TapKey : public KeyListener {
 public:
  static void Describe(Kind<TapKey>& kind);

  std::string name; // as KeyNamed takes it

 private:
  bool TakeKey(Key key) override;
};

// A letter or digit, or "return", "escape", "backspace", "space", "shift", "control", "alt", "f1", "pad0",
// "pad."
std::optional<Key> KeyNamed(std::string_view name);
std::optional<int> DigitOf(Key key);
