#pragma once
#include <functional>

// Handles the server's messages in the guild war's window and in duels. The connection to the lobby's server
// continues there, but the town and its handlers are gone. Messages still reach pending requests, and the
// handlers that work in any scene.
void HandleMessagesInGuildWar(std::function<void()> onReconnect = {});
