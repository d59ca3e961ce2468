#pragma once
#include "app/developer/look_check.h"
#include "engine/host/input.h"
#include "engine/widgets/tap_target.h"
#include "kit/headless_game.h"
#include "practice/player/starting_kits.h"
#include "practice/world/quests/quests.h"
#include "ui/hub/open_windows.h"

// Orders that a player gives a hero who is busy: what he taps, one button after another.
namespace orders {

constexpr std::string_view menu = "btn_Extend", shop = "Top_401/btn_icon", dungeons = "Top_402/btn_icon",
                           settings = "Top_407/btn_icon", events = "Top_500/btn_icon",
                           quest = "Quest/ScrollView/0", handIn = "btn_right",
                           boss = "UI_Panel_RandomBossShow/Info/ButtonWarp", leave = "btn_SpecialMapLeave",
                           yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo",
                           pay = "UI_Popup_TowButton_Cost/Frame/ConfirmButton",
                           autoButton = "UI_InGameAction/Auto";

// Waits until a finger can reach the button, and taps it. A key of a text stands for the button with that
// text. Returns false if the button can't be reached after some seconds.
inline bool TapInTime(std::string_view button) {
  constexpr double patience = 10, secondsToSlideIn = 0.4;
  const bool isText = button.starts_with("IDS_");
  const auto isReached = [&] {
    return isText ? FindText(button, true).has_value() : TapTarget(button).problem.empty();
  };
  if (!HeadlessGame::Within(patience, isReached)) return false;
  HeadlessGame::Wait(secondsToSlideIn);
  if (!isReached()) return false;
  const Vec2 pixel = isText ? *FindText(button, true) : TapTarget(button).pixel;
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    PostInput(TouchEvent{0, phase, pixel});
    HeadlessGame::Frame();
  }
  return true;
}

// Closes all windows, and answers each question with no.
inline void CloseAll() {
  for (int tries = 0; IsAnythingOpen() && tries < 10; ++tries) {
    HeadlessGame::Back();
    HeadlessGame::Wait(0.5);
  }
}

// Gives the player an ordinary hero of that level, whose only quest is the main quest after `lastDone`. If he
// doesn't know AUTO, he also has the lesson about it.
inline void PrepareHero(practice::Player& player, int level, std::int32_t lastDone, bool knowsAuto = true) {
  constexpr std::int32_t lessonOnAuto = 11015;
  constexpr std::int32_t sideQuests[] = {11028, 11029, 11206, 20014, 30105, 31123}; // ends of chains
  practice::Hero& hero = player.Leader();
  hero = practice::OrdinaryHero(hero.heroClass, level);
  for (const std::int32_t last : sideQuests) practice::FinishQuests(hero, last);
  if (knowsAuto) practice::FinishQuests(hero, lessonOnAuto);
  practice::FinishQuests(hero, lastDone);
}

} // namespace orders
