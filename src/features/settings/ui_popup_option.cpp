/*
 * Fills the controls of the settings window from GameOption and writes the player's changes back
 * to it. Rows of toggles stand for a value by their position, while sliders give a fraction that
 * their handlers scale to the stored unit. The handlers added by Bind and BindSlider do nothing
 * while dirtyFlag is false, so that filling the controls isn't taken for a choice. Initialize
 * therefore binds first, fills the tabs next and sets the flag by a delayed call. A new camera
 * distance is stored at once, but reaches the camera only when the window is disabled.
 */
#include "features/settings/ui_popup_option.h"

#include "combat/cameras/hero_camera.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_manager.h"
#include "core/events/event_params.h"
#include "core/helpers/scene_name.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/toggle.h"
#include "entry/steps/entry_manager.h"
#include "features/friends/ui_friend.h"
#include "features/settings/option_rows.h"
#include "features/settings/ui_popup_game_out.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/changes.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/questions.h"

COMPONENT(UI_PopupOption);

using Self = UI_PopupOption;

namespace {

const PageRow optionsPage(Page::Options, {});

// Time between filling the tabs and accepting changes, so that toggles which report their state a
// little late are still ignored.
constexpr double armingSeconds = 0.2;
constexpr std::string_view nightPushToggles[] = {"NightPushOffToggle", "NightPushOnToggle"};
constexpr std::string_view graphicsToggles[] = {"GraphicsLowToggle", "GraphicsMiddleToggle",
                                                "GraphicsHighToggle"};
constexpr std::string_view hdrToggles[] = {"HDROffToggle", "HDROnToggle"};
constexpr std::string_view battleTypeToggles[] = {"BattleTypeAToggle", "BattleTypeBToggle"};
// Kept apart from BattleRows: BindTabs gives its action directly, and FillBattleTab reads its
// state from autoTalisman.
const OptionRow talismanRow{
    {"AutoTalismanOffToggle", "AutoTalismanOnToggle"}, {}, {}, OptionRow::Acts::OnClick};

GameOption& Options() {
  return *GameOption::instance;
}

// A slider turns a volume of 10 into 9.9999.
constexpr float slack = 0.001f;

// Adds the slack before the cast cuts off the fraction, so 9.9999 gives 10 while 9.5 still gives
// 9. Meant for numbers from zero up, since the cast cuts towards zero.
int RoundedDown(float number) {
  return static_cast<int>(number + slack);
}

// Takes the slack off first, so 30.0001 gives 30 and not 31, while 29.3 gives 30.
int RoundedUp(float number) {
  return static_cast<int>(std::ceil(number - slack));
}

} // namespace

void UI_PopupOption::Describe(Kind<UI_PopupOption>& kind) {
  kind.Widget("PanelGame/BGM/BgmLabel", &Self::bgmLabel);
  kind.Widget("PanelGame/AudioFx/AudioFxLabel", &Self::audioFxLabel);
  kind.Widget("PanelGame/CamDistance/CamDistanceLabel", &Self::camDistanceLabel);
  kind.Widget("PanelBattle/Battle/BattleLabel", &Self::battleLabel);
  kind.Widget("PanelBattle/AutoBattle/AutoBattleLabel", &Self::autoBattleLabel);
  kind.Widget("popup_gameout", &Self::gameOutPopup);
  kind.Operation("CreateEventClickedCloseButton", &Self::EventClose);
  kind.Operation("SetDirtyFlag", &Self::SetDirtyFlag);
  kind.Operation("First_BattleSettiong", &Self::First_BattleSettiong);
  kind.Operation("OnTutorial", &Self::OnTutorial);
  DescribeAccount(kind);
}

void UI_PopupOption::Open() {
  backEntry.Open(UI_STATE::OPTION, {this, &Self::CloseEvent});
  OpenAs(Page::Options, Object());
}

// Until FirstSetting has run, the slider is left alone, because uiContainer is only assigned in
// Initialize. Clearing hasBattleTabReported makes First_BattleSettiong skip one report again after
// each enabling.
void UI_PopupOption::OnEnable() {
  if (isFirstTabFilled) ShowCameraDistance();
  hasBattleTabReported = false;
}

