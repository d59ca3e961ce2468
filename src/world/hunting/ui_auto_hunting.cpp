/*
 * Shows either the hunting banner or the remaining distance with a warp button; Display chooses,
 * and each state hides the other's parts. While the distance is shown, OnFrame refreshes its text
 * from the route's NavController. The button and the delayed Offer routine both end in
 * Request_DirectMove, which picks the kind of warp from directWarpQuestId. DisplayBtnDirectWarp
 * has to set that id before.
 */
#include "world/hunting/ui_auto_hunting.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "hud/hud_widgets.h"
#include "player/items/game_item.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/questions.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/world_map_window.h"
#include "world/messages/receivers.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/nav_controller.h"
#include "world/travel/quest_guide.h"

COMPONENT(UI_AutoHunting);

namespace {

constexpr std::int32_t offerCommand = 56; // its parameter: how many seconds the offer is shown

// A count below zero gives the distance as a number without its fraction, and 1 gives no text.
// Larger counts share texts: 3 and 4 both give Distance3, 5 and more give Distance4.
std::string DistanceText(const NavController& route) {
  const int scenes = route.GetRemainPathWayCount();
  if (scenes < 0) return Text("IDS_Navigation_Distance0", fmt::to_string(std::trunc(route.remainDistance)));
  if (scenes == 1) return "";
  return Text(scenes == 0   ? "IDS_Navigation_Distance1"
              : scenes == 2 ? "IDS_Navigation_Distance2"
              : scenes <= 4 ? "IDS_Navigation_Distance3"
                            : "IDS_Navigation_Distance4");
}

bool HeroHunts() {
  const auto hero = FieldHero();
  return hero && hero->IsAuto() && GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
}

} // namespace

void UI_AutoHunting::Describe(Kind<UI_AutoHunting>& kind) {
  kind.Widget("Frame/Border", &UI_AutoHunting::autoHuntObject);
  kind.Widget("Frame/Border", &UI_AutoHunting::frameTween);
  kind.Widget("Frame/Border/lbl_text", &UI_AutoHunting::textLabel);
  kind.Widget("Frame/Distance", &UI_AutoHunting::distanceObject);
  kind.Widget("Frame/Distance/lbl_text_distance", &UI_AutoHunting::distanceLabel);
  kind.Widget("Frame/btn_Warp", &UI_AutoHunting::directWarpButton);
  kind.Operation("OnClickDirectWarp", &UI_AutoHunting::OnClickDirectWarp);
}

void UI_AutoHunting::OnCreate() {
  instance = *this;
  SetVisible(false);
}

void UI_AutoHunting::Display(bool visible, eUIAutoHunting type, Ref<NavController> navCon, int questId,
                             E_FIELDSCENE_SUBTYPE subType, bool goOverHunting_) {
  // This only switches the object on. With visible false just the parts are hidden, and the object
  // itself stays as it is.
  if (visible) SetVisible(true);
  eUIType = type;
  goOverHunting = goOverHunting_;
  if (type == eUIAutoHunting::AUTOHUNTING) return DisplayHunt(visible);
  // Hunting has precedence: while the hero hunts in a field, a walk doesn't replace the banner.
  if (type == eUIAutoHunting::NONE || HeroHunts()) return;

  navController = navCon;
  autoHuntObject->SetActive(false);
  DisplayRemainDistance(visible);
  const bool canWarpThere = subType == E_FIELDSCENE_SUBTYPE::NONE && (questId > 0 || MapPointOfWalk() != 0);
  // Passing 0 where no warp is possible also closes a question left from an earlier quest.
  DisplayBtnDirectWarp(visible && canWarpThere, canWarpThere ? questId : 0);
  OpenPopupDirectWarp();
}

void UI_AutoHunting::DisplayHunt(bool visible) {
  // The tween restarts only if the banner was hidden, so repeated calls don't make it begin again.
  if (visible && !autoHuntObject->Active()) frameTween->Restart();
  autoHuntObject->SetActive(visible);
  DisplayRemainDistance(false);
  DisplayBtnDirectWarp(false, 0);
}

void UI_AutoHunting::DisplayRemainDistance(bool visible) {
  distanceObject->SetActive(visible);
  // OnFrame works only with REMAINDISTANCE, so this also ends its updates. DisplayHunt relies on
  // that.
  if (!visible) eUIType = eUIAutoHunting::NONE;
}

void UI_AutoHunting::DisplayBtnDirectWarp(bool visible, int questId) {
  directWarpButton->SetActive(visible);
  // The question closes only when a quest gives way to none: a change from 7 to 0 closes it, one
  // from 7 to 9 doesn't.
  if (std::exchange(directWarpQuestId, questId) != 0 && questId == 0)
    CommonMethod::CreateEventClosePopupTwoButtonCost(walkQuestion);
}

void UI_AutoHunting::OnFrame() {
  if (eUIType != eUIAutoHunting::REMAINDISTANCE) return;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::PRIVATELOBBY || scene == E_SceneType::GUILDLOBBY)
    return DisplayRemainDistance(false);
  if (navController && navController->isMoving) SetText(distanceLabel, DistanceText(*navController));
}

void UI_AutoHunting::OpenPopupDirectWarp() {
  const auto* command = ClientCommand(offerCommand);
  if (command && command->listParams[0] > 0 && Object().Shown())
    offer = StartRoutine(Offer(command->listParams[0]));
}

Routine UI_AutoHunting::Offer(int seconds) {
  using enum QuestTitleType;
  co_await NextFrame();
  if (!navController || navController->GetRemainPathWayCount() <= 2) co_return;
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < 1)
    co_return; // don't offer to buy tickets, because the player hasn't asked for a warp
  const QuestTitleType type = QuestGuide::GetQuestTitleType(directWarpQuestId);
  if (type != BATTLE && type != MONSTER && type != MEET) co_return;
  // This comes after the other checks because it records the quest as offered. A route that is too
  // short or a missing ticket therefore doesn't use up the offer.
  if (std::exchange(openPopupDirectWarpQuestId, directWarpQuestId) == directWarpQuestId) co_return;
  Request_DirectMove(seconds);
}

void UI_AutoHunting::OnClickDirectWarp() {
  // Otherwise an offer that still waits for its frame could ask a second time after the click.
  offer.Stop();
  Request_DirectMove();
}

void UI_AutoHunting::Request_DirectMove(int secondsShown) {
  const auto map = WorldMapWindow::instance;
  if (directWarpQuestId < 1) {
    map->MoveButtonClick(MapPointOfWalk()); // the player may have selected another point on the map since
    return map->DirectWarp();
  }
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(directWarpQuestId);
  // Only a quest with an OverRefID, walked to with goOverHunting, warps through its own map point.
  // In the other cases, even without a table row, QuestGuide makes the offer.
  if (!quest || !goOverHunting || quest->OverRefID <= 0)
    return QuestGuide::instance->OfferDirectMove(directWarpQuestId, secondsShown);
  map->MoveButtonClick(quest->WorldMapTargetID);
  map->DirectWarp();
}
