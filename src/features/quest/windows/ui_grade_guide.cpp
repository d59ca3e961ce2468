/*
 * Runs two windows of the same build: one lists places to grow stronger, the other the places of
 * bosses. The shared base sorts table rows into groups, shows a tab for each group and the rows of
 * the chosen one, and takes the hero to the destination of a tapped row. UI_BossGuide adds daily
 * entry limits and destinations of its own. Tabs and items only report clicks back to the window
 * that filled them. Open records the window in `instance`, which the openers check before making
 * another and the warp callbacks use to close it.
 */
#include "features/quest/windows/ui_grade_guide.h"

#include "core/global_util.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/quest/guide_ways.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "world/travel/ask_for_ticket.h"

COMPONENT(UI_GradeGuideTab);
COMPONENT(UI_GradeGuideListItem);
COMPONENT(UI_GradeGuide);
COMPONENT(UI_BossGuide);

using Tab = UI_GradeGuideTab;
using Item = UI_GradeGuideListItem;
using Guide = UI_GradeGuideWindow;
using GuideRow = Guide::Row;

namespace {

const PageOf<UI_GradeGuide> growthGuide(Page::GrowthGuide,
                                        {.path = "Prefabs/OutGame/GradeGuide/UI_GradeGuideCN"},
                                        UI_GradeGuide::OpenGradeGuide);
// Opening this page only asks the server for the play counts. The window is made in
// UI_BossGuide::OpenGradeGuide, which takes the reply.
const PageOf<UI_BossGuide> bossGuide(
    Page::BossGuide, {.path = "Prefabs/OutGame/GradeGuide/UI_BossGuide"},
    [] { AskOnce(Request_FieldPlayInfo(WorldMap_CM_Protocol::CM_PORTAL_FIELDPLAY_INFO), NoCallbacks()); });

int HourOf(DateTime date) {
  // Subtracting the start of the day leaves the time since midnight, so 17:59 gives 17 and 00:30
  // gives 0.
  const auto sinceMidnight = date - std::chrono::floor<std::chrono::days>(date);
  return static_cast<int>(std::chrono::floor<std::chrono::hours>(sinceMidnight).count());
}

// Goes from the map object to its monster to that monster's level. Returns 0 if either row is
// missing, and BestFor never picks such a place.
int MonsterLevelAt(std::int32_t place) {
  const auto* object = TableManager::instance->tableDataBaseMapObject.GetDataTwoKey(place);
  const auto* monster =
      object ? TableManager::instance->tableDataWorldMonster.GetData(object->monster_id) : nullptr;
  return monster ? monster->level : 0;
}

// Returns the row with the strongest monsters that aren't above the hero's level, or null if there is none.
// The texts of the rows name the same levels.
GuideRow BestFor(int level, const std::vector<GuideRow>& rows) {
  GuideRow best = nullptr;
  int strongest = 0;
  for (const GuideRow row : rows) {
    const int monsters = MonsterLevelAt(row->baseMapObject_id);
    // Skips monsters above the hero and those no stronger than the best so far, so the first row
    // wins a tie. For a hero of level 40 and monsters of 30, 45, 38 and 38, it takes 30, skips 45,
    // takes the first 38 and skips the second.
    if (monsters <= strongest || monsters > level) continue;
    best = row;
    strongest = monsters;
  }
  return best;
}

// Shows the player why the hero can't go there.
void Refuse(std::string_view reason, int level = 0) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Grade_Guide_NotMove"), .text = Text(reason, level)});
}

DateTime Today() {
  return std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerNow());
}

// Returns the next hour at which the boss appears today, or else the first hour of its day.
int KeyHour(const TableDataGradeGuide& row, int now) {
  // Hours below 1 don't count as appearances. With hours 12, 18 and 21, at 14 the result is 18; at
  // 22 nothing is left today, so it is 12. The fallback needs at least one entry in the list.
  const auto next =
      std::ranges::find_if(row.boss_open_time, [now](int hour) { return hour >= 1 && hour >= now; });
  return next == row.boss_open_time.end() ? row.boss_open_time.front() : *next;
}

