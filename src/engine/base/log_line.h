#pragma once
#include <string>

#include "engine/base/log.h"

// Returns the line with the name of its level in front, except for information.
std::string LogLine(LogLevel level, std::string_view line);
// Returns the line with the time of day and its level in front, and a line break at the end.
std::string TimedLogLine(LogLevel level, std::string_view line);
