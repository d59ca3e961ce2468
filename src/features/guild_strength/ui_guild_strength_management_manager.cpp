/*
 * Runs the guild strength window from two fields: `mercenaryManager`, its own copy of the units,
 * and `shownType`, the kind on show. OpenGuildStrength asks the server first, and Open then builds
 * the units from GuildData before it makes or reuses the window. Later changes of tab, selection
 * or data end in Show, which draws the rows and the info frame from those two fields. A leader's
 * actions go out as requests, and ReadStrengthAnew fetches the state again, which comes back
 * through Refresh.
 */
#include "features/guild_strength/ui_guild_strength_management_manager.h"

#include "engine/scene/scene.h"
#include "engine/widgets/scroll_view.h"
#include "features/guild_strength/strength_panels.h"
#include "features/guild_strength/tower_change.h"
#include "features/guild_strength/ui_guild_strength_scroll_item.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "world/private_lobby/lobby.h"
#include "world/world_hooks.h"

COMPONENT(UI_GuildStrengthManagementManager);

using Self = UI_GuildStrengthManagementManager;
using enum GuildStrengthType;
using enum WorldMap_CM_Protocol;

namespace {

const PageOf<Self> strengthPage(Page::GuildStrength,
                                {.path = "Prefabs/OutGame/GuildLobby/GuildStrengthManagementKW",
                                 .disablesChat = true});
// The position is the number of the tab: 1 is Soldier. ClickedGuildStrengthTab reads it forwards
// and Show searches it backwards, so the order must match the tab buttons.
constexpr GuildStrengthType tabTypes[] = {Tower, Soldier, General};

// This way in skips the request that OpenGuildStrength makes, so the window shows what GuildData
// holds already.
const DefineHook towers(OpenGuildTowers, [] { Self::Open(GuildStrengthType::Tower, 0); });

} // namespace

void OpenGuildStrength(GuildStrengthType type, std::int32_t unitId) {
  if (!RequireGuild()) return;
  // The scene is remembered when the question is sent. If the player has moved to another scene
  // before the answer comes, the window doesn't open there.
  const auto open = [type, unitId, scene = ActiveScene()] {
    if (scene == ActiveScene()) Self::Open(type, unitId);
  };
  AskOnce(Request_Guild_Tower_Info(CM_GUILD_TOWER_INFO), {std::nullopt, open, Nothing});
}

void ReadStrengthAnew() {
  // `instance` is tested when the answer arrives, not when the question is sent, because the
  // window may have been closed in between.
  const auto refresh = [] {
    if (Self::instance) Self::instance->Refresh();
  };
  WhenReconnected([refresh] {
    SendRequest(Request_Guild_Info(CM_GUILD_INFO)); // contains the guild's gold
    AskOnce(Request_Guild_Tower_Info(CM_GUILD_TOWER_INFO), {std::nullopt, refresh, Nothing});
  });
}

void Self::Describe(Kind<Self>& kind) {
  kind.Widget("Tabs", &Self::tabs);
  kind.Widget("List/View", &Self::scrollView);
  kind.Widget("List/View/Grid", &Self::grid);
  kind.Widget("Info", &Self::infoFrame);
  kind.Widget("Reinforce", &Self::reinforcePanel);
  kind.Widget("Injection", &Self::injectionPanel);
  kind.Widget("TowerChange", &Self::changePanel);
  kind.Operation("ClickedGuildStrengthTab", &Self::ClickedGuildStrengthTab);
  kind.Operation("OnClickReinforce", &Self::OnClickReinforce);
  kind.Operation("OnClickChangeTower", &Self::OnClickChangeTower);
  kind.Operation("OnClickBack", &Self::OnClickBack);
}

void Self::Open(GuildStrengthType type, std::int32_t unitId) {
  const auto towers = GuildData::GetGuildTowerInfoDataContainer();
  // Without tower data the guard receives nullopt. It has to refuse then, because `*towers` is
  // read right after it.
  if (!MayManageGuildStrength(towers ? std::optional(GuildData::GetGuildWarState()) : std::nullopt)) return;
  // The units are built in a local object first, so data that can't be used leaves a window that
  // is already open as it was.
  MercenaryManager units;
  if (!units.Initialize(*towers)) return ShowTooltipText("SysMsg_Invalid_Path_Management_Menu");
  if (unitId != 0) units.ChooseMercenary(type, unitId);
  if (!instance) {
    instance = strengthPage.Make();
    if (!instance) return;
  }
  instance->EventOpen(units, type);
}

// Also runs on a window that is open already: it replaces the units and, through ShowTab, closes
// the reinforce and injection panels.
void Self::EventOpen(const MercenaryManager& units, GuildStrengthType type) {
  mercenaryManager = units;
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  ShowTab(type);
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Self::Close});
}

void Self::OnCreate() {
  OnChange(*this, Change::Bag, [this] { Show(); }); // the rows show how much material the player has
  OnChange(*this, Change::Guild, [this] {
    // A player who is no longer in a guild loses the window. It closes by way of `backEntry`, as
    // with the back button.
    GuildData::IsGuild() ? Refresh() : backEntry.Close(); // other members feed the units, too
  });
  OnChange(*this, Change::Day, ReadStrengthAnew);
}

