#pragma once
#include "engine/scene/kind.h"

class Label;
class Price;
class Sprite;
struct CostumeItemData;

// A costume in the costume shop: its picture, and what it costs or that the player has it.
class UI_CostumeShopListItem : public Component {
 public:
  static void Describe(Kind<UI_CostumeShopListItem>& kind);

  void Init(const CostumeItemData& costume, bool isSelected);
  void OnClickButton();

 private:
  std::int32_t id = 0;
  Ref<SceneObject> SelectImg;
  Ref<Sprite> EventBG, ItemImg;
  Ref<Label> NameLabel, owned;
  Ref<Price> CostLabel;
};
