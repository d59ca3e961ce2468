#pragma once
#include <array>
#include <string_view>

#include "engine/base/color.h"
#include "hud/stage/ui_team_frame.h"

struct Receive_BeadInfo;
struct Receive_HeroDetailInfo;
template <class T>
class Kind;

enum class BALL_GRADE : std::int32_t { NONE, YELLOW, BLUE };

// The player's frame that is told by calls; that of a stage's runner hears events instead.
class UI_UserInfo : public UI_TeamFrame {
 public:
  static constexpr int DRAGONBALL_MAX = 5;
  static inline Ref<UI_UserInfo> instance;

  static void Describe(Kind<UI_UserInfo>& kind);
  void OnCreate() override;

  // ui_user_info.cpp

  void SetHp(int hp, int hpMax, bool isattack);
  void SetMp(int mp, int mpMax);
  void SetSp(int sp, int spMax) { SetSp(static_cast<float>(sp), static_cast<float>(spMax)); }
  void SetSp(float sp, float spMax);
  void SetLevel(float _lv);
  void SetCurrentUnitInfoData(Ref<SceneObject> target);
  // That of the hero in play, with his level.
  void SetCurrentUnitInfoData() override;
  void SetWorldUserInfo(std::int32_t _characterID, int _hp, int _maxHp, int _level);
  void Display_PartyHost(bool _visible);
  void RegisterBuffIcon(std::int32_t _id, float _lifeTime, float value);
  void UnRegisterBuffIcon(std::int32_t _id);

  // ui_user_info_quest_stones.cpp: five are collected for a reward.

  void ReceivedPacket(const Receive_HeroDetailInfo& Info);
  // What comes while the full set is shown, or takes stones away, waits for the reward.
  void ReceivedPacket(const Receive_BeadInfo& info);
  void SetDelayBeadInfo(const Receive_BeadInfo& _info);
  static int ReceivedPackte_BeadInfo_Count(const Receive_BeadInfo& info);
  void ResetBead();
  // Shows it, but doesn't count it.
  void SetDragonBall(int ballIndex, BALL_GRADE grade);
  void SetLastDragonBall(int grade);
  void DisappearEffect();
  void DisappearEffect2();

  // ui_user_info_pk.cpp: whom the player may attack.

  void BtnPKModeChange(int _pkMode);
  void ReceivePKModeChange(int _pkMode);
  void ChangePKMode(int _pkMode);
  void PkModeSelectCurser(int mode);
  static std::string_view GetPKModeSpriteName(int mode);
  static Color GetPkStateColor(int mode);
  static std::string_view GetPkStateText(int mode);
  void OnClickPkStateChange();
  void OnClickPKModePeaceMode() { BtnPKModeChange(0); }
  void OnClickPKModeJudgementMode() { BtnPKModeChange(1); }
  void OnClickPKModePartyAndGuild() { BtnPKModeChange(2); }
  void OnClickPKModeMurdererMode() { BtnPKModeChange(3); }

  int CurBallTotal = 0;
  bool bFx_Playing = false;

 private:
  using Beads = std::array<std::uint8_t, DRAGONBALL_MAX>;

  Ref<Sprite> Stone(int slot) const;
  void HideStone(int slot);
  void Collect(int slot, int grade);
  void TakeBeads(Beads beads);
  Routine ShowFullSet();
  Routine ShowReward();

  Ref<Sprite> spGage, mpGage;

  std::array<int, DRAGONBALL_MAX> dragonball{}; // their grades
  Beads Delay_BeadInfo{};
  Ref<SceneObject> FXDragonball_Full;
};
