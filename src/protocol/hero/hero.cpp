/*
 * Registers the messages about heroes in the message table. Notices are added with a receive type
 * alone, exchanges with a request and a reply type and a pair of ids. A type used in both lobby
 * and field is added once with the ids of both.
 */
#include "protocol/hero/hero.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddHeroMessages(MessageTable& table) {
  table.Add<Receive_Hero_Levelup>({LOBBY_SM_HERO_LEVELUP, FIELD_SM_HERO_LEVELUP});
  table.Add<Receive_Hero_ExpLevel_Info>({SM_HERO_EXPLEVEL_INFO});
  table.Add<Receive_Hero_LostExp_Info>({SM_HERO_LOSTEXP_INFO});
  // Costs is passed for this exchange, the nickname change and the job upgrade; the other
  // exchanges here leave it out.
  table.Add<Request_Hero_LostExp_Restore, Receive_Hero_LostExp_Restore>(
      {{CM_HERO_LOSTEXP_RESTORE, SM_HERO_LOSTEXP_RESTORE}}, Costs);
  table.Add<Receive_Hero_HPChange>({SM_HERO_HPCHANGED});
  table.Add<Receive_Hero_SpeedChange>({SM_HERO_SPEEDCHANGED});
  table.Add<Receive_Hero_Wealth_Info>({SM_HERO_WEALTH_INFO});
  table.Add<Receive_Hero_Wealth_Point_Info>({SM_HERO_WEALTH_POINT_INFO});
  table.Add<Receive_HeroNewPoint>({SM_HERO_NEW_POINT});
  table.Add<Receive_Hero_BattlePower_Info>({SM_HERO_BATTLEPOWER_INFO});
  table.Add<Request_Hero_Nickname_Change, Receive_Hero_NickName_Change>(
      {{CM_HERO_NICKNAME_CHANGE, SM_HERO_NICKNAME_CHANGE}}, Costs);
  // A notice of its own, not the reply registered above, although the names differ by one letter.
  table.Add<Receive_Hero_NickName_Changed>({SM_HERO_NICKNAME_CHANGED});
  table.Add<Request_Hero_Option_Switch_Change, Receive_Hero_Option_Switch_Change>(
      {{CM_HERO_OPTION_SWITCH_CHANGE, SM_HERO_OPTION_SWITCH_CHANGE}});
  table.Add<Request_JobUpgrade, Receive_JobUpgrade>({{CM_HERO_JOB_UPGRADE, SM_HERO_JOB_UPGRADE}}, Costs);
  table.Add<Receive_JobUpgradable>({SM_HERO_JOB_UPGRADABLE});
  table.Add<Receive_SeasonReward>({SM_HERO_SEASON_REWARD});
  table.Add<Request_HeroRest, Receive_HeroRest>({{CM_HERO_RESTGAME, SM_HERO_RESTGAME_INFO}});
  table.Add<Receive_Hero_RestGame_Reward>({SM_HERO_RESTGAME_REWARD});
  // A request with no reply type: it is registered under its lobby and field ids alone.
  table.Add<Request_HERO_INVENINFO>({LOBBY_CM_HERO_INVENINFO, FIELD_CM_HERO_INVENINFO});
  table.Add<RequestHeroRedDotInfo, ReceiveHeroRedDotInfo>({{CM_HERO_REDDOT_INFO, SM_HERO_REDDOT_INFO}});
  table.Add<Receive_HeroNewDataExists>({SM_HERO_NEW_DATA_EXISTS});
  table.Add<Receive_HeroNewPostExists>({SM_HERO_NEW_POST_EXISTS});
  // The plain base type is enough because this notice is registered without a type that adds
  // fields.
  table.Add<ReceivePacket>({SM_HERO_NEW_FRIENDREQUEST_EXISTS});
  table.Add<ReceiveHeroRegionTimeLimitInfo>({SM_HERO_REGION_TIMELIMIT_INFO});
  table.Add<ReceiveHeroRegionTimerInfo>({SM_HERO_REGION_TIMER_INFO});
  table.Add<Request_HeroOtherHeroInfo, Receive_HeroOtherHeroInfo>(
      {{CM_HERO_OTHER_HERO_INFO, SM_HERO_OTHER_HERO_INFO}});
  // Two pairs for one exchange: each request id stands beside the reply id of the same place, so
  // the pairs must not be mixed.
  table.Add<Request_Map_Hero_Info, Receive_Map_Hero_Info>(
      {{LOBBY_CM_MAP_HEROINFO, LOBBY_SM_MAP_HEROINFO}, {FIELD_CM_ZONE_HEROINFO, FIELD_SM_ZONE_HEROINFO}});
}
