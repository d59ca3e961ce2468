#pragma once
#include "engine/scene/object.h"
#include "stage/arena/pve_data.h"

class EntryButton;
class Button;
class Label;
class Sprite;
class UI_PVE_ChallengeReady_Team;
struct PVE_ChallengeReadyInfo;

enum class PvE_ChallengeReadyState : std::int32_t { COMMON, SELECT_CONTROLL_CHARACTER, SET_BATTLE_POSITION };

// The screen before a battle of the arena. It shows both teams. The player chooses the hero whom he will
// steer, and where his heroes start.
class UI_PVE_ChallengeReady : public Component {
 public:
  static inline Ref<UI_PVE_ChallengeReady> instance;

  static void Describe(Kind<UI_PVE_ChallengeReady>& kind);
  void OnCreate() override { instance = *this; }
  void OnDisable() override;

  void InitChallengeReady(const PVE_ChallengeReadyInfo& infoEnemy, const PVE_ChallengeReadyInfo& infoPlayer);
  void InitGameStartBtn();
  void StartButtonEnable(bool value);
  // Call this when the player has tapped one of his own heroes.
  void SelectSlot(int index, std::int32_t charType);

  void OnClick_StartReady();
  void StartPveBattle();
  void CancelPveBattle();
  void OnClick_OpenSelectPlayerMenu();
  void OnClick_CloseSelectPlayerMenu();
  void OnClick_ChangePosition();
  void OnClick_Close();

 private:
  static constexpr int noSlot = -1;

  // When the mode for positions ends, the new positions are stored.
  void SetMode(PvE_ChallengeReadyState mode);
  void ChangeBattlePosition(int index);

  Ref<UI_PVE_ChallengeReady_Team> ownTeam, rivalTeam;
  std::vector<Ref<Sprite>> player_start_position, enemy_start_position;
  Ref<EntryButton> startButton;
  Ref<Button> selectCharButton;
  Ref<SceneObject> controlSelectPlayerObject, dimmedObject;
  Ref<Label> selectControlLabel, changePositionLabel;

  std::int64_t enemyUserIndex = 0;
  std::string enemyNick;
  PvE_ChallengeReadyState readyState = PvE_ChallengeReadyState::COMMON;
  int beforeIndex = noSlot; // index of the first of two slots to swap
  PVE_Data::Positions tempPlayerStartPosition{};
};