// Returns true if the boss appears within the next minutes.
bool HasRedDot(const TableDataGradeGuide& row, DateTime now) {
  // Looks ahead by the notice time and asks whether a new hour begins by then. With a notice of 10
  // minutes, 17:55 leads to 18:05, so a boss at 18 gets the dot; 17:40 leads to 17:50, still the
  // same hour, so there is none. Hour 0 is ruled out.
  const int soon = HourOf(now + std::chrono::minutes(SystemVariable(VariableId::bossNoticeMinutes)));
  return soon > 0 && soon != HourOf(now) && std::ranges::count(row.boss_open_time, soon) > 0;
}

template <class Table>
std::vector<GuideRow> RowsOf(const Table& table) {
  // Copies the pointers, not the rows, which stay in the table. Those of the boss table become
  // pointers to the base row type here, and UI_BossGuide casts them back.
  const auto rows = table.GetDatas();
  return {rows.begin(), rows.end()};
}

} // namespace

void Tab::Describe(Kind<Tab>& kind) {
  kind.Widget("lbl_tabName", &Tab::tabNameLabel);
  kind.Widget("spt_on", &Tab::onSprite);
  kind.Widget("spt_redDot", &Tab::redDotSprite);
  kind.Operation("OnClick_Tab", &Tab::OnClick_Tab);
}

void Tab::SetTabItem(Ref<Guide> owner, const TableDataGradeGuide& row, bool isChosen, bool hasRedDot) {
  guide = owner;
  tabGroupId = row.group_id;
  tabNameLabel->SetText(Text(row.tab_localize_id));
  onSprite->SetActive(isChosen);
  redDotSprite->SetActive(hasRedDot);
}

void Tab::OnClick_Tab() {
  // Goes through the window because choosing a tab also redraws the others, which takes the
  // highlight off the previous one.
  guide->Set_TabInfoScrollView(tabGroupId);
}

void Item::Describe(Kind<Item>& kind) {
  kind.Widget("lbl_info", &Item::infoLabel);
  kind.Widget("lbl_count", &Item::countLabel);
  kind.Widget("spt_redDot", &Item::redDotSprite);
  kind.Operation("OnClick_InfoButton", &Item::OnClick_InfoButton);
}

void Item::SetTabInfoItem(Ref<Guide> owner, const TableDataGradeGuide& shown, std::string_view note,
                          bool hasRedDot) {
  guide = owner;
  // Keeps only a pointer for the later click, so the row must outlive the item. It does as long as
  // it comes from a table and not from a temporary.
  row = &shown;
  infoLabel->SetText(Text(shown.desc_localize_id));
  countLabel->SetText(note);
  redDotSprite->SetActive(hasRedDot);
}

void Item::OnClick_InfoButton() {
  guide->Go(*row);
}

void Guide::Describe(Kind<Guide>& kind) {
  kind.Widget("Frame/lbl_name", &Guide::nameLabel);
  kind.Widget("Frame/lbl_level", &Guide::levelLabel);
  kind.Widget("Frame/lbl_power", &Guide::powerLabel);
  kind.Widget("Frame/Tabs/Grid", &Guide::tabGrid);
  kind.Widget("Frame/Rows", &Guide::tabInfoScroll);
  kind.Widget("Frame/Rows/Grid", &Guide::rowGrid);
  kind.Widget("Frame/Arrow", &Guide::arrowObject);
  kind.Operation("OnClick_Close", &Guide::OnClick_Close);
  kind.Operation("OnClickItemGuide", &Guide::OnClickItemGuide);
}

