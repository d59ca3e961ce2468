/*
 * Draws the way between two map stages as a route piece plus either an arrow or a cloud. SetRoute
 * starts from everything hidden, while PlayDirection restarts the tweens without hiding the other
 * pieces.
 */
#include "stage/map/ui_stage_select_route.h"

#include "core/effects/texture_uv_ani.h"
#include "engine/animation/tween.h"

COMPONENT(UI_StageSelectRoute);

void UI_StageSelectRoute::Describe(Kind<UI_StageSelectRoute>& kind) {
  kind.Member("uvAni", &UI_StageSelectRoute::uvAni);
  kind.Member("tweeners", &UI_StageSelectRoute::tweeners);
}

void UI_StageSelectRoute::SetRoute(bool nextStageClear, bool curStageClear, bool nextStageLock) {
  Close();
  if (nextStageLock) return;
  Show(ROUTE, true);
  // The arrow needs a cleared stage followed by an uncleared one; two cleared stages, for example,
  // get the cloud.
  Show(curStageClear && !nextStageClear ? ARROW : CLOUD, true);
}

void UI_StageSelectRoute::PlayDirection(bool clear, bool isPlaying) {
  if (!clear) return;
  Play(ROUTE);
  Play(isPlaying ? ARROW : CLOUD);
}

void UI_StageSelectRoute::StartUVAnimation() {
  uvAni->SetEnabled(true);
}

// OnCreate runs this too, so uvAni and all three tweeners must be set by then.
void UI_StageSelectRoute::Close() {
  uvAni->SetEnabled(false);
  for (const Piece piece : {ARROW, ROUTE, CLOUD}) Show(piece, false);
}

void UI_StageSelectRoute::Show(Piece index, bool shown) {
  tweeners.at(index)->SetEnabled(shown);
  tweeners.at(index)->Object().SetActive(shown);
}

void UI_StageSelectRoute::Restart(Piece index, bool forward) {
  Show(index, true);
  tweeners.at(index)->Restart(forward);
}
