/*
 * Walks a hero about and swaps the camera that follows it, so that different cameras and their
 * special moves can be compared on the same walk. A change of camera first goes through FreeEye,
 * which strips whatever drives the camera now, and then attaches one new follower. The buttons for
 * shakes, zooms and the like act on whichever camera HeroCamera::Current() returns, so they need
 * no record of the last change. Independently of all this, OnFrame moves the hero and a repeating
 * call plays the chosen effect on it.
 */
#include "app/showrooms/camera_showroom.h"

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/effects/effect_manager.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/control.h"
#include "world/town/lobby_camera.h"

COMPONENT(CameraShowroom);

void CameraShowroom::Describe(Kind<CameraShowroom>& kind) {
  kind.Member("hero", &CameraShowroom::hero);
  kind.Member("eye", &CameraShowroom::eye);
  kind.Member("joystick", &CameraShowroom::joystick);
  kind.Operation("OnAction", &CameraShowroom::OnAction);
  kind.Operation("OnFollow", &CameraShowroom::OnFollow);
  kind.Operation("OnLobby", &CameraShowroom::OnLobby);
  kind.Operation("OnView", &CameraShowroom::OnView);
  kind.Operation("OnShake", &CameraShowroom::OnShake);
  kind.Operation("OnCritical", &CameraShowroom::OnCritical);
  kind.Operation("OnHighlight", &CameraShowroom::OnHighlight);
  kind.Operation("OnChat", &CameraShowroom::OnChat);
  kind.Operation("OnPartner", &CameraShowroom::OnPartner);
  kind.Operation("OnEffect", &CameraShowroom::OnEffect);
  kind.Operation("PlayEffect", &CameraShowroom::PlayEffect);
}

void CameraShowroom::OnStart() {
  SetPresentRegion(2001); // id of a field's region
  SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::BGM, true);
  OnAction();
  CallRepeating("PlayEffect", 0.5, 0.7);
}

void CameraShowroom::OnFrame() {
  const Vec2 stick = joystick->Direction();
  if (stick != Vec2(0)) {
    // Only the camera's turn about the vertical axis is used. Its full rotation would tilt the
    // walk into the ground or the air whenever the camera looks down or up.
    Walk(FromEuler({0, eye->Euler().y, 0}) * Vec3(stick.x, 0, stick.y));
  } else if (!joystick->Held()) {
    // At 30 degrees and 3 units a second, a round takes 12 seconds and measures 36 units. While
    // the user steers, the angle stands still, so the circle later resumes with the heading it
    // had. A joystick held at its centre stops the hero instead.
    angle += Time().delta * 30;
    Walk(FromEuler({0, angle, 0}) * forward);
  }
}

// The length of `direction` scales the speed: 1 gives 3 units a second, 0.5 gives 1.5. It must not
// be zero, since the hero is also turned to face along it.
void CameraShowroom::Walk(const Vec3& direction) {
  constexpr float speed = 3;
  hero->SetPosition(hero->Position() + direction * speed * Time().delta);
  hero->SetRotation(LookRotation(direction));
}

// Detaches the scene's camera, and removes everything that moves it.
void CameraShowroom::FreeEye(bool usesActionCamera) {
  GameOption::instance->isActionCamera = usesActionCamera;
  eye->SetParent(nullptr);
  // ShowOff checks whether its camera is still enabled, so disabling it here also ends a sequence
  // that is waiting, even if the removal takes effect later.
  for (const Ref<HeroCamera>& camera : eye->GetAll<HeroCamera>()) {
    camera->SetEnabled(false);
    camera->Remove();
  }
  // The manager made by OnAction sits on an object of its own, which removing components from
  // `eye` doesn't reach.
  if (MainCameraManager::instance) MainCameraManager::instance->Object().Destroy();
}

void CameraShowroom::OnAction() {
  FreeEye(true);
  LoadTemplate("Prefabs/InGame/MainCameraManager")->Copy()->Get<MainCameraManager>()->SetCameraTarget(hero);
}

void CameraShowroom::OnFollow() {
  FreeEye(false);
  eye->SetPosition(hero->Position() + OffsetCamera::usualOffset);
  eye->Add<CameraManager>().SetCameraTarget(hero);
}

void CameraShowroom::OnLobby() {
  FreeEye(false);
  // The offset is in world axes, so the view starts from the same side whichever way the hero
  // faces.
  eye->SetPosition(hero->Position() + Vec3(4, 3, -6));
  eye->Add<Camera_Test>().SetCameraTarget(hero);
}

void CameraShowroom::OnView(int mode) {
  // The modes belong to the action camera's manager. Without one the click does nothing.
  if (MainCameraManager::instance)
    MainCameraManager::instance->SetCameraMode(static_cast<MainCameraModeType>(mode));
}

void CameraShowroom::OnShake() {
  HeroCamera::Current()->OnShake(20, 0.1f, false);
}
void CameraShowroom::OnCritical() {
  HeroCamera::Current()->CriticalCamera();
}
void CameraShowroom::OnHighlight() {
  isNear = !isNear;
  HeroCamera::Current()->HighlightZoom(isNear);
}
void CameraShowroom::OnChat() {
  HeroCamera::Current()->SetChatMovePos(!HeroCamera::Current()->isOpenChat);
}

void CameraShowroom::OnPartner() {
  // ShowOff needs a CameraManager on `eye`, so a fresh one is attached first. The previous
  // sequence is then stopped, or two of them would send moves to the camera in turn.
  OnFollow();
  showingOff.Stop();
  showingOff = StartRoutine(ShowOff());
}

// Plays the camera's moves for a partner who enters the battle.
Routine CameraShowroom::ShowOff() {
  const Ref<CameraManager> camera = eye->Get<CameraManager>();
  // The user can change the camera during any wait. The captured reference is then empty or
  // disabled, and the routine ends without touching it. Undisturbed, the moves start at 0, 0.4 and
  // 0.8 seconds, and the finish comes at 2.9.
  const auto plays = [camera] { return camera && camera->Enabled(); };
  camera->SwapEventCameraUp(hero);
  co_await RealSeconds(0.4);
  if (!plays()) co_return;
  camera->SwapEventCameraDown(hero);
  co_await RealSeconds(0.4);
  if (!plays()) co_return;
  camera->SwapEventCameraRotation(hero);
  co_await RealSeconds(2.1);
  if (plays()) camera->SwapEventFinish(hero);
}

void CameraShowroom::OnEffect() {
  // The old effect must be released before the field changes, since its type is known only from
  // there. A choice that matches no effect becomes NONE.
  EffectManager::instance->CompulsionRelease(effect);
  effect = ValueOf<EffectType>(CurrentControl()->Get<ChoiceList>()->Chosen()).value_or(EffectType::NONE);
}

void CameraShowroom::PlayEffect() {
  constexpr std::size_t mostAtOnce = 3; // effects in a loop would pile up otherwise
  EffectManager& effects = *EffectManager::instance;
  const auto playing = effects.GetActiveEffectList(effect);
  // Makes room before fetching: with 3 playing, one is released and the new one brings the count
  // back to 3.
  if (playing.size() >= mostAtOnce) effects.Release(effect, playing.front());
  effects.Fetch(effect, hero->Position() + up, hero->Rotation(), true);
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}
