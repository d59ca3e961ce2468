#include "ui/widgets/dim_button.h"

#include "core/common_method.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "net/ask_once.h"
#include "protocol/wire/protocol_ids.h"

COMPONENT(DimButton);

void DimButton::Describe(Kind<DimButton>& kind) {
  kind.Member("cover", &DimButton::cover);
  kind.Member("asks", &DimButton::asks);
}

void DimButton::AllowWhile(std::function<bool()> holds) {
  rule = std::move(holds);
  Show();
}

void DimButton::AllowUnless(std::function<std::string()> reason) {
  if (!whyNot) Cover().click.Add(*this, [this] { TellReason(); });
  whyNot = std::move(reason);
  AllowWhile([this] { return whyNot().empty(); });
}

// A button without a cover gets one that isn't seen.
TouchArea& DimButton::Cover() {
  if (cover) return cover->GetOrAdd<TouchArea>();
  cover = NewObject("Cover", Object());
  TouchArea& area = cover->Add<TouchArea>();
  const Rect own = Object().Get<TouchArea>()->LocalRect();
  area.SetRect(own.Center(), {own.width, own.height});
  return area;
}

void DimButton::TellReason() const {
  const std::string reason = whyNot();
  if (!reason.empty()) CommonMethod::CreateEventOpenTooltip(reason);
}

void DimButton::Allow(bool allowed) {
  AllowWhile([allowed] { return allowed; });
}

bool DimButton::IsAllowed() const {
  return std::ranges::none_of(asks, IsAsked) && (!rule || rule());
}

void DimButton::Show() const {
  const auto button = Object().Get<Button>();
  const bool allowed = IsAllowed();
  if (button && button->Touchable() != allowed) button->SetTouchable(allowed);
  if (cover && cover->Active() == allowed) cover->SetActive(!allowed);
}
