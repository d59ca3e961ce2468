#pragma once

// Whether the player has yet to attend his guild today, which the menu marks.
void AskForGuildAttendance();
// The guild lobby shows its gold and seals, which a raid costs.
void LoadGuildWealth();
// So do the purse and whatever is paid from the guild's.
void KeepGuildPurse();
