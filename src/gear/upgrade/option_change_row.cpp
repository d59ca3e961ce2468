#include "gear/upgrade/option_change_row.h"

#include <cmath>

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"

COMPONENT(OptionChangeRow);

void OptionChangeRow::Describe(Kind<OptionChangeRow>& kind) {
  kind.Widget("lb_option_name_n_value", &OptionChangeRow::before_text);
  kind.Widget("lb_add_value", &OptionChangeRow::after_text);
  kind.Widget("icon_arrow", &OptionChangeRow::icon_arrow);
  kind.Widget("icon_option", &OptionChangeRow::icon_dot);
}

void OptionChangeRow::Show(std::int32_t statusId, float before, float after) {
  const float change = std::trunc(after) - std::trunc(before);
  before_text->SetText(GameItem::GetItemOptionText(statusId, after));
  after_text->SetText(fmt::format(
      "({})", GameItem::GetItemOptionText(statusId, std::abs(change), {.name = false, .sign = false})));
  after_text->color = change > 0   ? FromRgb(75, 255, 100)
                      : change < 0 ? FromRgb(255, 25, 25)
                                   : FromRgb(255, 255, 255);
  icon_dot->SetName(after < before ? "window/Icon_Dot_02" : "window/Icon_Dot_01");
  icon_arrow->Object().SetActive(before != after);
  icon_arrow->SetName(after > before ? "window/Btn_Arrow_02" : "window/Btn_Arrow_03");
  icon_arrow->Object().SetLocalScale({1, after > before ? 1 : -1, 1});
}

void OptionChangeRow::ShowKept(std::int32_t statusId, float value) {
  Show(statusId, value, value);
  after_text->SetText("");
  icon_dot->SetName("window/Icon_Dot_02"); // icon for an unchanged stat
}
