#pragma once
// Platform headers that most of the game's files use. A change to one of them rebuilds the whole game, so
// only add headers that rarely change.
#include <deque>
#include <filesystem>
#include <ranges>
#include <set>

#include "engine/base/enum_names.h"
#include "engine/base/format.h"
#include "engine/base/game_time.h"
#include "engine/base/handlers.h"
#include "engine/base/log.h"
#include "engine/precompiled.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"
