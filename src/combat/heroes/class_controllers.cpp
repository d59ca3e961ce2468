/*
 * Decides how heroes and the spirit react to blows, knocks, gadgets and revival. Each controller
 * first filters out blows that its present state ignores, then passes the rest to the state
 * machine or to TakeHit of the base class. The stage controller takes blows as Hit_Data and
 * ignores plain pairs, the archer handles both forms, and the spirit overrides only the plain one.
 * The visible reaction comes from the Hit() without arguments.
 */
#include "combat/heroes/class_controllers.h"

#include "combat/heroes/pc_state_manager.h"
#include "combat/skills/states/pc_state_skill_character.h"
#include "combat/team/character_manager.h"
#include "core/helpers/ground.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/visual.h"
#include "engine/widgets/joystick.h"
#include "hud/in_game_events.h"
#include "hud/ui_user_info.h"
#include "player/account/played_stage.h"

COMPONENT(PC_WarriorController);
COMPONENT(PC_BowController);
COMPONENT(PC_SinmuController);

namespace {

using enum E_PC_State;

constexpr float longestFall = 1; // seconds that a hero may be without ground below him
constexpr double spiritFadingTime = 0.1;

// Relies on the knock values from down to pulled being consecutive and in the order of the array:
// the value after Knock::down gives index 1, KNOCKOUT. Values outside that range have no state.
std::optional<E_PC_State> StateOfKnock(int knock) {
  constexpr std::array states{KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR, PULLED};
  if (knock < Knock::down || knock > Knock::pulled) return std::nullopt;
  return states[knock - Knock::down];
}

bool IsPlayed(const PlayerUnitController2& hero) {
  return CharacterManager::instance &&
         CharacterManager::instance->GetCurrentCharacter() == Ref(hero.Object());
}

// Shows the hero standing still. The state machine doesn't change its state.
void StandStill(const PlayerUnitController2& hero) {
  hero.animator->Play("Idle");
  hero.animator->Set("State", static_cast<int>(IDLE));
  if (hero.moveStick) hero.moveStick->Reset();
}

void TakePlainBlow(PlayerUnitController2& hero, const HitPair& attacker) {
  // Hit_Data takes the halves of the pair in reverse order. A pair whose second half is unset does
  // nothing.
  if (attacker.second)
    hero.TakeHit({attacker.second, attacker.first, 0, false},
                 {.barrierStopsCritical = false, .raceDamage = false});
}

} // namespace

void PC_WarriorController::Describe(Kind<PC_WarriorController>& kind) {
  kind.Extends<PlayerUnitController2>();
  kind.Member("SwordHandT", &PC_WarriorController::SwordHandT);
  kind.Operation("EndActivateGadget", &PC_WarriorController::EndActivateGadget);
  kind.Operation("MessageEnemyHit", &PC_WarriorController::MessageEnemyHit);
}

void PC_WarriorController::OnCreate() {
  PlayerUnitController2::OnCreate();
  glow.FindGlowPlaces(Object(), "root_bone");
}

void PC_WarriorController::OnStart() {
  PlayerUnitController2::OnStart();
  UpdateWing();
}

void PC_WarriorController::OnPhysicsStep() {
  if (PlayedStage::type == E_StageEventType::PVE) AdjustAboveGround();
}

void PC_WarriorController::AdjustAboveGround() {
  // One step with ground below resets the count, so only an unbroken fall adds up. With steps of
  // 0.02 seconds, the hero is moved after about 50 of them.
  underGroundElapsedTime = IsOverGround(*controller) ? 0 : underGroundElapsedTime + GameTime::physicsStep;
  if (underGroundElapsedTime <= longestFall) return;
  // Reset before the search, so that in a stage without a start point the next attempt comes only
  // after another full fall time.
  underGroundElapsedTime = 0;
  const auto start = FindObject("PlayerPoint_0");
  if (!start) return;
  Object().SetPosition(start->Position());
  Object().SetRotation(start->Rotation());
  stateMgr->SetState(IDLE);
}

