/*
 * Runs a conversation as a small state machine, which OnFrame drives with unscaled time. Opening
 * the box fills the queue, and SetConversationData takes one line at a time. A line with a new
 * cast goes through the step Change, in which the parts slide and the buttons are locked; a line
 * with the same cast goes through Normal. An empty queue or a skip leads to End, which slides
 * everything out and posts CloseConversation. Closing undoes what opening did to the HUD and the
 * hidden objects, then runs the callback.
 */
#include "features/tutorial/ui_conversation2.h"

#include "core/events/event_params.h"
#include "core/events/popup_types.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/scene/hidden_by.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "features/gacha/ui_gacha.h"
#include "hud/in_game_events.h"
#include "tables/rows/text_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Conversation2);

namespace {

constexpr std::int32_t secondsPerLineCommand = 81;
constexpr float slideSeconds = 0.2f;
constexpr double secondsOfLateTouches = 0.5, secondsOfLateBlows = 1.5;
// Distance by which the parts slide: a quarter of the interface's height.
constexpr float slideWay = interfaceHeight / 4;

void PlayHudAlpha(bool forward, float seconds) {
  PostInGameEvent<EventParamUIIngamePlayAlpha>(InGameEvent::SetUIAlpha).SetInfo(forward, seconds);
}

void Slide(const auto& part, float t) {
  part.object->SetLocalPosition(part.rest + part.way * (slideWay * t));
}

} // namespace

void UI_Conversation2::Describe(Kind<UI_Conversation2>& kind) {
  using Self = UI_Conversation2;
  kind.Widget("LeftSpeaker/Label", &Self::leftNameLabel);
  kind.Widget("RightSpeaker/Label", &Self::rightNameLabel);
  kind.Widget("Title/LabelContent", &Self::contentLabel);
  kind.Widget("Time", &Self::timeLabel);
  kind.Widget("Skip", &Self::skipButton);
  kind.Widget("SpriteNext", &Self::nextButton);
  kind.Operation("SetNext", &Self::SetNext);
  kind.Operation("CreateEventClickedSkipButton", &Self::CreateEventClickedSkipButton);
}

// Takes the present places of the parts as their rest positions. Slide computes each position from
// these, so they must be read before anything has moved.
void UI_Conversation2::OnCreate() {
  const auto sliding = [this](std::string_view path, const Vec3& way) {
    const Ref<SceneObject> part = Object().Find(path);
    return Sliding{part, part->LocalPosition(), way};
  };
  leftFigure = sliding("CharacterCamera/LeftPoint/Pivot", -right);
  rightFigure = sliding("CharacterCamera/RightPoint/Pivot", right);
  leftPlate = sliding("LeftSpeaker", -right);
  rightPlate = sliding("RightSpeaker", right);
  content = {sliding("Title/TextureBG0", -up), sliding("Title/TextureBG1", -up),
             sliding("Title/LabelContent", -up)};
  // All children of the interface start on its layer. Move the figures to a layer of their own.
  Object().Find("CharacterCamera")->SetLayerOfAll(LayerNamed("Conversation"));
  figures.places = {leftFigure.object, Object().Find("CharacterCamera/Point/Pivot"), rightFigure.object};
  CommonPopup::OnCreate();
}

void UI_Conversation2::RegisterEventObject() {
  Listen(CommonEvent::OpenConversation, &UI_Conversation2::EventOpenConversation);
  Listen(CommonEvent::CloseConversation, &UI_Conversation2::EventCloseConversation);
  Listen(CommonEvent::OnConversation, &UI_Conversation2::EventOnConversation);
  Listen(CommonEvent::OffConversation, &UI_Conversation2::EventOffConversation);
}

void UI_Conversation2::EventOpenConversation(const EventParamConversation& param) {
  // A conversation that is requested while another one is open is ignored, and its callback isn't
  // stored. A box that SetCharacterCamera has hidden still counts as open.
  if (Object().Active()) return;
  if (const auto pace = CommandNumber(secondsPerLineCommand, 0)) secondsPerLine = static_cast<float>(*pace);
  previousCast = {};
  init = canSkip = true;
  isTouched = false;
  finishConversation = param.conversation_finish;
  const bool inShop = IsOpen(Page::Shop);
  // While a draw is on show, the talk is hidden; the draw shows it at its end.
  SetCharacterCamera(!UI_Gacha::instance);
  leftPlate.object->SetActive(false);
  rightPlate.object->SetActive(false);
  SetConversation(param.group_id, param.eDialogType);
  Show();

  PlayHudAlpha(true, 0.1f);
  hideObjects = FindObjectsWithTag("CutsceneHideObject");
  for (const Ref<SceneObject>& object : hideObjects) SetHiddenBy(*this, object, true);
  // Close the other windows before the talk is stacked, so that its own entry isn't there yet. In
  // the shop, the windows stay open.
  if (!inShop) CloseUIAll();
  Stack(UI_POPUP_STATE::TALK, {this, &UI_Conversation2::CloseEvent});
}

