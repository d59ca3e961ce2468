/*
 * Plays a talk with a cursor of step and line that points to what comes next. A touch or the
 * countdown in OnFrame calls NextStep, which ends the talk, pauses it, slides it in, changes the
 * speaker or only replaces the text. SetDescription shows the line under the cursor and then moves
 * the cursor on. The slides hand over through the box's finished handlers, and each new slide
 * first clears what was waiting there. Prepare comes first, as it brings the lines.
 */
#include "features/tutorial/ui_tutorial.h"

#include "engine/animation/tween.h"
#include "engine/base/format.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "features/tutorial/tutorial_manager.h"
#include "tables/rows/text_tables.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Tutorial);

namespace {

enum Slot : std::size_t { Left, Right, Middle };

constexpr double secondsOfLateTaps = 1;

} // namespace

void UI_Tutorial::Describe(Kind<UI_Tutorial>& kind) {
  using Self = UI_Tutorial;
  kind.Widget("BGCamera", &Self::bg);
  kind.Widget("CharacterCamera", &Self::characterCamera);
  kind.Widget("Camera/Descript", &Self::box);
  kind.Widget("CharacterCamera/LeftPoint", &Self::leftPoint);
  kind.Widget("CharacterCamera/RightPoint", &Self::rightPoint);
  kind.Widget("Camera/Descript/Speaker_L", &Self::leftPlate);
  kind.Widget("Camera/Descript/Speaker_R", &Self::rightPlate);
  kind.Widget("Camera/Descript/Speaker_L/Label", &Self::leftName);
  kind.Widget("Camera/Descript/Speaker_R/Label", &Self::rightName);
  kind.Widget("Camera/Descript/LabelContent", &Self::descriptionLabel);
  kind.Widget("Camera/Descript/SpriteNext/Time", &Self::timeLeft);
  kind.Widget("Camera/btn_Skip", &Self::skipButton);
  kind.Widget("Camera/btn_TutorialSkip", &Self::tutorialSkipButton);
  kind.Operation("NextStep", &Self::NextStep);
  kind.Operation("Skip", &Self::Skip);
  kind.Operation("TutorialEndSkip", &Self::TutorialEndSkip);
}

void UI_Tutorial::OnCreate() {
  // All children of the interface start on its layer, where the windows are. Move the talk to layers above
  // the windows.
  Object().Find("Camera")->SetLayerOfAll(LayerNamed("Tutorial"));
  characterCamera->SetLayerOfAll(LayerNamed("Conversation"));
  figures.places = {characterCamera->Find("LeftPoint/Pivot"), characterCamera->Find("RightPoint/Pivot"),
                    characterCamera->Find("Point/Pivot")};
}

void UI_Tutorial::Prepare(const TutorialGroupData& newTalk, std::string_view pictures) {
  talk = newTalk;
  tutorialSkipButton->SetActive(talk.canSkipAll);
  skipsFrom = RealTime() + secondsOfLateTaps;
  if (pictures.empty()) return;
  const auto layout = LoadTemplate(fmt::format("Prefabs/OutGame/Tutorial/Pictures/{}", pictures));
  if (!layout) return;
  pages = layout->CopyUnder(Object().Find("Camera/Out"));
  pages->SetLayerOfAll(LayerNamed("Tutorial"));
  TurnPage(false);
}

Ref<SceneObject> UI_Tutorial::AddSteps(SceneObject& layout) {
  const auto steps = layout.CopyUnder(Object().Find("Camera/Steps"));
  steps->SetLayerOfAll(LayerNamed("Tutorial"));
  return steps;
}

void UI_Tutorial::TutorialEndSkip() {
  if (RealTime() >= skipsFrom) skipped.Run();
}

// Unscaled time keeps the countdown independent of the game's speed. At 0 none runs, which is how
// NextStep and HideTalk stop it.
void UI_Tutorial::OnFrame() {
  if (secondsLeft <= 0) return;
  secondsLeft -= Time().unscaledDelta;
  if (secondsLeft <= 0) return NextStep();
  timeLeft->SetText(ToText(secondsLeft, "F0") + " Sec..");
}

// Returns null if everything has been said.
const TutorialData* UI_Tutorial::CurrentStep() const {
  // The last entry is not spoken: of three, steps 0 and 1 are, and index 2 ends the talk. Adding 1
  // here, instead of taking it from the size, keeps an empty list from wrapping around.
  if (tutorialStep + 1 >= talk.lstTutorialData.size()) return nullptr;
  const TutorialData& step = talk.lstTutorialData[tutorialStep];
  return sceneStep < step.lines.size() ? &step : nullptr;
}

