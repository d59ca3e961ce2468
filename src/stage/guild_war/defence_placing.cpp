// Placing the defence of the player's guild.
#include <algorithm>
#include <numeric>

#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "stage/guild_war/ui_guild_war_data.h"

namespace {

using enum GuildStrengthType;
using Mercenaries = UI_GuildWarData::Mercenaries;

// Returns the units, the best first.
Mercenaries Ranked(Mercenaries units) {
  // The pair compares levels first; at equal levels the negated id puts the smaller id first. Two
  // units of level 5 with ids 3 and 7 compare as (5, -3) and (5, -7), so id 3 comes first.
  std::ranges::sort(units, std::greater(),
                    [](const auto& unit) { return std::pair(unit->level, -std::int64_t{unit->id}); });
  return units;
}

// Returns the tower of a soldier's place: place 301 is the first soldier of the third tower.
std::int32_t TowerOf(std::int32_t place) {
  return place > 100 && place < 10000 ? place / 100 : place;
}

} // namespace

UI_GuildWarData::SharedMercenary UI_GuildWarData::GetSelectedPreparedMercenary(GuildStrengthType type) {
  return dic_selected_prepared_mercenary[type];
}

// A unit that already reports IsSelected() clears the pick instead of setting it, and so does
// null.
void UI_GuildWarData::SetSelectedPreparedMercenary(GuildStrengthType type, const SharedMercenary& unit) {
  SharedMercenary& picked = dic_selected_prepared_mercenary[type];
  picked = unit && unit->IsSelected() ? nullptr : unit;
}

void UI_GuildWarData::AllocateMercenary(GuildStrengthType type, std::int32_t place) {
  // The place is emptied first so that two generals don't share it. This happens even if no
  // general is picked; the place then just becomes free.
  if (type == General) RelieveMercenary(General, place);
  const SharedMercenary picked = GetSelectedPreparedMercenary(type);
  if (!picked) return;
  if (type == General) {
    picked->location = place;
  } else if (type == Soldier) {
    // A soldier can only be placed on a tower.
    if (Location* location = OwnLocation(TowerOf(place)); location && location->tower)
      location->soldier = picked;
  } else {
    // A place without an entry gets one. The entry is looked up again afterwards, because
    // push_back may move the elements of the list. A soldier who is already there stays when the
    // tower is replaced.
    if (!OwnLocation(place)) own.lst_location.push_back({place, nullptr, nullptr});
    OwnLocation(place)->tower = picked;
  }
}

void UI_GuildWarData::RelieveMercenary(GuildStrengthType type, std::int32_t place) {
  if (type == General) {
    if (const SharedMercenary general = GetMercenary(General, place, false)) general->location = NotAllocated;
    return;
  }
  Location* location = OwnLocation(type == Soldier ? TowerOf(place) : place);
  if (!location)
    return LogMgr::LogWarning(LogEnum::Default, "UI_GuildWarData RelieveMercenary : no place {}", place);
  // The soldier goes in both cases, since he can't stay without the tower. The entry itself
  // remains with null units, so a place can have an entry and still be empty.
  location->soldier = nullptr;
  if (type == Tower) location->tower = nullptr;
}

void UI_GuildWarData::AutoAllocate() {
  const Mercenaries towers = Ranked(GetMercenaries(Tower, false)),
                    soldiers = Ranked(GetMercenaries(Soldier, false));
  // Nothing has been changed yet, so the old defence stays if there is no tower or no soldier to
  // place.
  if (towers.empty() || soldiers.empty()) return;
  own.lst_location.clear();
  for (std::int32_t place = 1; place <= std::int32_t{TOWER_NUM}; ++place)
    own.lst_location.push_back({place, towers.front(), soldiers.front()});

  Mercenaries generals = Ranked(GetMercenaries(General, false));
  for (const SharedMercenary& general : generals) general->location = NotAllocated;
  std::ranges::stable_partition(generals, &Mercenary::IsPlayer); // the player himself always takes part
  std::vector<std::int32_t> places(GENERAL_NUM);
  std::iota(places.begin(), places.end(), 1);
  // Generals take random places in list order until the places run out. Erasing a taken place
  // keeps a second general from getting it. With 5 places and 8 generals, the last 3 of the list
  // stay out.
  for (const SharedMercenary& general : generals) {
    if (places.empty()) break;
    const auto place = places.begin() + Random(0, static_cast<int>(places.size()));
    general->location = *place;
    places.erase(place);
  }
}

// The first missing part decides the result, so the player's own absence is reported before a lack
// of generals.
UI_GuildWarData::ResultToAllocate UI_GuildWarData::CheckSettingComplete() {
  if (GetAllocatedTower().size() != TOWER_NUM) return ResultToAllocate::MissingTower;
  if (GetAllocatedSoldier().size() != TOWER_NUM * MERCENARY_NUM_PER_TOWER)
    return ResultToAllocate::MissingSoldier;
  const SharedMercenary player = GetMercenaryByID(General, PlayerID, false);
  if (!player || !player->IsAllocated()) return ResultToAllocate::MissingPlayer;
  constexpr std::size_t fewestGenerals = 2;
  return GetAllocatedGeneral().size() < fewestGenerals ? ResultToAllocate::MissingGeneral
                                                       : ResultToAllocate::Success;
}

// The member pointer chooses between towers and soldiers. Places without such a unit are left out,
// so the size of the result counts only filled places.
UI_GuildWarData::Places UI_GuildWarData::PlacesOf(SharedMercenary Location::* unit) {
  Places places;
  for (const Location& location : own.lst_location) {
    if (location.*unit) places[location.location] = (location.*unit)->id;
  }
  return places;
}

UI_GuildWarData::Places UI_GuildWarData::GetAllocatedGeneral() {
  Places places;
  for (const SharedMercenary& general : GetMercenaries(General, false)) {
    if (general->IsAllocated()) places[general->location] = general->id;
  }
  return places;
}

void UI_GuildWarData::SetClickedAlloacatedGeneralIndex(std::int32_t place) {
  selected_allocated_general_index = place;
  // An empty place leaves the current pick as it was.
  if (const SharedMercenary general = GetMercenary(General, place, false))
    SetSelectedPreparedMercenary(General, general);
}

// The pointer leads into the list, so it must not be kept while entries are added or cleared.
UI_GuildWarData::Location* UI_GuildWarData::OwnLocation(std::int32_t place) {
  const auto location = std::ranges::find(own.lst_location, place, &Location::location);
  return location != own.lst_location.end() ? &*location : nullptr;
}
