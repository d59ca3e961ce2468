// The levels of the world map that show a picture with an entry for each place.
#include "engine/base/text_parts.h"
#include "engine/drawing/texture.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "protocol/guild/castles.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/maps/ui_world_map_item.h"
#include "world/maps/world_map_window.h"
#include "world/travel/quest_guide.h"

namespace {

using Window = WorldMapWindow;

constexpr Vec3 QuestIconPosition1(90, 0, 0), QuestIconPosition2(53, 83, 0); // beside the name, on the icon
constexpr float iconTouchCenter = 50, iconTouchHeight = 145;
// Used when the system values hold no threshold.
constexpr std::int32_t usualCrowdThreshold = 50;

// The differences between the levels.
struct Level {
  WorldMapState state;
  WorldMapItemType entries;
  std::string_view builder;
  // The picture that receives the background and below which the layout of nodes is placed.
  Ref<Picture> WorldMapPopupObj::* picture;
  // The hero's id at this level; the entry with the same id shows its "Point".
  std::int32_t CurrWorldMap::* heroPlace;
  // The field of a tracked quest that is compared with the entries' ids to place the quest mark.
  std::int32_t WorldmapQuestData::* questPlace;
  Vec3 questMark;
};

constexpr Level worlds{WorldMapState::MAIN_WORLD, WorldMapItemType::MainWorld_Item,
                       "MainWorldMapUISetting",   &WorldMapPopupObj::WorldMapBG,
                       &CurrWorldMap::worldMapId, &WorldmapQuestData::WorldMap_Id,
                       QuestIconPosition1};
// Unlike the other two levels, this one draws on MainWorld and puts the quest mark on the icon
// instead of beside the name.
constexpr Level regions{WorldMapState::WORLD,       WorldMapItemType::World_Item,
                        "WorldMapUISetting",        &WorldMapPopupObj::MainWorld,
                        &CurrWorldMap::regionMapId, &WorldmapQuestData::RegionMap_Id,
                        QuestIconPosition2};
constexpr Level baseMaps{WorldMapState::SUB_WORLD, WorldMapItemType::Region_Item,
                         "SubWorldUISetting",      &WorldMapPopupObj::WorldMapBG,
                         &CurrWorldMap::baseMapId, &WorldmapQuestData::BaseMap_Id,
                         QuestIconPosition1};

// Shows the level without entries.
void Begin(Window& window, const Level& level, std::string_view background, std::string_view layout) {
  window.WorldMapPopupViewState = level.state;
  // The old entries must go before new ones are added, because AddEntry derives the next node's
  // number from the size of NodeItems.
  window.NodeItemClear();
  window.WoldMapViewSetting(level.state);
  Picture& picture = *(window.worldMapPopupObject.*level.picture);
  picture.texture = LoadAssetAs<Texture>(background);
  if (const auto nodes = LoadTemplate(layout))
    window.worldMapPopupObject.nodeParent = nodes->CopyUnder(picture.Object(), SceneObject::Place::Zero);
}

// Adds an entry at the layout's next free node. Returns null if there is none.
Ref<UI_WorldMapItem> AddEntry(Window& window, const Level& level, std::int32_t id) {
  const auto layout = window.worldMapPopupObject.nodeParent;
  // Nodes are named from "1" upwards, so with two entries present the next one goes to "3".
  // UI_WorldMapItem::Id reads that name, so a tap on such an entry reports its place in the list
  // and not the table's id. Changing the order of the list therefore changes what a tap means.
  const auto node = layout ? layout->Find(std::to_string(window.NodeItems.size() + 1)) : nullptr;
  const auto look = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_WorldMapAreaItem");
  if (!node || !look) {
    LogMgr::LogError(LogEnum::Default, "SupportManager - {} - Region Node Find Error", level.builder);
    return {};
  }
  UI_WorldMapItem& entry = UI_WorldMapItem::MakeUnder(*look, node, level.entries);
  window.NodeItems.push_back(entry);
  entry.Object().Find("Point")->SetActive(id == window.currWorldMapData.*level.heroPlace);
  const auto mark = entry.Object().Find("img_Quest");
  mark->SetLocalPosition(level.questMark);
  // Several quests at the same place still give a single mark.
  mark->SetActive(std::ranges::count(window.worldmapQuestLst, id, level.questPlace) > 0);
  return entry;
}

Label& NameOn(const UI_WorldMapItem& entry) {
  return *FindWidget<Label>(entry.Object(), "AreaName");
}

void ShowRegion(UI_WorldMapItem& entry, const worldMapData& region) {
  SceneObject& object = entry.Object();
  const bool isCastle = region.regionType == WorldMapRegionType::CASTLE;
  // The item's tap handler reads this field: for a castle it calls CastleMoveButtonClick instead
  // of opening the region.
  entry.worldmapRegionType = region.regionType;
  entry.worldmapRegionCode = region.regionCode;
  // The crowd isn't known yet; RefreshCastleUserCountInfo writes the name again when the counts
  // arrive.
  Window::AreaNameSetting(NameOn(entry), Window::GetWorldMapNameWithComplexity(region.name, Complexity::NONE),
                          region.min_lv, region.max_lv);
  // A region above the player's level is hidden but still takes its node, so the regions after it
  // keep their places.
  object.SetActive(UserInfo::instance().GetLevel() >= region.show_min_level);
  FindWidget<Sprite>(object, "textFrame")->SetEnabled(isCastle);
  const auto* castle = TableManager::instance->tableDataBaseCastle.GetData(region.regionCode);
  // The flag needs both a region of the castle type and a castle row that turns it on.
  SetShown(object.Find("img_Flag"), isCastle && castle && castle->onoffdisplay == 1);
  // Without an icon the template's own look and touch area stay as they are.
  if (region.icon.empty()) return;
  const auto icon = FindWidget<Sprite>(object, "img_Icon");
  SetShown(icon, true);
  CommonMethod::SetSprite(icon, region.icon);
  TouchArea& area = *object.Get<TouchArea>();
  // The width is kept, while the height is set to cover the icon as well as the name: centred on
  // 50 with a height of 145, it reaches from -22.5 to 122.5.
  area.SetRect({0, iconTouchCenter}, {area.LocalRect().width, iconTouchHeight});
}

std::optional<Complexity> ComplexityOf(int users) {
  const auto threshold = FindSystemVariable(VariableId::castleCrowd).value_or(usualCrowdThreshold);
  // No users with a threshold of zero gives no verdict, and the caller keeps the previous one.
  // With a threshold of zero and at least one user, the tests below end in FULL.
  if (users == 0 && threshold == 0) return {};
  // Both sides are multiplied by 100 to compare percentages without rounding. For a threshold of
  // 50, up to 24 users is GOOD, 25 to 39 NORMAL, 40 to 49 CONFUSION and from 50 on FULL.
  if (users * 100 < threshold * 50) return Complexity::GOOD;
  if (users * 100 < threshold * 80) return Complexity::NORMAL;
  return users < threshold ? Complexity::CONFUSION : Complexity::FULL;
}

} // namespace

