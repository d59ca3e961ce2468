// The entry manager's widgets and backdrop.
#include "core/events/loading.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/drawing/texture.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "entry/notices/ui_popup_entry_event.h"
#include "entry/steps/entry_manager.h"
#include "entry/steps/ui_panel_confirm.h"
#include "ui/widgets/ui_utility.h"

namespace {

// Everything that a step or a sign-in may show later. ResetWidgets hides it all, so a new step
// only has to show what it needs. A name that the title lacks is skipped, so one list can serve
// titles with different buttons.
constexpr std::string_view hiddenAtFirst[] = {"PanelVersionAndCopyright",
                                              "PanelTerms",
                                              "PanelPermission",
                                              "PanelAssetbundle",
                                              "LabelDownloading",
                                              "labelNoDataCommunicationCost",
                                              "ConfirmDownloading",
                                              "ConfirmReDownloading",
                                              "SkipButton",
                                              "PanelLogin",
                                              "GoogleLoginButton",
                                              "AppleLoginButton",
                                              "FaceBookLoginButton",
                                              "GuestLoginButton",
                                              "PrevLoginButton",
                                              "PrevLoginButton_Lumacrest",
                                              "PlatformSelectButton",
                                              "HuaweiLoginButton",
                                              "HWGoogleLoginButton",
                                              "HWFacebookLoginButton",
                                              "GVLoginButton",
                                              "LogoutButton",
                                              "DeviceID",
                                              "PanelConfirm",
                                              "PanelReady",
                                              "LogoLeft",
                                              "LogoRight",
                                              "Sprite_rating"};

// Pairs of a label's path and its text key. The keys must be among the texts that GetLocalize can
// give before the tables are loaded.
constexpr std::pair<std::string_view, std::string_view> firstTexts[] = {
    {"ConfirmDownloading/LabelTitle", "IDS_System_Alarm"},
    {"ConfirmReDownloading/LabelTitle", "IDS_System_Alarm"},
    {"ConfirmReDownloading/SpriteDescFrame/LabelDesc", "IDS_System_NetworkDesc"},
    {"ConfirmReDownloading/DownloadButton/Label", "IDS_System_NetworkButton"},
    {"SkipButton/SkipLabel", "IDS_Quest_Skip_Btn_msg"},
    {"PrevLoginButton/LabelTouch", "IDS_System_Button_Start"},
};

// Numbers of existing pictures, with gaps, so the choice must be made from this list and not from
// a range.
constexpr int kwBackdrops[] = {1, 2, 4, 6, 12, 13, 14, 15};
constexpr int globalBackdrop = 7;

template <class List>
auto OneOf(const List& list) {
  // Relies on Random leaving out its upper bound: the eight backdrops need indices 0 to 7. The
  // list must not be empty, so callers with a list from the scene have to check that first.
  return list[Random(0, static_cast<int>(std::size(list)))];
}

} // namespace

Ref<SceneObject> EntryManager::Find(std::string_view path) const {
  return NGUIContainer::FindTransform(Object(), path);
}

void EntryManager::Show(std::string_view path, bool shown) {
  // Find may return null, which SetShown has to accept.
  SetShown(Find(path), shown);
}

void EntryManager::SetText(std::string_view path, std::string_view text) {
  if (const auto label = ui_container.GetNGUI<Label>(path)) label->SetText(text);
}

void EntryManager::SetClick(std::string_view path, std::function<void()> handler) {
  if (const auto button = ui_container.GetNGUI<Button>(path)) button->click.Set(std::move(handler));
}

void EntryManager::ResetWidgets() {
  for (const std::string_view path : hiddenAtFirst) Show(path, false);
  Show("TextureBG", true);
  for (const auto& [path, key] : firstTexts) SetText(path, GetLocalize(key));
  const auto& [major, minor, build, revision] = applicationVersion;
  SetText("PanelVersionAndCopyright/LabelVersion",
          fmt::format("{0}.{1}.{2}.{3}", major, minor, build, revision));
  SetClick("PanelReady/Frame/CancelButton", [this] {
    Show("PanelReady", false);
    CommonMethod::CreateEventOpenLoading();
    TCP_Net_Setting(); // the only way to leave the queue is a new connection
  });
}

void EntryManager::SetUpDevLogin() {
  const bool isOn = GameSetting::GetInstance().useDevLogin;
  // Also hides the field when the developer sign-in is off; TestUserId then keeps its value.
  Show("UserID", isOn);
  if (!isOn) return;
  // Fills the field with the stored id, so that it needn't be typed at each start.
  TestUserId = Store().GetText("TEST_USER_ID");
  const auto input = ui_container.GetNGUI<InputField>("UserID/Input");
  input->SetEnabled(true);
  input->SetText(TestUserId);
}

