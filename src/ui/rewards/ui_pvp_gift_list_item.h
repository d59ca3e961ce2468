#pragma once
#include <string>

#include "engine/scene/kind.h"

class Label;
class Sprite;

// A reward of a ranking, and the condition for it.
class UI_PvpGiftListItem : public Component {
 public:
  struct Gift {
    std::string condition, name, icon;
    std::int32_t amount = 0;
    bool isOwn = false; // the player has earned this reward
  };

  static void Describe(Kind<UI_PvpGiftListItem>& kind);
  void Show(const Gift& gift);

 private:
  Ref<Label> pointText, giftInfoText;
  Ref<Sprite> giftIconImage;
  Ref<SceneObject> selectImage;
};