void WorldMapWindow::MainWorldMapUISetting() {
  MainWorldMapDataSetting();
  Begin(*this, worlds, worldmapTableInfo.worldMapList->bgImage, worldmapTableInfo.worldMapList->node_prefab);
  for (const worldMapData& world : mainWorldmapInfo) {
    const auto entry = AddEntry(*this, worlds, world.id);
    // When the layout has no node left, the remaining worlds would find none either, so the loop
    // ends.
    if (!entry) return;
    NameOn(*entry).SetText(Text(world.name));
  }
}

void WorldMapWindow::WorldMapUISetting() {
  WorldMapDataSetting();
  Begin(*this, regions, worldmapTableInfo.worldMap->bgImage, worldmapTableInfo.worldMap->node_prefab);
  for (const worldMapData& region : worldmapInfo) {
    const auto entry = AddEntry(*this, regions, region.id);
    if (!entry) return;
    ShowRegion(*entry, region);
  }
  // The scroll view is reset only after the entries are in place.
  worldMapPopupObject.MainWorldScrollObj->Reset();
}

void WorldMapWindow::SubWorldUISetting() {
  RegionMapDataSetting();
  Begin(*this, baseMaps, worldmapTableInfo.regionMap->bg_image, worldmapTableInfo.regionMap->node_prefab);
  for (const regionMapData map : regionmapInfo) {
    const auto entry = AddEntry(*this, baseMaps, map->reference_id);
    if (!entry) return;
    // A map_type of 0 passes 0 for both levels, which AreaNameSetting takes as "no range", so only
    // the name is shown.
    const bool hasLevels = map->map_type != 0;
    AreaNameSetting(NameOn(*entry), Text(map->name), hasLevels ? map->min_lv : 0,
                    hasLevels ? map->max_lv : 0);
  }
}

void WorldMapWindow::MainWorldMapDataSetting() {
  mainWorldmapInfo.clear();
  for (const std::int32_t id : worldmapTableInfo.worldMapList->world_id) {
    // Ids of zero and worlds without a row are skipped without leaving a gap, so the next world
    // takes the next node.
    if (const auto* world = id != 0 ? TableManager::instance->tableDataWorld.GetData(id) : nullptr)
      mainWorldmapInfo.push_back({.id = id, .name = world->name, .bg = world->bgImage});
  }
}

void WorldMapWindow::WorldMapDataSetting() {
  worldmapInfo.clear();
  for (const auto* row : TableManager::instance->tableDataRegionMap.GetDatas()) {
    // The values are matched by position, so their order must follow the members of worldMapData.
    // Rebuilding the list also resets each region's crowd to NONE until new counts arrive.
    worldmapInfo.push_back({row->reference_id, row->node_no, row->limit_level, row->name, row->bg_image,
                            row->icon, row->min_lv, row->max_lv, WorldMapRegionType{row->regionType},
                            row->regionCode, Complexity::NONE, row->minimap_control, row->show_min_level});
  }
}

