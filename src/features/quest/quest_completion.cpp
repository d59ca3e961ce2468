// The end of a quest: its reward, its banners, and what follows.
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/new_levels.h"
#include "features/quest/next_scroll.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/epilogue_manager.h"
#include "gear/items/quest_gate.h"
#include "net/ask_once.h"
#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "player/reset_on_sign_in.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/shortcuts.h"
#include "world/hero/errands.h"

using Guide = QuestGuideManager;
using enum eDialogType;
using enum WorldMap_CM_Protocol;

namespace {

// The first two delays add up to 0.7 seconds from the server's answer to the banners.
// secondsForList is how long CompleteProcess then waits before it checks whether a new quest list
// is still missing.
constexpr double QUESTCOMPLETE_FX_DELAY = 0.3, QUESTCOMPLETE_UI_DELAY = 0.4, secondsForList = 5;

// A total of 0 is skipped, and the amount stored before stays.
void KeepTotal(WealthType type, std::int64_t total) {
  if (total != 0) UserInfo::instance().SetGoods(type, total);
}

// Returns true until the player has done the quest that teaches him to put on his first weapon. Until then,
// equipment from quests isn't put on automatically.
bool TeachesToWear(const Guide& guide) {
  constexpr std::int32_t firstWeaponCommand = 32;
  using eQuestIdTutorial::WEAPON_LEVEL_UP;
  const Guide::Node lesson = guide.FindQuest_ID(WEAPON_LEVEL_UP);
  // The rule holds only while the client command names this same quest and its second number isn't
  // 1. A quest that isn't found, or whose reward has been taken, teaches nothing any more.
  return CommandNumber(firstWeaponCommand) == WEAPON_LEVEL_UP && CommandNumber(firstWeaponCommand, 1) != 1 &&
         lesson && !lesson->_qinfo->Reward;
}

// The inventory has to take the items first, because that call fills the list from which the
// equipment is read.
void TakePieces(const Guide& guide, const Receive_Quest_Complete& msg) {
  if (msg.lst_BaseItemInfo.empty() || !GameItem::instance) return;
  SharedItems items;
  GameItem::instance->AddInventoryItemData(msg.lst_BaseItemInfo, &items);
  std::vector<UserInfo::Equipment> pieces;
  for (const auto& item : items) pieces.push_back(item->equip_item);
  if (!TeachesToWear(guide)) UserInfo::OnEquipChange(pieces, static_cast<std::int32_t>(msg.CompleteQuestID));
}

// Picks the base reward by the quest's rank: with rewards {10, 20, 30, 40}, the rank with value 2
// gives 30, and MAX or above gives 0. Without a row for the over type, that base is the result for
// the summary and the step alike. The caller must make sure that QuestMMO isn't null. Gold and
// experience share this code through the pointer to their rates.
int RewardOf(const QuestInfo& quest, bool isSummary, const std::array<std::int32_t, 4>& rewards,
             TableDataQuestOverType::Rates (TableDataQuestOverType::*rates)() const) {
  const int reward = quest.eRank < eQuestRank::MAX ? rewards[static_cast<std::size_t>(quest.eRank)] : 0;
  const auto* over = TableManager::instance->tableDataQuestOverType.GetData(quest.QuestMMO->OverRefID);
  const int step = static_cast<int>(quest.eCompleteStep);
  if (!over) return reward;
  return isSummary ? over->Total(reward, (over->*rates)(), {step, quest.bFullCount})
                   : over->StepBonus(reward, (over->*rates)(), step);
}

// The guide outlives a sign-in, so its scrolls must be forgotten, or those of the former player
// would carry over.
const ResetOnSignIn noScrolls([] {
  if (QuestGuideManager::instance) QuestGuideManager::instance->ForgetScroll();
});

} // namespace

void Guide::Received_QuestComplete(const Receive_Quest_Complete& msg) {
  const auto id = static_cast<std::int32_t>(msg.CompleteQuestID);
  const auto level = static_cast<int>(msg.m_nCurrentLevel);
  // Only a quest that ends at an NPC begins the pause in which LessonsDue lets most lessons start.
  if (const Node node = FindQuest_ID(id); node && node->_qinfo->QuestMMO->npc_end_id != 0)
    ThisHero().Of<LessonPace>().BeginPause();
  KeepTotal(WealthType::Gold, msg.Gold);
  KeepTotal(WealthType::Crystal, msg.Crystal);
  StoreExperience(level, static_cast<std::int64_t>(msg.m_nLevelExp));
  localPlayer_Level = std::max(localPlayer_Level, level); // the next quest list may need the new level
  if (UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->Visible(false);
  TakePieces(*this, msg);
  if (IsQuest_MMO(id) || IsQuest_Scroll(id)) {
    const Node node = FindQuest_ID(id);
    const bool wasLesson = node && IsLesson(node->_qinfo->QuestMMO);
    // A lesson counts as a main quest for the errands, whatever its own repeat type is.
    ThisHero().Of<Errands>().GoOn(wasLesson ? QuestRepeatType::MISSION_MAIN : GetQuest_RepeatType(id));
    // AutoUseScorll goes on only with ids from this set, so the id must be noted before the next
    // scroll can be used.
    if (IsQuest_Scroll(id)) doneScrolls.insert(id);
    CompleteScrollQuest(id);
    // Until then, TakeLevel only stores a new level. As this is a point in time and not a flag,
    // the wait also ends if CompleteProcess stops early.
    levelWaitsUntil = RealTime() + QUESTCOMPLETE_FX_DELAY + QUESTCOMPLETE_UI_DELAY;
    StartRoutine(CompleteProcess(id, level, msg.levelUp));
  }
  CommonMethod::ShowEpilogue(IsShowEpilogue(id));
}

// Runs beside the game: the slot's effect, the request for a new list, the banners, and at last a
// check that the list has come.
Routine Guide::CompleteProcess(std::int32_t questID, int level, bool isLevelUp) {
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->Complete_SlotFX(questID);
  co_await Seconds(QUESTCOMPLETE_FX_DELAY);
  Request_QuestInfo();
  // In other scenes the list has been requested by now, but no banners follow.
  if (!IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType())) co_return;
  co_await Seconds(QUESTCOMPLETE_UI_DELAY);
  // The hero may have reached another level meanwhile.
  level = std::max(level, UserInfo::instance().GetLevel());
  // LocalPlayer_LevelUp shows the episode and the unlock messages itself, so the other branch
  // makes up for just these two.
  if (isLevelUp) {
    CommonMethod::LocalPlayer_LevelUp(level, questID);
  } else {
    Call_Display_Episode(questID);
    Call_UnlockMessage(questID, level);
  }
  // Must come before TakeLevel, which would otherwise return early. TakeLevel then shows the
  // unlock messages for quest 0, so those of this quest don't appear twice.
  levelWaitsUntil = 0;
  TakeLevel();
  // The new quest list lets the player tap quests again. Request it again if it was lost.
  co_await Seconds(secondsForList);
  // While the completion is still being asked for, the flag stays set. Otherwise it is cleared
  // here, and the list is requested only if the flag was still set.
  if (!IsAsked(CM_QUEST_COMPLETE) && std::exchange(isAwaitingServer, false)) Request_QuestInfo();
}

