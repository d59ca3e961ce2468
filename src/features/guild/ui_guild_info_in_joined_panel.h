#pragma once
#include "engine/scene/kind.h"

class Label;
class UI_ProgressBar;
struct RES_GuildEntity;

// Shows a guild's experience, its ranks, its size and its leader.
class UI_GuildInfoInJoinedPanel : public Component {
 public:
  static void Describe(Kind<UI_GuildInfoInJoinedPanel>& kind);

  void Show(const RES_GuildEntity& guild);

 private:
  Ref<UI_ProgressBar> exp;
  Ref<Label> rank, master, warRank;
};

// Returns a text such as "#12", or "#-" for a guild without a rank.
std::string GuildRankText(std::uint32_t rank);
