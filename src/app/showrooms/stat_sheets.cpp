// A developer's view of the stats that rows give by themselves, before anything of the game adds to them.
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "player/items/item_rows.h"
#include "player/stats/status_info.h"
#include "player/stats/unit_data_type.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

class StatSheets : public Component {
 public:
  static void Describe(Kind<StatSheets>& kind);
  void OnStart() override { OnClickMonster(); }

  void OnClickMonster();
  void OnClickWeapon();
  void OnClickBlow();
  void OnClickExp();

 private:
  void ShowMonster();

  Ref<Label> text;
  StatusInfoData monster;
  std::size_t next = 0;
};

COMPONENT(StatSheets);

void StatSheets::Describe(Kind<StatSheets>& kind) {
  kind.Widget("Text", &StatSheets::text);
  kind.Operation("OnClickMonster", &StatSheets::OnClickMonster);
  kind.Operation("OnClickWeapon", &StatSheets::OnClickWeapon);
  kind.Operation("OnClickBlow", &StatSheets::OnClickBlow);
  kind.Operation("OnClickExp", &StatSheets::OnClickExp);
}

void StatSheets::OnClickMonster() {
  const auto& rows = TableManager::instance->tableMonsterInfo.GetDatas();
  monster = {};
  monster.levelLimit = 100;
  monster.Initialize(rows[next++ % rows.size()]->reference_id, 1,
                     static_cast<std::int32_t>(UnitDataType::MONSTER));
  ShowMonster();
}

void StatSheets::ShowMonster() {
  text->SetText(fmt::format("Monster {}, level {}: health {}, attack {} to {}, defence {}; experience {} of {}",
                            monster.unitId, monster.unitLevel, monster.healthPoint, monster.minAttackDamage,
                            monster.maxAttackDamage, monster.defencePoint, monster.experience,
                            monster.GetNextLevelExp()));
}

void StatSheets::OnClickWeapon() {
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetDataByIndex(0);
  ItemInfoData weapon;
  weapon.Initialize(heroClass->reference_id, 1);
  if (const auto* row = EquipmentRow(weapon.itemIndex)) weapon.UpdateStatusData(*row);
  text->SetText(fmt::format("Weapon {} of class {}: attack {} to {}", weapon.itemIndex,
                            heroClass->reference_id, weapon.minAttackDamage, weapon.maxAttackDamage));
}

void StatSheets::OnClickBlow() {
  const std::int32_t orb = monster.GetOrbIndex();
  text->SetText(fmt::format("Monster {}: a blow of {:.1f}; it drops orb {} of power {}", monster.unitId,
                            monster.GetBaseDamage(), orb, monster.GetOrbMount(orb)));
}

void StatSheets::OnClickExp() {
  monster.AddExp(100);
  ShowMonster();
}