// `backEntry` calls this when it is closed. Other code closes the entry instead of calling this
// directly, so that the entry doesn't outlast the window.
void Self::Close() {
  Object().Destroy();
}

// `tab` must be 0, 1 or 2, as it indexes `tabTypes` directly.
void Self::ClickedGuildStrengthTab(int tab) {
  ShowTab(tabTypes[tab]);
}

// The two panels work on a unit of the former kind, so they close before the kind changes. The
// list scrolls back only after Show has filled it. Refresh and clicks on a row call Show alone and
// so don't reset the scroll position.
void Self::ShowTab(GuildStrengthType type) {
  reinforcePanel->Close();
  injectionPanel->Close();
  shownType = type;
  Show();
  scrollView->Reset();
}

// GuildData must hold tower data here. An open injection panel is drawn again too, since its
// numbers come from the same units.
void Self::Refresh() {
  mercenaryManager.Update(*GuildData::GetGuildTowerInfoDataContainer());
  Show();
  if (injectionPanel->IsOpen()) injectionPanel->Show(mercenaryManager, shownType);
}

void Self::Show() {
  tabs->SetInvenTab(static_cast<int>(std::ranges::find(tabTypes, shownType) - tabTypes));
  // Points into the list that fills the rows below. The selected row is found by comparing
  // addresses, so filling the rows from a copy of the list would leave none selected.
  const auto* clicked = mercenaryManager.GetClickedMercenary(shownType);
  rows.Fill(mercenaryManager.GetMercenaryList(shownType),
            "Prefabs/OutGame/GuildStrength/GuildStrengthScrollItem", *grid,
            [clicked](UI_GuildStrengthScrollItem& row, const GuildStrengthMercenary& unit) {
              row.SetInfo(unit, &unit == clicked);
            });
  // With nothing selected the frame is told only which kind is on show.
  clicked ? infoFrame->SetPanel(*clicked) : infoFrame->SetPanelUnClicked(shownType);
}

void Self::ClickedScrollItem(std::int32_t unitId, bool isLongPress) {
  // A long tap by a member without authority counts as a plain tap.
  if (isLongPress && GuildData::HasAuthority()) {
    mercenaryManager.ChooseMercenary(shownType, unitId);
    AskForTarget(unitId);
  } else {
    mercenaryManager.ClickedMercenary(shownType, unitId);
  }
  Show();
}

// Makes the unit the guild's target. If it is the target already, the guild has no target afterwards.
void Self::AskForTarget(std::int32_t unitId) {
  Request_Guild_Setting_Unit request(CM_GUILD_SETTING_UNIT);
  const bool isTarget = GuildData::GetTargetID(shownType) == unitId;
  // The kind says which of the targets is meant, and the id 0 clears it. If unit 12 is the target,
  // a long tap on 12 sends 0, and one on 15 sends 15.
  request.m_GuildUnit = {static_cast<std::uint16_t>(shownType),
                         isTarget ? 0 : static_cast<std::uint32_t>(unitId)};
  AskOnce(request, {.answered = Nothing, .otherwise = ReadStrengthAnew});
}

// The order of the checks decides who may do what. Missing material leads to the injection panel
// before authority is asked for, so that ordinary members can give some. Past that point only
// leaders go on: a unit the guild has already opens the reinforce panel, while one still to be won
// is requested at once.
void Self::OnClickReinforce() {
  const auto* unit = mercenaryManager.GetClickedMercenary(shownType);
  if (!unit) return;
  if (unit->IsMaxLevel()) return ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  if (!unit->IsMaterialFull()) return injectionPanel->Open(mercenaryManager, shownType);
  if (!GuildData::HasAuthority()) return ShowTooltipText("IDS_Guild_NonAuth");
  if (!IsToBeWon(*unit)) return reinforcePanel->Open(*unit);
  Request_Guild_Unlock_Unit request(CM_GUILD_UNLOCK_UNIT);
  request.m_GuildUnit = {static_cast<std::uint16_t>(shownType), static_cast<std::uint32_t>(unit->GetID())};
  // Read the data again after a success, too, because the answer doesn't contain the price that was paid.
  AskOnce(request, {std::nullopt, ReadStrengthAnew, ReadStrengthAnew});
}

void Self::OnClickChangeTower() {
  // Asks for the selected tower whatever tab is on show, since only towers can be changed.
  const auto* tower = mercenaryManager.GetClickedMercenary(Tower);
  if (!tower) return ShowTooltipText("IDS_GuildWar_Msg_SelectEmpty");
  if (!GuildData::HasAuthority()) return ShowTooltipText("IDS_Guild_NonAuth");
  if (!tower->IsMaterialFull()) return ShowTooltipText("IDS_GuildWar_TypeChangeDenied");
  changePanel->Open(mercenaryManager);
}
