#pragma once

namespace CommonMethod {

void GoShop(bool missionStore = false, int category = -1);
void GoMissionStore();
void GoPopupShop(int index);

} // namespace CommonMethod
