#include "stage/top_menu/ui_top_menu_position.h"

#include "engine/scene/kind.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/system_values.h"

COMPONENT(UI_TopMenu_Position);

namespace {

using Slots = UI_TopMenu_Position::Slots;

constexpr std::int32_t redRubyCommand = 8, greenRubyCommand = 73;

bool IsSwitchedOff(std::int32_t command) {
  return CommandNumber(command) == 0;
}

// Shows or hides the group. Removes it from `slots` if it is hidden, so that others can take its place.
void Show(Slots& slots, Ref<SceneObject> group, bool shown) {
  if (!group) return;
  group->SetActive(shown);
  if (!shown) std::erase(slots, group);
}

// Calls `put` with each group and the index of its place. The last group gets the last place.
void FromTheRight(const Slots& slots, std::size_t places, const auto& put) {
  for (auto group = slots.rbegin(); group != slots.rend() && places > 0; ++group) {
    if (*group) put(**group, --places);
  }
}

} // namespace

void UI_TopMenu_Position::Describe(Kind<UI_TopMenu_Position>& kind) {
  kind.Member("group_goldLeftWealth", &UI_TopMenu_Position::group_goldLeftWealth);
}

void UI_TopMenu_Position::OnCreate() {
  // In a lobby of single play, the bar shows the number of plays first. Windows' bars don't have that group.
  const auto plays = UI_TopMenu::IsContentLobby() ? Object().Find("InfoGroup/Group_Count") : nullptr;
  if (plays) group_goldLeftWealth = plays;
  goldGroup = Object().Find("InfoGroup/Group_Gold");
  greenRubyGroup = Object().Find("InfoGroup/Group_Cash");
  redRubyGroup = Object().Find("InfoGroup/Group_Cash_2");
  topMenuAnchorGroupsPositionObj = Object().Find("InfoGroup/Right_Groups");
  for (const auto& group : AllGroups()) {
    if (group) popupTopMenuPositionX.push_back(group->LocalPosition().x);
  }
}

void UI_TopMenu_Position::SetTopMenu() {
  Slots slots = AllGroups();
  if (IsSwitchedOff(redRubyCommand)) Show(slots, redRubyGroup, false);
  if (IsSwitchedOff(greenRubyCommand)) Show(slots, greenRubyGroup, false);
  if (topMenuAnchorGroupsPositionObj) return SetTopMenuAnchorGroupPostion(slots);
  SetTopMenuPostion(slots);
}

void UI_TopMenu_Position::SetStoreTopMenu(int displayWealth, int displayRedruby, int displayWealth2) {
  Slots slots = AllGroups();
  Show(slots, group_goldLeftWealth, displayWealth >= 1);
  Show(slots, redRubyGroup, displayRedruby >= 1);
  if (displayRedruby < 1 && displayWealth2 > 0) {
    slots.insert(slots.begin(), redRubyGroup);
    Show(slots, redRubyGroup, true);
  }
  if (IsSwitchedOff(greenRubyCommand)) Show(slots, greenRubyGroup, false);
  SetTopMenuPostion(slots);
}

void UI_TopMenu_Position::SetTopMenuPostion(const Slots& slots) const {
  FromTheRight(slots, popupTopMenuPositionX.size(), [this](SceneObject& group, std::size_t place) {
    Vec3 position = group.LocalPosition();
    position.x = popupTopMenuPositionX[place];
    group.SetLocalPosition(position);
  });
}

void UI_TopMenu_Position::SetTopMenuAnchorGroupPostion(const Slots& slots) const {
  if (!topMenuAnchorGroupsPositionObj) return;
  FromTheRight(slots, topMenuAnchorGroupsPositionObj->ChildCount(),
               [this](SceneObject& group, std::size_t place) {
                 group.SetParent(topMenuAnchorGroupsPositionObj->Child(place), KeepPose::Local);
                 group.SetLocalPosition(Vec3(0));
               });
}