// Can be reached by the event and by the window stack. The callback and the hidden objects are
// taken out of their members before use, so a second call doesn't handle them again.
void UI_Conversation2::EventCloseConversation() {
  currentData = nullptr;
  conversationQueue.clear();
  step = Step::None;
  canSkip = false;
  PlayHudAlpha(false, 0.5f);
  for (const Ref<SceneObject>& object : std::exchange(hideObjects, {})) SetHiddenBy(*this, object, false);
  figures.Clear();
  CloseAndRun(std::exchange(finishConversation, {}));
}

// Scales the box to nothing instead of deactivating it, so the object stays active.
void UI_Conversation2::SetCharacterCamera(bool active) {
  Object().SetLocalScale(Vec3(active ? 1 : 0));
}

// Doesn't change the line itself. It only uses up the remaining time, and the next OnFrame then
// ends the step in the usual way.
void UI_Conversation2::SetNext() {
  if (step == Step::End || !nextButton->Touchable() || RealTime() < lateTouchesUntil) return;
  isTouched = true;
  timeRemained = 0;
}

void UI_Conversation2::CreateEventClickedSkipButton() {
  // The skip works once per conversation. Another click would start the closing slide again from
  // its beginning.
  if (std::exchange(canSkip, false)) Begin(Step::End, slideSeconds);
}

void UI_Conversation2::SetConversation(std::int32_t groupIndex, DialogType type) {
  const TableManager& tables = *TableManager::instance;
  if (type == DialogType::DIALOG_SINGLE) conversationQueue = LinesOf(tables.tableConversation, groupIndex);
  if (type == DialogType::DIALOG_MMO) conversationQueue = LinesOf(tables.tableConversation_Quest, groupIndex);
  if (conversationQueue.empty()) return Post(CommonEvent::CloseConversation);
  // Must run before the time below is set, because it sets lateTouchesUntil too, and its 0.5
  // seconds would replace the 1.5 seconds.
  SetConversationData();
  // In a fight, the box's buttons appear where the player has just touched his skills. Ignore such touches.
  if (type == DialogType::DIALOG_SINGLE) lateTouchesUntil = RealTime() + secondsOfLateBlows;
}

void UI_Conversation2::SetConversationData() {
  LogMgr::Log(LogEnum::Default, "SetConversationData!!!");
  // If a line has ended by itself, ignore touches for a moment, because they were meant for that line.
  const bool isAsked = std::exchange(isTouched, false);
  lateTouchesUntil = isAsked ? 0 : RealTime() + secondsOfLateTouches;
  if (conversationQueue.empty()) {
    if (!isAsked) UI_ControllInputLimitation::CatchLateTouch();
    return Begin(Step::End, slideSeconds);
  }
  currentData = conversationQueue.front();
  conversationQueue.pop_front();
  ShowCurrentLine();
  // With the same cast, nothing has to slide and the buttons keep their state. For the casts A, A,
  // B, the second line takes this way, and the third one slides.
  if (CurrentCast() == previousCast) return Begin(Step::Normal, secondsPerLine);
  SetChangeUpdate();
}

UI_Conversation2::Cast UI_Conversation2::CurrentCast() const {
  return {currentData->spriteAni_name_1, currentData->spriteAni_name_2, currentData->spriteAni_name_3};
}

