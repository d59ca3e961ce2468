#pragma once
#include "stage/modes/in_game_pausable.h"

struct Receive_Dungeon_Resurrection;

// A stage that the player has paid an entry for, and plays against its script: the story and the trials.
class InGamePaidRun : public InGamePausable {
 public:
  using InGamePausable::InGamePausable;

  void GameStart() override { FadeHud(false, 0.5f); }

  void EventStageFinish(EventParam&) override { ingamemanager->GameFinish(StageResult::Success); }
  void EventClickedButtonRevival(EventParam&) override;
  void EventClickedButtonRevivalGiveUp(EventParam&) override { ingamemanager->GameFinish(StageResult::Fail); }

 protected:
  // Whether the death is that of the hero whom the player moves.
  static bool IsOwnHero(const EventParam& death);
  // Three stars up to so many seconds, two up to so many, then one.
  void ScoreByTime(int threeStars, int twoStars) const;
  virtual void AfterRevival() {}

  // When the server has answered the finish: the fail banner, or the celebration that the function makes.
  void ShowOutcome(const std::function<Routine()>& celebrate);
  static void ReleaseTeam();
  double defeatFrom = 0; // on the game's clock: what loses the run is seen before its banner covers it

  // Whatever follows a run of the story's map needs the progress that it has made.
  void WithProgress(std::function<void()> goOn);
  void ExitToMap();

  static void SayThereIsNoNext();

 private:
  void PacketResultRevival(const Receive_Dungeon_Resurrection& reply);
  void Revive();

  std::int64_t crystalsBeforeLost = 0; // a revival was asked for whose answer never came
};
