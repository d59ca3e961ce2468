/*
 * Changes which hero the player controls, either by a swap with the second hero or by a temporary
 * change into the shinmu. The keys current_character, swap_character and shinmu_before hold the
 * state; monsters, camera, souls and buttons are then pointed at the new hero. A swap exchanges
 * the keys at once but shows the incoming hero only after a pause, whereas the shinmu takes the
 * hero's place immediately and a delayed call brings the hero back.
 */
#include "combat/cameras/camera_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/team/soul_manager.h"
#include "core/settings/game_option.h"
#include "engine/physics/agent.h"
#include "hud/in_game_events.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_user_info.h"

namespace {

constexpr float handOverSeconds = 1;
constexpr float shinmuLift = 0.2f, shinmuAddedDamage = 5;

void TurnMonstersOn(Ref<SceneObject> hero) {
  if (!SpawnManager::instance) return;
  for (const auto& monster : SpawnManager::instance->GetActivateMonster())
    monster->Send("ChangeTarget", hero);
}

void LetCameraAndSoulsFollow(Ref<SceneObject> hero) {
  if (CameraManager::instance) CameraManager::instance->Swap(hero);
  if (SoulManager::instance) SoulManager::instance->Swap(hero);
}

void ClearButtonCoolTimes() {
  if (UI_Buttons::instance) UI_Buttons::instance->ClearAllSkillCoolTime();
}

// Gives the player control of the story's partner, whom the AI has controlled so far. Hides him, so that he
// can enter like any other hero.
void TakeOver(PlayerUnitController2& partner) {
  partner.SetControll(false);
  partner.Object().SetActive(false);
  partner.isAutoChar = false;
  // The partner leads now, so he has to enter the places that trigger the stage's next waves.
  partner.nav->stoppingDistance = 0;
  partner.ai_con->InitNevi();
  // Without a GameOption instance the special skill is used directly, as if the option were on.
  partner.isUseDirect_SpecialSkill = !GameOption::instance || GameOption::instance->isShowUltimateSkill;
  partner.RegistryBtnEvent();
  partner.RegisterPressBtn();
}

void EnableSwapButton(bool isEnabled) {
  if (UI_UserInfo::instance) UI_UserInfo::instance->EnableSwapButton(isEnabled);
  PostInGameEvent(InGameEvent::SetEnableSwapButton).param = isEnabled;
}

void ShowClass(E_CHARACTER heroClass) {
  if (UI_ButtonIcons::instance) UI_ButtonIcons::instance->SetButtonIcon(heroClass);
  if (UI_UserInfo::instance) UI_UserInfo::instance->ChangeProfile(heroClass);
  PostInGameEvent(InGameEvent::ChangeProfile).param = heroClass;
}

} // namespace

// Does nothing unless both heroes exist. The keys change before the routine starts, so lookups of
// the current hero already find the incoming one while he is still waiting to enter.
void CharacterManager::Swap(std::string_view arrival) {
  const auto outgoing = GetCurrentCharacter();
  if (!outgoing || !GetSwapCharacter()) return;
  std::swap(current_character, swap_character);
  StartRoutine(HandOver(outgoing, current_character, std::string(arrival)));
}

// Takes its strings by value because it goes on after the caller has returned, when a view of the
// arrival's name might be gone and current_character might have changed.
Routine CharacterManager::HandOver(Ref<SceneObject> outgoing, std::string incomingKey, std::string arrival) {
  const auto incoming = HeroOf(incomingKey);
  outgoing->SetActive(false);
  // Only a partner still run by the AI needs this; once isAutoChar is false, later swaps skip it.
  if (const auto partner = ControllerOf(incomingKey); partner && partner->isAutoChar) TakeOver(*partner);
  TurnMonstersOn(incoming);
  co_await Seconds(handOverSeconds);

  incoming->SetActive(true);
  // Do this first: it lets a hero whom the player controls stand still, which would interrupt his arrival.
  incoming->Send("SetControll", isControlledByAI);
  incoming->Send(arrival, outgoing);
  LetCameraAndSoulsFollow(incoming);
  ClearButtonCoolTimes();
  ShowSkillIcons(incomingKey);
}

void CharacterManager::StartSwap(std::string_view arrival) {
  Swap(arrival);
  // Swap has already exchanged the keys, so the hero who has just left is now found as the swap
  // character.
  const CharacterInfo* outgoing = GetCurrentSwapCharacterInfo();
  const CharacterInfo* incoming = GetCurrentCharacterInfo();
  if (!outgoing || !incoming) return;
  if (UI_UserInfo::instance) UI_UserInfo::instance->Swap(outgoing->e_character, incoming->e_character);
  PostInGameEvent<EventParamSwap>(InGameEvent::Swap).SetInfo(outgoing->e_character, incoming->e_character);
}

void CharacterManager::ActivateDemonForm() {
  if (const auto hero = ControllerOf(current_character)) hero->ActivateDemonForm();
}

void CharacterManager::DeactivateDemonForm() {
  if (const auto hero = ControllerOf(current_character)) hero->DeactivateDemonForm();
}

bool CharacterManager::IsCurrentCharacterDemonform() const {
  const auto hero = ControllerOf(current_character);
  return hero && hero->isDemonForm;
}

void CharacterManager::ActivateShinmu() {
  const auto before = GetCurrentCharacter();
  const auto spirit = ControllerOf(shinmu);
  if (!before || !spirit || IsCurrentChracterShimu()) return;
  if (const auto first = ControllerOf(start_character)) {
    const UnitData& model = *first->unitData;
    // The shinmu's values come from the hero who started the stage, even if the other hero is the
    // one being replaced.
    spirit->unitData->SetShinmu(model, shinmuAddedDamage, model.attackSpeed, model.moveSpeed);
  }
  // Remembers the key for the way back. The hero's object was fetched above, as
  // GetCurrentCharacter goes by the key that changes here.
  shinmu_before = std::exchange(current_character, shinmu);
  ChangePlaces(*before, spirit->Object(), shinmuLift);

  ClearButtonCoolTimes();
  EnableSwapButton(false);
  ShowClass(E_CHARACTER::SHINMU);
  if (UI_Shinmu::instance) CallLater("DeactivateShinmu", UI_Shinmu::instance->coolTime);
}

// Does nothing if the shinmu is not in play, so CancelShinmu may call it at any time.
void CharacterManager::DeactivateShinmu() {
  const auto back = HeroOf(shinmu_before);
  if (!back || !IsCurrentChracterShimu()) return;
  // Restore the key first, because the class and the skill icons below are looked up through it.
  current_character = shinmu_before;
  ChangePlaces(*HeroOf(shinmu), *back, 0);

  EnableSwapButton(true);
  if (const CharacterInfo* info = GetCurrentCharacterInfo()) ShowClass(info->e_character);
  ShowSkillIcons(current_character); // the current hero may not be the account's hero after a swap
}

void CharacterManager::CancelShinmu() {
  // Otherwise the call left over from this change could end a later one too early.
  CancelCalls("DeactivateShinmu");
  DeactivateShinmu();
  if (UI_Shinmu::instance) UI_Shinmu::instance->Cancel();
}

// Puts the coming hero where the leaving one stands, raised by lift, and hands him the monsters,
// the camera and the souls.
void CharacterManager::ChangePlaces(SceneObject& leaving, SceneObject& coming, float lift) {
  coming.SetPosition(leaving.Position() + up * lift);
  coming.SetRotation(leaving.Rotation());
  leaving.SetActive(false);
  coming.SetActive(true);
  TurnMonstersOn(coming);
  LetCameraAndSoulsFollow(coming);
}
