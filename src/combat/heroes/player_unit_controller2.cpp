/*
 * Sets a hero up, passes control of him between the player and the AI, and starts his changes of
 * form, victory scene and change of wings. OnCreate collects the components that the other methods
 * use, and OnStart then hides him and leaves him under the player's control. While the AI has the
 * hero, stick and button input raise isInputAction, which pauses the AI. Releases go through one
 * shared timer that lowers the flag again once neither the stick nor a button is in use. Changes
 * of appearance go to the state machine, the status data and the HUD together.
 */
#include "combat/heroes/player_unit_controller2.h"

#include "combat/cameras/hero_camera.h"
#include "combat/cameras/spacial_direct_camera.h"
#include "combat/fight_teacher.h"
#include "combat/heroes/class_names.h"
#include "combat/heroes/demon_form.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_parts.h"
#include "combat/team/character_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "engine/widgets/joystick.h"
#include "hud/in_game_events.h"
#include "hud/ui_buttons.h"
#include "hud/ui_user_info.h"
#include "player/account/played_stage.h"
#include "player/stats/status_data.h"

COMPONENT(PlayerUnitController2);

namespace {

// Seconds from releasing the joystick until the AI controls the hero again.
constexpr double stickReleaseTime = 0.2;

} // namespace

// Operations are found by these strings: OnStart passes "RegeinAddHp" to CallRepeating, so a new
// name must be changed in both places.
void PlayerUnitController2::Describe(Kind<PlayerUnitController2>& kind) {
  using Hero = PlayerUnitController2;
  kind.Extends<UnitController>();
  kind.Member("macho_roll_speed", &Hero::macho_roll_speed);
  kind.Member("demonformSc", &Hero::demonformSc);
  kind.Operation("PlayAI", &Hero::PlayAI);
  kind.Operation("StopAI", &Hero::StopAI);
  kind.Operation("SetControll", &Hero::SetControll);
  kind.Operation("ChangeControll", &Hero::ChangeControll); // no layout calls this
  kind.Operation("MessageForceIdleState", &Hero::MessageForceIdleState); // no layout calls this
  kind.Operation("BtnEventSwap", &Hero::BtnEventSwap);
  // The cast picks the overload with one int, because the class also brings in the AddHP functions
  // of UnitController.
  kind.Operation("AddHP", static_cast<void (Hero::*)(int)>(&Hero::AddHP));
  kind.Operation("AddHP_Skill", &Hero::AddHP_Skill);
  kind.Operation("RegeinAddHp", &Hero::RegeinAddHp);
  kind.Operation("SingleDie", &Hero::SingleDie);
  kind.Operation("Die", &Hero::Die);
  DescribeClipEvents(kind);
}

void PlayerUnitController2::OnCreate() {
  UnitController::OnCreate();
  // Without a GameOption the special skills keep their own camera.
  isUseDirect_SpecialSkill = !GameOption::instance || GameOption::instance->isShowUltimateSkill;
  const SceneObject& hero = Object();
  controller = hero.Get<Mover>();
  magnification = hero.Get<UnitMagnification>();
  unitData = hero.Get<UnitData>();
  targetCon = hero.Get<UnitTarget>();
  targetMark = hero.Find("TargetMark");
  stateMgr = hero.Get<PC_StateManager>();
  nav = hero.Get<Agent>();
  ai_con = hero.Get<PC_AI>();
  hashData = SharedHashData<PlayerHashData>(); // needed here, because the first state starts before OnStart
  // The attack button starts with the normal attack, so btnAction can be called before anything
  // replaces it.
  btnAction = [this] { Normal(); };
}

void PlayerUnitController2::OnStart() {
  UnitController::OnStart();
  moveStick = HeroCamera::FindJoystick();
  RegistryBtnEvent();
  RegisterPressBtn();
  if (const auto bones = Object().Find("root_bone"); bones && bones->Get<Model>())
    bones->Get<Model>()->SetEnabled(false);
  if (targetMark) targetMark->SetActive(false);
  Object().SetActive(false);

  // Every stage type other than PVE gets AI_TYPE::SINGLE.
  if (ai_con)
    ai_con->InitAI(*this, PlayedStage::type == E_StageEventType::PVE ? AI_TYPE::PVE : AI_TYPE::SINGLE);
  // Clears isControlledByAI and asks for IDLE, so the hero starts under the player's control even
  // if the team is set to AI. The block below only passes on the choice about skills and draws the
  // icon.
  StopAI();
  if (const auto team = CharacterManager::instance) {
    SetUseSkill_AI(team->isUseSkill_AI);
    if (UI_Buttons::instance) UI_Buttons::instance->SetAutoIcon(team->isControlledByAI, team->isUseSkill_AI);
  }
  // A DemonForm that is already set, for example through the member in Describe, takes precedence
  // over the child object.
  if (const auto form = Object().Find("Demonform"); form && !demonformSc)
    demonformSc = form->Get<DemonForm>();

  // The table's value is in milliseconds, despite the name of the function.
  const double period =
      unitData->statusData ? unitData->statusData->GetHP_RegenDelayTime_Second() * 0.001 : 0;
  // A table value of 5000 gives 5000 * 0.001 = 5, so the first healing comes after 5 seconds and
  // then every 5 seconds. Without status data or with a value of 0, nothing is scheduled.
  if (period > 0) CallRepeating("RegeinAddHp", period, period);
}

