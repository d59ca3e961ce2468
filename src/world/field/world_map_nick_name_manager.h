#pragma once
#include <memory>

// The name plates of a scene's monsters and NPCs.
class WorldMap_NickNameManager {};
