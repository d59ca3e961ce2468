/*
 * Shows the defence of either guild and lets a leader rearrange his own. The arrangement and the
 * selected units live in the static UI_GuildWarData, so a handler changes that shared data first
 * and then calls Refresh, which redraws the panel from it. The handlers for placed units rely on
 * the isPlacing flag that the last Refresh computed. Changes are sent in one request by
 * OnClickSettingComplete, while closing the panel resets the allocation.
 */
#include "stage/guild_war/ui_guild_war_panel_defence_allocate.h"

#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/defence_units.h"
#include "stage/guild_war/ui_guild_war_panel_select_general.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_GuildWarPanelDefenceAllocate);

using Data = UI_GuildWarData;
using Defence = UI_GuildWarPanelDefenceAllocate;
using enum GuildStrengthType;

namespace {

// Appends to the list, so three calls with different types build one request. The type tells a
// tower, a soldier and a general apart when they share a place number. Place and type are narrowed
// to 16 bits and the id to 32.
void AddPlaces(std::vector<CSPACKET_Guild_War_Setting>& settings, GuildStrengthType type,
               const Data::Places& places) {
  for (const auto& [place, id] : places)
    settings.push_back({static_cast<std::uint16_t>(place), static_cast<std::uint16_t>(type),
                        static_cast<std::uint32_t>(id)});
}

} // namespace

void Defence::Describe(Kind<Defence>& kind) {
  kind.Widget("SpriteFrame/LabelGuildName", &Defence::guildName);
  kind.Widget("Placing", &Defence::placing);
  kind.Widget("Placing/Units/Grid", &Defence::grid);
  kind.Widget("Placing/ButtonSwitch/Label", &Defence::switchLabel);
  kind.Widget("SpriteFrame/Dragged", &Defence::dragged);
  kind.Widget("SelectGeneral", &Defence::selectGeneral);
  kind.Member("towers", &Defence::towers);
  kind.Member("generals", &Defence::generals);
  kind.Operation("ClickedAllocatedGeneral", &Defence::ClickedAllocatedGeneral);
  kind.Operation("OnClickSwitch", &Defence::OnClickSwitch);
  kind.Operation("OnClickAutoAllocate", &Defence::OnClickAutoAllocate);
  kind.Operation("OnClickSettingComplete", &Defence::OnClickSettingComplete);
  kind.Operation("OnClickClose", &Defence::OnClickClose);
}

void Defence::Open(bool ofEnemy) {
  // Must be set before Refresh, which reads it to choose the guild and to decide whether placing
  // is allowed.
  isOfEnemy = ofEnemy;
  Object().SetActive(true);
  // Hide is handed to the back entry because OnClickClose closes through that entry and doesn't
  // call Hide itself.
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Defence::Hide});
  Refresh();
}

// Discards all changes that the player hasn't saved.
void Defence::Hide() {
  selectGeneral->Close();
  // Generals are left out here because the panel for choosing a general clears that selection in
  // its own Hide.
  for (const GuildStrengthType type : {Tower, Soldier}) Data::SetSelectedPreparedMercenary(type, nullptr);
  Object().SetActive(false);
  Data::ResetAllocation();
}

bool Defence::MayBePlaced() {
  return Data::GetGuildWarState() == GuildWarState::MAINTENANCE && GuildData::HasAuthority();
}

void Defence::Refresh() {
  // Computed again on each refresh, so the panel stops offering changes once it is redrawn after
  // the maintenance state has ended or the player has lost his authority.
  isPlacing = !isOfEnemy && MayBePlaced();
  guildName->SetText(EscapeMarkup(isOfEnemy ? Data::GetOppenentGuildName() : Data::GetGuildName()));
  // The arrows invite a tap only while a unit of the current kind is selected.
  const bool invites = isPlacing && Data::IsSelectedPareparedMercenary(defenceAllocateType);
  for (std::size_t i = 0; i < towers.size(); ++i) {
    // Places count from 1 and the list from 0, so towers[0] shows place 1 and towers[5] shows
    // place 6.
    const auto place = static_cast<std::int32_t>(i + 1);
    const Data::Location* location = Data::GetLocation(place, isOfEnemy);
    towers[i]->SetInfo(place, location);
    // A soldier needs a tower to stand on.
    towers[i]->SetArrow(invites && (defenceAllocateType == Tower || (location && location->tower)));
  }
  for (std::size_t i = 0; i < generals.size(); ++i)
    generals[i]->SetInfo(Data::GetMercenary(General, static_cast<std::int32_t>(i + 1), isOfEnemy));
  placing->SetActive(isPlacing);
  // Without the right to place, the panel for generals must not stay open over the view.
  isPlacing ? ShowPreparedUnits() : selectGeneral->Close();
}

