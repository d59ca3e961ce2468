/*
 * Fills a hero's record from several kinds of server messages, and answers questions about his
 * skills, equipment and costumes. Templates copy the fields that similar messages share, then each
 * constructor or SetInfo adds what only its own message has. Skills and equipment are held by
 * shared pointers: FindSkill and WornOn hand out the hero's own objects, so a change to their
 * result changes the hero. Experience is worked out from the class and level, which must therefore
 * be set first.
 */
#include "player/stats/character_status.h"

#include "engine/base/number.h"
#include "player/account/skill_record.h"
#include "player/items/conversions.h"
#include "player/items/costume_slot.h"
#include "player/items/game_item.h"
#include "protocol/guild/guild_war.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr auto weaponPart = static_cast<std::int32_t>(ItemKind::WEAPON);

// Guards each access to the costume arrays, which have four places. The weapon's part number is
// the last valid slot, so it must stay below 4.
bool IsCostumeSlot(std::int32_t slot) {
  return slot >= 0 && slot <= weaponPart;
}

// Items without equipment data are skipped. The hero gets a copy, because the item may be a
// temporary of the caller.
void Wear(CharacterStatus& hero, const CommonClass::ItemInfo& item) {
  if (item.equip_item) hero.Equip.push_back(std::make_shared<BaseEquipItem>(item.equip_item->Copy()));
}

// The position in the list is the button, and 0 marks a free one: {5, 0, 7} stores 5 under "0" and
// 7 under "2". A free button doesn't erase an earlier entry.
void FillButtons(CharacterStatus& hero, std::span<const std::uint32_t> skills) {
  for (std::size_t button = 0; button < skills.size(); ++button) {
    if (skills[button] != 0) hero.SelectSkills[std::to_string(button)] = skills[button];
  }
}

// Accepts any message type that has these four fields, so the summary and the full form of a team
// hero share it.
template <class Member>
void TakeSummary(CharacterStatus& hero, const Member& member) {
  hero.ID = member.nCharacter;
  hero.Level = member.nCharacterLevel;
  hero.TotalPower = member.nBattlePower;
  hero.JobStep = member.jobStep;
}

void TakeTeamHero(CharacterStatus& hero, const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& member) {
  TakeSummary(hero, member);
  hero.TotalExp = member.nTotalExp;
  // The message holds the complete equipment, so the old pieces must go first, or they would be
  // found before the new ones.
  hero.Equip.clear();
  for (const std::int32_t id : member.nEquip) {
    if (id != 0) Wear(hero, CommonClass::ItemInfo(id));
  }
  hero.costume = member.costume;
  hero.costumeShow = member.nCostumeShow;
}

// Both load messages name these fields alike. The character's GUID isn't copied here, because only
// one of the two overloads of SetInfo takes it.
template <class Load>
void TakeLoad(CharacterStatus& hero, const Load& load) {
  hero.ID = load.heroInfo.character;
  hero.Level = load.heroInfo.level;
  hero.JobStep = load.heroInfo.jobStep;
  hero.costume = load.heroInfo.costume;
  hero.costumeShow = load.heroInfo.nCostumeShow;
  hero.TotalPower = load.detailInfo.nBattlePower;
  hero.EquipNum = load.detailInfo.equipSet;
  hero.MaxInvenSize = load.detailInfo.itemInvenMaxSize;
}

} // namespace

// The base class first copies the pointers, which then still lead to the other hero's objects. The
// loops replace each with a copy, so that levelling a skill or enchanting an item here leaves the
// other hero alone. No pointer in either list may be null. Copy assignment relies on this too.
CharacterStatus::CharacterStatus(const CharacterStatus& other) : HeroFields(other) {
  for (auto& skill : Skills) skill = std::make_shared<CSkillV>(*skill);
  for (auto& item : Equip) item = std::make_shared<BaseEquipItem>(item->Copy());
  MaxStorageSize = 0;
}

