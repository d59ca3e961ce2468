#pragma once

// Tells what each level has opened that the hero has reached since the former one: he may rise by several.
void TellUnlocks(int formerLevel, int level);
