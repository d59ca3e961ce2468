// The world map: opening it, its widgets, and changing between its levels.
#include "world/maps/world_map_window.h"

#include "core/global_util.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "net/send_request.h"
#include "player/place/world_map_area.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"
#include "world/maps/window_parts.h"

// Opens the world map at the hero's base map and moves between its levels, from all worlds down to
// one base map. The methods share `worldmapTableInfo`, which holds the chosen row of each level. A
// tap on an entry replaces one of these rows, then sets up the level below and refreshes the names
// at the top. The widgets are built at the first opening; `BackButton` hides them, and the next
// opening shows them again.
COMPONENT(WorldMapWindow);

using enum WorldMapState;

namespace {

using Window = WorldMapWindow;

constexpr std::string_view mapMaker = "SupportManager - OpenWorldMap- CreateWorldMapPopup";
constexpr int playerIcons = 4;

const PageRow mapPage(Page::WorldMap, {}, [] { Window::instance->OpenWorldMap(); });

struct Action {
  std::string_view button;
  void (Window::*handler)();
};

constexpr Action actions[] = {
    {"Camera/Top/Btn_Back", &Window::CloseWorldMap},
    {"Camera/Panel_Info/Frame/Btn_Close", &Window::OnClickPanelInfoClose},
    {"Camera/Panel_Info/Buttons/LeftButton", &Window::OnClick_PanelInfo_Previous},
    {"Camera/Panel_Info/Buttons/RightButton", &Window::OnClick_PanelInfo_Next},
    {"Camera/Panel_Info/Frame/Bottom/btn_Move", &Window::BaseMove},
    {"Camera/Panel_Info/Frame/Bottom/btn_Warp", &Window::WarpMove},
    {"Camera/Popup/Body/btn_Close", &Window::SubPopupClose},
    {"Camera/Popup/Body/btn_Move", &Window::BaseMove},
    {"Camera/Popup/Body/btn_Warp", &Window::WarpMove},
};
constexpr Action names[] = {{"Camera/Top/Info/WorldName", &Window::WorldButton},
                            {"Camera/Top/Info/SubWorldName", &Window::SubWorldButton},
                            {"Camera/Top/Info/ZoneName", &Window::RegionButton}};
// The order gives each tab its index in the button arrays, which is one less than its
// `NPC_Info_Type`: MONSTER is 2 in the enum and 1 here.
constexpr Action tabs[] = {{"Camera/Main/ZoneInfo/btn_NPC", &Window::NpcButtonClick},
                           {"Camera/Main/ZoneInfo/btn_Monster", &Window::MonsterButtonClick},
                           {"Camera/Main/ZoneInfo/btn_Other", &Window::OtherButtonClick}};

void BindWidgets(Window& window, WindowParts<Window>& parts) {
  WorldMapPopupObj& map = window.worldMapPopupObject;
  window.panel_info = parts.Find("Camera/Panel_Info");
  map.TicketCount = parts.Get<Label>("Camera/Top/Info/Ticket/LabelValue");
  map.WorldMapBG = parts.Get<Picture>("Camera/MainWorld/Texture");
  map.MainWorldScrollObj = parts.Get<ScrollView>("Camera/MainWorld/ScrollPivot");
  map.MainWorld = parts.Get<Picture>("Camera/MainWorld/ScrollPivot/MainTexture");
  map.BlackBG = parts.Find("Camera/MainWorld/BlackBG");
  map.ZoneInfo = parts.Find("Camera/Main/ZoneInfo");
  map.ScrollObj = parts.Get<ScrollView>("Camera/Main/ZoneInfo/Frame/ScrollViewPoint");
  map.scrollGrid = parts.Get<GridLayout>("Camera/Main/ZoneInfo/Frame/ScrollViewPoint/Grid");
  map.ZoneMap = parts.Find("Camera/Main/ZoneMap");
  map.MiniMap = parts.Get<Sprite>("Camera/Main/ZoneMap/SubMap");
  map.Popup = parts.Find("Camera/Popup");
  map.WarpCost = parts.Get<Label>("Camera/Popup/Body/btn_Warp/txt_WarpCost");
  // Creation can run again after a failed attempt, and would then append to the four icons of that
  // attempt.
  window.lstUserIcon.clear();
  for (int i = 1; i <= playerIcons; ++i)
    window.lstUserIcon.push_back(
        parts.Find(fmt::format("Camera/Main/ZoneMap/SubMap/PlayerIcon/Player_0{}", i)));
}

void BindButtons(Window& window, WindowParts<Window>& parts) {
  WorldMapPopupObj& map = window.worldMapPopupObject;
  for (const auto& [button, handler] : actions) parts.Bind(button, handler);
  if (const auto ground = parts.Get<Button>("Camera/Main/ZoneMap/Ground"))
    ground->click.Add(window, [] { ShowTooltipText("IDS_Map_ChooseFromList"); });
  // Starts at 1, the value of WORLD, so that `NameLabel` can index by level. This needs `names` to
  // stay in the order WORLD, SUB_WORLD, REGION.
  for (std::size_t level = 1; const auto& [button, handler] : names) {
    parts.Bind(button, handler);
    map.RegionNameButtons[level++] = parts.Get<Label>(fmt::format("{}/txt_MapName", button));
  }
  for (std::size_t tab = 0; const auto& [button, handler] : tabs) {
    map.NpcTypeButtons[tab] = parts.Bind(button, handler);
    map.NpcTypeButtonsEff[tab] = parts.Find(fmt::format("{}/Sprite", button));
    window.ButtonQuestIcon[tab++] = parts.Find(fmt::format("{}/img_Quest", button));
  }
}

Label& NameLabel(const Window& window, WorldMapState level) {
  return *window.worldMapPopupObject.RegionNameButtons[static_cast<std::size_t>(level)];
}

// `BindButtons` finds the label at the button's path plus `/txt_MapName`, so its parent is the
// button, which needs no reference of its own.
SceneObject& NameButton(const Window& window, WorldMapState level) {
  return *NameLabel(window, level).Object().Parent();
}

// Looks up a row. Returns false and leaves `shown` as it was if the table doesn't have the row.
template <class Row>
bool Take(const Row*& shown, const TableParser<Row>& table, std::int32_t id, std::string_view operation) {
  const Row* row = table.GetData(id);
  if (!row) {
    LogMgr::LogError(LogEnum::Default, "SupportManager - {} - {} load Error", operation,
                     TypeName(typeid(Row)));
    return false;
  }
  shown = row;
  return true;
}

} // namespace

