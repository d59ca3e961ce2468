/*
 * Registers the methods that a hero's animation clips call by event name, and carries them out.
 * Many events only become messages to the hero's object, by way of the `relays` table. Skill
 * events go to the skill of the state the hero is in when the event arrives, so one that comes
 * after a state change reaches the new state's skill, or nothing if it has none. The others
 * directly show effects, move the camera, slow the time, hit targets or play sounds.
 */
#include "combat/cameras/hero_camera.h"
#include "combat/fight_director.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/skills/skill_object.h"
#include "combat/skills/states/pc_state_skill_character.h"
#include "combat/skills/states/pc_state_skill_slot.h"
#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/sound/footstep.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "player/account/played_stage.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

namespace {

// Animation events that only send a message to the hero's states. If `withNumber`, the message contains the
// event's integer.
struct Relay {
  // `event` is used both to register the operation and to find the row again, so a new relay needs
  // only a new row.
  std::string_view event, message;
  bool withNumber = false;
};
// The names are matched letter by letter. Odd spellings such as "AniEventNormalAttackk04" have to
// stay as long as clips call them that way.
constexpr Relay relays[] = {
    {"AniEventChargeAttack", "ChargeAttack"},
    {"AniEventChargeAttack_Effect", "ChargeAttack_Effect"},
    {"AniEventSwapAttack", "SwapAttack"},
    {"AniEventSwapStart", "FxSwapStart"},
    {"AniEventSwapFxCharacterShow", "FxSwapCharacterShow"},
    {"AniEventSoundAttack", "SoundAttack", true},
    {"AniEventNormalAttackk04", "NormalAttack04"},
    {"AniEventSillRainFire", "FxSkillRainFire"},
    {"AniEventJumpAttack", "JumpAttack"},
    {"AniEventJumpAttackEffect", "FXJumpAttackEffect"},
    {"AniEventSkillA_Attack", "SkillA_Attack"},
    {"AniEventSkillA_Effect", "SkillA_Effect", true},
    {"AniEventSkillB_Start_Effect", "SkillBEffectStart"},
    {"AniEventSkillB_End_Effect", "SkillBEffectEnd"},
    {"AniEventRoar", "AniEventStartState"},
    {"AniEventAttack1", "SinmuAttack1"},
    {"AniEventAttack2", "SinmuAttack2"},
    {"AniEventAddEffect", "AddEffect", true},
    {"AniEventAttack_Enemy", "BTypeAttackEnemys"},
    {"AniEventBackHoldHit", "BackHoldHit"},
    {"AniEventSkill_ProjectileAttack", "ProjectileAttack"},
};

// Events that animations may contain, but that have no effect.
constexpr const char* idleEvents[] = {"AniEventSwapCameraUp", "AniEventSwapCameraDown",
                                      "AniEventSwapCameraRotation", "AniEventSwapCameraFinish",
                                      "AniEventBackHoldHitKick"};

// The length of a shake is fixed here; the event supplies only its power.
constexpr int shakeFrames = 10;

} // namespace

// The skill's method is a template argument, so each use yields a member function of its own that
// can be registered like a handwritten one. Without a fitting skill in the current state the event
// is dropped.
template <auto call, class Argument>
void PlayerUnitController2::CallSkillWith(Argument argument) {
  if (SkillClipEvents* skill = GetSkillClipEvents()) (skill->*call)(argument);
}

template <auto call>
void PlayerUnitController2::CallSkill() {
  if (SkillClipEvents* skill = GetSkillClipEvents()) (skill->*call)();
}

// The effect type is a template argument because the events registered with this method pass none.
template <EffectType type>
void PlayerUnitController2::ShowClipEffect() {
  FetchEffectOptionIgnore(type, Object().Position(), Object().Rotation(), true);
}

template <bool zoomIn>
void PlayerUnitController2::ZoomOnDemonForm() {
  if (!GlobalUtil::GetCheckWorldmap()) HighlightZoom(zoomIn);
}

