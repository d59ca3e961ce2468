// The tabs Account and Info of the settings.
#include <strings.h>

#include <fmt/ranges.h>

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/host/application.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/entry_manager.h"
#include "features/settings/ui_popup_game_out.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/settings/ui_popup_option.h"
#include "net/ask_once.h"
#include "net/network_manager.h"
#include "player/account/account_email.h"
#include "player/account/friend_data.h"
#include "player/records_of.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"

namespace CM = CommonMethod;
using Self = UI_PopupOption;
using enum eTitlePopupTwoBtn_Type;

namespace {

// All fields are keys of texts.
struct Question {
  std::string_view title, text;
  // The button that declines comes before the one that accepts. With positional values, the third
  // string is the refusal; with two strings both buttons keep these default texts.
  std::string_view no = "IDS_System_Button_Cancel", yes = "IDS_System_Button_Accept";
};

constexpr Question logOut{"IDS_Option_Logout", "IDS_Login_Message_005"};

// An empty text is passed on as it is instead of being looked up as a key. The handler may be
// empty too, as for the input types, where the popup type says what is being entered.
void Ask(const Question& question, OnClickConfirm onYes, eTitlePopupTwoBtn_Type type = DEFAULT) {
  CM::CreateEventOpenTitlePopup_TwoBtn({.title = Text(question.title),
                                        .text = question.text.empty() ? "" : Text(question.text),
                                        .yes = Text(question.yes),
                                        .no = Text(question.no),
                                        .onYes = std::move(onYes),
                                        .type = type});
}

// Gives an empty list while the manager or its language table doesn't exist yet, so callers simply
// loop over nothing.
std::vector<const TableDataSelectLanguage*> Languages() {
  const auto manager = AssetBundleManager::instance;
  if (!manager || !manager->tableDataSelectLanguage) return {};
  return manager->tableDataSelectLanguage->GetDatas();
}

// Ignores case, so "EN" in the table matches "en" in the options.
bool IsApplied(const TableDataSelectLanguage* row) {
  return strcasecmp(row->language.c_str(), GameOption::GetNationCode().c_str()) == 0;
}

// A position in this list is also the position of a dropdown button. ConfigChangeLanguage and
// ShowLanguageDropdownMenu both rely on that, so they have to use this list and not Languages().
std::vector<const TableDataSelectLanguage*> OtherLanguages() {
  auto rows = Languages();
  std::erase_if(rows, IsApplied);
  return rows;
}

// The index counts from 0 and the object names from 1: index 0 gives
// "ChangeLanguageButton/Dropdown/Language1".
std::string LanguageButton(std::size_t index) {
  return fmt::format("ChangeLanguageButton/Dropdown/Language{}", index + 1);
}

} // namespace

void UI_PopupOption::DescribeAccount(Kind<UI_PopupOption>& kind) {
  // The strings are the names under which the operations are registered, so renaming a method must
  // leave its string alone. Two names can share a method, as the terms and the notice buttons do.
  constexpr std::pair<const char*, void (Self::*)()> operations[] = {
      {"First_InformationSetting", &Self::ShowInformation},
      {"First_AccountSettiong", &Self::ShowAccount},
      {"OnClickTermButton", &Self::OnClickTermButton},
      {"CreateEventClickedNotifyButton", &Self::OnClickTermButton},
      {"CreateEventClickedPersonalButton", &Self::CreateEventClickedPersonalButton},
      {"CreateEventClickedCouponButton", &Self::CreateEventClickedCouponButton},
      {"LogoutButtonClick", &Self::LogoutButtonClick},
      {"NickNameChangeButtonClick", &Self::NickNameChangeButtonClick},
      {"KestrixAirDropButtonClick", &Self::KestrixAirDropButtonClick},
      {"CreateEventAddReferrerButton", &Self::CreateEventAddReferrerButton},
      {"CreateEventAddEMailButton", &Self::CreateEventAddEMailButton},
      {"GameOutButtonClick", &Self::GameOutButtonClick},
      {"GameOutButtonClose", &Self::GameOutButtonClose},
      {"OnClickGameOutLink", &Self::OnClickGameOutLink},
      {"CreateEventClickedLogoutButton", &Self::CreateEventClickedLogoutButton},
      {"CreateEventClickedQuitButton", &Self::CreateEventClickedQuitButton},
      {"ChangeLanguageButtonClick", &Self::ChangeLanguageButtonClick},
  };
  for (const auto& [name, operation] : operations) kind.Operation(name, operation);
  for (const auto name :
       {"CustomerCenterButtonClick", "WalletAuthButtonClick", "GoogleLoginButtonClick",
        "GoogleAccountLinkButtonClick", "AppleAccountLinkButtonClick", "FacebookAccountLinkButtonClick"})
    kind.Operation(name, &Self::NotOffered);
  // Registered apart from the table because it takes a string, while the table's member pointers
  // take no argument.
  kind.Operation("LanguageButtonClick", &Self::LanguageButtonClick);
}

