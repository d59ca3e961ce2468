#pragma once

namespace CommonMethod {

void GoShop(bool missionStore = false, int category = -1);
void GoMissionStore();
void GoPopupShop(int index);
// Opens the shop at the first goods that the active event lowers or sells again.
void GoShopEvent();

} // namespace CommonMethod