void PlayerUnitController2::DescribeClipEvents(Kind<PlayerUnitController2>& kind) {
  using Hero = PlayerUnitController2;
  using Skill = SkillClipEvents;
  for (const Relay& relay : relays) kind.Operation(std::string(relay.event), &Hero::RelayClipEvent);
  // RelayClipEvent finds no row for these names and does nothing. They are registered so that
  // clips containing them have a method to call.
  for (const char* event : idleEvents) kind.Operation(event, &Hero::RelayClipEvent);
  kind.Operation("AniEventSwapFxCharacterHide", &Hero::AniEventSwapFxCharacterHide);
  kind.Operation("AniEventNormalAttack", &Hero::AniEventNormalAttack);

  kind.Operation("AniEventSkill_OneAttack", &Hero::CallSkillWith<&Skill::Skill_OneAttack, float>);
  kind.Operation("AniEventSkill_EffectSetting", &Hero::CallSkillWith<&Skill::Skill_Effect_Setting, int>);
  kind.Operation("AniEventSkill_AttachProjectileAttack",
                 &Hero::CallSkillWith<&Skill::AttachProjectileAttack, EffectType>);
  kind.Operation("AniEventSkill_FetchSkillObject", &Hero::CallSkillWith<&Skill::FetchSkillObject, int>);
  kind.Operation("AniEventSkill_ContinuousAttack", &Hero::CallSkillWith<&Skill::Skill_ContinuousAttack, int>);
  kind.Operation("AniEventSkill_FxRelease", &Hero::CallSkillWith<&Skill::Skill_FxRelease, int>);
  kind.Operation("AniEventSkill_FollowCharStart", &Hero::CallSkill<&Skill::Skill_FollowChar_Start>);
  kind.Operation("AniEventSkill_FollowCharEnd", &Hero::CallSkill<&Skill::Skill_FollowChar_End>);
  kind.Operation("AniEventSkill_ActiveSpecialCamera", &Hero::AniEventSkill_ActiveSpecialCamera);
  kind.Operation("AniEventSkillStrike", &Hero::AniEventSkillStrike); // no layout calls this
  kind.Operation("AniEventSlowTime", &Hero::AniEventSlowTime);
  kind.Operation("ProjectileAttack", &Hero::ProjectileAttack);

  kind.Operation("AniEventDemonForm_StartEffect", &Hero::AniEventDemonForm_StartEffect);
  kind.Operation("AniEventDemonForm_EndEffect", &Hero::AniEventDemonForm_EndEffect);
  kind.Operation("AniEventDemonForm_Roar", &Hero::AniEventDemonForm_Roar);
  kind.Operation("AniEventDemonForm_StartChangeParts", &Hero::AniEventDemonForm_StartChangeParts);
  kind.Operation("AniEventDemonForm_EndChangeParts", &Hero::AniEventDemonForm_EndChangeParts);
  kind.Operation("AniEventDemonForm_ZoomIn", &Hero::ZoomOnDemonForm<true>);
  kind.Operation("AniEventDemonForm_ZoomOut", &Hero::ZoomOnDemonForm<false>);

  kind.Operation("AniEventCameraShake", &Hero::AniEventCameraShake);
  kind.Operation("AniEventFxAttack1", &Hero::ShowClipEffect<EffectType::SHINMU_ATTACK1>);
  kind.Operation("AniEventFxAttack2", &Hero::ShowClipEffect<EffectType::SHINMU_ATTACK2>);
  kind.Operation("AniEventFxStart", &Hero::AniEventFxStart);
  kind.Operation("AniEventSkillSound", &Hero::AniEventPlaySound);
  kind.Operation("AniEventPlaySound", &Hero::AniEventPlaySound);
  kind.Operation("AniEventPlaySoundGroup", &Hero::AniEventPlaySoundGroup); // no layout calls this
  kind.Operation("AniEventLocalPlayerSound", &Hero::AniEventLocalPlayerSound);
  kind.Operation("AniEvent_FootStepSound", &Hero::PlayFootStepSound);
}

// One method serves all relayed events and finds its row by the name in the event. For example,
// "AniEventSkillA_Effect" with the integer 2 sends "SkillA_Effect" with 2, while "AniEventRoar"
// sends "AniEventStartState" with an empty value.
void PlayerUnitController2::RelayClipEvent(const ClipEvent& event) {
  const auto relay = std::ranges::find(relays, event.call, &Relay::event);
  if (relay != std::end(relays))
    Object().Send(relay->message, relay->withNumber ? Value(event.whole) : Value());
}

void PlayerUnitController2::AniEventSwapFxCharacterHide() {
  const bool isTag = CharacterManager::instance && CharacterManager::instance->tagFlag;
  Object().Send(isTag ? "FxTagSwapCharacterHide" : "FxSwapCharacterHide");
}

