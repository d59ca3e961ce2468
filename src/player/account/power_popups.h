#pragma once
#include <cstdint>
#include <memory>

struct BaseEquipItem;

// Popups about better equipment and higher power. The records open them.
namespace CommonMethod {

void CreateEventOpenImmediatelyEquipItem(std::int32_t table_id, std::shared_ptr<BaseEquipItem> item);
void CreateEventOpenIncreasedCombatPower(std::int32_t combat_power, std::int32_t creased_combatpower,
                                         bool isInven, bool isLevelup);
void CreateEventCloseIncreasedCombatPower();

} // namespace CommonMethod
