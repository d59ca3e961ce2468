#pragma once
#include <functional>
#include <memory>
#include <string>

#include "core/events/event_manager.h"

class InputField;
class Label;
class Picture;
struct Receive_Captcha_Key;
struct Receive_Captcha_UserInput;

// Asks the player to type the letters of a picture. The game server checks the answer. The client quits if
// the player fails too often or takes too long.
class UI_Captcha : public Component {
 public:
  enum class CaptchaType : std::int32_t { LoginGate, CharacterSelect, InGame };

  static void Describe(Kind<UI_Captcha>& kind);
  // Handlers of the server's messages. A key opens the window, or loads a new picture if the window is open.
  static void ReceiveKey(const Receive_Captcha_Key& key);
  static void ReceiveVerdict(const Receive_Captcha_UserInput& verdict);

  void Open(std::function<void()> successEvent, const std::string& key);
  void Close(bool isDestroy);
  void CaptchaRefresh();
  void ResultCaptcha(bool isSuccess);
  void APICaptchaImage(const std::string& key);
  void ExitApp();

  void OnClickConfirm();
  void OnClickReCaptcha() { CaptchaRefresh(); }
  void OnClickClose();
  bool IsAtGate() const { return captchaType == CaptchaType::LoginGate; }
  void OnInputChanged();

 private:
  void EventReceiveCaptchaKey(const EventParam& param);
  void EventReceiveCaptchaUserInput(const EventParam& param);
  Routine UrlLoadImageTexture(std::string url);
  Routine CheckInputTime();
  bool IsLate() const;
  bool HasTimeLimit() const { return captchaType != CaptchaType::InGame; }

  Ref<InputField> input;
  Ref<Label> descriptionLabel;
  Ref<Picture> captchaTexture;
  std::function<void()> onCaptchaSuccess;
  int maxTryCount = 3, tryCount = 0;
  float maxInputTime = 180; // seconds
  double lateAt = 0; // RealTime() at which the player's time is up
  CaptchaType captchaType = CaptchaType::InGame;
  RoutineHandle download;
};
