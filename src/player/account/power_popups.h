#pragma once
#include <cstdint>
#include <memory>

struct BaseEquipItem;

// Popups about better equipment and higher power. The records open them.
namespace CommonMethod {

void CreateEventOpenImmediatelyEquipItem(std::int32_t tableId, std::shared_ptr<BaseEquipItem> item);
void CreateEventOpenIncreasedCombatPower(std::int32_t combatPower, std::int32_t increase, bool isInven,
                                         bool isLevelup);
void CreateEventCloseIncreasedCombatPower();

} // namespace CommonMethod
