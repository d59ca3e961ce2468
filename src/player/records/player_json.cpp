/*
 * Passes the fields of heroes, items, skills and small id-value records to a JsonFields, with one
 * overload of ListFields for each struct. The structs come in by non-const reference, so the same
 * list can serve for filling a struct as well as for reading it. The keys are string literals
 * equal to the member names, so renaming a member leaves the JSON as it was, while changing a
 * literal changes the format.
 */
#include "player/records/player_json.h"

#include "net/web/json_fields.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"
#include "player/stats/character_status.h"

// The second number has the key Value2 here but Extra in the VInfoInt overload, so the JSON of one
// can't stand in for the other.
void ListFields(JsonFields& io, VInfo& info) {
  io("ID", info.ID);
  io("Value", info.Value);
  io("Value2", info.Value2);
}

void ListFields(JsonFields& io, VInfoInt& info) {
  io("ID", info.ID);
  io("Value", info.Value);
  io("Extra", info.Extra);
}

void ListFields(JsonFields& io, IValueInfo& info) {
  io("ID", info.ID);
  io("Value", info.Value);
}

void ListFields(JsonFields& io, StatV& stat) {
  io("ID", stat.ID);
  io("Value", stat.Value);
}

// The SecretBook overload calls this one too, so a key added here also appears in the JSON of
// secret books.
void ListFields(JsonFields& io, BaseItem& item) {
  io("Type", item.Type);
  io("ID", item.ID);
  io("Value", item.Value);
  io("belong", item.belong);
}

void ListFields(JsonFields& io, SecretBook& book) {
  // The cast selects the BaseItem overload. Without it the call would match this very function and
  // recurse without end.
  ListFields(io, static_cast<BaseItem&>(book));
  io("UniqueID", book.UniqueID);
  io("Percent", book.Percent);
  io("LifeTime", book.LifeTime);
}

void ListFields(JsonFields& io, RStatV& option) {
  io("ID", option.ID);
  io("Value", option.Value);
  io("Extra", option.Extra);
}

// Doesn't build on the BaseItem overload, although both list ID, so a change there doesn't reach
// equipment.
void ListFields(JsonFields& io, BaseEquipItem& item) {
  io("ID", item.ID);
  io("ItemID", item.ItemID);
  io("QualityGrade", item.QualityGrade);
  io("ItemLevel", item.ItemLevel);
  io("EquipType", item.EquipType);
  io("ItemExp", item.ItemExp);
  io("MainAbility", item.MainAbility);
  io("Maxdamage", item.Maxdamage);
  io("Abilitys", item.Abilitys);
  io("RandomAbility", item.RandomAbility);
  io("Attribute", item.Attribute);
  io("JobType", item.JobType);
  io("Jewels", item.Jewels);
  io("belong", item.belong);
  io("enchant_level", item.enchant_level);
  io("RemoveLock", item.RemoveLock);
}

void ListFields(JsonFields& io, QuickUseItemInfo& slot) {
  io("ItemID", slot.ItemID);
  io("Type", slot.Type);
  io("QUseType", slot.QUseType);
}

// SecretBookID and BookInfo are listed separately, and nothing here keeps them in step.
void ListFields(JsonFields& io, CSkillV& skill) {
  io("ID", skill.ID);
  io("Lv", skill.Lv);
  io("Rune", skill.Rune);
  io("TypeIndex", skill.TypeIndex);
  io("UnlockLv", skill.UnlockLv);
  io("SecretBookID", skill.SecretBookID);
  io("UnlockedFormItem", skill.UnlockedFormItem);
  io("BookInfo", skill.BookInfo);
}

// Nothing is derived here: totals such as TotalPower and TotalSkillPoint are listed as stored, so
// they have to be up to date before the hero is listed.
void ListFields(JsonFields& io, CharacterStatus& hero) {
  io("guid", hero.guid);
  io("charleader", hero.charleader);
  io("ID", hero.ID);
  io("Level", hero.Level);
  io("JobStep", hero.JobStep);
  io("Exp", hero.Exp);
  io("NextLevelExp", hero.NextLevelExp);
  io("TotalExp", hero.TotalExp);
  io("TotalPower", hero.TotalPower);
  io("StatPoint", hero.StatPoint);
  io("Stats", hero.Stats);
  io("MonsterBookStats", hero.MonsterBookStats);
  io("SetAbilitys", hero.SetAbilitys);
  io("StatusAbility", hero.StatusAbility);
  io("SkillPoint", hero.SkillPoint);
  io("BuySkillPoint", hero.BuySkillPoint);
  io("TotalSkillPoint", hero.TotalSkillPoint);
  io("Skills", hero.Skills);
  io("SelectSkills", hero.SelectSkills);
  io("SlotLock", hero.SlotLock);
  io("EquipNum", hero.EquipNum);
  io("Equip", hero.Equip);
  io("costume", hero.costume);
  io("costumeShow", hero.costumeShow);
  io("QuickUseInfo", hero.QuickUseInfo);
  io("CurrentInvenSize", hero.CurrentInvenSize);
  io("MaxInvenSize", hero.MaxInvenSize);
  io("MaxStorageSize", hero.MaxStorageSize);
  io("MFragment", hero.MFragment);
  io("LastBaseRegion", hero.LastBaseRegion);
  io("LastRegion", hero.LastRegion);
  io("RegionPosX", hero.RegionPosX);
  io("RegionPosZ", hero.RegionPosZ);
  io("MercConsume", hero.MercConsume);
  io("DailyQuestTime", hero.DailyQuestTime);
}
