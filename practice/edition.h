#pragma once

namespace practice {

// The edition of its clients, as world.Of<Edition>(): some things cost others in KW.
struct Edition {
  bool isKw = false;
};

} // namespace practice
