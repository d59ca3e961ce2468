// Requests to the common windows that carry one value at most.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/common_events.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenTooltip(std::string_view content) {
  // Of the requests here, only this one notes a tap reply; the other tooltips just post.
  TapReply::Note();
  PostCommonEvent(OpenTooltip, content);
}

void CommonMethod::CreateEventOpenTooltip_Manual(std::string_view content) {
  // Has a closing request of its own, which the purple and the highlighted tooltip lack.
  PostCommonEvent(OpenToolTip_Manual, content);
}

void CommonMethod::CreateEventCloseTooltip_Manual() {
  PostCommonEvent(CloseToolTip_Manual);
}

void CommonMethod::CreateEventOpenTooltip_Purple(std::string_view content) {
  // Sends only the text. A duration needs the overload that fills an EventParamTooltipPurple.
  PostCommonEvent(OpenTooltip_Purple, content);
}

void CommonMethod::CreateEventOpenTooltip_Hilight(std::string_view content) {
  PostCommonEvent(OpenTooltip_Hilight, content);
}

void CommonMethod::CreateEventOpenSystemNotice(std::string_view notice) {
  PostCommonEvent(OpenSystemNotice, notice);
}

void CommonMethod::CreateEventOpenNotice(std::string_view notice) {
  PostCommonEvent(OpenNotice, notice);
}

void CommonMethod::CreateEventCloseNotice() {
  PostCommonEvent(CloseNotice);
}

void CommonMethod::CreateEventOpenCenterNotice(std::string_view notice) {
  PostCommonEvent(OpenCenterNotice, notice);
}

void CommonMethod::CreateEventOpenLeftNotice(std::string_view notice) {
  PostCommonEvent(OpenLeftNotice, notice);
}

void CommonMethod::CreateEventCloseTooltip_TwoBtn() {
  PostCommonEvent(CloseTooltipTwoBtn);
}

void CommonMethod::CreateEventCloseTitlePopup_OneBtn() {
  // Names no question, so UI_TitlePopup_OneButton takes it as the end of the scene: the open
  // question and the waiting ones all end without an answer. To end a single question, the event
  // must carry its name.
  PostCommonEvent(CloseTitlePopupOneBtn);
}

void CommonMethod::CreateEventCloseTitlePopup_TwoBtn() {
  PostCommonEvent(CloseTitlePopupTwoBtn);
}

void CommonMethod::CreateEventClosePopupTwoButtonCost() {
  PostCommonEvent(ClosePopup_TwoButton_Cost);
}

// Raises the cover over the screen if isOpen is true and lowers it otherwise: (true, 0.5f) posts
// OpenControllInputLimitation with 0.5. Raises and lowerings must balance.
// CommonPopup::ShowUnderCover() therefore lowers one itself if its popup was already open.
void CommonMethod::CreateEventControllInputLimitation(bool isOpen, float alpha) {
  PostCommonEvent(isOpen ? OpenControllInputLimitation : CloseControllInputLimitation, alpha);
}

void CommonMethod::CreateEventClosePopupSimpleItem() {
  // Lowers no cover, because the request to open this popup raises none.
  // CreateEventClosePopupReward() has to do both.
  PostCommonEvent(ClosePopup_SimpleItem);
}

void CommonMethod::CreateEventClosePopupLevelUpSimple() {
  PostCommonEvent(ClosePopup_LevelUp_Simple);
}

void CommonMethod::CreateEventCloseIncreasedCombatPower() {
  PostCommonEvent(CloseCombatPowerIncrease);
}

void CommonMethod::CreateEventClosePopupUserInfoDetail() {
  // Leaves the cover alone, unlike CreateEventClosePopupUserInfo(), since the detailed popup is
  // requested without one.
  PostCommonEvent(ClosePopup_UserInfo_Detail);
}

void CommonMethod::CreateEventOpenPopup_SelectPlayerForPK() {
  PostCommonEvent(OpenPopup_SelectPlayerForPK);
}

void CommonMethod::CreateEventClosePopup_SelectPlayerForPK() {
  PostCommonEvent(ClosePopup_SelectPlayerForPK);
}

void CommonMethod::CreateEventClosePopupAreaName() {
  PostCommonEvent(ClosePopup_AreaName);
}

void CommonMethod::CreateEventClosePopupStageStart() {
  PostCommonEvent(ClosePopup_StageStart);
}

void CommonMethod::CreateEventOpenPopupCount(std::int32_t count) {
  // The number travels as an integer, so CommonPopup::TextOf() would return an empty string for
  // it.
  PostCommonEvent(OpenPopup_Count, count);
}

void CommonMethod::CreateEventOpenRandomBoss(std::string_view notice) {
  PostCommonEvent(OpenTooltip_RandomBossBeforShow, notice);
}

void CommonMethod::CreateEventClosePopupConversation() {
  PostCommonEvent(CloseConversation);
}

void CommonMethod::CreateEventCloseAnyButtons(ButtonType type) {
  // One closing event serves all types of buttons, so listeners have to look at the type.
  PostCommonEvent(CloseAnyButtons, type);
}

void CommonMethod::CreateEventCloseQuestReward_Simple() {
  PostCommonEvent(CloseQuestReward_Simple);
}

void CommonMethod::CreateEventCloseAchievement() {
  PostCommonEvent(CloseAchievement);
}

void CommonMethod::CreateEventOpenUnLock(std::string_view desc) {
  // The two directions have unlike event names: this posts OpenPopupUnlockPush, but the
  // counterpart posts CloseUnLock. Search for both when tracing the window.
  PostCommonEvent(OpenPopupUnlockPush, desc);
}

void CommonMethod::CreateEventCloseUnLock() {
  PostCommonEvent(CloseUnLock);
}

void CommonMethod::CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend) {
  // Only the pointer goes into the event, so listeners see the caller's container itself, not a
  // copy.
  PostCommonEvent(OpenGuildAttendance, attend);
}

void CommonMethod::CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guild_info) {
  PostCommonEvent(OpenGuildInfo, guild_info);
}

void CommonMethod::CreateEventOpenMail() {
  PostCommonEvent(OpenMail);
}

void CommonMethod::CreateEventOpenSendMail(Value param) {
  // A Value can hold different types, and the type isn't checked here: it has to be the one the
  // mail window expects.
  PostCommonEvent(OpenSendMail, std::move(param));
}

void CommonMethod::CreateEventOpenEventBoard(std::int32_t eventID) {
  PostCommonEvent(OpenEventBoard, eventID);
}

void CommonMethod::CreateEventOpenRankBoard() {
  // Callers have no say in the payload: the ranking gets true every time.
  PostCommonEvent(OpenRankBoard, true);
}

void CommonMethod::CreateEventOpenAttendance() {
  PostCommonEvent(OpenAttendance);
}

void CommonMethod::CreateEventCloseWebView() {
  PostCommonEvent(ClosePopupWebView);
}

void CommonMethod::CreateEventOpenPopup_AdPopcorn(std::string_view param) {
  PostCommonEvent(OpenPopup_AdPopcorn, param);
}

void CommonMethod::CreateEventOpenFirstUpdate() {
  PostCommonEvent(OpenFirstUpdate);
}

void CommonMethod::CreateEventCloseFirstUpdate() {
  PostCommonEvent(CloseFirstUpdate);
}

void CommonMethod::CreateEventOpenLoading() {
  // No time limit goes with the request. Closing takes a CloseLoading event, also when the awaited
  // work has failed.
  PostCommonEvent(OpenLoading);
}

void CommonMethod::CreateEventCloseLoading() {
  PostCommonEvent(CloseLoading);
}
