#pragma once

namespace CommonMethod {

void GoShop(bool missionStore = false, int category = -1);
void GoMissionStore();
void GoPopupShop(int index);
// Opens the shop at the first goods that the active event makes cheaper or sells once more.
void GoShopEvent();

} // namespace CommonMethod
