#pragma once
#include <cstdint>

struct Receive_Basic_Info_Memory;

// What the web server says of their stages.
// Not built yet.
struct RES_SEAL_STONE_STAGE_INFO {};

// The sealed memories, as the server last told.
// Not built yet.
class SealedMemoryData {
 public:
  static void Init() {}
  static void Init(const RES_SEAL_STONE_STAGE_INFO& /*stages*/) {}
  static void Init(const Receive_Basic_Info_Memory&) {}

  static inline std::int32_t selected_stage_id = 0;
};
