/*
 * Holds the monsters still or releases them; the stage clock follows.
 */
#pragma once

namespace CommonMethod {

void MonsterPause(bool pause);
bool GetMonsterPause();

} // namespace CommonMethod
