/*
 * Announces a boss in a banner and takes the hero there after a tap. Events open and close the
 * banner, and `bossId` carries the boss from the announcement to the player's answer.
 * `OnClick_Warp` first tries `WalkTo` and asks for a ticket only if the hero doesn't set out. A
 * yes goes to the request for the field or for the town, and both end in `Warp`.
 */
#include "features/chat/ui_panel_random_boss_show.h"

#include "core/events/event_params.h"
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "engine/animation/tween.h"
#include "engine/base/text_parts.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/ask_once.h"
#include "player/account/path_go_to.h"
#include "player/items/game_item.h"
#include "player/place/world_map_area.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"

COMPONENT(UI_Panel_RandomBossShow);

namespace {

constexpr std::int32_t secondsToAnswer = 5;

// Checks everything when the player says yes, because scene, boss, tickets and fight may have
// changed since the question opened. As a template it serves the field manager and the town lobby
// alike, which only need `GetLocalPlayerController` in common.
template <class SceneOwner>
void Warp(Ref<SceneOwner> owner, WorldMap_CM_Protocol protocol, std::int32_t boss) {
  if (!owner || !owner->GetLocalPlayerController()) return;
  // `EventCloseTooltip` leaves -1 in `bossId`. This test must stand before the cast below, which
  // would turn -1 into 4294967295.
  if (boss == -1)
    return ShowTooltipText("IDS_Random_Boss_Gone"); // the boss has gone while the question was open
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < 1) return OfferTickets();
  Request_RandomBoss_Move request(protocol);
  request.nRandomBossIndex = static_cast<std::uint32_t>(boss);
  if (!BlockedByFight()) AskOnce(request, {.answered = DropQuestWalk, .otherwise = Nothing});
}

// Returns the portal to the field that the boss visits, or null.
const TableDataPortal* PortalTo(const TableDataRandomBossRegion* visit) {
  // Goes from the visit to its way point and from there to the portal. A missing row at any step
  // gives null, and so does a null `visit`, so callers can pass the result of `VisitOf` directly.
  const TableManager& tables = *TableManager::instance;
  const auto* wayPoint = visit ? tables.tableDataWayPoint.GetData(visit->wp_id) : nullptr;
  return wayPoint ? tables.tableDataPortal.GetData(wayPoint->world_potal_id) : nullptr;
}

const TableDataRandomBossRegion* VisitOf(std::int32_t boss) {
  return TableManager::instance->tableDataRandomBossRegion.GetData(boss);
}

bool ComesToThisField(std::int32_t boss) {
  const auto* portal = PortalTo(VisitOf(boss));
  return portal && portal->arrival_region == PresentRegion();
}

} // namespace

void UI_Panel_RandomBossShow::Describe(Kind<UI_Panel_RandomBossShow>& kind) {
  using Self = UI_Panel_RandomBossShow;
  kind.Widget("Info", &Self::backgroundFade);
  kind.Widget("Info/monster_name/lbl_title", &Self::name);
  kind.Widget("Info/monster_icon/spt_mon_icon", &Self::thumbnail);
  kind.Operation("OnClick_Warp", &Self::OnClick_Warp);
  kind.Operation("CreateEventCloseTooltip", &Self::CreateEventCloseTooltip);
}

void UI_Panel_RandomBossShow::RegisterEventObject() {
  Listen(CommonEvent::OpenTooltip_RandomBossShow, &UI_Panel_RandomBossShow::EventOpenTooltip);
  Listen(CommonEvent::CloseTooltip_RandomBossShow, &UI_Panel_RandomBossShow::EventCloseTooltip);
}

void UI_Panel_RandomBossShow::EventOpenTooltip(const EventParamRandomBoss& param) {
  // During a lesson the announcement is dropped and not shown later.
  if (IsLessonRunning()) return;
  backgroundFade->Restart();
  name->SetText(param.message);
  thumbnail->SetName(param.thumbnail_path);
  bossId = param.m_bossId;
  Show();
}

