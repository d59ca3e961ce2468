// The lowest level of the world map: a zone's picture with its icons, and the list beside it.
#include "core/helpers/widgets_by_path.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/drawing/texture.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "player/place/world_map_area.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/ui_world_map_item.h"
#include "world/maps/world_map_window.h"
#include "world/maps/zone_picture.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"

using enum NPC_Info_Type;

namespace {

using Window = WorldMapWindow;

// Fills the window for one base map and handles clicks in its list. BaseMapUISetting loads the
// map's objects into basemapNpcInfo, sets the pictures and player markers, then opens the NPC tab.
// A tab is shown through NpcInfoSetting, which discards the old icons and rows, copies the map's
// node layout and lets AddObject hang icons on the nodes and put rows in the list. ListItems pairs
// each row with its icon's tween, and ListItemClick finds a row by its name, the node index.
// Player markers are separate and come from lstUserIcon.
constexpr float selectedIconScale = 1.5f;

NPC_Info_Type TabOf(const TableDataBaseMapObject& object) {
  return NPC_Info_Type{object.object_type};
}

// Looks the row up on each call, because LoadFieldAreaInfo replaces the whole table. Null if the
// table has no row for the area.
const TableDataFieldArea* HeroArea() {
  return TableManager::instance->tableDataFieldArea.GetData(WorldMap_Area::LoadWorldMapAreaIndex());
}

// Returns zero if the player isn't in this scene.
Vec3 PositionOf(std::uint32_t player) {
  // In a field, the manager's answer is final, and the lobby isn't asked.
  if (const auto field = WorldMap_FieldManager::instance) return field->GetPlayerPosition(player);
  const auto figure = WorldMapLobby::instance ? WorldMapLobby::instance->GetPlayerPosition(player) : nullptr;
  return figure ? figure->Position() : Vec3(0);
}

// Sets the sprite before taking its natural size, because the size depends on the picture. Returns
// the child so that the caller can rotate or move it.
SceneObject& ShowSprite(const SceneObject& icon, std::string_view child, std::string_view path, Vec2 scale) {
  const auto sprite = FindWidget<Sprite>(icon, child);
  sprite->SetName(path);
  sprite->TakeNaturalSize();
  sprite->Object().SetLocalScale({scale, 1});
  return sprite->Object();
}

// Adds the object's icon to the map. Returns the tween that makes the icon pulse.
Ref<ScaleTween> AddIcon(SceneObject& look, Ref<SceneObject> node, const TableDataBaseMapObject& object,
                        bool isTarget) {
  const SceneObject& icon = UI_WorldMapItem::MakeUnder(look, node, WorldMapItemType::World_Icon).Object();
  SceneObject& area =
      ShowSprite(icon, "img_Area", object.area_imgae, {object.area_image_scale_x, object.area_image_scale_y});
  area.SetLocalEuler({0, 0, object.area_image_rotation_z});
  area.SetLocalPosition({object.area_image_offset_x, object.area_image_offset_y, 0});

  const auto nameTag = FindWidget<Label>(icon, "Pivot/txt_Name_Tag");
  nameTag->SetText(Text(object.name_tag_id));
  nameTag->Object().SetLocalPosition({object.name_tag_offset_x, object.name_tag_offset_y, 0});
  icon.Find("img_Quest")->SetActive(isTarget);

  SceneObject& sign = ShowSprite(icon, "img_Icon", object.icon, {object.icon_scale_x, object.icon_scale_y});
  // The pulse starts from the scale that ShowSprite has just set, so this must come after it. An
  // icon with a scale of 0.8 pulses between 0.8 and 1.2.
  const auto pulse = sign.Get<ScaleTween>();
  pulse->from = sign.LocalScale();
  pulse->to = pulse->from * selectedIconScale;
  return pulse;
}

Ref<SceneObject> AddRow(SceneObject& look, GridLayout& list, const TableDataBaseMapObject& object,
                        bool isTarget) {
  SceneObject& row = UI_WorldMapItem::MakeUnder(look, list.Object(), WorldMapItemType::NPC_Item).Object();
  // ListItemClick compares this name with the clicked id to find the row.
  row.name = std::to_string(object.node_index);
  CommonMethod::UpdateUILabel(row, "Name", Text(object.name));
  row.Find("img_Quest")->SetActive(isTarget);
  return row;
}

// Adds the object's icon and row if its tab is shown. If a quest leads to the object, marks the tab in any
// case.
void AddObject(Window& window, const TableDataBaseMapObject& object, NPC_Info_Type shownTab) {
  // Nodes are named after their index. They are searched in the copied layout, so NpcInfoSetting
  // must create npcNode first.
  const auto node = window.worldMapPopupObject.npcNode->Find(std::to_string(object.node_index));
  if (!node) {
    return LogMgr::LogError(
        LogEnum::Default,
        "SupportManager - NpcInfoSetting - Npc Node Find Error - node no : {}, basemapobjectID : {}",
        object.node_index, object.two_key);
  }
  const NPC_Info_Type tab = TabOf(object);
  // The range check also guards the index in the next step: a tab with value 2 lights
  // ButtonQuestIcon[1].
  const bool isTarget =
      tab >= NPC && tab <= OTHER &&
      std::ranges::count(window.worldmapQuestLst, object.two_key, &WorldmapQuestData::Npc_Id) > 0;
  if (isTarget) window.ButtonQuestIcon[object.object_type - 1]->SetActive(true);
  // BASE objects pass on whichever tab is open.
  if (tab != shownTab && tab != BASE) return;

  const auto iconLook = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_WorldMapMiniMapItem");
  const auto rowLook = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_WorldMapNPCItem_KW");
  if (!iconLook || !rowLook) return;
  // A BASE object gets an icon but no row, so `obj` is null and code that goes through ListItems
  // must check it.
  window.ListItems.push_back(
      {.obj =
           tab == BASE ? nullptr : AddRow(*rowLook, *window.worldMapPopupObject.scrollGrid, object, isTarget),
       .NodeTw = AddIcon(*iconLook, node, object, isTarget)});
  // Monsters get this far only on their own tab, so listitemindex stays empty on the others.
  if (tab == MONSTER) window.listitemindex.push_back(object.node_index);
}

} // namespace

