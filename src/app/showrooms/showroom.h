#pragma once
#include "engine/scene/object.h"

class Label;

// Controls the showroom of widgets: fills its list, and shows what the user does.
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

// A unit with a name tag.
class ShowroomUnit : public Component {
 public:
  static void Describe(Kind<ShowroomUnit>& kind);

  void OnLateFrame() override;
  void Say(const std::string& text);

  Ref<Label> tag;
  float height = 2.1f; // height of the tag in metres
  std::string name;
};
