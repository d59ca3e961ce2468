#pragma once
#include "engine/scene/kind.h"

class Countdown;
class Label;
class Sprite;

// Says in a shop that an event runs there, and for how long. Include Prefabs/OutGame/Store/ShopEvent.
class ShopEventBanner : public Component {
 public:
  static void Describe(Kind<ShopEventBanner>& kind);

  void Show(); // or hides itself while none runs

 private:
  Ref<Label> description;
  Ref<Countdown> time;
  Ref<Sprite> icon;
};
