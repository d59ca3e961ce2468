/*
 * Builds the menu of the rankings: the entries of a category, the class lines below a hero
 * ranking, and the look of each line. MenuOf takes the entries from fixed arrays and checks only
 * the raids against the tables. A UI_Rank_Depth1 shows one entry and fills its child list with
 * UI_Rank_Depth2 lines. No selection is kept here: updateUI gets it from the caller, and a click
 * passes the line's own ranking to UI_Rank_Board::Select.
 */
#include "features/rankings/rank_menu.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "features/rankings/ui_rank_board.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/raid_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

COMPONENT(UI_Rank_Depth1);
COMPONENT(UI_Rank_Depth2);

using enum RankBoard;

namespace {

// Row of the client commands with the level from which on heroes are ranked by experience.
constexpr std::int32_t experienceLevelCommand = 6;

constexpr RankMenuEntry heroes[] = {
    {{TOTALPOWER}, "IDS_Status_Power", "icon_stat_05"},
    {{EXPERIENCE}, "IDS_Rank_Btn_Character_Experience", "icon_stat_07"},
};
// The order counts here and in the arrays of fights and raids: choosing one of these categories
// selects the first entry of its menu.
constexpr RankMenuEntry guilds[] = {
    {{GUILD_LEVEL}, "IDS_Rank_Btn_Guild_Level", "icon_stat_08"},
    {{GUILDWAR}, "IDS_System_Menu_War", "icon_stat_09"},
};
constexpr RankMenuEntry fights[] = {
    {{MUTU}, "IDS_Rank_Btn_Pvp_MutuWar", "icon_stat_01"},
    {{FREEBATTLE}, "IDS_GreatBattle_Title", "icon_stat_06"},
};
// The server numbers the groups of raids in another order.
constexpr RankMenuEntry raids[] = {
    {{RAID, 1}, "IDS_Rank_Btn_Raid_Dungeon1", "Raid_difficulty_thumbnail_01_Mini"},
    {{RAID, 2}, "IDS_Rank_Btn_Raid_Dungeon2", "Raid_difficulty_thumbnail_04_Mini"},
    {{RAID, 4}, "IDS_Rank_Btn_Raid_Dungeon3", "Raid_difficulty_thumbnail_03_Mini"},
    {{RAID, 3}, "IDS_Rank_Btn_Raid_Dungeon4", "Raid_difficulty_thumbnail_02_Mini"},
    {{RAID, 5}, "IDS_Rank_Btn_Raid_Dungeon5", "Raid_difficulty_thumbnail_08_Mini"},
    {{RAID, 6}, "IDS_Rank_Btn_Raid_Dungeon6", "Raid_difficulty_thumbnail_07_Mini"},
    {{RAID, 7}, "IDS_Rank_Btn_Raid_Dungeon8", "Raid_difficulty_thumbnail_05_Mini"},
    {{RAID, 8}, "IDS_Rank_Btn_Raid_Dungeon7", "Raid_difficulty_thumbnail_06_Mini"},
};

struct ClassEntry {
  std::int32_t heroClass;
  std::string_view caption;
};
// The entry for all classes must stay first, because ClassesOf drops it by position.
constexpr ClassEntry classEntries[] = {
    {0, "IDS_Ranking_Menu_Total"},
    {static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD), "IDS_PC_Job_1"},
    {static_cast<std::int32_t>(E_CHARACTER::Macho), "IDS_PC_Job_2"},
    {static_cast<std::int32_t>(E_CHARACTER::BOW), "IDS_PC_Job_3"},
    {static_cast<std::int32_t>(E_CHARACTER::SORCERER), "IDS_PC_Job_4"},
};

Color CaptionColor(bool isSelected) {
  return isSelected ? Color(1) : FromRgb(200, 200, 200);
}

bool IsForHeroes(RankBoard board) {
  return CategoryOf(board) == eRankBoard_Type::CHARACTER;
}

// Returns the classes that have a list. Only power is also ranked for all classes together.
std::span<const ClassEntry> ClassesOf(RankBoard board) {
  // A locked hero ranking gets no class lines. As its own line takes no touches either, the player
  // can't select it from the menu.
  if (!IsForHeroes(board) || !IsOpenToPlayer(board)) return {};
  // Power starts at index 0 and gives all five entries. Experience starts at index 1 and gives the
  // four classes.
  return std::span(classEntries).subspan(board == TOTALPOWER ? 0 : 1);
}

std::int32_t LevelOf(RankBoard board) {
  if (!IsForHeroes(board)) return 0;
  // A missing command counts as level 0, which opens the ranking to everyone. FirstBoard therefore
  // checks separately that the command for power exists.
  return CommandNumber(board == TOTALPOWER ? powerLevelCommand : experienceLevelCommand).value_or(0);
}

// Leaves out raids that aren't in the tables: their lists would stay empty.
std::vector<RankMenuEntry> ExistingRaids() {
  // A copy, since the constant array can't be shortened.
  std::vector<RankMenuEntry> menu(std::begin(raids), std::end(raids));
  const auto dungeons = TableManager::instance->tableDataWorldRaidDungeon.GetDatas();
  // An entry stays if at least one dungeon row has its group. The entry with part 4, for example,
  // is removed if no row has dungeon_group 4, whatever number its caption has.
  std::erase_if(menu, [&dungeons](const RankMenuEntry& raid) {
    return std::ranges::count(dungeons, raid.ranking.part, &TableDataWorld_BossRaid::dungeon_group) == 0;
  });
  return menu;
}

} // namespace

