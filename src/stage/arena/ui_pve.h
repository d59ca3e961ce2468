#pragma once
#include <map>
#include <queue>

#include "engine/scene/object.h"
#include "stage/arena/pve_data.h"
#include "stage/arena/pve_reward.h"
#include "stage/arena/pve_teams.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/rewards/ui_pvp_gift_list_item.h"

class Button;
class Camera;
class GridLayout;
class Label;
class ScrollView;
class UI_PVE_ChallengeInfo;
class UI_PVE_ChallengeReady;
class UI_PVE_EnemyInfo;
class UI_PVE_VIEW;
class UI_PVEReady_RankInfo;
class UI_TopMenu;
struct Receive_Game_Start_Combat;
struct Receive_Rival_Change;

// The figure that represents a team, with its name plate.
struct PVE_ReadyObject {
  std::string nick{};
  std::int32_t modelId = 0; // the class
  Ref<SceneObject> modelObject{}; // null if it can't be created
  Ref<UI_PVE_EnemyInfo> enemyInfo{};
};

// The lobby of the arena: the row of the ranking, the row of rivals for the next tier, and the start of a
// battle.
class UI_PVE : public Component {
 public:
  static inline Ref<UI_PVE> instance;

  // Screens and the start of a battle (ui_pve.cpp).
  static void Describe(Kind<UI_PVE>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  void BackButton();
  void GotoRankingBattle() { SetUIState(PVE_READY_STATE::PVE_RANKING); }
  void GotoChallengeTier() { SetUIState(PVE_READY_STATE::PVE_CHALLENGE_TIER_UP); }
  void GotoLobby();
  void OnClick_ChangeState_Challenge_tier();
  void SetCameraMove(bool isMove);

  void OpenBattleReady(const std::string& nick);
  void CloseChallengeReady();
  void CloseEvent() { BackButton(); }
  void PVE_START(std::int64_t userIndex, const std::string& nick);

  // The two rows of rivals (ui_pve_rows.cpp).
  void OnClick_Refresh_FightList() { OfferRefresh(PVE_READY_STATE::PVE_RANKING); }
  void OnClick_Refresh_ChallengeList() { OfferRefresh(PVE_READY_STATE::PVE_CHALLENGE_TIER_UP); }
  void AllowRefresh(PVE_READY_STATE state) { RowOf(state).isRefresh = false; }

  // Rewards (ui_pve_rewards.cpp).
  void OnClick_GetDailyReward();
  void OnClick_GetSeasonReward();
  void OpenRewardPopup();
  void CloseRewardPopup();
  void RewardDayButton() { ShowRewards(PVE_REWARD_TYPE::DAY); }
  void RewardWeekButton() { ShowRewards(PVE_REWARD_TYPE::WEEK); }
  void RewardSeasonButton() { ShowRewards(PVE_REWARD_TYPE::SEASON); }

  Ref<Camera> uiCam;
  PVE_READY_STATE curUIstate{};

 private:
  using Leaders = std::map<std::string, CharacterStatus>; // by the name of the team

  struct Row {
    std::vector<PVE_ChallengeReadyInfo> teams;
    std::vector<PVE_ReadyObject> models;
    RoutineHandle building;
    bool isRefresh = false; // true while new rivals for this row are offered or requested
  };

  // Positions and sizes of the figures in a row.
  struct RowLayout {
    Vec3 start{0}, step{0}, scale{1}, plateScale{1};
    float yaw = 180;
  };

  void InitPVE();
  void ShowStanding();
  void SetUIState(PVE_READY_STATE state);
  void SetPVECamera(PVE_READY_STATE state);
  void PacketResultHeroCombatStart(const Receive_Game_Start_Combat& start);

  Row& RowOf(PVE_READY_STATE state);
  void SetRivalData(PVE_READY_STATE state, const PVE_Data::Rivals& rivals);
  Routine BuildRow(PVE_READY_STATE state, Leaders leaders);
  PVE_ReadyObject CreateCharacter(int index, const PVE_ChallengeReadyInfo& team, int rank,
                                  const CharacterStatus& status, PVE_READY_STATE state);
  PVE_ReadyObject Fetch(std::int32_t modelId);
  void ReleaseModels(Row& row);
  void SetVisibleCharInfoObject(PVE_READY_STATE state);
  void OfferRefresh(PVE_READY_STATE state);
  void ClickedConfirmRefresh(PVE_READY_STATE state);
  void AskForRivals(PVE_READY_STATE state, bool paid);
  void PacketResultRefreshHeroCombatInfo(const Receive_Rival_Change& change);

  void Claim(PVE_REWARD_TYPE type, int wins, std::string_view refusalKey);
  void ShowClaims();
  void ShowRewards(PVE_REWARD_TYPE type);
  void PopupTabSetting(PVE_REWARD_TYPE type);
  void RewardPopupListSetting(PVE_REWARD_TYPE type);
  void PopupCloseEvent();

  Ref<UI_TopMenu> topMenu;
  Ref<UI_PVEReady_RankInfo> rankInfoPanel;
  Ref<UI_PVE_ChallengeInfo> challengeInfoPanel;
  Ref<UI_PVE_ChallengeReady> challengeReadyPanel;
  PVE_READY_STATE preUIstate{};
  std::int32_t pve_stage_id = PVE_Data::stageId;

  Ref<UI_PVE_VIEW> viewCharCamera;
  Vec3 ranking_Camera_startPos{0}, ranking_Camera_endPos{0}, challenge_Camera_pos{0};
  Quat rankingCameraRot = noRotation;

  Ref<UI_PVE_EnemyInfo> orgEnemyInfoObj;
  Row rankingRow, challengeRow;
  RowLayout rankingLayout, challengeLayout;
  std::map<std::int32_t, std::queue<PVE_ReadyObject>> teamObjectPool; // by class

  Ref<SceneObject> rewardPopup;
  std::vector<Ref<Button>> PopupTabButton; // for DAY, WEEK and SEASON
  std::vector<Ref<Label>> PopupTabLabel;
  Color chosenTabText, otherTabText;
  Ref<ScrollView> rewardScrollView;
  Ref<GridLayout> rewardGrid;
  RowPool<UI_PvpGiftListItem> rewardRows;
  BackEntry readyEntry, rewardEntry;
};
