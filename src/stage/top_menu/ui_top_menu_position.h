#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// Arranges the currencies of a top bar. Hides those that are switched off, and moves the others to the right.
class UI_TopMenu_Position : public Component {
 public:
  using Slots = std::vector<Ref<SceneObject>>; // from the left; some may be missing

  static void Describe(Kind<UI_TopMenu_Position>& kind);
  void OnCreate() override;
  void OnStart() override { SetTopMenu(); }

  void SetTopMenu();
  // If a category of the shop doesn't use red rubies, their group shows its second currency.
  void SetStoreTopMenu(int displayWealth, int displayRedruby, int displayWealth2);
  void SetTopMenuPostion(const Slots& slots) const;
  void SetTopMenuAnchorGroupPostion(const Slots& slots) const;

 private:
  Slots AllGroups() const { return {group_goldLeftWealth, goldGroup, greenRubyGroup, redRubyGroup}; }

  Ref<SceneObject> group_goldLeftWealth, goldGroup, greenRubyGroup, redRubyGroup;
  std::vector<float> popupTopMenuPositionX; // x of each group, as the layout has placed them
  Ref<SceneObject> topMenuAnchorGroupsPositionObj;
};
