#pragma once
#include "engine/base/enum_names.h"

// The classes of heroes, by the ids of their table rows.
NAMED_ENUM(E_CHARACTER, std::int32_t, LONG_SWARD = 10101001, Macho = 10102001, BOW = 10103001,
           SORCERER = 10104001, SHINMU = 10105001)
