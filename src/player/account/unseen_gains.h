#pragma once

// Gains of the hero that the player hasn't looked at yet, for the red dots. ThisHero().Of<UnseenGains>() has
// those of the current hero.
struct UnseenGains {
  bool skillPoints = false, statPoints = false, classStep = false;
};

// Sets the flag, and reports Change::Gains.
void NoteGain(bool UnseenGains::* gain, bool isUnseen);
