#pragma once
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "kit/single_game.h"
#include "kit/window_game.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/entry_payment.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/main.h"
#include "tables/stage_event_info.h"

// The veteran plays a stage against the practice server. Every stage is open to him.
class StageGame : public SingleGame {
 public:
  // Starts the stage, and waits until its banner has closed. The heroes have just begun to walk, on auto.
  void Start(std::int32_t stage, E_CHARACTER partner = UsualPartner()) {
    practice::OpenStory(*Client().player, stage);
    Entries().freePlays = 5;
    UI_StageReady::table_data = EntryPayment::RulesOf(SingleDungeonType::STORY);
    const auto before = InGameManager::instance;
    AskForStage(stage, partner);
    ASSERT_TRUE(PlayUntil([before] { return !before && Is(InGameManager::InGameStatus::Started); }));
    Frame(3);
  }

  // Runs long frames to save work. Returns false if it takes longer than that many seconds of game time.
  static bool PlayUntil(const std::function<bool()>& condition, double seconds = 15) {
    return Within(seconds, condition, 0.05);
  }
  static void Pass(double seconds) {
    PlayUntil([] { return false; }, seconds);
  }
  static bool Shows(std::string_view path, double seconds = 15) {
    return PlayUntil([path] { return IsShown(path); }, seconds);
  }

  // Waits until the object is shown and no longer moves, then taps it.
  static void Choose(std::string_view path) {
    ASSERT_TRUE(Shows(path)) << path;
    Pass(0.6);
    Tap(path);
    Frame(3);
  }

  static InGameManager& Run() { return *InGameManager::instance; }
  static bool Is(InGameManager::InGameStatus flag) { return InGameManager::instance && Run().Is(flag); }
  static UnitData& Fighter() { return *OfStageHero<UnitData>(); }
  static void Win() { PostInGameEvent(InGameEvent::StageFinish); }
  static void Die() {
    Fighter().hp = 0;
    OfStageHero<PlayerUnitController2>()->Survives();
  }
  int TimesReceived(WorldMap_CM_Protocol request) const { return server.world.TimesReceived(request); }
};
