/*
 * Declares the team list and its rows. The list holds references to controllers, not copies of
 * their values, and a row reads health, level and death from its unit when it is filled.
 */
#pragma once
#include "engine/base/color.h"
#include "ui/lists/ui_scroll_view.h"

class Label;
class Sprite;
class UnitController;
struct EventParam;

class UI_InGameMyTeamStatusItem : public UI_ScrollItem<Ref<UnitController>> {
 public:
  static void Describe(Kind<UI_InGameMyTeamStatusItem>& kind);
  void SetScrollItem(const Ref<UnitController>& hero) override;

 private:
  Ref<Sprite> icon, deathMark, health;
  Ref<Label> heroClass, level;
  Color deadIcon, deadText;
};

// Shows the health of the heroes in the player's team whom he doesn't control.
class UI_InGameMyTeamStatus : public UI_ScrollView<UI_InGameMyTeamStatusItem, Ref<UnitController>> {
 public:
  static void Describe(Kind<UI_InGameMyTeamStatus>& kind) { kind.Extends<UI_ScrollView>(); }
  void OnCreate() override;

 private:
  void EventInitialize(EventParam&);
  // Reuses the controllers gathered by EventInitialize; a hero who joins later is listed after the
  // next GameInitialize.
  void EventSetTeamStatus(EventParam&) { SetListInfo(controllers); }

  std::vector<Ref<UnitController>> controllers;
};