// True only while the current state belongs to a skill and that skill is the counterattack. Hit
// and KnockDownHit use this to let blows through that they would otherwise ignore.
bool PC_WarriorController::IsCountering() const {
  const auto skill = GetSkillTypeComponent(stateMgr->state);
  return skill && skill->skillState == SKILL_MACHO_COUNTERATTACK;
}

void PC_WarriorController::BreakOffCharging() {
  if (stateMgr->state != CHARGE_ATTACK) Object().Send("StopCharging");
}

void PC_WarriorController::Hit(const Hit_Data& hitData) {
  // Demon form ignores blows, except during a counterattack, which has to receive them.
  if (!Object().Shown() || stateMgr->state == SWAP || (isDemonForm && !IsCountering())) return;
  // While countering, Dodges isn't even asked, so a dodge can't take the blow away from the
  // counterattack.
  if (!IsCountering() && Dodges(hitData)) return;
  const int hpBefore = unitData->hp;
  // A frozen hero stays frozen instead of flinching, but StateHit still gets the blow.
  if (stateMgr->state != FREEZE) stateMgr->SetState(HIT);
  stateMgr->StateHit(hitData);
  // Comparing health limits the visible reaction to blows that changed it.
  if (unitData->hp != hpBefore) Hit();

  const UnitState_Skill& condition = unitData->m_unitstate_skill;
  // Looked at after StateHit, with the health that the blow has left: a hero without health is
  // neither stunned nor frozen. If both conditions hold, the stun wins.
  if (unitData->hp < 1 || !(condition.IsSturn || condition.IsFreeze)) return;
  BreakOffCharging();
  stateMgr->SetState(condition.IsSturn ? STUN : FREEZE);
}

void PC_WarriorController::KnockDownHit(const Hit_Data& hitData) {
  if (!Object().Shown() || IsDie || stateMgr->state == BACKHOLD) return;
  // During a skill only the counterattack can be knocked, even in demon form. Outside of skills,
  // demon form alone decides. So a hero in demon form is knocked while countering, but not while
  // running.
  if (IsSlotState(stateMgr->state) ? !IsCountering() : isDemonForm) return;
  if (!IsCountering() && Dodges(hitData)) return;
  if (unitData->m_unitstate_skill.IsStaminabarrier) {
    // The barrier stops the knock but not the blow: a copy without the knock goes through the
    // ordinary Hit, with its own checks.
    Hit_Data plain = hitData;
    plain.isKnock = Knock::none;
    return Hit(plain);
  }
  BreakOffCharging();
  Hit();
  // A knock without a state of its own leaves the state as it is, and StateHit still receives the
  // blow.
  if (const auto state = StateOfKnock(hitData.isKnock)) stateMgr->SetState(*state);
  stateMgr->StateHit(hitData);
}

void PC_WarriorController::InGadget(const GadgetInfo& info) {
  LogMgr::Log(LogEnum::Default, "InGadget start");
  stateMgr->gadgetObject = info;
  // The action button now works the gadget instead of attacking. OutGadget has to follow to give
  // the attack back; EndActivateGadget and OnDisable both call it.
  btnAction = GetGadgetAction(info.type);
}

void PC_WarriorController::OutGadget() {
  LogMgr::Log(LogEnum::Default, "OutGadget start");
  // Only the target is cleared; the type keeps its last value, so the target tells whether there
  // is a gadget.
  stateMgr->gadgetObject.target = {};
  btnAction = [this] { Normal(); };
}

void PC_WarriorController::EndActivateGadget() {
  stateMgr->SetState(IDLE);
  OutGadget();
}

void PC_WarriorController::Revival() {
  PlayerUnitController2::Revival();
  controller->SetEnabled(true);
  // Heroes who aren't being played end here, revived but without entering the field through SWAP.
  if (!IsPlayed(*this)) return;
  swapFlag = false;
  stateMgr->SetState(SWAP);
}

void PC_WarriorController::MessageForceIdleState() {
  if (moveStick) moveStick->Reset();
  stateMgr->SetState(IDLE);
}

void PC_WarriorController::MessageEnemyHit() {
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}

