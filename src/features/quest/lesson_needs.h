#pragma once

struct QuestInfo;

// Returns true if a monster is near the player's hero, so that he can try what a lesson about fighting
// teaches.
bool IsPreyNear();
// Returns true if the hero is outside the safe zone of a field, where monsters would attack him during a
// lesson.
bool IsInDanger();
// Returns true if the quest's NPC has sent the hero on, and the player needs a lesson for that. Lessons that
// are a quest of their own start in another way.
bool IsTaughtAfterTalk(const QuestInfo& quest);
