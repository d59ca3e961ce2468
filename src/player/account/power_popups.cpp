/*
 * Turns calls into common events for the popups. The two that open a popup fill in the event's
 * parameters, while the one that closes it posts an event without any.
 */
#include "player/account/power_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "player/items/item_identity.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenImmediatelyEquipItem(std::int32_t tableId,
                                                       std::shared_ptr<BaseEquipItem> item) {
  // This has to be a reference. The fields are set after CommonPayload has returned, and values
  // written to a copy would be lost.
  auto& param = CommonPayload<EventParamImmediatelyEquipItem>(OpenImmediatelyEquipItem);
  param.table_id = tableId;
  param.equip_Item = std::move(item);
}

void CommonMethod::CreateEventOpenIncreasedCombatPower(std::int32_t combatPower, std::int32_t increase,
                                                       bool isInven, bool isLevelup) {
  // The same holds here: fill the event's own parameters.
  auto& param = CommonPayload<EventParamCombatPowerIncrease>(OpenCombatPowerIncrease);
  param.combat_power = combatPower;
  param.creased_combatpower = increase;
  param.isInven = isInven;
  param.isLevelup = isLevelup;
}

void CommonMethod::CreateEventCloseIncreasedCombatPower() {
  PostCommonEvent(CloseCombatPowerIncrease);
}