void UI_Tutorial::NextStep() {
  if (isLeaving) return;
  secondsLeft = 0;
  // The cursor is already past the line on show, so 0 means that this line ended its step. This
  // comes before CurrentStep because a pause is due even when no step is left.
  if (pausesAfterStep && isTalking && sceneStep == 0) return Pause();
  const TutorialData* step = CurrentStep();
  if (!step) return FadeOut(true);
  skipButton->SetActive(step->canSkip);
  const TableDataConversation& line = *step->lines[sceneStep];
  const std::string& speaker = line.index == 1 ? line.spriteAni_name_1 : line.spriteAni_name_2;
  const bool isNew = std::exchange(speaking, speaker) != speaker;
  if (!isTalking) return FadeIn();
  // A new speaker waits until the old one has slid out. A touch during that slide finds isTalking
  // false and goes straight to FadeIn with the same line.
  isNew ? FadeOut(false) : SetDescription();
}

void UI_Tutorial::SetTalking(bool talks) {
  isTalking = TutorialManager::instance->TalkState = talks;
}

void UI_Tutorial::Slide(bool in) const {
  for (const auto& part : {box, leftPoint, rightPoint}) part->Play(in);
}

void UI_Tutorial::FadeIn() {
  SetTalking(true);
  bg->SetActive(true);
  characterCamera->SetActive(true);
  box->Object().SetActive(true);
  SetDescription();
  // Drops the FadeIn that an interrupted slide out still had waiting. It would run when this slide
  // ends and use up another line.
  box->finished.Clear();
  Slide(true);
}

// With `end`, isLeaving stays set, so touches during the last slide can't restart the talk.
void UI_Tutorial::FadeOut(bool end) {
  SetTalking(false);
  isLeaving = end;
  box->finished.Clear();
  box->finished.AddOnce([self = Ref(*this), end] {
    if (self) end ? self->finished.Run() : self->FadeIn();
  });
  Slide(false);
}

bool UI_Tutorial::SpeakNext() {
  if (!CurrentStep()) return false;
  pausesAfterStep = true;
  speaking.clear();
  NextStep();
  return true;
}

void UI_Tutorial::Pause() {
  pausesAfterStep = false;
  box->finished.Clear();
  box->finished.AddOnce([self = Ref(*this)] {
    if (!self) return;
    // Hide first: a handler of `paused` may call SpeakNext at once, and its line must not be
    // hidden again.
    self->HideTalk();
    self->paused.Run();
  });
  Slide(false);
}

// Needs a step under the cursor, which NextStep has checked.
void UI_Tutorial::SetDescription() {
  const TutorialData& step = *CurrentStep();
  const TableDataConversation& line = *step.lines[sceneStep];
  const bool isOnLeft = line.index == 1, hasPage = pages && line.spriteAni_name_1 != TalkFigures::nobody;
  // If there are pages, the first figure's column says whether to turn to the next page.
  const std::string left = pages ? std::string(TalkFigures::nobody) : line.spriteAni_name_1;
  const auto stand = [this](Slot slot, const std::string& path, const Vec2& place, bool speaks) {
    figures.Place(slot, path, place);
    figures.Show(slot, path != TalkFigures::nobody, speaks);
  };
  stand(Left, left, {line.sprite1_x, line.sprite1_y}, isOnLeft);
  stand(Right, line.spriteAni_name_2, {line.sprite2_x, line.sprite2_y}, !isOnLeft);
  stand(Middle, line.spriteAni_name_3, {line.sprite3_x, line.sprite3_y}, true);
  TurnPage(hasPage);

  const SpokenLine spoken(line.text);
  leftPlate->SetActive(spoken.speaker && isOnLeft);
  rightPlate->SetActive(spoken.speaker && !isOnLeft);
  if (spoken.speaker) (isOnLeft ? leftName : rightName)->SetText(*spoken.speaker);
  descriptionLabel->SetText(spoken.line);
  secondsLeft = nextDescriptionWaitTime;
  // The table counts from 1: SkipNext 4 gives index 3, while 0 and 1 both give 0.
  skipNext = static_cast<std::size_t>(std::max(step.SkipNext - 1, 0));
  if (++sceneStep < step.lines.size()) return;
  ++tutorialStep;
  sceneStep = 0;
}

void UI_Tutorial::TurnPage(bool shown) {
  if (!pages) return;
  // Pages are named by number, 0 first. Hiding them uses up no number.
  const std::string next = shown ? std::to_string(spriteStep++) : std::string();
  for (const Ref<SceneObject>& page : pages->Children()) page->SetActive(page->name == next);
}

void UI_Tutorial::Skip() {
  if (isLeaving) return;
  tutorialStep = skipNext;
  sceneStep = 0;
  NextStep();
}

// Leaves the cursor alone, so that SpeakNext can go on from there.
void UI_Tutorial::HideTalk() {
  SetTalking(false);
  secondsLeft = 0;
  box->finished.Clear();
  for (const Ref<SceneObject>& part : {bg, characterCamera, Ref<SceneObject>(box->Object()), skipButton})
    part->SetActive(false);
  TurnPage(false);
}
