#pragma once

// The sealed memories, as the server last told.
// Not built yet.
class SealedMemoryData {
 public:
  static void Init() {}
};
