/*
 * Runs a hero in a town, whether he is the player's own or somebody else's. Initialize fills him
 * from the server's packet and chooses the method that OnFrame calls to move him: input for the
 * local hero, network positions for the others. Only the local hero gets buttons and asks for a
 * rest when idle. Health, job and buffs are kept in the two components that Initialize adds.
 * Resting takes two steps: AskForRest sends the wish, and SetRestState shows the outcome.
 */
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/physics/mover.h"
#include "engine/scene/assets.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/field/player_kill.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "ui/popups/alerts.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/world_hero.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/nav_controller.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_lobby_drop.h"
#include "world/windows/ui_world_map_nick_name.h"
#include "world/world_hooks.h"

COMPONENT(WorldMap_PC_LobbyController);

namespace {

// Hides the AUTO labels of the quick slots, because nothing is used automatically in a town.
void HideAutoUseLabels() {
  using enum E_BUTTONS;
  if (!UI_Buttons::instance) return;
  for (const E_BUTTONS slot : {ITEM_QUICK_SLOT2, ITEM_QUICK_SLOT3, ITEM_QUICK_SLOT4})
    UI_Buttons::instance->SetActiveGameObject(slot, "lbl_AutoText", false);
}

void ShowRestReward() {
  const auto drops = UI_WorldMap_LobbyDrop::instance;
  if (!drops) return;
  // Reading the rewards also resets them, so each is announced once. With 500 exp and 20 gold the
  // first text names both; with 500 exp and no gold the second names the exp; with neither, no
  // alert appears.
  const std::int64_t exp = std::exchange(drops->reward_exp, 0), gold = std::exchange(drops->rewardGold, 0);
  if (gold != 0) return ShowAlert(Text("IDS_ChRestReward_ExpGold", exp, gold));
  if (exp != 0) ShowAlert(Text("IDS_ChRestReward_Exp_01", exp));
}

} // namespace

void WorldMap_PC_LobbyController::Describe(Kind<WorldMap_PC_LobbyController>& kind) {
  kind.Extends<PC_LobbyController>();
}

void WorldMap_PC_LobbyController::OnCreate() {
  PC_LobbyController::OnCreate();
  nickNameT = Object().Find("NickName");
  glow.FindGlowPlaces(Object(), "root_bone");
}

void WorldMap_PC_LobbyController::OnStart() {
  PC_LobbyController::OnStart();
  // Holds the place on the ground only, x and z without the height.
  netPos = {Object().Position().x, Object().Position().z};
  FindCamera();
}

// Must run before the methods that use unitData without a test, such as SetHP and SetMaxHP. It
// uses controller and navController itself, so these have to exist by then.
void WorldMap_PC_LobbyController::Initialize(const CSPACKET_LOBBY_HEROINFO& hero, bool local) {
  objectID = hero.object_id;
  nickName = hero.nickName;
  characterID = static_cast<std::int32_t>(hero.character);
  level = hero.level;
  guildName = hero.guild_name;
  guildID = hero.guildID;
  guildGrade = hero.grade_in_guild;
  guildOccupyCastleID = static_cast<std::int32_t>(hero.guildOccupyCastleID);
  isLocalPlayer = local;
  // OnFrame calls through this pointer, so it needn't ask each frame whose hero this is.
  updateInput = local ? &WorldMap_PC_LobbyController::MoveInput : &WorldMap_PC_LobbyController::Network_Move;

  unitData = Object().Add<WorldMap_UnitData>();
  unitData->unitType = UnitDataType::PLAYER;
  unitData->unitId = characterID;
  buffState = Object().Add<WorldMap_BuffState>();
  buffState->Initialize(local);
  navController->Initialize(controller->radius, controller->height);

  HideAutoUseLabels();
  CreateNameTag(hero);
  if (local) {
    RegisterButtonEvent();
    if (UserInfo::instance().revival) ShowDeadGuid();
    UI_ButtonIcons::SetTargetModeIcon(GameOption::instance && GameOption::instance->isPKTargetMode);
    // Nobody fights in a town. Reset the mode, or the frame would still show the one from the field.
    if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ChangePKMode(PKM_NORMAL);
  }
  SetEnchantEff(hero.EnchantEffectLevel, hero.ArmorEnchantEffectLevel);
  isInGuildLobby = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY;

  vehicleID = static_cast<std::int32_t>(hero.vehicleID);
  // The packet says that the hero is already riding, so he is put on his vehicle at once, without
  // a request.
  if (hero.vehicleOn == 1) {
    SetVehicle();
    if (local) UserInfo::instance().isRide = false; // the server lets the hero ride already
  }
  // Comes after characterID and unitData are set, because SetJobStep uses both.
  SetJobStep(hero.jobStep);
}

