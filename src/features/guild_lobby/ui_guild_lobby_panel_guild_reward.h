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

  Ref<Label> winLose, myGuildName, enemyGuildName, myGuildFinalNum, enemyGuildFinalNum, myGuildWinWarNum,
      enemyGuildWinWarNum, myGuildDestroyRate, enemyGuildDestroyRate;
  std::vector<Ref<SceneObject>> listTweenGruop;
  std::vector<Ref<Sprite>> spt_reward; // sprites for experience, gold and seals
  std::vector<Ref<Label>> lb_reward;
};