CharacterStatus::CharacterStatus(const CSPACKET_Guild_Battle_Member& fighter) {
  ID = fighter.charType;
  Level = fighter.charLevel;
  TotalPower = fighter.battlePower;
  JobStep = fighter.jobStep;
  for (const auto& piece : fighter.m_listEquips) {
    const CommonClass::ItemInfo item(piece);
    // A costume goes into its slot and is shown at once. Other pieces are worn as equipment.
    if (!item.isCostume) {
      Wear(*this, item);
      continue;
    }
    SetCostume(CostumeSlotOf(item), static_cast<std::uint32_t>(item.GetTableID()));
    SetCostumeView(CostumeSlotOf(item), true);
  }
  FillButtons(*this, fighter.m_selectSkill);
  const auto& books = fighter.m_listSkillBook;
  for (const auto& learnt : fighter.m_listSkill) {
    CSkillV& skill =
        *Skills.emplace_back(std::make_shared<CSkillV>(CommonMethod::Converter_SkillInfo(learnt)));
    // Skill and book arrive in separate lists and are matched by the book's index. The book is
    // attached only if the converted skill names a secret book as well.
    const auto book =
        std::ranges::find(books, learnt.skillBookIdx, &CSPACKET_SKILLBOOKITEMINFO::nSkillBookIdx);
    if (skill.SecretBookID > 0 && book != books.end())
      skill.BookInfo = CommonClass::ItemInfo(*book).skill_book;
  }
  SetCharcterAbilitys(fighter.m_listStatus);
}

CharacterStatus::CharacterStatus(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO& summary) {
  TakeSummary(*this, summary);
  FillButtons(*this, summary.nUseSkillD);
}

CharacterStatus::CharacterStatus(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& hero) {
  TakeTeamHero(*this, hero);
  FillButtons(*this, hero.nUseSkillD);
}

void CharacterStatus::SetInfo(const Receive_Lobby_HeroDetailInfo& load) {
  TakeLoad(*this, load);
}

void CharacterStatus::SetInfo(const Receive_HeroDetailInfo& load) {
  TakeLoad(*this, load);
  guid = load.detailInfo.characterGUID;
}

// The enchant level must be set before the lookup, which uses it to find the bonus. Without a
// weapon, a matching row or a main ability, no bonus is added.
void CharacterStatus::SetInfo(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& hero) {
  TakeTeamHero(*this, hero);
  const auto weapon = WornOn(weaponPart);
  if (!weapon) return;
  weapon->enchant_level = hero.nWeaponEnchanLevel;
  const auto gain = TableDataEnchantItemBuilder::GetData(GameItem::GetItemEnchantIndex(weapon->ItemID),
                                                         weapon->enchant_level);
  if (!gain || !weapon->MainAbility) return;
  // An attack bonus of at least 1 takes precedence over the general one: with atkDmg_min 30 the
  // weapon gains 30, and with atkDmg_min 0 and option_main_value 12 it gains 12.
  weapon->MainAbility->Value +=
      static_cast<float>(gain->atkDmg_min >= 1 ? gain->atkDmg_min : gain->option_main_value);
}

// Needs ID and Level to be up to date, since both lookups depend on them.
void CharacterStatus::SetCharacterExpInfo(std::uint64_t totalExp) {
  TotalExp = static_cast<std::int64_t>(totalExp);
  Exp = TableManager::instance->GetCurrentExp(ID, Level, TotalExp);
  NextLevelExp = TableManager::instance->GetNextLevelExp(ID, Level);
}

// Keeps one entry for each stat: 5 and then 3 for the same id give a single entry of 8. Ids of 0
// or less are ignored.
void CharacterStatus::SetCharacterMonseterBookStat(StatV stat) {
  if (stat.ID <= 0) return;
  const auto found = std::ranges::find(MonsterBookStats, stat.ID, &StatV::ID);
  if (found == MonsterBookStats.end()) return MonsterBookStats.push_back(stat);
  found->Value += stat.Value;
}