void PlayerUnitController2::OnEnable() {
  if (UI_UserInfo::instance) UI_UserInfo::instance->SetCurrentUnitInfoData(Object());
  PostInGameEvent(InGameEvent::SetCurrentUnitInfoData).param = Ref(Object());
  ResumeCoolTimes();
  if (unitData) unitData->RefreshBuffIcons(); // replaces the icons of the previous hero
  // A hidden hero isn't notified when the player releases a button. Reset the flags, or the AI
  // would wait for ever.
  userInputButtons.clear();
  isUserUserInputBtn = isInputAction = false;
}

void PlayerUnitController2::OnFrame() {
  // Stops at 0: with 0.01 left and a frame of 0.016 seconds, the result is 0, not -0.006.
  attack_cool_time = std::max(attack_cool_time - Time().delta, 0.0f);
  if (stateMgr->CanMove() && !isAutoChar && !stateMgr->IsRiding()) Walk();
  // Recovery isn't updated while the charge button is held. "Charging" carries the current time,
  // not how long the button has been held.
  if (isCharge) {
    Object().Send("Charging", Time().time);
  } else {
    unitData->UpdateRecovery(static_cast<int>(stateMgr->state), isBtnPress);
  }
}

// Called only in frames in which the state machine lets the hero move. The first frame without
// stick input starts the release timer; isInputMove is false in later frames, so they don't
// restart it.
void PlayerUnitController2::Walk() {
  if (MoveInput()) {
    isInputMove = true;
    // Pauses the AI only if it is really running. Without this, player and AI would both steer the
    // hero.
    if (isControlledByAI && IsAIPlaying()) isInputAction = true;
    stateMgr->SetState(E_PC_State::MOVE);
    animator->Set(hashData->paramSpeed, 0);
    return;
  }
  if (std::exchange(isInputMove, false)) CheckInputRelease(stickReleaseTime);
  // This asks about the whole team, not this hero's own flag. While the team plays itself, a
  // request for IDLE in each frame would work against the states that the AI chooses.
  const bool teamPlaysItself = CharacterManager::instance && CharacterManager::instance->isControlledByAI;
  if (!teamPlaysItself) stateMgr->SetState(E_PC_State::IDLE);
}

// The flag is set even for a hero without PC_AI. SetControll checks for the component first, and
// then changes nothing.
void PlayerUnitController2::PlayAI() {
  isControlledByAI = true;
  if (ai_con) ai_con->PlayAI();
}

void PlayerUnitController2::StopAI() {
  isControlledByAI = false;
  if (ai_con) ai_con->StopAI();
  using enum E_PC_State;
  // Don't interrupt reactions to hits and changes of form. A dead hero refuses IDLE anyway.
  constexpr std::array lasting{HIT,  KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR,   PULLED,
                               STUN, FREEZE,    CATCHED,  DEMONFORM_START, DEMONFORM_END};
  if (stateMgr && std::ranges::count(lasting, stateMgr->state) == 0) stateMgr->SetState(IDLE);
}

void PlayerUnitController2::SetControll(bool isAI) {
  if (!ai_con) return;
  isAI ? PlayAI() : StopAI();
}

void PlayerUnitController2::SetUseSkill_AI(bool isUse) {
  if (ai_con) ai_con->isUseSkill = isUse;
}

// Tells whether the AI runs now, while isControlledByAI records who should have the hero. The two
// can differ.
bool PlayerUnitController2::IsAIPlaying() const {
  return ai_con && ai_con->isPlayAI;
}

// Input counts only while the hero is shown and not locked. A repeated press changes nothing,
// because the set already holds the button. A release without a known press, as after OnEnable has
// emptied the set, starts no timer.
void PlayerUnitController2::CheckUserInputBtn(E_BUTTONS button, bool isPress) {
  if (!TakesInput()) return;
  if (!isPress) {
    if (userInputButtons.erase(button)) CheckInputRelease(GlobalDefine::Time::BUTTON_CLICK);
  } else if (userInputButtons.insert(button).second) {
    isUserUserInputBtn = true;
    if (isControlledByAI) SetUserInputAction(true);
  }
}