void EntryManager::ShowLoginScreen() {
  // The login backdrop belongs to the KW edition alone. Other editions hide it here and leave the
  // characters, stone, planes and post-processing as the scene has them.
  SetShown(loginBG, IsKwEdition());
  if (!IsKwEdition()) return;
  for (const auto& character : introCharacters) SetShown(character, false);
  for (const auto& part : {stone, mainPlane01, mainPlane02, postProcess}) SetShown(part, false);
}

void EntryManager::HideIntro() {
  SetShown(introBackground, false);
  for (const auto& model : introModels) SetShown(model, false);
  // Other editions need no such line, because ShowLoginScreen has already hidden the backdrop. In
  // OnStart this also undoes what ShowLoginScreen showed, so the backdrop stays hidden until
  // ShowIntro.
  if (IsKwEdition()) SetShown(loginBG, false);
}

void EntryManager::ShowIntro() {
  // Hiding everything first keeps a second call from leaving two models visible, since each call
  // picks one at random.
  HideIntro();
  SetShown(introBackground, true);
  // A scene may have no models, and OneOf can't choose from an empty list.
  if (!introModels.empty()) SetShown(OneOf(introModels), true);
  if (IsKwEdition()) SetShown(loginBG, true);
}

void EntryManager::SetLoadingImage() {
  // The KW edition picks a backdrop at random and writes its number with two digits: 4 gives
  // "kw_loading_bg_04". Other editions have one fixed picture, and its name uses the code for
  // English whatever language the player has chosen.
  const std::string path =
      IsKwEdition() ? fmt::format("notbundle/localize/kw_loading_bg_{0:02}", OneOf(kwBackdrops))
                    : fmt::format("notbundle/localize/{0}_loading_bg_{1}",
                                  GameOption::GetNationCode(e_Game_language::ENGLISH), globalBackdrop);
  // Unlike SetText, this doesn't check for a missing widget: TextureBG must exist in the title.
  ui_container.GetNGUI<Picture>("TextureBG")->texture = AssetBundleManager::Load<Texture>(path);
}

void EntryManager::TextureBgAnchorSetting() {
  // Lets the backdrop stretch to its area instead of keeping the picture's proportions.
  ui_container.GetNGUI<Picture>("TextureBG")->style.keepAspect = false;
}

void EntryManager::OpenPrologue() {
  // Without a prologue the backdrop must stay, or the title would be left empty with only a skip
  // button.
  if (!Prologue) return;
  Show("TextureBG", false);
  Show("SpriteBlackBG", false);
  Show("SkipButton", true);
  Prologue->SetActive(true);
}

void EntryManager::ClosePrologue() {
  if (!Prologue) return;
  Prologue->SetActive(false);
  // Brings back TextureBG but not SpriteBlackBG, which OpenPrologue hid as well.
  Show("TextureBG", true);
  Show("SkipButton", false);
}

void EntryManager::ShowAgeGuide(bool shown) {
  const Ref<SceneObject> guide = Find("PanelVersionAndCopyright/AgeGuide");
  // A repeated call must not touch PanelLogin. Closing a guide that is already closed would
  // otherwise show the login panel while a step keeps it hidden.
  if (guide->Active() == shown) return;
  guide->SetActive(shown);
  // The guide and the login panel take turns: opening one hides the other.
  Show("PanelLogin", !shown);
}

void EntryManager::OpenWebView(const std::string& url, const std::string& title) {
  const Ref<SceneObject> popup = Find("PopupEvent"), page = Find("PopupWebView");
  // Both popups are needed, since the first is given the second to show the page in. If either is
  // missing, nothing opens.
  if (!popup || !page) return;
  popup->GetBelow<UI_PopupEntryEvent>(true)->OpenPopupEvent(url, title,
                                                            page->GetBelow<UI_PopupEntryWebView>(true));
}

void EntryManager::FaillToConnectToPatchServer() {
  Show("PanelConfirm", true);
  // The texts come from GetLocalize because the patching can fail before any table is loaded. The
  // handler passed here quits the app, which is why the button is labelled with the quit text
  // below.
  ui_container.GetNGUI<UI_PanelConfirm>("PanelConfirm")
      ->Set(GetLocalize("IDS_System_Alarm"), GetLocalize("IDS_System_message_01"),
            OnFaillToConnectToPatchServer);
  SetText("PanelConfirm/Frame/ButtonOK/Label", GetLocalize("IDS_Title_Quit"));
}

void EntryManager::OnFaillToConnectToPatchServer() {
  // Static, so it can be passed as a plain handler that doesn't depend on the manager still
  // existing.
  applicationQuits = true;
}
