#pragma once
#include <cstdint>
#include <optional>

// Destinations of the guides: the values of page_type in their tables.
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

// Returns the level that a hero needs to go there, or `nullopt` if the tables don't have the destination.
std::optional<int> OpenLevelOf(GoPageType page);
// Returns the level from which the hero can wear a weapon that he can craft, or 0 if he can already.
int CraftedWeaponsWornFrom();
// Opens the destination's window, or takes the hero there if he doesn't fight. The guides themselves handle
// places on the map.
void GoTo(GoPageType page);
