/*
 * Shows the hero on the picture of the current zone and slides that picture the opposite way, so
 * that the marker stays put. Enable_SceneChange notes the kind of scene, which decides whose
 * position is followed, and makes the marker. SetZoneNumber then picks the zone's row, works out
 * its geometry and loads its picture. From then on OnLateFrame reads the hero's position and
 * converts it with that geometry, while a timer refreshes the icons separately.
 */
#include "world/maps/ui_world_mini_map.h"

#include "core/global_util.h"
#include "engine/drawing/texture.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "player/place/world_map_area.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

COMPONENT(UI_WorldMiniMap);

namespace {

constexpr double secondsBetweenPasses = 0.5;
constexpr float mapSpan = 512; // pixels from one side of a zone to the other

// Decides both whether the small map is active and whether the world map may be opened from it.
bool HasMap(E_SceneType scene) {
  return scene != E_SceneType::PRIVATELOBBY && scene != E_SceneType::GUILDLOBBY;
}

// Returns 0 for a side without length.
Vec2 Shares(Vec2 way, Vec2 size) {
  return {Share(way.x, size.x), Share(way.y, size.y)};
}

MiniMapInfo GeometryOf(const TableDataWorldMiniMap& zone) {
  // The y values of the row are the world's z. Offset_Image stays zero here, because it depends on
  // the size of the picture, which isn't loaded yet.
  const Vec2 min(zone.min_x, zone.min_y), max(zone.max_x, zone.max_y);
  return {.Size = max - min,
          .Offset_Axis = min,
          .Offset_UV = {zone.offset_x, zone.offset_y},
          .OffsetIcon_UV = {zone.offseticon_x, zone.offseticon_y},
          .AreaMin = min,
          .AreaMax = max};
}

} // namespace

void UI_WorldMiniMap::Describe(Kind<UI_WorldMiniMap>& kind) {
  kind.Widget("Title", &UI_WorldMiniMap::titleObject);
  kind.Widget("Title/spt_icon", &UI_WorldMiniMap::lobbyIconSprite);
  kind.Widget("Title/txt_headline", &UI_WorldMiniMap::areaNameLabel);
  kind.Widget("MiniMap", &UI_WorldMiniMap::mapObject);
  kind.Widget("MiniMap/Full_Sprite", &UI_WorldMiniMap::containerObject);
  kind.Widget("MiniMap/Full_Sprite/Map", &UI_WorldMiniMap::mapTexture);
  kind.Widget("MiniMap/spt_PkState/lbl_PkState", &UI_WorldMiniMap::pkStateLabel);
  kind.Widget("btn_WorldMap", &UI_WorldMiniMap::buttonObject);
  kind.Member("safeColor", &UI_WorldMiniMap::safeColor);
  kind.Member("dangerColor", &UI_WorldMiniMap::dangerColor);
  kind.Operation("UpdateIcons", &UI_WorldMiniMap::UpdateIcons);
  kind.Operation("WoldMapOpen", &UI_WorldMiniMap::WoldMapOpen);
}

// Don't wait for OnStart: the owner of the first scene calls SetZoneNumber before that.
void UI_WorldMiniMap::OnCreate() {
  instance = *this;
  SetShown(titleObject, true);
  SetShown(mapObject, true);
}

void UI_WorldMiniMap::OnEnable() {
  // The call is made by name, so it must match the one registered in Describe and the one
  // cancelled in OnDisable and ClearUI.
  CallRepeating("UpdateIcons", 0, secondsBetweenPasses);
}

void UI_WorldMiniMap::OnDisable() {
  CancelCalls("UpdateIcons");
}

void UI_WorldMiniMap::Enable_SceneChange() {
  eCurrentSceneType = GlobalUtil::GetApplicationLoaded_SceneType();
  eCurrentSceneSubType = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  Object().SetActive(HasMap(eCurrentSceneType));
  if (!Object().Active()) return;
  // The controllers belong to the previous scene. Zeroing the position also stops OnLateFrame from
  // moving anything until a hero is found again.
  ForgetHero();
  playerObject = CreateComponentIconUnit({.iconType = eICON_TYPE::PLAYER}, "Player").tran_ui;
}

