/*
 * Sets up a hero's figure, fills it with a player's record, and empties it again for the next
 * player. TakeParts finds the components, Initialize applies the server's record to them, and
 * ForgetPlayer, shared by Deactivate and ResetUnit, drops what belongs to that player. In between,
 * queued actions, death and revival all go through the state machine `pcState`. Health is kept in
 * `unitData`, and the panels and the name plate are updated from there.
 */
#include "world/hero/any_field_hero.h"

#include "combat/heroes/demon_form.h"
#include "combat/units/hash_data.h"
#include "combat/units/hit_colliders.h"
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/field_objects.h"
#include "ui/widgets/ui_utility.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/world_map_unit_data.h"
#include "world/travel/nav_controller.h"
#include "world/windows/ui_world_map_nick_name.h"

void AnyFieldHero::TakeParts() {
  PlayerUnitController2::OnCreate();
  SceneObject& hero = Object();
  navMeshAgent = nav;
  navController = hero.Get<NavController>();
  buffState = hero.GetOrAdd<WorldMap_BuffState>();
  // Detect areas derive from the weapon area's class, so this search finds them too and has to
  // skip them. If several others remain, the last one is used.
  for (const auto& area : hero.GetAllBelow<WorldMap_UnitweaponArea>(true)) {
    if (!area.As<WorldMap_UnitDetectArea>()) weaponArea = area;
  }

  damageUITransform = targetMark;
  SetShown(damageUITransform, false);
  nickNameUITransform = hero.Find("NickNameUIPosition");
  arrowStartPos = hero.Find("EffectPos/AttackArrow");
  changeEquipFX = hero.Find("ChangeEquipFX/FX_CH_PowerUp");
  glow.FindGlowPlaces(hero, "SkillEffectParent");
  if (const auto hips = hero.Find("root_bone/Bip001")) {
    // the player's own hero has it already, because he was first set up like another player's hero
    beadPos = hips->Find("BeadPos");
    if (!beadPos) beadPos = NewObject("BeadPos", hips);
    beadPos->SetLocalPosition({0, 0, 0.2f});
  }

  // A demon form that is set already is kept. The search only fills an empty reference.
  if (const auto form = hero.Find("Demonform"); form && !demonformSc) demonformSc = form->Get<DemonForm>();
  if (demonformSc) demonformSc->InitDemonFormEffect();
  if (unitData) unitData->demonformGauge_amount = 0;
}

void AnyFieldHero::OnStart() {
  UnitController::OnStart();
  const auto bones = Object().Find("root_bone");
  if (const auto model = bones ? bones->Get<Model>() : nullptr) model->SetEnabled(false);
  Display_ChangeEquipFX(false);
}

WorldMap_UnitData& AnyFieldHero::WorldData() const {
  // The result of the cast isn't checked, so `unitData` must be set and be a WorldMap_UnitData.
  return *unitData.As<WorldMap_UnitData>();
}

// The order matters: TakeRecord comes first because it sets `isLocalPlayer` and the health, which
// later steps read. Without unit data, the figure is left unchanged.
void AnyFieldHero::Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) {
  if (!unitData) return LogMgr::LogWarning(LogEnum::Default, "unitData == null");
  TakeRecord(heroInfo);
  if (!pcState) pcState = Object().Get<Worldmap_PC_State>();
  pcState->Initialize();
  navMeshAgent->SetEnabled(false);
  buffState->Initialize(isLocalPlayer);
  Dress(heroInfo);
  TakePlate(heroInfo, plate);
  RefreshPKState(); // the hero's guild may be hostile
  TakeControl();
  // The argument is true for the player's own hero too, so the party panel gets his health at the
  // start. Die and PlayerRevival leave him out.
  ShowDungeonHP(true);

  // A hero who arrives with 0 health goes straight into the DIE state. Die isn't called, so its
  // sound isn't played.
  IsDie = heroInfo.hp == 0;
  pcState->ChangeStateForce(IsDie ? E_PC_State::DIE : E_PC_State::IDLE, true);
  SetEnchantEff(heroInfo.EnchantEffectLevel, heroInfo.ArmorEnchantEffectLevel);
  if (heroInfo.vehicleOn == 1) {
    SetVehicle(true);
    if (isLocalPlayer) UserInfo::instance().isRide = false; // the server lets the hero ride already
  }
  SetPKTime(static_cast<std::int32_t>(heroInfo.pkTime));
}

// Overwrites what the figure's last player has left, including group and battle state, which
// aren't taken from the record.
void AnyFieldHero::TakeRecord(const CSPACKET_HEROINFO& heroInfo) {
  objectID = heroInfo.object_id;
  nickName = heroInfo.nickName;
  level = heroInfo.level;
  guildName = heroInfo.guild_name;
  guildID = heroInfo.guildID;
  pkMode = heroInfo.pkMode;
  pkState = heroInfo.pkState;
  vehicleID = static_cast<std::int32_t>(heroInfo.vehicleID);
  playerGroup = E_Player_Group::NONE;
  IsBattleState = false;
  const auto field = WorldMap_FieldManager::instance;
  // Needs the new `objectID`. Without a field, no hero counts as the player's own.
  isLocalPlayer = field && field->CheckLocalPlayer(objectID);
  if (isLocalPlayer) Object().layer = LayerNamed("LocalPlayer");

  unitData->Initialize(static_cast<std::int32_t>(heroInfo.character), heroInfo.moveSpeed,
                       heroInfo.attackSpeed, heroInfo.selectSkills, isLocalPlayer);
  unitData->InitializeHP(static_cast<int>(heroInfo.hp), static_cast<int>(heroInfo.maxHp));
  unitData->targetTag = E_TagDefine::ENEMY;
  SetJobStep(heroInfo.jobStep);
}

