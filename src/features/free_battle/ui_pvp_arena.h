#pragma once
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
class PositionTween;
class ScrollView;
class UI_BtnFxShortcut;
class UI_PvpRankListItem;
class UI_PvpUserListItem;
struct Receive_FreeBattle_AllUserInfo;
struct Receive_FreeBattle_KillCount_Changed;
struct Receive_FreeBattle_Score_Changed;
struct Receive_FreeBattle_User_Info_List;

// The HUD of a free battle: the player's points, how many are there, and who has slain the most. UI_WorldMap
// switches it on for a stay in the zone; outside the hours of the battle it stays hidden.
class UI_PvpArena : public Component {
 public:
  enum class NotifyType : std::uint8_t { NONE, KILL, DEAD, LIVE, MONSTER };
  struct RankUserInfo {
    std::uint32_t id = 0;
    std::string NickName;
  };
  // All who have slain as many share a rank.
  struct RankInfo {
    int Rank = 0, Cnt = 0;
    std::vector<RankUserInfo> Users{}; // in the order in which they came
  };

  static void Describe(Kind<UI_PvpArena>& kind);
  void OnStart() override;

  // Its parts in the other corners of the HUD.
  void SetRightUI(Ref<SceneObject> part);
  Ref<SceneObject> GetRightUI() const { return RightUI; }
  void SetCenterUI(Ref<SceneObject> part);

  void OnOff_UI(bool on); // with an empty ranking
  void FollowEventTime();
  void RankUIOnOff(bool on); // the list behind the party panel's tab
  void Visible_Tween(bool forward); // out of view, and back

  void RankDataSetting(std::uint32_t objectID, int kills, const std::string& nickName, bool newUser);
  void DeleteUserRank(std::uint32_t objectID);
  void RankUISetting();
  const std::vector<RankInfo>& Ranking() const { return lstRank; }

  void AllUserinfo(const Receive_FreeBattle_AllUserInfo& all);
  void KillCountChanged(const Receive_FreeBattle_KillCount_Changed& change);
  void ScoreChanged(const Receive_FreeBattle_Score_Changed& change);
  void CurUserCountSetting(int count);
  void AllUserInfoSuccess(const Receive_FreeBattle_User_Info_List& list);

  void FakeDoorClose(); // the player's hero has left the safe circle
  void AllUserInfoButtonClick();
  void PopupClose() { backEntry.Close(); }

 private:
  void Show(bool shown);
  void Unlist(std::uint32_t objectID, int exceptCount = 0);
  void Renumber();
  void ShowOwnRank();
  void ShowMemberCount(int count);
  void CloseUserList();

  int MAX_MEMBER_CNT = 10, MAX_RANK_CNT = 10; // shown of the ranks
  bool IsOpen = false;
  double lastShowEventTimeMessage = 0; // of the game's clock
  int CurrMemberCount = 0;
  std::vector<RankInfo> lstRank; // the most kills first

  Ref<SceneObject> RightUI, CenterUI, RankUI;
  Ref<PositionTween> tween_position;
  Ref<Label> Scorelabel, lbMemberCount, lbMyRank, lbMyNick, lbMyKill, lbPopupTitle;
  Ref<ScrollView> Src, UserSrc;
  Ref<SceneObject> _Grid, UserGrid;
  Ref<UI_BtnFxShortcut> buttonFxShortcut;
  RowPool<UI_PvpRankListItem> rankRows;
  RowPool<UI_PvpUserListItem> userRows;
  BackEntry backEntry;
};
