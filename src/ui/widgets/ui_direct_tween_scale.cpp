/*
 * Restarts a scale tween whenever the component is enabled. It starts disabled, so call InitTween
 * first to find or add the tween, and enable it afterwards.
 */
#include "ui/widgets/ui_direct_tween_scale.h"

#include "engine/animation/tween.h"
#include "ui/widgets/ui_resolution.h"

COMPONENT(UI_DirectTweenScale);

void UI_DirectTweenScale::Describe(Kind<UI_DirectTweenScale>& kind) {
  kind.Member("tweenScaleSc", &UI_DirectTweenScale::tweenScaleSc);
  kind.Member("scale_from", &UI_DirectTweenScale::scale_from);
  kind.Member("duration", &UI_DirectTweenScale::duration);
  kind.Operation("InitTween", &UI_DirectTweenScale::InitTween);
}

void UI_DirectTweenScale::OnEnable() {
  if (tweenScaleSc) tweenScaleSc->Restart();
}

void UI_DirectTweenScale::InitTween() {
  // A tween that is already set keeps its values, including its end scale.
  if (tweenScaleSc) return;
  tweenScaleSc = Object().Get<ScaleTween>();
  if (!tweenScaleSc) {
    tweenScaleSc = Object().Add<ScaleTween>();
    // Only an added tween gets these values; one found on the object keeps its own start and
    // duration.
    tweenScaleSc->from = scale_from;
    tweenScaleSc->duration = duration;
  }
  tweenScaleSc->to =
      Object().Get<UI_Resolution>() ? Vec3(UI_Resolution::x(), UI_Resolution::y(), 1) : Vec3(1);
}
