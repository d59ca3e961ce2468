#pragma once

struct Receive_Guild_Info;
struct Receive_Guild_Opponent_Info;

// A guild as its windows show it.
// Not built yet.
struct RES_GuildInfoDataContainer {
  explicit RES_GuildInfoDataContainer(const Receive_Guild_Info&) {}
  explicit RES_GuildInfoDataContainer(const Receive_Guild_Opponent_Info&) {}
};
