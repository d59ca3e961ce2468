#pragma once
#include <cstdint>

// Thirty-two flags. Their owner decides what they mean.
class UI_Status {
 public:
  void SetStatus(int flag_, bool value_) {
    if (flag_ <= lastFlag) status = value_ ? status | Bit(flag_) : status & ~Bit(flag_);
  }
  bool GetStatus(int flag_) const { return (status & Bit(flag_)) != 0; }

  std::int32_t status = 0;

 private:
  static constexpr int lastFlag = 31;
  static std::int32_t Bit(int flag) { return 1 << (flag & lastFlag); }
};
