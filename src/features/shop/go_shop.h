#pragma once

namespace CommonMethod {

void GoShop(bool missionStore = false, int category = -1);
void GoMissionStore();
void GoPopupShop(int index);
inline int showshopcategory = -1; // where the shop opens; -1 leaves it to the shop

} // namespace CommonMethod
