/*
 * Sends developers' text straight to the engine's log, past the level and groups of LogMgr.
 */
#include "core/common_method.h"
#include "engine/base/log.h"
#include "engine/base/text_parts.h"

void CommonMethod::Debug(std::string_view text) {
  Log(LogLevel::Warning, text);
}
