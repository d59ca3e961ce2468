#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "features/rankings/ranking.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class RankList;
class ScrollView;
class UI_InvenTap;
class UI_Rank_Depth1;
class UI_Rank_RewardPopup;
class UI_Rank_SlotPlayer;

// The rankings: categories, the lists of the chosen one, and the places in the chosen list. An event opens
// it, and it is seen once the first list has come.
class UI_Rank_Board : public Component, public EventListener {
 public:
  static inline Ref<UI_Rank_Board> instance;

  static void Describe(Kind<UI_Rank_Board>& kind);
  void OnCreate() override;

  void OnClicked_Exit() { backEntry.Close(); }
  void OnClickCategory(int category);
  void OnClickOpenPopup(); // the rewards of the list that is shown
  void Select(const RankBoardInfo& ranking);
  // An answer. One about another list than the chosen one comes too late.
  void ShowRanking(const RankEntity& ownPlace, std::vector<RankEntity> places);

  bool IsRankBoard = false; // it shows

 private:
  void RankBoard_OpenPopUP();
  void RankBoard_OpenPopUP_After();
  void RankBoard_ClosePopUP();
  void RefreshMenu();

  Ref<UI_InvenTap> categories;
  Ref<ScrollView> menu;
  Ref<SceneObject> boards;
  RowPool<UI_Rank_Depth1> entries;
  Ref<Label> lbl_warning;
  Ref<SceneObject> rankRewardBtnObj;
  Ref<RankList> list;
  Ref<UI_Rank_SlotPlayer> obj_player;
  Ref<UI_Rank_RewardPopup> rewardPopup;

  RankBoardInfo selected;
  std::optional<RankEntity> own; // the player's place in the chosen list, once that has come
  bool waitForOpen = false;
  std::map<RankBoardInfo, std::vector<RankEntity>> firstLists; // since it was opened
  BackEntry backEntry;
};
