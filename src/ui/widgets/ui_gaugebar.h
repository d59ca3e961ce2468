#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// A bar of three sprites: "Gauge" at full width, "SpriteValue" that covers its empty part from the right, and
// "SpriteActiveValue" that shows a gain. The last one and "LabelValue" may be left out.
class UI_Gaugebar : public Component {
 public:
  static void Describe(Kind<UI_Gaugebar>& kind);
  void OnCreate() override;

  void Calculate(float value);
  void SetValue(float value, bool visible); // "25%"; nothing calls this
  void SetValue(int src, int dest, bool visible); // "1/4"
  void VisibleText(bool visible);
  void SetLabel(int src, int dest);
  void InitGaugeBar(); // nothing calls this

  // The preview of a gain.
  void SetAddValue(int src, int dest, int changeValue);
  void SetAddValueMaxLavel(); // nothing calls this
  void SetLabel_AddNum(int addValue) { SetLabel(srcAmount + addValue, destAmount); } // nothing calls this
  void ClearAddLabel();
  // Fills the rest of this bar, then that many whole bars, then a part of the last one. A whole bar takes a
  // second.
  Routine AddExpGauge(float srcRate, float increase, float restRate);

 private:
  void SetText(std::string_view text);
  void SetWidth(Sprite& sprite, float share) const;
  void ShowGain(float from, float share);
  Routine FillGain(float from, float share);

  Ref<Sprite> gaugeSprite, valueSprite, activeValueSprite;
  Ref<Label> valueLabel;
  float width = 0;
  int srcAmount = 0, destAmount = 0; // values of the last preview
};
