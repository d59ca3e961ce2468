/*
 * Lists the stats in rows and compares two sets of values: the server's and `curStatusData`, a
 * copy that takes in the planned points. OnCreate builds the rows under the group of their tab.
 * InitStatusInfo renews the copy, UpdateStatusInfo calculates the planned points into it, and
 * SetStatus writes the rows and marks the differences. UpdateBuff and EnableDemonform change one
 * part of the copy and then repeat the last update with the remembered points.
 */
#include "gear/hero/ui_popup_status_info.h"

#include <cmath>

#include "engine/base/color.h"
#include "engine/base/number.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "player/account/user_info.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_StatusRow);
COMPONENT(UI_PopupStatusInfo);

namespace {

constexpr Color normal = FromRgb(210, 210, 219), changed = FromRgb(122, 254, 44);

} // namespace

void UI_StatusRow::Describe(Kind<UI_StatusRow>& kind) {
  kind.Widget("icon", &UI_StatusRow::icon);
  kind.Widget("lb_title", &UI_StatusRow::titleLabel);
  kind.Widget("lb_value", &UI_StatusRow::valueLabel);
  kind.Widget("Heading", &UI_StatusRow::heading);
}

// Both labels get the title, because only SetValue learns whether the row is a heading and which
// of the two to show.
void UI_StatusRow::Show(const StatusLine& line) {
  titleLabel->SetText(line.title);
  heading->SetText(line.title);
  icon->Object().SetActive(!line.icon.empty());
  if (!line.icon.empty()) CommonMethod::SetSprite(icon, line.icon);
}

void UI_StatusRow::SetValue(std::string_view value, bool isChanged) {
  valueLabel->SetText(value);
  heading->Object().SetActive(value.empty()); // rows without a value are headings
  titleLabel->Object().SetActive(!value.empty());
  valueLabel->color = isChanged ? changed : normal;
}

void UI_PopupStatusInfo::Describe(Kind<UI_PopupStatusInfo>& kind) {
  kind.Widget("Scroll View", &UI_PopupStatusInfo::view);
  kind.Member("groups", &UI_PopupStatusInfo::groups);
  kind.Member("tabs", &UI_PopupStatusInfo::tabs);
  kind.Operation("OnTapDetailInfo", &UI_PopupStatusInfo::OnTapDetailInfo);
}

void UI_PopupStatusInfo::OnCreate() {
  const auto pattern = LoadTemplate("Prefabs/OutGame/CharacterManagement/StatusRow");
  for (StatusLine& line : StatusLines()) {
    // The tab's number is the index of its group, so `groups` must follow the order of
    // StatusInfoViewTab.
    SceneObject& group = *groups[static_cast<std::size_t>(line.tab)];
    const auto row = pattern->CopyUnder(group, SceneObject::Place::Zero)->Get<UI_StatusRow>();
    row->Show(line);
    // The line is moved away here, so Show has to use it before.
    lines.push_back({std::move(line), row});
  }
  // Arrange each group once, after all its rows exist.
  for (const auto& group : groups) group->Get<ChildLayout>()->Reposition();
  OnTapDetailInfo(static_cast<int>(tabType));
}

void UI_PopupStatusInfo::OnTapDetailInfo(int tab) {
  tabType = StatusInfoViewTab{tab};
  // `groups` and `tabs` run in parallel, so each group needs a button at the same index.
  for (std::size_t i = 0; i < groups.size(); ++i) {
    const bool isChosen = static_cast<int>(i) == tab;
    groups[i]->SetActive(isChosen);
    tabs[i]->SetSprite(Button::State::Normal, isChosen ? "btn_set_01" : "btn_set_02");
  }
  // The groups share one scroll view, so reset it for the group that is now visible.
  view->Reset();
}

void UI_PopupStatusInfo::InitStatusInfo(bool isServer, const BodyStats& planned) {
  // This drops what UpdateBuff, EnableDemonform and earlier plans have changed in the copy.
  curStatusData = UserInfo::instance().GetCurrentCharacterStatusData();
  UpdateStatusInfo(isServer, planned);
}

void UI_PopupStatusInfo::UpdateStatusInfo(bool isServer, const BodyStats& planned) {
  isServerData = isServer;
  // Remember the points with their fractions; only the calculation below cuts them, so 12.7 counts
  // as 12.
  curStats = planned;
  // Use whole points, as the server does.
  curStatusData.CalculateBodyStat(std::trunc(planned[0]), std::trunc(planned[1]), std::trunc(planned[2]),
                                  std::trunc(planned[3]));
  curStatusData.totalPower_Server = UserInfo::instance().GetCurrentCharacterStatus().TotalPower;
  SetStatus();
}

void UI_PopupStatusInfo::SetStatus() {
  const StatusData& server = UserInfo::instance().GetCurrentCharacterStatusData();
  for (const Line& line : lines) {
    const std::string now = line.what.value(server);
    // The texts are compared, not the numbers, so a change too small to be displayed isn't marked.
    // With server data both texts are the same and no row is marked.
    const std::string then = isServerData ? now : line.what.value(curStatusData);
    line.row->SetValue(then, then != now);
  }
}

void UI_PopupStatusInfo::UpdateBuff() {
  curStatusData.buffStatus = UserInfo::instance().GetCurrentCharacterBuffStatus();
  UpdateStatusInfo(isServerData, curStats);
}

void UI_PopupStatusInfo::EnableDemonform(bool on) {
  curStatusData.demonformStatus.EnableAddStatus(on);
  UpdateStatusInfo(isServerData, curStats);
}

// Cuts off the fraction and doesn't redraw the rows. The value lasts until the next
// UpdateStatusInfo, which takes it from UserInfo again.
void UI_PopupStatusInfo::SetTotalPower_Server(float power) {
  curStatusData.totalPower_Server = Truncate<std::int32_t>(power);
}

float UI_PopupStatusInfo::GetTotalPower(bool isServerPower) const {
  const float power = curStatusData.GetTotalPower(true);
  if (isServerPower) return power;
  const StatusData& unplanned = UserInfo::instance().GetCurrentCharacterStatusData();
  // Only the difference between the two calculated powers is added. With 1000 from the server,
  // 1250 calculated with the plan and 1200 without it, the result is 1050.
  return power + curStatusData.GetCalculateTotalPower() - unplanned.GetCalculateTotalPower();
}
