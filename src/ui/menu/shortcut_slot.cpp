/*
 * Runs one entry of the main menu. It keeps two separate locks, `status` for the row or scene and
 * `levelStatus` for the hero's level, and both its look and its answer to a click depend on them.
 * Register_SlotEvent and AddContents must run before Update_Slot, which uses the level and the
 * row's lock they store. A click on an action goes on to UI_MainCategory::ClosePanel, and one on a
 * header, whose action is NONE, to Event_SelectSlot.
 */
#include "ui/menu/shortcut_slot.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/base/missing.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(ShortcutSlot);

using enum eEventDelegate;
using enum eStatusSlot;

namespace {

constexpr float SPRITE_ALPHA = 0.2f, lockedTitleAlpha = 0.5f;
constexpr int PANEL_DEPTH = 6;

// Each refusal shows its own message, here or in BlockedByGameMode, so OnClick can just return.
bool MayGoToGuildLobby() {
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY) return !BlockedByGameMode();
  ShowTooltipText("IDS_Guild_PopupMsg_GuildHomeAlready");
  return false;
}

} // namespace

void ShortcutSlot::Describe(Kind<ShortcutSlot>& kind) {
  kind.Widget("btn_icon", &ShortcutSlot::iconButton);
  kind.Widget("btn_icon/spt_icon", &ShortcutSlot::icon);
  kind.Widget("btn_icon/spt_select", &ShortcutSlot::select);
  kind.Widget("info/lbl_title", &ShortcutSlot::title);
  kind.Widget("info/spt_lock", &ShortcutSlot::lock);
  kind.Widget("lbl_level", &ShortcutSlot::level);
  kind.Widget("spt_lvlock", &ShortcutSlot::levelLock);
  kind.Widget("spt_dirty", &ShortcutSlot::dirtySprite);
  kind.Widget("spt_up", &ShortcutSlot::upSprite);
}

// Doesn't reset the marks, because the menu may have set them before the slot was first shown.
void ShortcutSlot::OnCreate() {
  SetPanelDepth(PANEL_DEPTH);
}

void ShortcutSlot::AddContents(const TableDataUIMainCategory* tableData) {
  if (!tableData) return;
  if (const std::string name = Text(tableData->name); !name.empty()) title->SetText(name);
  CommonMethod::SetSprite(icon, tableData->icon_path);
  table_groupID = tableData->groupID;
  table_subID = tableData->subID;
  firstLockTable = tableData->locked != 0 ? LOCK : UNLOCK;
}

// Can be called again: the old handler is removed first, so a click runs just one action. A value
// without a name in eEventDelegate is reported and gets no handler.
void ShortcutSlot::Register_SlotEvent(eEventDelegate delegate, eStatusSlot locked, int lv) {
  iconButton->click.Remove(clickHandler);
  if (ValueOf<eEventDelegate>(NameOf(delegate))) {
    clickHandler = iconButton->click.Add(*this, [this, delegate] { OnClick(delegate); });
  } else {
    ReportMissing("eEventDelegate", NameOf(delegate));
  }
  openLv = lv;
  status = locked;
  eventDelegate = delegate;
  CheckLevel();
  level->SetText(Text("IDS_Unlock_Level", std::to_string(openLv)));
  // Relies on the order of the enumerators. The lock set below holds until the next Update_Slot,
  // which works `status` out anew.
  const bool ofGuildLobby = delegate >= GUILDMANAGER_MYGUILD && delegate <= GUILDWAR_STRENGTH;
  if (ofGuildLobby && GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY) status = LOCK;
}

// Reaching the level is enough: with openLv 30, level 29 is locked and level 30 is open.
void ShortcutSlot::CheckLevel() {
  levelStatus = UserInfo::instance().GetLevel() < openLv ? LOCK : UNLOCK;
}

// A lock by row or scene hides the level lock, so the two never show together. `forceLock` isn't
// remembered: the next call with false goes back to the row's lock.
void ShortcutSlot::Update_Slot(bool forceLock) {
  status = forceLock ? LOCK : firstLockTable;
  CheckLevel();
  const bool locked = status == LOCK, tooLow = levelStatus == LOCK;
  SetShown(level, tooLow && !locked);
  SetShown(levelLock, tooLow && !locked);
  SetShown(icon, !tooLow);
  SetShown(lock, locked);
  SetShown(select, selectSlot == eSelectSlot::SELECT);
  icon->SetAlpha(locked ? SPRITE_ALPHA : 1);
  title->SetAlpha(locked || tooLow ? lockedTitleAlpha : 1);
}

void ShortcutSlot::Update_Select(eSelectSlot eSelect) {
  if (status == LOCK) return;
  selectSlot = eSelect;
  SetShown(select, eSelect == eSelectSlot::SELECT);
}

void ShortcutSlot::OnClick(eEventDelegate action) {
  if (action == NONE) return OnPanel();
  LogMgr::Log(LogEnum::Default, "Shortcut : {}", NameOf(action));
  if (status == LOCK || levelStatus == LOCK) return ShowWhyLocked();
  if (action == GUILD_LOBBY && !MayGoToGuildLobby()) return;
  // The menu still closes, but with EXIT in place of the dungeon. `action` is a copy, so the next
  // click tries the dungeon again.
  if (action == DUNGEON_SINGLE && BlockedByGameMode()) action = EXIT;
  if (action == EQUIPMENT) ForgetBetterEquipment();
  if (UI_MainCategory::instance) UI_MainCategory::instance->ClosePanel(action);
}

// The level is checked first, so an entry with both locks names the level. Without a level lock,
// only the two guild war entries give a reason.
void ShortcutSlot::ShowWhyLocked() const {
  if (levelStatus == LOCK && eventDelegate == VEHICLE) return ShowUnlockLevel(VEHICLE);
  if (levelStatus == LOCK)
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_SingleDungeon_Level_Lock", std::to_string(openLv)));
  if (eventDelegate != GUILDWAR && eventDelegate != GUILDWAR_STRENGTH) return;
  ShowTooltipText(GuildData::IsGuild() ? "IDS_Menu_InGuildLobby" : "IDS_Guild_PopupMsg_NoGuild");
}

void ShortcutSlot::OnPanel() {
  if (levelStatus == LOCK) return ShowWhyLocked();
  if (!UI_MainCategory::instance) return;
  // Event_SelectSlot takes the mark off the old header, and does nothing more if this one is
  // selected already.
  Update_Select(eSelectSlot::SELECT);
  UI_MainCategory::instance->Event_SelectSlot(table_groupID, Object().name);
}

void ShortcutSlot::SetPanelDepth(int depth) {
  if (const Ref<Panel> panel = Object().Get<Panel>()) panel->SetDepth(depth);
}

void ShortcutSlot::SetDirty(bool shown) {
  SetShown(dirtySprite, shown);
}

void ShortcutSlot::SetUp(bool shown) {
  SetShown(upSprite, shown);
}

bool ShortcutSlot::GetActiveStateDirtyMark() const {
  return dirtySprite && dirtySprite->Active();
}

float ShortcutSlot::GetWidth_BoxCollider() const {
  const Ref<TouchArea> area = iconButton->Object().Get<TouchArea>();
  return area ? area->LocalRect().height : 0;
}
