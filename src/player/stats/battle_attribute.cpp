#include "player/stats/battle_attribute.h"

COMPONENT(BattleAttribute);

void BattleAttribute::Describe(Kind<BattleAttribute>& kind) {
  kind.Field("attackType", &BattleAttribute::attackType);
  kind.Field("hitType", &BattleAttribute::hitType);
  kind.Field("monsterType", &BattleAttribute::monsterType);
  kind.Field("chaseDistance", &BattleAttribute::chaseDistance);
  kind.Field("attackDistance", &BattleAttribute::attackDistance);
  kind.Field("longskillDistance", &BattleAttribute::longskillDistance);
  kind.Field("rotateSpeed", &BattleAttribute::rotateSpeed);
  kind.Field("attackRotation", &BattleAttribute::attackRotation);
  kind.Field("canBackHold", &BattleAttribute::canBackHold);
  kind.Field("projectile", &BattleAttribute::projectile);
  kind.Field("weaponPoint", &BattleAttribute::weaponPoint);
}
