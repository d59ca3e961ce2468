#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Label;
class Sprite;
struct RES_GuildWarHistoryEntity;

// Shows how the guild's last war ended, and what the guild has won.
class UI_GuildLobbyPanelGuildReward : public Component {
 public:
  static void Describe(Kind<UI_GuildLobbyPanelGuildReward>& kind);

  void OnEnable() override { StartRoutine(PlayTweenGroup()); }
  void Show(const RES_GuildWarHistoryEntity& war);

 private:
  Routine PlayTweenGroup(); // plays the groups one after the other

  Ref<Label> winLose, myGuildName, enemyGuildName, myGuild_FinalNum, enemyGuild_FinalNum, myGuild_WinWarNum,
      enemyGuild_WinWarNum, myGuild_DestroyRate, enemyGuild_DestroyRate;
  std::vector<Ref<SceneObject>> listTweenGruop;
  std::vector<Ref<Sprite>> spt_reward; // sprites for experience, gold and seals
  std::vector<Ref<Label>> lb_reward;
};
