#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "engine/widgets/key_listener.h"

// Ten digits and a key that clears; the keyboard does as well. Include UI/Parts/NumberPad, and say which
// number they are for:
//   pad->Edit(price, mostPrice, [this](std::int64_t typed) { SetPrice(typed); });
class NumberPad : public KeyListener {
 public:
  static void Describe(Kind<NumberPad>& kind);

  // In the place of the number that it was for. More than `most` can't be typed: it stays at that.
  void Edit(std::int64_t number, std::int64_t most, std::function<void(std::int64_t typed)> changed);
  // It is for no number, and lies under its cover.
  void Rest();

  void OnClickDigit(int digit);
  void OnClickClear();

 private:
  void Change(std::int64_t typed);
  bool TakeKey(Key key) override;

  Ref<SceneObject> cover;
  std::int64_t value = 0, largest = 0;
  std::function<void(std::int64_t)> hear;
};