void WorldMapWindow::RegionMapDataSetting() {
  regionmapInfo = TableManager::instance->tableDataBaseMap.GetDatas();
  // Only the maps of the selected region stay. The entries are numbered after this, so they follow
  // the filtered list.
  std::erase_if(regionmapInfo, [this](regionMapData map) {
    return map->region_group_id != worldmapTableInfo.regionMap->reference_id;
  });
}

void WorldMapWindow::QuestDataSetting() {
  // AddEntry reads this list while a level is being built, so it has to be filled before that for
  // the marks to be right.
  worldmapQuestLst.clear();
  if (!QuestGuide::instance) return;
  for (const auto& quest : QuestGuide::instance->TrackedQuests()) {
    const auto* row = TableManager::instance->tableDataQuestMMO.GetData(quest->QuestID);
    if (!row || quest->eSlotScroll == eQuestSlot_Scroll::REGISTER) continue;
    // A completed quest is marked at its WorldMapCompleteID, one still in progress at its target.
    // Zero means that there is no place to mark.
    const std::int32_t target = quest->Complete ? row->WorldMapCompleteID : row->WorldMapTargetID;
    if (target == 0) continue;
    // Climbs from the object to its base map, then to the region and the world, so that each level
    // can find its own id in the record. A step without a row yields 0, which is handed on to the
    // next lookup.
    const std::int32_t baseMap = getBaseMapId(target), region = getRegionMapId(baseMap);
    worldmapQuestLst.push_back({target, baseMap, region, GetWorldMaId(region)});
  }
}

std::int32_t WorldMapWindow::getBaseMapId(std::int32_t baseMapObjId) {
  const auto* object = TableManager::instance->tableDataBaseMapObject.GetDataTwoKey(baseMapObjId);
  return object ? object->reference_id : 0;
}

std::int32_t WorldMapWindow::getRegionMapId(std::int32_t baseMapid) {
  const auto* map = TableManager::instance->tableDataBaseMap.GetData(baseMapid);
  return map ? map->region_group_id : 0;
}

std::int32_t WorldMapWindow::GetWorldMaId(std::int32_t regionMapId) {
  const auto* region = TableManager::instance->tableDataRegionMap.GetData(regionMapId);
  return region ? region->world_group_id : 0;
}

void WorldMapWindow::AreaNameSetting(Label& label, std::string_view mapName, int minLevel, int maxLevel) {
  if (minLevel == 0 && maxLevel == 0) return label.SetText(mapName);
  // Only the lower bound counts. At level 30, a map for 40 to 50 is written as "[FF0000]Lv40-50[-]
  // name", which colours just the range red; a player above 50 gets no colour.
  const bool isTooHard = UserInfo::instance().GetLevel() < minLevel;
  // The format is chosen at run time, so fmt can't check it at compile time and needs
  // fmt::runtime.
  label.SetText(fmt::format(fmt::runtime(isTooHard ? "[FF0000]Lv{0}-{1}[-] {2}" : "Lv{0}-{1} {2}"), minLevel,
                            maxLevel, mapName));
}

void WorldMapWindow::RefreshCastleUserCountInfo(const ReceiveCastleUserCountInfo& counts) {
  for (const auto& castle : counts.listCastleUserCountInfos) {
    const auto code = static_cast<std::int32_t>(castle.regionCode);
    // Points into worldmapInfo, so that list mustn't be rebuilt while the pointer is in use. It is
    // null if the list has no region with this code.
    worldMapData* region = GetWorldmapData(code);
    for (const auto& entry : NodeItems) {
      // Entries of the other levels keep the default code of -1 and so don't match a castle's
      // code.
      if (!region || entry->worldmapRegionCode != code) continue;
      // The result is stored in the region's data too, so that a later count without a verdict can
      // fall back on it.
      region->complexity = ComplexityOf(castle.userCount).value_or(region->complexity);
      AreaNameSetting(NameOn(*entry), GetWorldMapNameWithComplexity(region->name, region->complexity),
                      region->min_lv, region->max_lv);
    }
  }
}

worldMapData* WorldMapWindow::GetWorldmapData(std::int32_t regionCode) {
  // If several regions share a code, the first one is returned.
  const auto found = std::ranges::find(worldmapInfo, regionCode, &worldMapData::regionCode);
  return found == worldmapInfo.end() ? nullptr : &*found;
}

std::string WorldMapWindow::GetWorldMapNameWithComplexity(std::string_view worldMapName,
                                                          Complexity complexity) {
  constexpr std::string_view crowds[] = {"IDS_Castle_Complex_Display_01", "IDS_Castle_Complex_Display_02",
                                         "IDS_Castle_Complex_Display_03", "IDS_Castle_Complex_Display_04"};
  // The value of the enum is the index into the texts, so the two orders must agree. NONE is
  // handled first because it has no text of its own.
  const std::string crowd = complexity == Complexity::NONE ? "" : Text(crowds[static_cast<int>(complexity)]);
  // The crowd's text is filled into the name's text. Trimming removes spaces at the ends, such as
  // an empty crowd may leave behind.
  return std::string(Trim(Text(worldMapName, crowd)));
}