void Guide::Open(const std::vector<GuideRow>& rows, UI_POPUP_STATE state) {
  instance = *this;
  ShowHero();
  // Redraws the hero's labels when level or power changes while the window is open; the direct
  // call above supplies the first values.
  for (const Change what : {Change::Level, Change::Power}) OnChange(*this, what, [this] { ShowHero(); });
  for (const GuideRow row : rows) groups[row->group_id].push_back(row);
  // Taken once, so that the order of the rows and the red dots all refer to the same moment,
  // however long the window stays open.
  openedAt = UI_ServerTime::ServerNow();
  const int now = HourOf(openedAt);
  // Puts bosses still to come today first, by hour, then those whose hours have passed; the id
  // settles ties. At 14, key hours 18, 12 and 15 come out as 15, 18, 12, because false sorts
  // before true.
  const auto turn = [now](GuideRow row) {
    const int hour = KeyHour(*row, now);
    return std::tuple(hour < now, hour, row->id);
  };
  // Must happen before the first tab is shown, since the items are filled in this order.
  for (auto& [group, members] : groups) std::ranges::sort(members, {}, turn);
  backEntry.Open(state, {this, &Guide::CloseEvent});
  // With an empty table the window still opens and can be closed, but there is no first row to
  // take a group from.
  if (rows.empty()) return;
  // Starts with the group of the table's first row; the sorting above changed only the copies in
  // `groups`.
  Set_TabInfoScrollView(rows.front()->group_id);
  const std::vector<GuideRow>& shown = groups[currTabNum];
  // BestFor returns null if no place suits the hero. The search then ends at end(), and the list
  // stays at its top. Otherwise the position in `shown` is also the position in `items`, because
  // ShowRows filled them from the same list.
  const auto best = std::ranges::find(shown, BestFor(UserInfo::instance().GetLevel(), shown));
  if (best != shown.end())
    tabInfoScroll->Reveal(items[static_cast<std::size_t>(best - shown.begin())].Object());
}

void Guide::ShowHero() const {
  UserInfo& player = UserInfo::instance();
  // The nickname is the player's own text, so markup in it is escaped before the label could
  // interpret it.
  nameLabel->SetText(Text("IDS_Grade_Guide_Character", EscapeMarkup(player.Account().NickName)));
  levelLabel->SetText(Text("IDS_Grade_Guide_Level", std::to_string(player.GetLevel())));
  powerLabel->SetText(Text("IDS_Grade_Guide_Power", CommonMethod::GetCommaText(static_cast<std::int64_t>(
                                                        player.GetCurrentCharacterStatus().TotalPower))));
}

void Guide::CloseEvent() {
  Object().Destroy();
}

void Guide::OnLateFrame() {
  constexpr float almostAll = 0.98f;
  const float room = tabInfoScroll->ClippedPanel()->Size().y;
  // The arrow hints at more rows below: it needs content taller than the visible area and a scroll
  // position short of 98 percent. With content of 800 in a room of 600 it shows at 0.5 and is gone
  // at 0.99.
  arrowObject->SetActive(tabInfoScroll->Bounds().height > room && tabInfoScroll->Fraction().y < almostAll);
}

void Guide::Set_TabInfoScrollView(std::int32_t group) {
  // Comes first because ShowTabs and ShowRows both read it. The scroll is reset last, once the new
  // rows are in place.
  currTabNum = group;
  ShowTabs();
  ShowRows();
  tabInfoScroll->Reset();
}

void Guide::ShowTabs() {
  tabs.Fill(groups, "Prefabs/OutGame/GradeGuide/Tab", *tabGrid, [this](Tab& tab, const auto& entry) {
    const auto& [group, rows] = entry;
    // A name of "0" marks a row that doesn't name its tab. The first row with a real name supplies
    // it, or the first row of the group if none has one.
    const auto named = std::ranges::find_if(rows, [](GuideRow row) { return row->tab_localize_id != "0"; });
    tab.SetTabItem(*this, named == rows.end() ? *rows.front() : **named, group == currTabNum,
                   std::ranges::any_of(rows, [this](GuideRow row) { return HasRedDot(*row, openedAt); }));
  });
}

