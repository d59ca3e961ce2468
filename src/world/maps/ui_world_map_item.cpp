/*
 * Turns taps on an entry into calls on the world map's window or the way points' window. MakeUnder
 * copies a template and sets its type; code that shows regions fills in the region fields
 * afterwards. The type and the region type together decide which object's name holds the id and
 * which window method receives it.
 */
#include "world/maps/ui_world_map_item.h"

#include "engine/widgets/label.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"
#include "world/maps/way_point_window.h"
#include "world/maps/world_map_window.h"

COMPONENT(UI_WorldMapItem);

using enum WorldMapItemType;

UI_WorldMapItem& UI_WorldMapItem::MakeUnder(SceneObject& look, Ref<SceneObject> parent,
                                            WorldMapItemType type) {
  // The template must carry this component, since the result of Get is used without a check.
  UI_WorldMapItem& item = *look.CopyUnder(parent, SceneObject::Place::Zero)->Get<UI_WorldMapItem>();
  item.TYPE = type;
  return item;
}

void UI_WorldMapItem::Describe(Kind<UI_WorldMapItem>& kind) {
  kind.Operation("ButtonClick", &UI_WorldMapItem::ButtonClick);
  kind.Operation("InfoButtonClick", &UI_WorldMapItem::InfoButtonClick);
  kind.Operation("MoveButtonClick", &UI_WorldMapItem::MoveButtonClick);
}

void UI_WorldMapItem::OnCreate() {
  if (const auto move = FindWidget<Label>(Object(), "btn_Move/txt_Move"))
    move->SetText(Text("IDS_Party_Teleport_Btn"));
  if (const auto info = FindWidget<Label>(Object(), "btn_Info/txt_Info"))
    info->SetText(Text("IDS_System_Chat_Title_009"));
}

int UI_WorldMapItem::Id() const {
  // Rows are named by their own id, while other entries take the name of the node they hang under:
  // an entry below node "3" has id 3. The name must start with a number, or std::stoi throws.
  const bool isRow =
      (TYPE == NPC_Item || TYPE == WayPoint_Item) && worldmapRegionType != WorldMapRegionType::CASTLE;
  return std::stoi(isRow ? Object().name : Object().Parent()->name);
}

void UI_WorldMapItem::ButtonClick() {
  const auto map = WorldMapWindow::instance;
  const auto ways = WayPointWindow::instance;
  // This comes before the switch, so a castle of type World_Item goes to CastleMoveButtonClick and
  // not to WorldMapItemClick.
  if (worldmapRegionType == WorldMapRegionType::CASTLE) return map->CastleMoveButtonClick(Id());
  switch (TYPE) {
    case MainWorld_Item:
      return map->MainWorldMapItemClick(Id());
    case World_Item:
      return map->WorldMapItemClick(Id());
    case Region_Item:
      return map->RegionMapItemClick(Id());
    case NPC_Item:
      return map->ListItemClick(Id());
    case WayPoint_Item:
      return ways->WayListItemClick(Id());
    default:
      return;
  }
}

void UI_WorldMapItem::InfoButtonClick() {
  if (TYPE == NPC_Item && WorldMapWindow::instance) WorldMapWindow::instance->OnClick_MonsterInfo(Id());
}

void UI_WorldMapItem::MoveButtonClick() {
  const auto map = WorldMapWindow::instance;
  const auto ways = WayPointWindow::instance;
  if (TYPE == WayPoint_Item) ways->WayMoveButtonClick(Id());
  if (TYPE == NPC_Item || TYPE == World_Icon) map->WorldMapItemMoveButtonClick(Id());
  // An icon on the map first starts the move and then also selects its entry in the list.
  if (TYPE == World_Icon) map->ListItemClick(Id());
}
