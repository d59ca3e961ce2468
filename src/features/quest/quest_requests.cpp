// Requests about quests, and the handlers of their answers.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/quest/hero_now.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/next_scroll.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/records/quest_records.h"
#include "player/records_of.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "world/town/npc_lobby_controller.h"

using Guide = QuestGuideManager;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The comparison relies on the order in which E_SceneType is declared: each value from LOBBY up to
// FIELD passes. Moving an enumerator into or out of this range changes where quest requests are
// sent.
bool HasQuests(E_SceneType scene) {
  return scene >= E_SceneType::LOBBY && scene <= E_SceneType::FIELD;
}

bool HasQuestsHere() {
  return HasQuests(GlobalUtil::GetApplicationLoaded_SceneType());
}

template <class Request>
Request Asking(std::int32_t questID, WorldMap_CM_Protocol id) {
  Request request(id);
  request.questID = static_cast<std::uint32_t>(questID);
  return request;
}

Request_Quest_Progress ProgressRequest(std::int32_t questID, std::int32_t npcID) {
  auto request = Asking<Request_Quest_Progress>(questID, CM_QUEST_PROGRESS);
  request.npcID = static_cast<std::uint32_t>(npcID);
  return request;
}

// Returns true if the server's answer says that the hero has visited the NPC as the quest asks. Accepting the
// quest from another NPC doesn't count, even after two taps.
bool HasMetNpc(const TableDataQuestMMO& quest, bool wasAccepted) {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  const auto npc = alarm ? alarm->GetTargetNPC() : nullptr;
  // Without an alarm window or a target NPC, this check is skipped and the next line decides
  // alone. For a quest from NPC 10 to NPC 20, the first answer gives false, because 10 isn't 20
  // and the quest wasn't accepted before. The second answer gives true, unless the alarm's target
  // is an NPC other than 20.
  if (npc && npc->npcID != quest.npc_end_id) return false;
  return wasAccepted || quest.npc_start_id == quest.npc_end_id;
}

RES_QuestProgressEntity ScrollEntry(const CSPACKET_QUESTSCROLLINFO& scroll) {
  return {static_cast<std::int32_t>(scroll.questID), static_cast<std::int32_t>(scroll.value), false};
}

// Stores the new totals. 0 means that the currency hasn't changed, unless the player has paid with it.
void TakeTotals(const Receive_Quest_Grade_Change& msg, WealthType paid) {
  const std::pair<WealthType, std::uint64_t> totals[] = {
      {WealthType::Gold, msg.Gold}, {WealthType::Crystal, msg.Crystal}, {WealthType::Cash, msg.CrystalRed}};
  for (const auto& [currency, total] : totals) {
    // If the player paid with Gold and the answer holds 0 for all three, Gold is set to 0, because
    // he has spent the last of it, while Crystal and Cash keep their amounts.
    if (total != 0 || currency == paid)
      UserInfo::instance().SetGoods(currency, static_cast<std::int64_t>(total));
  }
}

// Puts running quests and scroll quests into one list, so later steps tell them apart by looking
// the ID up in mainQuests or scrollQuests. Finished quests go into a list of their own, which
// MakeCompleteList reads.
std::shared_ptr<RES_QuestInfoDataContainer> ConvertData(const Receive_Quest_Info& msg) {
  const auto data = std::make_shared<RES_QuestInfoDataContainer>();
  for (const CSPACKET_QUESTVALUE& quest : msg.lst_info) {
    data->questList.emplace_back(static_cast<std::int32_t>(quest.ID), static_cast<std::int32_t>(quest.value),
                                 static_cast<std::int32_t>(quest.grade),
                                 static_cast<std::int32_t>(quest.changeCount), false);
  }
  for (const CSPACKET_QUESTSCROLLINFO& scroll : msg.lst_scrollInfo)
    data->questList.push_back(ScrollEntry(scroll));
  for (const CSPACKET_QUESTDONEINFO& done : msg.lst_Doneinfo)
    data->questDoneList.emplace_back(static_cast<std::int32_t>(done.questID));
  return data;
}

