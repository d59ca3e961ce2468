#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>

#include "protocol/wire/packet.h"

enum class Ref_CmdResult : std::int32_t;

using EventFunction = std::function<void(const std::shared_ptr<ReceivePacket>& reply)>;
using ExceptionFunction = std::function<void(Ref_CmdResult code)>;

// Windows that wait for the answer to a request leave a function here. It runs once, with the first reply of
// that name; a request that the server refuses with an error message never gets one.
class PacketProcessResult {
 public:
  // The key is the name of the reply's id, such as "SM_GUILD_INFO". The exception function runs in the
  // function's place when the answer is nothing but a code.
  static void RegisterCallBack(std::string_view key, EventFunction function,
                               ExceptionFunction exceptionFunction = {});
  // The same for a function that takes the message itself.
  template <std::derived_from<ReceivePacket> Reply>
  static void RegisterCallBack(std::string_view key, std::function<void(const Reply&)> function,
                               ExceptionFunction exceptionFunction = {}) {
    const auto take = [function = std::move(function)](const std::shared_ptr<ReceivePacket>& reply) {
      if (const auto* message = dynamic_cast<const Reply*>(reply.get())) function(*message);
    };
    RegisterCallBack(key, take, std::move(exceptionFunction));
  }

  // True when a function has run.
  static bool RecvResult(std::string_view key, const std::shared_ptr<ReceivePacket>& reply);
  static bool RecvResult(std::string_view key, Ref_CmdResult code);
};
