#include "gear/items/ui_compare_value.h"

#include "core/helpers/common_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CompareValue);

namespace {

constexpr double unitScale = 0.01;

} // namespace

void UI_CompareValue::Describe(Kind<UI_CompareValue>& kind) {
  kind.Widget("LB_Value", &UI_CompareValue::lb_AddValue);
  kind.Widget("Sprite_Arrow", &UI_CompareValue::spt_Arrow);
}

void UI_CompareValue::InitCompareValue(double compareValue, double orgValue, std::string_view revision_unit) {
  const double difference = compareValue - orgValue;
  ShowText(difference, CommonMethod::ExchangeToString(static_cast<float>(std::abs(difference)), revision_unit,
                                                      unitScale, 2, "", 0));
  ShowArrow(std::trunc(difference));
}

void UI_CompareValue::InitCompareValue(double compareValue, double orgValue, std::int32_t status_id) {
  const double difference = compareValue - orgValue;
  ShowText(difference, GameItem::GetItemOptionText(status_id, static_cast<float>(std::abs(difference)),
                                                   {.name = false, .sign = false}));
  ShowArrow(difference);
}

void UI_CompareValue::ShowText(double difference, std::string_view text) {
  if (!lb_AddValue) return;
  SetShown(lb_AddValue, difference != 0);
  lb_AddValue->SetText(text);
  lb_AddValue->color = difference > 0 ? FromRgb(95, 235, 86) : CommonData::color_lack;
}

void UI_CompareValue::ShowArrow(double difference) {
  if (!spt_Arrow) return;
  SetShown(spt_Arrow, difference != 0);
  spt_Arrow->SetName(difference > 0 ? "Btn_Arrow_02" : "Btn_Arrow_03");
  spt_Arrow->style.flipX = difference > 0;
  spt_Arrow->style.flipY = difference < 0;
}
