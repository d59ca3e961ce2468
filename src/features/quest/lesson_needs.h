#pragma once

struct QuestInfo;

// Returns true for the lesson about AUTO, which needs monsters nearby. It may interrupt a hunt.
bool IsTaughtInFights(const QuestInfo& quest);
// Reports lessons to the server whose deed the player is doing without them, so that their quests count it.
// Call this often, with the seconds since the last call.
void ReportSelfTaught(double seconds);
// Returns true if the hero is outside the safe zone of a field, where monsters would attack him during a
// lesson.
bool IsInDanger();
// Returns true if the quest's NPC has sent the hero on, and the player needs a lesson for that. Returns false
// in castles, the mine and battles, from where a lesson might lead to a game mode that can't be entered.
// Lessons that are a quest of their own start in another way.
bool IsTaughtAfterTalk(const QuestInfo& quest);
