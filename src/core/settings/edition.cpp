/*
 * True only if a `GameOption` exists and its mode is KW.
 */
#include "core/settings/edition.h"

#include "core/settings/game_option.h"

bool IsKwEdition() {
  return GameOption::instance && GameOption::instance->servermode == e_Server_Mode::KW;
}
