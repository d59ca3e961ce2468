// Requests to the common windows that carry one value at most.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"

using enum CommonEvent;

namespace {

void Post(CommonEvent event, Value param = {}) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_COMMON_UI, event, std::move(param));
}

} // namespace

void CommonMethod::CreateEventOpenTooltip(std::string_view content) {
  Post(OpenTooltip, content);
}

void CommonMethod::CreateEventOpenTooltipDebug(std::string_view content) {
  CreateEventOpenTooltip(content);
}

void CommonMethod::CreateEventOpenTooltip_Manual(std::string_view content) {
  Post(OpenToolTip_Manual, content);
}

void CommonMethod::CreateEventCloseTooltip_Manual() {
  Post(CloseToolTip_Manual);
}

void CommonMethod::CreateEventCloseTooltipIconDesc() {
  Post(ClosePopup_IconDesc);
}

void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content) {
  Post(OpenTooltip_Purple, content);
}

void CommonMethod::CreateEventOpenTooltip_Hilight(std::string_view content) {
  Post(OpenTooltip_Hilight, content);
}

void CommonMethod::CreateEventOpenSystemNotice(std::string_view notice) {
  Post(OpenSystemNotice, notice);
}

void CommonMethod::CreateEventCloseSystemNotice() {
  Post(CloseSystemNotice);
}

void CommonMethod::CreateEventOpenNotice(std::string_view notice) {
  Post(OpenNotice, notice);
}

void CommonMethod::CreateEventCloseNotice() {
  Post(CloseNotice);
}

void CommonMethod::CreateEventOpenCenterNotice(std::string_view notice) {
  Post(OpenCenterNotice, notice);
}

void CommonMethod::CreateEventCloseCenterNotice() {
  Post(CloseCenterNotice);
}

void CommonMethod::CreateEventOpenLeftNotice(std::string_view notice) {
  Post(OpenLeftNotice, notice);
}

void CommonMethod::CreateEventCloseLeftNotice() {
  Post(CloseLeftNotice);
}

void CommonMethod::CreateEventCloseLog() {
  Post(CloseLog);
}

void CommonMethod::CreateEventCloseTooltip_TwoBtn() {
  Post(CloseTooltipTwoBtn);
}

void CommonMethod::CreateEventClosePopup_TwoBtn() {
  Post(ClosePopupTwoBtn);
}

void CommonMethod::CreateEventCloseTitlePopup_OneBtn() {
  Post(CloseTitlePopupOneBtn);
}

void CommonMethod::CreateEventCloseTitlePopup_TwoBtn() {
  Post(CloseTitlePopupTwoBtn);
}

void CommonMethod::CreateEventClosePopupTwoButtonCost() {
  Post(ClosePopup_TwoButton_Cost);
}

void CommonMethod::CreateEventControllInputLimitation(bool isOpen, float alpha) {
  Post(isOpen ? OpenControllInputLimitation : CloseControllInputLimitation, alpha);
}

void CommonMethod::CreateEventClosePopupDetailItem() {
  Post(ClosePopup_DetailItem);
}

void CommonMethod::CreateEventClosePopupSimpleItem() {
  Post(ClosePopup_SimpleItem);
}

void CommonMethod::CreateEventCloseImmediatelyEquipItem() {
  Post(CloseImmediatelyEquipItem);
}

void CommonMethod::CreateEventCloseSelectUseItem() {
  Post(ClosePopupSelectUseItem);
}

void CommonMethod::CreateEventClosePopupLevelUpSimple() {
  Post(ClosePopup_LevelUp_Simple);
}

void CommonMethod::CreateEventCloseIncreasedCombatPower() {
  Post(CloseCombatPowerIncrease);
}

void CommonMethod::CreateEventClosePopupUserInfoDetail() {
  Post(ClosePopup_UserInfo_Detail);
}

void CommonMethod::CreateEventOpenPopup_SelectPlayerForPK() {
  Post(OpenPopup_SelectPlayerForPK);
}

void CommonMethod::CreateEventChangeTarget_SelectPlayerForPK(std::uint32_t target) {
  Post(ChangeTarget_SelectPlayerForPK, target);
}

void CommonMethod::CreateEventClosePopup_SelectPlayerForPK() {
  Post(ClosePopup_SelectPlayerForPK);
}

