/*
 * Borrows a name plate from the pool while the component is enabled, and feeds it the hero's
 * health each frame. The hero's death disables the component, which gives the plate back. If the
 * pool has no plate, the tag stays null and the other steps skip it.
 */
#include "stage/guild_war/defender_tag.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "engine/drawing/text_layout.h"
#include "hud/ui_world_map_monster_nick_name.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"

COMPONENT(DefenderTag);

void DefenderTag::OnEnable() {
  const auto hero = Object().Get<PlayerUnitController2>();
  const auto plate = UnitController::FetchForHud(E_PoolObjectType::UI_NICKNAME, hero->targetMark->Position());
  tag = plate ? plate->Get<UI_WorldMapMonsterNickName>() : nullptr;
  if (!tag) return;
  const int level = hero->unitData->statusData->unitLevel;
  // The name is escaped so that characters in it aren't read as markup.
  const std::string name = fmt::format("LV {} {}", level, EscapeMarkup(hero->unitData->unitName()));
  tag->SetTargetPos(hero->targetMark);
  // The colour depends on the level difference: a player of level 50 facing a hero of level 53
  // passes -3.
  tag->SetHeroInfo(GlobalUtil::GetApplyColorName(UserInfo::instance().GetLevel() - level, name));
}

void DefenderTag::OnDisable() {
  // Clearing the tag first keeps the plate from being used or released again once the pool has it.
  const auto plate = std::exchange(tag, {});
  if (plate && PoolManager::instance)
    PoolManager::instance->Release(E_PoolObjectType::UI_NICKNAME, plate->Object());
}

void DefenderTag::OnFrame() {
  const auto hero = Object().Get<PlayerUnitController2>();
  if (tag) tag->RecoveryHP(hero->unitData->hp, hero->unitData->maxHp); // his health may also rise
  if (hero->IsDie) SetEnabled(false);
}
