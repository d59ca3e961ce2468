#include "entry/sign_in/ui_captcha.h"

#include "core/events/common_event.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/game_setting.h"
#include "engine/base/game_time.h"
#include "engine/base/pattern.h"
#include "engine/drawing/texture.h"
#include "engine/host/application.h"
#include "engine/host/web.h"
#include "engine/scene/scene.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/entry_manager.h"
#include "net/ask_once.h"
#include "net/client_network.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/reset_on_sign_in.h"
#include "protocol/account/sign_in.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"

COMPONENT(UI_Captcha);

using enum WorldMap_CM_Protocol;

namespace {

constexpr double secondsUntilExit = 3;

template <class T>
void TakeVariable(int id, T& value) {
  if (const auto variable = FindSystemVariable(id)) value = static_cast<T>(*variable);
}

const PacketFamily captchas(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Captcha_Key>({WorldMap_SM_Protocol::SM_CAPTCHA_KEY}, UI_Captcha::ReceiveKey);
  handlers.On<Receive_Captcha_UserInput>({WorldMap_SM_Protocol::SM_CAPTCHA_USERINPUT},
                                         UI_Captcha::ReceiveVerdict);
});

constexpr std::string_view captchaName = "Panel_Captcha";

const ResetOnSignIn nothingToType([] {
  if (UI_Common::instance) UI_Common::instance->CloseCaptchaOfPlay();
});

} // namespace

void UI_Captcha::ReceiveKey(const Receive_Captcha_Key& key) {
  if (!UI_Common::instance) return;
  if (!UI_Common::instance->IsOpenedCaptcha()) return UI_Common::instance->OpenCaptcha({}, key.captchaKey);
  EventManager::instance().PostEvent(eEventMainKey::EMK_CAPTCHA, CommonEvent::ReceiveCaptchaKey, key);
}

void UI_Captcha::ReceiveVerdict(const Receive_Captcha_UserInput& verdict) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_CAPTCHA, CommonEvent::ReceiveCaptchaUserInput,
                                     verdict);
}

void UI_Captcha::Describe(Kind<UI_Captcha>& kind) {
  kind.Widget("Frame/InputLabel", &UI_Captcha::input);
  kind.Widget("Frame/Label_Desc", &UI_Captcha::descriptionLabel);
  kind.Widget("Frame/Texure_Captcha", &UI_Captcha::captchaTexture);
  kind.Operation("OnClickConfirm", &UI_Captcha::OnClickConfirm);
  kind.Operation("OnClickReCaptcha", &UI_Captcha::OnClickReCaptcha);
  kind.Operation("OnClickClose", &UI_Captcha::OnClickClose);
  kind.Operation("OnInputChanged", &UI_Captcha::OnInputChanged);
  kind.Operation("ExitApp", &UI_Captcha::ExitApp);
}

void UI_Captcha::Open(std::function<void()> successEvent, const std::string& key) {
  onCaptchaSuccess = std::move(successEvent);
  if (ActiveScene() == SceneName::CHARACTER_SELECT) {
    captchaType = CaptchaType::CharacterSelect;
    TakeVariable(VariableId::captchaSecondsAtHeroes, maxInputTime);
  } else if (ActiveScene() == SceneName::LOGIN) {
    captchaType = CaptchaType::LoginGate;
    TakeVariable(VariableId::captchaSecondsAtSignIn, maxInputTime);
  }
  TakeVariable(VariableId::captchaAttempts, maxTryCount);
  const auto description = HasTimeLimit() ? "IDS_Capcha_Msg02" : "IDS_Capcha_Msg04";
  descriptionLabel->SetText(Text(description, std::to_string(maxTryCount)));

  const auto listen = [this](CommonEvent event, void (UI_Captcha::*handler)(const EventParam&)) {
    EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_CAPTCHA, event);
    EventManager::instance()
        .CreateEventObject(eEventMainKey::EMK_CAPTCHA, event, Object())
        .SetEventFunc(EventOwner<CommonEvent>(), 0, std::bind_front(handler, this));
  };
  listen(CommonEvent::ReceiveCaptchaKey, &UI_Captcha::EventReceiveCaptchaKey);
  listen(CommonEvent::ReceiveCaptchaUserInput, &UI_Captcha::EventReceiveCaptchaUserInput);
  APICaptchaImage(key);
  if (HasTimeLimit()) StartRoutine(CheckInputTime());
  LogMgr::Log(LogEnum::Captcha, "[Captcha] Open");
}

void UI_Captcha::Close(bool isDestroy) {
  LogMgr::Log(LogEnum::Captcha, "[Captcha] Close, isDestroy : {}", isDestroy);
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_CAPTCHA);
  Object().SetActive(false);
  if (isDestroy) Object().Destroy();
}

void UI_Captcha::APICaptchaImage(const std::string& key) {
  const GameSetting& setting = GameSetting::GetInstance();
  download.Stop(); // a late picture must not replace a newer one
  download = StartRoutine(UrlLoadImageTexture(
      fmt::format("{}/captcha-bin/v1/ncaptcha?key={}&X-NCP-APIGW-API-KEY-ID={}", setting.captchaUrl,
                  EscapeForUrl(key), EscapeForUrl(setting.captchaClientId))));
}