// The id is erased first, so one finished scroll leads to one attempt at most, even if a later
// check ends it. This order also matters because LockedByQuest shows a tooltip, which mustn't
// appear for other quests.
void Guide::AutoUseScorll(std::int32_t done) {
  if (doneScrolls.erase(done) == 0 || LockedByQuest(TeachingQuest::Scrolls)) return;
  if (!GameOption::instance || !GameOption::instance->isAutoQuestScroll || !GameItem::instance) return;
  // Looks for another scroll of the same quest. Without one, or outside towns and fields, the
  // chain ends here.
  const auto scroll = GameItem::instance->GetInventoryItem_QuestID(done);
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!scroll || !(IsTown(scene) || scene == E_SceneType::FIELD)) return;
  Request_NextScroll request(scene == E_SceneType::FIELD ? FIELD_CM_ITEM_USE : LOBBY_CM_ITEM_USE);
  request.itemID = static_cast<std::uint32_t>(scroll->GetTableID());
  request.Count = 1;
  if (AskOnce(request, NoCallbacks())) SoundManager::Play(SoundDefine::FX::STAGE_START);
}

// Unlike Received_QuestComplete, this shows the banner and requests the list at once, without the
// delays.
void Guide::Reward_Quest(std::int32_t questID) {
  if (IsQuest_Scroll(questID)) doneScrolls.insert(questID);
  Call_Display_Episode(questID);
  Request_QuestInfo();
}

// Shows the banner of the episode that the quest continues, or else a banner that the quest is done.
void Guide::Call_Display_Episode(std::int32_t completeQuestID) {
  using enum eAlarmGroup;
  const Place* place = PlaceOf(completeQuestID);
  if (!place) return;
  const QuestNodeInfo& node = *place->node;
  AlarmMessageManager& alarms = AlarmMessageManager::instance();
  // An EpisodeActionID below 1 means that the quest belongs to no episode, so its own title is
  // shown.
  if (node.EpisodeActionID < 1) {
    alarms.Start_Alarm(CENTER_QUESTCOMPLETE, ONLY_TIME,
                       fmt::format("[{}] {}", TitleOf(*node._qinfo), Text("IDS_QuestInfo_Npc_Name")),
                       node._qinfo);
    return CompleteScrollQuest(completeQuestID);
  }
  const EpisodeInfo* episode = Find_EpisodeID(node.EpisodeActionID);
  if (!episode) return;
  // Step 3 of 5 shows CENTER_EPISODE, and step 5 of 5 shows CENTER_EPISODE_END.
  const auto& [step, last] = std::tie(episode->_tableEpisode->current_step, episode->_tableEpisode->max_step);
  alarms.Start_Alarm(step == last ? CENTER_EPISODE_END : CENTER_EPISODE, ONCE_PLAY, node.EpisodeActionID,
                     step, last, node._qinfo);
}

// Returns an index and not a yes or no. It is 0 for a quest without a row.
std::int32_t Guide::IsShowEpilogue(std::int32_t questID) {
  const auto* row = TableManager::instance->tableDataQuestMMO.GetData(questID);
  return row ? row->show_epilogue_index : 0;
}

// With bSummary, this is the total for the steps reached, otherwise the bonus of the current step.
// The check for null is needed because RewardOf reads QuestMMO.
std::int32_t Guide::GetOverType_Gold(const QuestInfo& questInfo, bool bSummary) {
  return questInfo.QuestMMO ? RewardOf(questInfo, bSummary, questInfo.QuestMMO->gradeRewardGold,
                                       &TableDataQuestOverType::GoldRates)
                            : 0;
}

std::int32_t Guide::GetOverType_Exp(const QuestInfo& questInfo, bool bSummary) {
  return questInfo.QuestMMO ? RewardOf(questInfo, bSummary, questInfo.QuestMMO->gradeRewardExp,
                                       &TableDataQuestOverType::ExpRates)
                            : 0;
}
