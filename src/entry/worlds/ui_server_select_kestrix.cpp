/*
 * Runs the choice of a world, from the tabs to the request. OnCreate prepares texts and tabs; once
 * the worlds have arrived, OnServerList either puts the last played world on the touch button or
 * opens the list. A tab's click marks the tab and refills the scroll view with the worlds that
 * TabOf assigns to it. An accepted referral code is stored in ClientNetwork and narrows the list
 * to one world. These paths share selectedWorldCategoryIndex and the flag that tells whether the
 * scroll view was initialized.
 */
#include "entry/worlds/ui_server_select_kestrix.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/host/web.h"
#include "engine/scene/kind.h"
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/steps/entry_manager.h"
#include "entry/worlds/ui_server_scroll_view_kestrix.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/server_requests.h"
#include "player/reset_on_sign_in.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ServerSelectKestrix);

namespace {

constexpr int categoryCount = 6;

// Decides both whether OnCreate fills in the popup's texts and whether OpenServerList may show the
// popup, so that it doesn't open without them.
bool OffersReferrals() {
  return IsKwEdition();
}

// Takes the callback for no before the one for yes, the reverse of the popup's fields. The callers
// here pass {} for no.
void Ask(const std::string& question, OnClickConfirm cancel, OnClickCancel accept) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = question,
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .onYes = std::move(accept),
                                                  .onNo = std::move(cancel)});
}

const ResetOnSignIn noReferral([] { ClientNetwork::Instance().referralCode = 0; });

} // namespace

void UI_ServerSelectKestrix::Describe(Kind<UI_ServerSelectKestrix>& kind) {
  using Self = UI_ServerSelectKestrix;
  kind.Widget("List/ScrollView", &Self::serverScrollViewKestrix);
  kind.Widget("InputPopup/Frame/SpriteFrame/Input", &Self::referralInput);
  kind.Operation("OpenServerList", &Self::OpenServerList);
  kind.Operation("CloseServerList", &Self::CloseServerList);
  kind.Operation("CancelReferral", &Self::CancelReferral);
  kind.Operation("AcceptReferral", &Self::AcceptReferral);
}

// Sets the texts here instead of in the layout, because the title scene loads before the tables.
void UI_ServerSelectKestrix::OnCreate() {
  // Has to come first, because SetText looks up its labels in this container.
  nguiContainer = NGUIContainer(Object());
  for (int state = 1; state <= 3; ++state) {
    SetText(fmt::format("List/SpriteHeadLine/ServerStateLabel{}", state),
            fmt::format("IDS_Server_Connect_{}", state));
  }
  SetText("List/SpriteHeadLine/Label", "IDS_SERVER_Select");
  SetText("Select/ButtonServerList/Label", "IDS_SERVER_Select");
  SetText("Select/LabelCN", "IDS_MainLogin_CHMSG");
  nguiContainer.GetNGUI<Label>("Select/ButtonTouch/LabelTouch")
      ->SetText(EntryManager::GetLocalize("IDS_System_Button_Start"));
  if (OffersReferrals()) {
    SetText("InputPopup/Frame/SpriteFrame/ButtonOne/Label", "IDS_System_Button_Cancel");
    SetText("InputPopup/Frame/SpriteFrame/ButtonTwo/Label", "IDS_System_Button_Accept");
    SetText("InputPopup/Frame/SpriteFrame/LabelContent", "IDS_Referral_Menu_02");
    SetText("InputPopup/Frame/SpriteFrame/LabelTitle", "IDS_Referral_Menu_08");
  }
  // SetUpTab gives each tab in use the unselected sprite, so the first tab can be marked only
  // after the loop.
  for (int category = 1; category <= categoryCount; ++category) SetUpTab(category);
  SetFirstLoginServer();
}

void UI_ServerSelectKestrix::SetText(std::string_view path, std::string_view key) {
  nguiContainer.GetNGUI<Label>(path)->SetText(Text(key));
}

void UI_ServerSelectKestrix::Show(std::string_view path, bool shown) {
  Object().Find(path)->SetActive(shown);
}

template <class T>
Ref<T> UI_ServerSelectKestrix::GetWorldCategoryButtonUI(int index, std::string_view appendix) const {
  // Places count from 0 but the names in the layout from 1: place 0 with the appendix "Label"
  // gives "List/WorldButtons/World1Button/Label".
  const std::string tab = fmt::format("List/WorldButtons/World{}Button", index + 1);
  return FindWidget<T>(Object(), appendix.empty() ? tab : fmt::format("{0}/{1}", tab, appendix));
}

