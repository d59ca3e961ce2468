/*
 * Runs banners that close after a while, and holds the clock that they share. An Open event fills
 * in the widgets and calls ShowFor, which schedules InvokeClosePanel. That only posts the banner's
 * Close event, so the timer ends in the same handler as any other request to close. OnFrame tells
 * CountTime whether the banner is hidden, and CountTime puts off the closing for as long as it is.
 */
#include "features/notices/timed_banners.h"

#include "core/events/callbacks.h"
#include "core/events/event_params.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/item_popups.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelGuildWarNotice);
COMPONENT(UI_PanelAchivement);
COMPONENT(UI_PanelMonsterAdvent);
COMPONENT(UI_PanelUnLock);

using enum UI_PanelGuildWarNotice::GuildWarNotice;

namespace {

constexpr double warNoticeSeconds = 5, achievementSeconds = 12, adventSeconds = 2, unlockSeconds = 12;
constexpr double secondsOfLateTaps = 2,
                 secondsToRead = secondsOfLateTaps + 2; // time to read the banner, and to tap it

struct WarHeadline {
  UI_PanelGuildWarNotice::GuildWarNotice kind;
  std::string_view frame, text;
  Color color;
};

// EventOpen searches these rows by kind, so a new GuildWarNotice value needs a row here to be
// shown. Only the texts of MemberKilled and MemberKill receive names.
constexpr WarHeadline warHeadlines[] = {
    {Participation, "headline_popup_04", "IDS_Notice3_RequestWar", FromRgb(167, 218, 159)},
    {Matching, "headline_popup_02", "IDS_GuildWar_Notice_Prepare", FromRgb(232, 208, 149)},
    {BattleStart, "headline_popup_03", "IDS_GuildWar_Notice_War", FromRgb(255, 123, 88)},
    {BattleEnd, "headline_popup_03", "IDS_Notice3_WarOver", FromRgb(255, 123, 88)},
    {MemberKilled, "headline_popup_03", "IDS_Notice3_Killed", FromRgb(255, 123, 88)},
    {MemberKill, "headline_popup_03", "IDS_FreeBattle_KillPoint_another", FromRgb(255, 255, 88)},
};

void GoToUnlockedContent(UI_MainCategory& menu) {
  const eEventDelegate content = AlarmMessageManager::instance().unlocked;
  CloseUIAll();
  CommonMethod::ResetNavController(); // stop the walk to a quest, or it may close the window
  menu.ExecuteEvent(content);
}

} // namespace

// CloseLater cancels and schedules the call by this name, so the strings must match. The derived
// banners take the operation over with Extends.
void TimedBanner::Describe(Kind<TimedBanner>& kind) {
  kind.Operation("InvokeClosePanel", &TimedBanner::InvokeClosePanel);
}

void TimedBanner::ShowFor(double seconds) {
  secondsLeft = seconds;
  Show();
  CloseLater();
}

void TimedBanner::CloseLater() {
  // Without this, the call from an earlier opening or an earlier hidden frame would still close
  // the banner at its old time.
  CancelCalls("InvokeClosePanel");
  CallLater("InvokeClosePanel", secondsLeft);
}

// While the banner is hidden, each frame schedules the closing anew, secondsLeft from now, so it
// doesn't come due. While it is visible, the last scheduled call stands, and secondsLeft only
// records what a later hiding has to restore. A war notice of 5 seconds that is covered after 3
// gets max(2, 4) = 4 seconds when it reappears.
void TimedBanner::CountTime(bool isHidden) {
  if (isHidden) return CloseLater();
  // The lower limit doesn't prolong a banner that is never covered. A monster's banner starts with
  // 2 seconds and its first visible frame raises secondsLeft to 4, but the call that ShowFor
  // scheduled still comes after 2.
  secondsLeft = std::max(secondsLeft - Time().delta, secondsToRead);
}

void TimedBanner::OnFrame() {
  CountTime(YieldsToWindows());
}

void UI_PanelGuildWarNotice::Describe(Kind<UI_PanelGuildWarNotice>& kind) {
  kind.Extends<TimedBanner>();
  kind.Widget("SpriteFrame", &UI_PanelGuildWarNotice::frame);
  kind.Widget("SpriteFrame/LabelNotice", &UI_PanelGuildWarNotice::label);
}

void UI_PanelGuildWarNotice::RegisterEventObject() {
  Listen(CommonEvent::OpenGuildWarNotice, &UI_PanelGuildWarNotice::EventOpen);
  Listen(CommonEvent::CloseGuildWarNotice, &CommonPopup::Close);
}

void UI_PanelGuildWarNotice::EventOpen(const EventParamGuildWarNotice& param) {
  const auto* headline = std::ranges::find(warHeadlines, GuildWarNotice{param.notice}, &WarHeadline::kind);
  // An unknown number leaves a headline that is already open untouched, along with its time.
  if (headline == std::end(warHeadlines)) return;
  std::vector<std::string> names;
  if (headline->kind == MemberKilled || headline->kind == MemberKill) {
    names = {param.killed_member, TextOr(param.killer, "IDS_NotName_Display_001")};
    // The two texts take the names in opposite order. If A was killed by B, MemberKilled gets A, B
    // and MemberKill gets B, A.
    if (headline->kind == MemberKill) std::ranges::reverse(names);
  }
  frame->SetName(headline->frame);
  label->SetText(Text(headline->text, names));
  label->color = headline->color;
  ShowFor(warNoticeSeconds);
}