void CharacterStatus::SetCharcterAbilitys(const std::vector<CSPACKET_STATUS_INFO>& stats) {
  // Stats that the new message leaves out disappear from the map.
  StatusAbility.clear();
  for (const auto& [id, value] : stats) {
    if (id == 0) continue;
    StatusAbility[id] = value;
    const auto stat = static_cast<StatusOptionType>(id);
    if (stat >= StatusOptionType::STR_VALUE && stat <= StatusOptionType::VIT_VALUE)
      Stats.push_back({id, value});
  }
}

// Merges the list into the present skills: those that it doesn't mention remain.
void CharacterStatus::SetCharacterSkillList(const std::vector<CSPACKET_SKILLINFO>& skills) {
  for (const auto& skill : skills) SetCharacterSkillItem(skill);
}

void CharacterStatus::SetCharacterSkillItem(const CSPACKET_SKILLINFO& skill) {
  if (skill.skillID == 0) return;
  auto known = FindSkill(skill.skillID);
  if (!known) {
    known = Skills.emplace_back(std::make_shared<CSkillV>(skill.skillID, 0));
    // Runes are read only when the skill is first added. Each becomes a stat id with a whole
    // value, so 12.9 is stored as 12, and a rune without a table row is left out.
    for (const auto& rune : skill.listRune) {
      const auto* row = TableManager::instance->tableDataBaseRune.GetData(rune.nID, rune.nLv);
      if (row) known->Rune.push_back({row->statusID, Truncate<std::int32_t>(row->statusValue)});
    }
  }
  known->Lv = static_cast<std::int16_t>(skill.skillLevel);
  known->TypeIndex = static_cast<std::int16_t>(skill.sortIndex);
  known->UnlockLv = static_cast<std::int16_t>(skill.unlockLevel);
  // The server counts slots from 1, but buttons start at "0": slot 1 becomes "0". Slot 0 means no
  // button, and leaves an earlier assignment in place.
  if (skill.slotNum != 0) SelectSkills[std::to_string(skill.slotNum - 1)] = known->ID;
}

// Returns the first matching rune's value and doesn't add up several runes with the same stat. 0
// means that there is no such skill or rune.
std::int32_t CharacterStatus::GetCharcterStatusAbility(std::int32_t skillID,
                                                       std::int32_t runeStatusID) const {
  for (const auto& skill : Skills) {
    if (skill->ID != skillID) continue;
    const auto rune = std::ranges::find(skill->Rune, runeStatusID, &VInfo::ID);
    if (rune != skill->Rune.end()) return rune->Value;
  }
  return 0;
}

std::shared_ptr<CSkillV> CharacterStatus::FindSkill(std::int32_t id) const {
  const auto found = std::ranges::find(Skills, id, &CSkillV::ID);
  return found == Skills.end() ? nullptr : *found;
}

// Returns null if nothing is worn on the part, and the first match if several items claim it.
std::shared_ptr<BaseEquipItem> CharacterStatus::WornOn(std::int32_t part) const {
  const auto found = std::ranges::find(Equip, part, &BaseEquipItem::EquipType);
  return found == Equip.end() ? nullptr : *found;
}

// Parts without equipment stay 0. The costumes and their visibility are passed along, so that the
// shared helper can choose for each part.
std::array<std::uint32_t, 4> CharacterStatus::GetCurrentCharEquipInfo() const {
  std::array<std::uint32_t, 4> worn{};
  for (std::int32_t part = 0; part < std::ssize(worn); ++part) {
    if (const auto item = WornOn(part)) worn[part] = item->ItemID;
  }
  return CommonMethod::GetCurrentCharEquipInfo(worn, costume, costumeShow);
}

void CharacterStatus::SetCostume(std::int32_t slot, std::uint32_t id) {
  if (IsCostumeSlot(slot)) costume[slot] = id;
}

void CharacterStatus::SetCostumeView(std::int32_t slot, bool show) {
  if (IsCostumeSlot(slot)) costumeShow[slot] = show;
}

std::uint32_t CharacterStatus::GetCostume(std::int32_t slot) const {
  return IsCostumeSlot(slot) ? costume[slot] : 0;
}

bool CharacterStatus::GetCostumeView(std::int32_t slot) const {
  return IsCostumeSlot(slot) && costumeShow[slot] != 0;
}