void PC_BowController::Describe(Kind<PC_BowController>& kind) {
  kind.Extends<PlayerUnitController2>();
  kind.Member("arrowStartPos", &PC_BowController::arrowStartPos);
  kind.Member("obj_arrow", &PC_BowController::obj_arrow);
  kind.Member("trs_weapon", &PC_BowController::trs_weapon);
  kind.Operation("MessageEnemyHit", &PC_BowController::MessageEnemyHit);
}

void PC_BowController::OnStart() {
  PlayerUnitController2::OnStart();
  UpdateWing();
}

void PC_BowController::Hit(const HitPair& attacker) {
  constexpr std::array unhurt{DIE, SWAP, ROLL, JUMP, SKILL_B, GUARD};
  // In these states the blow is dropped before any damage is worked out.
  if (!Object().Shown() || std::ranges::count(unhurt, stateMgr->state) > 0) return;
  TakePlainBlow(*this, attacker);
  FlashIfFlinching();
}

void PC_BowController::Hit(const Hit_Data& hitData) {
  if (stateMgr->state == SWAP || Dodges(hitData)) return;
  stateMgr->SetState(HIT);
  stateMgr->StateHit(hitData);
  FlashIfFlinching();
}

void PC_BowController::FlashIfFlinching() {
  // The state is checked after the blow has been handled, so an archer who ended up in another
  // state neither loses his charge nor flashes.
  if (stateMgr->state != HIT) return;
  Object().Send("StopCharging");
  Hit();
}

void PC_BowController::Revival() {
  PlayerUnitController2::Revival();
  controller->SetEnabled(true);
  if (IsPlayed(*this)) stateMgr->SetStateForce(SWAP);
}

void PC_BowController::MessageForceIdleState() {
  StandStill(*this);
}

void PC_BowController::MessageEnemyHit() {
  SoundManager::Play(SoundDefine::FX::BOW_HIT);
}

void PC_SinmuController::Describe(Kind<PC_SinmuController>& kind) {
  kind.Extends<PlayerUnitController2>();
  kind.Member("skinnedRenderBody", &PC_SinmuController::skinnedRenderBody);
  kind.Member("skinnedRenderWeapon", &PC_SinmuController::skinnedRenderWeapon);
  kind.Operation("MessageEnemyHit", &PC_SinmuController::MessageEnemyHit);
  kind.Operation("SetShinmuSkinShader", &PC_SinmuController::SetShinmuSkinShader); // no layout calls this
}

void PC_SinmuController::OnEnable() {
  // Written directly, so that the change to START begins from IDLE, whatever state the spirit was
  // in when it was last disabled.
  stateMgr->state = IDLE;
  stateMgr->SetState(START);
  // Without unit data there is nothing to show, so the displays aren't told about the spirit.
  if (!unitData) return;
  if (UI_UserInfo::instance) UI_UserInfo::instance->SetCurrentUnitInfoData();
  PostInGameEvent(InGameEvent::SetCurrentUnitInfoData);
}

void PC_SinmuController::OnFrame() {
  PlayerUnitController2::OnFrame();
  // Adds to the recovery of the base class, so that the spirit recovers twice as fast as a hero.
  unitData->UpdateRecovery(static_cast<int>(stateMgr->state), isBtnPress);
}

void PC_SinmuController::Hit(const HitPair& attacker) {
  if (!Object().Shown()) return;
  Hit();
  TakePlainBlow(*this, attacker);
  unitData->AnnounceHeroHP();
  // Die follows by name a tenth of a second later, so the spirit outlasts the blow for a moment.
  if (unitData->hp < 1) CallLater("Die", spiritFadingTime);
}

void PC_SinmuController::Die() {
  // The summoning is cancelled before the base class handles the death.
  if (CharacterManager::instance) CharacterManager::instance->CancelShinmu();
  PlayerUnitController2::Die();
}

void PC_SinmuController::MessageForceIdleState() {
  StandStill(*this);
}

void PC_SinmuController::MessageEnemyHit() {
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}

void PC_SinmuController::SetShinmuSkinShader(float fColorGray) {
  for (const Ref<Model>& model : {skinnedRenderBody, skinnedRenderWeapon}) {
    if (model) model->material.numbers["_ColorGray"] = fColorGray;
  }
}