void WorldMap_PC_LobbyController::Destroy() {
  // The name tag is an object of its own, so it is destroyed here together with the speech bubble,
  // or they could outlast the hero.
  if (nickNameLabel) nickNameLabel->Destroy();
  RemoveSpeechBubble();
}

void WorldMap_PC_LobbyController::OnFrame() {
  // Counted before the cameras are tested, so the time since the last move message stays right in
  // frames that do nothing else.
  sendMoveTime += Time().delta;
  // Without both cameras the hero neither moves nor gets closer to a rest.
  if (!Camera::Main() || !GetCamera()) return;
  if (updateInput) (this->*updateInput)();
  if (isLocalPlayer && !isRest) RestWhenIdle();
}

// Places the name tag after the camera has moved, or the tag would be a frame ahead of its hero.
void WorldMap_PC_LobbyController::OnLateFrame() {
  const auto world = Camera::Main();
  const auto interface = GetCamera();
  if (world && interface && nickNameT) PlaceNameTag(*world, *interface);
}

void WorldMap_PC_LobbyController::RestWhenIdle() {
  // A hero on autopilot isn't idle. Each frame of navigation sets the time back to 0, so the full
  // wait starts when the journey ends.
  fTimer = IsNavigation() ? 0 : fTimer + Time().delta;
  if (fTimer < fAFKTime) return;
  // Starts the wait again whether or not the request is sent or granted. Without this, a hero who
  // isn't resting yet would ask again in every frame. If the limit were 60 seconds, a refused
  // request would be repeated after another 60.
  fTimer = 0;
  // Don't ask in a scene without resting: the server would refuse, and the player would read about something
  // that he didn't do.
  const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo();
  // A scene without a table row doesn't forbid resting, so the request is sent.
  if (!scene || scene->restFunction != 0) AskForRest(true);
}

// Only sends the wish. The name tag, the tooltip and the button change in SetRestState.
void WorldMap_PC_LobbyController::AskForRest(bool rest) {
  Request_HeroRest request(WorldMap_CM_Protocol::CM_HERO_RESTGAME);
  request.bisRest = rest;
  SendRequest(request);
}

void WorldMap_PC_LobbyController::SetRestState(bool resting) {
  if (const auto tag = NameTag()) tag->SetPKModeRest(resting);
  ShowTooltipText(resting ? "IDS_HomeRestTime_Start" : "IDS_HomeRestTime_End");
  // The reward belongs to the end of a rest. ShowRestReward stays silent if nothing was earned.
  if (!resting) ShowRestReward();
  if (UI_Buttons::instance) UI_Buttons::instance->SetRestButton(resting);
}

void WorldMap_PC_LobbyController::ShowDeadGuid() {
  ShowDeathGuide();
}

void WorldMap_PC_LobbyController::SetHP(int hp, int max) {
  // Keeps the values in unitData as well as on the HUD, because SetMaxHP later takes the maximum
  // from there.
  unitData->SetUnitHP(hp, max);
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(hp, max, true);
}

void WorldMap_PC_LobbyController::SetMaxHP() {
  // Fills the bar on the HUD: with a maximum of 1200 it shows 1200 of 1200. The health in unitData
  // isn't changed here.
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(unitData->maxHp, unitData->maxHp, true);
}

void WorldMap_PC_LobbyController::SetJobStep(int step) {
  // A step that the job table doesn't know is ignored, and the hero keeps his former step and
  // wings.
  if (!UnitData::GetJobInfo(characterID, step)) return;
  unitData->SetJobStep(step);
  UpdateWing();
}

int WorldMap_PC_LobbyController::GetJobStep() const {
  // Before Initialize there is no unit data, and the hero counts as being at step 1.
  return unitData ? unitData->jobStep : 1;
}

void WorldMap_PC_LobbyController::AddBuff(const std::vector<CSPACKET_BUFFINFO>& buffs) {
  if (!buffState) return;
  // Buffs that come as a list are added with the flag false, while a single buff is added with
  // true.
  for (const CSPACKET_BUFFINFO& buff : buffs) buffState->AddBuff(buff, false);
}

void WorldMap_PC_LobbyController::AddBuff(const CSPACKET_BUFFINFO& buff) {
  if (buffState) buffState->AddBuff(buff, true);
}

void WorldMap_PC_LobbyController::EndBuff(std::uint16_t buffID) {
  if (buffState) buffState->LobbyEndBuff(buffID);
}

void WorldMap_PC_LobbyController::AllClearBuff() {
  // Vanish calls this just before the change of server, so the hero doesn't take the town's buffs
  // along.
  if (buffState) buffState->AllBuffClear();
}
