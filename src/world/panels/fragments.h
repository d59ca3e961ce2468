#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
class AlphaTween;
class Label;
struct Receive_MFragmentInfo;

// Shows how many memory fragments the hero has.
class UI_WorldMapFragmentInfo : public Component {
 public:
  static inline Ref<UI_WorldMapFragmentInfo> instance;

  static void Describe(Kind<UI_WorldMapFragmentInfo>& kind);
  void OnCreate() override { instance = *this; }

  void GetFragment(const Receive_MFragmentInfo& info, float /*height*/);
  void GetFragment_Test(Vec2 position, float height, int count); // shows the plus above the hero
  void ReceivedFragmentCount(int count);
  Routine DisplayCount(int count);

 private:
  void PickUp(const Vec3& place, int count);

  Ref<Label> lbl_fragCount;
  Ref<AlphaTween> shown;
};

// A plus that fades above the place where a fragment was picked up.
class UI_WorldMap_FragUI : public Component {
 public:
  static inline Ref<UI_WorldMap_FragUI> instance;

  static void Describe(Kind<UI_WorldMap_FragUI>& kind);
  void OnCreate() override;
  void OnLateFrame() override;

  void DisplayFragmentUI(const Vec3& position);
  void NofityTweenAlpha_Off();

 private:
  Ref<SceneObject> obj_plus;
  bool isDisplayed = false;
  Vec3 uiPosition{0}; // position in the world
};

// An empty component that marks the hero's part of a field's HUD.
class UI_WorldMap_FieldUserInfo : public Component {
 public:
  static void Describe(Kind<UI_WorldMap_FieldUserInfo>&) {}
};
