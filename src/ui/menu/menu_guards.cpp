/*
 * Decides whether the player may use a menu entry or go to another game mode, and has the texts
 * that tell him why not. The answers come from the loaded scene, the player's level, the main
 * category table and a tower state that the caller passes in. Nothing is kept between calls. The
 * level test is silent and leaves ShowUnlockLevel to the caller, while the game mode and guild
 * strength tests show their message themselves. One more function opens a page from the helper
 * table.
 */
#include "ui/menu/menu_guards.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/menu/event_delegate.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"

namespace {

// The first row with that delegate counts. Content without a row gets level 0, so it isn't locked
// by level.
int OpenLevelOf(eEventDelegate content) {
  const auto rows = TableManager::instance->tableDataUIMainCategory.GetDatas();
  const auto row = std::ranges::find_if(
      rows, [content](const auto* entry) { return eEventDelegate{entry->event_delegate} == content; });
  return row == rows.end() ? 0 : (*row)->unlockLevel;
}

// Returns the key of the text that says why the player can't enter another game mode from here. Empty if he
// can.
std::string_view WhyNoContent() {
  // The subtype goes first, as it has the more specific text. The scene's type is consulted only
  // if the subtype gives no reason.
  switch (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true)) {
    using enum E_FIELDSCENE_SUBTYPE;
    case MINE:
      return "IDS_System_ContentsMine";
    case PVP:
      return "IDS_System_ContentsBattle";
    case CASTLE:
      return "SysMsg_Castle_not_AnotherDungeon";
    case BOSS_EVENT:
    case SEVER_BATTLE:
      return "SysMsg_Cannot_Enter_AnotherDungeon";
    case NONE:
      break;
  }
  switch (GlobalUtil::GetApplicationLoaded_SceneType()) {
    using enum E_SceneType;
    case ADEVENTURE:
    case SEALSTONE:
    case PERFORM:
    case INFERNO:
    case MUTU:
      return "SysMsg_SingleDungeon_not_AnotherDungeon";
    case GUILDLOBBY:
      return "IDS_System_ContentsGuild";
    case GUILD_RAID:
      return "SysMsg_Cannot_Enter_AnotherDungeon";
    default:
      return {};
  }
}

} // namespace

// Returns true if the player has to stay. He has then been told why, so the caller needs no
// message of its own.
bool BlockedByGameMode() {
  const std::string_view why = WhyNoContent();
  if (!why.empty()) ShowTooltipText(why);
  return !why.empty();
}

// The unlock level itself is enough: content of level 20 is open at 20, but not at 19.
bool IsOpenAtLevel(eEventDelegate content) {
  return UserInfo::instance().GetLevel() >= OpenLevelOf(content);
}

void ShowUnlockLevel(eEventDelegate content) {
  const std::string_view text =
      content == eEventDelegate::VEHICLE ? "IDS_Vehicle_Locked" : "IDS_SingleDungeon_Level_Lock";
  CommonMethod::CreateEventOpenTooltip(Text(text, OpenLevelOf(content)));
}

bool MayManageGuildStrength(std::optional<GuildWarState> towerState) {
  using enum GuildWarState;
  // An empty state equals none of the three, so it isn't at war either. That is why the next line
  // tests for a state as well.
  const bool isAtWar = towerState == WAITING || towerState == MAINTENANCE || towerState == BATTLE;
  if (towerState && !isAtWar) return true;
  ShowTooltipText(towerState ? "IDS_GuildWar_Msg_AccessDenied" : "SysMsg_Invalid_Path_Management_Menu");
  return false;
}

// An unknown row opens nothing. Without a title key, the page's own name from the table is the
// title.
void OpenHelperPage(int row, std::string_view titleKey) {
  const auto* page = TableManager::instance->tableDataHelper.GetData(row);
  if (!page) return;
  const std::string title = Text(titleKey.empty() ? page->localizeName : titleKey);
  CommonMethod::CreateEventOpenEvent(page->LinkURL, title, -1);
}
