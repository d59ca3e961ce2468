#pragma once
#include "engine/scene/object.h"

class Label;

// Brings the showroom scene to life: fills its list, and tells what the player does.
class Showroom : public Component {
 public:
  static void Describe(Kind<Showroom>& kind);

  void OnCreate() override;

  void OnName();
  void OnTab();
  void OnVolume();
  void OnSort();
  void OnRow();
  void OnSlot();
  void OnCancel();
  void OnGreet();

  Ref<Label> news, volumeText;
};

// A unit with its name over it.
class ShowroomUnit : public Component {
 public:
  static void Describe(Kind<ShowroomUnit>& kind);

  void OnLateFrame() override;
  void Say(const std::string& text);

  Ref<Label> tag;
  float height = 2.1f; // of the tag, in metres
  std::string name;
};
