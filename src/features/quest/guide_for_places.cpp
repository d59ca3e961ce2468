// Answers questions of towns and fields about the tracker and the other quest windows.
#include "features/quest/hero_now.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "gear/gear_hooks.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "world/travel/ask_for_ticket.h"

using Guide = QuestGuideManager;
using Tracker = UI_WorldQuest_Manager;
using Alarm = UI_WorldQuest_Alarm;

namespace {

// This hook and the two below can run while there is no guide, and then they do nothing.
const DefineHook npcCard(UpdateNpcCard, [] {
  if (Guide::instance) Guide::instance->UpdateFirstNPC_Alarm();
});

const DefineHook lessonQuests(ReloadLessonQuests, [] {
  if (Guide::instance) Guide::instance->lessons.Exception_TutorialQuest_ReguestInfo();
});

const DefineHook scrollQuests(TakeQuestScrolls, [](const Receive_Item_Use& answer) {
  if (Guide::instance) Guide::instance->ReceivedQuest_ScrollItem(answer);
});

} // namespace

QuestTitleType Guide::FollowedType() const {
  return Tracker::instance ? Tracker::instance->SelectQuestType() : QuestTitleType::NONE;
}

// Returns a reference, not a copy. The empty list is static because it has to outlive the call
// when there is no tracker.
const std::vector<Guide::Quest>& Guide::TrackedQuests() const {
  static const std::vector<Quest> none;
  return Tracker::instance ? Tracker::instance->listQuestInfo : none;
}

void Guide::UnmarkFollowed() {
  if (Tracker::instance) Tracker::instance->Reset_SlotFX();
}

// A quest that is hunted where the hero is keeps its place. If he follows quest 7 and hunts for it
// here, a call with 9 returns false and changes nothing, and a call with 7 returns true without
// selecting it anew. Otherwise the requested quest is selected, unless it is unknown or its reward
// has been given.
bool Guide::FollowAgain(std::int32_t questID) {
  const Quest quest = GetCurrentQuestInfo(questID),
              current = GetCurrentQuestInfo(UserInfo::instance().GetCurrentQuestID());
  if (current && IsHuntedForHere(*current)) return current == quest;
  if (!quest || quest->Reward) return false;
  Select_QuestSlot(questID);
  return true;
}

// The hero's state is read at the moment of the call, so later changes don't show in it.
void Guide::NoteSentElsewhere() {
  ThisHero().Of<Errands>().SentElsewhere(LookAtHero());
}

void Guide::OfferDirectMove(std::int32_t questID, int secondsShown) {
  AskDirectMove(questID, secondsShown, walkQuestion);
}

// Without an alarm window the offer is dropped, not stored for later.
void Guide::OfferQuest(const Quest& quest, Ref<NPC_LobbyController> npc, std::int32_t heroClass) {
  if (Alarm::instance) Alarm::instance->SetSlotData(quest, npc, heroClass);
}

void Guide::WithdrawOffer() {
  if (Alarm::instance) Alarm::instance->Visible(false, true);
}

void Guide::TalkOnArrival() {
  if (Alarm::instance) Alarm::instance->ExecuteTargetNPC_NavControllerStop();
}

// An instance alone doesn't count as an open window: its own flag has to be set too.
bool Guide::IsQuestWindowOpen() const {
  const auto info = UI_WorldQuest_Info::instance;
  const auto scroll = UI_QuestInfo_Scroll::instance;
  const auto journal = UI_QuestCategory::instance;
  return (info && info->IsQuestInfo) || (scroll && scroll->IsQuestInfo) ||
         (journal && journal->IsQuestCategory_PopUp);
}

// Closes one of the three windows that IsQuestWindowOpen checks. The scroll and the journal aren't
// touched here.
void Guide::CloseQuestWindow() {
  if (UI_WorldQuest_Info::instance) UI_WorldQuest_Info::instance->Close();
}
