#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class Label;
class ProgressBar;
class Sprite;
class UI_PvpGiftListItem;
struct Receive_CastleInfo;
struct Receive_CastleReward;
struct TableDataBaseCastle;

// A castle's field as a hunting ground, opened from the world map. The window shows who holds the castle, and
// what the player has earned there today.
class UI_Castle_HuntingGround : public Component {
 public:
  static inline Ref<UI_Castle_HuntingGround> instance;

  static void Describe(Kind<UI_Castle_HuntingGround>& kind);
  void OnCreate() override;

  // Opens over the world map, or not at all if the map has been closed.
  static void Open(const Receive_CastleInfo& info);
  void ReceiveReward(const Receive_CastleReward& reply);

  void OnClickClose() { backEntry.Close(); }
  void OnClickEnter();
  void OnClickReward();
  void OnClickShowRewardList();
  void OnClickRewardListClose() { listEntry.Close(); }

 private:
  void Show(const Receive_CastleInfo& info);
  // Row for one of the three best players.
  struct Ranker {
    static void Describe(RecordMembers<Ranker>& members);

    Ref<Label> lbl_Name, lbl_Point;
  };

  void UpdateUserInfo(std::uint32_t point, std::uint32_t rank);
  void UpdateCastleInfo(const Receive_CastleInfo& info);
  void UpdateRankInfo(const Receive_CastleInfo& info);
  void CloseEvent() { Object().Destroy(); }

  std::int32_t regionCode = 0;
  const TableDataBaseCastle* row = nullptr;
  std::int64_t dailyScore = 0;
  bool isRewardReceived = false; // today's reward has been received

  Ref<Label> userLevel, userName, userPoint, userRank, pointReward, tip, levels, castleName, guildName,
      master;
  Ref<Sprite> userIcon, castleIcon, guildIcon;
  Ref<ProgressBar> gauge;
  Ref<DimButton> rewardButton;
  Ref<SceneObject> itemGrid, popupRankReward, rewardGrid;
  std::vector<Ranker> rankers;
  RowPool<Sprite> items;
  RowPool<UI_PvpGiftListItem> rewards;
  BackEntry backEntry, listEntry;
};