// Stops the earlier timer first, so that the wait counts from the latest release and an old timer
// can't hand the hero back too soon.
void PlayerUnitController2::CheckInputRelease(double afterSeconds) {
  corCheckUserInput.Stop();
  corCheckUserInput = StartRoutine(NoticeInputRelease(afterSeconds));
}

// Looks at the input after the wait, not at the release. If the stick is released at 0 s and a
// button pressed at 0.1 s, the set isn't empty at 0.2 s, so the AI stays paused. The release of
// that button then starts a new wait.
Routine PlayerUnitController2::NoticeInputRelease(double afterSeconds) {
  co_await Seconds(afterSeconds);
  isUserUserInputBtn = !userInputButtons.empty();
  if (!isUserUserInputBtn && !isInputMove && isControlledByAI) isInputAction = false;
}

bool PlayerUnitController2::CheckPossibleDemonform() const {
  return stateMgr && stateMgr->CheckPossibleDemonform();
}

// Needs unitData with its statusData, while stateMgr may be null, as in fields. The speed is
// updated last, after the bonus of the form has been switched on.
void PlayerUnitController2::ActivateDemonForm() {
  if (isVictoryAction || !FightTeacher::Allows(FightTeacher::SubUIImg::Shinmu)) return;
  isDemonForm = true;
  if (stateMgr) stateMgr->SetState(E_PC_State::DEMONFORM_START);
  unitData->statusData->demonformStatus.EnableAddStatus(true);
  ShowProfile(true);
  unitData->UpdateUnitSpeed();
}

// Refused while the tutorial runs, so the demon form lasts there. The gauge drops to 0 however
// much was left.
void PlayerUnitController2::DeactivateDemonForm() {
  if (isVictoryAction || FightTeacher::Running()) return;
  if (stateMgr) stateMgr->SetState(E_PC_State::DEMONFORM_END);
  unitData->statusData->demonformStatus.EnableAddStatus(false);
  ShowProfile(false);
  unitData->demonformGauge_amount = 0;
  unitData->UpdateUnitSpeed();
}

// The portrait shows the class of the team's current character, which is read from
// CharacterManager and not from this hero. Heroes whom the player never controls leave the
// portrait alone.
void PlayerUnitController2::ShowProfile(bool ofDemon) const {
  if (isAutoChar || !CharacterManager::instance) return;
  const auto current = CharacterManager::instance->GetCurrentCharacterInfo();
  if (!current) return;
  const E_CHARACTER heroClass = current->e_character;
  if (const auto frame = UI_UserInfo::instance)
    ofDemon ? frame->ChangeProfile_DemonForm(heroClass) : frame->ChangeProfile(heroClass);
  PostInGameEvent(ofDemon ? InGameEvent::ChangeProfileDemonForm : InGameEvent::ChangeProfile).param =
      heroClass;
}

void PlayerUnitController2::EnableDemonFormAura(bool isEnabled) {
  if (demonformSc) demonformSc->EnableDemonAura(isEnabled);
}

void PlayerUnitController2::EnableChangeStartEffect(bool isEnabled) {
  if (demonformSc) demonformSc->EnableChangeStartEffect(isEnabled);
}

void PlayerUnitController2::EnableChangeEndEffect(bool isEnabled) {
  if (demonformSc) demonformSc->EnableChangeEndEffect(isEnabled);
}

// Setting isVictoryAction first blocks later changes of form, which would replace the VICTORY
// state. The camera is optional: without a class name or a template, the hero still plays his
// victory.
void PlayerUnitController2::ShowVictoryAction() {
  isVictoryAction = true;
  stateMgr->SetState(E_PC_State::VICTORY);
  // The unit id of a hero doubles as his class, so the cast is valid only for heroes. The name
  // goes into the path twice, once for the folder and once for the template.
  const std::string_view name = ClassNameOf(E_CHARACTER{unitData->unitId});
  if (name.empty()) return;
  const auto cut =
      LoadTemplate(fmt::format("Model/DirectCamera/Player/{0}_Victory_Ani/{0}_VictoryCamera_Ani", name));
  if (!cut) return;
  if (const auto camera = cut->CopyUnder(Object(), SceneObject::Place::Zero)->Get<SpacialDirectCamera>()) {
    camera->InitCamera(SpecialCameraType::VICTORY);
    camera->ShowCamera();
  }
}

// NONE drops a chosen wing effect, so that the job step decides again. ChangeParts puts the normal
// clothes back on, so the demon parts must follow it, or a hero in demon form would lose their
// look.
void PlayerUnitController2::UpdateWing() {
  const auto parts = Object().Get<PlayerParts>();
  if (!parts) return;
  parts->wingEffectType = EffectType::NONE;
  parts->ChangeParts();
  if (isDemonForm) parts->ChangeDemonParts();
}