void AnyFieldHero::Deactivate() {
  if (ui_nickName && nickCom) {
    // The plate must be hidden before ForgetPlayer, which drops the references to it.
    nickCom->SetVisible(false);
  } else {
    LogMgr::LogWarning(LogEnum::Default, "NickName Is Null");
  }
  ForgetPlayer();
}

void AnyFieldHero::ResetUnit() {
  constexpr Vec3 offTheMap{-1000, 0, -1000};
  // Shows the hits that are still waiting while the unit data is intact. ForgetPlayer clears that
  // data below.
  ObjectHitForce();
  ClearPacketQueue();
  longAttackNormalQueue.clear();
  que_Hit.clear();
  ForgetPlayer();
  DropVehicle(); // otherwise, the next hero who gets this figure would ride
  isCounterGuard = false;
  ChangeStateForceIdle();
  // The player's own hero keeps his id.
  if (!isLocalPlayer) objectID = 0;
  controller->SetEnabled(false);
  Object().SetPosition(offTheMap);
}

void AnyFieldHero::ForgetPlayer() {
  ui_nickName = {};
  nickCom = {};
  unitData->Clear();
  buffState->AllBuffClear();
  RemoveSpeechBubble();

  const auto field = WorldMap_FieldManager::instance;
  // The marker effect on another player's figure shows that the own hero has picked it as his
  // target. That target is cleared below, so that it doesn't outlast the player shown here.
  const bool isMarked = !isLocalPlayer && Object().Find("SkillEffectParent/ButtEffect/FX_Marker001");
  if (const auto player = field && isMarked ? field->GetLocalPlayerController() : nullptr)
    player->ClearPickingTarget();
}

// Places the name plate after the camera has moved, or the plate would tremble.
void AnyFieldHero::OnLateFrame() {
  if (ui_nickName && !isWarp) PlaceNickName();
}

// Handles at most one action per call, and only the oldest, so the server's order is kept.
// Example: with two MOVE records waiting, an idle hero starts the first. MOVE counts as free too,
// so the next call can start the second.
void AnyFieldHero::ApplyQueuedState() {
  if (que_State.empty()) return;
  const bool isFree = IsIdleOrMoveState();
  // A busy hero accepts only a record of the state he is in, which updates that state instead of
  // starting it again. Any other record waits and holds up those behind it.
  if (!isFree && que_State.front().nextState != GetState()) return;
  const WorldMap_PlayerState record = TakeOldest(que_State);
  if (isFree) {
    pcState->ChangeState(record);
  } else {
    pcState->UpdatePlayerState(record);
  }
}

void AnyFieldHero::ChangeAbility(const CSPACKET_OBJ_ABILITY& ability) {
  WorldData().SetAbility(ability);
  // The unit data above takes the new ability in any case. The walking speed is passed on only
  // during navigation or a ride.
  if (navController && (IsNavigation() || UserInfo::instance().isRide))
    navController->ChangeMoveSpeed(ability.moveSpeed);
}

void AnyFieldHero::ChangeStateForceIdle() {
  // `pcState` can still be empty, because Initialize looks it up if it isn't set.
  if (pcState) pcState->ChangeStateForce(E_PC_State::IDLE, true);
}

void AnyFieldHero::Die() {
  // Comes first, because ShowDungeonHP reads the health from `unitData`.
  unitData->SetHP(0);
  if (isLocalPlayer)
    SoundManager::PlayOneOf(SoundDefine::FX_GROUP::DIE); // reaches a player who looks elsewhere
  if (isLocalPlayer && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(0, unitData->maxHp, true);
  // The own hero's health goes to the user panel above, that of others to the party panel.
  ShowDungeonHP(!isLocalPlayer);
  pcState->ChangeStateForce(E_PC_State::DIE, true);
  CancelCharge();
}

// Callers must set the health in `unitData` first. Outside a dungeon, this does nothing.
void AnyFieldHero::ShowDungeonHP(bool inPartyPanel) const {
  if (!WorldMap_FieldManager::InDungeon()) return;
  if (inPartyPanel) ThisHero().Of<Party>().NoteHealth(objectID, unitData->hp, unitData->maxHp);
  if (nickCom) nickCom->SetHP(static_cast<float>(unitData->hp), static_cast<float>(unitData->maxHp));
}

void AnyFieldHero::PlayerRevival() {
  IsDie = false;
  ChangeStateForceIdle();
  // While the hero rides, the standing clip isn't forced on him.
  if (!IsRiding()) animator->Play(hashData->stateIdle);
  FetchEffect(EffectType::PLAYER_REVIVAL, Object().Position(), noRotation, true);
  SoundManager::Play(SoundDefine::FX::CHA_REVIVE);

  target = {};
  pcState->ResetAttack(true);
  if (isLocalPlayer) unitData->Revival_World();
  // The hero returns with full health: with a maximum of 500, the name plate in a dungeon gets 500
  // of 500. Until this line, IsObjectDie still returns true if his health was 0.
  unitData->SetHP(unitData->maxHp);
  ShowDungeonHP(!isLocalPlayer);
}
