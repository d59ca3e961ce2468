#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// Lays out the currencies of a top bar: those that are switched off go, and the others close up to the right.
class UI_TopMenu_Position : public Component {
 public:
  using Slots = std::vector<Ref<SceneObject>>; // from the left; some may be missing

  static void Describe(Kind<UI_TopMenu_Position>& kind);
  void OnCreate() override;
  void OnStart() override { SetTopMenu(); }

  void SetTopMenu();
  // The red ruby's group carries the second currency of a category that has no use for red rubies.
  void SetStoreTopMenu(int displayWealth, int displayRedruby, int displayWealth2);
  void SetTopMenuPostion(const Slots& slots) const;
  void SetTopMenuAnchorGroupPostion(const Slots& slots) const;

 private:
  Slots AllGroups() const { return {group_goldLeftWealth, group_gold, group_greenRuby, group_redRuby}; }

  Ref<SceneObject> group_goldLeftWealth, group_gold, group_greenRuby, group_redRuby;
  std::vector<float> popupTopMenuPositionX; // as the layout has them
  Ref<SceneObject> topMenuAnchorGroupsPositionObj;
};
