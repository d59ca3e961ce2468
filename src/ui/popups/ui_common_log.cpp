/*
 * Collects the values of OpenLog events and shows them as lines in a scroll view. Each event adds
 * one entry to lst_log and one line to currentLabel, and that list's size decides when AddLabel
 * starts a fresh label below the older ones. The close button just toggles the frame's opacity, so
 * lines keep arriving while it is faded.
 */
#include "ui/popups/ui_common_log.h"

#include "engine/host/application.h"
#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"

COMPONENT(UI_CommonLog);

namespace {

constexpr std::size_t max_log_count_at_one_panel = 100;
constexpr float fadedOut = 0.01f;

} // namespace

void UI_CommonLog::Describe(Kind<UI_CommonLog>& kind) {
  kind.Widget("SpriteFrame", &UI_CommonLog::frame);
  kind.Widget("Lines/ScrollView", &UI_CommonLog::scrollView);
  kind.Widget("LabelLog", &UI_CommonLog::logLabel);
  kind.Operation("OnClickClose", &UI_CommonLog::OnClickClose);
}

void UI_CommonLog::RegisterEventObject() {
  Listen(CommonEvent::OpenLog, &UI_CommonLog::EventOpen);
  Listen(CommonEvent::CloseLog, &UI_CommonLog::EventClose);
}

void UI_CommonLog::EventOpen(const EventParam& param) {
  if (!hasDeveloperTools) return; // the log would cover the title screen
  Show();
  const Value& line = param.param;
  const bool isText = line.FitFor<std::string>() == Value::Fit::Exact;
  lst_log.push_back(isText ? std::optional(TextOf(param)) : std::nullopt);
  // True for entries 1, 101, 201 and so on, so the first entry creates currentLabel before the
  // next lines use it.
  if (lst_log.size() % max_log_count_at_one_panel == 1) AddLabel();
  const bool isNumber = line.FitFor<double>() != Value::Fit::None;
  currentLabel->SetText(currentLabel->Text() + "\n" +
                        (isNumber ? fmt::to_string(line.As<double>()) : TextOf(param)));
}

void UI_CommonLog::AddLabel() {
  // The new label starts below the older ones: heights of 200.7 and 150.2 put it at y = -350.
  float above = 0;
  for (const Ref<SceneObject>& item : lst_scroll_item)
    above += std::trunc(item->Get<TouchArea>()->LocalRect().height);
  const Ref<SceneObject> item = logLabel->CopyUnder(scrollView);
  item->SetLocalPosition({0, -above, 0});
  item->SetActive(true);
  currentLabel = item->GetBelow<Label>(true);
  lst_scroll_item.push_back(item);
}

void UI_CommonLog::OnClickClose() {
  close = !close;
  frame->SetAlpha(close ? fadedOut : 1);
}
