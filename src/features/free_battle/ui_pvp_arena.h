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

// The HUD of a free battle: the player's points, the number of players, and the ranking by kills. UI_WorldMap
// switches it on while the hero is in the zone. Outside the hours of the battle, it stays hidden.
class UI_PvpArena : public Component {
 public:
  enum class NotifyType : std::uint8_t { NONE, KILL, DEAD, LIVE, MONSTER };
  struct RankUserInfo {
    std::uint32_t id = 0;
    std::string NickName;
  };
  // Players with the same number of kills share a rank.
  struct RankInfo {
    int Rank = 0, Cnt = 0;
    std::vector<RankUserInfo> Users{}; // in the order in which they reached the rank
  };

  static Ref<UI_PvpArena> OfHud(); // null if there is no HUD

  static void Describe(Kind<UI_PvpArena>& kind);
  void OnStart() override;

  // Parts of this HUD in other corners of the screen.
  void SetRightUI(Ref<SceneObject> part);
  Ref<SceneObject> GetRightUI() const { return rightUI; } // nothing calls this
  void SetCenterUI(Ref<SceneObject> part);

  void OnOff_UI(bool on); // also clears the ranking
  void FollowEventTime();
  void RankUIOnOff(bool on); // shows or hides the ranking, which is a tab of the party's panel
  void Visible_Tween(bool forward); // `forward` slides the HUD out of view

  void RankDataSetting(std::uint32_t objectID, int kills, const std::string& nickName, bool /*newUser*/);
  void DeleteUserRank(std::uint32_t objectID);
  void RankUISetting();
  const std::vector<RankInfo>& Ranking() const { return lstRank; } // nothing calls this

  void AllUserinfo(const Receive_FreeBattle_AllUserInfo& all);
  void KillCountChanged(const Receive_FreeBattle_KillCount_Changed& change);
  void ScoreChanged(const Receive_FreeBattle_Score_Changed& change);
  void CurUserCountSetting(int count);
  void AllUserInfoSuccess(const Receive_FreeBattle_User_Info_List& list);

  void FakeDoorClose(); // call this when the player's hero has left the safe circle
  void AllUserInfoButtonClick();
  void PopupClose() { backEntry.Close(); }

 private:
  void Show(bool shown);
  void Unlist(std::uint32_t objectID, int exceptCount = 0);
  void Renumber();
  void ShowOwnRank();
  void ShowMemberCount(int count);
  void CloseUserList();

  int maxMemberCount = 10, maxRankCount = 10; // most players in the zone, and most ranks in the list
  bool isOpen = false;
  double lastShowEventTimeMessage = 0; // by Time().time
  int currentMemberCount = 0;
  std::vector<RankInfo> lstRank; // the most kills first

  Ref<SceneObject> rightUI, centerUI, rankUI;
  Ref<PositionTween> positionTween;
  Ref<Label> scoreLabel, memberCountLabel, myRankLabel, myNickLabel, myKillLabel, popupTitleLabel;
  Ref<ScrollView> scrollView, userScrollView;
  Ref<SceneObject> grid, userGrid;
  Ref<UI_BtnFxShortcut> buttonFxShortcut;
  RowPool<UI_PvpRankListItem> rankRows;
  RowPool<UI_PvpUserListItem> userRows;
  BackEntry backEntry;
};
