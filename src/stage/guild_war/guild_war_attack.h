#pragma once

class UnitData;
struct Receive_Guild_War_Battle_Start;

// Takes defence and heroes from the server's word, and loads the battle against the clicked member. A defence
// that makes no sense is told in a popup instead.
void EnterGuildWarBattle(const Receive_Guild_War_Battle_Start& start);

// Whether that is the hero of the clicked member.
bool IsDefendingHero(const UnitData& unit);
