/*
 * Fills the panels of the event board that explain something or lead elsewhere, and runs their
 * buttons. Show reads the event's `str_url` differently in each panel: as a picture with a command
 * number, as a web address or as a text. It also stores the targets and links that later taps use,
 * so a tap relies on the last Show. Rows of the client command table supply button texts and
 * targets, and the ranking panel shares that lookup.
 */
#include "features/events/event_guides.h"

#include "core/events/event_params.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/replaced.h"
#include "engine/host/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/notices/web_page.h"
#include "entry/steps/entry_manager.h"
#include "features/shop/ui_store_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/network_manager.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"

COMPONENT(UI_EventBoard_ImageOneButton);
COMPONENT(UI_EventBoard_URL);
COMPONENT(UI_EventBoard_ReferralGuide);
COMPONENT(UI_EventBoard_ADMissionGuide);

using Guide = UI_EventBoard_ADMissionGuide;
using Image = UI_EventBoard_ImageOneButton;
using Referral = UI_EventBoard_ReferralGuide;
using enum eEventBoardType;

namespace {

// Row numbers in the table of client commands, for the download links and for the text of the
// button to the missions.
constexpr std::int32_t linksCommand = 51, adMissionCommand = 5014;

std::string TextOf(const TableDataSystemClientCommand* command, std::string_view otherwise) {
  return command ? Text(command->listParams.at(1)) : Text(otherwise);
}

void OpenMenuEntry(int id) {
  const auto* entry = TableManager::instance->tableDataUIMainCategory.GetData(id);
  // Both checks come before AllClose, so an unknown id or a missing main menu leaves the open
  // windows as they are.
  if (!entry || !UI_MainCategory::instance) return;
  AllClose();
  UI_MainCategory::instance->ExecuteEvent(static_cast<eEventDelegate>(entry->event_delegate));
}

} // namespace

const TableDataSystemClientCommand* ButtonCommandOf(const EventInfo& event) {
  // In "Banner;12" the semicolon is at index 6, so the number is read from index 7 and row 12 is
  // looked up. If no digits follow, atoi gives 0.
  const std::size_t end = event.str_url.find(';');
  return end == std::string::npos ? nullptr : ClientCommand(std::atoi(event.str_url.c_str() + end + 1));
}

void OpenStoreAt(int category) {
  const bool leadsToPasses = category == StoreData::MISSION_PACKAGE_CATEGORY_INDEX;
  if (!leadsToPasses) return OpenShopAt(category);
  UI_StoreManager::Open(true);
}

void Image::Describe(Kind<Image>& kind) {
  kind.Widget("Frame/spt_bg", &Image::bgSprite);
  kind.Widget("Frame/btn_gotoAnotherUI", &Image::button);
  kind.Widget("Frame/btn_gotoAnotherUI/lbl_text", &Image::buttonLabel);
  kind.Widget("Frame/lbl_desc", &Image::description);
  kind.Operation("OnClickGoto", &Image::OnClickGoto);
}

void Image::Show(const EventInfo& event) {
  // Without a semicolon, find returns npos and substr takes the whole string, so a bare picture
  // name works too.
  const std::string picture = event.str_url.substr(0, event.str_url.find(';'));
  CommonMethod::SetSprite(bgSprite, Replaced(picture, "[n]", GameOption::GetNationCode()));
  const auto* command = ButtonCommandOf(event);
  leadsToShop = event.eventType == static_cast<std::uint32_t>(IMAGESTOREBUTTON);
  // The command's first number wins. Without a command, an event of the shop type falls back to
  // the category in the system variables, and -1 stands for no target.
  moveUIId = command       ? command->listParams.at(0)
             : leadsToShop ? FindSystemVariable(VariableId::eventShopCategory).value_or(-1)
                           : -1;
  // A target of 0 or below hides the button, and the type IMAGEONLY hides it even if a command
  // gives a target.
  button->SetActive(event.eventType != static_cast<std::uint32_t>(IMAGEONLY) && moveUIId > 0);
  buttonLabel->SetText(TextOf(command, "IDS_Shop_Move_Button_01"));
  // A picture without a button has a text of its own.
  const std::string text = event.str_title + "_Text";
  // Reads the button's state, so this must come after the SetActive above.
  description->SetText(!button->Active() && HasLocalText(text) ? Text(text) : "");
}