void Guide::ShowRows() {
  const GuideRow best = BestFor(UserInfo::instance().GetLevel(), groups[currTabNum]);
  const int craftsFrom = CraftedWeaponsWornFrom();
  // Picks one note for each row, in this order: entries left today, the mark for the best place,
  // the level from which crafted weapons can be worn, or nothing. A limited boss therefore never
  // shows the mark, even if it fits the hero best.
  const auto noteOn = [&](const TableDataGradeGuide& row) -> std::string {
    // The count left may be negative if more visits were counted than the limit allows, so -2 of 3
    // is shown as 0 of 3.
    if (const auto entries = EntriesOf(row))
      return Text("IDS_BossEvent_EnterNum", std::max(entries->left, 0), entries->most);
    // Compares addresses, which works because BestFor and the list point at the same table rows.
    if (&row == best) return Text("IDS_Grade_Guide_Fits");
    const bool isTooEarly = GoPageType{row.page_type} == GoPageType::MAKEITEM && craftsFrom > 0;
    return isTooEarly ? Text("IDS_Gacha_WearFrom", craftsFrom) : "";
  };
  items.Fill(groups[currTabNum], "Prefabs/OutGame/GradeGuide/Row", *rowGrid, [&](Item& item, GuideRow row) {
    item.SetTabInfoItem(*this, *row, noteOn(*row), HasRedDot(*row, openedAt));
  });
}

// Taking the hero to the destination of a row.

void Guide::Go(const TableDataGradeGuide& row) {
  const GoPageType page{row.page_type};
  if (page == GoPageType::BASEMAPOBJECT) {
    // An id of 0 or less means that no ticket is asked for; what happens then is left to
    // GoWithoutTicket.
    if (row.move_ticket_id <= 0) return GoWithoutTicket(row);
    // The answer comes later and uses the row by reference, so the row must still exist by then;
    // rows of the tables do.
    return AskForTicket(row.move_ticket_id, row.move_ticket_value,
                        AnswerTo(*this, [this, &row] { TeleportByTicket(row); }));
  }
  const auto level = OpenLevelOf(page);
  // A page without an opening level isn't one that GoTo can be used for here, so GoElsewhere gets
  // the row.
  if (!level) return GoElsewhere(row);
  if (UserInfo::instance().GetLevel() < *level) return Refuse("IDS_Grade_Guide_NotMove_Level", *level);
  OnClick_Close();
  GoTo(page);
}

void Guide::GoElsewhere(const TableDataGradeGuide& row) {
  if (GoPageType{row.page_type} != GoPageType::WORLDREGION) return;
  // For this page type the column `baseMapObject_id` holds the id of a region, not of a map
  // object.
  WarpToRegion(row.baseMapObject_id, LeaveForWarp);
}

void Guide::TeleportByTicket(const TableDataGradeGuide& row) {
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < row.move_ticket_value)
    return Refuse("IDS_Grade_Guide_NotMove_Ticket");
  FreeMoveBaseMapObject(row);
}

void Guide::FreeMoveBaseMapObject(const TableDataGradeGuide& row) {
  // Both the ticket way and the free way pass through here, so the daily limit holds for both. A
  // row without a limit gives no entries and goes on.
  if (const auto entries = EntriesOf(row); entries && entries->left <= 0)
    return Refuse("IDS_ChRank_Boss_UseUp");
  // The callback captures nothing and looks up `instance` when it runs, so it does no harm if the
  // window has been closed by then.
  WarpToMapPoint(row.baseMapObject_id, [] {
    if (instance) instance->OnClick_Close();
  });
}

// Serves as the callback for warps to a region. It drops the quest walk even if no guide is open
// any more.
void Guide::LeaveForWarp() {
  if (instance) instance->OnClick_Close();
  DropQuestWalk();
}

