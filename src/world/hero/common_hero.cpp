/*
 * Implements what heroes share in towns and fields: the seat on a mount, the job step, buff groups
 * and the speech bubble.
 */
#include "world/hero/common_hero.h"

#include "core/global_util.h"
#include "gear/hero/ui_upgrade_class.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/world_hero.h"
#include "world/travel/vehicle_manager.h"

bool CommonHero::SitsHigh() const {
  if (!IsRiding() || vehicleID == 0 || !GlobalUtil::GetVehicleManager()) return false;
  const int group = VehicleManager::GetGroupID(vehicleID);
  // Only whole thousands from 1000 to 5000 pass: 3000 does, 3001 and 6000 don't.
  return group >= 1000 && group <= 5000 && group % 1000 == 0;
}

void CommonHero::SetHeroJobUpgradeUI(int jobStep) {
  SetJobStep(jobStep);
  // Comes after `SetJobStep`, so that a window on screen is redrawn with the step already set.
  if (const auto window = UI_UpgradeClass::instance; window && window->Object().Shown())
    window->UpdateAllUI();
}

bool CommonHero::CheckGroupBuffID(std::int32_t buffID, std::int32_t groupID) const {
  return buffState && buffState->CheckGroupBuffID(buffID, groupID);
}

void CommonHero::RemoveSpeechBubble() {
  ReleaseSpeechBubble(speech_bubbleKey);
}
