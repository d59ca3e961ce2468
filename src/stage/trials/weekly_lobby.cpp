/*
 * Draws the lobby of the weekly trials and asks the server to start the selected stage. The
 * selection lives in the static WayOfAsceticismData and not in the widgets: a click changes it
 * there, and RedrawAll then lets the widgets below the manager read it again. The start button of
 * the info panel leads to StageStart, which checks the day first, then the payment, and sends the
 * request last. RedrawAll and StageStart are static and also work without a lobby, as when one
 * stage leads directly to the next.
 */
#include "stage/trials/weekly_lobby.h"

#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/main.h"
#include "stage/run/start_request.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_WayOfAsceticismManager);
COMPONENT(UI_WayOfAsceticismSwapStageTypeButton);
COMPONENT(UI_WayOfAsceticismSelectThemeDifficultyButton);
COMPONENT(UI_WayOfAsceticismStage);
COMPONENT(UI_WayOfAsceticismBG);
COMPONENT(UI_WayOfAsceticismPanelStageInfo);

using Trials = WayOfAsceticismData;
namespace CM = CommonMethod;
using enum E_WayOfAsceticismType;

namespace {

constexpr int weeklyTutorial = 201;

// Also shows a tooltip if the kind is closed, so it belongs in answers to a click. Code that only
// draws asks GetEnableType instead.
bool IsOpenToday(E_WayOfAsceticismType type) {
  const bool isOpen = Trials::GetEnableType(type);
  if (!isOpen) ShowTooltipText(type == Defence ? "IDS_Dungeon_DayDefence" : "IDS_Dungeon_DayAttack");
  return isOpen;
}

// Selects the stage again after an update: new entries come with the player's progress, which selects the
// next stage.
std::function<void()> RedrawAt(std::int32_t stage) {
  // Keeps the id by value, because the selection may be a different one by the time this runs.
  // SelectStage has to come before RedrawAll, which draws whatever is selected then.
  return [stage] {
    Trials::SelectStage(stage);
    UI_WayOfAsceticismManager::RedrawAll();
  };
}

} // namespace

void UI_WayOfAsceticismManager::OnStart() {
  Open("IDS_DayDungeon_Title", weeklyTutorial);
  RedrawAll();
  PlayMusic();
  // The outer function reads the selected stage when it is called, not here, so the stage that
  // gets restored is the one the player has selected by then.
  StartRoutine(FollowDays([] { return RedrawAt(Trials::GetSelectedStageReferenceId()); }));
}

// Corrects the selection before it looks for a lobby, so that callers without one also go on with
// an open kind.
void UI_WayOfAsceticismManager::RedrawAll() {
  Trials::SetSelectedType(); // the selected kind may be closed on a new day
  if (!instance) return; // null if a stage leads directly to the next one
  for (const auto& widget : instance->Object().GetAllBelow<WeeklyTrialWidget>(true)) widget->Redraw();
}

bool UI_WayOfAsceticismManager::IsOpen(std::int32_t referenceId) {
  const auto* stage = TableManager::instance->tableDataStageResultDayDungeon.GetData(referenceId);
  // An id without a row in the table counts as closed, and no tooltip appears for it.
  return stage && IsOpenToday(E_WayOfAsceticismType{stage->DayChallengeType});
}

bool UI_WayOfAsceticismManager::StageStart(std::int32_t referenceId) {
  if (!IsOpen(referenceId)) {
    // The lobby may still show a kind that has closed since it was drawn. This moves it to an open
    // one.
    RedrawAll();
    return false;
  }
  // While an earlier start is awaited, the payment stays empty. A second press then ends below,
  // before anything is settled or requested twice.
  const auto payment = StartIsAwaited() ? std::nullopt : Trials::Payment();
  if (!payment || !payment->Settle(RedrawAt(referenceId))) return false;
  // Set only once the entry is settled, so a refused start leaves the stage info as it was.
  Main::SetStageInfo(referenceId);
  Request_Game_Start_Week request(WorldMap_CM_Protocol::CM_GAME_START_WEEK);
  request.info.nStageID = static_cast<std::uint32_t>(referenceId);
  RequestStart(std::move(request));
  return true;
}

void UI_WayOfAsceticismSwapStageTypeButton::Describe(Kind<UI_WayOfAsceticismSwapStageTypeButton>& kind) {
  kind.Member("type", &UI_WayOfAsceticismSwapStageTypeButton::type);
  kind.Operation("CreateEventClicked", &UI_WayOfAsceticismSwapStageTypeButton::CreateEventClicked);
}

