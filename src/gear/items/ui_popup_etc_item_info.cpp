/*
 * Fills the popup of an item that is not equipment and decides which buttons the player gets.
 * OpenPopup activates the group, and InitPopup has the base class store the item in itemInfo and
 * partType before anything else reads them. ShowDescription then writes the texts and the reward
 * row and sets isEquip, which SetButtons needs, so the two must run in this order. Quest scrolls
 * and item boxes share one panel and one pool of reward slots.
 */
#include "gear/items/ui_popup_etc_item_info.h"

#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/box_contents.h"
#include "gear/items/renewed_buffs.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupEtcItemInfo);

using enum ItemKind;

namespace {

constexpr std::int32_t bookEntry = 10, craftingEntry = 13; // entries of the main menu

// Returns true if the item's button leads to a window or a place. Some materials are only handed over
// somewhere.
bool LeadsSomewhere(const TableDataMaterialItem& material) {
  // One matching field is enough. A material with another reference_id and 0 in all the other
  // fields gets no use button.
  return material.reference_id == teleportTicket || material.Fatory_Type != 0 || material.JopId1 != 0 ||
         material.JopId2 != 0 || material.JopId3 != 0 || material.JopId4 != 0;
}

// Decides whether SetButtons shows the use button. A kind missing from the list can only be sold
// or put into a quick slot.
bool CanBeUsed(const TableDataMaterialItem& item) {
  const ItemKind kind{item.type};
  static constexpr std::array kinds{Q_SCROLL,
                                    Q_SCROLL_PARTY,
                                    MATERIAL,
                                    TICKET_ENTER,
                                    TICKET_WEALTH,
                                    JOURNAL,
                                    REWARD_BUFF,
                                    STELE_RAIDSLATE,
                                    ITEM_BOX,
                                    TICKET_RAIDSLATE,
                                    ENCHANT_SCROLL,
                                    GUILD_POINT_ITEM,
                                    ITEM_RESTORE_TICKET,
                                    TICKET_SELECT_ITEM_A,
                                    TICKET_SELECT_ITEM,
                                    INVEN_EXPEND_TICKET,
                                    TICKET_NAME_TITLE,
                                    SKILL_BOOK_MATERIAL,
                                    STORAGE_EXPAND_TICKET,
                                    STATUS_POTION};
  // MATERIAL is in the list but must also pass LeadsSomewhere. For a kind such as ITEM_BOX the
  // second condition is true at once and the material fields are not looked at.
  return std::ranges::count(kinds, kind) > 0 && (kind != MATERIAL || LeadsSomewhere(item));
}

// Returns the key of the caption, not the text. SetButtons translates it, and ShowContinuedUse may
// replace the caption afterwards.
std::string_view UseCaption(ItemKind kind) {
  switch (kind) {
    case MATERIAL:
    case TICKET_RAIDSLATE:
      return "IDS_Button_MakeItemMove";
    case TICKET_ENTER:
    case STELE_RAIDSLATE:
    case ITEM_RESTORE_TICKET:
      return "IDS_Party_Teleport_Btn";
    case JOURNAL:
      return "IDS_Button_JournalMove";
    default:
      return "IDS_Inventory_Use";
  }
}

// Returns the level from which the entry of the main menu is open.
std::int32_t LevelOf(std::int32_t menuEntry) {
  const auto* row = TableManager::instance->tableDataUIMainCategory.GetData(menuEntry);
  // A missing row gives 0, which sets no limit in LevelNote.
  return row ? row->unlockLevel : 0;
}

// Level limit of the material itself, or 0 if the id has no row in the material table.
std::int32_t LevelFor(std::int32_t tableId) {
  const auto* row = MaterialRow(tableId);
  return row ? row->limit_lv : 0;
}

// An empty text means that the level suffices. With a limit of 30, a player of level 29 gets the
// note naming 30, and a player of level 30 gets the empty text.
std::string LevelNote(std::int32_t level) {
  return UserInfo::instance().GetLevel() >= level ? std::string() : Text("IDS_WhyNot_Level", level);
}

// Returns why the player may not use the item, or an empty text.
std::string WhyNotUse(ItemKind kind, std::int32_t tableId) {
  switch (kind) {
    case MATERIAL:
      // Both limits must be met, so the higher one counts: if the menu entry opens at 20 and the
      // material asks for 35, the note names 35.
      return LevelNote(std::max(LevelOf(craftingEntry), LevelFor(tableId)));
    case JOURNAL:
      return LevelNote(LevelOf(bookEntry));
    case ENCHANT_SCROLL:
      // The scroll needs a target, so the player must be wearing a weapon.
      return UserInfo::instance().GetEquipItem_PartsType(static_cast<std::int32_t>(WEAPON))
                 ? std::string()
                 : Text("IDS_Item_NoWeapon");
    default:
      return {};
  }
}

// Brings experience and money into the same form as item rewards, with the wealth type in place of
// the item id, so that SetQuestRewardItem can treat them alike.
RewardLine Currency(WealthType type, std::int32_t amount) {
  return {static_cast<int>(ProductType::Goods), static_cast<std::int32_t>(type), amount};
}

} // namespace