void UI_ServerSelectKestrix::SetUpTab(int category) {
  const int place = category - 1;
  const auto tab = GetWorldCategoryButtonUI<Button>(place);
  if (!tab) return;
  const auto* row = GetWorldCategory(category);
  const auto name = GetWorldCategoryButtonUI<Label>(place, "Label");
  // A tab needs a row with a name and a label to show it. Otherwise it is hidden and gets no click
  // handler.
  const bool used = row && name && !row->categoryName.empty();
  SetShown(tab, used);
  if (!used) return;

  const std::string& written = row->categoryName;
  // The table may hold the key of a text or the name itself; a name that isn't a key is shown as
  // written.
  name->SetText(HasLocalText(written) ? Text(written) : written);
  if (const auto zone = GetWorldCategoryButtonUI<Label>(place, "Label_uct")) zone->SetText(row->categoryUtc);
  if (const auto icon = GetWorldCategoryButtonUI<Sprite>(place, "SpriteBG")) icon->SetName(row->categoryIcon);
  tab->SetSprite(Button::State::Normal, CommonMethod::GetButtonSpriteName(false));
  tab->click.Set([this, category] { OnChangeWorldCategory(category); });
}

// Moves the mark without refilling the list. The lambda reads the member when it runs, so the old
// tab must be unmarked before the index changes: from 1 to 3, it resets the button at place 0 and
// then marks the one at place 2.
void UI_ServerSelectKestrix::SetSelectedWorldCategoryIndex(int index) {
  const auto mark = [this](bool selected) {
    if (const auto tab = GetWorldCategoryButtonUI<Button>(selectedWorldCategoryIndex - 1))
      tab->SetSprite(Button::State::Normal, CommonMethod::GetButtonSpriteName(selected));
  };
  mark(false);
  selectedWorldCategoryIndex = index;
  mark(true);
}

void UI_ServerSelectKestrix::OnChangeWorldCategory(int index) {
  SetSelectedWorldCategoryIndex(index);
  // The exchange passes the old value and leaves true behind, so only the first call passes false.
  serverScrollViewKestrix->SetScrollView(index, std::exchange(listViewInitialized, true));
}

// The category isn't the table's key, so this tries the row ids from 1 to the count and skips
// gaps. If several rows have the same category, the one with the lowest id wins.
const TableDataGlobalServerList* UI_ServerSelectKestrix::GetWorldCategory(int index) {
  const auto& table = TableManager::instance->tableDataGlobalServerList;
  for (int id = 1; id <= table.GetCount(); ++id) {
    if (const auto* row = table.GetData(id); row && row->categoryIndex == index) return row;
  }
  return nullptr;
}

std::string UI_ServerSelectKestrix::GetWorldCategoryName(int index) {
  const auto* row = GetWorldCategory(index);
  return row ? row->categoryName : "";
}

// SetUpTab hides the tab of a category without a name, so its worlds would be out of reach there.
// If category 5 has no name, a world with country 5 goes to tab 1.
int UI_ServerSelectKestrix::TabOf(const RES_WorldEntity& world) {
  return GetWorldCategoryName(world.country).empty() ? 1 : world.country;
}

void UI_ServerSelectKestrix::OnServerList() {
  auto& played = NetworkManager::instance().lst_account_world;
  // Changes NetworkManager's own list, not a copy. Afterwards, an empty list means that the
  // account has no entry with a nickname in any world.
  std::erase_if(played, [](const RES_AccountWorldListEntity& world) { return world.nickname.empty(); });
  for (const auto* path : {"Select/ButtonServerList", "Select/LabelServerName", "Select/LabelCN"})
    Show(path, true);
  nguiContainer.GetNGUI<Label>("Select/LabelServerName/Label")->SetText("");
  if (!played.empty()) return OfferLastWorld();
  // Must precede OpenServerList, which fills the list for the selected tab.
  SetFirstLoginServer();
  OpenServerList();
}

