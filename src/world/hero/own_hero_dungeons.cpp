// The dungeons of the hero's party, and their seal stones.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "protocol/social/party.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_world_map_seal_stone.h"

namespace {

// Needs a region with a condition for opening raids, or neither the timer nor the sound starts.
// The window may be absent; the sound plays all the same.
void StartSealStoneTimer(std::int32_t dungeonID, std::uint32_t remainTime) {
  const std::int32_t region = GlobalUtil::GetApplicationLoaded_Region();
  if (region == -1) return LogMgr::LogWarning(LogEnum::Default, "This scene belongs to no region");
  const auto* condition = TableManager::instance->GetRaidOpenCondition(region);
  if (!condition) return;
  if (const auto window = UI_WorldMap_SealStone::instance) {
    window->dungeonID = dungeonID;
    // The window gets the remaining time together with the full one from the table, so a hero who
    // joins late does not start from the full time.
    window->SetTimer(static_cast<float>(remainTime), condition->openTime);
  }
  SoundManager::Play(SoundDefine::FX::INDUN_SEAL_OPEN);
}

} // namespace

void WorldMap_PC_Controller::Add_DungeonInfo(std::int32_t id) {
  const auto* row = TableManager::instance->tableDataWorldRaidDungeon.GetData(id);
  // An entry that exists is left as it is, so a repeated call does not close an open dungeon. A
  // dungeon without a row in the table gets type 0.
  partyDungeonInfo.try_emplace(id, id, row ? row->dungeon_type : 0, false);
}

const WorldMap_DungeonInfo* WorldMap_PC_Controller::Get_DungeonInfo(std::int32_t id) const {
  const auto found = partyDungeonInfo.find(id);
  return found == partyDungeonInfo.end() ? nullptr : &found->second;
}

// An open dungeon only has its flag set and, with seal stones, its timer started. A closed one is
// rebuilt from the message, including its stones.
void WorldMap_PC_Controller::Set_DungeonInfo(const Receive_Party_IndunInfo& message) {
  const CSPACKET_PARTYINDUNINFO& received = message.partyIndunInfo;
  Add_DungeonInfo(received.indunID);
  // The call above has made sure of the entry, so at() cannot throw.
  WorldMap_DungeonInfo& dungeon = partyDungeonInfo.at(received.indunID);
  if (received.isOpen) {
    dungeon.isOpen = true;
    if (received.indunType == openedBySealStones) StartSealStoneTimer(received.indunID, received.remainTime);
    return;
  }
  // Replaces the whole entry, so no stone from an earlier message remains.
  dungeon = {received.indunID, received.indunType, false};
  if (received.indunType != openedBySealStones) return;
  // The shorter list sets the limit. If the message has 5 conditions and the entry has room for 4
  // stones, the fifth is ignored.
  for (std::size_t stone = 0; stone < std::min(dungeon.Bonginseok.size(), received.lst_condition.size());
       ++stone) {
    const auto& condition = received.lst_condition[stone];
    dungeon.Bonginseok[stone] = {condition.monZenID, static_cast<bool>(condition.terminated)};
    if (condition.terminated && UI_WorldMap_SealStone::instance)
      UI_WorldMap_SealStone::instance->KillSealStone(dungeon.dungeonID, static_cast<int>(stone));
  }
}

void WorldMap_PC_Controller::Reset_DungeonInfo(std::int32_t id) {
  const auto found = partyDungeonInfo.find(id);
  if (found == partyDungeonInfo.end()) return;
  // The type has to be read before Reset clears the entry. The entry itself stays in the map, so
  // Get_DungeonInfo still finds it.
  if (found->second.dungeonType == openedBySealStones && UI_WorldMap_SealStone::instance)
    UI_WorldMap_SealStone::instance->ResetKillSealStone();
  found->second.Reset();
}
