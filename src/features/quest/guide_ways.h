#pragma once
#include <cstdint>
#include <optional>

// Where the guides lead to: their tables' page_type.
enum class GoPageType : std::int32_t {
  NONE,
  STORY,
  MINE,
  MAKEITEM,
  COLLECTIONBOOK,
  DAYDUNGEON,
  MUTU,
  PVP,
  MARKET,
  BASEMAPOBJECT,
  INVEN,
  STORE,
  SKILL,
  SINGLEDUNGRON,
  JOBUPGRADE,
  NICKTITLE,
  WORLDREGION,
  BOSSGUIDE,
  BOSSMAP
};

// The level from which on a hero may go there; none for what the tables don't know.
std::optional<int> OpenLevelOf(GoPageType page);
// It is a window, from which the way back leads to the guide.
bool LeadsBack(GoPageType page);
// Opens its window. The places on the map are the guides' own.
void GoTo(GoPageType page);
