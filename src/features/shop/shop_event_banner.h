#pragma once
#include "engine/scene/kind.h"

class Countdown;
class Label;
class Sprite;

// Banner in a shop about an active event and its remaining time. Belongs to the template
// Prefabs/OutGame/Store/ShopEvent.
class ShopEventBanner : public Component {
 public:
  static void Describe(Kind<ShopEventBanner>& kind);

  void Show(); // hides the banner if no event is active

 private:
  Ref<Label> description;
  Ref<Countdown> time;
  Ref<Sprite> icon;
};