void UI_PopupOption::OnStart() {
  Initialize();
  RegisterEventObject();
}

void UI_PopupOption::OnDisable() {
  dirtyFlag = true;
  const auto camera = HeroCamera::Current();
  // The exchange stands first in the condition, so the flag is cleared even if there is no camera
  // to take the new view.
  if (std::exchange(hasNewCameraDistance, false) && camera && GameOption::instance)
    camera->SetCameraView(Options().GetCameraFOV());
}

void UI_PopupOption::Initialize() {
  // Has to come before BindTabs and the filling of the tabs, which look up their controls in it.
  uiContainer = NGUIContainer(Object());
  BindTabs();
  InitializeAccount();
  if (IsKwEdition()) {
    UI_Friend::ReferrSetting(1);
    // AutoType has no effect in this edition, because AUTO only uses the skills that the player has marked.
    for (const auto row : {"AutoType", "BattleCatch", "BattleType"}) Part(row)->SetActive(false);
    // The player can't reach these two settings while their rows are hidden, so they get fixed
    // values, and get them before the tabs are filled from the options.
    Options().SetBattleType(1);
    Options().SetBattleCatch(false);
  }
  // Fill the tabs last, since a toggle stores its state again when its tab is first shown.
  FirstSetting();
  First_BattleSettiong();
  CallLater("SetDirtyFlag", armingSeconds);
  if (EntryManager::instance) EntryManager::SetCurrentPushSetting();
}

void UI_PopupOption::RegisterEventObject() {
  OnCommonEvent(*this, CommonEvent::CloseOption, [this](EventParam&) { EventClose(); });
  OnCommonEvent(*this, CommonEvent::UpdateAccountOption, [this](EventParam&) { EventUpdateAccountOption(); });
  if (!IsKwEdition()) return;
  OnCommonEvent(*this, CommonEvent::AddEMailSuccess, [this](EventParam&) { AddEMailSuccess(); });
  OnChange(*this, Change::Friends, [this] { ShowReferrer(); });
  OnCommonEvent(*this, CommonEvent::AddReferrerSuccess, [this](EventParam& payload) {
    // The cast gives null for a payload of another type, which is then ignored.
    if (const auto* referrer = dynamic_cast<EventParamReferrer*>(&payload))
      AddReferrerSuccess(referrer->userName);
  });
}

void UI_PopupOption::ReleaseEventObject() {
  for (const CommonEvent event : {CommonEvent::CloseOption, CommonEvent::UpdateAccountOption,
                                  CommonEvent::AddReferrerSuccess, CommonEvent::AddEMailSuccess})
    ForgetCommonEvent(*this, event);
}

void UI_PopupOption::BindTabs() {
  for (const std::string tab : {"Game", "Battle", "Info", "Account"}) {
    // Looks up the panel once and keeps it in the handler. The panel follows its toggle both ways,
    // so it is hidden again when the toggle goes off.
    const auto showPanel = [panel = Part("Panel" + tab)](bool on) { panel->SetActive(on); };
    uiContainer.GetNGUI<Toggle>("Toggle" + tab)->change.Add(*this, showPanel);
  }
  for (const auto rows : {GameRows(), BattleRows()}) {
    for (const OptionRow& row : rows)
      Bind(row, [choose = row.choose](int value) { choose(Options(), value); });
  }
  for (const auto level : graphicsToggles)
    uiContainer.GetNGUI<Toggle>(level)->change.Add(*this, [this](bool on) {
      // This handler doesn't look at dirtyFlag, so it can also run while the tabs are being
      // filled. ShowHDR allows for that.
      if (on) ShowHDR();
    });
  Bind(talismanRow, [](int on) { Options().AutoTalismanSetting(on); });
  BindSlider("BgmSlider", &Self::OnChangeBgm);
  BindSlider("AudioFxSlider", &Self::OnChangeAudioFx);
  BindSlider("CamDistanceSlider", &Self::OnChangeCamDistance);
  BindSlider("BattleSlider", &Self::OnChangeBattleSlider);
  BindSlider("AutoBattleSlider", &Self::OnChangeAutoBattleSlider);
}

