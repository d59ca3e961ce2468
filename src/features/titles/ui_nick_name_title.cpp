/*
 * Builds the window of titles and keeps it up to date. Ask sends a request, and Handle stores the
 * answer in the hero's record, makes the window if needed and passes control to OpenNickNameTitle.
 * The rows of the table are loaded once per window into titleData, and InitData then marks them
 * with what the record says. The list's rows share these title objects, so a changed flag shows as
 * soon as the list is refreshed. The open tab (tabIndex) picks the grade, and selectId picks the
 * title whose details are shown.
 */
#include "features/titles/ui_nick_name_title.h"

#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "features/titles/ui_nick_title_slot.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/ask_once.h"
#include "player/records_of.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_NickNameTitle);

namespace {

// The table gives the life of a title in minutes; ShowOptions divides by this to show hours.
constexpr int minutesAnHour = 60;

const PageOf<UI_NickNameTitle> titlesPage(Page::Titles,
                                          {.path = "Prefabs/OutGame/NickTitle/UI_NickNameTitle",
                                           .disablesChat = true},
                                          UI_NickNameTitle::Ask);

// Request whose answer opens the window.
struct Request_TitlesToOpen : Request_TitleInfo {
  using Request_TitleInfo::Request_TitleInfo;
};

// Returns an empty text for an unknown stat, and ShowOptions then hides that line.
std::string OptionText(int stat, int value) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(stat);
  if (!row) return "";
  // Rates are stored in hundredths: 1250 becomes 12.5 and 300 becomes 3. Other values are shown as
  // they are. The format below drops trailing zeros.
  const float shown = row->type == "rate" ? static_cast<float>(value) * 0.01f : static_cast<float>(value);
  return Text(row->name_kor) + " " + Text(row->ui_notation, fmt::format("{:.7g}", shown));
}

// Returns a reference, so what is changed through it stays in the hero's record after the window
// is gone.
NickTitleData& Known() {
  return ThisHero().Of<NickTitleData>();
}

} // namespace

void UI_NickNameTitle::Describe(Kind<UI_NickNameTitle>& kind) {
  using Self = UI_NickNameTitle;
  kind.Widget("Frame/Panel_Scroll/InvenTab_Group", &Self::invenTab);
  kind.Widget("Frame/Panel_Scroll/Scroll View", &Self::list);
  kind.Widget("Frame/Panel_Info/Option", &Self::optionObject);
  kind.Widget("Frame/Panel_Info/Main/LB_nick_title_name", &Self::mainInfoNameLabel);
  kind.Widget("Frame/Panel_Info/Main/LB_nick_need_condition", &Self::mainInfoNeedConditionLabel);
  kind.Widget("Frame/Panel_Info/Option/LB_nick_title_name", &Self::optionFrameNameLabel);
  kind.Widget("Frame/Panel_Info/Option/LB_nick_title_desc", &Self::optionFrameDescLabel);
  kind.Widget("Frame/Panel_Info/LB_Time_Desc", &Self::timeDescLabel);
  kind.Member("arrSelectTitleOption", &Self::arrSelectTitleOption);
  kind.Operation("OnClick_Tab", &Self::OnClick_Tab);
  kind.Operation("OnClick_Tab_7", &Self::OnClick_Tab_7);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  // OpenNickNameTitle hands this same text to CallRepeating, so the two must change together.
  kind.Operation("UpdateNewMark", &Self::UpdateNewMark);
}

void UI_NickNameTitle::Ask() {
  if (RefusedOffline("IDS_PrivateLobby_NoTitles")) return;
  // Carries the same protocol id as the plain Request_TitleInfo. The C++ type alone tells Handle
  // that the player wants the window opened.
  AskOnce(Request_TitlesToOpen(WorldMap_CM_Protocol::CM_TITLE_INFO), NoCallbacks());
}

void UI_NickNameTitle::Handle(const Receive_TitleInfo& received) {
  // Comes first, because InitData and InitTimeTitle read the answer from the record and not from
  // `received`.
  Known().InitTitleData(received);
  if (!IsOpen(Page::Titles)) {
    // Don't open the window again if the player closed it while it waited for an update.
    if (Asked<Request_TitleInfo>() && !Asked<Request_TitlesToOpen>()) return;
    // The table is loaded just here, when the window is made. LoadTableData appends, so a second
    // call on the same window would list each title twice.
    if (const auto window = titlesPage.Make()) window->LoadTableData();
  }
  if (instance) instance->OpenNickNameTitle();
}

