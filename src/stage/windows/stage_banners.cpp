/*
 * Turns in-game events into the banners of a won, drawn or lost stage. The draw and fail banners
 * share ExitBanner: each chooses its music, then SetUp binds the exit button and the events.
 */
#include "stage/windows/stage_banners.h"

#include "core/sound/sound_manager.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InGameStageClear);
COMPONENT(UI_InGameStageDraw);
COMPONENT(UI_InGameStageFail);

using enum InGameEvent;

void UI_InGameStageClear::OnCreate() {
  Listen(OpenStageClearUI, [this](EventParam& event) {
    // A payload of another type leaves the label with its last headline, at first the one from
    // OnCreate.
    if (const auto headline = PayloadOf<std::string>(event)) SetLabel("LabelClear", *headline);
    Open();
  });
  HideOn(CloseStageClearUI);
  SetLabel("LabelClear", Text("IDS_Battle_Win"));
}

void UI_InGameStageClear::Open() {
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::MISSION_CLEAR, false);
  Show();
  CommonMethod::CallVibrate();
}

void ExitBanner::SetUp(InGameEvent open, InGameEvent close) {
  exitButton = Object().FindNamed(BT_EXIT);
  BindButton(BT_EXIT, ClickedButtonExit);
  Listen(open, [this](EventParam& event) {
    const auto reason = PayloadOf<std::string>(event);
    Explain(reason.value_or(""));
    // Without a reason, an event to an open banner renews only its texts. With one it opens again,
    // as the exit button must then appear.
    if (!reason || !Object().Active()) Open(reason || ValueIn<bool>(event));
  });
  HideOn(close);
  // The exit event takes the banner off the popup stack, but it stays visible until it is hidden
  // by the close event or GameInitialize.
  for (const InGameEvent end : {close, ClickedButtonExit}) Listen(end, [this](EventParam&) { Unstack(); });
}

void ExitBanner::Open(bool showExit) {
  SetShown(exitButton, showExit);
  if (SoundManager::instance && !music.empty()) SoundManager::instance->PlayConnection(music, false);
  Show();
  Stack(UI_POPUP_STATE::ADEVENTURE_FAIL, {*this, [] { PostInGameEvent(ClickedButtonExit); }});
}

void UI_InGameStageDraw::OnCreate() {
  music = SoundDefine::ConnectionName::MISSION_CLEAR;
  SetUp(OpenStageDrawUI, CloseStageDrawUI);
}

void UI_InGameStageFail::OnCreate() {
  music = SoundDefine::ConnectionName::MISSION_FAIL;
  SetUp(OpenStageFailUI, CloseStageFailUI);
  SetLabel("Frame/ExitButton/Label", Text("IDS_Result_Btn_Exit"));
}

// The reason is itself a text key, and the key of the note is the reason with _Desc added. An
// empty reason gives the common headline and clears the note.
void UI_InGameStageFail::Explain(std::string_view reason) {
  SetLabel("Frame/Headline", Text(reason.empty() ? "IDS_Result_Defeat" : reason));
  SetLabel("Frame/Note", reason.empty() ? "" : Text(std::string(reason) + "_Desc"));
}
