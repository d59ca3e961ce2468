#pragma once

// Gains of the hero that the player hasn't looked at yet, for the red dots. ThisHero().Of<UnseenGains>() has
// those of the current hero.
struct UnseenGains {
  bool skillPoints = false, statPoints = false, classStep = false;
};

// Sets the flag, and reports Change::Gains.
void NoteGain(bool UnseenGains::* gain, bool isUnseen);

// Call NoteSkillPoints when the server reports a new skill point, and SeeSkillPoints when the player looks at
// his skills. The server also reports free points that he has seen already, after each change of the server.
void NoteSkillPoints();
void SeeSkillPoints();

// Returns true if the hero has got stat points that the player hasn't seen. The edition KW has none to
// distribute.
bool HasUnseenStatPoints();
