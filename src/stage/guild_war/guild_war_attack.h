#pragma once

class UnitData;
struct Receive_Guild_War_Battle_Start;

// Loads the battle against the clicked member, with the defence and heroes that the server has sent. If the
// defence makes no sense, shows a popup instead.
void EnterGuildWarBattle(const Receive_Guild_War_Battle_Start& start);

// Returns true if the unit is the hero of the clicked member.
bool IsDefendingHero(const UnitData& unit);
