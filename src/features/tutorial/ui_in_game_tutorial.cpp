/*
 * Shows one lesson at a time: Teach reveals the button, points the mark at it and explains it in
 * the text and the tooltip, until EndLesson hides the hints. Meanwhile OnLateFrame keeps the mark
 * on the button, and in lessons about strikes it swaps the text when an enemy comes into reach or
 * leaves it. The guard's calls and the button to talk to him work independently of the lessons.
 */
#include "features/tutorial/ui_in_game_tutorial.h"

#include "combat/heroes/pc_buttons.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_weapon_area.h"
#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/tutorial/tutorial_npc.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InGameTutorial);

namespace {

using enum E_BUTTONS;

Ref<SceneObject> FormButton() {
  return UI_Shinmu::instance ? UI_Shinmu::instance->Object().Find("btn_Shinmu") : nullptr;
}

// Returns null for a lesson without a button; SetText then shows no mark, only the tooltip.
Ref<SceneObject> ButtonOf(TutorialManager::InGameTutorial lesson) {
  switch (lesson) {
    using enum TutorialManager::InGameTutorial;
    case NORMAL_ATTACK:
    case GRAB:
      return UI_Buttons::GetBtnObject(ATTACK);
    case CHARGE_ATTACK:
      return UI_Buttons::GetBtnObject(CHARGE);
    case SKILL:
      return UI_Buttons::GetBtnObject(SKILL1);
    case ESCAPE:
      return UI_Buttons::GetBtnObject(DODGE);
    case SHINMU:
      return FormButton();
    default:
      return {};
  }
}

// GRAB uses the attack button too, but isn't a strike here, so its text is never replaced by the
// hint to go nearer.
bool IsStrike(TutorialManager::InGameTutorial lesson) {
  using enum TutorialManager::InGameTutorial;
  return lesson == NORMAL_ATTACK || lesson == CHARGE_ATTACK || lesson == SKILL;
}

bool IsSomebodyInReach() {
  const auto hero = OfStageHero<PlayerUnitController2>();
  return hero && hero->weaponArea && hero->weaponArea->ChooseTarget();
}

} // namespace

void UI_InGameTutorial::Describe(Kind<UI_InGameTutorial>& kind) {
  using Self = UI_InGameTutorial;
  kind.Widget("Obj/Mark", &Self::mark);
  kind.Widget("Obj/Mark/TextBox/Label", &Self::text);
  kind.Widget("Obj/Info", &Self::info);
  kind.Widget("Obj/Info/Box", &Self::call);
  kind.Widget("Obj/Info/Box/txt_info", &Self::infoText);
  kind.Widget("Obj/Info/Box/btn_AutoMove", &Self::autoMoveButton);
  kind.Widget("Obj/btn_TalkBox", &Self::talkBoxButton);
  kind.Widget("Obj/Tooltip", &Self::tooltip);
  kind.Widget("Obj/Tooltip/ToolTipLabel", &Self::toolTipLabel);
  kind.Widget("Obj/Tooltip/TooltipBg", &Self::tooltipBg);
  kind.Operation("OnClickTalk", &Self::OnClickTalk);
  kind.Operation("OnClickExit", &Self::OnClickExit);
  kind.Operation("OnClickAutoMove", &Self::OnClickAutoMove);
}

// ATTACK isn't in the list, so this leaves the basic attack button as it is.
void UI_InGameTutorial::HideButtons() {
  for (const E_BUTTONS button : {AUTO, DASH, GUARD, DODGE, CHARGE, SKILL1, SKILL2, SKILL3, SKILL4, SKILL5})
    SetShown(UI_Buttons::GetBtnObject(button), false);
  SetShown(FormButton(), false);
}

void UI_InGameTutorial::Teach(Lesson lesson, std::string_view key) {
  taught = ButtonOf(lesson);
  SetShown(taught, true);
  strikeText = IsStrike(lesson) ? key : "";
  // Assume that an enemy is in reach, which fits the text set below. If nobody is, OnLateFrame
  // sees a change and swaps the text.
  isInReach = true;
  SetText(key);
}

void UI_InGameTutorial::SetText(std::string_view key, bool pointsAtButton) {
  mark->SetActive(taught && pointsAtButton);
  const std::string shown = Text(key);
  text->SetText(shown);
  ShowTooltip(shown);
}

void UI_InGameTutorial::EndLesson() {
  // Without this, OnLateFrame would bring the hints back at the next change of reach. The taught
  // button stays visible for the rest of the battle's lessons.
  strikeText.clear();
  mark->SetActive(false);
  tooltip->SetActive(false);
}

void UI_InGameTutorial::ShowTooltip(std::string_view shown, bool isWarning) {
  tooltip->SetActive(true);
  toolTipLabel->SetText(shown);
  CommonMethod::SetSprite(tooltipBg, isWarning ? "window/line_08" : "window/line_04");
}

void UI_InGameTutorial::Call(std::string_view key, bool stays) {
  infoText->SetText(Text(key));
  autoMoveButton->SetActive(stays);
  info->SetActive(true);
  call->PlayForward();
  // Stop the timer of an earlier call. Otherwise a call made 1.5 seconds after another one would
  // slide away after half a second instead of two.
  callEnds.Stop();
  if (!stays) callEnds = StartRoutine(HideCall());
}

Routine UI_InGameTutorial::HideCall() {
  constexpr double secondsToRead = 2;
  co_await RealSeconds(secondsToRead);
  EndCall();
}

void UI_InGameTutorial::EndCall() {
  callEnds.Stop();
  call->PlayReverse();
}

void UI_InGameTutorial::ShowTalkBox(bool shown) {
  talkBoxButton->SetActive(shown);
}

void UI_InGameTutorial::OnLateFrame() {
  if (taught && mark->Active()) mark->SetPosition(taught->Position());
  const bool wasInReach = isInReach;
  // Reach is only looked up during a strike lesson, and the text is only set when the result
  // changes, not in every frame.
  if (!strikeText.empty() && (isInReach = IsSomebodyInReach()) != wasInReach) {
    // While nobody is in reach, a finger on the button would make the player strike the air.
    SetText(isInReach ? strikeText : "IDS_Tutorial_GoNear", isInReach);
  }
  const auto guard = TutorialNPC::instance;
  const auto world = Camera::Main();
  const auto own = InterfaceCamera::Of(Object());
  // The guard is seen by the main camera and the button by the interface's camera, so his position
  // goes through screen coordinates from one to the other.
  if (talkBoxButton->Active() && guard && world && own)
    talkBoxButton->SetPosition(own->FromScreen(world->ToScreen(guard->IconPos->Position())));
}
