/*
 * Announces the area that the hero has entered. A field move only stores the arrival; the event
 * that opens the popup uses its own region or else that stored arrival, looks up the name and icon
 * in the tables, hands them to the mini map and plays the banner. The texts stay hidden until the
 * ShowAreaName operation runs. While the banner is up, each frame refreshes the zone type and
 * closes the popup if something would cover it.
 */
#include "world/windows/ui_popup_area_name.h"

#include "core/events/event_params.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/messages/receivers.h"

COMPONENT(UI_Popup_AreaName);

namespace {

struct Place {
  std::string_view nameKey;
  std::int32_t icon = 0;
};

// The base map's name comes first, and the scene's own name stands in if the map has no row. The
// icon is taken from the scene in both cases, so without a scene row there is no place at all.
std::optional<Place> PlaceOf(std::int32_t sceneNumber, std::int32_t baseMap) {
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(sceneNumber);
  if (!scene) return {};
  const auto* map = TableManager::instance->tableDataBaseMap.GetData(baseMap);
  return Place{map ? map->name : scene->localizeName, scene->fieldType_icon};
}

// An empty Place and no Place differ: for other name types the popup still opens, with a blank
// name, while a failed lookup keeps it closed.
std::optional<Place> FindPlace(std::int32_t regionCode, const Vec3& pos, NameType type) {
  if (type != NameType::MOVE_REGION && type != NameType::MOVE_AREA) return Place();
  const bool inRaid = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD_RAID;
  // In a guild raid the region code itself serves as the scene number, and the position is not
  // looked up.
  if (type == NameType::MOVE_REGION && inRaid) return PlaceOf(regionCode, -1);
  const auto* area = TableManager::instance->GetFieldAreaInfo(regionCode, pos.x, pos.y, pos.z);
  if (area) return PlaceOf(area->sceneNumber, area->basemap_id);
  LogMgr::LogWarning(LogEnum::Default, "Fail. Not Found Portal Data");
  return {};
}

const DefineHook areaName(IsAreaNameShown, &UI_Popup_AreaName::IsNaming);

} // namespace

void UI_Popup_AreaName::Describe(Kind<UI_Popup_AreaName>& kind) {
  using Self = UI_Popup_AreaName;
  kind.Extends<FadingBanner>();
  kind.Member("safeColor", &Self::safeColor);
  kind.Member("pkColor", &Self::pkColor);
  kind.Widget("txt_AreaName", &Self::areaName);
  kind.Widget("txt_AreaType", &Self::areaType);
  kind.Widget("img_BG", &Self::bgImage);
  kind.Operation("ShowAreaName", &Self::ShowAreaName);
}

// The instance is only set once Init has found all its pieces, so this is false before that.
bool UI_Popup_AreaName::IsNaming() {
  return instance && instance->Object().Active();
}

void UI_Popup_AreaName::RegisterEventObject() {
  // With a piece missing, the popup listens to no events. The handlers can therefore use the
  // widgets without testing them.
  if (!Init()) return;
  instance = *this;
  Listen(CommonEvent::OpenPopup_AreaName, &UI_Popup_AreaName::EventOpenPopupAreaName);
  Listen(CommonEvent::ClosePopup_AreaName, &CommonPopup::Close);
  Listen(CommonEvent::MoveField_Init, &UI_Popup_AreaName::MoveFieldSetting);
}

void UI_Popup_AreaName::OnFrame() {
  FadingBanner::OnFrame();
  // The hero may walk into another zone while the name is shown.
  if (const auto hero = FieldHero()) ShowZoneType(!WorldMap_FieldManager::InTheSafeZone(hero->Object()));
  if (IsAnythingOpen() || AlarmMessageManager::instance().ShowsBanner())
    Close(); // the name would overlap with the window or banner
}

// Stops at the first missing piece, so the log names one at a time.
bool UI_Popup_AreaName::Init() const {
  constexpr std::string_view who = "UI_Popup_AreaName(UIRootCommon-CommonUI-Panel_AreaName)";
  const std::pair<std::string_view, bool> pieces[] = {
      {"img_Line0", !!tweenPos1},   {"img_Line1", !!tweenPos2},   {"txt_AreaName", !!areaName},
      {"txt_AreaType", !!areaType}, {"AreaNameObjAlpha", !!fade}, {"img_BG", !!bgImage}};
  for (const auto& [name, isThere] : pieces) {
    if (isThere) continue;
    LogMgr::LogError(LogEnum::Default, "{} - Init - {} is null", who, name);
    LogMgr::LogError(LogEnum::Default, "{} - Init error", who);
    return false;
  }
  return true;
}

void UI_Popup_AreaName::EventOpenPopupAreaName(const EventParamPopupAreaName2& param) {
  // Region 0 means "use the stored arrival". The exchange empties it, so a second opening without
  // a region finds 0 and does nothing.
  const auto [region, pos, type] =
      param.regionCode != 0 ? Arrival{param.regionCode, param.pos, param.type} : std::exchange(fieldMove, {});
  const std::optional<Place> place = region != 0 ? FindPlace(region, pos, type) : std::nullopt;
  if (!place) return;
  AreaNameSetting(place->nameKey, !GlobalUtil::IsSafeZone(region, pos));
  // Must follow AreaNameSetting, since it reads the translated name back from the label.
  if (UI_WorldMiniMap::instance) UI_WorldMiniMap::instance->SetAreaName(areaName->Text(), place->icon);
  // Hidden before the banner plays, or the new name would be visible from its first moment.
  SetShowAreaName(false);
  Play();
}

// A later move replaces one that has not been announced yet.
void UI_Popup_AreaName::MoveFieldSetting(const EventParamPopupAreaName2& param) {
  fieldMove = {param.regionCode, param.pos, param.type};
}

// An empty key gives a blank name instead of a text lookup.
void UI_Popup_AreaName::AreaNameSetting(std::string_view nameKey, bool isPK) {
  areaName->SetText(nameKey.empty() ? "" : Text(nameKey));
  ShowZoneType(isPK);
}

void UI_Popup_AreaName::ShowZoneType(bool isPK) {
  areaType->SetText(Text(isPK ? "IDS_Mapname_PKZone" : "IDS_Mapname_SafeZone"));
  ColorSetting(isPK);
}

void UI_Popup_AreaName::ColorSetting(bool isPK) {
  areaType->color = isPK ? pkColor : safeColor;
}

void UI_Popup_AreaName::SetShowAreaName(bool shown) {
  areaName->Object().SetActive(shown);
  areaType->Object().SetActive(shown);
  bgImage->SetActive(shown);
}