void UI_NickNameTitle::LoadTableData() {
  for (const auto* row : TableManager::instance->tableDataBaseTitle.GetDatas()) {
    NickTitleInfo title{.id = row->id,
                        .name = Text(row->name),
                        .grade = row->grade,
                        .Title_Type_Job_Condition = row->Title_Type_Job_Condition,
                        .Title_Type_Condition = row->Title_Type_Condition,
                        .Title_Type_Count = row->Title_Type_Count,
                        .title_desc = Text(row->title_desc),
                        .title_get_desc = Text(row->title_get_desc),
                        .type_get_desc = row->type_get_desc,
                        .option_type = row->option_type,
                        .option_value = row->option_value,
                        .maxTime = row->useTime};
    titleData[row->grade].push_back(std::make_shared<NickTitleInfo>(std::move(title)));
  }
}

// Merges the record into the titles before anything is drawn, because the rows read the flags and
// the times of expiry. The first call then also sets up the tabs, the list and the back entry.
void UI_NickNameTitle::OpenNickNameTitle() {
  InitData();
  InitTimeTitle();
  // OnUpdateItem is empty until InitList sets it, and so tells the first call from later ones.
  if (listView.OnUpdateItem) return listView.Refresh(); // the window is open already, so only refresh it
  invenTab->InitTab("bg_tab_01_on", "bg_tab_01_off");
  for (int tab = 0; tab < GRADE_COUNT; ++tab)
    invenTab->SetTabLabel(tab, Text(fmt::format("IDS_Item_Grade_{}", GetTabGrade(tab))));
  invenTab->SetInvenTab(tabIndex);
  InitList();
  SetSelectInfo();
  UpdateNewMark();
  // Repeats every second, so a title that becomes new in the record while the window is open gets
  // its mark.
  CallRepeating("UpdateNewMark", 1, 1);
  backEntry.Open(UI_STATE::NICKNAME_TITLE, {this, &UI_NickNameTitle::CloseEvent});
}

void UI_NickNameTitle::CloseEvent() {
  Known().ClearNewTitle(GetTabGrade(tabIndex)); // the player has seen them, also if he tapped no tab
  RefreshRedDot(NoticeType::CALL_TITLE);
  Object().Destroy();
}

void UI_NickNameTitle::InitList() {
  listView.m_ItemList = list;
  listView.m_Item = LoadTemplate("Prefabs/OutGame/NickTitle/NickTitle_Slot");
  // Both callbacks read tabIndex when they run, so a change of tab needs no new callbacks. A grade
  // without titles gets an empty vector from the map and counts as 0 rows.
  listView.OnGetItemCount = [this] { return static_cast<int>(titleData[GetTabGrade(tabIndex)].size()); };
  listView.OnUpdateItem = [this](int index, SceneObject& row) {
    const auto& titles = titleData[GetTabGrade(tabIndex)];
    // An index outside the current grade leaves the row as it was.
    if (index >= 0 && index < std::ssize(titles))
      row.Get<UI_NickTitleSlot>()->InitData(titles[static_cast<std::size_t>(index)]);
  };
  listView.Init();
}

// Lists the hero's titles first, latest first.
void UI_NickNameTitle::InitData() {
  // Needs a record that has been filled; Handle does this before it makes the window.
  const Receive_TitleInfo& received = *Known().title_info;
  for (auto& [grade, titles] : titleData) {
    for (const Title& title : titles) {
      title->isGet = std::ranges::count(received.listTitles, static_cast<std::uint32_t>(title->id)) > 0;
      title->isEquip = title->id == Known().equip_id;
      const auto progress = std::ranges::find_if(
          received.listTitleConditions,
          [&title](const auto& condition) { return std::cmp_equal(condition.nTitleID, title->id); });
      // A title that the answer doesn't mention keeps the progress it had.
      if (progress != received.listTitleConditions.end())
        std::ranges::copy(progress->nValue, title->nProgressValue.begin());
    }
    // Sorts by the pair of owned and id, both descending: owned 5 and 12 with missing 3 and 20
    // become 12, 5, 20, 3.
    std::ranges::stable_sort(titles, std::greater(),
                             [](const Title& title) { return std::pair(title->isGet, title->id); });
  }
}

// Turns the remaining time into a fixed end by the server's clock, so the countdown goes on
// without further answers.
void UI_NickNameTitle::InitTimeTitle() {
  for (const auto& running : Known().title_info->listTitleExpire)
    timeTitles[static_cast<int>(running.titleId)] = ServerTimeIn(static_cast<double>(running.remainTime));
}

TimeLeft UI_NickNameTitle::GetRemainTime(int titleId) const {
  const auto end = timeTitles.find(titleId);
  // A title with no known end has zero time left, and a slot then treats an expiring title as one
  // that can't be worn.
  return end == timeTitles.end() ? TimeLeft(0) : LeftUntil(end->second);
}

