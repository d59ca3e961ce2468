/*
 * Switches between groups of figures and moves the camera to the viewpoint of the group shown,
 * while each figure takes its pose whenever it is enabled.
 */
#include "app/showrooms/figure_showroom.h"

#include "engine/animation/animator.h"

COMPONENT(FigureShowroom);
COMPONENT(Exhibit);

void FigureShowroom::Describe(Kind<FigureShowroom>& kind) {
  kind.Member("eye", &FigureShowroom::eye);
  kind.Member("groups", &FigureShowroom::groups);
  kind.Operation("Show", &FigureShowroom::Show);
}

void FigureShowroom::Show(int group) {
  for (const Ref<SceneObject>& one : groups->Children()) {
    // A number that matches no child, such as -1, hides all groups and leaves the camera where it
    // is.
    one->SetActive(std::cmp_equal(one->SiblingIndex(), group));
    if (!one->Active()) continue;
    const Ref<SceneObject> place = one->Find("Eye");
    eye->SetPosition(place->Position());
    eye->SetRotation(place->Rotation());
  }
}

void Exhibit::Describe(Kind<Exhibit>& kind) {
  kind.Member("state", &Exhibit::state);
  kind.Member("heldAt", &Exhibit::heldAt);
}

void Exhibit::OnEnable() {
  Animator& animator = *Object().Get<Animator>();
  animator.SetStates(LoadAssetAs<StateMachine>("Figures/Poses"));
  // With `heldAt` 0.3 the motion is set to 30 percent and speed 0 freezes it there. The default of
  // -1 is raised to 0 and plays at normal speed.
  animator.Play(state, std::max(heldAt, 0.0f));
  animator.speed = heldAt < 0 ? 1 : 0;
}
