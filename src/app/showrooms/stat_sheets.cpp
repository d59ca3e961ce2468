// Shows developers the stats that come directly from table rows, without other bonuses, and what single
// sources give a hero.
#include "app/showrooms/training_team.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/attribute_data.h"
#include "player/stats/status_data.h"
#include "player/stats/status_info.h"
#include "player/stats/unit_data_type.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

// A panel on which each button works out one source of stats by itself and writes it to the one
// label, over the previous result. `monster` lives on between clicks: OnClickMonster replaces it,
// OnClickExp changes it, and OnClickBlow and OnClickResistances read it.
class StatSheets : public Component {
 public:
  static void Describe(Kind<StatSheets>& kind);
  // Begins with a monster, so that the buttons that read `monster` have one from the start.
  void OnStart() override { OnClickMonster(); }

  void OnClickMonster();
  void OnClickWeapon();
  void OnClickItem();
  void OnClickGrowth();
  void OnClickBlow();
  void OnClickExp();
  void OnClickResistances();
  void OnClickEnchantLevel();
  void OnClickCostumeWeapon();
  void OnClickPassiveSkills();
  void OnClickWornPieces();
  void OnClickElements();
  void OnClickMonsterBook();
  void OnClickBodyStats();

 private:
  void ShowMonster();
  void Show(std::string_view source, const Status_Player& sheet);

  Ref<Label> text;
  StatusInfoData monster;
  // `next` is shared by the monsters, the items and the growth levels, so a click on one also
  // moves the others on: after the monster in row 0 at the start, the first item shown is that of
  // row 1. Each user takes it modulo its own table's size.
  std::size_t next = 0, nextCostume = 0;
  std::int32_t enchantLevel = 0;
};

COMPONENT(StatSheets);

namespace {

// Returns a hero with all skills of his class.
CharacterStatus Trainee() {
  // The team lasts only for this expression; the record is returned by value and outlives it.
  return TrainingTeam{.heroes = {E_CHARACTER::LONG_SWARD}}.Record(E_CHARACTER::LONG_SWARD);
}

} // namespace

void StatSheets::Describe(Kind<StatSheets>& kind) {
  kind.Widget("Text", &StatSheets::text);
  kind.Operation("OnClickMonster", &StatSheets::OnClickMonster);
  kind.Operation("OnClickWeapon", &StatSheets::OnClickWeapon);
  kind.Operation("OnClickItem", &StatSheets::OnClickItem);
  kind.Operation("OnClickGrowth", &StatSheets::OnClickGrowth);
  kind.Operation("OnClickBlow", &StatSheets::OnClickBlow);
  kind.Operation("OnClickExp", &StatSheets::OnClickExp);
  kind.Operation("OnClickResistances", &StatSheets::OnClickResistances);
  kind.Operation("OnClickEnchantLevel", &StatSheets::OnClickEnchantLevel);
  kind.Operation("OnClickCostumeWeapon", &StatSheets::OnClickCostumeWeapon);
  kind.Operation("OnClickPassiveSkills", &StatSheets::OnClickPassiveSkills);
  kind.Operation("OnClickWornPieces", &StatSheets::OnClickWornPieces);
  kind.Operation("OnClickElements", &StatSheets::OnClickElements);
  kind.Operation("OnClickMonsterBook", &StatSheets::OnClickMonsterBook);
  kind.Operation("OnClickBodyStats", &StatSheets::OnClickBodyStats);
}

void StatSheets::OnClickMonster() {
  const auto& rows = TableManager::instance->tableMonsterInfo.GetDatas();
  // Clears the level and experience that OnClickExp may have given the previous monster. The limit
  // has to be set after this, or it would be cleared as well.
  monster = {};
  monster.levelLimit = 100;
  // The remainder leads back to the first row after the last one; the table must have at least one
  // row.
  monster.Initialize(rows[next++ % rows.size()]->reference_id, 1,
                     static_cast<std::int32_t>(UnitDataType::MONSTER));
  ShowMonster();
}

