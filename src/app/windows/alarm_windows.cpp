// The windows that each group of alarms opens and closes.
#include <algorithm>

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/hero/ui_popup_level_up_simple.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/hero_popups.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "ui/popups/stage_popups.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/ui_utility.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/npc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

namespace CM = CommonMethod;

namespace {

std::optional<ButtonType> NpcButtonOf(eAlarmGroup group) {
  using enum eAlarmGroup;
  switch (group) {
    case ALARM_NPC_SMITH:
      return ButtonType::Smithy;
    case ALARM_NPC_BOSSINFO:
      return ButtonType::BossInfo;
    case ALARM_NPC_STORAGE:
      return ButtonType::Storage;
    case ALARM_NPC_POTIONSTORE:
      return ButtonType::PotionStore;
    case ALARM_NPC_EQUIPMENTSTORE:
      return ButtonType::EquipmentStore;
    case ALARM_NPC_GOLDSTORE:
      return ButtonType::GoldStore;
    case ALARM_NPC_GUILDSTORE:
      return ButtonType::GuildStore;
    default:
      return {};
  }
}

std::int32_t NpcBehind(ButtonType button) {
  using Npc = NPC_LobbyController;
  const auto npc = button == ButtonType::Smithy     ? Npc::smith
                   : button == ButtonType::BossInfo ? Npc::bossGuide
                                                    : nullptr;
  return npc ? npc->npcID : 0;
}

void MakeRoomInTheCenter() {
  CM::CreateEventClosePopupAreaName();
  const auto quest = UI_WorldQuest_Info::instance;
  const auto scroll = UI_QuestInfo_Scroll::instance;
  if ((quest && quest->IsQuestInfo) || (scroll && scroll->IsQuestInfo))
    UI_ControllInputLimitation::CatchLateTouch();
  if (quest) quest->Close();
  if (scroll) scroll->OnClicked_Close();
}

bool ShowAchievement(const AlarmUnit& alarm) {
  if (TutorialManager::IsRunning() || !MayBeInterrupted()) return false;
  if (UI_WorldMap::instance && UI_WorldMap::instance->GetLoaded_SceneType() != E_SceneType::DUNGEON)
    CM::CreateEventOpenAchievement(alarm._message, alarm.delegateFunc);
  return true;
}

void ShowEpisode(const AlarmUnit& alarm) {
  if (alarm._episode_currentStep == alarm._episode_maxStep)
    SoundManager::Play(SoundDefine::FX::EPISODE_COMPLETE);
  if (!UI_WorldMap::instance) return;
  UI_WorldMap::instance->OpenEpisode(alarm._episode_RefID, alarm._episode_currentStep, alarm._episode_maxStep,
                                     alarm.questInfo);
}

// Adds up what the new levels have given. All values are 0 if the hero has reached no new level.
LevelUpParam SumLevelUpData(std::int32_t leader, int reached, int previous, eAlarmGroup group) {
  if (leader < 1 || reached < 1 || previous >= reached) return {};
  UserInfo& user = UserInfo::instance();
  LevelUpParam sum{.char_id = leader,
                   .after_lv = reached,
                   .totalpower_old = user.OldTotalPower,
                   .totalpower_current = static_cast<float>(user.GetCurrentCharacterStatus().TotalPower)};
  if (group != eAlarmGroup::CENTER_LEVELUP) return sum;
  for (int level = std::max(previous, 0) + 1; level <= reached; ++level) {
    const auto* gain = TableManager::instance->tableStatusInfo.GetData(leader, level);
    if (!gain) break; // the tables have no row above the highest level
    sum.up_ability_str += gain->up_strength;
    sum.up_ability_dex += gain->up_dexterity;
    sum.up_ability_int += gain->up_intelligence;
    sum.up_ability_vit += gain->up_vital;
    sum.point_status += gain->status_point;
    sum.point_skill += gain->skill_point;
  }
  return sum;
}

void ShowLevelUp(const AlarmUnit& alarm) {
  const std::int32_t leader = UserInfo::instance().Account().LeaderCharater;
  CM::CreateEventOpenPopupLevelUpSimple(
      SumLevelUpData(leader, alarm.reachedLevel, alarm.previousLevel, alarm._eGroup), leader,
      AlarmMessageManager::EndPopup_LevelUp);
}

void CloseLevelUp(AlarmUnit& alarm) {
  CM::CreateEventClosePopupLevelUpSimple();
  LogMgr::Log(LogEnum::Default, "close alarm ===== {}",
              static_cast<int>(GlobalUtil::GetApplicationLoaded_SceneType()));
  if (const VoidVoidDelegate callback = std::exchange(alarm.delegateFunc, {})) callback();
}

void ShowOverHunting(bool shown) {
  if (UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->Visible(shown);
}

void ShowRaidInvitation(bool shown) {
  if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->SetVisible_PopUpRaid(shown);
}

// Sets the alarm's new and previous level. Reads them from the field's frame or, if there is none, from the
// hero's data. That data may already contain the new level.
void NoteLevelsOf(AlarmUnit& alarm) {
  const int level = UserInfo::instance().GetCurrentCharacterStatus().Level;
  const bool inStage = !GlobalUtil::GetCheckWorldmap() && alarm.nextLevel_SingleDungeon >= 1;
  const Ref<UI_UserInfo_mmo> frame = UI_UserInfo_mmo::instance;
  // SetLevel also stores the level that was shown before, which GetLevel_Old returns.
  if (frame && !inStage) frame->SetLevel(level);
  alarm.reachedLevel = inStage ? alarm.nextLevel_SingleDungeon : frame ? frame->GetLevel() : level;
  alarm.previousLevel = std::min(frame ? frame->GetLevel_Old() : level, alarm.reachedLevel - 1);
}

bool OpenWindowOf(const AlarmUnit& alarm) {
  using enum eAlarmGroup;
  switch (alarm._eGroup) {
    case ALARM_MISSION:
      return ShowAchievement(alarm);
    case ALARM_UNLOCK:
      SoundManager::Play(SoundDefine::FX::CONTENTS__UNLOCK);
      CM::CreateEventOpenUnLock(alarm._message);
      break;
    case ALARM_OVERHUNT:
      ShowOverHunting(true);
      break;
    case ALARM_FRIEND_INVITE:
      LogMgr::Log(LogEnum::Default, "[DisplayAlarm - 5] eAlarmGroup.ALARM_FRIEND_INVITE");
      break;
    case ALARM_RAID_INVITE:
      ShowRaidInvitation(true);
      break;
    case ALARM_GUEST_LEVELUP:
      CM::CreateEventOpenTitlePopup_OneBtn(
          {.title = Text("IDS_Guest_PopUpTitle"), .text = Text("IDS_Guest_PopUpDesc")});
      break;
    case CENTER_QUESTCOMPLETE:
      MakeRoomInTheCenter();
      CM::CreateEventOpenQuestReward_Simple(alarm._message, alarm.questInfo);
      break;
    case CENTER_EPISODE:
    case CENTER_EPISODE_END:
      ShowEpisode(alarm);
      break;
    case CENTER_LEVELUP:
    case CENTER_LEVELUP_RESTORE:
      MakeRoomInTheCenter();
      ShowLevelUp(alarm);
      break;
    default:
      if (const auto button = NpcButtonOf(alarm._eGroup))
        CM::CreateEventOpenAnyButtons(*button, NpcBehind(*button));
  }
  return true;
}

void CloseWindowOf(AlarmUnit& alarm) {
  using enum eAlarmGroup;
  switch (alarm._eGroup) {
    case NONE:
    case ALARM_ETC3:
      break;
    case ALARM_MISSION:
      CM::CreateEventCloseAchievement();
      break;
    case ALARM_UNLOCK:
      PostCommonEvent(CommonEvent::ClosePopupUnlockPush);
      CM::CreateEventCloseUnLock();
      break;
    case ALARM_OVERHUNT:
      ShowOverHunting(false);
      break;
    case ALARM_RAID_INVITE:
      ShowRaidInvitation(false);
      break;
    case CENTER_QUESTCOMPLETE:
      CM::CreateEventCloseQuestReward_Simple();
      break;
    case CENTER_EPISODE:
    case CENTER_EPISODE_END:
      if (UI_WorldMap::instance) UI_WorldMap::instance->CloseEpisode();
      break;
    case CENTER_LEVELUP:
    case CENTER_LEVELUP_RESTORE:
      CloseLevelUp(alarm);
      break;
    default:
      if (const auto button = NpcButtonOf(alarm._eGroup)) CM::CreateEventCloseAnyButtons(*button);
  }
}

const DefineHook levels(NoteLevels, NoteLevelsOf);
const DefineHook opening(OpenAlarmWindow, OpenWindowOf);
const DefineHook closing(CloseAlarmWindow, CloseWindowOf);

} // namespace

void AlarmMessageManager::EndPopup_LevelUp() {
  CM::CreateEventControllInputLimitation(false, 0.1f);
}