// Takes a text key, not finished text. A label that this window doesn't have is skipped without a
// message.
void UI_PopupOption::Write(std::string_view label, std::string_view key) {
  if (const auto part = Part(label)) part->Get<Label>()->SetText(Text(key));
}

void UI_PopupOption::InitializeAccount() {
  const GameOption& options = *GameOption::instance;
  GameOutButtonClose();
  Part("CouponButton")->SetActive(options.isShowCoupon);
  Part("WalletAuthButton")->SetActive(options.isShowP2EUI);
  Part("KestrixAirDropButton")->SetActive(options.isShowP2EUI);
  // Other editions leave these four parts as they are. In the KW edition they are shown unless
  // inKwStage is set.
  if (IsKwEdition()) ShowReferrerAndEmail(!options.inKwStage);
  // Joins the parts of the version with dots, so 1, 2 and 3 become "1.2.3".
  uiContainer.GetNGUI<Label>("VersionLabel")->SetText(fmt::format("{}", fmt::join(applicationVersion, ".")));
  constexpr std::string_view signIn = "PanelAccount/Account/Deprecated/GoogleButton/Label";
  // Login types other than Guest and Google keep the text that the label already has.
  if (EntryManager::IsLoginType(EntryManager::LoginType::Guest)) Write(signIn, "IDS_Option_Google");
  if (EntryManager::IsLoginType(EntryManager::LoginType::Google)) Write(signIn, "SysMsg_Google_ID_Connect");
  EventUpdateAccountOption();
  ConfigChangeLanguage();
}

void UI_PopupOption::EventUpdateAccountOption() {
  uiContainer.GetNGUI<Label>("UserNumberLabel")->SetText(NetworkManager::instance().userId);
}

void UI_PopupOption::ShowInformation() {
  // Comes before the edition check because the selected language is shown in every edition; the
  // referrer and the email below are for the KW edition only.
  LabelChangeLanguage();
  // The key doesn't begin with "IDS_", so a template would show the key itself.
  Write("KestrixAirDropButton/Label", "InGameFerl_AirDrop");
  if (!IsKwEdition()) return;
  ShowReferrer();
  Write("EMail/EMailName/Label",
        ThisAccount().Of<AccountEmail>().exists ? "IDS_Setting_Email_Msg02" : "IDS_Setting_Email_Msg03");
  // Only hides and never shows the parts again, so whatever InitializeAccount has hidden stays
  // hidden when the tab is opened.
  if (GameOption::instance->inReview) ShowReferrerAndEmail(false);
}

void UI_PopupOption::ShowAccount() {
  Write("PanelInfo/GoogleButton/Label", "IDS_Login_AOSBtn");
  Write("PanelInfo/FacebookButton/Label", "IDS_Login_FaceBtn");
  Write("PanelInfo/GameOut/LogoutButton/Label", "IDS_Option_Logout");
  Write("PanelInfo/GameOut/QuitButton/Label", "IDS_Login_BtnOut");
}

// Covers the two fields and their buttons together, so that no button stays behind without its
// field.
void UI_PopupOption::ShowReferrerAndEmail(bool shown) {
  for (const auto name : {"Referrer", "AddReferrerButton", "EMail", "AddEMailButton"})
    Part(name)->SetActive(shown);
}

void UI_PopupOption::ShowReferrer() {
  const std::string& referrer = ThisAccount().Of<FriendData>().referrName;
  // A referrer's name is free text and is escaped so that the label doesn't read parts of it as
  // markup. The fallback for an empty name is a text of the game and goes in unescaped.
  uiContainer.GetNGUI<Label>("Referrer/ReferrName/Label")
      ->SetText(referrer.empty() ? Text("IDS_Setting_guardian_Msg03") : EscapeMarkup(referrer));
}

void UI_PopupOption::AddReferrerSuccess(const std::string& name) {
  // The record has to be written first, since ShowReferrer reads the name from it.
  // CreateEventAddReferrerButton reads the same record and from now on asks with the text for a
  // player who has a referrer.
  ThisAccount().Of<FriendData>().referrName = name;
  ShowReferrer();
}

void UI_PopupOption::AddEMailSuccess() {
  NotifyRegistered();
  // The same key that ShowInformation picks when an email exists, so the label is right without
  // opening the tab again.
  Write("EMail/EMailName/Label", "IDS_Setting_Email_Msg02");
}

void UI_PopupOption::OnClickTermButton() {
  CM::CallHelper(HelperType::NOTIFY);
}

void UI_PopupOption::CreateEventClickedPersonalButton() {
  CM::CallHelper(HelperType::PERSONAL_DATA);
}

void UI_PopupOption::CreateEventClickedCouponButton() {
  // Neither a message nor a handler is passed; INPUTCOUPON tells the popup what kind of input it
  // is for.
  Ask({"IDS_Option_Coupon", ""}, {}, INPUTCOUPON);
}

