#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/scene/object.h"
#include "entry/steps/entry_component_base.h"
#include "net/session_records.h"
#include "ui/widgets/ngui_container.h"

struct Receive_Client_Version_Check;
struct Receive_Waitqueue_info;

// Owns the title scene and runs the start-up in it, one step at a time:
// logo, permission, terms, patching, sign-in.
class EntryManager : public Component {
 public:
  NAMED_MEMBER_ENUM(LoginType, std::int32_t, None, Develop, Google, Guest, IOS, QuickSDK, HuoUnionSDK,
                    VelquinSdk, TQSdk, BrintelSdk, GamePotSdk, HuaweiSdk, MaxLoginType)
  NAMED_MEMBER_ENUM(PushSetting, std::int32_t, Disagree, Agree, MaxPushSetting, Unseted = 255)

  // Null outside the title scene. Functions that are needed elsewhere are static.
  static inline Ref<EntryManager> instance;

  static void Describe(Kind<EntryManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // The steps of the start-up. ChangeComponent begins the next one.
  void ChangeComponent(std::unique_ptr<EntryComponentBase> next);
  // Returns null if the current step has another class.
  template <class Step>
  Step* CurrentStep() const {
    return dynamic_cast<Step*>(entryComponent.get());
  }
  void onRequestPermissionsResult(const std::string& result);
  void onChangeDeviceID() { CallSteps(&EntryComponentBase::onChangeDeviceID); }
  void onConfirmDownloading() { CallSteps(&EntryComponentBase::onConfirmDownloading); }
  void onConfirmReDownloading() { CallSteps(&EntryComponentBase::onConfirmReDownloading); }
  void DownloadAssetBundleCancel() { CallSteps(&EntryComponentBase::DownloadAssetBundleCancel); }
  void TcpServerReady();

  // The title's widgets. The path may begin anywhere below the title. Missing widgets are ignored.
  Ref<SceneObject> Find(std::string_view path) const;
  void Show(std::string_view path, bool shown);
  void SetText(std::string_view path, std::string_view text);
  void SetClick(std::string_view path, std::function<void()> handler);
  // Returns one of the texts that are available before the tables.
  static std::string GetLocalize(std::string_view id);

  // The title's backdrop and panels.
  void ShowLoginScreen();
  void ShowIntro();
  void HideIntro();
  void SetLoadingImage();
  void TextureBgAnchorSetting();
  void OpenPrologue();
  void ClosePrologue();
  void OnClickPrologueSkip() { ClosePrologue(); }
  void OnClickAgeButton() { ShowAgeGuide(true); }
  void OnClickAgePopupClose() { ShowAgeGuide(false); }
  void OpenWebView(const std::string& url, const std::string& title);
  void FaillToConnectToPatchServer();
  static void OnFaillToConnectToPatchServer();

  // The sign-in server. The functions are in the order of the sign-in.
  static void TCP_Net_Setting(); // connects
  static void SendClientVersionCheck(std::int32_t major, std::int32_t minor, std::int32_t build,
                                     std::int32_t revision);
  void OnCheckClientVersion(const Receive_Client_Version_Check& answer);
  void OnServerList();
  void WaitServerLogin(const Receive_Waitqueue_info& info);
  void LoginSuccess();

  static void GoToLogin(); // leaves the game and closes all connections

  static void SetLoginType(LoginType type) { loginType = type; }
  static LoginType GetLoginType() { return loginType; }
  static bool IsLoginType(LoginType type) { return loginType == type; }
  // Returns the number of the store from which the edition was installed, or 0 for any other store.
  static std::int32_t GetGamePotAppID();

  // The setting that says whether the player accepts push messages.
  static void SetPushSetting(PushSetting value);
  static void SetCurrentPushSetting() { SetPushSetting(pushSetting); }
  static void SetFirstPushSetting(PushSetting value);
  static void SendAccountPushInfo();
  static void SendAccountPushSetting(PushSetting value);

  NGUIContainer ui_container;
  std::optional<RES_AccountWorldListEntity> lastServerinfo; // the world in which the account has played last
  std::string TestUserId;
  // true for a desktop edition, which has no patching and doesn't sign in through the channel
  bool isDesktop = false;

 private:
  void CallSteps(void (EntryComponentBase::*event)());
  void ResetWidgets();
  void SetUpDevLogin();
  void SDKInitAndNext();
  void ShowAgeGuide(bool shown);

  static inline LoginType loginType = LoginType::None;
  static inline PushSetting pushSetting = PushSetting::Unseted;
  static inline std::string pushToken;

  std::unique_ptr<EntryComponentBase> entryComponent; // the current step
  // Old steps are only destroyed with the scene, because a step starts the next one from its own code.
  std::vector<std::unique_ptr<EntryComponentBase>> pastSteps;

  Ref<SceneObject> Prologue, introBackground, stone, mainPlane01, mainPlane02, postProcess, loginBG;
  std::vector<Ref<SceneObject>> introModels, introCharacters;
};