// The order matters: the object list must be loaded before BaseMapNpcListSetting goes through it,
// and the old nodes are cleared before new ones are made.
void WorldMapWindow::BaseMapUISetting() {
  WorldMapPopupViewState = WorldMapState::REGION;
  NodeItemClear();
  QuestDataSetting();
  baseMapDataSetting();
  WoldMapViewSetting(WorldMapState::REGION);
  CommonMethod::SetSprite(worldMapPopupObject.MiniMap, worldmapTableInfo.baseMap->bg_image);
  worldMapPopupObject.WorldMapBG->texture = LoadAssetAs<Texture>(worldmapTableInfo.regionMap->bg_image);
  BaseMapPlayerSetting();
  BaseMapNpcListSetting(NPC);
  if (IsKwEdition()) SetShown(worldMapPopupObject.NpcTypeButtons.back(), false);
}

void WorldMapWindow::baseMapDataSetting() {
  basemapNpcInfo =
      TableManager::instance->tableDataBaseMapObject.GetGroupData(worldmapTableInfo.baseMap->reference_id);
}

// Uses the area of the hero for every position, also for those of party members. Without an area
// row, the result is the picture's origin.
Vec2 WorldMapWindow::GetUserMinimapPosition(const Vec3& position) {
  const TableDataFieldArea* area = HeroArea();
  return area ? PlaceOnZonePicture(*area, position) : Vec2(0);
}

// Clears the markers first, because SetUserIcon takes an inactive marker for a free one.
void WorldMapWindow::BaseMapPlayerSetting() {
  UserIconClear();
  const auto mark = [this](const Vec3& position, bool isOwn) {
    // A zero position means that the player wasn't found, so he gets no marker.
    if (position != Vec3(0)) SetUserIcon(GetUserMinimapPosition(position), isOwn);
  };
  mark(CommonMethod::GetLocalPlayerPosition(), true);
  const Party& party = ThisHero().Of<Party>();
  for (const PartyMemberInfo& member : party.Members()) {
    if (party.IsHere(member)) mark(PositionOf(member.objectID), false);
  }
}

void WorldMapWindow::LoadFieldAreaInfo() {
  TableManager::instance->tableDataFieldArea =
      TableParser<TableDataFieldArea>("Data/Table/GameData/Kestrix/World_FieldArea");
  // Marker positions are calculated from the area row, so an open base map has to place them again
  // after the table is reloaded.
  const bool showsMarkers = instance && instance->WorldMapPopupViewState == WorldMapState::REGION;
  if (showsMarkers && HeroArea()) instance->BaseMapPlayerSetting();
}