// Expects the record to hold the new titles already. It sorts and redraws first, and asks the
// server only for what the record lacks.
void UI_NickNameTitle::UpdateNickNameTitleData() {
  InitData();
  listView.Refresh();
  SetSelectInfo();
  UpdateNewMark();
  // True for a title that expires but has no recorded end. An end that has passed still counts as
  // recorded, so it causes no new request.
  const auto lacksClock = [this](std::uint32_t id) {
    const Title title = Find(static_cast<int>(id));
    return title && title->maxTime > 0 && !timeTitles.contains(title->id);
  };
  // Sends the plain request, so its answer fills in the times but doesn't reopen a window that was
  // closed meanwhile.
  if (std::ranges::any_of(Known().title_info->listTitles, lacksClock))
    AskOnce(Request_TitleInfo(WorldMap_CM_Protocol::CM_TITLE_INFO), NoCallbacks());
}

// Clears the flag on every other title too, so at most one id is marked as worn. The order depends
// on ownership and id, so no new sorting is needed.
void UI_NickNameTitle::SetEquip(int id) {
  for (const auto& [grade, titles] : titleData) {
    for (const Title& title : titles) title->isEquip = title->id == id;
  }
  listView.RefreshOnly();
}

void UI_NickNameTitle::SetUnEquip(int id) {
  if (const Title title = Find(id)) title->isEquip = false;
  listView.RefreshOnly();
}

// Searches through all grades, because the map is keyed by grade and not by id. Returns null for
// an unknown id.
UI_NickNameTitle::Title UI_NickNameTitle::Find(int id) const {
  for (const auto& [grade, titles] : titleData) {
    const auto found = std::ranges::find(titles, id, [](const Title& title) { return title->id; });
    if (found != titles.end()) return *found;
  }
  return nullptr;
}

// Marks grades with titles that the player hasn't seen yet.
void UI_NickNameTitle::UpdateNewMark() {
  for (int tab = 0; tab < GRADE_COUNT; ++tab)
    invenTab->SetNewMark(tab, Known().CheckNewTitle_Grade(GetTabGrade(tab)));
}

void UI_NickNameTitle::OnClick_Tab(int tab) {
  // Must run before tabIndex changes, as it clears the grade being left. Going from tab 0 to tab 2
  // clears grade 7 here and grade 5 below.
  Known().ClearNewTitle(GetTabGrade(tabIndex));
  tabIndex = tab;
  invenTab->SetInvenTab(tab);
  // Follows the change of tabIndex, because the list's callbacks take their grade from it.
  listView.Reset();
  Known().ClearNewTitle(GetTabGrade(tab));
  UpdateNewMark();
  RefreshRedDot(NoticeType::CALL_TITLE);
}

void UI_NickNameTitle::OnClick_Tab_7() {
  // Tabs count from 0, so the seventh is 6, which shows grade 1.
  OnClick_Tab(6);
}

void UI_NickNameTitle::SelectSlot(int id) {
  // Set before the refresh, because each row compares its own id with this one to show its
  // selection mark.
  selectId = id;
  listView.RefreshOnly();
  SetSelectInfo();
}

void UI_NickNameTitle::SetSelectInfo() {
  const Title title = Find(selectId);
  optionObject->SetActive(title != nullptr);
  // This label lies outside the option frame, so it has to be switched separately. It appears just
  // for titles that expire.
  timeDescLabel->Object().SetActive(title && title->maxTime > 0);
  mainInfoNameLabel->SetText(title ? title->name : Text("SysMsg_not_choice"));
  mainInfoNeedConditionLabel->SetText(title ? GetNickNeedCondition(*title) : "");
  if (title) ShowOptions(*title);
}

void UI_NickNameTitle::ShowOptions(const NickTitleInfo& title) {
  optionFrameNameLabel->SetText(title.name);
  optionFrameDescLabel->SetText(title.title_desc);
  // Shows the full life of the title, not what is left of it, in whole hours: 1440 minutes give
  // 24, and 90 give 1.
  timeDescLabel->SetText(Text("IDS_GetTitle_Usetime", std::to_string(title.maxTime / minutesAnHour)));
  bool isThere = true; // options end at the first empty place
  for (std::size_t i = 0; i < arrSelectTitleOption.size(); ++i) {
    // Once false, it stays false: with the types 3, 0, 5 only the first option is shown.
    isThere = isThere && title.option_type[i] > 0;
    const std::string text = isThere ? OptionText(title.option_type[i], title.option_value[i]) : "";
    // An unknown stat also hides its label, but the options after it are still shown.
    arrSelectTitleOption[i]->Object().SetActive(!text.empty());
    arrSelectTitleOption[i]->SetText(text);
  }
}
