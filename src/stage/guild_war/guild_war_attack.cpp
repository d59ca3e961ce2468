/*
 * Prepares and loads the battle from the server's answer, and recognizes the defending hero in it.
 * The enemy data, stage, monsters and character are set up first, and the scene is loaded last,
 * because its scripts read them.
 */
#include "stage/guild_war/guild_war_attack.h"

#include "combat/units/unit_data.h"
#include "player/account/user_info.h"
#include "player/records/guild_war_records.h"
#include "player/stats/team_statuses.h"
#include "protocol/guild/guild_war.h"
#include "protocol/guild/guild_war_records.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/stage_event_info.h"
#include "tables/stage_event_type.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"

void EnterGuildWarBattle(const Receive_Guild_War_Battle_Start& start) {
  const auto enemy =
      std::make_shared<RES_GUILDWAR_ENEMY_ATTACK_START>(RES_GuildWarBattleStartDataContainer(start));
  // This comes before anything is stored, so a refused defence leaves the earlier state untouched.
  if (!enemy->init_success) return CommonMethod::CreateEventOpenPopup_OneBtn({.text = enemy->debug_log});
  // The stage's events look up the defending hero's slot in this object.
  UserInfo::instance().attack_guild_war_enemy = enemy;

  TableManager& tables = *TableManager::instance;
  // The first stage of this type is used, so the table must contain at least one.
  const StageEventInfo& stage = *tables.stageEventBaseData.GetTypeList(E_StageEventType::GUILD).at(0);
  Main::SetStageInfo(stage);
  tables.LoadStageMonster(*enemy);
  // The attacker fights alone, even if he had a partner in his last stage.
  TeamStatuses::instance().ClearTeamStatus();
  SingleDungeonData::instance().SetCharacterData_Guild(start.m_myInfo);
  CommonMethod::LoadLevel(stage.sceneName, true);
}

bool IsDefendingHero(const UnitData& unit) {
  // The name alone wouldn't do, since a monster could bear it too.
  return unit.IsHero() && unit.unitName() == UI_GuildWarData::GetClickedMember().nick_name;
}
