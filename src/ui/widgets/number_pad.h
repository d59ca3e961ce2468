#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "engine/widgets/key_listener.h"
#include "ui/widgets/typed_number.h"

// Ten digits and a key that clears. The keyboard works, too. Include UI/Parts/NumberPad, and say which number
// the player types:
//   pad->Edit(price, mostPrice, [this](std::int64_t typed) { SetPrice(typed); });
class NumberPad : public KeyListener {
 public:
  static void Describe(Kind<NumberPad>& kind);

  // Starts to edit that number instead of the last one. If the player types more than `most`, the number
  // becomes `most`.
  void Edit(std::int64_t suggested, std::int64_t most, std::function<void(std::int64_t typed)> changed);
  // Stops editing, and covers the pad.
  void Rest();

  void OnClickDigit(int digit);
  void OnClickClear();

 private:
  void Change(TypedNumber typed);
  bool TakeKey(Key key) override;

  Ref<SceneObject> cover;
  TypedNumber number;
  std::int64_t largest = 0;
  std::function<void(std::int64_t)> hear;
};
