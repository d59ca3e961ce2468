#pragma once

// What the hero has gained and the player hasn't looked at yet; red dots tell of it.
// ThisHero().Of<UnseenGains>() are those of the hero who plays.
struct UnseenGains {
  bool skillPoints = false, statPoints = false, classStep = false;
};

// Keeps it, and tells of Change::Gains.
void NoteGain(bool UnseenGains::* gain, bool isUnseen);
