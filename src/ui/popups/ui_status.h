/*
 * Packs on/off flags into one integer, a bit each; setting a flag above 31 changes nothing.
 */
#pragma once
#include <cstdint>

// Thirty-two flags. Their owner decides what they mean.
class UI_Status {
 public:
  void SetStatus(int flag, bool value) {
    if (flag <= lastFlag) status = value ? status | Bit(flag) : status & ~Bit(flag);
  }
  bool GetStatus(int flag) const { return (status & Bit(flag)) != 0; }

  std::int32_t status = 0;

 private:
  static constexpr int lastFlag = 31;
  // The mask keeps the shift within 0 to 31, which C++ requires for this width.
  static std::int32_t Bit(int flag) { return 1 << (flag & lastFlag); }
};
