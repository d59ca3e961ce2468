/*
 * Connects in-game events to the HUD of a stage: they fade the object "UI", or hide and show the
 * tagged objects. Objects that arrive with AttachMonsterHP become children of a second component's
 * object.
 */
#include "hud/stage/ui_in_game.h"

#include "hud/in_game_events.h"
#include "hud/stage/hud_fade.h"

COMPONENT(UI_InGame);
COMPONENT(UI_InGameMonsterHP);

void UI_InGame::OnCreate() {
  instance = *this;
  OnInGameEvent(*this, InGameEvent::SetUIAlpha, &UI_InGame::EventPlayAlpha);
  OnInGameEvent(*this, InGameEvent::SetEnableUI, &UI_InGame::EventEnablePlayUI);
}

void UI_InGame::EventPlayAlpha(EventParam& event) {
  const auto* fade = dynamic_cast<EventParamUIIngamePlayAlpha*>(&event);
  if (!fade) return;
  // Set even if "UI" has no tween to play, so isAway tells the wanted state, not the progress of
  // the fade.
  isAway = fade->forward;
  Fade(Object().Find("UI"), fade->forward, fade->time);
}

void UI_InGame::FadeForResult() {
  if (const auto fade = Object().Get<UI_ResultDirection>()) fade->EventStartDirection(hideObjects);
}

void UI_InGame::EventEnablePlayUI(EventParam& event) {
  ShowHideObjects(ValueIn<bool>(event));
}

void UI_InGameMonsterHP::OnCreate() {
  OnInGameEvent(*this, InGameEvent::AttachMonsterHP, &UI_InGameMonsterHP::EventAttachHP);
}

void UI_InGameMonsterHP::EventAttachHP(EventParam& event) {
  const auto piece = ValueIn<Ref<SceneObject>>(event);
  if (!piece) return;
  piece->SetParent(Object());
  // Reset after the change of parent, because a local scale is relative to the parent.
  piece->SetLocalScale(Vec3(1));
}
