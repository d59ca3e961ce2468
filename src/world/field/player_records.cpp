// The last data that the server sent about each hero in the zone. A hero who comes near again is created from
// it.
#include "player/social/guild_badge.h"
#include "protocol/field/field_objects.h"
#include "protocol/guild/castles.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_nick_name.h"

using PlayerRecords = WorldMap_PlayerManager;

// Uses find rather than operator[], so asking about an unknown hero doesn't create a record. The
// null result lets the update methods below drop a message about a hero who has none.
CSPACKET_HEROINFO* PlayerRecords::RecordOf(std::uint32_t id) {
  const auto found = dic_userData.find(id);
  return found == dic_userData.end() ? nullptr : &found->second;
}

void PlayerRecords::RefreshCastleUserCount() const {
  if (const auto hud = UI_WorldMap::instance; hud && hud->castleOccupationSc)
    hud->castleOccupationSc->UpdateUserCount(static_cast<int>(dic_userData.size()));
}

// Replaces the whole set: heroes who aren't in the new list lose their records. If an id occurs
// twice, the later entry wins. The count is refreshed once, after the loop.
void PlayerRecords::SaveUserData(std::span<const CSPACKET_HEROINFO> heroes) {
  dic_userData.clear();
  for (const CSPACKET_HEROINFO& hero : heroes) dic_userData[hero.object_id] = hero;
  RefreshCastleUserCount();
}

void PlayerRecords::AddUserData(const CSPACKET_HEROINFO& hero) {
  // insert_or_assign returns true for a new id, and then only the count has to change. For a known
  // id it has overwritten the record, and the hero on the field, unless he is the player's own,
  // still has to get the new level and job step.
  if (dic_userData.insert_or_assign(hero.object_id, hero).second) return RefreshCastleUserCount();
  const Player player = GetPlayerController(hero.object_id);
  if (!player || CheckLocalPlayer(hero.object_id)) return;
  player->level = hero.level;
  player->SetJobStep(hero.jobStep);
}

void PlayerRecords::UpdateUserData(const CSPACKET_OBJINFO_HERO& hero) {
  // operator[] adds a default record if the id is new. In a known record only the fields below
  // change, so name, guild and equipment stay as they were.
  CSPACKET_HEROINFO& record = dic_userData[hero.objectID];
  record.hp = hero.hp;
  record.maxHp = hero.maxHp;
  record.state = static_cast<std::uint8_t>(hero.objectState);
  record.pos = hero.pos;
  record.dir = {};
  record.moveSpeed = hero.moveSpeed;
  record.attackSpeed = hero.attackSpeed;
  record.title_id = hero.title_id;
}

void PlayerRecords::ClearUserData(std::uint32_t id) {
  dic_userData.erase(id);
  RefreshCastleUserCount();
}

std::string PlayerRecords::GetPlayerNickName(std::uint32_t id) const {
  const auto found = dic_userData.find(id);
  return found == dic_userData.end() ? "" : found->second.nickName;
}

void PlayerRecords::UpdateUserData_Shape(std::uint32_t id, std::span<const std::uint32_t> equips) {
  CSPACKET_HEROINFO* record = RecordOf(id);
  if (!record) return;
  // take() stops the copy at the end of the record's own list. A shorter message leaves the rest
  // as it was: with 3 ids, only the first 3 entries change.
  std::ranges::copy(equips | std::views::take(record->equip.size()), record->equip.begin());
  record->nCostumeShow = {}; // `equips` already contains the costumes that are shown
}

void PlayerRecords::UpdateUserData_Skill(std::uint32_t id, std::span<const std::uint32_t> skills) {
  CSPACKET_HEROINFO* record = RecordOf(id);
  if (record)
    std::ranges::copy(skills | std::views::take(record->selectSkills.size()), record->selectSkills.begin());
}

void PlayerRecords::UpdateUserData_PKState(std::uint32_t id, std::uint8_t state) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) record->pkState = state;
}

void PlayerRecords::UpdateUserData_PKMode(std::uint32_t id, std::uint8_t mode) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) record->pkMode = mode;
}

void PlayerRecords::UpdateUserdata_PKTime(std::uint32_t id, std::uint32_t time) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) record->pkTime = time;
}

// The record and the hero on the field are updated independently, since either can exist without
// the other.
void PlayerRecords::SetGuild(std::uint32_t id, const GuildBadge& guild) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) {
    record->guildID = guild.id;
    record->guild_name = guild.name;
    record->guild_icon_id = guild.mark;
  }
  if (const Player player = GetPlayerController(id)) player->SetGuild(guild);
}

void PlayerRecords::UpdateUserData_NickName(std::uint32_t id, const std::string& name) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) record->nickName = name;
  const Player player = GetPlayerController(id);
  if (!player) return;
  // exchange stores the new name and returns the old one, whose entry must go before the new one
  // is added. In the reverse order, a hero who keeps his name would lose his entry.
  playerNicks.erase(std::exchange(player->nickName, name));
  playerNicks[name] = id;
  if (player->nickCom) player->nickCom->SetNickName(name);
}

void PlayerRecords::UpdateCastleTitle(const Receive_CastleOccupyWarWinnerInfo& winner) {
  for (auto& [id, record] : dic_userData) {
    // If guild A wins castle 3, records of A get 3, a record of guild B that held 3 gets 0, and
    // one that held 5 keeps it. An empty winner name must not match, or heroes without a guild
    // would get the castle; it only clears the former holders.
    if (!winner.guildName.empty() && record.guild_name == winner.guildName) {
      record.guildOccupyCastleID = winner.castleID;
    } else if (record.guildOccupyCastleID == winner.castleID) {
      record.guildOccupyCastleID = 0;
    }
    if (const Player player = GetPlayerController(id); player && player->nickCom)
      player->nickCom->SetCastleInfo(record.grade_in_guild, record.guildOccupyCastleID);
  }
}
