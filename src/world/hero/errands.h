#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "tables/rows/kinds/quest_kinds.h"

// State of the hero on which errands depend. `LookAtHero` fills it in.
struct HeroNow {
  // A quest in the tracker.
  struct Quest {
    std::int32_t id = 0;
    QuestRepeatType group = QuestRepeatType::MISSION_MAIN;
    bool isDone = false; // its task is done, but the hero hasn't been rewarded
    bool isHunt = false;
    bool needsPlayer = false; // only the player begins it, such as a lesson or a raid
    bool awaitsThanks = false; // its NPC wants to thank the hero, who comes back for that
    bool isNpcHere = true; // the NPC who rewards it is in this scene, or there is none
    bool isNpcBeside = false; // the NPC who rewards it can be talked to without a step
    bool takesScreen = false; // a talk, a question or a page opens as soon as the hero starts
    bool asksPlayer = false; // and the hero can't go on before the player has answered
  };
  std::vector<Quest> quests{}; // in the tracker's order

  // The hero is alive, in a town, a castle or an open field whose quest list is there, and no page, lesson or
  // answer is pending.
  bool isReady = true;
  bool isScreenTaken = false; // by a page, a talk, a lesson or a question
  bool isInField = false;
  bool isLedToCastle = false; // the player has led the hero to this castle, and is asked before he leaves it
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
  bool isLeaving = false; // the hero ends a fight on AUTO before he leaves this place
  bool isSteered = false; // by the player, with the joystick
  bool isInFight = false;
  bool hasInput = false; // the player touches the screen or presses a key
  bool isPlayerAway = false; // the player has touched nothing for a while
  bool leavesUnanswered = false; // the player is away and hasn't answered the last question
  bool awaitsBoss = false; // the player has sent the hero here because a boss comes
  bool mayHunt = false; // there is a hunting ground for the hero, and he isn't hunting there yet
};

// Decides what the hero does next by himself. src/features/quest/README.md has the two tables that this class
// follows: one function for each event that changes the plan, and `Next` for the errands.
//
// The plan is the only state. Whether the hero walks, hunts or is taught comes from `HeroNow`.
class Errands {
 public:
  enum class Kind { OfferFightLesson, Thanks, WalkOn, NextQuest, HandIn, Hint, Hunt };
  struct Errand {
    Kind kind;
    std::int32_t quest = 0; // 0: none
    bool operator==(const Errand&) const = default;
  };

  // Returns the errand that the hero starts now, if there is one. Call this several times a second.
  std::optional<Errand> Next(const HeroNow& now, double seconds);

  // The player has switched on automatic quests, a lesson has left the hero idle, or he is about to leave for
  // one. He goes on with the main quest.
  void GoOn();
  void HandedIn(QuestRepeatType group); // the server has rewarded the hero for a quest of this group
  void Refused(); // the server has refused a hand-in, or the player a gate's question
  void WalkStopped(std::int32_t quest); // a window has stopped the hero's walk; 0: to a place on the map
  void GoesToStage(std::int32_t quest); // the player has agreed to play a stage for this quest
  void Tapped(const HeroNow::Quest& quest); // by the player
  void PressedAuto(bool isOn); // call this when the player has pressed AUTO; `isOn`: AUTO is on now
  void SentElsewhere(const HeroNow& now); // by the player: to a place on the map, by a ticket or to a friend
  void EndHunt(); // call this when the player gives the hero another command that ends his hunt
  void EnteredScene(const HeroNow& now); // call this with the scene's first quest list
  void SetOut(std::int32_t quest); // the hero has set out for the quest after a talk
  void Fell();

  // Returns true if the hero has set out for the quest a moment ago. A late tap on it would stop him.
  bool HasJustSetOut(std::int32_t quest) const;
  // Returns true if the player has had some peace since the last page, talk, lesson or question. Only then
  // may the next one open by itself.
  bool HasLeftInPeace() const;
  // Returns true if the hero hunts because only the player can do more. Any other errand may end that hunt.
  bool HuntsMeanwhile() const { return huntsMeanwhile; }

 private:
  enum class Plan { Nothing, WalkOn, NextQuest, AfterStage };

  void Forget() { plan = Plan::Nothing; }
  void FollowHunt(const HeroNow& now, double seconds);
  void GoOnWith(QuestRepeatType group);
  void GoOnIfNothingPlanned(QuestRepeatType group);
  void UpdatePlan(const HeroNow& now);
  void TryAgain(const HeroNow& now, double seconds);
  void NoteAnswer(const HeroNow& now);
  std::optional<Errand> Due(const HeroNow& now) const;
  const HeroNow::Quest* NextOf(const HeroNow& now) const;
  bool IsFreeFor(const Errand& errand, const HeroNow& now) const;
  void Start(const Errand& errand, const HeroNow& now);
  bool MayBegin(const HeroNow::Quest& quest, const HeroNow& now) const;
  bool HasToStay(const HeroNow& now) const;

  Plan plan = Plan::Nothing;
  std::int32_t planned = 0; // quest of the plans WalkOn and AfterStage
  QuestRepeatType nextGroup = QuestRepeatType::MISSION_MAIN; // kind of quest for the plan NextQuest
  std::set<std::int32_t> leftToPlayer; // quests that are done, and that the hero doesn't hand in by himself

  std::optional<Errand> awaited; // first errand that is due, while the hero isn't free for it yet or rests
  double rested = 0, newsSeconds = 0, sinceSetOut = 0, sinceInput = 0;
  double peace = 0; // seconds since the last page, talk, lesson or question ended
  std::int32_t setOutFor = 0; // quest for which the hero last set out by himself
  std::int32_t asked = 0; // quest that has begun with a question or a page; 0: none, or it is closed
  bool isAsking = false; // the question or page of the quest `asked` is open
  std::set<std::int32_t> declined; // quests whose question the player has closed in this scene
  bool hasSeenScene = false;
  bool hasAskedToLeave = false; // the player has been asked whether the hero leaves this castle
  bool hasToldWhy = false; // the player has read why the hero stands, and nothing has changed since
  bool huntsMeanwhile = false;
  // The player has left the hero on AUTO. If anything but a command ends that, the hero hunts on while the
  // player is away.
  bool isLeftHunting = false;
  double sinceCommand = 0; // seconds since the last command that ends a hunt
  double secondsSteered = 0; // seconds for which the player has steered the hero since he was on AUTO
  double secondsWatched = 0; // seconds for which a present player has let the hero stand
  double untilNextTry = 0; // seconds until an absent player's hero tries again what he has left to the player
};
