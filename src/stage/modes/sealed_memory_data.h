#pragma once

// What the web server says of their stages.
// Not built yet.
struct RES_SEAL_STONE_STAGE_INFO {};

// The sealed memories, as the server last told.
// Not built yet.
class SealedMemoryData {
 public:
  static void Init() {}
  static void Init(const RES_SEAL_STONE_STAGE_INFO& /*stages*/) {}
};
