#pragma once

// State of the hero and of a quest on which the meaning of a tap depends. `TapQuest` fills it in.
struct QuestTap {
  enum class Hero { Stands, Walks, HuntsOnAuto, IsWarped, IsDead };
  enum class Followed { None, This, Other };

  Hero hero = Hero::Stands;
  Followed followed = Followed::None; // quest that the hero follows

  // The tapped quest.
  bool isDone = false; // its task is done, but the hero hasn't been rewarded
  bool mayHuntOn = false; // hunting on raises its reward, and the player's settings put hunting first
  bool isAtReward = false; // the hero stands beside the NPC who rewards it
  bool isHandedInHere = false; // the player hands it in where the hero is, without an NPC
  bool asksForLevel = false; // it is accepted, and only asks for a higher level
};

enum class TapMeaning {
  Nothing,
  Stop, // the hero stops
  ShowReward, // opens the window in which the player hands in the quest
  ShowQuest, // opens the quest's window
  AskToReturn, // asks whether the hero hunts on or goes to the NPC
  AskToHunt, // asks whether the hero goes back to the hunt or to the NPC
  Begin, // `BeginQuest` in quest_tap.h
};

TapMeaning MeaningOf(const QuestTap& tap);
