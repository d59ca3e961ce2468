/*
 * Fills in the boss banner and replays its three slides whenever the object is enabled.
 */
#include "hud/stage/ui_cutscene.h"

#include "engine/animation/tween.h"
#include "hud/hud_widgets.h"
#include "net/network_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_Cutscene);

void UI_Cutscene::Describe(Kind<UI_Cutscene>& kind) {
  kind.Widget("Back", &UI_Cutscene::backTween);
  kind.Widget("Boss", &UI_Cutscene::bossTween);
  kind.Widget("Name", &UI_Cutscene::nameTween);
  kind.Widget("Name/Picture", &UI_Cutscene::nameSprite);
  kind.Widget("Name/Caption", &UI_Cutscene::caption);
}

void UI_Cutscene::OnCreate() {
  instance = *this;
  if (!NetworkManager::instance().isRaidMode) return;
  // Reached in raid mode only: the slides are switched off when the banner is created.
  for (const auto& slide : {backTween, bossTween, nameTween}) slide->SetEnabled(false);
}

void UI_Cutscene::OnEnable() {
  // Activate only sets the object active. Restarting here lets the banner slide in again for a
  // later boss, instead of standing where its last run ended.
  for (const auto& slide : {backTween, bossTween, nameTween}) slide->Restart();
}

void UI_Cutscene::SetBossName(std::string_view spriteName) {
  CommonMethod::SetSprite(nameSprite, spriteName);
}

void UI_Cutscene::SetCaption(std::string_view name) {
  caption->SetText(name);
}
