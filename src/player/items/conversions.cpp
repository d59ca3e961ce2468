/*
 * Turns ids and server records into what the game's windows and rules work with. Several results
 * depend on the signed-in player: equipment ids are shifted to the leader's class, items are
 * compared with what the hero wears, and skill books are looked up in the inventory. The rest are
 * plain calculations and table look-ups.
 */
#include "player/items/conversions.h"

#include <charconv>

#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/items/outfit.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/single_dungeon_type.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

std::array<std::uint32_t, 4> CommonMethod::GetCurrentCharEquipInfo(
    const std::array<std::uint32_t, 4>& equipment, const std::array<std::uint32_t, 4>& costumes,
    std::span<const std::uint8_t> costumeShown) {
  std::array<std::uint32_t, 4> seen{};
  // Parts for which `costumeShown` has no entry stay 0. With the flags 1 and 0, the result is the
  // first costume, the second piece of equipment, 0 and 0.
  for (std::size_t i = 0; i < std::min(seen.size(), costumeShown.size()); ++i) {
    seen[i] = costumeShown[i] != 0 ? costumes[i] : equipment[i];
  }
  return seen;
}

std::int32_t CommonMethod::GetItemID(std::int32_t tableId) {
  // Only equipment differs by class. The offset is added to the id as given: for a BOW leader, n
  // becomes n + 20'000. So pass the id without an offset, or it is shifted twice.
  if (GameItem::GetItemType_ProductType(tableId) != ProductType::Equip) return tableId;
  switch (static_cast<E_CHARACTER>(UserInfo::instance().Account().LeaderCharater)) {
    case E_CHARACTER::Macho:
      return tableId + 10'000;
    case E_CHARACTER::BOW:
      return tableId + 20'000;
    case E_CHARACTER::SORCERER:
      return tableId + 30'000;
    default:
      return tableId;
  }
}

const TableDataBaseItem* CommonMethod::EquipmentNamed(std::string_view textKey) {
  constexpr std::string_view prefix = "IDS_Item_";
  if (!textKey.starts_with(prefix)) return nullptr;
  std::int32_t id = 0;
  // Reads the digits after the prefix and ignores what follows them: "IDS_Item_123" gives 123.
  // Without digits the id stays 0.
  std::from_chars(textKey.data() + prefix.size(), textKey.data() + textKey.size(), id);
  // The row is checked for the id in the text, before the class offset is added.
  return EquipmentRow(id) ? EquipmentRow(GetItemID(id)) : nullptr;
}

float CommonMethod::GetItemMainValue(const TableDataBaseItem* item, int level) {
  if (!item) return 0;
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(item->reference_id);
  // A weapon is measured by its lowest damage, other pieces by their main option. The gain is the
  // same for each level: base 100 and gain 5 make 115 at level 3. Without a level-up row, the
  // level adds nothing.
  const bool weapon = item->item_type == 3;
  const int base = weapon ? item->atkDmg_min : item->option_main_value;
  const int gain = !step ? 0 : weapon ? step->atkDmg_min : step->option_main_value;
  return static_cast<float>(base + level * gain);
}

bool CommonMethod::CheckAbilityUP(BaseEquipItem& item) {
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  if (!CanBeWorn(item.ItemID, hero.ID)) return false;
  if (!item.MainAbility) {
    // Stays in the caller's item, so a later call needn't calculate it again. It must be set
    // before the item is copied for the comparison below.
    item.MainAbility = UserInfo::GetItemMainAbility_TableData(item.ItemID, item.ItemLevel);
  }
  if (!item.MainAbility) return false;
  const SharedItem piece = MakeItem(std::make_shared<BaseEquipItem>(item));
  // The item is tried on in an Outfit for the set that the hero has on. An empty result means that
  // it wouldn't be an improvement.
  return !Outfit(hero.EquipNum).PutOnBetter({piece}).empty();
}

VInfo CommonMethod::Converter_RuneInfo(const CSPACKET_RUNEINFO& rune) {
  return {static_cast<std::int32_t>(rune.nID), static_cast<std::int32_t>(rune.nLv)};
}

CSkillV CommonMethod::Converter_SkillInfo(const CSPACKET_SKILLINFO& skill) {
  CSkillV made;
  made.ID = static_cast<std::int32_t>(skill.skillID);
  made.Lv = static_cast<std::int16_t>(skill.skillLevel);
  made.TypeIndex = static_cast<std::int16_t>(skill.sortIndex);
  made.UnlockLv = static_cast<std::int16_t>(skill.unlockLevel);
  for (const auto& rune : skill.listRune) made.Rune.push_back(Converter_RuneInfo(rune));
  made.SecretBookID = static_cast<std::int64_t>(skill.skillBookIdx);
  // Without an inventory, or if the book isn't in it, `BookInfo` isn't filled, but `SecretBookID`
  // still names the book.
  const auto book = GameItem::instance ? GameItem::instance->GetInventoryItem(made.SecretBookID) : nullptr;
  if (book) made.BookInfo = book->skill_book;
  made.UnlockedFormItem = skill.unlockedFormItem == 1;
  return made;
}

int CommonMethod::GetSkillGradeFromSkillID(std::int32_t skillId) {
  // The last two digits count skills in groups of three grades: 01, 02 and 03 give 1, 2 and 3, and
  // 04 starts again at 1. An id that ends in 00 gives 0.
  return (skillId % 100 - 1) % 3 + 1;
}

std::int32_t CommonMethod::GetStageCombatLevel(std::int32_t stageEventId) {
  return TableManager::instance->stageEventBaseData.GetStageEventData(stageEventId).fn_mon_id;
}

std::int32_t CommonMethod::GetItemId_SingleTicket(SingleDungeonType type) {
  switch (type) {
    case SingleDungeonType::STORY:
      return 56001001;
    case SingleDungeonType::TRIALTOWER:
      return 56003001;
    case SingleDungeonType::SEALSTONE:
      return 56004001;
    case SingleDungeonType::HEROCOMBAT:
      return 56005001;
    case SingleDungeonType::DAYDUNGEON:
      return 56002001;
    default:
      // Callers must expect 0, which stands for a kind without a ticket.
      return 0;
  }
}

bool CommonMethod::GetSingleDungeonOpenState(SingleDungeonType type) {
  for (const auto* dungeon : TableManager::instance->tableDataSingleDungeon.GetDatas()) {
    if (dungeon->type != static_cast<std::int32_t>(type)) continue;
    // The first row of the type decides, and later ones aren't looked at. With an `openValue` of
    // 20, level 20 is enough. A type without a row counts as closed.
    return UserInfo::instance().GetLevel() >= dungeon->openValue;
  }
  return false;
}
