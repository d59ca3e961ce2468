#pragma once
#include <cstdint>
#include <string>

#include "core/helpers/hook.h"

enum class Ref_CmdResult : std::int32_t;

// Functions for the connection to the game server, and requests that are the same in towns and fields.
namespace CommonMethod {

void Disconnect_WorldMap();
// Offers to return to the sign-in if the web server can't be reached.
void WebRevonnect(Ref_CmdResult code);
void SendServerSelect(int worldIndex, const std::string& worldName);
inline constinit Hook<void()> ItemListReLoadToServer;

} // namespace CommonMethod
