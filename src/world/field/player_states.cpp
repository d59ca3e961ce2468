// Messages about heroes outside fights: moves, warps, health, and work at gadgets.
#include "combat/heroes/pc_state.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/log.h"
#include "net/send_request.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gadget.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/windows/ui_gadget_action_button.h"

namespace {

using Players = WorldMap_PlayerManager;
using Gadget = Ref<WorldMap_Gaget_Controller>;

// The values of hpType that HPChange acts on. It ignores other values.
enum : std::uint8_t { bodyHp, shieldHp };

// Null also while there is no field, so callers check only the result.
Gadget GadgetOf(std::uint32_t id) {
  return WorldMap_FieldManager::instance ? WorldMap_FieldManager::instance->GetActivateGadget(id) : nullptr;
}

// Hero and gadget are checked separately: the gadget completes even if its user isn't shown here,
// and the hero finishes even if the gadget is gone.
void Complete(const Players::Player& user, const Gadget& gadget) {
  if (user) {
    user->gadgetController = gadget;
    user->GadgetComplete();
  }
  if (gadget && gadget->gadgetWorldObject) gadget->gadgetWorldObject->GadgetComplete();
}

// Tells the server that the hero doesn't use the gadget. Called if he has walked on before the server allowed
// it.
void GiveUp(std::uint32_t gadgetID) {
  Request_Use_Object_Cancel cancel(WorldMap_CM_Protocol::CM_USEOBJECT_CANCEL);
  cancel.objectID = gadgetID;
  SendRequest(cancel);
}

// Returns true if the hero continues with the next catch at the same gadget.
bool GoesOn(UI_Gadget_ActionButton& button) {
  // ContinueGadget is called only for LOOP and WAIT work, and its answer then decides. Other kinds
  // of work end after one use.
  const E_GADGET_INTERACT_TYPE work = button.CheckGadgetInteractType();
  return (work == E_GADGET_INTERACT_TYPE::LOOP || work == E_GADGET_INTERACT_TYPE::WAIT) &&
         button.ContinueGadget();
}

} // namespace

void Players::Move(const std::shared_ptr<Receive_MoveStart>& move) {
  using enum WorldMap_SM_Protocol;
  const Player player = GetPlayerController(move->move.objectID);
  // The player's own hero is left out, so these messages don't move him.
  if (!player || CheckLocalPlayer(move->move.objectID)) return;
  // While a hero guards, all his move messages go through GuardMove, and the normal handling by
  // protocol id below is skipped.
  if (player->isGuard || player->isCounterGuard) return player->GuardMove(*move);
  if (move->protocol == FIELD_SM_MOVE_START) player->MoveStart(*move);
  if (move->protocol == FIELD_SM_UPDATE_POSITION) player->SetPacket(*move);
  if (move->protocol == FIELD_SM_MOVE_END) player->SetMoveEndPacket(move->move);
}

void Players::MoveUpdate(const CSPACKET_HEROMOVE& move) {
  const Ref<SceneObject> figure = GetPlayerTransform(move.objectID);
  if (!figure || CheckLocalPlayer(move.objectID)) return;
  // Only x and z come from the message, and the figure keeps its height. It must be moved before
  // it is turned, because LookAt aims from the new position. The target is at the same height, so
  // the figure doesn't tilt.
  figure->SetPosition({move.pos.x, figure->Position().y, move.pos.z});
  figure->LookAt(figure->Position() + Vec3(move.dir.x, 0, move.dir.z));
}

void Players::PlayerWarp(const Receive_Zone_Warp& warp) {
  const Player hero = GetLocalPlayerController();
  if (!hero) return;
  hero->InPortal(warp.regionCode, warp.pos);
  LocalPlayerWarp();
}

// Only writes to the log. Neither the hero nor his record changes here.
void Players::WarpIn(std::uint32_t id, const vector2& /*pos*/) {
  LogMgr::Log(LogEnum::Default, "Warp In");
  if (dic_userData.contains(id) && CheckLocalPlayer(id))
    LogMgr::Log(LogEnum::Default, "Local Player Is WARP. WARP IN PACKET RECEIVE");
}

void Players::WarpOut(std::uint32_t id) {
  if (!dic_userData.contains(id)) return LogWarning("Not Found Target User Data");
  if (!playersById.contains(id)) return LogWarning("Not Found Target User Game Object");
  // Another hero is removed through LeaveOut. For the player's own hero, only the log line below
  // follows.
  if (!CheckLocalPlayer(id)) return LeaveOut(id);
  LogMgr::Log(LogEnum::Default, "Local Player Warp Out. All Player Remove. Player Count = {}",
              playersById.size());
}

void Players::PlayerRevival(std::uint32_t id, const vector2& /*pos*/) {
  const Player player = GetPlayerController(id);
  if (!player) return LogWarning("Player GameObject Not Found. {}", id);
  player->PlayerRevival();
}

void Players::PlayerDie(std::uint32_t id) {
  if (const Player player = GetPlayerController(id)) player->Die();
}

