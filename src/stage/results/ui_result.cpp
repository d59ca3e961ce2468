#include "stage/results/ui_result.h"

#include "combat/team/character_manager.h"
#include "core/helpers/scene_name.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/sprite.h"
#include "hud/stage/ui_black_screen.h"
#include "net/network_manager.h"
#include "ui/hub/scene_change.h"

COMPONENT(UI_Result);

using Music = SoundDefine::ConnectionName;

namespace {

void PlayMusic(std::string_view name, bool loop) {
  if (SoundManager::instance) SoundManager::instance->PlayConnection(name, loop);
}

// Returns false outside a raid.
bool LeaveRaid() {
  if (!std::exchange(NetworkManager::instance().isRaidMode, false)) return false;
  CommonMethod::LoadLevel(SceneName::LOBBY, true);
  return true;
}

} // namespace

void UI_Result::Describe(Kind<UI_Result>& kind) {
  kind.Member("spt_MainBG", &UI_Result::spt_MainBG);
  kind.Member("spt_MainText", &UI_Result::spt_MainText);
  kind.Member("spt_BlueButtonText", &UI_Result::spt_BlueButtonText);
  kind.Member("btn_BlueButton", &UI_Result::btn_BlueButton);
  kind.Operation("OnClickButtonExit", &UI_Result::OnClickButtonExit);
}

void UI_Result::Activate(E_UIResultMessage messageType) {
  Grow();
  UI_BlackScreen::SetEnabled(true);
  const bool cleared = messageType == E_UIResultMessage::STAGE_CLEAR;
  if (!cleared && messageType != E_UIResultMessage::DEFEATED) return;
  spt_MainBG->SetName(cleared ? "stage_clear_back" : "defeated_back");
  spt_MainText->SetName(cleared ? "stage_clear_text" : "defeated_text");
  spt_BlueButtonText->SetName(cleared ? "button_text_restart" : "button_text_revival");
  btn_BlueButton->click.Set([this, cleared] { cleared ? OnClickButtonReplay() : OnClickButtonRevival(); });
  PlayMusic(cleared ? Music::MISSION_CLEAR : Music::MISSION_FAIL, false);
}

void UI_Result::_Deactive() {
  ScalePopup::_Deactive();
  UI_BlackScreen::SetEnabled(false);
}

void UI_Result::OnClickButtonExit() {
  if (!LeaveRaid()) CommonMethod::LoadLevel(SceneName::STAGE_SELECT, true);
}

void UI_Result::OnClickButtonReplay() {
  if (!LeaveRaid()) CommonMethod::LoadLevel(CommonMethod::GetCurrentSceneName(), false);
}

void UI_Result::OnClickButtonRevival() {
  Deactivate();
  if (CharacterManager::instance) CharacterManager::instance->Revival();
  PlayMusic(Music::BGM, true);
}
