#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"

namespace CommonClass {
struct ItemInfo;
}
struct QuestInfo;

// Functions that open and close popups about conversations, quests and achievements.
namespace CommonMethod {

void CreateEventOpenPopupConversation(std::int32_t groupId, VoidVoidDelegate finish, DialogType eDialogType,
                                      std::int32_t characterID);
void CreateEventClosePopupConversation();
void CreateEventOpenAnyButtons(ButtonType type, std::int32_t npcId);
void CreateEventCloseAnyButtons(ButtonType type);
void CreateEventOpenQuestReward(std::vector<std::shared_ptr<CommonClass::ItemInfo>> items,
                                std::string_view description, std::string_view subdescription,
                                OnClickConfirm onConfirm = {});
void CreateEventOpenQuestReward_Simple(std::string_view description, std::shared_ptr<QuestInfo> qInfo);
void CreateEventCloseQuestReward_Simple();
void CreateEventOpenAchievement(std::string_view achievement, VoidVoidDelegate achievementDelete = {});
void CreateEventCloseAchievement();
// Shows a banner first. When the banner ends, it opens the panel that `CreateEventCloseUnLock` closes.
void CreateEventOpenUnLock(std::string_view desc);
void CreateEventCloseUnLock();
void CreateEventOpenExceptionTutorial();
void CreateEventCloseExceptionTutorial();

} // namespace CommonMethod