enum class eQuestScroll_Message : std::int32_t { REGIST, DELETE };

void DisplayScrollQuest(std::int32_t scrollQuestID, eQuestScroll_Message message) {
  const auto* row = TableManager::instance->tableDataQuestScroll.GetData(scrollQuestID);
  if (!row) return;
  const std::string_view key =
      message == eQuestScroll_Message::REGIST ? "IDS_QuestScroll_Regist" : "IDS_QuestScroll_Delete";
  CommonMethod::CreateEventOpenTooltip(Text(key, CommonMethod::GetQuestLocalText(row->localize_title)));
}

} // namespace

void Guide::Request_QuestInfo(QuestListRequest request) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!request.isPrivateLobby && (HasQuests(scene) || scene == E_SceneType::GUILD_RAID)) {
    SendRequest(Request_Quest_Info(CM_QUEST_INFO));
    // AwaitFirstList calls this method again while it is running, so the check of the watch keeps
    // each repeated request from starting another routine.
    if (awaitsFirstList && !firstListWatch.Running()) firstListWatch = StartRoutine(AwaitFirstList());
  }
  // Set even if no request was sent from this scene. The next list that arrives uses the flag up
  // in ReveivedQuest_Set.
  if (request.continuesWalk) startsAutoAfterPortal = true;
}

// Requests the scene's first list again until it arrives. Without it, the hero does nothing automatically.
Routine Guide::AwaitFirstList() {
  constexpr double patience = 6;
  // Waits before each test of the flag, so a list that arrives within the first six seconds causes
  // no second request. The loop ends once IsNeedRefresh has cleared awaitsFirstList.
  for (co_await Seconds(patience); awaitsFirstList; co_await Seconds(patience)) Request_QuestInfo();
}

void Guide::Request_QuestProgress(std::int32_t questID, std::int32_t npcID, bool refresh) {
  if (!HasQuestsHere()) return;
  // There is one flag for all quests, and the next progress answer uses it up, whichever quest
  // that answer is about. It is set after the scene check, so a call that sends nothing doesn't
  // change it.
  refreshesOnceAccepted = refresh;
  SendRequest(ProgressRequest(questID, npcID));
}

// Unlike the overload above, this one leaves refreshesOnceAccepted alone, so a refresh that an
// earlier call asked for still happens.
void Guide::Request_QuestProgress(std::int32_t questID, std::int32_t npcID) {
  if (HasQuestsHere()) SendRequest(ProgressRequest(questID, npcID));
}

void Guide::Request_QuestComplete(std::int32_t questID, std::int32_t npcID) {
  if (!HasQuestsHere()) return;
  auto request = Asking<Request_Quest_Complete>(questID, CM_QUEST_COMPLETE);
  request.npcID = static_cast<std::uint32_t>(npcID);
  request.IsScrollType = IsQuest_Scroll(questID) ? 1 : 0;
  const auto goOn = [this, questID](AskFailure failure) {
    isAwaitingServer = false;
    UpdateNPC_Alarm(); // find the NPC beside the hero again, which the closed window has forgotten
    auto& errands = ThisHero().Of<Errands>();
    // After a lost answer the outcome is unknown, so the hero keeps his errand and a new list
    // brings the quest's real state. After any other failure the errand is dropped.
    if (failure.isLost) { // the server may have completed the quest all the same
      errands.GoOn(GetQuest_RepeatType(questID));
      Request_QuestInfo();
    } else {
      errands.Forget();
    }
  };
  if (!AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = goOn})) return;
  // Reached only if AskOnce took the request. Otherwise neither this flag nor the running lesson
  // changes.
  isAwaitingServer = true;
  if (const auto lesson = TutorialManager::Running(); lesson && lessons.BelongsTo(questID))
    lesson->TutorialEnd();
}

void Guide::Request_QuestGradeRenewal(std::int32_t questID) {
  LogMgr::Log(LogEnum::Default, "Asks for another grade of quest {}", questID);
  if (HasQuestsHere())
    AskOnce(Asking<Request_Quest_Grade_Change>(questID, CM_QUEST_GRADE_CHANGE), NoCallbacks());
}

