/*
 * Fills one row that compares a stat before and after an improvement: new value, change in
 * brackets, dot and arrow. `ShowKept` reuses `Show` with two equal values and then replaces what
 * doesn't suit an unchanged stat.
 */
#include "gear/upgrade/option_change_row.h"

#include <cmath>

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"

COMPONENT(OptionChangeRow);

void OptionChangeRow::Describe(Kind<OptionChangeRow>& kind) {
  kind.Widget("lb_option_name_n_value", &OptionChangeRow::beforeText);
  kind.Widget("lb_add_value", &OptionChangeRow::afterText);
  kind.Widget("icon_arrow", &OptionChangeRow::arrowIcon);
  kind.Widget("icon_option", &OptionChangeRow::dotIcon);
}

void OptionChangeRow::Show(std::int32_t statusId, float before, float after) {
  // Both values lose their fraction before the subtraction, so the change is between whole parts:
  // 10.6 to 11.2 gives 1, not 0.6.
  const float change = std::trunc(after) - std::trunc(before);
  beforeText->SetText(GameItem::GetItemOptionText(statusId, after));
  afterText->SetText(fmt::format(
      "({})", GameItem::GetItemOptionText(statusId, std::abs(change), {.name = false, .sign = false})));
  afterText->color = change > 0   ? FromRgb(75, 255, 100)
                     : change < 0 ? FromRgb(255, 25, 25)
                                  : FromRgb(255, 255, 255);
  dotIcon->SetName(after < before ? "window/Icon_Dot_02" : "window/Icon_Dot_01");
  // Equal values hide the arrow, so the sprite and the flip set below don't matter for them.
  arrowIcon->Object().SetActive(before != after);
  arrowIcon->SetName(after > before ? "window/Btn_Arrow_02" : "window/Btn_Arrow_03");
  arrowIcon->Object().SetLocalScale({1, after > before ? 1 : -1, 1});
}

void OptionChangeRow::ShowKept(std::int32_t statusId, float value) {
  // Has to run first, since it sets the text and the dot that the next lines replace.
  Show(statusId, value, value);
  afterText->SetText("");
  dotIcon->SetName("window/Icon_Dot_02"); // icon for an unchanged stat
}