void CommonMethod::CreateEventClosePopupAreaName() {
  Post(ClosePopup_AreaName);
}

void CommonMethod::CreateEventClosePopupStageStart() {
  Post(ClosePopup_StageStart);
}

void CommonMethod::CreateEventOpenPopupCount(std::int32_t count) {
  Post(OpenPopup_Count, count);
}

void CommonMethod::CreateEventCloseMonsterAdvent() {
  Post(CloseMonsterAdvent);
}

void CommonMethod::CreateEventOpenRandomBoss(std::string_view notice) {
  Post(OpenTooltip_RandomBossBeforShow, notice);
}

void CommonMethod::CreateEventCloseRandomBoss() {
  Post(CloseTooltip_RandomBossBeforShow);
}

void CommonMethod::CreateEventCloseRandomBossShow() {
  Post(CloseTooltip_RandomBossShow);
}

void CommonMethod::CreateEventClosePopupConversation() {
  Post(CloseConversation);
}

void CommonMethod::CreateEventCloseAnyButtons(ButtonType type) {
  Post(CloseAnyButtons, type);
}

void CommonMethod::CreateEventCloseQuestReward_Simple() {
  Post(CloseQuestReward_Simple);
}

void CommonMethod::CreateEventCloseAchievement() {
  Post(CloseAchievement);
}

void CommonMethod::CreateEventOpenUnLock(std::string_view desc) {
  Post(OpenPopupUnlockPush, desc);
}

void CommonMethod::CreateEventCloseUnLock() {
  Post(CloseUnLock);
}

void CommonMethod::CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend) {
  Post(OpenGuildAttendance, attend);
}

void CommonMethod::CreateEventCloseGuildAttendance() {
  Post(CloseGuildAttendance);
}

void CommonMethod::CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guild_info) {
  Post(OpenGuildInfo, guild_info);
}

void CommonMethod::CreateEventCloseGuildInfo() {
  Post(CloseGuildInfo);
}

void CommonMethod::CreateEventCloseGuildWarNotice() {
  Post(CloseGuildWarNotice);
}

void CommonMethod::CreateEventOpenMail() {
  Post(OpenMail);
}

void CommonMethod::CreateEventCloseMail() {
  Post(CloseMail);
}

void CommonMethod::CreateEventOpenSendMail(Value param) {
  Post(OpenSendMail, std::move(param));
}

void CommonMethod::CreateEventCloseSendMail() {
  Post(CloseSendMail);
}

void CommonMethod::CreateEventOpenEventBoard() {
  Post(OpenEventBoard);
}

void CommonMethod::CreateEventChangeSelectDayEventBoard(std::int32_t day) {
  Post(ChangeSelectDayEventBoard, day);
}

void CommonMethod::CreateEventCloseEventBoard() {
  Post(CloseEventBoard);
}

void CommonMethod::CreateEventOpenRankBoard() {
  Post(OpenRankBoard, true);
}

void CommonMethod::CreateEventCloseRankBoard() {
  Post(CloseRankBoard, false);
}

void CommonMethod::CreateEventOpenAttendance() {
  Post(OpenAttendance);
}

void CommonMethod::CreateEventCloseAttendance() {
  Post(CloseAttendance);
}

void CommonMethod::CreateEventCloseEvent() {
  Post(ClosePopupEvent);
}

void CommonMethod::CreateEventCloseWebView() {
  Post(ClosePopupWebView);
}

void CommonMethod::CreateEventOpenPopup_AdPopcorn(std::string_view param) {
  Post(OpenPopup_AdPopcorn, param);
}

void CommonMethod::CreateEventClosePopup_AdPopcorn() {
  Post(ClosePopup_AdPopcorn);
}

void CommonMethod::CreateEventOpenFirstUpdate() {
  Post(OpenFirstUpdate);
}

void CommonMethod::CreateEventCloseFirstUpdate() {
  Post(CloseFirstUpdate);
}

void CommonMethod::CreateEventOpenLoading() {
  Post(OpenLoading);
}

void CommonMethod::CreateEventCloseLoading() {
  Post(CloseLoading);
}

void CommonMethod::CreateEventUIFirstInitCheck() {
  Post(UIFirstInitCheck);
}

void CommonMethod::CreateEventOpenOption() {
  Post(OpenOption);
}

void CommonMethod::CreateEventCloseOption() {
  Post(CloseOption);
}
