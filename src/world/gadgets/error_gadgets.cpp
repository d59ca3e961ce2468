// Gadgets whose use the server has refused to the player.
#include "core/settings/game_option.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

constexpr double barredSeconds = 60;

std::string LogKey(std::uint32_t gadgetID) {
  return Format("errorGadgets {0}", gadgetID);
}

} // namespace

// Takes the gadget that the player's hero is linked to. One that is already listed is left alone,
// so a repeated refusal neither restarts its time nor adds a second entry.
void WorldMap_GagetManager::AddErrorGadgets() {
  const auto hero = FieldHero();
  if (!hero || !hero->gadgetController) return;
  const std::uint32_t id = hero->gadgetController->objectID;
  if (IsErrorGadgets(id)) return;
  errorGadgets.push_back({id, RealTime()});
  if (GameOption::instance) GameOption::instance->AddScreenLog(LogKey(id), std::to_string(id));
}

bool WorldMap_GagetManager::IsErrorGadgets(std::uint32_t gadgetID) {
  return std::ranges::count(errorGadgets, gadgetID, &ErrorGadget::objectID) > 0;
}

void WorldMap_GagetManager::RemoveErrorGadgets(std::uint32_t gadgetID) {
  const auto removed =
      std::erase_if(errorGadgets, [=](const auto& error) { return error.objectID == gadgetID; });
  if (removed > 0 && GameOption::instance) GameOption::instance->RemoveScreenLog(LogKey(gadgetID));
}

// Goes through RemoveErrorGadgets instead of emptying the list directly, so that the screen log
// loses its lines too.
void WorldMap_GagetManager::ClearErrorGadgets() {
  while (!errorGadgets.empty()) RemoveErrorGadgets(errorGadgets.front().objectID);
}

// New entries go to the end, so the oldest is in front and the loop can stop at the first one
// still barred. With entries from seconds 10 and 30, at second 75 the first goes (65 > 60) and the
// second stays (45).
void WorldMap_GagetManager::ExpireErrorGadgets() {
  while (!errorGadgets.empty() && RealTime() - errorGadgets.front().time > barredSeconds)
    RemoveErrorGadgets(errorGadgets.front().objectID);
}
