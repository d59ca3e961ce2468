// The player's progress, as the server sent it last, and the quests that he can follow now.
#include <unordered_set>

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records/quest_records.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/questions.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

using Guide = QuestGuideManager;

namespace {

bool IsCounted(QuestTitleType type) {
  using enum QuestTitleType;
  return type == BATTLE || type == MONSTER || type == ITEM;
}

int TurnOf(const QuestChain& chain) {
  switch (RepeatTypeOf(*chain.front()->_qinfo)) {
    case QuestRepeatType::MISSION_MAIN:
      return 1;
    case QuestRepeatType::EVENT:
      return 2;
    case QuestRepeatType::CLASS_CHANGE:
      return 3;
    case QuestRepeatType::MISSION_SUB:
      return 4;
    case QuestRepeatType::CASTLE:
      return 6;
    case QuestRepeatType::SCROLL_SINGLE:
      return 7;
    case QuestRepeatType::SCROLL_PARTY:
      return 8;
    default:
      return 0;
  }
}

std::int32_t LevelOf(const QuestInfo& quest) {
  return OfRow(quest, [](const auto& row) { return row.quest_level; });
}

// Returns the first quest of the chain that hasn't been rewarded, or null.
Guide::Quest FirstOpen(const QuestChain& chain) {
  const auto open = std::ranges::find_if(chain, [](const auto& node) { return !node->_qinfo->Reward; });
  return open == chain.end() ? nullptr : (*open)->_qinfo;
}

// Shows the quest's new count, but not over a window, because the line would cover its buttons.
void Announce(const QuestInfo& quest, int count) {
  if (IsAnythingOpen()) return;
  const std::string goal =
      CommonMethod::GetQuestLocalText(OfRow(quest, [](const auto& row) { return row.localize_description; }));
  CommonMethod::CreateEventOpenSystemNotice(
      Text("IDS_Notice2_QuestProgress", goal, count, CountConditionOf(quest)));
}

bool IsReady(const QuestInfo& quest) {
  return quest.QuestMMO && quest.Complete && !quest.Reward;
}

// Updates the quest's bonus step: hunting past the required count raises it up to three times. Quests without
// such a bonus are full as soon as they are done, or the hero would hunt on for nothing.
void SetOverTypeCount(QuestInfo& quest, bool hasRisen) {
  const TableDataQuestMMO& row = *quest.QuestMMO;
  const auto* over =
      IsHunt(quest) ? TableManager::instance->tableDataQuestOverType.GetData(row.OverRefID) : nullptr;
  if (row.count_condition == 0 || quest.CurCount < row.count_condition) return;
  if (!over) {
    quest.bFullCount = IsHunt(quest);
    return;
  }
  const auto [step, isMost] = over->ReachOf(quest.CurCount, row.count_condition);
  const auto before = std::exchange(quest.eCompleteStep, eQuestCompleteSTEP{step});
  if (isMost) quest.bFullCount = true;
  if (isMost && hasRisen) CommonMethod::CreateEventCloseTitlePopup_TwoBtn(HuntOnQuestion(quest.QuestID));
  if (quest.eCompleteStep == before) return;
  LogMgr::Log(LogEnum::Default, "[OverType] eQuestCompleteSTEP.{}", NameOf(quest.eCompleteStep));
  // The first list of a scene contains steps that the player knows already, so they aren't announced.
  if (hasRisen && UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->Visible(true);
}

} // namespace

void Guide::Init_MMO(int playerLevel, bool rebuild) {
  if (!BuildTree(rebuild)) return;
  receivedQuestInfo = std::make_shared<RES_QuestInfoDataContainer>();
  localPlayer_Level = std::max(playerLevel, 1);
}

void Guide::Reset() {
  ResetProgress();
  CurrentQuestInfo.clear();
  receivedQuestInfo = nullptr;
  isAwaitingServer = startsAutoAfterPortal = false;
  awaitsFirstList = true;
  lessons.Reset();
  hint.Reset();
  if (TutorialManager::instance) TutorialManager::instance->ResetTutorialComplete();
}

void Guide::ResetQuestInfo() {
  StopHeroNavigation(eSTATUSPLAYER_AUTOPILOT::CHEAT_EXECUTE);
  UserInfo::instance().SetCurrentQuestID(-1);
  Reset();
  Init_MMO(UserInfo::instance().GetLevel(), false);
}

bool Guide::IsCurrent(const Chain& chain) const {
  return std::ranges::any_of(CurrentQuestInfo, [&chain](const auto& entry) { return entry.second == chain; });
}

Guide::Quest Guide::GetCurrentQuestInfo(std::int32_t questID) const {
  const Place* place = PlaceOf(questID);
  return place && IsCurrent(place->chain) ? place->node->_qinfo : nullptr;
}

// Shows which counts have risen since the last list. Hands in a scroll's quest that is done, if the player
// wants the next scroll to be used automatically.
void Guide::UpdateQuestMessage() {
  for (const RES_QuestProgressEntity& told : receivedQuestInfo->questList) {
    const Quest quest = GetCurrentQuestInfo(told.tableId);
    if (!quest) continue;
    // Nothing else says so to a player whose hero is on AUTO.
    if (TitleTypeOf(*quest) == QuestTitleType::LEVELUP && quest->CurCount < CountConditionOf(*quest) &&
        told.questValue >= CountConditionOf(*quest))
      Announce(*quest, CountConditionOf(*quest));
    if (!IsCounted(TitleTypeOf(*quest)) || CountConditionOf(*quest) <= 1) continue;
    // A higher count gives no more reward.
    const bool isOver = quest->bFullCount || (quest->QuestScroll && quest->Complete);
    if (quest->CurCount < told.questValue && !isOver) Announce(*quest, told.questValue);
    if (quest->QuestScroll && GameOption::instance && GameOption::instance->isAutoQuestScroll &&
        told.questValue >= CountConditionOf(*quest) && GameItem::instance &&
        GameItem::instance->GetInventoryItem_QuestID(quest->QuestID))
      Request_QuestComplete(quest->QuestID, 0);
  }
}

// Marks all earlier quests of the chain as done, and with `itself` also this one. Stops at a quest that is
// marked already, because then all before it are marked too.
void Guide::AddDone(const Place& place, bool itself, bool marksTutorials) {
  const auto at = std::ranges::find(*place.chain, place.node) + (itself ? 1 : 0);
  for (auto node = std::make_reverse_iterator(at); node != place.chain->rend(); ++node) {
    const QuestInfo& quest = *(*node)->_qinfo;
    if (!listQuestComplete.insert(quest.QuestID).second) return;
    if (marksTutorials && TutorialManager::instance)
      TutorialManager::instance->SetTutorialComplete(quest.QuestMMO->tutorial);
  }
}

void Guide::MakeCompleteList() {
  listQuestComplete.clear();
  for (const RES_QuestProgressEntity& running : receivedQuestInfo->questList) {
    if (const Place* place = PlaceOf(mainQuests, running.tableId)) AddDone(*place, false, true);
  }
  for (const RES_QuestDoneEntity& done : receivedQuestInfo->questDoneList) {
    if (const Place* place = PlaceOf(mainQuests, done.tableId)) AddDone(*place, true, false);
  }
}

void Guide::TakeGrade(QuestInfo& quest, std::int64_t grade, std::int64_t renewals) {
  if (grade >= 0 && grade < static_cast<int>(eQuestRank::MAX))
    quest.eRank = eQuestRank{static_cast<std::int32_t>(grade)};
  constexpr std::int64_t last = static_cast<int>(eQuestRenewalSTEP::SETP_5);
  if (renewals >= 0)
    quest.eRenewalStep = eQuestRenewalSTEP{static_cast<std::int32_t>(std::min(renewals, last))};
}

void Guide::UpdateQuestData() {
  for (const RES_QuestProgressEntity& told : receivedQuestInfo->questList) {
    if (const Node node = FindQuest_ID(told.tableId))
      TakeGrade(*node->_qinfo, told.questGrade, told.resetCount);
  }
}

// For the console: selects the next quest when the selected one is done.
void Guide::AutoNextSlot() {
  UserInfo& player = UserInfo::instance();
  while (isCheatWorking && IsCompleteQuest(player.GetCurrentQuestID())) {
    const std::int32_t next = NextQuestID(player.GetCurrentQuestID());
    if (next == 0) return;
    player.SetCurrentQuestID(next);
    LogMgr::Log(LogEnum::Default, "The next quest is {}", next);
  }
}

void Guide::UpdateServerData(bool needAllRefresh) {
  if (needAllRefresh) {
    for (const auto& [first, chain] : listQuestInfo) {
      for (const Node& node : *chain) UpdateState(*node->_qinfo);
    }
  }
  for (const RES_QuestProgressEntity& told : receivedQuestInfo->questList) {
    const Place* place = PlaceOf(told.tableId);
    if (place && (!needAllRefresh || place->node->_qinfo->QuestScroll)) UpdateState(*place->node->_qinfo);
  }
}

void Guide::UpdateState(QuestInfo& quest) {
  const auto& list = receivedQuestInfo->questList;
  const auto told = std::ranges::find(list, quest.QuestID, &RES_QuestProgressEntity::tableId);
  const int needed = CountConditionOf(quest);
  const int count = told != list.end() && needed > 0 ? told->questValue : 0;
  const int before = std::exchange(quest.CurCount, count);
  const bool hasRisen = quest.Proceeding && count > before;
  if (told != list.end()) {
    quest.Proceeding = true;
    if (needed < 1 || count >= needed) quest.Complete = true;
  }
  if (!quest.QuestMMO) return;
  if (IsCompleteQuest(quest.QuestID)) quest.Reward = true;
  if (quest.Proceeding) SetOverTypeCount(quest, hasRisen);
  if (IsLesson(quest.QuestMMO) && TitleTypeOf(quest) != QuestTitleType::BATTLE)
    quest.eRank = eQuestRank::GRADE_B;
  lessons.NoteProgress(quest);
}

void Guide::UpdateSortQuest(bool needAllRefresh) {
  if (listQuestInfo.empty()) return;
  SortQuests(needAllRefresh);
  Register_Quest();
}

// Adds the chains that the player can follow now. Entries that exist keep their keys.
bool Guide::SortQuests(bool needAllRefresh) {
  std::vector<std::pair<std::int32_t, Chain>> entries(CurrentQuestInfo.begin(), CurrentQuestInfo.end());
  std::unordered_set<Chain> known;
  std::int32_t freeKey = 0;
  for (const auto& [key, chain] : entries) {
    known.insert(chain);
    freeKey = std::max(freeKey, key + 1);
  }
  const auto add = [&](const Chain& chain) {
    if (known.insert(chain).second) entries.emplace_back(freeKey++, chain);
  };
  if (receivedQuestInfo) {
    for (const Places* places : {&mainQuests, &scrollQuests}) {
      for (const RES_QuestProgressEntity& told : receivedQuestInfo->questList) {
        if (const Place* place = PlaceOf(*places, told.tableId)) add(place->chain);
      }
    }
  }
  if (needAllRefresh) {
    for (const auto& [first, chain] : listQuestInfo) {
      if (IsWithinReach(*chain)) add(chain);
    }
  }
  const bool hasGrown = entries.size() > CurrentQuestInfo.size();
  std::ranges::stable_sort(entries, {}, [](const auto& entry) { return TurnOf(*entry.second); });
  CurrentQuestInfo = {entries.begin(), entries.end()};
  return hasGrown;
}

// Returns true if the player has begun the quest, or if the hero's level is high enough for it. A begun quest
// stays even if newer tables ask for a higher level.
bool Guide::MayFollow(const QuestInfo& quest) const {
  return quest.Proceeding || LevelOf(quest) <= localPlayer_Level;
}

// Returns true if the chain's next quest is open to the hero. The private lobby has no sub missions.
bool Guide::IsWithinReach(const QuestChain& chain) const {
  const auto next = std::ranges::find_if(
      chain, [this](const Node& node) { return !node->_qinfo->Reward && MayFollow(*node->_qinfo); });
  if (next == chain.end()) return false;
  const bool isPrivate =
      UI_WorldMap::instance && UI_WorldMap::instance->GetLoaded_SceneType() == E_SceneType::PRIVATELOBBY;
  return !isPrivate || RepeatTypeOf(*(*next)->_qinfo) != QuestRepeatType::MISSION_SUB;
}

void Guide::Select_QuestSlot(std::int32_t selectedQuestID) {
  const Quest quest = GetCurrentQuestInfo(selectedQuestID);
  if (!quest || quest->Clicked()) return;
  UserInfo::instance().SetCurrentQuestID(selectedQuestID);
  LogMgr::Log(LogEnum::Default, "The player follows quest {}", selectedQuestID);
  Register_Quest();
}

void Guide::Register_Quest() {
  _resultQInfo.clear();
  for (const auto& [key, chain] : CurrentQuestInfo) {
    const Quest quest = FirstOpen(*chain);
    if (quest && MayFollow(*quest)) _resultQInfo.push_back(quest);
  }
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->SetQuestData_MMO(_resultQInfo);
}

void Guide::Refresh_LocalPlayerLevel(int playerLevel) {
  localPlayer_Level = std::max(playerLevel, 1);
  UpdateSortQuest(true);
  UpdateNPC_Alarm(); // the NPC beside the hero may have a quest for this level
}

void Guide::RefreshQuestInfo() const {
  if (UI_QuestCategory::instance) UI_QuestCategory::instance->Refresh();
  if (const auto window = UI_WorldQuest_Info::instance; window && window->IsQuestInfo && window->questInfo) {
    const std::int32_t shown = window->questInfo->QuestID;
    if (GetCurrentQuestInfo(shown)) window->RefreshQuest(FindQuest_ID(shown), false);
  }
  if (const auto window = UI_QuestInfo_Scroll::instance; window && window->IsQuestInfo && window->questInfo) {
    if (const Quest quest = GetCurrentQuestInfo(window->questInfo->QuestID)) window->SetScrollData(quest);
  }
}

// Sends a hero who hunts on AUTO for a quest back to its NPC. If the player has put him on AUTO, nothing ends
// that.
void Guide::DecisionReturnNPC() {
  const auto tracker = UI_WorldQuest_Manager::instance;
  const auto hero = FieldHero();
  // The form of a demon would end on the road.
  if (!tracker || !hero || !hero->IsAuto() || hero->IsOnPlayersAuto() || hero->isDemonForm ||
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::FIELD)
    return;
  LogMgr::Log(LogEnum::Default, "[Pass1] Auto_ReturnNPC IN~~");
  const std::int32_t followed = UserInfo::instance().GetCurrentQuestID();
  const Quest done = GetCurrentQuestInfo(followed);
  if (!done || !IsReady(*done)) return;
  // Don't send the hero back for a quest that only the player hands in. That would interrupt AUTO among the
  // monsters each time, and lead nowhere.
  const bool isPaidHere = done->QuestMMO && done->QuestMMO->npc_end_id == 0;
  if (isPaidHere && !HasAutomaticQuests()) return;
  tracker->ExecuteQuestSlot(followed);
}

void Guide::CompleteScrollQuest(std::int32_t questID) {
  const Node node = FindScroll_ID(questID);
  if (!node) return;
  node->_qinfo->ResetData();
  if (UserInfo::instance().GetCurrentQuestID() != questID) return;
  UserInfo::instance().SetCurrentQuestID(-1);
  StopHeroNavigation();
}