void UI_WorldMiniMap::ClearUI() {
  // The timer stops first, so that no pass runs on icons that are being destroyed.
  CancelCalls("UpdateIcons");
  DestroyIcons();
  ForgetHero();
  eCurrentSceneType = E_SceneType::NONE;
  eCurrentSceneSubType = E_FIELDSCENE_SUBTYPE::NONE;
}

void UI_WorldMiniMap::ForgetHero() {
  townHero = {};
  fieldHero = {};
  playerLocalPos = Vec3(0);
}

void UI_WorldMiniMap::SetZoneNumber(int zoneID) {
  if (!TableManager::instance) return;
  const TableManager& tables = *TableManager::instance;
  const auto* area = tables.tableDataFieldArea.GetData(WorldMap_Area::LoadWorldMapAreaIndex());
  // An area without a row counts as one that has a map; only a row that turns it off hides the
  // view.
  isDisplaying = !area || area->use_minimap;
  if (!isDisplaying) return DisableMapView();
  EnableMapView();
  SetPosition_Gate(zoneID);
  const std::int32_t sceneID = GlobalUtil::GetApplicationLoaded_SceneIndex();
  for (const auto* zone : tables.tableDataWorldMiniMap.GetDatas()) {
    // Scene and zone must both match. If no row does, the earlier picture and geometry stay in
    // use.
    if (zone->scenetotalID != sceneID || zone->zoneID != zoneID) continue;
    // This geometry is provisional. LoadMinimapTexture stores it for display only if the new
    // picture loads, and AdjustImage then copies the stored values back. After a failed load the
    // old picture therefore keeps its old geometry.
    FieldMapInfo = GeometryOf(*zone);
    LoadMinimapTexture(sceneID, *zone);
    AdjustImage();
    return SetBonginseokDungeonID();
  }
}

void UI_WorldMiniMap::LoadMinimapTexture(std::int32_t sceneID, const TableDataWorldMiniMap& zone) {
  // For a repeated zone nothing is loaded, and the caller's AdjustImage restores the Offset_Image
  // that GeometryOf left at zero.
  if (sceneID == currentSceneId && zone.zoneID == currentZoneId) return;
  currentSceneId = sceneID;
  currentZoneId = zone.zoneID;
  const auto textureObject = LoadAssetAs<Texture>(zone.filePath);
  if (!textureObject) return;
  const Vec2 size(textureObject->picture.width, textureObject->picture.height);
  // A side of 1024 pixels gives |512 - 512| = 0, and one of 2048 gives |1024 - 512| = 512.
  FieldMapInfo.Offset_Image = glm::abs(size * 0.5f - mapSpan);
  SetAdjustImage();
  if (mapTexture) mapTexture->texture = textureObject;
}

void UI_WorldMiniMap::SetAdjustImage() {
  const MiniMapInfo& map = FieldMapInfo;
  SetAdjustImage(map.Size, map.Offset_Axis, map.Offset_Image, map.Offset_UV, map.OffsetIcon_UV);
}

void UI_WorldMiniMap::SetAdjustImage(Vec2 size, Vec2 offsetAxis, Vec2 startOffset, Vec2 offsetUV,
                                     Vec2 offsetIconUV) {
  mapSize = size;
  axisOffset = offsetAxis;
  imageOffset = startOffset;
  uvOffset = offsetUV;
  iconOffset = offsetIconUV;
}

void UI_WorldMiniMap::AdjustImage() {
  // AreaMin and AreaMax aren't restored, so IsAreaContain tests the zone set last, even if its
  // picture didn't load.
  FieldMapInfo.Size = mapSize;
  FieldMapInfo.Offset_Axis = axisOffset;
  FieldMapInfo.Offset_Image = imageOffset;
  FieldMapInfo.Offset_UV = uvOffset;
  FieldMapInfo.OffsetIcon_UV = iconOffset;
}

