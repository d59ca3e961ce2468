#include "features/quest/windows/ui_world_quest_alarm.h"

#include "core/helpers/log_mgr.h"
#include "engine/animation/tween.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "player/account/user_info.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/quest_popups.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/private_lobby/lobby.h"
#include "world/town/npc_lobby_controller.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/path_guide_manager.h"
#include "world/world_hooks.h"

COMPONENT(UI_WorldQuest_Alarm);

using Alarm = UI_WorldQuest_Alarm;

namespace {

void Warn(std::string_view line) {
  LogMgr::LogWarning(LogEnum::Default, line);
}

bool IsHeroWalking() {
  if (const auto hero = Stroller()) return hero->IsNavigation();
  const auto hero = Fighter();
  return hero && hero->IsNavigation();
}

QuestGuideManager& TheGuide() {
  return *QuestGuideManager::instance;
}

// Waits until the player has closed his windows, because the talk would close them.
Routine TalkOnceRead(std::int32_t questID) {
  while (IsPageOpen()) co_await NextFrame();
  if (Alarm::instance && UserInfo::instance().GetCurrentQuestID() == questID)
    Alarm::instance->ExecuteTargetNPC(questID);
}

} // namespace

void Alarm::Describe(Kind<Alarm>& kind) {
  kind.Widget("Banner", &Alarm::scaleTween);
}

void Alarm::SetSlotData(const std::shared_ptr<QuestInfo>& quest, const Npc& target,
                        std::int32_t characterID_) {
  if (quest->QuestScroll) return LogMgr::Log(LogEnum::Default, "Inven Item Null or Scroll Quest");
  if (quest->Complete && quest->Reward) return Warn("The reward of this quest has been taken already");
  // Don't interrupt a talk, and don't replace the NPC beside the hero by one who is far away.
  if (IsTalking() || (targetNPC && !target)) return;
  questInfo = quest;
  targetNPC = target;
  characterID = characterID_ != 0 ? characterID_ : UserInfo::instance().Account().LeaderCharater;
  if (target) scaleTween->Restart(); // without an NPC, the hero isn't near anybody who has the quest
  Visible(true, false);
}

void Alarm::Visible(bool visible, bool reset) {
  const bool isWalking = IsHeroWalking();
  if (visible && isWalking) return;
  const bool isFree = !isWalking && UserInfo::instance().GetCurrentQuestID() == -1;
  if (targetNPC) targetNPC->Visible_NPCAlarm(visible && isFree);
  if (!visible && reset) ResetInfo();
}

void Alarm::ResetInfo() {
  if (targetNPC) targetNPC->isConversation = false;
  targetNPC = nullptr;
  characterID = -1;
  prevQuestInfo = std::exchange(questInfo, nullptr);
}

bool Alarm::IsTalking() const {
  return targetNPC && targetNPC->isConversation;
}

void Alarm::MakeRoom() const {
  OpenQuestTab();
  if (const auto window = UI_QuestInfo_Scroll::instance; window && window->IsQuestInfo)
    window->OnClicked_Close();
  if (prevQuestInfo && prevQuestInfo->QuestMMO && prevQuestInfo->QuestMMO->PopupType == 0) AllClose();
  HideChat(true);
}

void Alarm::OnClicked_QuestInfo() {
  if (!questInfo || !QuestGuideManager::instance || IsTalking()) return;
  if (!MayBeInterrupted()) return;
  MakeRoom();
  const std::shared_ptr<QuestInfo> quest = questInfo;
  if (quest->Complete) {
    if (!quest->Proceeding) return Warn("A quest is complete, but was never accepted");
    return HoldEndTalk();
  }
  if (!quest->Proceeding)
    TheGuide().Request_QuestProgress(quest->QuestID, quest->QuestMMO->npc_start_id, false);
  HoldProgressTalk();
}

void Alarm::HoldEndTalk() {
  Talk(questInfo->QuestMMO->end_conversation_id, true);
}

// The talk itself may complete the quest, but not if this NPC only sends the hero to another one.
void Alarm::HoldProgressTalk() {
  using enum QuestTitleType;
  const TableDataQuestMMO& row = *questInfo->QuestMMO;
  const QuestTitleType type = TitleTypeOf(*questInfo);
  const bool isMet = type == MEET && targetNPC && targetNPC->npcID == row.npc_end_id;
  if (isMet) TheGuide().Request_QuestProgress(questInfo->QuestID, targetNPC->npcID);
  if (isMet && row.start_conversation_id == 0) questInfo->Complete = true;
  const bool isSilent = type == MAKEITEM || type == LEVELUP;
  // Another NPC has sent the hero and said the first words.
  const bool isSent = isMet && row.npc_start_id != row.npc_end_id;
  const std::int32_t words = isSent ? row.end_conversation_id : row.start_conversation_id;
  Talk(isSilent ? 0 : words, isMet);
}

void Alarm::Talk(std::int32_t group, bool showsQuest) {
  if (group == 0) return FinishConversation(showsQuest);
  CommonMethod::CreateEventOpenPopupConversation(
      group, AnswerTo(*this, [this, showsQuest] { FinishConversation(showsQuest); }), DialogType::DIALOG_MMO,
      characterID);
  if (targetNPC) targetNPC->isConversation = true;
}

void Alarm::FinishConversation(bool showsQuest) {
  HideChat(false); // the quest's window pauses the chat again
  if (!targetNPC) return Warn("The townsperson has gone during the talk");
  targetNPC->isConversation = false;
  targetNPC->Visible_Mark_New(NPC_STATUS::NONE, nullptr);
  if (showsQuest) return DisplayQuestInfo();
  if (questInfo) TheGuide().StartRoutine(TheGuide().GoOnAfterTalk(questInfo));
}

void Alarm::DisplayQuestInfo() {
  const auto window = UI_WorldQuest_Info::instance;
  const auto node =
      questInfo && QuestGuideManager::instance ? TheGuide().FindQuest_ID(questInfo->QuestID) : nullptr;
  if (!window || !node) return;
  Visible(false, false);
  window->SetQuestData(node, targetNPC);
}

bool Alarm::IsTargetNPC(std::int32_t questID) const {
  // If the tracker doesn't list the quest, it is over or still to come, and no NPC is its target.
  const auto tracker = UI_WorldQuest_Manager::instance;
  const auto quest = targetNPC && questInfo && tracker ? tracker->FindQuest_ID(questID) : nullptr;
  if (!quest || !quest->QuestMMO) return false;
  const std::int32_t npc = quest->Proceeding ? quest->QuestMMO->npc_end_id : quest->QuestMMO->npc_start_id;
  return npc == targetNPC->npcID;
}

bool Alarm::ExecuteTargetNPC(std::int32_t questID) {
  if (!IsTargetNPC(questID)) return false;
  if (IsTalking()) return true; // the talk would start again, or continue for another quest
  if (questID != questInfo->QuestID) {
    UserInfo::instance().SetCurrentQuestID(questID);
    targetNPC->UpdateNew_Alarm();
    // The NPC may have several quests to give. Show the one that the player has tapped.
    const auto asked = TheGuide().GetCurrentQuestInfo(questID);
    if (asked && (!asked->Proceeding || asked->Complete)) questInfo = asked;
  }
  if (!MayBeInterrupted()) {
    TheGuide().Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
    Visible(true, false);
    return false;
  }
  OnClicked_QuestInfo();
  return true;
}

void Alarm::ExecuteTargetNPC_NavControllerStop() {
  if (QuestGuideManager::instance)
    TheGuide().StartRoutine(TalkOnceRead(UserInfo::instance().GetCurrentQuestID()));
}
