#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "tables/rows/kinds/quest_kinds.h"
#include "world/hero/attention.h"

// State of the hero on which errands depend. `LookAtHero` fills it in.
struct HeroNow {
  // A quest in the tracker.
  struct Quest {
    std::int32_t id = 0;
    QuestRepeatType group = QuestRepeatType::MISSION_MAIN;
    bool isDone = false; // its task is done, but the hero hasn't been rewarded
    bool isHunt = false;
    bool mayHuntOn = false; // more monsters raise its reward, and the player's settings put hunting first
    bool needsPlayer = false; // only the player begins it, such as a lesson or a raid
    bool awaitsThanks = false; // its NPC wants to thank the hero, who comes back for that
    bool isNpcHere = true; // the NPC who rewards it is in this scene, or there is none
    bool isNpcBeside = false; // the NPC who rewards it can be talked to without a step
    bool takesScreen = false; // a talk, a question or a page opens as soon as the hero starts
    bool asksPlayer = false; // the start is a question or a page, and the hero waits until the player answers
    bool isRefusedByFight = false; // the hero fights, and a warp leads to the quest
  };
  std::vector<Quest> quests{}; // in the tracker's order

  // The hero is alive and no demon, in a town, a castle or an open field whose quest list is there, and no
  // page, lesson or answer is pending.
  bool isReady = true;
  bool isScreenTaken = false; // by a page, a talk, a lesson or a question
  bool isInField = false;
  bool isInCastle = false; // the player is asked before the hero leaves it
  bool isInDanger = false; // the hero fights, or is outside the safe zone of his field
  bool goesOn = true; // the player has switched on automatic quests
  bool isNewcomer = false; // below level 10
  bool needsFightLesson = false; // the lesson in fighting by hand is due
  bool hasNews = false; // banners are shown or about to be
  bool showsQuests = true; // the tracker is visible
  std::int32_t followed = 0; // quest that is the hero's goal; 0: none
  bool goesToPlace = false; // a place on the map is the hero's goal
  bool isWalking = false; // towards his goal
  bool isOnAuto = false;
  bool isOnPlayersAuto = false; // switched on by the player, who alone ends it
  bool isPreyGone = false; // the hero has fought on AUTO, and no monster is near any more
  bool isSteered = false; // by the player, with the joystick
  bool isInFight = false;
  bool hasInput = false; // the player touches the screen or presses a key
};

// Decides what the hero does next by himself. src/features/quest/README.md has the two tables that this class
// follows: one function for each event that changes the plan, and `Next` for the errands.
class Errands {
 public:
  enum class Kind { OfferFightLesson, Thanks, WalkOn, NextQuest, HandIn, Hint, GoToSafety };
  struct Errand {
    Kind kind;
    std::int32_t quest = 0; // 0: none
    bool operator==(const Errand&) const = default;
  };

  // Returns the errand that the hero starts now, if there is one. Call this several times a second.
  std::optional<Errand> Next(const HeroNow& now, double seconds);

  // The hero goes on with the next quest of this group, unless he has another plan: he was rewarded for such
  // a quest, a lesson has left him idle, or the player has switched on automatic quests.
  void GoOn(QuestRepeatType group = QuestRepeatType::MISSION_MAIN);
  // The player has put the hero on AUTO or has refused a gate's question, or the server a hand-in.
  void Forget() { plan = Plan::Nothing; }
  void WalkStopped(std::int32_t quest); // a window has stopped the hero's walk; 0: to a place on the map
  void GoesToStage(std::int32_t quest); // the player has agreed to play a stage for this quest
  void Tapped(const HeroNow::Quest& quest); // by the player
  void RefusedByFight(const HeroNow::Quest& quest); // the hero leaves the fight for the quest
  void SentElsewhere(const HeroNow& now); // by the player: to a place on the map, by a ticket or to a friend
  void EnteredScene(const HeroNow& now); // call this with the scene's first quest list
  void SetOut(std::int32_t quest); // the hero has set out for the quest after a talk
  void Fell();
  // The player was asked whether the hero leaves this castle, although no errand has begun.
  void AskedToLeave() { hasAskedToLeave = true; }

  // Returns true if this is the last quest for which the hero has set out by himself.
  bool HasSetOutFor(std::int32_t quest) const { return quest == setOutFor; }
  // Returns true if the hero has set out for the quest a moment ago. A late tap on it would stop him.
  bool HasJustSetOut(std::int32_t quest) const;
  // Returns true if the player has had some peace since the last page, talk, lesson or question. Only then
  // may the next one open by itself.
  bool HasLeftInPeace() const { return attention.HasPeace(); }

 private:
  enum class Plan { Nothing, WalkOn, NextQuest, AfterStage };

  void PlanNext(QuestRepeatType group, std::int32_t quest = 0);
  void UpdatePlan(const HeroNow& now);
  std::optional<Errand> Due(const HeroNow& now) const;
  bool IsOffered(const HeroNow::Quest& quest) const;
  bool MayBegin(const HeroNow::Quest& quest) const;
  const HeroNow::Quest* NextOf(const HeroNow& now) const;
  bool IsFreeFor(const Errand& errand, const HeroNow& now) const;
  void Start(const Errand& errand, const HeroNow& now);

  Plan plan = Plan::Nothing;
  std::int32_t planned = 0; // the plan's quest; 0: a place on the map, or any quest of `nextGroup`
  QuestRepeatType nextGroup = QuestRepeatType::MISSION_MAIN; // kind of quest for the plan NextQuest
  std::set<std::int32_t> leftToPlayer; // quests that are done, and that the hero doesn't hand in by himself

  Attention attention;
  std::optional<Errand> awaited; // first errand that is due, while the hero isn't free for it yet or rests
  double rested = 0; // seconds for which the hero has been free for it
  std::int32_t setOutFor = 0; // quest for which the hero last set out by himself
  double sinceSetOut = 0; // seconds
  double withoutPrey = 0; // seconds for which the hero has hunted for no quest, without a monster nearby
  bool isSent = false; // the player has sent the hero somewhere, and that order isn't over
  bool isFleeing = false; // on his way to the middle of the safe zone
  bool hasSeenScene = false;
  bool hasAskedToLeave = false; // the player was asked whether the hero leaves this castle
  bool hasToldWhy = false; // the player has read why the hero stands, and nothing has changed since
};