void StatSheets::ShowMonster() {
  text->SetText(fmt::format(
      "Monster {}, level {}: health {}, attack {} to {}, defence {}; experience {} of {}", monster.unitId,
      monster.unitLevel, monster.healthPoint, monster.minAttackDamage, monster.maxAttackDamage,
      monster.defencePoint, monster.experience, monster.GetNextLevelExp()));
}

void StatSheets::OnClickWeapon() {
  // Takes the first class in the table as the example.
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetDataByIndex(0);
  ItemInfoData weapon;
  weapon.Initialize(heroClass->reference_id, 1);
  // The item's index is known only after Initialize. If the equipment table has no such row, the
  // attack stays as Initialize left it.
  if (const auto* row = EquipmentRow(weapon.itemIndex)) weapon.UpdateStatusData(*row);
  text->SetText(fmt::format("Weapon {} of class {}: attack {} to {}", weapon.itemIndex,
                            heroClass->reference_id, weapon.minAttackDamage, weapon.maxAttackDamage));
}

void StatSheets::OnClickItem() {
  constexpr std::int32_t count = 3;
  const auto& rows = TableManager::instance->tableItemInfo.GetDatas();
  const TableDataItemInfo& item = *rows[next++ % rows.size()];
  // A new sheet for each click, so the figures come from this item alone and not from those shown
  // before.
  StatusInfo sheet;
  sheet.UpdateStatusData(item, count);
  text->SetText(fmt::format("{} of {}: health {}, attack {} to {}, defence {}, speeds {:.2f} and {:.2f}",
                            count, item.reference_code, sheet.healthPoint, sheet.minAttackDamage,
                            sheet.maxAttackDamage, sheet.defencePoint, sheet.attackSpeed, sheet.moveSpeed));
}

void StatSheets::OnClickGrowth() {
  const TableManager& tables = *TableManager::instance;
  const auto& rows = tables.tableDataAblity.GetDatas();
  const TableDataAblity& level = *rows[next++ % rows.size()];
  // Growth and its cost are in separate tables under the same id; a level without a cost row shows
  // costs of 0.
  const auto* cost = tables.tableDataAblityCost.GetData(level.reference_id);
  text->SetText(fmt::format("Level {}: health {} for {}, attack {} for {}", level.level,
                            level.GetAttribute("hp"), cost ? cost->healthPoint : 0,
                            level.GetAttribute("atkDmg"), cost ? cost->attack : 0));
}

void StatSheets::OnClickBlow() {
  // Asked for once and kept, so that the index and the power in the text belong to the same orb.
  const std::int32_t orb = monster.GetOrbIndex();
  text->SetText(fmt::format("Monster {}: a blow of {:.1f}; it drops orb {} of power {}", monster.unitId,
                            monster.GetBaseDamage(), orb, monster.GetOrbMount(orb)));
}

void StatSheets::OnClickExp() {
  // Adds to the monster on show, so repeated clicks add up until OnClickMonster puts a new one in
  // its place.
  monster.AddExp(100);
  ShowMonster();
}

void StatSheets::OnClickResistances() {
  StatusData fighter;
  // Uses the monster's present level, so experience that has raised it since it was chosen counts
  // here. The fighter is a separate object, and `monster` stays unchanged.
  fighter.Activate_Monster(monster.unitId, monster.unitLevel, UnitDataType::MONSTER);
  text->SetText(fmt::format(
      "Monster {} looks around every {} s; it resists poison {}, bleeding {}, frost {}, "
      "slowness {}, stuns {}",
      monster.unitId, fighter.GetAroundCheckTime(), fighter.GetResist_Poison(), fighter.GetResist_Bleed(),
      fighter.GetResist_Freeze(), fighter.GetResist_Slow(), fighter.GetResist_Stun()));
}

void StatSheets::OnClickEnchantLevel() {
  // Raised before it is shown, so the first click shows level 1. The count never goes back while
  // the component lives.
  ++enchantLevel;
  text->SetText(fmt::format("Enchant level {}: step {}, level {} of it", enchantLevel,
                            GameItem::GetItemEnchantType(enchantLevel),
                            GameItem::GetItemEnchantCorrentValue(enchantLevel)));
}