void Guide::Request_QuestScroll_GiveUp(std::int32_t questID) {
  // Quests of the main chains can't be given up, so any ID that isn't a scroll's ends here without
  // a request.
  if (!IsQuest_Scroll(questID)) return;
  LogMgr::Log(LogEnum::Default, "Gives up quest {}", questID);
  if (HasQuestsHere()) AskOnce(Asking<Request_Quest_GiveUp>(questID, CM_QUEST_GIVEUP), NoCallbacks());
}

void Guide::Request_Quest_DirectMove(std::int32_t questID) {
  LogMgr::Log(LogEnum::Default, "Asks for a warp to quest {}", questID);
  if (!HasQuestsHere() || GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY) return;
  // The player wants to hunt there for a level, so automatic quests mustn't lead the hero away.
  const auto stayThere = [this, questID] {
    if (GetQuestTitleType(questID) == QuestTitleType::LEVELUP) NoteSentElsewhere();
  };
  const auto stay = [this] { ResetQuestWarpAfter_AutoStart(); };
  // The method has the same name as the request type and hides it here, so `struct` is needed to
  // name the type. The automatic start after the warp is noted only if AskOnce took the request,
  // and `stay` takes it back if the warp fails.
  if (AskOnce(Asking<struct Request_Quest_DirectMove>(questID, CM_QUEST_DIRECTMOVE),
              {.owner = *this, .answered = stayThere, .otherwise = stay},
              {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP, FIELD_SM_ZONE_WARP}))
    SetQuestWarpAfter_AutoStart(true, questID);
}

// Takes in a whole quest list. The steps depend on each other: messages compare old counts with
// new ones, then the states are updated, then the chains are sorted, and only then do windows,
// alarms and the hero act on the result.
void Guide::ReveivedQuest_Set(const Receive_Quest_Info& msg) {
  constexpr int everythingIsVoid = 2;
  // Must come before the new list is stored, because the reset replaces receivedQuestInfo with an
  // empty one. It also sets awaitsFirstList again, so this list is then treated as a scene's first
  // and everything is refreshed.
  if (msg.result == everythingIsVoid) ResetQuestInfo();
  receivedQuestInfo = ConvertData(msg);
  // Needs the old CurrentQuestInfo and the old CurCount values. After the clearing below it would
  // find no current quest, and after UpdateServerData no count would seem to have risen.
  UpdateQuestMessage();
  CurrentQuestInfo.clear();
  // The flag must be read before IsNeedRefresh is called, because that call clears it. Errands
  // hear of the new scene further down only through this copy.
  const bool isFirst = awaitsFirstList, isAll = IsNeedRefresh(msg);
  // Comes before AutoNextSlot and UpdateServerData, which both ask whether quests are complete.
  // When only counts have changed, the earlier set stays valid and isn't rebuilt.
  if (isAll) MakeCompleteList();
  UpdateQuestData();
  AutoNextSlot();
  UpdateServerData(isAll);
  UpdateSortQuest(isAll);
  RefreshQuestInfo();
  UpdateRewardAlarms();
  UpdateNPC_Alarm();
  if (NoticeManager::instance) NoticeManager::instance->RefreshNotice(NoticeType::NONE);
  lessons.Exception_TutorialQuest(false);
  // Reads Complete and Reward of the followed quest, so it has to wait until UpdateServerData has
  // set them from this list.
  DecisionReturnNPC();
  if (std::exchange(startsAutoAfterPortal, false)) {
    FuncQuestWarpAfter_AutoStart(false);
    FuncPortalEnterAfter_AutoStart();
  }
  if (isFirst) ThisHero().Of<Errands>().EnteredScene(LookAtHero());
  hint.Update(*this);
}

