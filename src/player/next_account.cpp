/*
 * Collects callbacks from ForNextAccount objects and runs them in the order in which they were
 * registered.
 */
#include "player/next_account.h"

#include <vector>

namespace {

std::vector<ForNextAccount::PutBack>& All() {
  // Created at the first call, so that constants in other files can register during static
  // initialization, whichever file comes first.
  static std::vector<ForNextAccount::PutBack> all;
  return all;
}

} // namespace

ForNextAccount::ForNextAccount(PutBack putBack) {
  All().push_back(putBack);
}

void ForNextAccount::PutBackAll() {
  for (const PutBack putBack : All()) putBack();
}
