#include "ui/widgets/ui_gaugebar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Gaugebar);

void UI_Gaugebar::Describe(Kind<UI_Gaugebar>& kind) {
  kind.Widget("Gauge", &UI_Gaugebar::sprite_gauge);
  kind.Widget("SpriteValue", &UI_Gaugebar::sprite_value);
}

void UI_Gaugebar::OnCreate() {
  label_value = FindWidget<Label>(Object(), "LabelValue");
  sprite_activeValue = FindWidget<Sprite>(Object(), "SpriteActiveValue");
  width = sprite_gauge->Width();
  sprite_value->Object().SetLocalPosition({width / 2, 0, 0});
  sprite_value->SetWidth(0);
  SetShown(sprite_activeValue, false);
}

void UI_Gaugebar::SetWidth(Sprite& sprite, float share) const {
  sprite.SetWidth(std::trunc(share * width));
}

void UI_Gaugebar::SetText(std::string_view text) {
  if (label_value) label_value->SetText(text);
}

void UI_Gaugebar::Calculate(float value_) {
  SetWidth(*sprite_value, 1 - std::clamp(value_, 0.0f, 1.0f));
}

void UI_Gaugebar::SetValue(float value_, bool visible_) {
  Calculate(value_);
  VisibleText(visible_);
  SetText(Format("{0}%", Truncate<int>(value_ * 100)));
}

void UI_Gaugebar::SetValue(int src, int dest, bool visible_) {
  Calculate(Share(src, dest));
  VisibleText(visible_);
  SetLabel(src, dest);
}

void UI_Gaugebar::VisibleText(bool visible_) {
  SetShown(label_value, visible_);
}

void UI_Gaugebar::SetLabel(int src, int dest) {
  SetText(Format("{0}/{1}", src, dest));
}

void UI_Gaugebar::InitGaugeBar() {
  for (const Ref<Sprite>& sprite : {sprite_gauge, sprite_value, sprite_activeValue}) SetShown(sprite, true);
}

void UI_Gaugebar::ShowGain(float from, float share) {
  if (!sprite_activeValue) return;
  SceneObject& gain = sprite_activeValue->Object();
  gain.SetActive(true);
  gain.SetLocalPosition({(from - 0.5f) * sprite_gauge->Width(), gain.LocalPosition().y, 0});
  SetWidth(*sprite_activeValue, share);
}

void UI_Gaugebar::ClearAddLabel() {
  if (!sprite_activeValue) return;
  sprite_activeValue->SetWidth(0);
  SetShown(sprite_activeValue, false);
}

void UI_Gaugebar::SetAddValue(int src, int dest, int changeValue) {
  if (!sprite_activeValue) return;
  srcAmount = src;
  destAmount = dest;
  if (changeValue < 0) return ClearAddLabel();
  const float before = std::clamp(Share(src, dest), 0.0f, 1.0f);
  const float after = Share<std::int64_t>(std::int64_t{src} + changeValue, dest);
  const bool overflows = after > 1;
  const float from = overflows ? 0 : before;
  const float gain = overflows ? after - std::trunc(after) : after - before;
  ShowGain(from, gain);
  SetWidth(*sprite_value, after == 1 ? 0 : 1 - (from + gain));
  SetShown(sprite_gauge, !overflows && before > 0);
  SetShown(sprite_value, before + gain != 0);
}

void UI_Gaugebar::SetAddValueMaxLavel() {
  ShowGain(0, 1);
  SetText("MAX");
}

Routine UI_Gaugebar::AddExpGauge(float srcRate, float increase, float restRate) {
  co_await FillGain(srcRate, 1 - srcRate);
  SetValue(0, destAmount, true);
  for (int bar = 0; bar < Truncate<int>(increase); ++bar) co_await FillGain(0, 1);
  co_await FillGain(0, restRate);
}

Routine UI_Gaugebar::FillGain(float from, float share) {
  for (float fill = 0; fill < share; fill += Time().delta) {
    ShowGain(from, fill);
    co_await NextFrame();
  }
  ShowGain(from, share);
}
