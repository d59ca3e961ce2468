#pragma once
#include "engine/object.h"

class Label;

// Brings the showroom scene to life: fills its list, keeps the name tags over the units, and tells what the
// player does.
class Showroom : public Component {
 public:
  static void Describe(Kind<Showroom>& kind);

  void OnCreate() override;
  void OnLateFrame() override;

  void OnName();
  void OnTab();
  void OnVolume();
  void OnRow();
  void OnSlot();
  void OnCancel();
  void OnGreet();

  std::vector<Ref<SceneObject>> units, tags;
  Ref<Label> news, volumeText;
};
