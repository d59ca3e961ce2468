/*
 * Collects functions in a list as ResetOnSignIn objects are constructed, and ResetAll calls them
 * in that order.
 */
#include "player/reset_on_sign_in.h"

#include <vector>

namespace {

// A static inside a function exists before its first use, so objects in other files can register
// in whichever order the files are initialised.
std::vector<ResetOnSignIn::PutBack>& All() {
  static std::vector<ResetOnSignIn::PutBack> all;
  return all;
}

} // namespace

ResetOnSignIn::ResetOnSignIn(PutBack putBack) {
  All().push_back(putBack);
}

void ResetOnSignIn::ResetAll() {
  for (const PutBack putBack : All()) putBack();
}
