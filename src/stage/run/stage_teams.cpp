#include "player/account/user_info.h"
#include "player/stats/team_statuses.h"
#include "protocol/guild/guild_war.h"
#include "stage/run/single_dungeon_data.h"

namespace {

const std::string& OwnNickname() {
  return UserInfo::instance().Account().NickName;
}

} // namespace

void SingleDungeonData::SetCharacterData(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& sInfo,
                                         const Stats& listCharStatus, const Skills& listSkill) {
  CharacterStatus hero;
  hero.SetInfo(sInfo);
  hero.SelectSkills = CharacterStatus(sInfo).SelectSkills; // or the hero's buttons would be empty
  hero.SetCharacterExpInfo(sInfo.nTotalExp);
  SetCharacterData(hero, listCharStatus, listSkill, false);

  // Update the lobby's record as well, because the result window starts from it. That record has no
  // experience, and its level is outdated if the player repeats a stage.
  CharacterStatus* listed = GetCharacterStatus(hero.ID);
  if (!listed) return;
  listed->Level = hero.Level;
  listed->SetCharacterExpInfo(sInfo.nTotalExp);
}

void SingleDungeonData::SetCharacterData(CharacterStatus& data, const Stats& listCharStatus,
                                         const Skills& listSkill, bool isSetLeaderOption) {
  data.SetCharcterAbilitys(listCharStatus);
  TeamStatuses::Teach(data, listSkill);
  TeamStatuses::instance().InitTeamPlayerStatus({{OwnNickname(), data}}, isSetLeaderOption);
}

void SingleDungeonData::SetCharacterData_Guild(const CSPACKET_Guild_Battle_Member& data) {
  SetCharacterStatus(CharacterStatus(data));
  TeamStatuses::instance().InitTeamPlayerStatus({{OwnNickname(), CharacterStatus(data)}}, false);
}