// Returns true if the list may change which quests are open. If only counts have changed, it is enough to
// update the quests in the tracker.
bool Guide::IsNeedRefresh(const Receive_Quest_Info& msg) {
  const auto tracker = UI_WorldQuest_Manager::instance;
  // The exchange stands first so that the flag is cleared on each call, whatever the other
  // conditions say.
  if (std::exchange(awaitsFirstList, false) || msg.lst_info.empty() || !tracker) return true;
  // Fewer quests than the tracker shows means that one has ended: with three in the tracker and
  // two in the list, everything is refreshed. A quest that was swapped for another leaves the
  // count equal, and the search below finds it.
  if (std::ssize(msg.lst_info) < tracker->OnGetQuest_Count(QuestType::MMO) ||
      std::ssize(msg.lst_scrollInfo) < tracker->OnGetQuest_Count(QuestType::SCROLL))
    return true;
  return std::ranges::any_of(receivedQuestInfo->questList, [&tracker](const RES_QuestProgressEntity& told) {
    return !tracker->FindQuest_ID(told.tableId);
  });
}

void Guide::ReveivedQuest_Progress(const Receive_Quest_Progress& msg) {
  const auto id = static_cast<std::int32_t>(msg.questID);
  // Taken before the lookups, so an answer about an unknown quest uses the flag up too and can't
  // cause a refresh later.
  const bool refreshes = std::exchange(refreshesOnceAccepted, false);
  if (const Node node = FindQuest_ID(id)) {
    QuestInfo& quest = *node->_qinfo;
    const bool wasProceeding = std::exchange(quest.Proceeding, true);
    // Pauses only on the first acceptance, and only for a quest with both a starting NPC and a
    // conversation. Further answers about the same quest find Proceeding set and skip this.
    if (!wasProceeding && quest.QuestMMO->npc_start_id != 0 && quest.QuestMMO->start_conversation_id != 0)
      ThisHero().Of<LessonPace>().BeginPause();
    // A new list will bring the state of these quests. The branches below complete a quest locally
    // instead, without asking for a list.
    if (refreshes || RepeatTypeOf(quest) == QuestRepeatType::MISSION_SUB) {
      Request_QuestInfo();
    } else if (TitleTypeOf(quest) == QuestTitleType::MEET) {
      if (HasMetNpc(*quest.QuestMMO, wasProceeding)) quest.IsMeet = quest.Complete = true;
    } else if (TitleTypeOf(quest) == QuestTitleType::TUTORIAL_TALK && quest.QuestMMO->tutorial > 1) {
      quest.Complete = true;
      lessons.Exception_TutorialQuest_ReguestInfo();
    }
    if (quest.Complete && !quest.Reward) ForceUpdate_NPCAlarm(quest.QuestMMO->npc_end_id);
  }
  if (const Node node = FindScroll_ID(id)) {
    node->_qinfo->Proceeding = true;
    if (refreshes) Request_QuestInfo();
  }
  Register_Quest(); // shows that the quest is accepted or done, because a new list may not follow
}

void Guide::Received_GradeChange(const Receive_Quest_Grade_Change& msg) {
  const CSPACKET_QUESTVALUE& told = msg.questInfo;
  const Node node = FindQuest_ID(static_cast<std::int32_t>(told.ID));
  if (!node) return;
  // The fee belongs to the step before this change, so it is read before TakeGrade raises
  // eRenewalStep. It tells TakeTotals for which currency a total of 0 is real.
  const auto renewals = static_cast<std::size_t>(node->_qinfo->eRenewalStep);
  TakeTotals(msg, WealthType{node->_qinfo->QuestMMO->GradeFee(renewals).currency});
  const eQuestRank before = node->_qinfo->eRank;
  TakeGrade(*node->_qinfo, told.grade, told.changeCount);
  // The rank is an index into the letters, 0 for S up to 3 for C, so eQuestRank must keep that
  // order. MAX has no letter and is kept out.
  if (node->_qinfo->eRank == before && before < eQuestRank::MAX)
    CommonMethod::CreateEventOpenTooltip(
        Text("IDS_Quest_Grade_Same", "SABC"[static_cast<std::size_t>(before)]));
  LogMgr::Log(LogEnum::Default, "Changes of grade: {}", told.changeCount);
  UpdateSortQuest(true);
  if (UI_QuestCategory::instance) UI_QuestCategory::instance->Refresh();
  if (const auto window = UI_WorldQuest_Info::instance; window && window->IsQuestInfo)
    window->RefreshQuest(node, true);
}

