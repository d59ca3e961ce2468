/*
 * Covers the start-up from the logo to the patching. EntryLogo waits briefly or passes on at once,
 * EntryPermissionAOS looks for a stored consent, and EntryTerms asks for it if there is none; both
 * of these lead to EntryAssetBunddle. Each Activate calls the base class first, because
 * ChangeComponent calls DeActivate on the same step, which already needs entryManager. The stored
 * key is what links one start of the app to the next.
 */
#include "entry/steps/opening_steps.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/patching/entry_asset_bunddle.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/entry_manager.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"

namespace {

constexpr double logoSeconds = 1.2;
constexpr float disabledAlpha = 0.8f;

// Widget rows count from 1 and indices from 0: Row(0, "/btn_view") gives "ServiceTerms1/btn_view".
std::string Row(int index, std::string_view below = {}) {
  return fmt::format("ServiceTerms{}{}", index + 1, below);
}

std::string CheckIcon(int index) {
  return Row(index, "/btn_checkbox/spt_checkIcon");
}

// Privacy, index 1, gives "IDS_ServiceTerms_02". The fixed 0 limits this to indices below 9.
std::string DocumentTitle(int index) {
  return Text(fmt::format("IDS_ServiceTerms_0{}", index + 1));
}

// The result goes to whichever step is current; outside the title scene it is dropped.
const DefineHook permissions(HandlePermissions, [](const std::string& result) {
  if (EntryManager::instance) EntryManager::instance->onRequestPermissionsResult(result);
});
const DefineHook permissionView(ShowPermissions, [] {
  const auto entry = EntryManager::instance;
  // CurrentStep returns null for any other step, so a late call can't open the panel over it.
  const auto step = entry ? entry->CurrentStep<EntryPermissionAOS>() : nullptr;
  if (step) step->PermissionInfoView();
});

} // namespace

void EntryLogo::Activate(EntryManager& manager) {
  EntryComponentBase::Activate(manager);
  LogMgr::Log(LogEnum::Default, "EntryLogo Activate");
  // Without a logo the next step starts inside this call, and no routine is started.
  if (!GameSetting::GetInstance().showLogo)
    return manager.ChangeComponent(std::make_unique<EntryPermissionAOS>());
  manager.StartRoutine(PlayMovie());
}

Routine EntryLogo::PlayMovie() {
  // The manager runs this routine, and the step object stays alive in its list of past steps, so
  // using entryManager after the wait is valid.
  co_await Seconds(logoSeconds);
  LogMgr::Log(LogEnum::Default, "EntryLogo PlayMovie");
  entryManager->ChangeComponent(std::make_unique<EntryPermissionAOS>());
}

void EntryLogo::DeActivate() {
  entryManager->Show("SpriteBlackBG", true);
}

void EntryPermissionAOS::Activate(EntryManager& manager) {
  EntryComponentBase::Activate(manager);
  // Only the presence of the key counts, not its value: a stored 0 would also skip the terms.
  if (Store().Has(EntryTerms::agreedKey))
    return manager.ChangeComponent(std::make_unique<EntryAssetBunddle>());
  manager.ChangeComponent(std::make_unique<EntryTerms>());
}

void EntryPermissionAOS::DeActivate() {
  entryManager->Show("PanelPermission", false);
}

void EntryPermissionAOS::PermissionInfoView() {
  entryManager->Show("PanelPermission", true);
}

// Goes on to the patching whatever the result says.
void EntryPermissionAOS::onRequestPermissionsResult(const std::string&) {
  LogMgr::Log(LogEnum::Default, "Recive SDK Permission Success");
  entryManager->ChangeComponent(std::make_unique<EntryAssetBunddle>());
}

void EntryTerms::Activate(EntryManager& manager) {
  EntryComponentBase::Activate(manager);
  // EntryLogo shows SpriteBlackBG when it ends, so it has to be hidden again here.
  for (const char* other : {"SpriteBlackBG", "TextureBG", "PanelLogin", "PanelVersionAndCopyright"})
    manager.Show(other, false);
  manager.Show("PanelTerms", true);
  SetObject();
}

