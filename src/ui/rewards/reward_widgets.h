#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class ScaleTween;
class Sprite;

// A card with a reward's icon, name and explanation.
class UI_SelectReward : public Component {
 public:
  static void Describe(Kind<UI_SelectReward>& kind);
  void OnCreate() override { Initialize(); }

  // Finds its widgets; call it to fill a card that has never been shown.
  void Initialize();
  void SetItemInfo(std::string_view iconName, std::string_view itemName, std::string_view itemExplain);
  void SetItemInfo(std::string_view iconName, std::string_view itemName, std::string_view itemExplain,
                   std::string_view bgPath);

  Ref<ScaleTween> checkTweenScale; // for the window to play

 private:
  Ref<Sprite> item_icon, item_bg;
  Ref<Label> item_name, item_explain;
};