void UI_WorldMiniMap::OnLateFrame() {
  if (!isDisplaying) return;
  FollowHero();
  // A position of exactly zero stands for "no hero yet", so the marker isn't moved then.
  if (playerLocalPos == Vec3(0) || !mapTexture || !playerObject) return;
  AdjustImage();
  const Vec3 place = PlaceOnPicture(playerLocalPos);
  playerObject->SetLocalPosition(place);
  playerObject->SetLocalEuler({0, 0, -playerLocalRot});
  // With the marker at (100, 40), the container goes to (-100, -40), which brings that point of
  // the picture to the centre.
  containerObject->SetLocalPosition(-place);
}

void UI_WorldMiniMap::FollowHero() {
  // Each controller is looked up only while none is held. If both are held, the town's wins.
  if (!fieldHero && IsField(eCurrentSceneType)) fieldHero = FieldHero();
  if (!townHero && IsPublicTown(eCurrentSceneType)) townHero = TownHero();
  if (!townHero && !fieldHero) return;
  const SceneObject& hero = townHero ? townHero->Object() : fieldHero->Object();
  playerLocalPos = hero.LocalPosition();
  playerLocalRot = hero.LocalEuler().y;
}

Vec3 UI_WorldMiniMap::PlaceOnPicture(const Vec3& position) const {
  const MiniMapInfo& map = FieldMapInfo;
  // The picture's offset is passed as zero and subtracted afterwards, so it isn't part of the
  // rounding.
  const Vec2 texel =
      ConvertPositionToTexel(position, map.Size, map.Offset_Axis, Vec2(mapSpan), Vec2(0), map.OffsetIcon_UV);
  return {texel - map.Offset_Image, 0};
}

Vec2 UI_WorldMiniMap::ConvertPositionToTexel(const Vec3& position, Vec2 sizeZone, Vec2 offsetAxis,
                                             Vec2 sizeMinimap, Vec2 offsetImage, Vec2 offsetUV) {
  // The height, y, is dropped. In a zone from 100 to 300, x = 151 gives a share of 0.255; on 512
  // pixels that is 130.56, floored to 130 if offsetUV and offsetImage are zero.
  const Vec2 share = Shares(Vec2(position.x, position.z) - offsetAxis, sizeZone);
  return offsetImage + glm::floor(sizeMinimap * (share + offsetUV));
}

bool UI_WorldMiniMap::IsAreaContain(Vec2 point) const {
  // The borders belong to the area on all sides.
  return glm::all(glm::greaterThanEqual(point, FieldMapInfo.AreaMin)) &&
         glm::all(glm::lessThanEqual(point, FieldMapInfo.AreaMax));
}

void UI_WorldMiniMap::UpdateSafeZone(bool isSafe) {
  if (!pkStateLabel) return;
  pkStateLabel->SetText(Text(isSafe ? "IDS_Mapname_SafeZone" : "IDS_Mapname_PKZone"));
  pkStateLabel->color = isSafe ? safeColor : dangerColor;
}

void UI_WorldMiniMap::SetAreaName(const std::string& areaName, int icon) {
  if (lobbyIconSprite && !lobbyIconSprite->Name().empty())
    lobbyIconSprite->SetName(
        CommonMethod::ChangeSpriteName_Last(lobbyIconSprite->Name(), std::to_string(icon)));
  // An empty name leaves the previous headline in place.
  if (areaNameLabel && !areaName.empty()) areaNameLabel->SetText(areaName);
}

std::string UI_WorldMiniMap::GetAreaName() const {
  return areaNameLabel ? areaNameLabel->Text() : "";
}

void UI_WorldMiniMap::ShowMapView(bool shown) {
  SetShown(mapObject, shown);
  SetShown(buttonObject, shown);
}

void UI_WorldMiniMap::WoldMapOpen() {
  // Asks for the scene anew rather than using eCurrentSceneType, which ClearUI resets to NONE.
  if (GlobalUtil::IsCreateLocalPlayer() && HasMap(GlobalUtil::GetApplicationLoaded_SceneType()))
    Open(Page::WorldMap);
}