void Guide::Received_QuestScroll_GiveUp(const Receive_Quest_GiveUp& msg) {
  const auto id = static_cast<std::int32_t>(msg.questID);
  // If the quest was already removed, RemoveQuestScroll returns false, and neither the sound nor
  // the tooltip comes a second time.
  if (id == 0 || !RemoveQuestScroll(id)) return;
  const auto window = UI_QuestInfo_Scroll::instance;
  if (window && window->questInfo && window->questInfo->QuestID == id) window->OnClicked_Close();
  SoundManager::Play(SoundDefine::FX::IMPACT_TAKE_ORBTHROW);
  DisplayScrollQuest(id, eQuestScroll_Message::DELETE);
}

bool Guide::RemoveQuestScroll(std::int32_t questID) {
  const Place* place = PlaceOf(scrollQuests, questID);
  // Erasing the entry from the server's list is part of the test: if nothing was erased, the quest
  // wasn't running and nothing else is touched. Left in the list, it would be added again by the
  // next SortQuests.
  if (!place || !receivedQuestInfo ||
      std::erase_if(receivedQuestInfo->questList,
                    [questID](const auto& told) { return told.tableId == questID; }) == 0)
    return false;
  // SortQuests adds a chain only once, so removing the first match is enough.
  const auto entry =
      std::ranges::find(CurrentQuestInfo, place->chain, [](const auto& entry) { return entry.second; });
  if (entry != CurrentQuestInfo.end()) CurrentQuestInfo.erase(entry);
  CompleteScrollQuest(questID);
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->RemoveQuest(questID);
  return true;
}

void Guide::ReceivedQuest_ScrollItem(const Receive_Item_Use& msg) {
  if (!receivedQuestInfo || msg.lst_scrollInfo.empty()) return;
  auto& list = receivedQuestInfo->questList;
  std::int32_t granted = -1;
  for (const CSPACKET_QUESTSCROLLINFO& scroll : msg.lst_scrollInfo) {
    const RES_QuestProgressEntity entry = ScrollEntry(scroll);
    // After the loop this holds the last scroll of the message, the one that is announced and that
    // the hero may set out for.
    granted = entry.tableId;
    const auto known = std::ranges::find(list, granted, &RES_QuestProgressEntity::tableId);
    // A scroll that is listed already only gets its new value. A second entry would never be read
    // by UpdateState, which takes the first match.
    if (known == list.end()) {
      list.push_back(entry);
    } else {
      known->questValue = entry.questValue;
    }
  }
  CurrentQuestInfo.clear();
  UpdateQuestData();
  UpdateServerData(true);
  UpdateSortQuest(true);
  RefreshQuestInfo();
  DisplayScrollQuest(granted, eQuestScroll_Message::REGIST);
  // The player may have sent the hero to a place before this answer arrived.
  const bool goesToPlace = UserInfo::instance().IsAutoPilot_GoTo();
  // The hero sets out by himself only if the scroll was used through Request_NextScroll. In the
  // other cases the quest is merely listed.
  if (!Asked<Request_NextScroll>() || goesToPlace || !UI_WorldQuest_Manager::instance) return;
  auto& errands = ThisHero().Of<Errands>();
  errands.SetOut(granted);
  UI_WorldQuest_Manager::instance->ExecuteQuestSlot(granted);
  errands.GoOn(GetQuest_RepeatType(granted)); // otherwise, the hero forgets the job when he falls
}

// A chain quest counts only if no NPC ends it and the alarm exists without having the quest's NPC
// as its target. A scroll quest always counts, and an unknown ID never does.
bool Guide::IsInstanceComplete(std::int32_t questID) const {
  if (const Node node = FindQuest_ID(questID)) {
    const auto alarm = UI_WorldQuest_Alarm::instance;
    return alarm && !alarm->IsTargetNPC(questID) && node->_qinfo->QuestMMO->npc_end_id == 0;
  }
  return FindScroll_ID(questID) != nullptr;
}
