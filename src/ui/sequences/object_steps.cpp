/*
 * Makes the objects of a result step visible, either a number of them in turn or a single one by
 * index. OnCreate sets their first state, SetData stores the value, and Activate and
 * SequenceUpdate then show what it asks for.
 */
#include "ui/sequences/object_steps.h"

COMPONENT(UI_SequenceObjectVisible);
COMPONENT(UI_SequenceObjectVisibleGroup);

namespace {

void ShowAll(const std::vector<Ref<SceneObject>>& objects, bool shown) {
  for (const Ref<SceneObject>& object : objects) object->SetActive(shown);
}

} // namespace

void UI_SequenceObjectVisible::Describe(Kind<UI_SequenceObjectVisible>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("obj_Visibles", &UI_SequenceObjectVisible::obj_Visibles);
  kind.Member("startVisibleTime", &UI_SequenceObjectVisible::startVisibleTime);
  kind.Member("visibleTime", &UI_SequenceObjectVisible::visibleTime);
}

void UI_SequenceObjectVisible::OnCreate() {
  ShowAll(obj_Visibles, currentSequenceComplete);
}

void UI_SequenceObjectVisible::SetSequenceTime(float waitTime, float orderTime) {
  completedWait = waitTime;
  // A positive time from the template takes precedence over orderTime.
  if (visibleTime <= 0) visibleTime = orderTime;
}

void UI_SequenceObjectVisible::SetData(std::int64_t data, bool isClear) {
  isStageClear = isClear;
  visibleCount = data;
}

bool UI_SequenceObjectVisible::HasNothingToShow() const {
  return obj_Visibles.empty() || (sequenceType == E_Result_Sequence::CLEARGRADE && !isStageClear);
}

void UI_SequenceObjectVisible::Activate() {
  // Completes at once, without waiting for completedWait.
  if (HasNothingToShow()) return Deacitvate();
  visibleIndex = 0;
}

void UI_SequenceObjectVisible::SequenceUpdate() {
  if (currentSequenceComplete || !HasWaited(isStart ? startVisibleTime : visibleTime)) return;
  // The first wait only ends the start phase. With startVisibleTime 1 and visibleTime 0.5, the
  // objects appear after about 1.5 and 2 seconds.
  if (std::exchange(isStart, false)) {
    currentTime = 0;
  } else if (visibleIndex < std::min(visibleCount, std::ssize(obj_Visibles))) {
    obj_Visibles[visibleIndex++]->SetActive(true);
    currentTime = 0;
  } else {
    // currentTime isn't reset here, so this branch runs in each further frame until completedWait
    // has passed as well.
    currentVisibleTime += Time().delta;
    if (currentVisibleTime >= completedWait) Deacitvate();
  }
}

void UI_SequenceObjectVisible::Skip() {
  UI_Sequence::Skip();
  if (HasNothingToShow()) return;
  // The smaller of the two limits the index: a value of 5 with 3 objects shows 3.
  for (std::int64_t i = 0; i < std::min(visibleCount, std::ssize(obj_Visibles)); ++i)
    obj_Visibles[i]->SetActive(true);
}

void UI_SequenceObjectVisibleGroup::Describe(Kind<UI_SequenceObjectVisibleGroup>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("obj_Text", &UI_SequenceObjectVisibleGroup::obj_Text);
  kind.Member("waitTime", &UI_SequenceObjectVisibleGroup::waitTime);
}

void UI_SequenceObjectVisibleGroup::OnCreate() {
  ShowAll(obj_Text, false);
}

void UI_SequenceObjectVisibleGroup::Activate() {
  // An index outside the group shows nothing, but the step still waits and completes.
  if (textType >= 0 && textType < std::ssize(obj_Text)) obj_Text[textType]->SetActive(true);
}

void UI_SequenceObjectVisibleGroup::SequenceUpdate() {
  if (HasWaited(waitTime)) currentSequenceComplete = true;
}
