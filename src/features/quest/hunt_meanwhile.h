#pragma once

// The hunt of a hero whose quests wait for the player. He hunts on AUTO, in a field or castle with the
// strongest monsters of his level. After two falls there, he goes to weaker ones until he has grown. While he
// waits for a boss to whom the player has sent him, he hunts where he is.

bool MayHuntMeanwhile(); // returns true if there is such a place, and the hero isn't hunting there yet
void HuntMeanwhile(); // goes there, or begins to hunt
void NoteFall(); // call this when the hero falls
void NotePlayersHunt(); // notes where the player lets the hero hunt; call this several times a second
// Returns true if the hero has come to this castle for such a hunt. Then he leaves it without asking.
bool HasComeToHunt();
