/*
 * Keeps the equipment in the current hero's record in step with what is put on and taken off, and
 * reads attributes and main stats from the items and tables. The Init methods replace the whole
 * list. Single changes come in through UpdateUserInfoEquipInfo_Equip and
 * UpdateUserInfoEquipInfo_UnEquip, which separate costumes from other equipment. A costume changes
 * the record whatever the set, but other equipment does so only if the set is the one in
 * `EquipNum`.
 */
#include "core/helpers/log_mgr.h"
#include "net/send_request.h"
#include "player/account/power_popups.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/items/costume_slot.h"
#include "player/items/game_item.h"
#include "player/stats/attribute_data.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

template <class List, class Value, class Member>
void EraseFirst(List& list, const Value& value, Member member) {
  const auto found = std::ranges::find(list, value, member);
  // A missing value leaves the list alone, because erasing `end()` is undefined.
  if (found != list.end()) list.erase(found);
}

} // namespace

void UserInfo::InitUnitData_EquipItem(std::vector<Equipment> worn) {
  GetCurrentCharacterStatus().Equip = std::move(worn);
}

void UserInfo::InitCharacter_EquipItem(std::int32_t set, std::vector<Equipment> worn) {
  GetCurrentCharacterStatus().EquipNum = set;
  InitUnitData_EquipItem(std::move(worn));
}

void UserInfo::InitCharacter_EquipItem(std::int32_t set, const std::vector<Item>& items) {
  std::vector<Equipment> worn;
  for (const Item& item : items) {
    // Stores copies, so the record doesn't share its objects with `items`. Items without
    // `equip_item`, and null ones, are left out.
    if (item && item->equip_item) worn.push_back(std::make_shared<BaseEquipItem>(item->equip_item->Copy()));
  }
  InitCharacter_EquipItem(set, std::move(worn));
}

void UserInfo::UpdateUnitData_EquipItem_Equip(Equipment item) {
  if (!item) return;
  auto& worn = GetCurrentCharacterStatus().Equip;
  // The record keeps one item for each `EquipType`: a new one takes the place of the old one of
  // its type, and is appended only if there is none.
  const auto found = std::ranges::find(worn, item->EquipType, &BaseEquipItem::EquipType);
  (found != worn.end() ? *found : worn.emplace_back()) = std::move(item);
}

void UserInfo::UpdateUnitData_EquipItem_UnEquip(std::int64_t uniqueId) {
  EraseFirst(GetCurrentCharacterStatus().Equip, uniqueId, &BaseEquipItem::ID);
}

UserInfo::Equipment UserInfo::GetEquipItem_PartsType(std::int32_t part) const {
  return Character ? Character->WornOn(part) : nullptr;
}

std::vector<AttributeData> UserInfo::GetAttribute() {
  std::vector<AttributeData> all;
  for (const Equipment& item : GetCurrentCharacterStatus().Equip) {
    // An attribute id of 0 or less means that the item has no attribute, so it is skipped without
    // a warning.
    if (!item || item->Attribute.ID <= 0) continue;
    // The item stores the id of a stat. The status table takes it as it is, but the attribute
    // table's own ids are lower by `statOffset`.
    const std::int32_t id = item->Attribute.ID - TableDataAttribute::statOffset;
    const auto* row = TableManager::instance->tableDataAttribute.GetData(id);
    const auto* stat = TableManager::instance->tableDataStatusID.GetData(item->Attribute.ID);
    if (row && stat) {
      all.push_back(AttributeData::Graded(*row, *stat, item->Attribute.Value));
    } else {
      LogMgr::LogWarning(LogEnum::Default, "UserInfo - GetAttribute - {} is null - ID : {} / Value : {}",
                         row ? "TableDataStatusID" : "tableDataAttribute", id, item->Attribute.Value);
    }
  }
  return all;
}

std::optional<StatV> UserInfo::GetItemMainAbility_TableData(std::int32_t itemId, std::int32_t level) {
  const auto* row = TableManager::instance->tableBaseItemInfo.GetData(itemId);
  // The row for level-ups is only checked for existence. The value itself comes from the item's
  // row and the level.
  if (!row || !TableManager::instance->tableDataItemLevelUpInfo.GetData(itemId)) return std::nullopt;
  return StatV{row->option_main_type, CommonMethod::GetItemMainValue(row, level)};
}

void UserInfo::OnEquipChange(const std::vector<Equipment>& rewards, std::int32_t questId) {
  constexpr std::int32_t questWithoutOffer = 11004;
  if (questId == questWithoutOffer) return;
  // Offers only the first reward that is an improvement. If the second and third of three rewards
  // are better, the player is offered the second.
  for (const Equipment& item : rewards) {
    if (item && CommonMethod::CheckAbilityUP(*item))
      return CommonMethod::CreateEventOpenImmediatelyEquipItem(item->ItemID, item);
  }
}

void UserInfo::UpdateUserInfoEquipInfo_Equip(std::int32_t set, const Item& item) {
  if (!item || item->GetUniqueID() == 0) return;
  CharacterStatus& hero = GetCurrentCharacterStatus();
  // Comes before the comparison of sets, because costumes don't belong to a set here. The same
  // order holds in TakeOff, where table id 0 empties the slot.
  if (item->isCostume) return hero.SetCostume(CostumeSlotOf(*item), item->GetTableID());
  if (set == hero.EquipNum) UpdateUnitData_EquipItem_Equip(item->equip_item);
}

void UserInfo::TakeOff(std::int32_t set, const CommonClass::ItemInfo& item) {
  CharacterStatus& hero = GetCurrentCharacterStatus();
  if (item.isCostume) return hero.SetCostume(CostumeSlotOf(item), 0);
  if (set == hero.EquipNum) UpdateUnitData_EquipItem_UnEquip(item.GetUniqueID());
}

void UserInfo::UpdateUserInfoEquipInfo_UnEquip(std::int32_t set, ItemKind part) {
  const Item item = gameItem->GetQuickEquipItemData(set, part);
  if (!item) return;
  TakeOff(set, *item);
  // `Character` can be used without a check, because TakeOff has created the record if it was
  // missing. The request goes out only for a costume whose view is on.
  if (!item->isCostume || !Character->GetCostumeView(CostumeSlotOf(*item))) return;
  Request_Inven_Costume_Setting_Change hide(WorldMap_CM_Protocol::CM_INVEN_COSTUME_SETTING_CHANGE);
  hide.nSlotid = static_cast<std::uint8_t>(CostumeSlotOf(*item));
  SendRequest(hide);
}

// Takes off one particular item by its unique id. Unlike the variant for a part, it sends no
// request about the costume's view.
void UserInfo::UpdateUserInfoEquipInfo_UnEquip(std::int32_t set, std::int64_t uniqueId) {
  if (const Item item = gameItem->GetQuickEquipItemData(set, uniqueId)) TakeOff(set, *item);
}
