#pragma once

// Requests whether the player still has to attend his guild today, which the menu marks.
void AskForGuildAttendance();
// Requests the guild's gold and seals, which pay for raids. Does nothing outside the guild's lobby, because
// only the lobby shows them.
void LoadGuildWealth();
// Copies the guild's gold and seals into UserInfo, where windows and prices look for them.
void KeepGuildPurse();
