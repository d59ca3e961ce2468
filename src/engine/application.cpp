#include "engine/application.h"

namespace {

bool hasQuit = false;

} // namespace

void QuitApplication() {
  hasQuit = true;
}
bool HasQuit() {
  return hasQuit;
}