void WorldMapWindow::Describe(Kind<WorldMapWindow>& kind) {
  kind.Operation("MainWorldButton", &WorldMapWindow::MainWorldButton);
}

void WorldMapWindow::OpenWorldMap() {
  // The hero's place is looked up before the window is created, so nothing is built or shown if
  // the place is unknown.
  if (IsOpen(Page::WorldMap) || !WorldMapPopupDataSetting() || !CreateWorldMapPopup()) return;
  BaseMapUISetting();
  TopButtonNameSetting();
  // Has to follow `TopButtonNameSetting`: it copies a name written there, and its own change would
  // be overwritten by a later call.
  ExceptionMapSetting();
  OpenAs(Page::WorldMap, *worldMapPopupObject.PopupBody);
  backEntry.Open(UI_STATE::WORLD_MAP, {this, &WorldMapWindow::BackButton});
}

// Handler that `OpenWorldMap` gives to `backEntry`. It clears the entries of the list and of the
// map, but only hides the window, which `CreateWorldMapPopup` shows again.
void WorldMapWindow::BackButton() {
  ListItemClear();
  NodeItemClear();
  SetShown(worldMapPopupObject.PopupBody, false);
  UserIconClear();
}

bool WorldMapWindow::WorldMapPopupDataSetting() {
  constexpr std::string_view who = "WorldMapPopupDataSetting";
  const TableManager& tables = *TableManager::instance;
  auto& [baseMap, regionMap, worldMap, worldMapList] = worldmapTableInfo;
  const TableDataFieldArea* area = nullptr;
  if (!Take(area, tables.tableDataFieldArea, WorldMap_Area::LoadWorldMapAreaIndex(), who)) return false;
  if (area->basemap_id == 0) { // dungeons of raids aren't on any map
    ShowTooltipText("IDS_Item_NotHere");
    return false;
  }
  // Goes upwards from the base map to its region, world and list of worlds. Each lookup needs the
  // row found before it, so `&&` has to stop at the first missing one.
  const bool isKnown = Take(baseMap, tables.tableDataBaseMap, area->basemap_id, who) &&
                       Take(regionMap, tables.tableDataRegionMap, baseMap->region_group_id, who) &&
                       Take(worldMap, tables.tableDataWorld, regionMap->world_group_id, who) &&
                       Take(worldMapList, tables.tableDataWorldList, worldMap->worldList_Group_ID, who);
  if (!isKnown) return false;
  currWorldMapData = {baseMap->reference_id, regionMap->reference_id, worldMap->reference_id};
  return true;
}

bool WorldMapWindow::CreateWorldMapPopup() {
  Ref<SceneObject>& body = worldMapPopupObject.PopupBody;
  if (!body) {
    body = CreateWindow("Prefabs/OutGame/OutGameEtc/UI_WorldMap");
    if (!body) {
      LogMgr::LogError(LogEnum::Default, "{} Object Load Error", mapMaker);
      return false;
    }
    WindowParts parts(*this, *body, mapMaker);
    BindWidgets(*this, parts);
    BindButtons(*this, parts);
    // An incomplete window is given up as a whole, because other methods use its widgets without
    // null checks, as `WoldMapViewSetting` does with `TicketCount`.
    if (!parts.IsWhole()) {
      body->DestroyNow();
      return false;
    }
  }
  // Runs for a reused window too, which may have been closed while these two were visible.
  worldMapPopupObject.Popup->SetActive(false);
  panel_info->SetActive(false);
  body->SetActive(true);
  return true;
}

