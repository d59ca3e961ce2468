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
  if (cover && !whyNot) cover->GetOrAdd<TouchArea>().click.Add(*this, [this] { TellReason(); });
  whyNot = std::move(reason);
  AllowWhile([this] { return whyNot().empty(); });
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
