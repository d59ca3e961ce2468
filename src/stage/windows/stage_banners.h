#pragma once
#include "stage/windows/stage_window.h"

// Tells that the stage is won, until its result opens.
class UI_InGameStageClear : public StageWindow {
 public:
  static void Describe(Kind<UI_InGameStageClear>&) {}
  void OnCreate() override;

 private:
  void Open();
};

// Tells that the stage was not won. The back key does what its exit button does.
class ExitBanner : public StageWindow {
 public:
  static constexpr std::string_view BT_EXIT = "ExitButton";

 protected:
  // The first event says whether the exit button shows, or why there is no result: then it does.
  void SetUp(InGameEvent open, InGameEvent close);

  std::string_view music; // plays once as it opens; without any, that of the stage goes on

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
