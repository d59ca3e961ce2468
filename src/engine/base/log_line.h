#pragma once
#include <string>

#include "engine/base/log.h"

// As it is written: behind the name of its level, unless it only informs.
std::string LogLine(LogLevel level, std::string_view line);
// The same behind the time of day, with the line's end.
std::string TimedLogLine(LogLevel level, std::string_view line);