// The position of a toggle in its row is the value it stands for, so the second toggle of a pair
// calls choose(1). A toggle that has just gone off is normally ignored, or else the value that the
// player leaves could be stored over the new one. Rows with OnEveryChange skip that test, but
// still wait for dirtyFlag.
void UI_PopupOption::Bind(const OptionRow& row, std::function<void(int)> choose) {
  for (int value = 0; value < std::ssize(row.toggles); ++value) {
    const auto toggle = uiContainer.GetNGUI<Toggle>(row.toggles[value]);
    // Copies the toggle, the value and choose, because the handler outlives both this loop and the
    // row.
    const auto act = [=, this, acts = row.acts] {
      if (dirtyFlag && (toggle->On() || acts == OptionRow::Acts::OnEveryChange)) choose(value);
    };
    if (row.acts == OptionRow::Acts::OnClick) {
      toggle->Object().Get<Button>()->click.Add(*this, act);
    } else {
      toggle->change.Add(*this, [act](bool) { act(); });
    }
  }
}

void UI_PopupOption::BindSlider(std::string_view name, void (UI_PopupOption::*handler)(float)) {
  uiContainer.GetNGUI<Slider>(name)->change.Add(*this, [this, handler](float value) {
    if (dirtyFlag) (this->*handler)(value);
  });
}

// Sets each toggle of the row, not just the chosen one. A bool works as the choice too: true
// becomes 1 and selects the second toggle. A number outside the row turns all of them off.
void UI_PopupOption::Mark(std::span<const std::string_view> toggles, int chosen) {
  for (int value = 0; value < std::ssize(toggles); ++value)
    uiContainer.GetNGUI<Toggle>(toggles[value])->Set(value == chosen);
}

// Shows whether HDR is on, since the choice of a graphics level can switch it. Doesn't store that as the
// player's own choice.
void UI_PopupOption::ShowHDR() {
  // Puts back the earlier state instead of plain true, because the flag must stay false if the
  // window is still being filled.
  const bool wasArmed = std::exchange(dirtyFlag, false);
  Mark(hdrToggles, Options().isHDR);
  dirtyFlag = wasArmed;
}

void UI_PopupOption::FirstSetting() {
  const GameOption& options = Options();
  for (const OptionRow& row : GameRows()) Mark(row.toggles, row.shown(options));
  Mark(nightPushToggles, GameOption::GetNightPush());
  for (const auto name : nightPushToggles) {
    const auto toggle = uiContainer.GetNGUI<Toggle>(name);
    toggle->SetEnabled(false);
    toggle->mark->SetActive(false);
  }
  uiContainer.GetNGUI<Slider>("BgmSlider")->SetValue(options.GetBGMVolume());
  uiContainer.GetNGUI<Slider>("AudioFxSlider")->SetValue(options.GetSFXVolume());
  // The slider handlers, which otherwise write these labels, are still ignored at this point.
  ShowVolumes();
  ShowCameraDistance();
  isFirstTabFilled = true;
}

// The first call comes from Initialize and fills the tab. The next call after each enabling is
// only noted as the tab's own report. Calls after that go through to the last step, which moves
// the player from battle type 0 to the second toggle while a lesson is running.
void UI_PopupOption::First_BattleSettiong() {
  if (!std::exchange(isBattleTabFilled, true)) return FillBattleTab();
  if (!std::exchange(hasBattleTabReported, true)) return;
  if (IsLessonRunning() && Options().BattleType == 0) {
    OnBattleTypeB();
    Mark(battleTypeToggles, 1);
  }
}

