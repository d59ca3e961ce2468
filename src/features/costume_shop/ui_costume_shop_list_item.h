#pragma once
#include "engine/scene/kind.h"

class Label;
class Price;
class Sprite;
struct CostumeItemData;

// Row with a costume: its picture, and its price or a note that the player owns it.
class UI_CostumeShopListItem : public Component {
 public:
  static void Describe(Kind<UI_CostumeShopListItem>& kind);

  void Init(const CostumeItemData& costume, bool isSelected);
  void OnClickButton();

 private:
  std::int32_t id = 0;
  Ref<SceneObject> selectImage;
  Ref<Sprite> eventBG, itemImage;
  Ref<Label> nameLabel, owned;
  Ref<Price> costLabel;
};