void EntryTerms::DeActivate() {
  entryManager->Show("PanelTerms", false);
}

void EntryTerms::SetObject() {
  EntryManager& title = *entryManager;
  for (const int index : {Service, Privacy, AdsPush}) {
    // The handlers capture this step, which remains valid after the step ends because the manager
    // keeps old steps until the scene goes.
    title.SetClick(Row(index, "/btn_checkbox"), [this, index] { OnClickCheckBox(index); });
    title.SetClick(Row(index, "/btn_view"), [this, index] { OnClickView(index); });
    title.SetText(Row(index, "/lbl_contents"),
                  index == Service ? Text("IDS_ChinaInfor_ConsentMsg01") : DocumentTitle(index));
    // Hides only the checkbox of the first row, but the second and third rows as a whole.
    title.SetText(Row(index, "/btn_view/lbl_button"), Text("IDS_ServiceTerms_04"));
    // This edition has only one document. Its agree button is the consent.
    title.Show(index == Service ? Row(index, "/btn_checkbox") : Row(index), false);
  }
  title.SetClick("btn_Agree", [this] { OnClickAssetBundleAgree(); });
  // This button serves as the refusal, as its handler and its label below show.
  title.SetClick("btn_All_Select", OnClickDisagree);
  title.SetText("lbl_title", Text("IDS_Systme_Terms"));
  title.SetText("lbl_desc", Text("IDS_ChinaInfor_ConsentMsg02"));
  title.Show("lbl_desc", true);
  title.SetText("btn_All_Select/lbl_button", Text("IDS_System_Button_Deny"));
  title.SetText("btn_Agree/lbl_button", Text("IDS_ServiceTerms_06"));
  // With the checkboxes hidden, no click could enable the button later, so it starts enabled.
  SetAgreeButton(true);
}

void EntryTerms::SetAgreeButton(bool active) {
  NGUIContainer& widgets = entryManager->ui_container;
  const auto button = widgets.GetNGUI<Button>("btn_Agree");
  button->SetEnabled(active);
  // The sprite is set both as the button's normal state and on the sprite widget itself, so that
  // the two agree.
  button->SetSprite(Button::State::Normal, CommonMethod::GetButtonSpriteName(active));
  widgets.GetNGUI<Sprite>("btn_Agree")->SetName(CommonMethod::GetButtonSpriteName(active));
  widgets.GetNGUI<Label>("btn_Agree/lbl_button")->color = {1, 1, 1, active ? 1 : disabledAlpha};
}

void EntryTerms::OnClickCheckBox(int index) {
  SceneObject& icon = *entryManager->Find(CheckIcon(index));
  icon.SetActive(!icon.Active());
  // The icon's visibility holds the state and the array copies it; at() throws on an index outside
  // 0 to 2.
  IsServiceAgree.at(index) = icon.Active();
  // Push advertising is optional and leaves the button alone. With Service true and Privacy false
  // the button is disabled.
  if (index != AdsPush) SetAgreeButton(IsServiceAgree[Service] && IsServiceAgree[Privacy]);
}

void EntryTerms::OnClickView(int index) {
  // ServiceViewUrl must list its addresses in the order of AgreeType.
  entryManager->OpenWebView(GameSetting::GetInstance().ServiceViewUrl.at(index), DocumentTitle(index));
}

void EntryTerms::OnClickAssetBundleAgree() {
  Agree(std::make_unique<EntryAssetBunddle>());
}

void EntryTerms::Agree(std::unique_ptr<EntryComponentBase> next) {
  // Stored before the step changes, so the consent is already there if the patching is interrupted
  // and the app starts again.
  Store().SetInt(agreedKey, 1);
  entryManager->ChangeComponent(std::move(next));
}

void EntryTerms::OnClickDisagree() {
  // Only sets a flag, so the current call still runs to its end.
  applicationQuits = true;
}
