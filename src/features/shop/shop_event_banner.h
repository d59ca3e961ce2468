#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// Says in a shop that an event runs there, and for how long. Include Prefabs/OutGame/Store/ShopEvent.
class ShopEventBanner : public Component {
 public:
  static void Describe(Kind<ShopEventBanner>& kind);

  void Show(); // or hides itself while none runs
  void ShowTime(int seconds);

 private:
  Ref<Label> description, time;
  Ref<Sprite> icon;
};
