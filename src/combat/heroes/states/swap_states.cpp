/*
 * Lets one hero take the place of another, by a swap or a tag swap, and plays the spirit's
 * entrance. Swap and TagSwap put the arriving hero where the other stood and force the matching
 * state on him. On activation a flag on the controller decides which half of the motion he plays,
 * and BeginHalf and EndHalf keep isSwapStart and the demon form button in step with it. The
 * leaving hero's side ends in StartSwap, which passes control to the CharacterManager if a living
 * partner exists.
 */
#include "combat/heroes/states/swap_states.h"

#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_weapon_area.h"
#include "core/effects/effect_type.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_shinmu.h"

namespace {

const HeroState swapState(E_PC_State::SWAP, KindOf<PC_State_Swap>);
const HeroState tagSwap(E_PC_State::TAG_SWAP, KindOf<PC_State_Tag_Swap>);
const HeroState tagAttack(E_PC_State::TAG_ATTACK, KindOf<PC_State_Tag_Attack>);
const HeroState swapStart(E_PC_State::START, KindOf<PC_State_Start_Sinmu>);

constexpr float swapBlowReach = 1;

void EnableDemonFormButton(bool isEnabled) {
  if (UI_Shinmu::instance) UI_Shinmu::instance->SetIsEnabled(isEnabled);
}

} // namespace

// Each call needs a later EndHalf, or the demon form button stays disabled. The swap states make
// that call when they are deactivated.
void PC_State_HandOver::BeginHalf(bool leaves, AnimationKey motion) {
  isSwapStart = leaves;
  animator().Set(hashData().paramSwap, leaves ? SwapStateValue::START : SwapStateValue::END);
  animator().Play(motion);
  EnableDemonFormButton(false);
}

void PC_State_HandOver::EndHalf() {
  isSwapStart = false;
  EnableDemonFormButton(true);
}

// The hero is moved before the state is forced, so that the new state starts at the right place.
void PC_State_HandOver::Arrive(const SceneObject& place, E_PC_State state) {
  Object().SetPosition(place.Position());
  Object().SetRotation(place.Rotation());
  stateMgr->SetStateForce(state);
}

void PC_State_HandOver::ShowStart() {
  ShowEffect(EffectType::SWAP_START, Object().Position(), Object().Rotation());
  SoundManager::Play(SoundDefine::FX::SWPA_JUMP1);
}

void PC_State_HandOver::ShowHiding() {
  ShowEffect(EffectType::SWAP_HIDE, con->effectPos->Position(), Object().Rotation());
}

void PC_State_HandOver::ShowArrival() {
  ShowEffect(EffectType::SWAP_SHOW, Object().Position(), Object().Rotation());
  SoundManager::Play(SoundDefine::FX::SWPA_LAND);
}

void PC_State_Swap::Describe(Kind<PC_State_Swap>& kind) {
  kind.Extends<PC_AbstractState>();
  kind.Operation("Swap", &PC_State_Swap::Swap);
  kind.Operation("SwapAttack", &PC_State_Swap::SwapAttack);
  kind.Operation("FxSwapStart", &PC_State_Swap::ShowStart);
  kind.Operation("FxSwapCharacterHide", &PC_State_Swap::FxSwapCharacterHide);
  kind.Operation("FxSwapCharacterShow", &PC_State_Swap::ShowArrival);
}

void PC_State_Swap::ActivateState() {
  if (!con->animator) return;
  PC_AbstractState::ActivateState();
  // swapFlag is true for the hero who leaves. AI_DeactivateState clears it, so a later activation
  // shows the arriving half unless the flag is set again.
  BeginHalf(con->swapFlag, hashData().stateSwap);
}

void PC_State_Swap::DeactivateState() {
  PC_AbstractState::DeactivateState();
  AI_DeactivateState();
}

void PC_State_Swap::UpdateCustom() {
  CheckPlayingAniMotion(hashData().stateSwap);
  if (!Reached(hashData().stateSwap)) return;
  // The leaving hero normally gets here through FxSwapCharacterHide. This second way covers a
  // motion that ends while he is still in the state.
  if (isSwapStart) return StartSwap();
  SetState(E_PC_State::IDLE);
}

void PC_State_Swap::AI_ActivateState() {
  if (!con->animator) return;
  PC_AbstractState::AI_ActivateState();
  BeginHalf(con->swapFlag, hashData().stateSwap);
}

void PC_State_Swap::AI_DeactivateState() {
  con->swapFlag = false;
  EndHalf();
}