void UI_PopupOption::LogoutButtonClick() {
  // The answer captures nothing of this window, so it still works if the window has been closed in
  // the meantime.
  Ask(logOut, [] {
    if (QuickSDKEventHandler::instance) return QuickSDKEventHandler::instance->LogOut();
    CM::GoToLogin(); // there is no platform that would report the logout
  });
}

void UI_PopupOption::NickNameChangeButtonClick() {
  UI_Common::instance->OpenNameChangeUI(NameChangeType::CHARACTER);
}

void UI_PopupOption::KestrixAirDropButtonClick() {
  AskOnce(Request_FT_Airdrop_Recv(WorldMap_CM_Protocol::CM_FT_AIRDROP_RECV), NoCallbacks());
}

void UI_PopupOption::CreateEventAddReferrerButton() {
  // Read on each click, so a referrer added while the window is open already changes the question.
  const bool hasOne = !ThisAccount().Of<FriendData>().referrName.empty();
  Ask({"IDS_Setting_guardian_Msg02", hasOne ? "IDS_Setting_guardian_Msg06" : "IDS_Setting_guardian_Msg05"},
      {}, INPUTREFERRER);
}

void UI_PopupOption::CreateEventAddEMailButton() {
  const bool hasOne = ThisAccount().Of<AccountEmail>().exists;
  Ask({"IDS_Setting_Email_Msg01", hasOne ? "IDS_Setting_Email_Msg05" : "IDS_Setting_Email_Msg04"}, {},
      INPUTEMAIL);
}

void UI_PopupOption::GameOutButtonClick() {
  gameOutPopup->OpenPopup();
  gameOutPopup->Object().SetActive(true);
}

void UI_PopupOption::GameOutButtonClose() {
  gameOutPopup->Object().SetActive(false);
}

void UI_PopupOption::OnClickGameOutLink() {
  GameOutButtonClose();
  CM::CallHelper(HelperType::GAMEOUT);
}

void UI_PopupOption::CreateEventClickedLogoutButton() {
  LogoutButtonClick();
}

void UI_PopupOption::CreateEventClickedQuitButton() {
  // Accepting doesn't leave the game yet but opens the game-out popup. The answer uses this
  // window, unlike the one for logging out, and is therefore bound to it through AnswerTo.
  Ask({"IDS_Login_BtnOut", "IDS_Login_Message_004", "IDS_Login_Button_Leave_Cancel",
       "IDS_Login_Button_Leave"},
      AnswerTo(*this, [this] { GameOutButtonClick(); }));
}

// Hides every language button and prepares only those that are needed. With three languages, one
// of them applied, buttons 1 and 2 get a name and a handler, and the rest stay hidden without
// either. The named ones appear once the dropdown is opened.
void UI_PopupOption::ConfigChangeLanguage() {
  showLanguageDropdownMenu = false;
  const auto languages = OtherLanguages();
  for (std::size_t index = 0; index < MAX_CHANGE_LANGUAGE; ++index) {
    const auto part = Part(LanguageButton(index));
    if (!part) continue;
    part->SetActive(false);
    if (index >= languages.size()) continue;
    const std::string name = Text(languages[index]->localTextID);
    part->Get<Button>()->SetText(name);
    // The name is captured by value because the string ends with this pass of the loop, long
    // before a click.
    part->Get<Button>()->click.Add(*this, [this, name] { LanguageButtonClick(name); });
  }
}

void UI_PopupOption::LabelChangeLanguage() {
  const auto languages = Languages();
  const auto applied = std::ranges::find_if(languages, IsApplied);
  // If no row matches the applied language, the label keeps its former text.
  if (applied != languages.end()) Write("Language/SelectedLanguage/Label", (*applied)->localTextID);
}

void UI_PopupOption::ChangeLanguageButtonClick() {
  showLanguageDropdownMenu = !showLanguageDropdownMenu;
  ShowLanguageDropdownMenu();
}

// Touches only as many buttons as there are other languages, so surplus buttons stay hidden as
// ConfigChangeLanguage left them. If there are more languages than buttons, the missing parts are
// skipped.
void UI_PopupOption::ShowLanguageDropdownMenu() {
  for (std::size_t index = 0; index < OtherLanguages().size(); ++index) {
    if (const auto part = Part(LanguageButton(index))) part->SetActive(showLanguageDropdownMenu);
  }
}

// Gets the text shown on the button, not a language code, and finds the row by translating each
// row's key and comparing. The button's name must therefore come from the same Text(localTextID)
// as here. The dropdown closes before the question, so it stays closed if the player declines.
void UI_PopupOption::LanguageButtonClick(const std::string& languageLabel) {
  showLanguageDropdownMenu = false;
  ShowLanguageDropdownMenu();
  for (const auto* row : Languages()) {
    if (Text(row->localTextID) != languageLabel) continue;
    Ask({.title = "IDS_Title_choice_Language",
         .text = "IDS_Title_change_Language",
         .yes = "IDS_Title_change_Language_Restart"},
        [code = row->language] { GameOption::ChangeLanguage(code); });
  }
}
