#pragma once
#include <cstdint>

// A key that types a character is that character, letters in lower case.
enum class Key : std::int32_t {
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27, // also the back key of a phone
  Space = ' ',
  Delete = 127,
  F1 = 0x4000003A,
  F2,
  F3,
  F4,
  F5,
  F6,
  F7,
  F8,
  F9,
  F10,
  F11,
  F12,
  Home = 0x4000004A,
  PageUp,
  End = 0x4000004D,
  PageDown,
  Right,
  Left,
  Down,
  Up,
  LeftControl = 0x400000E0,
  LeftShift,
  LeftAlt,
  RightControl = 0x400000E4,
  RightShift,
  RightAlt,
};
