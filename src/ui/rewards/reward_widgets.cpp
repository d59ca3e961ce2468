/*
 * Fills four small reward displays: a card, a clickable icon, a currency slot and a drop slot. The
 * card looks its widgets up in Initialize, which has to run before SetItemInfo, while the currency
 * slot searches for its sprites on every SetData. Currency and drop slots look up their pictures
 * by id, whereas the card takes finished paths.
 */
#include "ui/rewards/reward_widgets.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/ngui_container.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SelectReward);
COMPONENT(UI_Simple_RewardItem);
COMPONENT(UI_WealthItemSlot);
COMPONENT(UI_DropItemInfo);

void UI_SelectReward::Describe(Kind<UI_SelectReward>& kind) {
  kind.Member("checkTweenScale", &UI_SelectReward::checkTweenScale);
}

void UI_SelectReward::Initialize() {
  NGUIContainer widgets(Object());
  itemIcon = widgets.GetNGUI<Sprite>("Icon");
  itemBg = widgets.GetNGUI<Sprite>("ItemBG");
  nameLabel = widgets.GetNGUI<Label>("ItemName");
  explanationLabel = widgets.GetNGUI<Label>("ItemExplain");
}

void UI_SelectReward::SetItemInfo(std::string_view iconName, std::string_view itemName,
                                  std::string_view itemExplain) {
  CommonMethod::SetSprite(itemIcon, iconName);
  // A card may lack the name or the explanation, so each label is optional.
  if (nameLabel) nameLabel->SetText(itemName);
  if (explanationLabel) explanationLabel->SetText(itemExplain);
}

void UI_SelectReward::SetItemInfo(std::string_view iconName, std::string_view itemName,
                                  std::string_view itemExplain, std::string_view bgPath) {
  // The shorter overload leaves the background alone, so a reused card keeps its last one unless
  // this overload is called.
  SetItemInfo(iconName, itemName, itemExplain);
  CommonMethod::SetSprite(itemBg, bgPath);
}

void UI_Simple_RewardItem::Describe(Kind<UI_Simple_RewardItem>& kind) {
  kind.Member("itemid", &UI_Simple_RewardItem::itemid);
  kind.Operation("OnClickItem", &UI_Simple_RewardItem::OnClickItem);
}

void UI_Simple_RewardItem::OnClickItem() {
  DescribeItem(itemid, Object());
}

void UI_WealthItemSlot::Describe(Kind<UI_WealthItemSlot>& kind) {
  kind.Member("lb_amount", &UI_WealthItemSlot::lb_amount);
  kind.Member("lb_name", &UI_WealthItemSlot::lb_name);
}

void UI_WealthItemSlot::InitWealthItemSlot(std::int32_t typeId, std::int32_t count) {
  // SetData doesn't touch these two fields, so a direct call to it changes the display but not the
  // stored amount.
  slotItemId = typeId;
  amount = count;
  SetData(typeId, count);
}

void UI_WealthItemSlot::SetData(std::int32_t id, std::int32_t count) {
  using Property = GameItem::Item::IconProperty;
  const auto look = [id](Property property) {
    return GameItem::GetItemIconPath(ProductType::Goods, id, property, GameItem::Item::IconSize::Big);
  };
  CommonMethod::SetSprite(FindWidget<Sprite>(Object(), "Icon"), look(Property::Icon));
  CommonMethod::SetSprite(FindWidget<Sprite>(Object(), "Bg_Grade"), look(Property::Background));
  // GetItemIconPath returns more than paths: asked for ItemName, it gives the text for the name
  // label.
  if (lb_name) lb_name->SetText(look(Property::ItemName));
  if (lb_amount) lb_amount->SetText(std::to_string(count));
}

void UI_DropItemInfo::Describe(Kind<UI_DropItemInfo>& kind) {
  kind.Member("spt_ItemFrame", &UI_DropItemInfo::spt_ItemFrame);
  kind.Member("spt_ItemImage", &UI_DropItemInfo::spt_ItemImage);
}

void UI_DropItemInfo::Initialize(std::int32_t resourceId) {
  const auto* row = TableManager::instance->tableResources.GetData(resourceId);
  // An id without a row hides both sprites, so the last item's picture doesn't stay visible.
  ToggleSlot(row != nullptr);
  if (row) spt_ItemImage->SetName(row->spriteName);
}

void UI_DropItemInfo::ToggleSlot(bool shown) {
  SetShown(spt_ItemFrame, shown);
  SetShown(spt_ItemImage, shown);
}
