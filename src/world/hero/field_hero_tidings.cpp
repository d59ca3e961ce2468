// Other messages about a hero: his beads, his party's dungeons, and what is shown above his head.
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/hero/ui_upgrade_class.h"
#include "protocol/items/inventory.h"
#include "protocol/social/party.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

// Shows the time left for a dungeon that seal stones have opened. The opening condition belongs to
// the loaded region, so without a region or a condition nothing is shown or played.
void StartSealStoneTimer(std::int32_t dungeonID, std::uint32_t remainTime) {
  const std::int32_t region = GlobalUtil::GetApplicationLoaded_Region();
  if (region == -1) return LogMgr::LogWarning(LogEnum::Default, "This scene belongs to no region");
  const auto* condition = TableManager::instance->GetRaidOpenCondition(region);
  if (!condition) return;
  // The window may not exist; the sound is played all the same.
  if (const auto window = UI_WorldMap_SealStone::instance) {
    window->dungeonID = dungeonID;
    // The timer needs both values: the seconds left and the full opening time.
    window->SetTimer(static_cast<float>(remainTime), condition->openTime);
  }
  SoundManager::Play(SoundDefine::FX::INDUN_SEAL_OPEN);
}

} // namespace

int WorldMap_PC_Controller::GetNewBeadType(const Receive_BeadInfo& beads) const {
  for (std::size_t slot = 0; slot < beadInfo.size(); ++slot) {
    // With 2, 4 held and 2, 6 received, this returns 6. A slot that became 0 is no new bead, and 0
    // is returned if no slot qualifies.
    if (beads.Bead[slot] != 0 && beads.Bead[slot] != beadInfo[slot]) return beads.Bead[slot];
  }
  return 0;
}

void WorldMap_PC_Controller::UpdateBeadInfo(const Receive_BeadInfo& beads) {
  // The comparison needs the old slots, so they are replaced only afterwards.
  ShowBead(GetNewBeadType(beads), beads.pos, beads.objectID);
  beadInfo = beads.Bead;
}

void WorldMap_PC_Controller::LastGetBead(int grade, const vector2& pos, std::uint32_t targetObjectID) {
  ShowBead(grade, pos, targetObjectID);
  // With empty slots, every bead that isn't 0 in the next message counts as new.
  beadInfo = {};
}

// Shows the bead now, or when the monster falls if it is still alive.
void WorldMap_PC_Controller::ShowBead(int grade, const vector2& pos, std::uint32_t monsterID) {
  const auto monster = WorldMap_FieldManager::instance->GetMonsterController(monsterID);
  // A monster counts as fallen at 0 hp or in either death state, whichever comes first. An unknown
  // monster also lets the bead drop at once.
  const bool stands = monster && monster->unitData->hp != 0 &&
                      monster->state->curState != E_MonsterState::DIE &&
                      monster->state->curState != E_MonsterState::DIE2;
  if (stands) return monster->que_newBead.push_back(grade);
  DropBead(*this, grade, AtOwnHeight(pos));
}

void WorldMap_PC_Controller::Add_DungeonInfo(std::int32_t id) {
  const auto* row = TableManager::instance->tableDataWorldRaidDungeon.GetData(id);
  // An ID already in the map keeps its entry, including its open flag and stones. A missing table
  // row gives type 0.
  partyDungeonInfo.try_emplace(id, id, row ? row->dungeon_type : 0, false);
}

// Returns null for an ID that was never added, so callers must check.
const WorldMap_DungeonInfo* WorldMap_PC_Controller::Get_DungeonInfo(std::int32_t id) const {
  const auto found = partyDungeonInfo.find(id);
  return found == partyDungeonInfo.end() ? nullptr : &found->second;
}

// Takes in the server's news of a party dungeon. An open dungeon only gets its flag and, for seal
// stones, a timer; a closed one is rebuilt from the message.
void WorldMap_PC_Controller::Set_DungeonInfo(const Receive_Party_IndunInfo& message) {
  const CSPACKET_PARTYINDUNINFO& received = message.partyIndunInfo;
  // Guarantees an entry, so that at() on the next line can't throw.
  Add_DungeonInfo(received.indunID);
  WorldMap_DungeonInfo& dungeon = partyDungeonInfo.at(received.indunID);
  if (received.isOpen) {
    // The stones already recorded stay as they are, because an open dungeon's conditions aren't
    // read.
    dungeon.isOpen = true;
    if (received.indunType == openedBySealStones) StartSealStoneTimer(received.indunID, received.remainTime);
    return;
  }
  // Replacing the whole entry drops stones from an earlier message before the new ones are filled
  // in.
  dungeon = {received.indunID, received.indunType, false};
  if (received.indunType != openedBySealStones) return;
  // The shorter list sets the limit. With 4 places and 3 conditions, the last place keeps its
  // initial value; with 5 conditions, the fifth is ignored.
  for (std::size_t stone = 0; stone < std::min(dungeon.Bonginseok.size(), received.lst_condition.size());
       ++stone) {
    const auto& condition = received.lst_condition[stone];
    dungeon.Bonginseok[stone] = {condition.monZenID, static_cast<bool>(condition.terminated)};
    // The window knows a stone by its index in the list, not by its monZenID.
    if (condition.terminated && UI_WorldMap_SealStone::instance)
      UI_WorldMap_SealStone::instance->KillSealStone(dungeon.dungeonID, static_cast<int>(stone));
  }
}

void WorldMap_PC_Controller::Reset_DungeonInfo(std::int32_t id) {
  const auto found = partyDungeonInfo.find(id);
  if (found == partyDungeonInfo.end()) return;
  if (found->second.dungeonType == openedBySealStones && UI_WorldMap_SealStone::instance)
    UI_WorldMap_SealStone::instance->ResetKillSealStone();
  // The entry is reset but not erased, so Get_DungeonInfo still finds it afterwards.
  found->second.Reset();
}

void WorldMap_PC_Controller::SetSpeechBubble(const ChatMessage& message) {
  ShowSpeechBubble(speech_bubbleKey, Object(), ui_nickName, message);
}

void WorldMap_PC_Controller::LevelUp() {
  ShowLevelUpOn(Object());
}
