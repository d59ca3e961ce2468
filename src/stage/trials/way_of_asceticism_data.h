#pragma once

struct Receive_Basic_Info_Week;

// The trials, as the server last told.
// Not built yet.
class WayOfAsceticismData {
 public:
  static void Reset() {}
  static void Init(const Receive_Basic_Info_Week&) {}
  static void InitGameStart() {}
};