// Binds fields to widgets by path and handlers to operation names. The compiler can't check these
// strings, so a widget renamed or moved in the layout needs its path changed here too. The base
// class works with buttons, nftItemButton and labelNftItem, which are bound here because their
// paths belong to this popup.
void UI_PopupEtcItemInfo::Describe(Kind<UI_PopupEtcItemInfo>& kind) {
  using Self = UI_PopupEtcItemInfo;
  kind.Extends<UI_PoupItemBase>();
  kind.Widget("Group_EtcItemInfo", &Self::popupGroup);
  kind.Widget("Group_EtcItemInfo/Frame/LB_ItemName", &Self::lbName);
  kind.Widget("Group_EtcItemInfo/Frame/Bg_Head", &Self::bgGrade);
  kind.Widget("Group_EtcItemInfo/Frame/Item_Parent", &Self::itemParent);
  kind.Widget("Group_EtcItemInfo/Frame/LB_ItemDesc", &Self::descLabel);
  kind.Widget("Group_EtcItemInfo/Frame/LB_MakeDesc", &Self::makeDescLabel);
  kind.Widget("Group_EtcItemInfo/Frame/EquipMark", &Self::equipMark);
  kind.Widget("Group_EtcItemInfo/Frame/BottomGroup_Btn", &Self::buttons);
  kind.Widget("Group_EtcItemInfo/Frame/BottomGroup_Btn/Btn_NFT", &Self::nftItemButton);
  kind.Widget("Group_EtcItemInfo/Frame/BottomGroup_Btn/Btn_NFT/Label", &Self::labelNftItem);
  kind.Widget("Group_EtcItemInfo/Frame/BottomGroup_Btn/Btn_Use/Label", &Self::useButtonLabel);
  kind.Widget("Group_EtcItemInfo/Frame/Group_QuestInfo", &Self::questInfoObject);
  kind.Widget("Group_EtcItemInfo/Frame/Group_QuestInfo/Group_Reward", &Self::rewardRow);
  kind.Widget("Group_EtcItemInfo/Frame/Group_QuestInfo/LB_QuestDesc", &Self::questDescLabel);
  kind.Widget("Group_EtcItemInfo/Frame/Group_QuestInfo/Bg_quest_desc_name", &Self::bgQuestDescName);
  kind.Operation("OnClick_UseItem", &Self::OnClick_UseItem);
  kind.Operation("OnClick_Equip", &Self::OnClick_Equip);
  kind.Operation("OnClick_UnEquip", &Self::OnClick_UnEquip);
  kind.Operation("OnClick_Sell", &Self::OnClick_Sell);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PopupEtcItemInfo::OpenPopup(const SharedItem& item) {
  popupGroup->SetActive(true);
  InitPopup(item);
}

void UI_PopupEtcItemInfo::ClosePopup() {
  // Gives up this popup's hold on the item. ShowDescription and SetButtons read itemInfo without a
  // check, so after closing they need a new InitPopup with an item.
  itemInfo = nullptr;
  popupGroup->SetActive(false);
}

void UI_PopupEtcItemInfo::InitPopup(const SharedItem& item) {
  SetInfoData(item);
  // Without an item, SetInfoData has only reset the head. Everything below needs the item.
  if (!item) return;
  // The slot is made on first use and then reused for later items.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  itemSlot->ShowViewOnly(item, ItemSlotSize::Small);
  ShowDescription();
  SetButtons();
}

void UI_PopupEtcItemInfo::ShowDescription() {
  const std::int32_t id = itemInfo->GetTableID();
  // Only a MaterialItem is looked up in the material table. For other products row stays null,
  // which turns off the quick slot mark, the hint and the quest panel.
  const auto* row = itemInfo->GetProductType() == ProductType::MaterialItem ? MaterialRow(id) : nullptr;
  const ItemKind kind = row ? ItemKind{row->type} : partType;
  // The leading :: is needed: a plain IsOpen would find the member function of this class, which
  // takes no page.
  const bool inMarket = ::IsOpen(Page::Market);
  // In the market the item never counts as equipped, even if the hero has the same id in a quick
  // slot.
  isEquip = row && !inMarket && IsForQuickSlots(id) && ThisHero().Of<QuickSlots>().Holds(id);
  SetShown(equipMark, isEquip);
  descLabel->SetText(GameItem::GetItemDesc(id));
  const std::string hint = row ? Text(row->make_local) : "";
  SetShown(makeDescLabel, !hint.empty());
  makeDescLabel->SetText(hint);

  // Both kinds use the panel for their rewards, but only a scroll also shows the heading of the
  // quest description.
  const bool isScroll = row && (kind == Q_SCROLL || kind == Q_SCROLL_PARTY), isBox = row && kind == ITEM_BOX;
  SetShown(questInfoObject, isScroll || isBox);
  SetShown(bgQuestDescName, isScroll);
  // Clear what the previous item left in the panel before filling it, because SetQuestInfo returns
  // early if the quest has no row.
  questDescLabel->SetText("");
  SetQuestRewardItem({});
  if (isScroll) SetQuestInfo(*row);
  if (isBox) SetItemBoxInfo(id);
}

// Expects that ShowDescription has already written the item's own description, which stays if the
// quest is not found.
void UI_PopupEtcItemInfo::SetQuestInfo(const TableDataMaterialItem& scroll) {
  const auto* quest = TableManager::instance->tableDataQuestScroll.GetData(scroll.questID);
  if (!quest) return;
  // Replaces the item's description with the goal of the quest. The progress starts at 0, so a
  // quest that asks for 50 ends in "0/50".
  descLabel->SetText(fmt::format("{} 0/{}", CommonMethod::GetQuestLocalText(quest->localize_description),
                                 CommonMethod::GetCommaText(quest->count_condition)));
  // The longer text is the description of the item that reference_id names, not that of the
  // scroll.
  questDescLabel->SetText(GameItem::GetItemDesc(scroll.reference_id));
  // Experience and gold come first, followed by the item rewards in the order of the table.
  std::vector<RewardLine> rewards{Currency(WealthType::EXP, quest->rewardExp),
                                  Currency(WealthType::Gold, quest->rewardGold)};
  for (const auto& [type, id, count] : quest->Rewards()) rewards.push_back({type, id, count});
  SetQuestRewardItem(rewards);
}

void UI_PopupEtcItemInfo::SetItemBoxInfo(std::int32_t boxId) {
  std::vector<RewardLine> rewards;
  for (const auto* row : ContentsOfBox(boxId)) {
    // Only rows of group 0 are listed. Of rows with the groups 0, 0 and 2, the first two are
    // shown.
    if (row->item_group_id == 0) rewards.push_back({row->product_type, row->item_id, row->item_count});
  }
  SetQuestRewardItem(rewards);
}

// Takes the list by value because it removes entries: a reward without an icon path gets no slot.
// The order of the others is kept.
void UI_PopupEtcItemInfo::SetQuestRewardItem(std::vector<RewardLine> rewards) {
  std::erase_if(rewards, [](const RewardLine& reward) {
    return GameItem::GetIconSpritePath(ProductType{reward.type}, reward.id).empty();
  });
  ShowRewards(rewardSlots, rewards, *rewardRow);
}

// An item for quick slots or with a use gets the small sell button, which leaves room for the
// others. An item with neither gets the big one, unless it is a product of the type Equip, which
// gets no sell button here.
void UI_PopupEtcItemInfo::SetButtons() {
  const std::int32_t id = itemInfo->GetTableID();
  const auto* row = itemInfo->GetProductType() == ProductType::MaterialItem ? MaterialRow(id) : nullptr;
  const bool isQuick = row && IsForQuickSlots(id), isUsable = row && CanBeUsed(*row);
  // Hide everything first: only one of Btn_Equip and Btn_UnEquip is addressed below, so the other
  // would stay from the previous item.
  HideButtons();
  ShowButtons({"Btn_Sell_Small"}, isQuick || isUsable);
  ShowButtons({"Btn_Sell_Big"}, !isQuick && !isUsable && itemInfo->GetProductType() != ProductType::Equip);
  ShowButtons({isEquip ? "Btn_UnEquip" : "Btn_Equip"}, isQuick);
  ShowButtons({"Btn_Use"}, isUsable);
  // The level limit blocks only putting the item into a quick slot, not taking it out.
  AllowButtonUnless("Btn_Equip", LevelNote(LevelFor(id)));
  const bool leadsToMap = id == teleportTicket; // the ticket opens the map, although it counts as a material
  // The ticket skips WhyNotUse, so the level of the crafting entry does not hold it back as it
  // does other materials.
  AllowButtonUnless("Btn_Use", leadsToMap ? std::string() : WhyNotUse(partType, id));
  useButtonLabel->SetText(Text(leadsToMap ? "IDS_Inventory_Use" : UseCaption(partType)));
  // Must follow the line that sets the caption, because it may overwrite it.
  ShowContinuedUse();
  SetNftItem();
}

// In the edition KW, the button switches whether the item's buff is renewed automatically.
void UI_PopupEtcItemInfo::ShowContinuedUse() {
  const std::int32_t id = itemInfo->GetTableID();
  // In other cases the caption that SetButtons has set stays.
  if (!IsKwEdition() || !CanBeRenewed(id)) return;
  useButtonLabel->SetText(Text(IsRenewed(id) ? "IDS_Auto_UseBuffItem_02" : "IDS_Auto_UseBuffItem_01"));
}
