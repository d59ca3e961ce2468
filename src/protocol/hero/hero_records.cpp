/*
 * Turns a server address into text, preferring its host name.
 */
#include "protocol/hero/hero_records.h"

#include <fmt/ranges.h>

std::string SOCKADDR_INET::GetIP() const {
  return hostName.empty() ? fmt::format("{}", fmt::join(address, ".")) : hostName;
}