Routine UI_Captcha::UrlLoadImageTexture(std::string url) {
  const auto call = SendWeb({.url = std::move(url)});
  co_await Until([&call] { return call->Finished(); });
  if (!call->Answer().Ok()) co_return;
  const std::string& body = call->Answer().body;
  auto picture = DecodeBitmap(std::vector<std::uint8_t>(body.begin(), body.end()));
  if (picture) captchaTexture->texture = std::make_shared<Texture>(*std::move(picture));
}

Routine UI_Captcha::CheckInputTime() {
  lateAt = RealTime() + maxInputTime;
  co_await Until([this] { return IsLate(); });
  ResultCaptcha(false);
}

bool UI_Captcha::IsLate() const {
  return HasTimeLimit() && RealTime() >= lateAt;
}

void UI_Captcha::OnInputChanged() {
  static const Pattern unwanted("[^a-zA-Z0-9가-힣_]");
  input->SetText(unwanted.Replace(input->Text(), ""));
}

void UI_Captcha::OnClickConfirm() {
  if (input->Text().empty()) return ShowTooltipText("IDS_Capcha_Empty");
  Request_Captcha_UserInput request(CM_CAPTCHA_USERINPUT);
  request.userInput = input->Text();
  AskOnce(request, {*this, Nothing, Nothing});
  LogMgr::Log(LogEnum::Captcha,
              "[Captcha] OnClickConfirm, SendPacket : MMO.WorldMap_CM_Protocol.CM_CAPTCHA_USERINPUT");
}

// If the player closes the window during the sign-in, disconnects and shows the sign-in button again.
void UI_Captcha::OnClickClose() {
  Close(true);
  if (!IsAtGate() || !EntryManager::instance) return;
  ClientNetwork::Instance().WorldMap_Disconnect();
  if (auto* step = EntryManager::instance->CurrentStep<EntryLoginAOS>()) step->ShowGladvaleLoginButton();
}

void UI_Captcha::CaptchaRefresh() {
  SendRequest(Request_Captcha_Key(CM_CAPTCHA_KEY));
  input->SetText("");
  LogMgr::Log(LogEnum::Captcha,
              "[Captcha] CaptchaRefresh, SendPacket : MMO.WorldMap_CM_Protocol.CM_CAPTCHA_KEY");
}

void UI_Captcha::EventReceiveCaptchaKey(const EventParam& param) {
  if (param.param.FitFor<Receive_Captcha_Key>() != Value::Fit::Exact) return;
  const auto receive = param.param.As<Receive_Captcha_Key>();
  LogMgr::Log(LogEnum::Captcha, "[Captcha] EventReceiveCaptchaKey, receive : {}", NameOf(receive.protocol));
  APICaptchaImage(receive.captchaKey);
}

void UI_Captcha::EventReceiveCaptchaUserInput(const EventParam& param) {
  if (param.param.FitFor<Receive_Captcha_UserInput>() != Value::Fit::Exact) return;
  const auto receive = param.param.As<Receive_Captcha_UserInput>();
  LogMgr::Log(LogEnum::Captcha, "[Captcha] EventReceiveCaptchaUserInput, receive : {}",
              NameOf(receive.protocol));
  if (receive.result == 0) return ResultCaptcha(true);
  tryCount = receive.result;
  ResultCaptcha(false);
  CaptchaRefresh();
}

void UI_Captcha::ResultCaptcha(bool isSuccess) {
  if (isSuccess) {
    if (onCaptchaSuccess) onCaptchaSuccess();
    Close(true);
    if (captchaType == CaptchaType::LoginGate && EntryManager::instance)
      EntryManager::instance->TcpServerReady();
    return;
  }
  if (tryCount < maxTryCount && !IsLate()) return;
  const auto quit = [] { applicationQuits = true; };
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Capcha_Msg01"), .text = Text("IDS_Capcha_Msg03"), .outcome = quit});
  CallLater("ExitApp", secondsUntilExit);
  Close(false);
}

void UI_Captcha::ExitApp() {
  applicationQuits = true;
}

void UI_Common::OpenCaptcha(std::function<void()> successEvent, const std::string& key) {
  const auto captcha = Host<UI_Captcha>("Prefabs/OutGame/OutGameEtc/Panel_Captcha", captchaName);
  if (!captcha) return;
  captcha->Open(std::move(successEvent), key);
  LogMgr::Log(LogEnum::Captcha, "[Captcha] UI.Common OpenCaptcha (Instantiate Prefab), prefab : {}",
              captcha->Object().name);
}

bool UI_Common::IsOpenedCaptcha() const {
  return Object().Find(captchaName) != nullptr;
}

void UI_Common::CloseCaptchaOfPlay() {
  const Ref<SceneObject> captcha = Object().Find(captchaName);
  if (captcha && !captcha->Get<UI_Captcha>()->IsAtGate()) CloseCaptcha();
}

void UI_Common::CloseCaptcha() {
  if (const Ref<SceneObject> captcha = Object().Find(captchaName)) captcha->Get<UI_Captcha>()->Close(true);
}