void PlayerUnitController2::AniEventNormalAttack() {
  // Heroes of other classes ignore this event, even if their clips contain it.
  if (stateMgr->characterType == E_CHARACTER::BOW) Object().Send("NormalAttack");
}

// Returns null in two cases: the state isn't a skill slot, or the slot's skill isn't a
// PC_State_Skill_Character. Callers have to check for it.
Ref<PC_State_Skill_Character> PlayerUnitController2::GetSkillTypeComponent(E_PC_State state) const {
  const auto slot = stateMgr->GetState(state).As<PC_State_Skill_Slot>();
  return slot ? slot->skill.As<PC_State_Skill_Character>() : nullptr;
}

SkillClipEvents* PlayerUnitController2::GetSkillClipEvents() {
  // The pointer is taken out of a temporary Ref and doesn't own the skill, so use it at once and
  // don't store it.
  return GetSkillTypeComponent(stateMgr->state).Get();
}

void PlayerUnitController2::AniEventSkill_ActiveSpecialCamera() {
  if (const auto slot = stateMgr->GetState(stateMgr->state).As<PC_State_Skill_Slot>())
    slot->AcitveSpecialCamera();
}

void PlayerUnitController2::AniEventSlowTime(float rate) {
  // Time().scale is global and slows more than this hero, so the event counts only while
  // `isUseDirect_SpecialSkill` is set. The slot also gets the rate, which keeps a record of it in
  // the state that caused it.
  if (!isUseDirect_SpecialSkill) return;
  Time().scale = rate;
  if (const auto slot = stateMgr->GetState(stateMgr->state).As<PC_State_Skill_Slot>()) slot->slowedTo = rate;
}

void PlayerUnitController2::ProjectileAttack(EffectType type) {
  const auto origin = Object().Find("SkillEffectParent");
  // The projectile starts at "SkillEffectParent" but takes its rotation and direction from the
  // hero, so a turned child object doesn't divert it. If the origin, the effect or its SkillObject
  // is absent, nothing is launched.
  const auto effect =
      origin ? FetchEffectOptionIgnore(type, origin->Position(), Object().Rotation(), false) : nullptr;
  const auto projectile = effect ? effect->Get<SkillObject>() : nullptr;
  if (!projectile) return;
  projectile->Activate(*unitData);
  projectile->SetData(Object().Forward());
}

void PlayerUnitController2::AniEventDemonForm_Roar() {
  if (!weaponArea) return;
  Hit_Data roar(unitData, Object(), 0, false);
  roar.isKnock = Knock::out;
  roar.combo = 0;
  // 360 degrees cover the full circle, so targets behind the hero are hit as well. All of them get
  // the same hit data.
  for (const Ref<SceneObject>& target : weaponArea->GetTargets(360)) SendHit(*target, roar);
}

bool PlayerUnitController2::HighlightZoom(bool zoomIn) const {
  const bool isTeamStage = PlayedStage::IsStory() || PlayedStage::type == E_StageEventType::PVE;
  // Heroes that play automatically don't move the camera in story and PVE stages. This is the only
  // case that returns false; without a camera the result is still true.
  if (isAutoChar && isTeamStage) return false;
  if (const auto camera = HeroCamera::Current()) camera->HighlightZoom(zoomIn);
  return true;
}

void PlayerUnitController2::AniEventCameraShake(float power) {
  if (const auto camera = HeroCamera::Current()) camera->OnShake(shakeFrames, power, false);
}

void PlayerUnitController2::AniEventFxStart() {
  ShowClipEffect<EffectType::SHINMU_START>();
  SoundManager::Play(SoundDefine::FX::SHINMU1_SUMMON);
}

void PlayerUnitController2::AniEventPlaySound(std::string_view soundName) {
  // Sounds named by a clip are played with the hero's Loudness(), unlike the fixed one in
  // AniEventFxStart.
  SoundManager::Play(soundName, Loudness());
}

void PlayerUnitController2::AniEventPlaySoundGroup(std::string_view groupName) {
  SoundManager::PlayOneOf(groupName, Loudness());
}

std::string PlayerUnitController2::GetStepSound() {
  return StageStepSound();
}

void PlayerUnitController2::PlayFootStepSound() {
  // The sound is asked for at each step and not stored, so a different result of StageStepSound is
  // heard from the next step on.
  PlayFootstep(GetStepSound());
}