void UI_Conversation2::ShowCurrentLine() {
  const TableDataConversation& row = *currentData;
  const Cast cast = CurrentCast();
  figures.Place(0, cast[0], {row.sprite1_x, row.sprite1_y});
  figures.Place(1, cast[1], {row.sprite2_x, row.sprite2_y});
  figures.Place(2, cast[2], {row.sprite3_x, row.sprite3_y});
  for (int slot = 0; slot < std::ssize(cast); ++slot) {
    // The index of a row counts speakers from 1 and the slots count from 0, so index 2 lights slot
    // 1. Index 0 has no speaker: all figures and both name plates are hidden.
    figures.Show(slot, cast[slot] != TalkFigures::nobody && row.index != 0, slot == row.index - 1);
  }

  const bool onLeft = row.index == 1 || row.index == 3, onRight = row.index == 2;
  const SpokenLine spoken(row.text);
  // If the text names no speaker, the plate keeps the name that it had before.
  if (spoken.speaker && onLeft) leftNameLabel->SetText(*spoken.speaker);
  if (spoken.speaker && onRight) rightNameLabel->SetText(*spoken.speaker);
  leftPlate.object->SetActive(onLeft);
  rightPlate.object->SetActive(onRight);
  contentLabel->SetText(spoken.line);
}

void UI_Conversation2::Begin(Step next, float seconds) {
  step = next;
  timeRemained = seconds;
  timeLabel->Object().SetActive(next == Step::Change); // the countdown is only shown during this step
}

void UI_Conversation2::SetChangeUpdate() {
  areButtonsEnabled = false;
  EnableButtons(false);
  if (!std::exchange(init, false)) return Begin(Step::Change, secondsPerLine);
  // Begin out of view before the first line, because there is no earlier line that could slide out.
  SetPosition(1);
  // The shorter time makes UpdateChange start in the middle of the slide. With 5 seconds per line,
  // 4.8 are left, so slides is (5 - 4.8) / 0.2 = 1, and the parts only slide in.
  Begin(Step::Change, secondsPerLine - slideSeconds);
}

void UI_Conversation2::OnFrame() {
  timeRemained -= Time().unscaledDelta;
  if (step == Step::Change) return UpdateChange();
  if (step == Step::Normal && timeRemained <= 0) return SetConversationData();
  if (step != Step::End) return;
  // The time runs from 0.2 down to 0, so the position runs from 0 to 1. After that, the step is
  // reset before the event is posted, so that the event is posted only once.
  if (timeRemained >= 0) return SetEndPosition(1 - timeRemained / slideSeconds);
  step = Step::None;
  Post(CommonEvent::CloseConversation);
}

void UI_Conversation2::UpdateChange() {
  timeLabel->SetText(Format("{0:F0}", std::max(timeRemained, 0.0f)));
  // From 0 to 1, the figures and the text slide out of view. From 1 to 2, they slide back in.
  const float slides = (secondsPerLine - timeRemained) / slideSeconds;
  if (timeRemained <= 0) {
    // Remember the cast before going on, because SetConversationData replaces currentData and
    // compares the new line's cast with this one.
    previousCast = CurrentCast();
    SetConversationData();
  } else if (!areButtonsEnabled) {
    // Turns slides into a way out and back: 0.5 gives 0.5, 1 gives 1, 1.5 gives 0.5, and from 2 on
    // it stays 0. With 5 seconds per line, the parts are back when 4.6 are left.
    SetPosition(std::max(1 - std::abs(1 - slides), 0.0f));
    // Late touches can keep the buttons locked for longer than the slide takes. Once they are
    // enabled, the parts are at rest and needn't be moved any more.
    areButtonsEnabled = slides >= 2 && RealTime() >= lateTouchesUntil;
    EnableButtons(areButtonsEnabled);
  }
}

void UI_Conversation2::EnableButtons(bool enabled) {
  skipButton->SetTouchable(enabled);
  nextButton->SetTouchable(enabled);
}

void UI_Conversation2::SetPosition(float t) {
  LogMgr::Log(LogEnum::Default, "t_ : {}", t);
  const Cast cast = CurrentCast();
  // A figure that stays from one line to the next keeps its place, while the text slides with
  // every change of cast.
  const auto changes = [&](std::size_t slot) { return cast[slot] != previousCast[slot]; };
  if (changes(0)) Slide(leftFigure, t);
  if (changes(0) || changes(1)) Slide(leftPlate, t);
  if (changes(2)) Slide(rightFigure, t);
  if (changes(2)) Slide(rightPlate, t);
  for (const Sliding& part : content) Slide(part, t);
}

void UI_Conversation2::SetEndPosition(float t) {
  for (const Sliding& part : {leftFigure, rightFigure, leftPlate, rightPlate}) Slide(part, t);
  for (const Sliding& part : content) Slide(part, t);
}
