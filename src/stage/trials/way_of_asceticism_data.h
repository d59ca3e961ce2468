#pragma once

// The trials, as the server last told.
// Not built yet.
class WayOfAsceticismData {
 public:
  static void Reset() {}
};