// Shows the parts that belong to a level. Name buttons appear down to that level: at SUB_WORLD (2)
// those of WORLD (1) and SUB_WORLD are active and that of REGION (3) isn't; at MAIN_WORLD (0) none
// is.
void WorldMapWindow::WoldMapViewSetting(WorldMapState level) {
  const WorldMapPopupObj& map = worldMapPopupObject;
  SetShown(map.MainWorldScrollObj, level == WORLD);
  SetShown(map.WorldMapBG, level != WORLD);
  for (const auto& part : {map.ZoneMap, map.ZoneInfo, map.BlackBG, map.TicketCount->Object().Parent()})
    part->SetActive(level == REGION);
  for (const WorldMapState named : {WORLD, SUB_WORLD, REGION})
    NameButton(*this, named).SetActive(level >= named);
  if (level != REGION) return;
  ShowHeld(*map.TicketCount, teleportTicket);
  for (const auto& mark : ButtonQuestIcon) mark->SetActive(false);
}

void WorldMapWindow::TopButtonNameSetting() {
  NameLabel(*this, WORLD).SetText(Text(worldmapTableInfo.worldMap->name));
  NameLabel(*this, SUB_WORLD)
      .SetText(GetWorldMapNameWithComplexity(worldmapTableInfo.regionMap->name, Complexity::NONE));
  NameLabel(*this, REGION).SetText(Text(worldmapTableInfo.baseMap->name));
}

// In a special field, only the map of that field can be opened.
void WorldMapWindow::ExceptionMapSetting() {
  using enum E_FIELDSCENE_SUBTYPE;
  const E_FIELDSCENE_SUBTYPE field = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  // Relies on the order of the enum: each value from MINE to SEVER_BATTLE, both included, counts
  // as special.
  const bool isSpecial = field >= MINE && field <= SEVER_BATTLE;
  // Set in both cases, because the window is reused and a visit to a special field would otherwise
  // leave the button locked.
  NameButton(*this, WORLD).Get<Button>()->SetTouchable(!isSpecial);
  if (!isSpecial) return;
  NameButton(*this, SUB_WORLD).SetActive(false);
  NameButton(*this, REGION).SetActive(false);
  // The only name button left shows the name of the region instead of the world.
  NameLabel(*this, WORLD).SetText(NameLabel(*this, SUB_WORLD).Text());
  if (field == MINE) BaseMapNpcListSetting(NPC_Info_Type::OTHER);
}

void WorldMapWindow::MainWorldButton() {
  if (WorldMapPopupViewState == MAIN_WORLD) return;
  ListItemClear();
  MainWorldMapUISetting();
  TopButtonNameSetting();
}

void WorldMapWindow::WorldButton() {
  if (WorldMapPopupViewState == WORLD) return;
  // Comes after the check above, so a tap while this level is already shown sends nothing.
  SendRequest(RequestCastleUserCountInfo(WorldMap_CM_Protocol::CM_CASTLE_USERCOUNT_INFO));
  ListItemClear();
  WorldMapUISetting();
  TopButtonNameSetting();
}

void WorldMapWindow::SubWorldButton() {
  if (WorldMapPopupViewState == SUB_WORLD) return;
  ListItemClear();
  SubWorldUISetting();
  TopButtonNameSetting();
}

// The row has to be replaced first, since `TopButtonNameSetting` reads the new name from it. The
// two methods below do the same for a region and a base map.
void WorldMapWindow::MainWorldMapItemClick(int id) {
  WorldMapDataReset(id);
  WorldMapUISetting();
  TopButtonNameSetting();
}

void WorldMapWindow::WorldMapItemClick(int id) {
  RegionMapDataReset(id);
  SubWorldUISetting();
  TopButtonNameSetting();
}

void WorldMapWindow::RegionMapItemClick(int id) {
  BaseMapDataReset(id);
  BaseMapUISetting();
  TopButtonNameSetting();
}

// Entry 3 is element 2 of `mainWorldmapInfo`; `at` throws for 0 or a number past the end. If the
// table lacks the row, `Take` logs that and the previous world stays chosen.
void WorldMapWindow::WorldMapDataReset(int idx) {
  Take(worldmapTableInfo.worldMap, TableManager::instance->tableDataWorld, mainWorldmapInfo.at(idx - 1).id,
       "WorldMapDataReset");
}

void WorldMapWindow::RegionMapDataReset(int idx) {
  Take(worldmapTableInfo.regionMap, TableManager::instance->tableDataRegionMap, worldmapInfo.at(idx - 1).id,
       "RegionMapDataReset");
}

// Needs no lookup by id, because `regionmapInfo` already holds pointers to table rows.
void WorldMapWindow::BaseMapDataReset(int idx) {
  worldmapTableInfo.baseMap = regionmapInfo.at(idx - 1);
}

// Destroying the layout also destroys its entries.
void WorldMapWindow::NodeItemClear() {
  // The reference is emptied as the layout is taken out, so a second call finds nothing to
  // destroy.
  if (const auto layout = std::exchange(worldMapPopupObject.nodeParent, {})) layout->Destroy();
  NodeItems.clear();
}

// Hides the icons but keeps them in `lstUserIcon`, which is filled only when the window is built.
void WorldMapWindow::UserIconClear() {
  for (const auto& icon : lstUserIcon) SetShown(icon, false);
}
