#pragma once
#include <cstdlib>

// Returns the number in an environment variable, or `otherwise` if it isn't set. Such variables turn short
// tests into long ones.
inline int Setting(const char* variable, int otherwise) {
  const char* text = std::getenv(variable);
  return text ? std::atoi(text) : otherwise;
}