void Guide::OnClickItemGuide() {
  // The `::` in the next statement is needed, because within this class a plain Open would find
  // Guide::Open.
  OnClick_Close();
  ::Open(Page::ItemBook);
}

// UI_GradeGuide: places where a hero grows stronger.

void UI_GradeGuide::Describe(Kind<UI_GradeGuide>& kind) {
  kind.Extends<Guide>();
}

void UI_GradeGuide::OpenGradeGuide() {
  // Makes nothing while a guide is already open, so a repeated request can't stack a second window
  // on top.
  if (const auto guide = instance ? nullptr : growthGuide.Make())
    guide->Open(RowsOf(TableManager::instance->tableDataGradeGuide), UI_POPUP_STATE::GRADE_GUIDE);
}

// UI_BossGuide: places of the bosses.

void UI_BossGuide::Describe(Kind<UI_BossGuide>& kind) {
  kind.Extends<Guide>();
}

void UI_BossGuide::OpenGradeGuide(const Receive_FieldPlayInfo& reply) {
  const auto guide = instance ? nullptr : bossGuide.Make();
  if (!guide) return;
  // Must be set before Open, which draws the rows and so already asks EntriesOf for the counts.
  guide->playInfos = reply.listInfo;
  // Remembers the date of opening, so a report on that same day keeps the counts. On a new day it
  // clears them, EntriesOf then finds no visits, and the redrawn rows show the full number of
  // entries.
  OnChange(*guide, Change::Day, [guide, day = Today()] {
    if (Today() == day) return;
    guide->playInfos.clear();
    guide->ShowRows();
  });
  guide->Open(RowsOf(TableManager::instance->tableDataBossGuide), UI_POPUP_STATE::BOSS_GUIDE);
}

// Returns `nullopt` if the region has no daily limit.
std::optional<Guide::Entries> UI_BossGuide::EntriesOf(const TableDataGradeGuide& row) const {
  // The cast is valid only because this window gets its rows from tableDataBossGuide; a plain
  // growth row must never reach it.
  const std::int32_t region = static_cast<const TableDataBossGuide&>(row).regionMap_id;
  const auto* limits = TableManager::instance->tableDataWorldRegion.GetData(region);
  if (!limits || limits->max_daily_entercnt <= 0) return {};
  const auto played = std::ranges::find_if(
      playInfos, [region](const auto& info) { return std::cmp_equal(info.nRegionCode, region); });
  // A region missing from the server's list counts as not visited. With a limit of 3 and one visit
  // the result is 2 left of 3.
  const int count = played == playInfos.end() ? 0 : played->nPlayCount;
  return Entries{limits->max_daily_entercnt - count, limits->max_daily_entercnt};
}

void UI_BossGuide::GoWithoutTicket(const TableDataGradeGuide& row) {
  // If the ticket's id is negative, the row only informs about the boss and leads nowhere.
  if (row.move_ticket_id == 0) FreeMoveBaseMapObject(row);
}

void UI_BossGuide::GoElsewhere(const TableDataGradeGuide& row) {
  if (GoPageType{row.page_type} != GoPageType::BOSSMAP) return Guide::GoElsewhere(row);
  if (!AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType())) return;
  const std::int32_t region = static_cast<const TableDataBossGuide&>(row).regionMap_id;
  const auto* content = TableManager::instance->GetRegionContent(region);
  // A region without a content row sets no level, so the hero isn't refused on that account.
  if (content && UserInfo::instance().GetLevel() < content->openValue)
    return Refuse("IDS_Grade_Guide_NotMove_Level", content->openValue);
  // The question that the menu of events asks says how many visits are left.
  if (EntriesOf(row) && UI_Shortcut_MMO::instance) return UI_Shortcut_MMO::instance->OnClickBossEvent(region);
  // Reached when the region has no daily limit or the event menu doesn't exist; the warp then goes
  // ahead without that question.
  WarpToRegion(region, LeaveForWarp);
}