void UI_PanelAchivement::Describe(Kind<UI_PanelAchivement>& kind) {
  kind.Extends<TimedBanner>();
  kind.Widget("SpriteFrame", &UI_PanelAchivement::growth);
  kind.Widget("SpriteFrame/LabelAchievement", &UI_PanelAchivement::label);
  kind.Operation("OnClickGo", &UI_PanelAchivement::OnClickGo);
}

void UI_PanelAchivement::RegisterEventObject() {
  Listen(CommonEvent::OpenAchievement, &UI_PanelAchivement::EventOpen);
  Listen(CommonEvent::CloseAchievement, &UI_PanelAchivement::EventClose);
}

void UI_PanelAchivement::EventOpen(const EventParamAchievement& param) {
  achievementDelete = param.achievement_delete;
  label->SetText(param.achievement);
  ShowFor(achievementSeconds);
  growth->Restart();
}

void UI_PanelAchivement::EventClose() {
  achievementDelete = {};
  Close();
}

void UI_PanelAchivement::OnClickGo() {
  InvokeClosePanel();
  // Runs a copy, so that the action may close or reopen the banner, which changes
  // achievementDelete, without replacing the delegate that is running.
  if (const VoidVoidDelegate go = achievementDelete) go();
}

void UI_PanelMonsterAdvent::Describe(Kind<UI_PanelMonsterAdvent>& kind) {
  using Self = UI_PanelMonsterAdvent;
  kind.Extends<TimedBanner>();
  kind.Widget("SpriteFrame", &Self::fade);
  kind.Widget("SpriteFrame/SpriteMonsterBG", &Self::growth);
  kind.Widget("SpriteFrame/SpriteMonsterBG/SpriteMonsterIcon", &Self::icon);
  kind.Widget("SpriteFrame/LabelTitle", &Self::title);
  kind.Widget("SpriteFrame/LabelDesc", &Self::description);
  kind.Operation("OnClickMove", &Self::OnClickMove);
}

void UI_PanelMonsterAdvent::RegisterEventObject() {
  Listen(CommonEvent::OpenMonsterAdvent, &UI_PanelMonsterAdvent::EventOpen);
  Listen(CommonEvent::CloseMonsterAdvent, &UI_PanelMonsterAdvent::EventClose);
}

void UI_PanelMonsterAdvent::EventOpen(const EventParamMonsterAdvent& param) {
  moveDelete = param.move_delete;
  CommonMethod::SetSprite(icon, param.monster_icon_sprite);
  title->SetText(param.title);
  description->SetText(param.desc);
  ShowFor(adventSeconds);
  growth->Restart();
  fade->Restart();
}

void UI_PanelMonsterAdvent::EventClose() {
  moveDelete = {};
  Close();
}

void UI_PanelMonsterAdvent::OnClickMove() {
  InvokeClosePanel();
  if (moveDelete) moveDelete();
}

void UI_PanelUnLock::Describe(Kind<UI_PanelUnLock>& kind) {
  kind.Extends<TimedBanner>();
  kind.Widget("Frame/SpriteFrame", &UI_PanelUnLock::fade);
  kind.Widget("Frame/SpriteFrame/SpriteHeadline/Label", &UI_PanelUnLock::headline);
  kind.Widget("Frame/SpriteFrame/LabelDesc", &UI_PanelUnLock::description);
  kind.Widget("Frame/SpriteFrame/GoButton", &UI_PanelUnLock::goButton);
  kind.Member("slotFX", &UI_PanelUnLock::slotFX);
  kind.Operation("UnlockEventClick", &UI_PanelUnLock::UnlockEventClick);
}

void UI_PanelUnLock::RegisterEventObject() {
  Listen(CommonEvent::OpenUnLock, &UI_PanelUnLock::EventOpen);
  Listen(CommonEvent::CloseUnLock, &UI_PanelUnLock::EventClose);
}

// Hides the banner while a reward or a new level is announced, or while equipment is offered in its place.
void UI_PanelUnLock::OnFrame() {
  const auto offer = UI_Panel_ImmediatelyEquipItem::instance;
  const bool isOffered = offer && offer->Object().Active();
  const bool isHidden = YieldsToWindows(isOffered || AlarmMessageManager::instance().IsTellingInCenter());
  // The player may still tap the equipment that was offered here.
  if (isOffered) tapsFrom = RealTime() + secondsOfLateTaps;
  // tapsFrom moves on in each frame in which equipment is offered, so the button stays blocked
  // until 2 seconds after the offer. The banner then still has at least 4 seconds from the same
  // moment, which leaves 2 for a tap.
  goButton->SetTouchable(RealTime() >= tapsFrom);
  // Takes the place of the call in TimedBanner::OnFrame. That one must not run as well, or a
  // visible frame would count twice.
  CountTime(isHidden);
}

void UI_PanelUnLock::EventOpen(const EventParamUnLock& param) {
  headline->SetText(Text("IDS_Unlock_Title"));
  description->SetText(param.unlock);
  ShowFor(unlockSeconds);
  fade->Restart();
  SetShown(slotFX, true);
}

void UI_PanelUnLock::EventClose() {
  SetShown(slotFX, false);
  Close();
  // The alarm manager has to learn of the closing whether a tap or the timer caused it. The timer
  // gets here through the CloseUnLock event.
  AlarmMessageManager::instance().isShowingUnlocked = false;
}

void UI_PanelUnLock::UnlockEventClick() {
  LogMgr::Log(LogEnum::Default, "Event!!!!!");
  EventClose(); // close the banner first, because opening the content may already show the next one
  if (UI_MainCategory::instance) GoToUnlockedContent(*UI_MainCategory::instance);
}