// Shows a player's marker. The first marker is for the player himself.
void WorldMapWindow::SetUserIcon(Vec2 position, bool isLocalPlayer) {
  if (currWorldMapData.baseMapId != worldmapTableInfo.baseMap->reference_id) return;
  const auto isFree = [](const Ref<SceneObject>& icon) { return !icon->Active(); };
  // Marker 0 is reserved for the player. The others take the first inactive one from index 1 on,
  // so four markers have room for three party members, and further members are left out.
  const auto marker =
      isLocalPlayer ? lstUserIcon.begin() : std::find_if(lstUserIcon.begin() + 1, lstUserIcon.end(), isFree);
  if (marker == lstUserIcon.end()) return;
  (*marker)->SetLocalPosition({position, 0});
  (*marker)->SetActive(true);
}

void WorldMapWindow::BaseMapNpcListSetting(NPC_Info_Type type) {
  const WorldMapPopupObj& map = worldMapPopupObject;
  // BASE has no button, so the tabs keep their look. Otherwise, button 0 belongs to the type with
  // value 1, button 1 to value 2, and so on.
  for (int tab = 0; type != BASE && tab < std::ssize(map.NpcTypeButtons); ++tab) {
    const bool isChosen = NPC_Info_Type{tab + 1} == type;
    map.NpcTypeButtons[tab]->SetSprite(Button::State::Normal, isChosen ? "bg_tab_01_on" : "bg_tab_01_off");
    map.NpcTypeButtonsEff[tab]->SetActive(isChosen);
  }
  NpcInfoSetting(type);
}

void WorldMapWindow::NpcInfoSetting(NPC_Info_Type type) {
  ListItemClear();
  listitemindex.clear();
  WorldMapPopupObj& map = worldMapPopupObject;
  // The old list is already cleared here, so a map whose layout can't be loaded shows no objects.
  const auto layout = LoadTemplate(worldmapTableInfo.baseMap->node_Prefab);
  if (!layout) return;
  map.npcNode = layout->CopyUnder(map.MiniMap->Object(), SceneObject::Place::Zero);
  // Takes no more objects than the layout has nodes: of 10 objects and 8 nodes, the first 8 are
  // handled.
  for (const baseMapNpcData object : basemapNpcInfo | std::views::take(layout->ChildCount()))
    AddObject(*this, *object, type);
  // Counts rows, not icons: a map with nothing but BASE icons on this tab still shows the "Empty"
  // notice.
  SetShown(map.ScrollObj->Object().Parent()->Find("Empty"),
           std::ranges::none_of(ListItems,
                                [](const NpcListItemData& item) { return static_cast<bool>(item.obj); }));
  // The grid is arranged after the last row is added, and the scroll position is reset on the
  // finished list.
  map.scrollGrid->Reposition();
  map.ScrollObj->Reset();
}

// Searches the objects of all tabs, not just the open one. Returns null for an unknown index and
// for BASE objects, which have no row to choose.
baseMapNpcData WorldMapWindow::ListedObject(std::int32_t nodeIndex) const {
  const auto found = std::ranges::find(basemapNpcInfo, nodeIndex, &TableDataBaseMapObject::node_index);
  return found != basemapNpcInfo.end() && TabOf(**found) != BASE ? *found : nullptr;
}

void WorldMapWindow::ListItemClick(std::int32_t id) {
  const baseMapNpcData object = ListedObject(id);
  if (!object) return;
  const bool isMonster = TabOf(*object) == MONSTER;
  for (const auto& [row, pulse] : ListItems) {
    if (!row) continue;
    const bool isChosen = row->name == std::to_string(id);
    // Set only when a row matches. An object from another tab has no row here, so all rows are
    // deselected and the old value stays.
    if (isChosen) SelectPanelInfoIdx = id;
    row->Find("MapPointSelect")->SetActive(isChosen);
    row->Find("btn_Move")->SetActive(isChosen && !isMonster);
    row->Find("btn_Info")->SetActive(isChosen && isMonster);
    // Each listed icon is reset, so the one chosen before doesn't stay enlarged when its pulse
    // stops.
    pulse->Reset();
    pulse->SetEnabled(isChosen);
  }
}

// The icons hang under the layout's nodes and go with it, so only the rows need to be destroyed
// one by one. Both members are emptied first, which makes a second call harmless.
void WorldMapWindow::ListItemClear() {
  if (const auto layout = std::exchange(worldMapPopupObject.npcNode, {})) layout->Destroy();
  for (const NpcListItemData& item : std::exchange(ListItems, {})) {
    if (item.obj) item.obj->Destroy();
  }
}
