#pragma once
#include "engine/widgets/control.h"
#include "engine/widgets/sprite.h"

// Shows a value from 0 to 1 by filling a sprite.
class ProgressBar : public Control {
 public:
  static void Describe(Kind<ProgressBar>& kind);

  float Value() const { return value; }
  void SetValue(float newValue);
  // Sets the value without running the handlers of a change.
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

// A bar whose value the player sets with a finger.
class Slider : public ProgressBar {
 public:
  static void Describe(Kind<Slider>& kind);

  void AddParts() override;
  void OnPress(const Touch& touch) override { Follow(touch); }
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  float DragStart() const override { return 0; }

  int steps = 0; // number of values that the player can choose; 0: any value
  bool vertical = false;
  Ref<SceneObject> thumb; // placed at the end of the filled part
  Handlers<> dragFinished; // the player has lifted the finger

 protected:
  void Show() override;

 private:
  void Follow(const Touch& touch);
};
