/*
 * Fills a gauge while a hero wakes the statue, and shows a gift once the whole group is awake.
 * OnFrame tells heroes that they have come or gone; Activate starts the Fill routine, and
 * Deactivate breaks it off when the waker leaves. A full gauge leads to Complete, which switches
 * the collider off. That collider is the group's shared record of who still sleeps.
 */
#include "stage/gadgets/activate_guardian_object.h"

#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "engine/widgets/progress_bar.h"
#include "hud/stage/ui_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(ActivateGuardianObject);

void ActivateGuardianObject::Describe(Kind<ActivateGuardianObject>& kind) {
  kind.Extends<GadgetObject>();
  kind.Member("activateTime", &ActivateGuardianObject::activateTime);
  kind.Member("slider", &ActivateGuardianObject::slider);
  kind.Member("activateEffect", &ActivateGuardianObject::activateEffect);
  kind.Member("completeEffect", &ActivateGuardianObject::completeEffect);
  kind.Member("gift", &ActivateGuardianObject::gift);
  kind.Operation("Activate", &ActivateGuardianObject::Activate);
  kind.Operation("Deactivate", &ActivateGuardianObject::Deactivate);
}

void ActivateGuardianObject::OnCreate() {
  gadgetInfo = {Object(), E_GadgetType::GUARDIANWAKEUP};
  parent = Object().Parent();
  col = Object().Get<CapsuleCollider>();
}

void ActivateGuardianObject::OnFrame() {
  for (const auto& arrived : TakeAll(lsTriggerEnter)) arrived->Send("InGadget", gadgetInfo);
  for (const auto& left : TakeAll(lsTriggerExit)) {
    left->Send("OutGadget");
    if (left == waker) Deactivate(); // ignore his partner, who may come and go
  }
}

void ActivateGuardianObject::Activate(Ref<SceneObject> obj) {
  waker = obj;
  SceneObject& gauge = slider->Object();
  if (UIManager::instance) gauge.SetParent(UIManager::instance->Object());
  gauge.SetLocalScale(Vec3(1));
  gauge.SetLocalRotation(noRotation);
  SetShown(activateEffect, true);
  // A second call starts over. If the old routine went on, two would fill the same gauge.
  filling.Stop();
  filling = StartRoutine(Fill(obj));
}

void ActivateGuardianObject::Deactivate() {
  filling.Stop();
  slider->Object().SetActive(false);
  SetShown(activateEffect, false);
  SetShown(completeEffect, false);
}

Routine ActivateGuardianObject::Fill(Ref<SceneObject> hero) {
  // If Deactivate comes within this quarter of a second, the gauge never appears.
  co_await Seconds(0.25);
  slider->Object().SetActive(true);
  PlaceSlider();
  for (slider->SetValue(0); slider->Value() < 1;) {
    co_await NextFrame();
    // With activateTime 5, a frame of 0.1 seconds adds 0.02, so 50 such frames fill the gauge.
    slider->SetValue(slider->Value() + Time().delta / activateTime);
  }
  Complete(hero);
  slider->Object().SetActive(false);
}

// Converts the statue's place to a screen point, and that to the interface camera's space, a
// little higher. If a camera is missing, the gauge stays where it is.
void ActivateGuardianObject::PlaceSlider() const {
  const auto eye = Camera::Main();
  const auto screen = InterfaceCamera::Of(slider->Object());
  if (!eye || !screen) return;
  const Vec3 place = screen->FromScreen(eye->ToScreen(Object().Position()));
  slider->Object().SetPosition({place.x, place.y + 0.7f, 0});
}

void ActivateGuardianObject::Complete(Ref<SceneObject> targetObj) {
  constexpr int awake = 2;
  if (targetObj) targetObj->Send("EndActivateGadget");
  SetShown(activateEffect, false);
  SetShown(completeEffect, true);
  // Must come before the check of the group, or this statue would still count as asleep.
  col->SetEnabled(false);
  if (const auto animator = Object().Get<Animator>()) animator->Set("State", awake);

  const auto group = (parent ? *parent : Object()).GetAllBelow<ActivateGuardianObject>();
  // Of three statues, the first two still find an enabled collider; the third finds none and
  // starts WakeUp. The gift shown is the one that this last statue refers to.
  if (std::ranges::none_of(group, [](const auto& statue) { return statue->col->Enabled(); }))
    wakeUp = StartRoutine(WakeUp());
}

Routine ActivateGuardianObject::WakeUp() const {
  co_await Seconds(2);
  SetShown(gift, true);
}
