#pragma once
#include <cstdlib>

// The number that a variable of the environment gives, by which a short test becomes a long one.
inline int Setting(const char* variable, int otherwise) {
  const char* text = std::getenv(variable);
  return text ? std::atoi(text) : otherwise;
}
