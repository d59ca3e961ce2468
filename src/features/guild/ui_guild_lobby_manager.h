#pragma once
#include "engine/scene/component.h"

// The windows of the guild's lobby.
// Not built yet.
class UI_GuildLobbyManager : public Component {
 public:
  static inline Ref<UI_GuildLobbyManager> instance;

  void PacketResultClickedGuildWarParicipationButton() {}
};
