/*
 * Ties the names of a monster's combat settings to the members that hold them.
 */
#include "player/stats/battle_attribute.h"

COMPONENT(BattleAttribute);

// Each string is the name by which a member is known outside the class, so renaming a member must
// leave its string as it is. A new member needs a line of its own here.
void BattleAttribute::Describe(Kind<BattleAttribute>& kind) {
  kind.Member("attackType", &BattleAttribute::attackType);
  kind.Member("hitType", &BattleAttribute::hitType);
  kind.Member("monsterType", &BattleAttribute::monsterType);
  kind.Member("chaseDistance", &BattleAttribute::chaseDistance);
  kind.Member("attackDistance", &BattleAttribute::attackDistance);
  kind.Member("longskillDistance", &BattleAttribute::longskillDistance);
  kind.Member("rotateSpeed", &BattleAttribute::rotateSpeed);
  kind.Member("attackRotation", &BattleAttribute::attackRotation);
  kind.Member("canBackHold", &BattleAttribute::canBackHold);
  kind.Member("projectile", &BattleAttribute::projectile);
  kind.Member("weaponPoint", &BattleAttribute::weaponPoint);
}
