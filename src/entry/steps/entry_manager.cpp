/*
 * Drives the title scene by holding one current step and passing it frames, button events and
 * server news. OnStart puts the widgets into their first state and then picks the first step; from
 * there the steps replace each other through ChangeComponent. Events that arrive while no step is
 * current are dropped. The login type and push setting are static and outlive the scene, so
 * OnCreate resets them for each new title.
 */
#include "entry/steps/entry_manager.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/type_name.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/opening_steps.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/scene_change.h"

COMPONENT(EntryManager);

namespace {

// typeid of the dereferenced pointer names the derived class, because the base has virtual
// functions. The null case is needed for the first change, which has no old step.
std::string NameOf(const EntryComponentBase* step) {
  return step ? TypeName(typeid(*step)) : "";
}

// The hook can be called when no title scene exists, and then does nothing.
const DefineHook patchFailure(TellPatchServerFailed, [] {
  if (EntryManager::instance) EntryManager::instance->FaillToConnectToPatchServer();
});

} // namespace

void EntryManager::Describe(Kind<EntryManager>& kind) {
  kind.Member("isDesktop", &EntryManager::isDesktop);
  kind.Member("Prologue", &EntryManager::Prologue);
  kind.Member("introBackground", &EntryManager::introBackground);
  kind.Member("introModels", &EntryManager::introModels);
  kind.Member("introCharacters", &EntryManager::introCharacters);
  kind.Member("stone", &EntryManager::stone);
  kind.Member("mainPlane01", &EntryManager::mainPlane01);
  kind.Member("mainPlane02", &EntryManager::mainPlane02);
  kind.Member("postProcess", &EntryManager::postProcess);
  kind.Member("loginBG", &EntryManager::loginBG);
  kind.Operation("onRequestPermissionsResult", &EntryManager::onRequestPermissionsResult);
  kind.Operation("onChangeDeviceID", &EntryManager::onChangeDeviceID);
  kind.Operation("onConfirmDownloading", &EntryManager::onConfirmDownloading);
  kind.Operation("onConfirmReDownloading", &EntryManager::onConfirmReDownloading);
  kind.Operation("DownloadAssetBundleCancel", &EntryManager::DownloadAssetBundleCancel);
  kind.Operation("OnClickPrologueSkip", &EntryManager::OnClickPrologueSkip);
  kind.Operation("OnClickAgeButton", &EntryManager::OnClickAgeButton);
  kind.Operation("OnClickAgePopupClose", &EntryManager::OnClickAgePopupClose);
}

void EntryManager::OnCreate() {
  instance = *this;
  ui_container = NGUIContainer(Object());
  loginType = LoginType::None;
  pushSetting = PushSetting::Unseted;
}

void EntryManager::OnStart() {
  // Must come before the first step starts, or it would hide panels that the step has just shown.
  ResetWidgets();
  ShowLoginScreen();
  HideIntro();
  SetUpDevLogin();
  Show("PanelLogin/ServerSelectKestrix", true);
  // This can run through several steps before it returns, since a step may start the next one from
  // Activate.
  SDKInitAndNext();
  TextureBgAnchorSetting();
  SetLoadingImage();
}

void EntryManager::OnFrame() {
  CallSteps(&EntryComponentBase::Update);
}

void EntryManager::SDKInitAndNext() {
  Show("PanelPermission", false);
  // A desktop edition without a logo goes straight to its own sign-in.
  if (isDesktop) {
    if (GameSetting::GetInstance().showLogo) return ChangeComponent(std::make_unique<EntryLogo>());
    return ChangeComponent(std::make_unique<EntryLoginWOS>());
  }
  // After a logout the player returns directly to the sign-in, without logo, terms or patching.
  if (NetworkManager::instance().IsLogout) {
    LogMgr::Log(LogEnum::Default, "SDKInitAndNext Logout");
    return ChangeComponent(std::make_unique<EntryLoginAOS>());
  }
  LogMgr::Log(LogEnum::Default, "SDKInitAndNext EntryLogo Initialize");
  ChangeComponent(std::make_unique<EntryLogo>());
}

void EntryManager::GoToLogin() {
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->Disconnect();
  // Set before the scene changes, because SDKInitAndNext of the new title reads it to choose the
  // first step.
  NetworkManager::instance().IsLogout = true;
  CommonMethod::LoadLevel(SceneName::LOGIN, true);
  HideChat(true);
  ClientNetwork::Instance().ResetReconnect();
}

void EntryManager::ChangeComponent(std::unique_ptr<EntryComponentBase> next) {
  CommonMethod::CreateEventOpenLog(
      fmt::format("ChangeComponent {} to {}", NameOf(entryComponent.get()), NameOf(next.get())));
  // The old step is still the current one while it cleans up.
  CallSteps(&EntryComponentBase::DeActivate);
  // The new step becomes current before its Activate runs, so a nested ChangeComponent from there
  // retires the right step. The first call stores a null in pastSteps, which is harmless because
  // the list is only kept, not called.
  pastSteps.push_back(std::exchange(entryComponent, std::move(next)));
  if (entryComponent) entryComponent->Activate(*this);
}

void EntryManager::CallSteps(void (EntryComponentBase::*event)()) {
  if (entryComponent) std::invoke(event, *entryComponent);
}

void EntryManager::onRequestPermissionsResult(const std::string& result) {
  if (entryComponent) entryComponent->onRequestPermissionsResult(result);
}

void EntryManager::TcpServerReady() {
  // Ignored unless a sign-in step is current.
  if (auto* login = CurrentStep<EntryLoginBase>()) login->TCP_SERVER_READY();
}

std::string EntryManager::GetLocalize(std::string_view id) {
  return GameOption::GetDownloadLocalize(id);
}
