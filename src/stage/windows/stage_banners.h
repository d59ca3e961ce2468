#pragma once
#include "stage/windows/stage_window.h"

// Says that the stage is won, until its result opens.
class UI_InGameStageClear : public StageWindow {
 public:
  static void Describe(Kind<UI_InGameStageClear>&) {}
  void OnCreate() override;

 private:
  void Open();
};

// Says that the stage isn't won. The back key does the same as the banner's exit button.
class ExitBanner : public StageWindow {
 public:
  static constexpr std::string_view BT_EXIT = "ExitButton";

 protected:
  // The value of the event `open` says whether to show the exit button. It may also be the reason why there
  // is no result. Then the button is always shown.
  void SetUp(InGameEvent open, InGameEvent close);

  std::string_view music; // plays once when the banner opens; if empty, the stage's music continues

 private:
  virtual void Explain(std::string_view /*reason*/) {}
  void Open(bool showExit);

  Ref<SceneObject> exitButton;
};

class UI_InGameStageDraw : public ExitBanner {
 public:
  static void Describe(Kind<UI_InGameStageDraw>&) {}
  void OnCreate() override;
};

class UI_InGameStageFail : public ExitBanner {
 public:
  static void Describe(Kind<UI_InGameStageFail>&) {}
  void OnCreate() override;

 private:
  void Explain(std::string_view reason) override;
};
