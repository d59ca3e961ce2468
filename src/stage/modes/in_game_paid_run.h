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
  // Returns true if the dead hero is the one whom the player controls.
  static bool IsOwnHero(const EventParam& death);
  // Gives three stars up to `threeStars` seconds, two up to `twoStars`, and then one.
  void ScoreByTime(int threeStars, int twoStars) const;

  // Shows the banner for a defeat, or the celebration that the function creates. Called when the server has
  // answered the finish.
  void ShowOutcome(const std::function<Routine()>& celebrate);
  static void ReleaseTeam();
  // game time from which the banner for a defeat may appear; until then, the player sees what has caused the
  // defeat
  double defeatFrom = 0;

  // Asks for the player's progress in the story, which is needed after any run, and then calls `goOn`.
  void WithProgress(std::function<void()> goOn);
  void ExitToMap();

  static void SayThereIsNoNext();

 private:
  void PacketResultRevival(const Receive_Dungeon_Resurrection& reply);
  void Revive();

  std::int64_t crystalsBeforeLost = 0; // crystals before the last revival whose answer was lost
};
