/*
 * Sends the events that open and close popups about conversations, quests and achievements.
 * Functions with several values to hand over take a payload for their event and fill it, moving
 * callbacks, lists and pointers in. Others post the event in one step, with at most one value as
 * its content. The tutorial pair goes straight to the event manager instead, under its own main
 * key.
 */
#include "ui/popups/quest_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "player/items/item_info.h"

using CommonClass::ItemInfo;
using enum CommonEvent;

void CommonMethod::CreateEventOpenPopupConversation(std::int32_t groupId, VoidVoidDelegate finish,
                                                    DialogType eDialogType, std::int32_t characterID) {
  auto& param = CommonPayload<EventParamConversation>(OpenConversation);
  param.group_id = groupId;
  param.eDialogType = eDialogType;
  param.characterID = characterID;
  // The delegate is stored and not called here, so the caller can't count on it having run when
  // the function returns.
  param.conversation_finish = std::move(finish);
}

void CommonMethod::CreateEventOpenAnyButtons(ButtonType type, std::int32_t npcId) {
  auto& param = CommonPayload<EventParamUICommonAnyButtons>(OpenAnyButtons);
  param.type = type;
  param.npc_id = npcId;
}

void CommonMethod::CreateEventOpenQuestReward(std::vector<std::shared_ptr<ItemInfo>> items,
                                              std::string_view description, std::string_view subdescription,
                                              OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamQuestReward>(OpenQuestReward);
  param.onConfirmMethod = std::move(onConfirm);
  param.listGetItemInfo = std::move(items);
  param.questDescription = description;
  param.subDescription = subdescription;
}

void CommonMethod::CreateEventOpenQuestReward_Simple(std::string_view description,
                                                     std::shared_ptr<QuestInfo> qInfo) {
  auto& param = CommonPayload<EventParamQuestReward_Simple>(OpenQuestReward_Simple);
  param.questDescription = description;
  param.questInfo = std::move(qInfo);
}

void CommonMethod::CreateEventOpenAchievement(std::string_view achievement,
                                              VoidVoidDelegate achievementDelete) {
  auto& param = CommonPayload<EventParamAchievement>(OpenAchievement);
  param.achievement = achievement;
  param.achievement_delete = std::move(achievementDelete);
}

void CommonMethod::CreateEventOpenExceptionTutorial() {
  // Only the number tells the two tutorial events apart: 0 here, 1 for closing.
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_QUEST_TUTORIAL, 0);
}

void CommonMethod::CreateEventCloseExceptionTutorial() {
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_QUEST_TUTORIAL, 1);
}

void CommonMethod::CreateEventClosePopupConversation() {
  PostCommonEvent(CloseConversation);
}

void CommonMethod::CreateEventCloseAnyButtons(ButtonType type) {
  // The button type goes along as the content, where the other closing functions here name nothing
  // but the event.
  PostCommonEvent(CloseAnyButtons, type);
}

void CommonMethod::CreateEventCloseQuestReward_Simple() {
  PostCommonEvent(CloseQuestReward_Simple);
}

void CommonMethod::CreateEventCloseAchievement() {
  PostCommonEvent(CloseAchievement);
}

void CommonMethod::CreateEventOpenUnLock(std::string_view desc) {
  // One text is all this event needs, so it is posted without a payload to fill.
  PostCommonEvent(OpenPopupUnlockPush, desc);
}

void CommonMethod::CreateEventCloseUnLock() {
  PostCommonEvent(CloseUnLock);
}