void UI_WayOfAsceticismSwapStageTypeButton::Redraw() {
  const bool selected = type == Trials::GetSelectedType();
  SetShown(Object().Find("SpriteSelectIcon"), selected);
  SetShown(Object().Find("SpriteNoSelectIcon"), !selected);
  SetShown(Object().Find("SpriteDisable"), !Trials::GetEnableType(type));
}

void UI_WayOfAsceticismSwapStageTypeButton::CreateEventClicked() const {
  // A closed kind keeps the old selection and only shows the tooltip. The redraw follows in both
  // cases, as the day may have changed.
  if (IsOpenToday(type)) Trials::SetSelectedType(type);
  UI_WayOfAsceticismManager::RedrawAll();
}

void UI_WayOfAsceticismSelectThemeDifficultyButton::Describe(
    Kind<UI_WayOfAsceticismSelectThemeDifficultyButton>& kind) {
  using Self = UI_WayOfAsceticismSelectThemeDifficultyButton;
  kind.Member("button_type", &Self::button_type);
  kind.Operation("CreateEventClicked", &Self::CreateEventClicked);
}

void UI_WayOfAsceticismSelectThemeDifficultyButton::Redraw() {
  // The last difficulty in the arrow's direction. With 3 open and 3 selected, Next has reached its
  // end and Prev has not; with only 1 open, both have.
  const int end = button_type == ThemeDifficultyButtonType::Next ? Trials::GetDifficulty() : 1;
  ShowArrow(Object(), Trials::GetSelectedDifficulty() != end);
}

void UI_WayOfAsceticismSelectThemeDifficultyButton::CreateEventClicked() const {
  Trials::SetStageDifficulty(button_type);
  UI_WayOfAsceticismManager::RedrawAll();
}

void UI_WayOfAsceticismStage::Describe(Kind<UI_WayOfAsceticismStage>& kind) {
  using Self = UI_WayOfAsceticismStage;
  kind.Member("stage_id", &Self::stage_id);
  kind.Member("effect1", &Self::effect1);
  kind.Member("effect2", &Self::effect2);
  kind.Member("effect3", &Self::effect3);
  kind.Operation("CreateEventClicked", &Self::CreateEventClicked);
}

void UI_WayOfAsceticismStage::Redraw() {
  if (!effect1 || !effect2) return;
  const int last = Trials::GetLastStageID();
  // If the last stage has number 3, then 1 and 2 are cleared, 3 comes next and 4 is locked. Below
  // the highest open difficulty every stage counts as cleared, and so it does if the last number
  // is 0.
  const bool cleared =
      stage_id < last || last == 0 || Trials::GetSelectedDifficulty() < Trials::GetDifficulty();
  // The test of cleared matters in a lower difficulty, where the stage with the same number as the
  // last one would otherwise carry both marks.
  const bool comesNext = !cleared && stage_id == last;
  SetShown(effect1, comesNext);
  SetShown(effect2, cleared);
  SetShown(effect3, stage_id == Trials::GetSelectedStageID());
  AllowTouch(*Object().Get<Button>(), cleared || comesNext, "IDS_Stage_Locked");
}

void UI_WayOfAsceticismStage::CreateEventClicked() const {
  // Passes only the number within the difficulty. The data class adds the selected kind and
  // difficulty.
  Trials::SetSelectedStageReferenceID(stage_id);
  UI_WayOfAsceticismManager::RedrawAll();
}

void UI_WayOfAsceticismBG::Redraw() {
  // The first redraw takes 0.01 seconds, so the lobby opens with the right picture almost at once.
  // Later ones fade for half a second.
  const float seconds = std::exchange(init, true) ? 0.5f : 0.01f;
  for (const auto& [type, picture] :
       {std::pair{Defence, "TextureDefenceBG"}, {Annihilation, "TextureAnnihilationBG"}}) {
    const auto alphaTween = FindWidget<AlphaTween>(Object(), picture);
    alphaTween->duration = seconds;
    // Play gets true for the picture that isn't selected, so the forward direction of both tweens
    // has to be the fade out.
    alphaTween->Play(type != Trials::GetSelectedType());
  }
}