// Needs at least one entry in lst_account_world, because front() is the fallback when EntryManager
// has no last server. If that world isn't in lst_world, the player gets the list instead.
void UI_ServerSelectKestrix::OfferLastWorld() {
  const NetworkManager& network = NetworkManager::instance();
  const auto entry = EntryManager::instance;
  const auto& last =
      entry && entry->lastServerinfo ? *entry->lastServerinfo : network.lst_account_world.front();
  const auto world = std::ranges::find(network.lst_world, last.worldIdx, &RES_WorldEntity::worldIdx);
  if (world == network.lst_world.end()) return OpenServerList();

  nguiContainer.GetNGUI<Label>("Select/LabelServerName/Label")->SetText(world->worldname);
  Show("Select/ButtonTouch", true);
  // Captures a copy of the record, so the handler doesn't depend on lst_world staying unchanged
  // until the touch.
  nguiContainer.GetNGUI<Button>("Select/ButtonTouch")->click.Set([chosen = *world] {
    CommonMethod::SendServerSelect(chosen.worldIdx, chosen.worldname);
  });
}

void UI_ServerSelectKestrix::OpenServerList() {
  Show("List", true);
  Show("Select/ButtonTouch", false);
  // Refills the list even if the tab is the same, which also brings back the whole category after
  // ShowReferrersWorld has reduced it to one world.
  OnChangeWorldCategory(selectedWorldCategoryIndex);
  // A code left in the input keeps the popup closed at the next opening. CancelReferral empties
  // the input, so after it the popup can come again.
  if (OffersReferrals() && ClientNetwork::Instance().referralInputAvailable && referralInput->Text().empty())
    Show("InputPopup", true);
}

void UI_ServerSelectKestrix::CloseServerList() {
  Show("List", false);
  Show("Select/ButtonTouch", true);
}

void UI_ServerSelectKestrix::CancelReferral() {
  referralInput->SetText("");
  // The answer may come after this window is gone, so the lambda tests its Ref before it uses the
  // window.
  Ask(Text("IDS_Referral_Menu_09"), {}, [self = Ref(*this)] {
    if (self) self->Show("InputPopup", false);
  });
}

void UI_ServerSelectKestrix::AcceptReferral() {
  const std::string code = referralInput->Text();
  // Has to run before the question: it sets the referralServerId that ShowReferrersWorld uses, and
  // it limits the code to 15 digits, which std::stoull can convert without overflow.
  if (!CheckReferrerCodeValid(code)) {
    return ShowAlert(Text("IDS_Referral_Menu_06"));
  }
  Ask(code + "/n" + Text("IDS_Referral_Menu_07"), {}, [self = Ref(*this), code] {
    ClientNetwork::Instance().referralCode = std::stoull(code);
    if (self) self->ShowReferrersWorld();
  });
}

// Returns true if the code is valid. It consists of the id of a world below 30 and 13 more digits.
bool UI_ServerSelectKestrix::CheckReferrerCodeValid(std::string_view strReferrerCode) {
  // The signed size makes a short code give zero or less instead of wrapping around. Fifteen
  // digits that begin with 27 give 2 here and the id 27; fifteen that begin with 3 are refused,
  // while fourteen that begin with 3 give the id 3.
  const auto worldDigits = std::ssize(strReferrerCode) - 13;
  const bool beginsWell = strReferrerCode.starts_with('1') || strReferrerCode.starts_with('2');
  if (!IsNumeric(strReferrerCode) || !(worldDigits == 1 || (worldDigits == 2 && beginsWell))) return false;
  referralServerId = std::stoi(std::string(strReferrerCode.substr(0, worldDigits)));
  return true;
}

// Also true for an empty string, which CheckReferrerCodeValid refuses because of its length.
bool UI_ServerSelectKestrix::IsNumeric(std::string_view str) {
  return str.find_first_not_of("0123456789") == std::string_view::npos;
}

void UI_ServerSelectKestrix::ShowReferrersWorld() {
  Show("InputPopup", false);
  const auto& worlds = NetworkManager::instance().lst_world;
  const auto world = std::ranges::find(worlds, referralServerId, &RES_WorldEntity::worldIdx);
  // The tab must change first, because the scroll view drops a world that isn't in the given
  // category. An unknown id leaves both the tab and the rows as they are.
  if (world != worlds.end()) SetSelectedWorldCategoryIndex(TabOf(*world));
  serverScrollViewKestrix->SetScrollView(selectedWorldCategoryIndex, std::exchange(listViewInitialized, true),
                                         referralServerId);
}

void UI_ServerSelectKestrix::GetLocationData(std::string address) {
  SendWeb({.url = std::move(address)}, [](const WebAnswer& answer) {
    LogMgr::Log(LogEnum::Default, "{}", answer.Ok() ? answer.body : answer.error);
  });
}
