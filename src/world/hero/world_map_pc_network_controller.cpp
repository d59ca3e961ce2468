#include "world/hero/world_map_pc_network_controller.h"

#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/physics/mover.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "protocol/field/moves.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(WorldMap_PC_NetworkController);

void WorldMap_PC_NetworkController::Describe(Kind<WorldMap_PC_NetworkController>& kind) {
  kind.Extends<WorldMap_PC_Controller>();
}

// A hidden hero can't change his state. When he is shown again, sets the state that fits his health.
void WorldMap_PC_NetworkController::OnEnable() {
  using enum E_PC_State;
  if (!pcState || objectID == 0) return;
  SetShown(ui_nickName, IsNicknameVisible());
  IsDie = unitData->hp <= 0;
  if (IsDie || GetState() != ACTIVATE_GADGET) pcState->ChangeStateForce(IsDie ? DIE : IDLE, true);
}

// Hides the name plate, which is part of the HUD and would stay on the screen.
void WorldMap_PC_NetworkController::OnDisable() {
  SetShown(ui_nickName, false);
}

void WorldMap_PC_NetworkController::Initialize(const CSPACKET_HEROINFO& heroInfo,
                                               Ref<UI_WorldMapNickName> plate) {
  animator->Reset(); // remove the states of the figure's last player
  controller->SetEnabled(true);
  WorldMap_PC_Controller::Initialize(heroInfo, plate);
  SetGroup(GroupOf(*this));
}

void WorldMap_PC_NetworkController::SetPacket(const ReceivePacket& message) {
  if (Object().Shown()) return WorldMap_PC_Controller::SetPacket(message);
  const WorldMap_PlayerState record = PacketToPlayerInfo(message);
  if (record.nextState == E_PC_State::MOVE) Object().SetPosition(record.curPos);
}

void WorldMap_PC_NetworkController::MoveStart(const Receive_MoveStart& move) {
  pcState->ChangeState(MoveRecord(move.move));
}

void WorldMap_PC_NetworkController::SetMoveEndPacket(const CSPACKET_HEROMOVE& move) {
  // Move a hidden hero now, or he would appear at his last reported position, or not at all.
  if (!Object().Shown()) Object().SetPosition(AtOwnHeight(move.pos));
  while (!que_State.empty() && que_State.front().nextState == E_PC_State::MOVE) que_State.pop_front();
  que_State.push_back(MoveRecord(move));
  que_State.back().dir = Vec2(0);
}

void WorldMap_PC_NetworkController::GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab) {
  pcState->ChangeStateForce(TakeGrab(grab));
}

E_Player_Group GroupOf(const AnyFieldHero& player) {
  if (ThisHero().Of<Party>().Includes(player.objectID, player.nickName)) return E_Player_Group::PARTY;
  return GuildData::IsGuild() && GuildData::GuildName() == player.guildName ? E_Player_Group::GUILD
                                                                            : E_Player_Group::NONE;
}
