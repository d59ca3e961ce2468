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

  Ref<ScaleTween> checkTweenScale; // animation of the check mark, which the window plays; nothing reads this

 private:
  Ref<Sprite> itemIcon, itemBg;
  Ref<Label> nameLabel, explanationLabel;
};

// A reward's icon. A click shows information on the item.
class UI_Simple_RewardItem : public Component {
 public:
  static void Describe(Kind<UI_Simple_RewardItem>& kind);

  void OnClickItem();

  std::int32_t itemid = -1;
};

// An amount of one currency.
class UI_WealthItemSlot : public Component {
 public:
  static void Describe(Kind<UI_WealthItemSlot>& kind);

  void InitWealthItemSlot(std::int32_t typeId, std::int32_t count);
  void SetData(std::int32_t id, std::int32_t count);

  std::int32_t slotItemId = 0, amount = 0; // nothing reads slotItemId

 private:
  Ref<Label> lb_amount, lb_name;
};

// An item that a stage may drop.
class UI_DropItemInfo : public Component {
 public:
  static void Describe(Kind<UI_DropItemInfo>& kind);

  void Initialize(std::int32_t resourceId);
  void ToggleSlot(bool shown);

 private:
  Ref<Sprite> spt_ItemFrame, spt_ItemImage;
};
