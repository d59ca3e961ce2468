#pragma once
#include "features/rankings/ranking.h"
#include "ui/lists/ui_scroll_view.h"

class Label;
class Sprite;

// Row for a place in a ranking: the rank, who holds it, and the value that decides it. A tap shows the player
// or the guild.
class UI_Rank_Slot : public UI_ScrollItem<RankEntity> {
 public:
  static void Describe(Kind<UI_Rank_Slot>& kind);
  void SetScrollItem(const RankEntity& place) override;

  void OnClicked();
  void OnClickedBuff();

 private:
  void ShowRank();
  void ShowHolder();
  void ShowValue();
  void SetResultRewardBuff();

  RankEntity entity;
  bool isOwn = false; // the place belongs to the player or to his guild
  Ref<Sprite> iconLeftSprite, iconCenterSprite;
  Ref<Label> rankLabel, pvpRankLabel;
  Ref<Label> levelLabel, playerNameLabel, guildMasterNameLabel;
  Ref<Label> guildWarLabel; // wins, defeats and draws
  Ref<Label> totalPowerLabel, totalPowerCountLabel; // name of the value, and the value itself
  Ref<SceneObject> buffObj; // the buff that the place earns
  Ref<Sprite> buffIcon;
  Ref<Label> buffValueLabel;
  std::string buffDesc;
};

class RankList : public UI_ScrollView<UI_Rank_Slot, RankEntity> {
 public:
  static void Describe(Kind<RankList>& kind) { kind.Extends<UI_ScrollView>(); }
};

// Shows the place of the player or of his guild, above the list.
class UI_Rank_SlotPlayer : public Component {
 public:
  static void Describe(Kind<UI_Rank_SlotPlayer>& kind);
  void updateUI(const RankEntity& own);

 private:
  Ref<UI_Rank_Slot> slot;
  Ref<Label> titleTopLabel, titleNoneLabel;
  Ref<SceneObject> descTopLabel, noneObject;
};
