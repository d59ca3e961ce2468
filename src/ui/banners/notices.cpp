/*
 * Shows notices that arrive as events, either as a stack of short-lived lines or as text scrolling
 * through a strip, and switches the loading panel and the waiting ring. The stack moves a fixed
 * set of lines between noticeQueue, which holds the spare ones, and notices, which holds the shown
 * ones with the newest first. A ticker instead queues texts and shows them in turn on a single
 * label.
 */
#include "ui/banners/notices.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/tween.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "player/reset_on_sign_in.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

COMPONENT(CoversNotices);
COMPONENT(UI_Panel_SystemNotice);
COMPONENT(UI_PanelNotice);
COMPONENT(UI_PanelCenterNotice);
COMPONENT(UI_PanelLeftNotice);
COMPONENT(UI_PanelLoading);
COMPONENT(WaitingSign);

namespace {

constexpr float noticeSeconds = 5;

bool HoldsText(const EventParam& payload) {
  return payload.param.FitFor<std::string>() == Value::Fit::Exact;
}

const ResetOnSignIn noNotices([] {
  for (const Ref<Ticker>& ticker : FindAllInScene<Ticker>(true)) ticker->DropAll();
});

} // namespace

void UI_Panel_SystemNotice::OnCreate() {
  // Make one line more than there are slots, because a new line appears before the oldest one is removed.
  for (std::size_t i = 0; i <= pos.size(); ++i) {
    const Ref<SceneObject> line = Object().Find(fmt::format("LabelNotice{}", i + 1));
    noticeQueue.push_back({0, line->Get<Label>(), line->Get<AlphaTween>(), line->Get<PositionTween>()});
    noticeQueue.back().label->SetAlpha(0);
    if (i < pos.size()) pos[i] = line->LocalPosition();
  }
  CommonPopup::OnCreate();
}

void UI_Panel_SystemNotice::RegisterEventObject() {
  Listen(CommonEvent::OpenSystemNotice, &UI_Panel_SystemNotice::EventOpen);
  Listen(CommonEvent::CloseSystemNotice, &CommonPopup::Close);
}

void UI_Panel_SystemNotice::EventOpen(const EventParam& param) {
  if (!HoldsText(param)) return;
  const std::string text = TextOf(param);
  if (IsAnythingOpen() || CoversNotices::IsShown()) return CommonMethod::CreateEventOpenTooltip(text);
  Show();
  // A spare line is at hand here, because there is one more than there are slots and the surplus
  // is removed below before the next event.
  Notice& notice = notices.emplace_front(noticeQueue.front());
  noticeQueue.pop_front();
  notice.remained_time = noticeSeconds;
  notice.label->SetText(text);
  notice.label->Object().SetLocalPosition(pos[0]);
  notice.alpha->PlayForward();

  if (notices.size() > pos.size()) Remove(std::prev(notices.end()));
  // The newest line was put in slot 0 directly. Each older one moves on by one slot, so the second
  // newest goes from pos[0] to pos[1].
  for (std::size_t slot = 1; slot < notices.size(); ++slot) {
    PositionTween& move = *notices[slot].position;
    move.from = pos[slot - 1];
    move.to = pos[slot];
    move.Restart();
  }
}

void UI_Panel_SystemNotice::OnFrame() {
  if (notices.empty()) return;
  // The notice would cover buttons.
  if (IsAnythingOpen() || CoversNotices::IsShown()) return Close();
  // Lines start with the same time and enter at the front, so the one at the back runs out first.
  for (Notice& notice : notices) notice.remained_time -= Time().delta;
  while (!notices.empty() && notices.back().remained_time <= 0) Remove(std::prev(notices.end()));
  if (notices.empty()) Post(CommonEvent::CloseSystemNotice);
}

// Gives the lines back, or the next showing would start with too few spare ones.
void UI_Panel_SystemNotice::OnDisable() {
  while (!notices.empty()) Remove(notices.begin());
}

void UI_Panel_SystemNotice::Remove(std::deque<Notice>::iterator shown) {
  const Notice& notice = noticeQueue.emplace_back(*shown);
  notices.erase(shown);
  notice.label->SetText("");
  notice.alpha->PlayReverse();
  // Both ends are slot 0, where a line starts when it is used again, so the tween no longer points
  // to a later slot.
  notice.position->from = notice.position->to = pos[0];
}

void Ticker::Describe(Kind<Ticker>& kind) {
  kind.Widget("Panel_T", &Ticker::strip);
  kind.Widget("Panel_T/LabelNotice", &Ticker::label);
  kind.Widget("Panel_T/LabelNotice", &Ticker::scroll);
}

void Ticker::Register(CommonEvent openKey, CommonEvent closeKey) {
  closing = closeKey;
  scroll->finished.Add([this] { TweenEnd(); });
  Listen(openKey, &Ticker::EventOpen);
  Listen(closeKey, &CommonPopup::Close);
}

void Ticker::EventOpen(const EventParam& param) {
  if (IsOpen(Page::Shop) || !HoldsText(param)) return;
  // A text under way is left to finish while the new one waits in the queue.
  const bool scrolls = scroll->Enabled() && scroll->Factor() < 1;
  Show();
  noticeQueue.push_back(TextOf(param));
  if (!scrolls) UpdateNotice();
}

void Ticker::OnFrame() {
  if (!YieldsToWindows()) return;
  // A text counts as read once its right edge is inside the strip: with a strip of 400 and a label
  // of 100, from x = 150 on. It then makes way for the next, while an unread one is held at its
  // start until the ticker comes back.
  const bool wasRead = scroll->Current().x + label->Width() / 2 <= std::trunc(strip->Size().x) / 2;
  wasRead ? UpdateNotice() : scroll->Restart();
}

void Ticker::DropAll() {
  noticeQueue.clear();
  // With the scroll off, EventOpen starts the next text at once.
  scroll->SetEnabled(false);
  Close();
}

void Ticker::UpdateNotice() {
  if (noticeQueue.empty()) {
    scroll->SetEnabled(false); // otherwise the last text would scroll again before the next one
    return RunDry();
  }
  label->SetText(noticeQueue.front());
  noticeQueue.pop_front();
  // Computed after SetText, since the distance depends on the new width. A strip of 400 and a
  // label of 100 give a way from 250 to -250, just outside either edge.
  scroll->from = {(std::trunc(strip->Size().x) + label->Width()) / 2, 0, 0};
  scroll->to = -scroll->from;
  scroll->Restart();
}

void UI_PanelNotice::Describe(Kind<UI_PanelNotice>& kind) {
  kind.Extends<Ticker>();
}

void UI_PanelCenterNotice::Describe(Kind<UI_PanelCenterNotice>& kind) {
  kind.Extends<Ticker>();
}

void UI_PanelLeftNotice::Describe(Kind<UI_PanelLeftNotice>& kind) {
  kind.Extends<Ticker>();
}

void UI_PanelLoading::RegisterEventObject() {
  Listen(CommonEvent::OpenLoading, [this](EventParam&) { Show(); });
  Listen(CommonEvent::CloseLoading, &CommonPopup::Close);
}

void WaitingSign::Describe(Kind<WaitingSign>& kind) {
  kind.Widget("Ring", &WaitingSign::ring);
}

void WaitingSign::OnFrame() {
  constexpr double patience = 0.5; // seconds; usual answers come sooner
  // Only the ring is switched, since this object's OnFrame has to keep running to show it again.
  ring->SetActive(IsAnythingAsked(patience));
}
