/*
 * Keeps an on/off state in step with its mark, its listeners and the other toggles of its group.
 * Clicks end in Set, which clears the group before it changes the toggle itself. Enabled toggles
 * stand in one shared list, which Chosen and Others search, so OnEnable and OnDisable must stay
 * paired.
 */
#include "engine/widgets/toggle.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"

COMPONENT(Toggle);

namespace {

std::vector<Ref<Toggle>>& LiveToggles() {
  static std::vector<Ref<Toggle>> toggles;
  return toggles;
}

} // namespace

void Toggle::Describe(Kind<Toggle>& kind) {
  kind.Extends<Control>();
  kind.Name("toggle");
  kind.Member("on", &Toggle::on);
  kind.Member("group", &Toggle::group);
  kind.Member("canBeNone", &Toggle::canBeNone);
  kind.Member("mark", &Toggle::mark);
  kind.Member("change", &Toggle::change);
  kind.Setting("text", &Toggle::SetText);
}

Ref<Toggle> Toggle::Chosen(int group) {
  const auto& all = LiveToggles();
  const auto chosen =
      std::ranges::find_if(all, [group](const auto& toggle) { return toggle->group == group && toggle->on; });
  return chosen == all.end() ? nullptr : *chosen;
}

void Toggle::AddParts() {
  SceneObject& object = Object();
  const bool isBare = object.ChildCount() == 0;
  if (!object.Get<Widget>()) object.Add<Sprite>().SetName("common/check_box");
  object.GetOrAdd<TouchArea>();
  if (!mark) mark = object.Find("Checked");
  // `isBare` was read before any part was added. An object that came with children but without
  // "Checked" gets no mark.
  if (mark || !isBare) return;
  mark = AddSpriteBelow(object, "Checked", "common/check").Object();
}

void Toggle::SetText(std::string_view text) {
  Caption(Object()).SetText(text);
}

// Returns the other toggles of the group. Several windows use the same group numbers, so a visible toggle
// only counts the visible ones and those beside it. A hidden toggle only counts the nearest ones in the tree.
std::vector<Ref<Toggle>> Toggle::Others() const {
  if (group == 0) return {};
  const auto isNoOther = [this](const Ref<Toggle>& toggle) {
    return toggle->group != group || toggle == Ref<const Toggle>(*this);
  };
  std::vector<Ref<Toggle>> others;
  // A hidden toggle climbs until some parent has others below it. A visible one looks only below
  // its direct parent and then adds the live list, so a toggle can be in the result twice; the
  // second entry is skipped once the first has switched it off.
  for (Ref<SceneObject> above = Object().Parent(); above && others.empty(); above = above->Parent()) {
    std::ranges::remove_copy_if(above->GetAllBelow<Toggle>(true), std::back_inserter(others), isNoOther);
    if (Live()) break;
  }
  if (Live()) std::ranges::remove_copy_if(LiveToggles(), std::back_inserter(others), isNoOther);
  return others;
}

void Toggle::Set(bool newState) {
  if (newState == on) return;
  // While the others' listeners run, this toggle is still off, so Chosen may return null to them.
  if (newState) SwitchOthersOff();
  Change(newState);
}

void Toggle::SwitchOthersOff() {
  for (const Ref<Toggle>& other : Others()) {
    // Listeners run inside this loop and may remove toggles, so each reference is checked again.
    // Others returns its own vector, which stays intact when the live list changes.
    if (other && other->on) other->Change(false);
  }
}

void Toggle::Change(bool newState) {
  on = newState;
  Show();
  // Changes before OnStart are silent, because OnStart reports the state that results from them.
  if (started) CallListeners();
}

void Toggle::CallListeners() {
  const AsCurrentControl current(Object());
  change.Run(on);
}

void Toggle::Show() {
  if (mark) mark->SetActive(on);
}

void Toggle::OnEnable() {
  LiveToggles().emplace_back(*this);
  Show();
}

void Toggle::OnStart() {
  started = true;
  if (on) SwitchOthersOff();
  CallListeners();
}

void Toggle::OnDisable() {
  std::erase(LiveToggles(), Ref<Toggle>(*this));
}

void Toggle::OnClick() {
  if (!Enabled() || (on && group != 0 && !canBeNone)) return;
  // The hook still sees the old state in On().
  if (whenClicked) whenClicked(*this);
  Set(!on);
}