void UI_Panel_RandomBossShow::EventCloseTooltip() {
  // Unlike a tap on the banner, this forgets the boss. A question that is still open then ends
  // with the text that the boss has gone.
  bossId = -1;
  Close();
}

void UI_Panel_RandomBossShow::CreateEventCloseTooltip() {
  // `EventCloseTooltip` listens to this event, so the cross clears `bossId` too.
  Post(CommonEvent::CloseTooltip_RandomBossShow);
}

std::string UI_Panel_RandomBossShow::WarpQuestion(std::int32_t boss) {
  const auto* visit = VisitOf(boss);
  const auto* monster =
      visit ? TableManager::instance->tableDataWorldMonster.GetData(visit->boss_id) : nullptr;
  const auto* portal = PortalTo(visit);
  // Missing table rows leave a gap in the question: no monster gives an empty name, and no portal
  // an empty place.
  return Text("IDS_Random_Boss_GoTo", monster ? Trim(Text(monster->localizeName)) : "",
              portal ? WorldMap_Area::GetFieldAreaName(portal->arrival_region, portal->endPos) : "");
}

bool UI_Panel_RandomBossShow::WalkTo(std::int32_t boss) {
  const auto isThatBoss = [boss](const Ref<SceneObject>& monster) {
    // Compares by value whatever the signs of the two types, so -1 can't match a large unsigned
    // id.
    return std::cmp_equal(monster->Get<WorldMap_Monster_Controller>()->zenID, boss);
  };
  const auto field = WorldMap_FieldManager::instance;
  // Without a field manager, both `monsters` and `seen` stay null and the hero doesn't walk.
  const auto monsters = field ? field->GetMonsterManager() : nullptr;
  const auto seen = monsters ? monsters->GetMonster(isThatBoss) : nullptr;
  const bool walks = seen && QuestGuide::instance &&
                     QuestGuide::instance->Call_PathFind({seen->Position(), std::string(ActiveScene())});
  // This is just a hint that the boss comes to the present field. The result is still false, so
  // `OnClick_Warp` goes on to offer the ticket.
  if (!walks && ComesToThisField(boss)) ShowTooltipText("IDS_Random_Boss_OnFoot"); // no ticket is needed
  return walks;
}

void UI_Panel_RandomBossShow::OnClick_Warp() {
  using enum E_SceneType;
  using Self = UI_Panel_RandomBossShow;
  Close(); // this keeps `bossId`, which the player's answer needs
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // `WalkTo` runs only in a public town or an open field. If the hero sets out, no question
  // follows.
  if (!IsPublicTownOrOpenField(scene) || WalkTo(bossId)) return;
  // Chosen by the scene at the time of the tap. If its manager is gone when the player answers,
  // `Warp` does nothing.
  const auto warp = scene == FIELD ? &Self::SendFieldRandomBossWarp : &Self::SendLobbyRandomBossWarp;
  CommonMethod::ResetNavController();
  AskForTicket({.text = WarpQuestion(bossId),
                .yes = Text("IDS_Random_Boss_7"),
                .onYes = std::bind_front(warp, this),
                .cost = 1,
                .costId = teleportTicket,
                .seconds = secondsToAnswer});
}

void UI_Panel_RandomBossShow::SendFieldRandomBossWarp() {
  // `bossId` is read at the time of the answer and isn't bound into the question, so `Warp` can
  // notice that the boss has gone.
  Warp(WorldMap_FieldManager::instance, WorldMap_CM_Protocol::FIELD_CM_RANDOMBOSS_MOVE, bossId);
}

void UI_Panel_RandomBossShow::SendLobbyRandomBossWarp() {
  Warp(WorldMapLobby::instance, WorldMap_CM_Protocol::LOBBY_CM_MAP_RANDOMBOSS_MOVE, bossId);
}
