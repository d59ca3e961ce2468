#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <string_view>

#include "protocol/packet.h"

using EventFunction = std::function<void(const std::shared_ptr<ReceivePacket>& reply)>;

// Windows that wait for the answer to a request leave a function here. It runs once, with the first reply of
// that name; a request that the server refuses never gets one.
class PacketProcessResult {
 public:
  // The key is the name of the reply's id, such as "SM_GUILD_INFO".
  static void RegisterCallBack(std::string_view key, EventFunction function);
  // The same for a function that takes the message itself.
  template <std::derived_from<ReceivePacket> Reply>
  static void RegisterCallBack(std::string_view key, std::function<void(const Reply&)> function) {
    RegisterCallBack(key, [function = std::move(function)](const std::shared_ptr<ReceivePacket>& reply) {
      if (const auto* message = dynamic_cast<const Reply*>(reply.get())) function(*message);
    });
  }

  // True when someone waited for the reply.
  static bool RecvResult(std::string_view key, const std::shared_ptr<ReceivePacket>& reply);
};
