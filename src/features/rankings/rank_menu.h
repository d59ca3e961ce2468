#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "features/rankings/ranking.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class TouchArea;

// A line of the board's menu. Heroes are ranked by class: their line opens no list, but has a line for each
// class below it.
struct RankMenuEntry {
  RankBoardInfo ranking;
  std::string_view caption, icon;
};

// Row of the client commands with the level from which on heroes are ranked by power.
constexpr std::int32_t powerLevelCommand = 5;

std::vector<RankMenuEntry> MenuOf(eRankBoard_Type category);
// Returns true if the player's level is high enough for that ranking.
bool IsOpenToPlayer(RankBoard board);

// Line of the menu for a class, or for all classes together.
class UI_Rank_Depth2 : public Component {
 public:
  static void Describe(Kind<UI_Rank_Depth2>& kind);
  void updateUI(const RankBoardInfo& shown, std::string_view caption, bool isSelected);
  void OnClicked();

 private:
  RankBoardInfo ranking;
  Ref<Label> textLabel;
  Ref<SceneObject> selectSprite, iconSprite;
};

class UI_Rank_Depth1 : public Component {
 public:
  static void Describe(Kind<UI_Rank_Depth1>& kind);
  void updateUI(const RankMenuEntry& shown, const RankBoardInfo& selected);
  void OnClicked();

 private:
  void MakeUIDepth2(const RankBoardInfo& selected);

  RankBoardInfo ranking;
  Ref<TouchArea> border;
  Ref<Label> textLabel, lockLabel;
  Ref<Sprite> iconSprite, iconBgSprite;
  Ref<SceneObject> selectSprite, lock, childObject;
  RowPool<UI_Rank_Depth2> classes;
};