void Image::OnClickGoto() {
  leadsToShop ? OpenStoreAt(moveUIId) : OpenMenuEntry(moveUIId);
}

void UI_EventBoard_URL::Describe(Kind<UI_EventBoard_URL>& kind) {
  kind.Widget("Frame/spt_bg", &UI_EventBoard_URL::area);
}

void UI_EventBoard_URL::Show(const EventInfo& event) {
  // Show can run again while the page is open, so the flag lets only the first call through until
  // OnDisable clears it. The address is tested first, because an empty one must not set the flag.
  if (event.str_url.empty() || std::exchange(isOpen, true)) return;
  const auto page = PageOver(*area, event.str_url);
  CommonMethod::CreateEventOpenWebView(page.left, page.top, page.right, page.bottom, page.url);
}

void UI_EventBoard_URL::OnDisable() {
  isOpen = false;
  CommonMethod::CreateEventCloseWebView();
}

void Referral::Describe(Kind<Referral>& kind) {
  kind.Widget("Frame/title/lbl_text", &Referral::titleLabel);
  kind.Widget("Frame/lbl_desc", &Referral::descLabel);
  kind.Widget("Frame/btn_left", &Referral::leftButton);
  kind.Widget("Frame/btn_right", &Referral::rightButton);
  kind.Operation("OnClickCopyDownLoadLink", &Referral::OnClickCopyDownLoadLink);
  kind.Operation("OnClickCopyGUID", &Referral::OnClickCopyGUID);
}

void Referral::Show(const EventInfo& event) {
  constexpr int apple = 3;
  titleLabel->SetText(EventText(event.str_title));
  descLabel->SetText(EventText(event.str_url));
  const auto* links = TableManager::instance->tableDataSystemClientCommand.GetData(linksCommand);
  // The app id 3 takes the row's second link, other ids the first. A missing row leaves the link
  // empty, which hides the button below.
  marketUrl = links ? links->listStringParams.at(EntryManager::GetGamePotAppID() == apple ? 1 : 0) : "";
  leftButton->SetActive(!marketUrl.empty());
  // Only the edition KW asks newcomers for the number of the friend who has invited them.
  rightButton->SetActive(IsKwEdition());
  // With the right button hidden, the left one moves to x = 0 and keeps its y.
  if (!IsKwEdition()) leftButton->SetLocalPosition({0, leftButton->LocalPosition().y, 0});
}

void Referral::OnClickCopyDownLoadLink() {
  ThisDevice().SetClipboard(marketUrl);
  ShowTooltipText("IDS_Referral_Menu_10");
}

void Referral::OnClickCopyGUID() {
  ThisDevice().SetClipboard(std::to_string(NetworkManager::instance().gameUserID));
  ShowTooltipText("IDS_Referral_Menu_11");
}

void Guide::Describe(Kind<Guide>& kind) {
  kind.Widget("Frame/title/lbl_text", &Guide::titleLabel);
  kind.Widget("Frame/lbl_desc", &Guide::descLabel);
  kind.Widget("Frame/btn_gotoAnotherUI/lbl_text", &Guide::buttonLabel);
  kind.Operation("OnClickGotoADMission", &Guide::OnClickGotoADMission);
  kind.Operation("OnClickDailyAds", &Guide::OnClickDailyAds);
}

void Guide::Show(const EventInfo& event) {
  titleLabel->SetText(EventText(event.str_title));
  descLabel->SetText(EventText(event.str_url));
  buttonLabel->SetText(TextOf(TableManager::instance->tableDataSystemClientCommand.GetData(adMissionCommand),
                              "IDS_Shop_Move_Button_02"));
}

void Guide::OnClickGotoADMission() {
  // Closing comes first, so that it can't close what the shortcut opens.
  AllClose();
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClicked_ADAchivements();
}

void Guide::OnClickDailyAds() {
  CommonMethod::CreateEventOpenPopup_AdPopcorn("");
}
