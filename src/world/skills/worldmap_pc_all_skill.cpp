#include "world/skills/worldmap_pc_all_skill.h"

#include "engine/scene/kind.h"

COMPONENT(Worldmap_PC_AllSkill);
