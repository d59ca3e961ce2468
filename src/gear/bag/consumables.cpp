// Quick slots, and items that give the hero a buff.
#include "combat/heroes/online_hero.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/renewed_buffs.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/tutorial_kinds.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"

using enum WorldMap_CM_Protocol;
using CharWindow = UI_CharManagement;

namespace {

constexpr double secondsBetweenUses = 0.3;

// Rule for a kind of item that is used automatically. A row of the client commands names the kind.
struct AutoUse {
  std::int32_t command;
  std::optional<std::uint16_t> slot; // quick slot; empty: the item is used for its buff
  std::string_view get_type; // `get_type` that the item must have; empty: any
  bool isFree = true;
};

// Returns an item of that kind that is better than what the hero wears, or null.
SharedItem FindBetter(ItemKind kind) {
  const SharedItems held = GameItem::instance->GetFindItems_Kind(kind, true);
  const auto better = std::ranges::find_if(held, [](const SharedItem& item) {
    return item->equip_item && CommonMethod::CheckAbilityUP(*item->equip_item);
  });
  return better == held.end() ? nullptr : *better;
}

// Returns true if the quick slot is empty. Without a slot, the item is used for its buff, and needs a hero in
// a town or field.
bool IsFree(const std::optional<std::uint16_t>& slot) {
  return slot ? ThisHero().Of<QuickSlots>().ItemIn(*slot) == 0 : OwnOnlineHero() != nullptr;
}

bool Takes(const AutoUse& rule, const TableDataMaterialItem& item) {
  return rule.isFree && CommandNumber(rule.command, 1) == item.type &&
         UserInfo::instance().GetLevel() >= item.limit_lv &&
         !UI_PopupEtcItemInfo::UseItemException(item.consum_statusID) &&
         (rule.get_type.empty() || rule.get_type == item.get_type);
}

} // namespace

void UI_CharManagement::SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID) {
  Request_QuickSlot_Change request(IsTown(GlobalUtil::GetApplicationLoaded_SceneType())
                                       ? LOBBY_CM_HERO_QUICKSLOTCHANGE
                                       : FIELD_CM_HERO_QUICKSLOTCHANGE);
  request.slotID = slot;
  request.itemID = itemID;
  SendRequest(request);
}

bool UI_CharManagement::CheckGroupBuffID(std::int32_t tableID) {
  const auto* item = TableManager::instance->tableMaterialItem.GetData(tableID);
  const auto* buff =
      item ? TableManager::instance->tableDataWorldBuff.GetData(item->consum_statusID) : nullptr;
  if (!buff) return false;
  const auto* hero = OwnOnlineHero();
  return hero && hero->CheckGroupBuffID(buff->reference_id, buff->groupID);
}

void UI_CharManagement::UseBuffItem(std::int32_t tableID, bool isAutoUseConsumeItem) {
  // The player can only use an item by hand now if another popup has replaced the question about the last
  // buff. Stop, because nobody will answer that question.
  if (isAsking && !isAutoUseConsumeItem) autoUse.Stop();
  if (!CheckGroupBuffID(tableID)) return SendInvenCountUsePacket(tableID);
  isAsking = isAutoUseConsumeItem;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_RewardBuff_Overlap_Title"),
       .text = Text("IDS_RewardBuff_Overlap_Desc"),
       .onYes = AnswerTo(*this, [this, tableID] { SendInvenCountUsePacket(tableID); }),
       .otherwise = AnswerTo(*this, [this] { isAsking = false; }),
       .name = "buff"});
}

void UI_CharManagement::SendInvenCountUsePacket(std::int32_t tableID) {
  UI_PopupEtcItemInfo::SendInvenCountUsePacket(tableID);
  isAsking = false;
  const auto* row = MaterialRow(tableID);
  const std::int32_t level = UserInfo::instance().GetLevel();
  if (IsKwEdition() && CanBeRenewed(tableID) && row && level >= row->limit_lv && level <= row->UseLv_Max)
    ThisAccount().Of<RenewedBuffs>().items.insert(tableID);
}

void UI_CharManagement::OnClickConsumeAutoUse() {
  std::array rules{AutoUse{19, 1, "1"}, AutoUse{20, 2, "2"}, AutoUse{21, 3, "3"}, AutoUse{22, 0, ""},
                   AutoUse{23, std::nullopt, ""}};
  for (AutoUse& rule : rules) rule.isFree = IsFree(rule.slot);
  std::vector<QueuedItem> queue;
  for (const SharedItem& item : GameItem::instance->GetFindItem_Category(ItemCategory::CONSUM)) {
    const auto* row = MaterialRow(item->GetTableID());
    for (AutoUse& rule : rules) {
      if (!row || !Takes(rule, *row)) continue;
      queue.push_back({row->id, rule.slot});
      rule.isFree = !rule.slot; // a quick slot is full after one item; buffs have no such limit
    }
  }
  autoUse.Stop();
  if (queue.empty()) return ShowTooltipText("IDS_Inventory_Msg_AutoUseFail");
  autoUse = StartRoutine(AutoUseNextConsumeItem(std::move(queue)));
}

// Waits for the server's answer after each buff. Only then is it known whether the next buff would overlap.
Routine UI_CharManagement::AutoUseNextConsumeItem(std::vector<QueuedItem> queue) {
  isAsking = false;
  for (const QueuedItem& item : queue) {
    if (!item.slot) {
      UseBuffItem(item.id, true);
    } else if (IsFree(item.slot)) {
      SendQuckSlotChange(*item.slot, static_cast<std::uint32_t>(item.id));
    }
    do co_await Seconds(secondsBetweenUses);
    while (isAsking || IsAsked(CM_INVEN_COUNT_USE));
  }
}

void UI_CharManagement::UpdateQuickEquipData() {
  if (!IsInventory) return;
  const bool isCostume = GameItem::IsCostumeCategory(category_tab);
  if (!isCostume) equipPanel->UpdateQuickEquipTab(select_quick_equip);
  equipPanel->UpdateEquipItems(isCostume ? costume_quick_equip : select_quick_equip);
  SendRequest(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
}

bool UI_CharManagement::TutorialItemSetting(QuestTutorial type) {
  using enum QuestTutorial;
  static const std::map<QuestTutorial, std::int32_t> items{{PotionEquip, 54001001},
                                                           {BuffEquip, 54002001},
                                                           {QuestEquip, 55211124},
                                                           {WeaponReinforce, 11001002},
                                                           {WeaponEnchant, 53001001}};
  if (type == WeaponEquip) {
    const SharedItem better = FindBetter(ItemKind::WEAPON);
    findId = better ? better->GetUniqueID() : 0;
    return better != nullptr;
  }
  if (type == Inven) {
    const auto pieces =
        std::views::iota(static_cast<int>(ItemKind::HEAD), static_cast<int>(ItemKind::MAPAE) + 1);
    return std::ranges::any_of(pieces, [](int kind) { return FindBetter(ItemKind{kind}) != nullptr; });
  }
  const auto item = items.find(type);
  if (item == items.end()) return true;
  const SharedItems held = GameItem::instance->GetFindItemsFromTableID(item->second);
  findId = held.empty() ? item->second : held.front()->GetUniqueID();
  return !held.empty();
}