std::vector<RankMenuEntry> MenuOf(eRankBoard_Type category) {
  switch (category) {
    case eRankBoard_Type::CHARACTER:
      return {std::begin(heroes), std::end(heroes)};
    case eRankBoard_Type::GUILD:
      return {std::begin(guilds), std::end(guilds)};
    case eRankBoard_Type::PVP:
      return {std::begin(fights), std::end(fights)};
    case eRankBoard_Type::RAID:
      return ExistingRaids();
  }
  return {};
}

// Rankings of guilds, fights and raids need level 0, so only hero rankings can be locked.
bool IsOpenToPlayer(RankBoard board) {
  return UserInfo::instance().GetLevel() >= LevelOf(board);
}

void UI_Rank_Depth2::Describe(Kind<UI_Rank_Depth2>& kind) {
  kind.Widget("lbl_text", &UI_Rank_Depth2::textLabel);
  kind.Widget("spt_select", &UI_Rank_Depth2::selectSprite);
  kind.Widget("spt_icon", &UI_Rank_Depth2::iconSprite);
  kind.Operation("OnClicked", &UI_Rank_Depth2::OnClicked);
}

// Sets colour, selection and icon for both cases, so that a line that is filled again keeps
// nothing from its former state.
void UI_Rank_Depth2::updateUI(const RankBoardInfo& shown, std::string_view caption, bool isSelected) {
  ranking = shown;
  textLabel->SetText(Text(caption));
  textLabel->color = CaptionColor(isSelected);
  selectSprite->SetActive(isSelected);
  iconSprite->SetActive(isSelected);
}

void UI_Rank_Depth2::OnClicked() {
  UI_Rank_Board::instance->Select(ranking);
}

void UI_Rank_Depth1::Describe(Kind<UI_Rank_Depth1>& kind) {
  kind.Widget("Border", &UI_Rank_Depth1::border);
  kind.Widget("Border/lbl_text", &UI_Rank_Depth1::textLabel);
  kind.Widget("Border/spt_icon", &UI_Rank_Depth1::iconSprite);
  kind.Widget("Border/spt_icon_bg", &UI_Rank_Depth1::iconBgSprite);
  kind.Widget("Border/spt_select", &UI_Rank_Depth1::selectSprite);
  kind.Widget("Lock", &UI_Rank_Depth1::lock);
  kind.Widget("Lock/lbl_title", &UI_Rank_Depth1::lockLabel);
  kind.Widget("ChildList", &UI_Rank_Depth1::childObject);
  kind.Operation("OnClicked", &UI_Rank_Depth1::OnClicked);
}

void UI_Rank_Depth1::updateUI(const RankMenuEntry& shown, const RankBoardInfo& selected) {
  ranking = shown.ranking;
  textLabel->SetText(Text(shown.caption));
  // A hero line is lit for any of its classes: if {TOTALPOWER, 3} is selected, the line
  // {TOTALPOWER, 0} is too. Other lines must also match in `part`, because the raid lines share
  // one board and would otherwise light up together.
  const bool isSelected = IsForHeroes(ranking.board) ? ranking.board == selected.board : ranking == selected;
  const bool isRaid = ranking.board == RAID; // raids have a picture behind the caption
  textLabel->color = CaptionColor(isSelected);
  textLabel->style.align = isRaid ? TextAlign::Right : TextAlign::Left;
  (isRaid ? iconBgSprite : iconSprite)->SetName(shown.icon);
  // Only one of the two sprites got the icon's name above, so the other must be hidden.
  iconSprite->Object().SetActive(!isRaid);
  iconBgSprite->Object().SetActive(isRaid);
  selectSprite->SetActive(isSelected);
  lock->SetActive(!IsOpenToPlayer(ranking.board));
  lockLabel->SetText(Text("IDS_Guild_Manage_SelectSymbol_Lv", std::to_string(LevelOf(ranking.board))));
  border->SetEnabled(!IsForHeroes(ranking.board)); // the player chooses one of the classes instead
  // Comes after `ranking` was set, as the class lines are built from it.
  MakeUIDepth2(selected);
}

// Rankings of guilds, fights and raids, and locked hero rankings, pass an empty span here, for
// they have no lines below them.
void UI_Rank_Depth1::MakeUIDepth2(const RankBoardInfo& selected) {
  classes.Fill(ClassesOf(ranking.board), "Prefabs/OutGame/OutGameEtc/Rank_Depth2", *childObject,
               [&](UI_Rank_Depth2& entry, const ClassEntry& shown) {
                 // Board and class are compared together: if {TOTALPOWER, 0} is selected, only the
                 // line for all classes is lit, and no line below experience.
                 const RankBoardInfo ofClass{ranking.board, shown.heroClass};
                 entry.updateUI(ofClass, shown.caption, ofClass == selected);
               });
}

// For heroes, `ranking` has part 0, which is no list of the experience ranking. The border that
// updateUI disables keeps clicks on such a line from getting here.
void UI_Rank_Depth1::OnClicked() {
  UI_Rank_Board::instance->Select(ranking);
}
