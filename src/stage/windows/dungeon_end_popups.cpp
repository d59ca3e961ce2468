/*
 * Shows a popup when a dungeon is won or lost, and hides it again, each on its own event. The base
 * class takes the confirm function from the parameters of the opening event, and the exit button
 * runs it. The victory popup also owns an effect, which lives from opening to closing.
 */
#include "stage/windows/dungeon_end_popups.h"

#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"

COMPONENT(UI_Popup_Victory);
COMPONENT(UI_Popup_Defeat);

void DungeonEndPopup::Describe(Kind<DungeonEndPopup>& kind) {
  kind.Widget("ExitButton", &DungeonEndPopup::exitButton);
  kind.Operation("ClickedExitButton", &DungeonEndPopup::ClickedExitButton);
}

void DungeonEndPopup::ClickedExitButton() const {
  // Calls a copy, because the function closes the popup, and closing a victory empties
  // onConfirmMethod during the call.
  if (const OnClickConfirm confirm = onConfirmMethod) confirm();
}

void UI_Popup_Victory::Describe(Kind<UI_Popup_Victory>& kind) {
  kind.Extends<DungeonEndPopup>();
  kind.Widget(std::string(LB_VICTORY), &UI_Popup_Victory::title);
}

void UI_Popup_Victory::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_Victory, &UI_Popup_Victory::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_Victory, &UI_Popup_Victory::EventClosePopup);
}

void UI_Popup_Victory::EventOpenPopup(const EventParam& event) {
  Open<EventParamPopupVictory>(event);
  title->SetText(Text("IDS_Result_UITitle_Clear"));
  // If the popup opens twice without closing, the first effect would otherwise stay under it.
  DestroyEffect();
  const Ref<SceneObject> effect = LoadTemplate("Prefabs/Effect/FX_UI_ResultStageClear");
  if (!effect) return;
  victoryEffect = effect->CopyUnder(Object(), SceneObject::Place::Zero);
  victoryEffect->SetLayerOfAll(Object().layer);
  victoryEffect->SetActive(true);
}

void UI_Popup_Victory::EventClosePopup() {
  DestroyEffect();
  onConfirmMethod = {};
  Close();
}

void UI_Popup_Victory::DestroyEffect() {
  if (const Ref<SceneObject> effect = std::exchange(victoryEffect, {})) effect->Destroy();
}

void UI_Popup_Defeat::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_Defeat, [this](EventParam& event) { Open<EventParamPopupDefeat>(event); });
  Listen(CommonEvent::ClosePopup_Defeat, [this](EventParam&) { Close(); });
}