void Players::HPChange(std::uint32_t id, std::uint8_t hpType, int hp, int maxHp) {
  const Player player = GetPlayerController(id);
  if (!player) return;
  // Shield values go to the unit alone. The next line then returns for everything but body health,
  // so a shield never changes the health in the user panel.
  if (hpType == shieldHp) player->unitData->SetUnitRechargeShieldHP(hp, maxHp);
  if (hpType != bodyHp) return;
  player->unitData->SetUnitHP(hp, maxHp);
  // The panel shows the player's own hero, so other heroes' health must not reach it.
  if (CheckLocalPlayer(id) && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(hp, maxHp, false);
}

void Players::HpChange_Max(std::uint32_t id, std::uint8_t hpType) {
  const Player player = GetPlayerController(id);
  if (!player) return;
  // Fills the chosen kind up to its maximum: with a shield maximum of 300, HPChange gets 300 of
  // 300. An unknown type selects maxHp here, but HPChange then ignores it.
  const int most = hpType == shieldHp ? player->unitData->rechargeShieldMaxHp : player->unitData->maxHp;
  HPChange(id, hpType, most, most);
}

void Players::RecoveryHP(const Receive_RecoveryHP& recovery) {
  const Player player = GetPlayerController(recovery.objectID);
  if (!player) return;
  player->AddHP(true, recovery.recoveryValue);
  player->Heal(recovery.recoveryValue);
}

void Players::SetAbility(const CSPACKET_OBJ_ABILITY& ability) {
  if (const Player player = GetPlayerController(ability.objectID)) player->ChangeAbility(ability);
}

void Players::SetPKState(std::uint32_t id, int state) {
  if (const Player player = GetPlayerController(id)) player->SetPKState(state);
}

void Players::SetPKMode(std::uint32_t id, int mode) {
  if (const Player player = GetPlayerController(id)) player->SetPKMode(mode);
}

void Players::SetPKTime(std::uint32_t id, std::uint32_t time) {
  if (const Player player = GetPlayerController(id)) player->SetPKTime(time);
}

void Players::PlayerLevelUp(std::uint32_t id) {
  if (const Player player = GetPlayerController(id); player && !CheckLocalPlayer(id)) player->LevelUp();
}

void Players::UpdateBeadInfo(const Receive_BeadInfo& beads) {
  if (const Player hero = GetLocalPlayerController()) hero->UpdateBeadInfo(beads);
}

void Players::LastGetBead(int grade, const vector2& position, std::uint32_t targetObjectID) {
  if (const Player hero = GetLocalPlayerController()) hero->LastGetBead(grade, position, targetObjectID);
}

void Players::SpecialActionRoll(const Receive_ActionRoll& roll) {
  if (const Player player = GetPlayerController(roll.objectID))
    player->SetSpecialActionRoll(roll.pos, roll.newPos, roll.dir);
}

void Players::Set_PartyDungeonInfo(const Receive_Party_IndunInfo& info) {
  if (const Player hero = GetLocalPlayerController()) hero->Set_DungeonInfo(info);
}

// Starts the work at a gadget once the server has allowed it. The gadget starts first, then the
// hero, if he is shown. ReceviedGadgetComplete later ends the work.
void Players::ReceviedGadgetReady(const Receive_Use_Object_Ready& ready) {
  const Gadget gadget = GadgetOf(ready.useObjectID);
  if (!gadget || !gadget->gadgetWorldObject) return;
  WorldMap_GagetManager::RemoveErrorGadgets(ready.useObjectID);
  const auto button = UI_Gadget_ActionButton::instance;
  // The action button holds the id of the gadget that the player is at now. If it differs from the
  // allowed one, the permission comes too late: the server gets a cancel, and neither gadget nor
  // hero starts. Without a button the work goes ahead.
  if (CheckLocalPlayer(ready.userObjectID) && button && button->gimmickObjectID != ready.useObjectID)
    return GiveUp(ready.useObjectID);
  // Converts milliseconds to seconds: 1500 becomes 1.5.
  const float holdTime = static_cast<float>(ready.objectHoldTime) * 0.001f;
  // Comes before the check for the user, so the gadget also runs for a hero who isn't shown. The
  // figure passed here can then be null, while the id is still valid.
  gadget->gadgetWorldObject->GadgetReady(GetPlayerTransform(ready.userObjectID), holdTime,
                                         ready.userObjectID);
  const Player user = GetPlayerController(ready.userObjectID);
  if (!user) return;
  // ReceviedGadgetComplete compares this reference to find out whether the player's hero is at a
  // gadget that someone else has finished.
  user->gadgetController = gadget;
  user->StateChange_Gadget(*gadget, E_PC_State::ACTIVATE_GADGET);
}

// Ends a use in one of two ways. For another hero, the gadget completes only when it is used up.
// For the player's own hero, the action button decides whether he continues or finishes.
void Players::ReceviedGadgetComplete(const Receive_Use_Object& use) {
  const Gadget gadget = GadgetOf(use.useObjectID);
  WorldMap_GagetManager::RemoveErrorGadgets(use.useObjectID);
  const Player user = GetPlayerController(use.userObjectID), hero = GetLocalPlayerController();
  const auto button = UI_Gadget_ActionButton::instance;
  if (!CheckLocalPlayer(use.userObjectID)) {
    // While uses remain, another hero's use changes nothing here.
    if (!gadget || !gadget->gadgetWorldObject || gadget->gadgetWorldObject->remainCount > 0) return;
    // True if the player's hero has the same gadget that another hero has just used up. His action
    // button is then reset, since nothing is left for him there.
    const bool isOwn = hero && hero->gadgetController == gadget;
    Complete(user, gadget);
    if (button && isOwn) button->Reset();
  } else if (!button || !GoesOn(*button)) {
    // Reached if there is no button or the hero doesn't go on. When GoesOn returns true, both
    // steps are skipped, so he stays at work and the gadget isn't completed.
    if (button) button->ReleaseController(use.useObjectID);
    Complete(hero, gadget);
  }
}
