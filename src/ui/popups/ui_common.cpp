#include "ui/popups/ui_common.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/popup_types.h"
#include "ui/hub/support_manager.h"

using enum CommonEvent;

namespace {

// In the order in which they close. The last one takes the guard down again.
constexpr CommonEvent closing[] = {
    ClosePopup_Victory,
    CloseTooltip,
    CloseTooltipItem,
    CloseTooltipTwoBtn,
    ClosePopupOneBtn,
    ClosePopupTwoBtn,
    CloseTitlePopupOneBtn,
    CloseTitlePopupTwoBtn,
    CloseTitlePopupTwoBtnWithItem,
    CloseControllInputLimitation,
    ClosePopup_TwoButton_Cost,
    ClosePopup_Defeat,
    ClosePopup_SelectPlayerForPK,
    ClosePopup_AdPopcorn,
    ClosePopup_StageStart,
    ClosePopup_Reward,
    CloseConversation,
    CloseDirect_GetItem_Roulette,
    CloseDirect_GetItem,
    ClosePopup_LevelUp,
    ClosePopup_CombineResult,
    CloseQuestReward,
    CloseQuestReward_Simple,
    CloseMail,
    CloseSendMail,
    ClosePopup_UserInfo,
    ClosePopup_UserInfo_Detail,
    ClosePopup_DetailItem,
    ClosePopup_SimpleItem,
    ClosePopup_AreaName,
    CloseAnyButtons,
    ClosePopup_IconDesc,
    CloseTooltip_Purple,
    CloseTooltip_Hilight,
    CloseImmediatelyEquipItem,
    CloseCombatPowerIncrease,
    CloseAchievement,
    CloseRankBoard,
    CloseEventBoard,
    CloseSystemNotice,
    CloseNotice,
    CloseCenterNotice,
    CloseLeftNotice,
    CloseMonsterAdvent,
    CloseUnLock,
    CloseGuildWarNotice,
    ClosePopup_LevelUp_Simple,
    CloseLoading,
    CloseTooltip_RandomBossBeforShow,
    CloseTooltip_RandomBossShow,
    CloseAttendance,
    ClosePopupEvent,
    ClosePopupWebView,
    ClosePopupSelectUseItem,
    CloseGuildAttendance,
    CloseGuildInfo,
    UIFirstInitCheck,
};

Value ClosingValue(CommonEvent event) {
  if (event == CloseAnyButtons) return ButtonType::All;
  if (event == CloseRankBoard) return false;
  return {};
}

} // namespace

void UI_Common::AllClosePopUp() {
  // Popups that close now must not close the windows below them too.
  if (SupportManager::instance) SupportManager::instance->FirstInitChecker(true);
  for (const CommonEvent event : closing) {
    EventManager::instance().PostEvent(eEventMainKey::EMK_COMMON_UI, event, ClosingValue(event));
  }
}
