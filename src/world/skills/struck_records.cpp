/*
 * Turns the hit records of skill packets into visible hits on the units of the field. Striker::Hit
 * shows one record and Striker::Volley a whole strike; both go through Show, which finds the unit
 * by its ID, counts the combo and picks the reaction. They differ only in the callback for a
 * monster that stays on its feet. MainHitOf brings an aimed archer skill into the same record
 * form, so its main hit can take the same path.
 */
#include "world/skills/struck_records.h"

#include "hud/ui_combo.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

// Shows a hit. `plainHit` is called for a monster that isn't knocked down.
template <class PlainHit>
bool Show(const Striker& by, const CSPACKET_SKILLSTRUCK& record, PlainHit plainHit) {
  const auto field = WorldMap_FieldManager::instance;
  if (!field) return false;
  const auto player = field->GetPlayerController(record.objectID);
  const auto monster = field->GetMonsterController(record.objectID);
  if (!player && !monster) return false;
  // Comes after the search for the unit, so a record for a unit that has left the field doesn't
  // raise the combo.
  if (by.countsCombo) CountCombo(by.attackerID);

  if (player) {
    player->BaseHit(field->GetTarget(by.attackerID), record.damageType, record.damage,
                    static_cast<int>(record.hp), record.actionType, player->AtOwnHeight(record.newPos),
                    record.lstElementDamage);
  } else if (record.actionType != 0) {
    monster->KnockDownHit(by.source, by.attackerID, record.newPos, record.damageType, record.damage,
                          record.hp, 1, record.actionType, record.lstElementDamage);
  } else {
    plainHit(*monster);
  }
  return true;
}

} // namespace

bool Striker::Hit(const CSPACKET_SKILLSTRUCK& record) const {
  return Show(*this, record, [&](WorldMap_Monster_Controller& monster) {
    monster.Hit(source, attackerID, record.damageType, record.damage, record.hp, 1, record.lstElementDamage,
                true);
  });
}

void Striker::Volley(const Receive_SkillStrike& strike) const {
  for (const CSPACKET_SKILLSTRUCK& record : strike.lst_info) {
    // Compares addresses, not contents, so a later record with equal values isn't taken for the
    // first. This needs the loop variable to be a reference, because a copy would never match.
    const bool isFirst = &record == &strike.lst_info.front();
    Show(*this, record, [&](WorldMap_Monster_Controller& monster) {
      monster.AddHitInfo({record, attackerID, isFirst, isFirst, 1});
      monster.HitEvent();
    });
  }
}

CSPACKET_SKILLSTRUCK MainHitOf(const CSPACKET_ARCHER_SKILL_TARGET& cast) {
  // The values are matched by position, so their order must follow the fields of
  // CSPACKET_SKILLSTRUCK.
  return {cast.targetID, 0, cast.pos, cast.damageType, cast.damage, cast.hp, cast.lstElementDamage};
}