void PC_State_Swap::AI_UpdateCustom() {
  // Under the AI only the arriving half ends here. The leaving half has no fallback at the end of
  // its motion and depends on the operation.
  if (!isSwapStart && Reached(hashData().stateSwap)) SetState(E_PC_State::IDLE);
}

void PC_State_Swap::StartSwap() {
  const auto team = CharacterManager::instance;
  const auto partner = team ? team->GetSwapCharacter() : nullptr;
  if (partner && !partner->Get<UnitController>()->IsDie) return team->StartSwap();
  SetState(E_PC_State::IDLE); // no living partner can take over
}

void PC_State_Swap::FxSwapCharacterHide() {
  ShowHiding();
  StartSwap();
}

void PC_State_Swap::SwapAttack() {
  if (!SpawnManager::instance) return;
  Hit_Data blow = NewHit();
  // One hit is built and used for all monsters; only its target changes in the loop. The reach is
  // exclusive: a monster at 0.9 is hit, one at exactly 1 is not.
  blow.isKnock = Knock::out;
  for (const auto& monster : SpawnManager::instance->GetActivateMonster()) {
    if (glm::distance(monster->Position(), Object().Position()) >= swapBlowReach) continue;
    blow.obj = monster;
    SendHit(*monster, blow);
  }
}

void PC_State_Tag_Swap::Describe(Kind<PC_State_Tag_Swap>& kind) {
  kind.Extends<PC_AbstractState>();
  kind.Operation("TagSwap", &PC_State_Tag_Swap::TagSwap);
  kind.Operation("FxTagSwapStart", &PC_State_Tag_Swap::ShowStart);
  kind.Operation("FxTagSwapCharacterHide", &PC_State_Tag_Swap::FxTagSwapCharacterHide);
  kind.Operation("FxTagSwapCharacterShow", &PC_State_Tag_Swap::ShowArrival);
  kind.Operation("StartTagSwap", &PC_State_Tag_Swap::StartTagSwap); // no layout calls this
  kind.Operation("TagSwapAttack", &PC_State_Tag_Swap::TagSwapAttack); // no layout calls this
}

void PC_State_Tag_Swap::ActivateState() {
  if (!con->animator) return;
  PC_AbstractState::ActivateState();
  // Reading and clearing the flag in one step makes it count for a single tag swap. The tag attack
  // tests the same flag at its end to decide whether the hero leaves through TAG_SWAP.
  BeginHalf(std::exchange(con->tagFlag, false), hashData().paramTagSwap);
}

void PC_State_Tag_Swap::UpdateCustom() {
  // The leaving hero is done and goes idle, while the arriving one goes on to attack.
  if (Reached(hashData().paramTagSwap)) SetState(isSwapStart ? E_PC_State::IDLE : E_PC_State::TAG_ATTACK);
}

void PC_State_Tag_Swap::FxTagSwapCharacterHide() {
  ShowHiding();
  // This flag belongs to the CharacterManager and is separate from con->tagFlag, which
  // ActivateState has already cleared.
  CharacterManager::tagFlag = false;
}

void PC_State_Tag_Attack::OnStart() {
  if (stateMgr->tag_Attack != E_PC_SKILL::NONE) skill = stateMgr->GetSkillComponent(stateMgr->tag_Attack);
}

void PC_State_Tag_Attack::UpdateCustom() {
  if (Reached(hashData().paramTagAttack)) SetState(con->tagFlag ? E_PC_State::TAG_SWAP : E_PC_State::IDLE);
}

void PC_State_Start_Sinmu::Describe(Kind<PC_State_Start_Sinmu>& kind) {
  kind.Extends<PC_AbstractState>();
  kind.Operation("AniEventStartState", &PC_State_Start_Sinmu::AniEventStartState);
}

void PC_State_Start_Sinmu::ActivateState() {
  animator().Set(hashData().paramMainState, static_cast<int>(E_PC_State::START));
  animator().Play("Start");
}

void PC_State_Start_Sinmu::UpdateCustom() {
  if (Reached("Start")) SetState(E_PC_State::IDLE);
}

void PC_State_Start_Sinmu::AniEventStartState() {
  Hit_Data roar = NewHit();
  // Unlike the swap's blow, which uses Knock::out, the roar only knocks down, and its combo value
  // is set to 0.
  roar.isKnock = Knock::down;
  roar.combo = 0;
  for (const auto& target : weaponArea()->GetTargets(360)) SendHit(*target, roar);
}
