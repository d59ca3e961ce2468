#pragma once
#include <string>

// The identifier under which this edition of the client is installed; its store gives it.
inline std::string applicationIdentifier;
