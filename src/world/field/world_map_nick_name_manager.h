#pragma once
#include <memory>

// The name plates of a scene's monsters and NPCs.
// Not built yet.
class WorldMap_NickNameManager {};