void UI_PopupOption::FillBattleTab() {
  const GameOption& options = Options();
  for (const OptionRow& row : BattleRows()) Mark(row.toggles, row.shown(options));
  Mark(talismanRow.toggles, options.autoTalisman);
  // Both sliders run from 0 to 1, so the stored numbers are scaled down: a potion threshold of 30
  // gives 0.3, and a range of 7 gives 0.7. The change handlers multiply by the same 100 and 10.
  uiContainer.GetNGUI<Slider>("BattleSlider")->SetValue(options.autoPotionUse * 0.01f);
  uiContainer.GetNGUI<Slider>("AutoBattleSlider")->SetValue(options.autobattle_range * 0.1f);
  ShowPotionThreshold();
  ShowHuntingRange();
}

void UI_PopupOption::OnBattleTypeB() {
  uiContainer.GetNGUI<Button>(battleTypeToggles[1])->click.Run();
}

// Works back from the stored field of view to a distance. That result can lie outside 0 to 100, so
// it is clamped for the label, which camDislablePivot rounds to the nearest whole number: 49.6 is
// shown as 50.
void UI_PopupOption::ShowCameraDistance() {
  const float distance = Options().GetChangeCameraDis(Options().GetCameraFOV());
  uiContainer.GetNGUI<Slider>("CamDistanceSlider")->SetValue(distance * 0.01f);
  camDistanceLabel->SetText(std::to_string(camDislablePivot(std::clamp(distance, 0.0f, 100.0f))));
}

void UI_PopupOption::ShowVolumes() {
  bgmLabel->SetText(std::to_string(RoundedDown(Options().bgmVolume)));
  audioFxLabel->SetText(std::to_string(RoundedDown(Options().sfxVolume)));
}

void UI_PopupOption::ShowPotionThreshold() {
  battleLabel->SetText(Text("IDS_Option_Game_AutoUseCondition", std::to_string(Options().autoPotionUse)));
}

void UI_PopupOption::ShowHuntingRange() {
  autoBattleLabel->SetText(std::to_string(Options().autobattle_range));
}

void UI_PopupOption::OnChangeBgm(float value) {
  Options().SetVolume(RoundedDown(value * 100), -1);
  ShowVolumes();
}

void UI_PopupOption::OnChangeAudioFx(float value) {
  // Many slider positions round to the same volume, such as 0.501 and 0.509, which both give 50.
  // Comparing the stored volume keeps the sound from playing again when nothing has changed.
  const float before = Options().sfxVolume;
  Options().SetVolume(-1, RoundedDown(value * 100));
  ShowVolumes();
  if (Options().sfxVolume != before) SoundManager::Play(SoundDefine::FX::BTN_1); // lets the player hear it
}

void UI_PopupOption::OnChangeCamDistance(float value) {
  camDistanceLabel->SetText(std::to_string(camDislablePivot(value * 100)));
  Options().SetCameraFOV(Options().GetChangeCameraFOV(value * 100));
  // Tells OnDisable that the camera still has to take over the new field of view.
  hasNewCameraDistance = true;
}

// Rounds up, so a slider just above zero already gives 1: 0.004 becomes 0.4 and then 1. Only the
// very start of the slider gives 0.
void UI_PopupOption::OnChangeBattleSlider(float value) {
  Options().SetUse_HP(RoundedUp(value * 100));
  ShowPotionThreshold();
}

void UI_PopupOption::OnChangeAutoBattleSlider(float value) {
  Options().SetAutoBattleRange(RoundedUp(value * 10));
  ShowHuntingRange();
}

// Ignored until the window accepts changes. Outside the lobby the player only gets a notice, and
// in the lobby nothing happens if there is no shortcut bar.
void UI_PopupOption::OnTutorial() {
  if (!dirtyFlag) return;
  if (ActiveScene() != SceneName::WORLDMAP_LOBBY) {
    CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                    .text = Text("IDS_Option_tutorial_mehwha"),
                                                    .hasCloseButton = false});
  } else if (UI_Shortcut_MMO::instance) {
    UI_Shortcut_MMO::instance->OnClickTutorialMap();
  }
}

void UI_PopupOption::EventClose() {
  backEntry.Close();
}

// Open hands this to the back entry as its closing action, which is why EventClose only closes the
// entry.
void UI_PopupOption::CloseEvent() {
  Object().SetActive(false);
  if (UI_Common::instance) UI_Common::instance->CloseOptionUI();
}
