#pragma once
#include "engine/widgets/control.h"
#include "engine/widgets/sprite.h"

// Shows a part of a whole, 0 to 1, with a sprite that it fills.
class ProgressBar : public Control {
 public:
  static void Describe(Kind<ProgressBar>& kind);

  float Value() const { return value; }
  void SetValue(float newValue);
  // Without running the handlers of a change.
  void SetQuietly(float newValue);

  void AddParts() override;
  void OnCreate() override { Show(); }

  Ref<Sprite> bar;
  Handlers<float> change;

 protected:
  virtual void Show();

 private:
  float value = 0;
};

// A bar whose value a finger sets.
class Slider : public ProgressBar {
 public:
  static void Describe(Kind<Slider>& kind);

  void AddParts() override;
  void OnPress(const Touch& touch) override { Follow(touch); }
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  float DragStart() const override { return 0; }

  int steps = 0; // values that a finger can choose; 0 for any
  bool vertical = false;
  Ref<SceneObject> thumb; // stands where the bar ends
  Handlers<> dragFinished; // the finger has let go

 protected:
  void Show() override;

 private:
  void Follow(const Touch& touch);
};
