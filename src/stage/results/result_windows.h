#pragma once
#include "stage/results/result_window.h"

// A result with the stage's name. The player may also repeat the stage or go on to the next one.
class ReplayResultWindow : public ResultWindow {
 public:
  static constexpr std::string_view BT_EXIT = "btn_01", BT_LOBBY = "btn_02", BT_REPEAT = "btn_03",
                                    BT_NEXT = "btn_04";
  static constexpr std::string_view LB_STAGE_NAME = "spt_Info_Result_Back/Title_Group/label_stage_name";

 protected:
  void SetUp() override;
  void EventInActivate() override;

 private:
  void EventSetStageName(const EventParam& event) const;
};

// Story, sealed memories and tutorial.
class UI_InGameResultTypeA : public ReplayResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultTypeA>&) {}

 private:
  void EventActivate(const EventParam& event) override;
};

// Tower and weekly trials.
class UI_InGameResultTypeB : public ReplayResultWindow {
 public:
  static constexpr std::string_view LB_TITLE = "Title_Group/label_title",
                                    LB_REPEAT = "btn_03/spt_ButtonBackground/Text",
                                    LB_NEXT = "btn_04/spt_ButtonBackground/Text";

  static void Describe(Kind<UI_InGameResultTypeB>&) {}

 private:
  void SetUp() override;
  void EventActivate(const EventParam& event) override;
  void EventSetResultUI(const EventParam& event) const;
};

// A result with only one exit, which the back key also uses.
class DuelResultWindow : public ResultWindow {
 protected:
  void EventActivate(const EventParam& event) override;
};

// The arena, whatever the outcome.
class UI_InGameResultPVE : public DuelResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultPVE>&) {}

 private:
  void SetUp() override { BindButton("btn_EndStage", InGameEvent::ClickedButtonExit); }
};

class UI_InGameResultGuildWar : public DuelResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultGuildWar>&) {}

 private:
  void SetUp() override { BindButton("btn_exit", InGameEvent::ClickedButtonExit); }
};

// No mode creates the following windows. They lead out of the stage or to the town.
class LeavingResultWindow : public ResultWindow {
 protected:
  void BindWaysOut(std::string_view exitButton);
};

class UI_InGameResultAdventure : public LeavingResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultAdventure>&) {}

 private:
  void SetUp() override { BindWaysOut("btn_Exit_stageSelect"); }
  void EventActivate(const EventParam& event) override;
  // Plays the result once the panels have arrived.
  Routine PlayOnceSlidIn(EventParam event);
};

class UI_InGameResultSealedMemory : public LeavingResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultSealedMemory>&) {}

 private:
  void SetUp() override { BindWaysOut("btn_Exit_stageSelect"); }
};

class UI_InGameResultOrdeal : public LeavingResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultOrdeal>&) {}

 private:
  void SetUp() override { BindWaysOut("btn_Confirm"); }
};

class UI_InGameResultWayOfAsceticism : public LeavingResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultWayOfAsceticism>&) {}

 private:
  void SetUp() override { BindWaysOut("btn_NextStage"); }
};

// The result of an attack in the guild war, in the format of the web server. It updates its sequence itself.
class UI_InGameResultInfo : public ResultWindow {
 public:
  static void Describe(Kind<UI_InGameResultInfo>&) {}
  void OnFrame() override;

 private:
  void SetUp() override { BindButton("btn_exit", InGameEvent::ClickedButtonExit); }
  void EventActivate(const EventParam& event) override;
};
