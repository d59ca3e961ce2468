/*
 * Draws a gauge by changing the width of a cover that lies over its empty part, and previews a
 * gain with a second strip. SetValue sets the cover and the text together. SetAddValue keeps its
 * amounts for the calls that follow, such as AddExpGauge, which takes the maximum from there. The
 * gain's methods do nothing to the bar if the template has no strip for it.
 */
#include "ui/widgets/ui_gaugebar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Gaugebar);

void UI_Gaugebar::Describe(Kind<UI_Gaugebar>& kind) {
  kind.Widget("Gauge", &UI_Gaugebar::gaugeSprite);
  kind.Widget("SpriteValue", &UI_Gaugebar::valueSprite);
}

void UI_Gaugebar::OnCreate() {
  valueLabel = FindWidget<Label>(Object(), "LabelValue");
  activeValueSprite = FindWidget<Sprite>(Object(), "SpriteActiveValue");
  width = gaugeSprite->Width();
  // The cover is placed at the gauge's right end, since x = 0 is the middle.
  valueSprite->Object().SetLocalPosition({width / 2, 0, 0});
  valueSprite->SetWidth(0);
  SetShown(activeValueSprite, false);
}

void UI_Gaugebar::SetWidth(Sprite& sprite, float share) const {
  sprite.SetWidth(std::trunc(share * width));
}

void UI_Gaugebar::SetText(std::string_view text) {
  if (valueLabel) valueLabel->SetText(text);
}

void UI_Gaugebar::Calculate(float value) {
  // The cover takes what the value leaves: 0.25 gives a cover of 0.75 of the width.
  SetWidth(*valueSprite, 1 - std::clamp(value, 0.0f, 1.0f));
}

void UI_Gaugebar::SetValue(float value, bool visible) {
  Calculate(value);
  VisibleText(visible);
  SetText(Format("{0}%", Truncate<int>(value * 100)));
}

void UI_Gaugebar::SetValue(int src, int dest, bool visible) {
  Calculate(Share(src, dest));
  VisibleText(visible);
  SetLabel(src, dest);
}

void UI_Gaugebar::VisibleText(bool visible) {
  SetShown(valueLabel, visible);
}

void UI_Gaugebar::SetLabel(int src, int dest) {
  SetText(Format("{0}/{1}", src, dest));
}

void UI_Gaugebar::InitGaugeBar() {
  for (const Ref<Sprite>& sprite : {gaugeSprite, valueSprite, activeValueSprite}) SetShown(sprite, true);
}

void UI_Gaugebar::ShowGain(float from, float share) {
  if (!activeValueSprite) return;
  SceneObject& gain = activeValueSprite->Object();
  gain.SetActive(true);
  // Moves the strip to where the gain begins, measured from the middle: 0.2 on a gauge 200 wide
  // gives -60.
  gain.SetLocalPosition({(from - 0.5f) * gaugeSprite->Width(), gain.LocalPosition().y, 0});
  SetWidth(*activeValueSprite, share);
}

void UI_Gaugebar::ClearAddLabel() {
  if (!activeValueSprite) return;
  activeValueSprite->SetWidth(0);
  SetShown(activeValueSprite, false);
}

// With 20 of 100 and a gain of 30, the strip starts at 0.2 and is 0.3 long, and the cover takes
// the other 0.5. With 80 of 100 and a gain of 50, the total of 1.3 passes the maximum, so the
// strip starts at 0 and shows the remaining 0.3.
void UI_Gaugebar::SetAddValue(int src, int dest, int changeValue) {
  if (!activeValueSprite) return;
  srcAmount = src;
  destAmount = dest;
  if (changeValue < 0) return ClearAddLabel();
  const float before = std::clamp(Share(src, dest), 0.0f, 1.0f);
  // The sum is made in 64 bits, as two large ints could overflow.
  const float after = Share<std::int64_t>(std::int64_t{src} + changeValue, dest);
  const bool overflows = after > 1;
  const float from = overflows ? 0 : before;
  const float gain = overflows ? after - std::trunc(after) : after - before;
  ShowGain(from, gain);
  SetWidth(*valueSprite, after == 1 ? 0 : 1 - (from + gain));
  // After an overflow the old fill is hidden, because the strip now stands for a new bar.
  SetShown(gaugeSprite, !overflows && before > 0);
  SetShown(valueSprite, before + gain != 0);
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
  // The fill grows by the seconds that pass, so a share of 0.2 takes 0.2 seconds.
  for (float fill = 0; fill < share; fill += Time().delta) {
    ShowGain(from, fill);
    co_await NextFrame();
  }
  // The loop stops short of the share, so the exact end is drawn here.
  ShowGain(from, share);
}