// Puts the next costume weapon into the user's own bag, not into a trial copy, because the
// question about its rarity is put to the bag.
void StatSheets::OnClickCostumeWeapon() {
  std::vector<const TableDataBaseItem*> weapons;
  // Collected again on each click from the same table; `nextCostume` counts places in this shorter
  // list, not rows of the table, which is why it is separate from `next`.
  for (const auto* row : TableManager::instance->tableBaseItemInfo.GetDatas()) {
    if (ItemKind{row->item_type} == ItemKind::COSTUME_WEAPON) weapons.push_back(row);
  }
  const std::int32_t id = weapons.at(nextCostume++ % weapons.size())->reference_id;
  GameItem& bag = *UserInfo::instance().gameItem;
  // Empties the set first, so that the answer below depends on the new weapon and not on what an
  // earlier click left there.
  bag.ClearQuickEquipItemData(costumeSet);
  bag.SetQuickEquipItemData(costumeSet, MakeItem(id));
  text->SetText(fmt::format("Costume weapon {}: {} looks", id,
                            bag.IsEquipEpicCostumeWeapon() ? "the rarest" : "common"));
}

// Prints any source in the same form, so that sources can be compared. The flat attack damage is
// added to both ends of the range: 10 with a range of 5 to 8 shows 15 to 18. The critical chance
// is a fraction, so 0.125 shows as 12.5 %.
void StatSheets::Show(std::string_view source, const Status_Player& sheet) {
  text->SetText(fmt::format("{}: health {}, attack {} to {}, defence {}, critical chance {:.1f} %", source,
                            sheet.GetHealthPoint(), sheet.status.attackDamage + sheet.GetMinAttackDamage(),
                            sheet.status.attackDamage + sheet.GetMaxAttackDamage(), sheet.GetDefencePoint(),
                            sheet.GetCriticalChance() * 100));
}

void StatSheets::OnClickPassiveSkills() {
  constexpr int level = 5; // level 1 has no effect yet
  const CharacterStatus hero = Trainee();
  // The record is const, but its skills are held by pointer, so their levels can still be set.
  // This must come before Activate, which takes the hero as he is then.
  for (const auto& skill : hero.Skills) skill->Lv = level;
  Status_Skill_Passive passives;
  passives.Activate(hero);
  Show("Passive skills", passives);
}

void StatSheets::OnClickWornPieces() {
  constexpr std::int32_t sword = 11014001, armour = 13014001;
  CharacterStatus hero = Trainee();
  // Replaces the whole equipment, so nothing else that the trainee may wear gets into the figures.
  hero.Equip = {MakeItem(sword)->equip_item, MakeItem(armour)->equip_item};
  Status_Item pieces;
  pieces.Activate(hero);
  Show("Sword and armour", pieces);
}

void StatSheets::OnClickElements() {
  const auto sword = MakeItem(11014001)->equip_item;
  sword->Attribute = {3201, 150};
  // GetAttribute() takes no hero, so a trainee won't do here: the sword goes to the user's current
  // character, in place of everything worn so far.
  UserInfo::instance().GetCurrentCharacterStatus().Equip = {sword};
  for (const AttributeData& element : UserInfo::instance().GetAttribute())
    text->SetText(fmt::format("{}: {} points, grade {}, {:.1f} %", element.StatusName, element.Point,
                              element.Grade, element.Rate * 100));
}

void StatSheets::OnClickMonsterBook() {
  CharacterStatus hero = Trainee();
  // Gives 50 points each to health and defence, before the book is worked out from the hero.
  for (const auto stat : {StatusOptionType::HP_VALUE, StatusOptionType::DEF_VALUE})
    hero.SetCharacterMonseterBookStat({static_cast<std::int32_t>(stat), 50});
  Status_MonsterBook book;
  book.Activate(hero);
  Show("Monster book", book);
}

void StatSheets::OnClickBodyStats() {
  constexpr float points = 10;
  Status_Unit_Player body;
  body.Activate(Trainee());
  // Comes after Activate, which gives the body its hero, since the call passes on the body's own
  // ID. Each of the four stats gets the same ten points.
  body.CalculateBodyStat(body.ID, points, points, points, points);
  Show("Ten points in each body stat", body);
}