void Defence::ShowPreparedUnits() {
  // The button names the list that it leads to, not the one on screen: while towers are listed, it
  // offers the mercenaries.
  switchLabel->SetText(Text(defenceAllocateType == Tower ? "IDS_GuildWar_Msg_ViewMercList"
                                                         : "IDS_GuildWar_Msg_ViewTowerList"));
  const bool isOnePicked = Data::IsSelectedPareparedMercenary(defenceAllocateType);
  rows.Fill(Data::GetMercenaries(defenceAllocateType, false),
            "Prefabs/OutGame/GuildWar/GuildWarPreparedScrollItem", *grid,
            [isOnePicked](UI_GuildWarPreparedScrollItem& row, const Unit& unit) {
              // The flag is true for every row while nothing is picked. Once a unit is picked, it
              // stays true for that unit's row alone.
              row.SetInfo(unit, !isOnePicked || unit->IsSelected());
            });
}

void Defence::ClickedPreparedMercenary(const Unit& unit) {
  Data::SetSelectedPreparedMercenary(defenceAllocateType, unit);
  Refresh();
}

// Places the selected unit. If none is selected, clears the place.
void Defence::ClickedAllocatedTower(std::int32_t place) {
  if (!isPlacing) return;
  // The same tap has two meanings, and the selection of the current kind decides which. With
  // Soldier as the kind and none selected, a tap on place 3 relieves the soldier there and names
  // no tower.
  if (!Data::IsSelectedPareparedMercenary(defenceAllocateType)) {
    Data::RelieveMercenary(defenceAllocateType, place);
  } else {
    Data::AllocateMercenary(defenceAllocateType, place);
    // A tower's selection ends with its placing, so the next tap on a place would clear it. For a
    // soldier, this method leaves the selection as it is.
    if (defenceAllocateType == Tower) Data::SetSelectedPreparedMercenary(Tower, nullptr);
  }
  Refresh();
}

void Defence::ClickedAllocatedGeneral(int place) {
  // A tap on a general is ignored while a tower or soldier is selected, since that unit is still
  // waiting for its place.
  if (isPlacing && !Data::IsSelectedPareparedMercenary(defenceAllocateType)) selectGeneral->Open(place);
}

void Defence::DragPreparedMercenary(const Unit& unit, Vec2 pixel) {
  // Selecting the unit on each drag call lets Refresh show the arrows under the moving finger,
  // just as after a tap in the list.
  Data::SetSelectedPreparedMercenary(defenceAllocateType, unit);
  dragged->Show(unit, pixel);
  Refresh();
}

void Defence::DropPreparedMercenary(std::int32_t place) {
  dragged->Object().SetActive(false);
  // Place 0 means that the finger was over no place, so nothing is allocated. The allocation must
  // come before the next line, because it works on the selected unit and that line clears the
  // selection.
  if (place > 0 && isPlacing) Data::AllocateMercenary(defenceAllocateType, place);
  Data::SetSelectedPreparedMercenary(defenceAllocateType, nullptr);
  Refresh();
}

void Defence::OnClickSwitch() {
  // Must run before the kind changes: the selection is kept per kind, and afterwards this call
  // would clear the other one.
  Data::SetSelectedPreparedMercenary(defenceAllocateType, nullptr);
  defenceAllocateType = defenceAllocateType == Tower ? Soldier : Tower;
  Refresh();
}

void Defence::OnClickAutoAllocate() {
  Data::AutoAllocate();
  Refresh();
}

void Defence::OnClickSettingComplete() {
  static const std::map<Data::ResultToAllocate, std::string_view> missing{
      {Data::ResultToAllocate::MissingTower, "IDS_GuildWar_Msg_TowerMissed"},
      {Data::ResultToAllocate::MissingSoldier, "IDS_GuildWar_Msg_NorUnitMissed"},
      {Data::ResultToAllocate::MissingGeneral, "IDS_GuildWar_Msg_SpUnitMissed"},
      {Data::ResultToAllocate::MissingPlayer, "IDS_GuildWar_Msg_ChartMissed"}};
  // The map holds just the results that block saving. A result that isn't in it lets the request
  // go out, and a gap ends the method with its text before anything is sent.
  if (const auto gap = missing.find(Data::CheckSettingComplete()); gap != missing.end())
    return ShowTooltipText(gap->second);
  Request_Guild_War_Tower_Setting request(WorldMap_CM_Protocol::CM_GUILD_WAR_TOWER_SETTING);
  auto& settings = request.m_listGuildWarSetting;
  AddPlaces(settings, Tower, Data::GetAllocatedTower());
  AddPlaces(settings, Soldier, Data::GetAllocatedSoldier());
  AddPlaces(settings, General, Data::GetAllocatedGeneral());
  AskOnce(request, {std::nullopt, [] { ShowTooltipText("IDS_GuildWar_Msg_SaveSet"); }, Nothing});
}
