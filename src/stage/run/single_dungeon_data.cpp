/*
 * Takes in the server's basic info for each mode of single play. Each Init function stores the
 * heroes' states and the remaining entries where its reply has them, and passes the rest to the
 * data class of that mode. The story is kept here: its stages and theme rewards are rebuilt from
 * each reply, together with the sealed memories. GetSingleDungeonType maps the type of a stage to
 * the game mode whose entries it uses.
 */
#include "stage/run/single_dungeon_data.h"

#include "core/helpers/lasting_instance.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/reset_on_sign_in.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "stage/arena/pve_data.h"
#include "stage/modes/sealed_memory_data.h"
#include "stage/run/entry_payment.h"
#include "stage/trials/ui_tower_of_ordeal_data.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "tables/stage_event_type.h"

namespace {

// Returns the first hero whose field equals the key, or null. The pointer leads into the vector,
// so adding a hero can invalidate it.
template <class Key>
CharacterStatus* Find(std::vector<CharacterStatus>& heroes, Key key, Key HeroFields::* field) {
  const auto found = std::ranges::find(heroes, key, field);
  return found != heroes.end() ? &*found : nullptr;
}

// Resets the played stage when the player signs in again. Usually the way back to a town does this, but he
// may have signed out in single play.
const ResetOnSignIn noStage([] {
  PlayedStage::type = E_StageEventType::NONE;
  // If this survived, the next InitStoryInfo could put a record from the previous session into the
  // new list.
  SingleDungeonData::instance().clearStageInfo.reset();
  SingleDungeonData::instance().subCharacter_idx = 0;
  SingleDungeonData::instance().PlayStageDic.clear();
});

} // namespace

SingleDungeonData& SingleDungeonData::instance() {
  return LastingInstance<SingleDungeonData>("SingleDungeonData");
}

void SingleDungeonData::InitStoryInfo(const Receive_Basic_Info_Grow& reply) {
  SetCharacterStatus(reply.sInfo.sCharacterInfo);
  PlayStage = reply.sInfo.nUsableLastStage;
  CurrentStage = reply.sInfo.nCurrentStage;
  // The old list is kept aside until the end, because the record of the last played stage may have
  // to be taken from it.
  const std::vector<StageInfo> before = std::exchange(Stage, {});
  // The last value tells whether the stage has been cleared: a grade of 0 means that it hasn't.
  for (const auto& [id, grade] : reply.listStage) Stage.emplace_back(id, 0, grade, 0, grade != 0);
  ThemeReward.clear();
  for (const auto& theme : reply.listTheme) ThemeReward.push_back({.ID = theme.nThemeID, .Value = 1});
  // Has to come after both lists were emptied, and before the old record is put back, since that
  // record can belong to a sealed memory.
  AddMemories();
  if (clearStageInfo) { // the map still has to show what the last result has changed
    const auto known = std::ranges::find(before, clearStageInfo->ID, &StageInfo::ID);
    // Only the last played stage gets its old record back. If it was not in the old list, the new
    // record stays.
    if (known != before.end()) std::ranges::replace(Stage, known->ID, *known, &StageInfo::ID);
  }
  KeepEntries(SingleDungeonType::STORY, reply.sInfo);
}

// Adds the sealed memories, which the map shows beside the story.
void SingleDungeonData::AddMemories() {
  // Reads what SealedMemoryData holds at this moment, so a later change there shows up only after
  // the next story reply.
  for (const auto& [id, theme] : SealedMemoryData::dic_theme) {
    if (theme->theme_reward) ThemeReward.push_back({.ID = id, .Value = 1});
    for (const auto& stage : theme->lst_stage_result_seal)
      if (stage->enable)
        Stage.emplace_back(stage->stage_id, 0, stage->clear_grade, 0, stage->clear_grade != 0);
  }
}

void SingleDungeonData::InitWeekInfo(const Receive_Basic_Info_Week& reply) {
  KeepEntries(SingleDungeonType::DAYDUNGEON, reply.sInfo);
  // Init has to follow Reset, so that it fills the data from a fresh start.
  WayOfAsceticismData::Reset();
  WayOfAsceticismData::Init(reply);
}

void SingleDungeonData::InitEndlessInfo(const Receive_Basic_Info_Endless& reply) {
  SetCharacterStatus(CharacterStatus(reply.sInfo.sCharacterInfo));
  KeepEntries(SingleDungeonType::TRIALTOWER, reply.sInfo);
  UI_TowerOfOrdealData::SetData(reply);
}

void SingleDungeonData::InitMemoryInfo(const Receive_Basic_Info_Memory& reply) {
  SetCharacterStatus(CharacterStatus(reply.sInfo.sCharacterInfo));
  KeepEntries(SingleDungeonType::SEALSTONE, reply.sInfo);
  SealedMemoryData::Init(reply);
}

void SingleDungeonData::InitCombatInfo(const Receive_Basic_Info_Combat& reply) {
  // This reply updates neither heroes nor entries here; all of it goes to PVE_Data.
  PVE_Data::Init(reply);
}

void SingleDungeonData::SetCharacterStatus(CharacterStatus data) {
  // Replaces the hero with the same ID or adds a new one, so an ID occurs only once in the list.
  if (CharacterStatus* known = GetCharacterStatus(data.ID)) {
    *known = std::move(data);
  } else {
    listMyStatusData.push_back(std::move(data));
  }
}

void SingleDungeonData::SetCharacterStatus(
    std::span<const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO> data) {
  // The story's reply replaces the whole list, while the other modes update a single hero. If the
  // reply names a hero twice, the later record wins.
  ClearMyStatusData();
  for (const auto& hero : data) SetCharacterStatus(CharacterStatus(hero));
}

// Returns null for an unknown hero. Don't keep the pointer across SetCharacterStatus, which can
// move the list's elements.
CharacterStatus* SingleDungeonData::GetCharacterStatus(std::int32_t charType) {
  return Find(listMyStatusData, charType, &HeroFields::ID);
}

// Several types of stage share one game mode, and so its free plays and tickets: a BONUS stage
// counts as STORY, and all types of the four heroes count as SEALSTONE.
SingleDungeonType CommonMethod::GetSingleDungeonType(E_StageEventType stage) {
  switch (stage) {
    case E_StageEventType::THEME:
    case E_StageEventType::STORY:
    case E_StageEventType::BONUS:
      return SingleDungeonType::STORY;
    case E_StageEventType::WARRIOR_THEME:
    case E_StageEventType::MACHO_THEME:
    case E_StageEventType::ARCHER_THEME:
    case E_StageEventType::SORCERER_THEME:
    case E_StageEventType::WARRIOR:
    case E_StageEventType::MACHO:
    case E_StageEventType::ARCHER:
    case E_StageEventType::SORCERER:
      return SingleDungeonType::SEALSTONE;
    case E_StageEventType::ORDEAL:
      return SingleDungeonType::TRIALTOWER;
    case E_StageEventType::PVE:
      return SingleDungeonType::HEROCOMBAT;
    case E_StageEventType::WAYOFASCETICISM:
      return SingleDungeonType::DAYDUNGEON;
    // Types without a mode of single play, such as GUILD, end up here.
    default:
      return SingleDungeonType::NONE;
  }
}
