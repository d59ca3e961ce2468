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

// The window with the rankings: categories, the lists of the selected category, and the places in the
// selected list. An event opens it, but it only becomes visible when the first list has arrived.
class UI_Rank_Board : public Component, public EventListener {
 public:
  static inline Ref<UI_Rank_Board> instance;

  static void Describe(Kind<UI_Rank_Board>& kind);
  void OnCreate() override;

  void OnClicked_Exit() { backEntry.Close(); }
  void OnClickCategory(int category);
  void OnClickOpenPopup(); // shows the rewards for the selected list
  void Select(const RankBoardInfo& ranking);
  // Shows a list that the server has sent. Ignores it if the player has selected another list in the
  // meantime.
  void ShowRanking(const RankEntity& ownPlace, std::vector<RankEntity> places);

  bool IsRankBoard = false; // true while the window is open

 private:
  void OpenRankBoard();
  void OpenRankBoardLater();
  void CloseRankBoard();
  void RefreshMenu();

  Ref<UI_InvenTap> categories;
  Ref<ScrollView> menu;
  Ref<SceneObject> boards;
  RowPool<UI_Rank_Depth1> entries;
  Ref<Label> warningLabel;
  Ref<SceneObject> rankRewardBtnObj;
  Ref<RankList> list;
  Ref<UI_Rank_SlotPlayer> ownSlot;
  Ref<Label> emptyLabel;
  Ref<UI_Rank_RewardPopup> rewardPopup;

  RankBoardInfo selected;
  // The player's place in the selected list; `nullopt` until the list has arrived.
  std::optional<RankEntity> own;
  bool waitForOpen = false;
  // Lists that were shown since the window was opened.
  std::map<RankBoardInfo, std::vector<RankEntity>> firstLists;
  BackEntry backEntry;
};
