#pragma once
#include <functional>

// In the war's window and its duels the connection of the lobby goes on, but the town's handler has gone with
// the town. From this call on messages reach whoever waits for them and the handlers of any scene.
void HandleMessagesInGuildWar(std::function<void()> onReconnect = {});