void UI_WayOfAsceticismPanelStageInfo::Describe(Kind<UI_WayOfAsceticismPanelStageInfo>& kind) {
  using Self = UI_WayOfAsceticismPanelStageInfo;
  kind.Widget("SpriteDifficulty/Label", &Self::difficultyLabel);
  kind.Widget("LabelTitle", &Self::title);
  kind.Widget("LabelTitle/SpriteBG", &Self::titleBackground);
  kind.Widget("SpriteStageTypeDesc/Label", &Self::typeDescription);
  kind.Widget("SpriteStageInfo/LabelDesc", &Self::stageDescription);
  kind.Widget("SpriteRewardItem", &Self::rewardBackground);
  kind.Widget("SpriteRewardItem/SpriteIcon", &Self::rewardIcon);
  kind.Widget("SpriteFloorLevel", &Self::grade);
  kind.Widget("StartButton", &Self::startButton);
  kind.Member("sprite_name_title_bg_defence", &Self::sprite_name_title_bg_defence);
  kind.Member("sprite_name_title_bg_annihilation", &Self::sprite_name_title_bg_annihilation);
  kind.Member("color_title_defence01", &Self::color_title_defence01);
  kind.Member("color_title_defence02", &Self::color_title_defence02);
  kind.Member("color_title_annihilation01", &Self::color_title_annihilation01);
  kind.Member("color_title_annihilation02", &Self::color_title_annihilation02);
  kind.Operation("CreateEventClickedStageStart", &Self::CreateEventClickedStageStart);
}

// Fades out, draws, and fades in again.
void UI_WayOfAsceticismPanelStageInfo::Redraw() {
  const auto tweenAlpha = Object().Get<AlphaTween>();
  // On the first call there is no old content to fade out, and without a tween nothing can fade.
  if (!tweenAlpha || !init) return Draw();
  // Redraws can follow each other faster than the fade. Without this, each would leave one more
  // Draw waiting for the same end. The one that remains reads the selection only then, and so
  // shows the latest.
  tweenAlpha->finished.Clear();
  tweenAlpha->finished.Add(*this, [this] { Draw(); });
  tweenAlpha->Restart();
}

void UI_WayOfAsceticismPanelStageInfo::Draw() {
  DrawTexts();
  // Without rules the button keeps its content, and without a row the reward keeps its pictures.
  if (const auto payment = Trials::Payment()) ShowEntry(*startButton, *payment);
  if (const auto* stage = Trials::GetSelectedTableData()) {
    CM::SetSprite(rewardIcon, stage->reward_icon);
    CM::SetSprite(rewardBackground, stage->reward_bg);
  }
  grade->Show(Trials::GetSelectedStageReferenceId());
  if (const auto alphaTween = Object().Get<AlphaTween>()) {
    // Must come before the fade in, whose end would otherwise call Draw again and start the next
    // one.
    alphaTween->finished.Clear();
    alphaTween->PlayReverse();
  }
  init = true;
}

void UI_WayOfAsceticismPanelStageInfo::DrawTexts() const {
  constexpr std::array ordinals{"First", "Second", "Third", "fourth", "Fifth"};
  // Difficulties count from 1 and the array from 0, so 4 takes "fourth" at index 3. The words
  // become part of the text key, including their case. With 0, when nothing is selected, or above
  // 5, the label keeps its text.
  if (const int difficulty = Trials::GetSelectedDifficulty();
      difficulty >= 1 && difficulty <= std::ssize(ordinals))
    difficultyLabel->SetText(Text(fmt::format("IDS_DayDungeon_{}_Difficulty", ordinals[difficulty - 1])));

  const bool defends = Trials::GetSelectedType() == Defence;
  const auto* stage = Trials::GetSelectedTableData();
  title->SetText(Text(defends ? "IDS_DayDungeon_GTDeffense" : "IDS_DayDungeon_Hghost") +
                 std::to_string(stage ? stage->StageID : 0));
  title->style.gradientTop = defends ? color_title_defence01 : color_title_annihilation01;
  title->style.gradientBottom = defends ? color_title_defence02 : color_title_annihilation02;
  titleBackground->SetName(defends ? sprite_name_title_bg_defence : sprite_name_title_bg_annihilation);
  typeDescription->SetText(Text(defends ? "IDS_DayDungeon_Notice_1" : "IDS_DayDungeon_Notice_2"));
  stageDescription->SetText(Text(defends ? "IDS_DayDungeon_Notice_4" : "IDS_DayDungeon_Notice_5"));
}

void UI_WayOfAsceticismPanelStageInfo::CreateEventClickedStageStart() const {
  UI_WayOfAsceticismManager::StageStart(Trials::GetSelectedStageReferenceId());
}
