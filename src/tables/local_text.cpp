#include "core/common_method.h"

std::string CommonMethod::GetLocalText(std::string_view id) {
  return std::string(id);
}

std::string CommonMethod::GetLocalTextPacketError(std::int32_t id) {
  return std::to_string(id);
}

std::string CommonMethod::GetLocalTextPacketError(std::string_view id) {
  return std::string(id);
}
