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

// Has the player type the letters of a picture. The game server judges the answer; who fails too often, or
// takes too long, must leave.
class UI_Captcha : public Component {
 public:
  enum class CaptchaType : std::int32_t { LoginGate, CharacterSelect, InGame };

  static void Describe(Kind<UI_Captcha>& kind);
  // For the scenes' handlers of messages. A key opens the window, or gives the open one a new picture.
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

  Ref<InputField> input; // its label mirrors it
  Ref<Label> descriptionLabel;
  Ref<Picture> captchaTexture;
  std::function<void()> onCaptchaSuccess;
  int maxTryCount = 3, tryCount = 0;
  float maxInputTime = 180; // seconds
  double lateAt = 0; // by RealTime()
  CaptchaType captchaType = CaptchaType::InGame;
  RoutineHandle download;
};
