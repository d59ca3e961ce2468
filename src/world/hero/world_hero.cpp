/*
 * Helpers shared by the heroes of towns and fields: they filter touches, judge warps and fights,
 * ask the server for mounts, and handle speech bubbles, titles and zoom. They keep no state of
 * their own. What they need comes from arguments, tables and global instances, and several do
 * nothing if an instance is absent. Mounting and dismounting only send requests here.
 */
#include "world/hero/world_hero.h"

#include "core/global_util.h"
#include "engine/widgets/on_interface.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/social/chat_records.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_speech_bubble.h"

using enum WorldMap_CM_Protocol;

namespace {

// The table holds milliseconds, so 250 becomes 0.25 seconds. A missing entry gives `otherwise`,
// but an entry of 0 counts and gives no delay.
float ButtonCoolTime(std::size_t parameter, float otherwise) {
  constexpr std::int32_t buttonCoolTimeCommand = 26;
  const auto milliseconds = CommandNumber(buttonCoolTimeCommand, parameter);
  return milliseconds ? static_cast<float>(*milliseconds) / 1000 : otherwise;
}

} // namespace

std::optional<Vec2> TouchOnScene() {
  constexpr std::size_t mostFingers = 3;
  if (Touches().size() > mostFingers) return {};
  std::optional<Vec2> pixel;
  for (const Touch& touch : Touches()) {
    // If several fingers land in the same frame, the last one in the list wins.
    if (touch.phase == TouchPhase::Began && !IsOnInterface(touch)) pixel = touch.position;
  }
  return pixel && !IsWindowOpen() && WorldMap_PC_Controller::CheckPickingArea(*pixel) ? pixel : std::nullopt;
}

bool RefusalEndsWarp(int refusedRequest, int awaitedRequest) {
  constexpr WorldMap_CM_Protocol warps[] = {LOBBY_CM_ACCOUNT_CHECKOUT, LOBBY_CM_MAP_PORTALWARP,
                                            FIELD_CM_POTAL_WARP,       FIELD_CM_ACTION_DIRECTMOVE,
                                            CM_MAP_DUNGEON_PORTALWARP, CM_MAP_DUNGEON_LEAVE_PORTALWARP};
  // An awaited request of 0 is a warp without a request, which any refusal ends. Otherwise the
  // refusal must name the awaited request or any warp in the list, even a different one.
  return awaitedRequest == 0 || refusedRequest == awaitedRequest ||
         std::ranges::count(warps, static_cast<WorldMap_CM_Protocol>(refusedRequest)) > 0;
}

bool BlockedByFight() {
  const auto hero = FieldHero();
  // Without a field hero, as in a town, nothing blocks the player.
  if (!hero || !(hero->IsBattleState || hero->IsDead())) return false;
  // Death is tested first, so a hero who died fighting gets the message about death.
  ShowTooltipText(hero->IsDead() ? "IDS_Map_Dead_CantMove" : "IDS_PK_BattleIng_CantMove");
  return true;
}

void AskToRide(bool ride) {
  ride ? SendRequest(Request_Vehicle_GetOn(CM_VEHICLE_GETON))
       : SendRequest(Request_Vehicle_GetOff(CM_VEHICLE_GETOFF));
}

void OfferVehicles() {
  if (!IsOpenAtLevel(eEventDelegate::VEHICLE)) return ShowUnlockLevel(eEventDelegate::VEHICLE);
  ShowTooltipText("IDS_Vehicle_Notic_01");
  Open(Page::Mounts);
}

float AttackButtonCoolTime() {
  return ButtonCoolTime(0, 0.2f);
}

float VehicleButtonCoolTime() {
  return ButtonCoolTime(1, 1);
}

void AskToRideOn(std::int32_t vehicleID) {
  // The remaining checks run only for a player who was riding and has a valid mount id. Dungeons,
  // special field subtypes and scenes whose vehicleFunction is 0 then rule out the request.
  if (!UserInfo::instance().isRide || vehicleID <= 0) return;
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::DUNGEON) return;
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE) return;
  const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo();
  if (scene && scene->vehicleFunction != 0) AskToRide(true);
}

void ShowSpeechBubble(int& key, SceneObject& hero, Ref<SceneObject> plate, const ChatMessage& message) {
  const auto bubbles = UI_SpeechBubbleManager::instance;
  if (!bubbles) return;
  // The first message reserves a bubble and stores its key with the caller. Later messages reuse
  // it until ReleaseSpeechBubble sets it back to -1.
  if (key == -1) key = bubbles->AssignSpeechBubble();
  bubbles->RegistUseBubble(key, hero, plate, message.m_message,
                           CommonMethod::GetChatTextColor(static_cast<int>(message.m_chat_type)));
}

void ReleaseSpeechBubble(int& key) {
  const auto bubbles = UI_SpeechBubbleManager::instance;
  // The key is reset in the same step, so a second call does nothing.
  if (bubbles && key != -1) bubbles->UnRegistUseBubble(std::exchange(key, -1));
}

void ShowLevelUpOn(SceneObject& hero) {
  CommonMethod::AttachEffect(hero, "FX_CH_LevelUp");
}

std::string NickTitleName(std::int32_t titleID) {
  const auto* title = TableManager::instance->tableDataBaseTitle.GetData(titleID);
  return title ? Text(title->name) : "";
}

int ZoomStep(float fieldOfView) {
  // Each 10 degrees make one step, counted from 20: a view of 60 gives 6 - 2 = 4. A view of 80
  // would give 6 and is clamped to 5, and narrow views end at 0.
  return std::clamp(static_cast<int>(std::nearbyint(fieldOfView * 0.1f)) - 2, 0, 5);
}
