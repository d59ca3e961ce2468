/*
 * Turns the difference of two numbers into a label and an arrow. Both InitCompareValue overloads
 * subtract orgValue from compareValue, format the absolute difference as text, and pass the signed
 * one on to ShowText and ShowArrow, which take color and direction from its sign.
 */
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
  kind.Widget("LB_Value", &UI_CompareValue::addValueLabel);
  kind.Widget("Sprite_Arrow", &UI_CompareValue::arrowSprite);
}

void UI_CompareValue::InitCompareValue(double compareValue, double orgValue, std::string_view revisionUnit) {
  const double difference = compareValue - orgValue;
  ShowText(difference, CommonMethod::ExchangeToString(static_cast<float>(std::abs(difference)), revisionUnit,
                                                      unitScale, 2, "", 0));
  // Truncation makes the arrow ignore fractions: a difference of 0.4 still shows its text, but
  // becomes 0 here and hides the arrow.
  ShowArrow(std::trunc(difference));
}

void UI_CompareValue::InitCompareValue(double compareValue, double orgValue, std::int32_t statusId) {
  const double difference = compareValue - orgValue;
  // The text carries no sign, so a loss of 5 reads like a gain of 5 and the color and arrow must
  // tell them apart.
  ShowText(difference, GameItem::GetItemOptionText(statusId, static_cast<float>(std::abs(difference)),
                                                   {.name = false, .sign = false}));
  ShowArrow(difference);
}

void UI_CompareValue::ShowText(double difference, std::string_view text) {
  if (!addValueLabel) return;
  SetShown(addValueLabel, difference != 0);
  addValueLabel->SetText(text);
  addValueLabel->color = difference > 0 ? FromRgb(95, 235, 86) : CommonData::color_lack;
}

void UI_CompareValue::ShowArrow(double difference) {
  if (!arrowSprite) return;
  SetShown(arrowSprite, difference != 0);
  arrowSprite->SetName(difference > 0 ? "Btn_Arrow_02" : "Btn_Arrow_03");
  arrowSprite->style.flipX = difference > 0;
  arrowSprite->style.flipY = difference < 0;
}
