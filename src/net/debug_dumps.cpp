/*
 * Writes the text to the log at the warning level.
 */
#include "core/common_method.h"
#include "engine/base/log.h"

void CommonMethod::Debug(std::string_view text) {
  Log(LogLevel::Warning, text);
}
