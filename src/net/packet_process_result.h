#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/scene/component.h"
#include "protocol/wire/packet.h"

enum class Ref_CmdResult : std::int32_t;

using EventFunction = std::function<void(const std::shared_ptr<ReceivePacket>& reply)>;
using ExceptionFunction = std::function<void(Ref_CmdResult code)>;

// Windows that wait for the answer to a request leave a function here. It runs once, with the first reply of
// that name.
class PacketProcessResult {
 public:
  // The component that waits, mostly `*this`: once it is gone its functions are silent. `std::nullopt` is for
  // functions that hold on to nothing.
  using Owner = std::optional<Ref<Component>>;

  // The key is the name of the reply's id, such as "SM_GUILD_INFO". The exception function runs in the
  // function's place when the server refuses the request: whoever locks something while waiting needs one.
  static void RegisterCallBack(std::string_view key, Owner owner, EventFunction function,
                               ExceptionFunction exceptionFunction = {});
  // The same for a function that takes the message itself.
  template <std::derived_from<ReceivePacket> Reply>
  static void RegisterCallBack(std::string_view key, Owner owner, std::function<void(const Reply&)> function,
                               ExceptionFunction exceptionFunction = {}) {
    const auto take = [function = std::move(function)](const std::shared_ptr<ReceivePacket>& reply) {
      if (const auto* message = dynamic_cast<const Reply*>(reply.get())) function(*message);
    };
    RegisterCallBack(key, owner, take, std::move(exceptionFunction));
  }

  // True when a function has run.
  static bool RecvResult(std::string_view key, const std::shared_ptr<ReceivePacket>& reply);
  static bool RecvResult(const std::shared_ptr<ReceivePacket>& reply); // under the name of its own id
  static bool RecvResult(std::string_view key, Ref_CmdResult code);
  // The server has answered the request with an error message: nobody waits for its reply any longer.
  static void RecvRefusal(WorldMap_CM_Protocol request, std::int32_t error);
  // Nobody who waits will be answered: the connection was lost.
  static void RefuseAll();
};
