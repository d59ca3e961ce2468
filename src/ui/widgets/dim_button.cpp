/*
 * Disables a button by a rule and tells the player why. The Allow functions store the rule and its
 * reason, and Show applies the result of IsAllowed to the button and its cover. While the button
 * is disabled, the cover is shown and takes the touch that leads to ShowReason.
 */
#include "ui/widgets/dim_button.h"

#include "core/events/notices.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "net/ask_once.h"
#include "net/just_answered.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/widgets/widget_sounds.h"

COMPONENT(DimButton);

void DimButton::Describe(Kind<DimButton>& kind) {
  kind.Member("cover", &DimButton::cover);
  kind.Member("asks", &DimButton::asks);
  kind.Member("pause", &DimButton::pause);
}

void DimButton::AllowWhile(std::function<bool()> holds, std::string_view key) {
  rule = std::move(holds);
  // The key is copied because the view may be gone when the player touches the button. Its text is
  // looked up only then.
  Explain(key.empty() ? nullptr : std::function([key = std::string(key)] { return Text(key); }));
  Show();
}

void DimButton::Allow(bool allowed, std::string_view key) {
  AllowWhile([allowed] { return allowed; }, key);
}

void DimButton::AllowUnless(std::function<std::string()> reason) {
  // An empty text means that nothing speaks against the button.
  rule = [this] { return whyNot().empty(); };
  Explain(std::move(reason));
  Show();
}

void DimButton::Explain(std::function<std::string()> reason) {
  whyNot = std::move(reason);
  // The handler is added only once, however often the rule changes. It reads whyNot at the touch,
  // so it finds the latest reason.
  if (whyNot && !std::exchange(tellsWhy, true)) Cover().click.Add(*this, [this] { ShowReason(); });
}

// Returns the area that takes touches while the button is disabled. A button without a cover gets an
// invisible one of its own size, because the window behind it may take touches.
TouchArea& DimButton::Cover() {
  if (cover) return cover->GetOrAdd<TouchArea>();
  // Stored in the member so that Show hides and shows this cover like one from the template.
  cover = NewObject("Cover", Object());
  cover->Add<Widget>().SetDepth(Object().Get<Widget>()->Depth());
  TouchArea& area = cover->Add<TouchArea>();
  const Rect own = Object().Get<TouchArea>()->LocalRect();
  area.SetRect(own.Center(), {own.width, own.height});
  return area;
}

void DimButton::ShowReason() const {
  // If the rule holds, the button is only waiting for a request, and there is no reason to tell.
  if (!whyNot || rule()) return;
  UI_ButtonSound::PlayFor(*this);
  CommonMethod::CreateEventOpenTooltip(whyNot());
}

bool DimButton::IsAllowed() const {
  const auto isBusy = [this](WorldMap_CM_Protocol request) {
    return IsAsked(request) || WasJustAnswered(request, pause);
  };
  // The rule isn't called while a request is busy. Without a rule, only the requests count.
  return std::ranges::none_of(asks, isBusy) && (!rule || rule());
}

void DimButton::Show() const {
  const auto button = Object().Get<Button>();
  const bool allowed = IsAllowed();
  if (button && button->Touchable() != allowed) button->SetTouchable(allowed);
  if (cover && cover->Active() == allowed) cover->SetActive(!allowed);
}

void AllowTouch(const Button& button, bool allowed, std::string_view whyNot) {
  button.Object().GetOrAdd<DimButton>().Allow(allowed, whyNot);
}
