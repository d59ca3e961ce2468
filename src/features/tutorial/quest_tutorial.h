#pragma once
#include <cstdint>

// The lessons that quests bring.
// Not built yet: the others.
enum class QuestTutorial : std::int32_t { PotionEquip = 4, BuffEquip = 6, QuestEquip = 7 };
