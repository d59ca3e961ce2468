#pragma once
#include <cstdint>
#include <string>

#include "core/helpers/hook.h"

enum class Ref_CmdResult : std::int32_t;

// The connection to the world, and what is asked by it in town and field alike.
namespace CommonMethod {

void Disconnect_WorldMap();
// Offers the way back to the sign-in when the web server can't be reached.
void WebRevonnect(Ref_CmdResult code);
void SendServerSelect(int worldIndex, const std::string& worldName);
inline constinit Hook<void()> ItemListReLoadToServer;

} // namespace CommonMethod
