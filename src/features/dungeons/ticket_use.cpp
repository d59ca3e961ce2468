// Tickets that lead into a game mode, or to a point of the world map.
#include "core/global_util.h"
#include "gear/item_use.h"
#include "player/items/game_item.h"
#include "tables/known_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "world/travel/ask_for_ticket.h"

namespace {

void WarpMove(std::int32_t place) {
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < 1)
    return ShowTooltipText("IDS_System_TeleportFail");
  if (!AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType())) return ShowTooltipText("IDS_Item_NotHere");
  WarpToMapPoint(place, CloseUIAll);
}

// Opens the single-player mode that takes this ticket, or tells the player why he can't enter it from here.
// Returns false if there is no such mode.
bool EnterContentOf(std::int32_t ticket) {
  const auto& contents = TableManager::instance->tableDataSingleDungeon.GetDatas();
  const auto content = std::ranges::find(contents, ticket, &TableDataSingleDungeon::ticket_id);
  if (content == contents.end()) return false;
  if (BlockedByGameMode()) return true;
  if (!AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType())) {
    ShowTooltipText("IDS_Item_NotHere");
    return true;
  }
  CloseUIAll();
  EnterContent(SingleDungeonType{(*content)->type});
  return true;
}

const ItemUse tickets({ItemKind::STELE_RAIDSLATE, ItemKind::TICKET_ENTER},
                      [](const TableDataMaterialItem& item) {
                        if (item.MovePortal == 0 && EnterContentOf(item.reference_id)) return;
                        AskForTicket(teleportTicket, 1, [place = item.MovePortal] { WarpMove(place); });
                      });

} // namespace
