#pragma once
#include <set>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class UI_PVE_BattleCharInfo;
struct CharacterStatus;
struct EventParam;

enum class PVE_Battle_State : std::int32_t { PLAY, WIN, DRAW, LOSE };

// Score board of a battle in the arena. It has the clock and the list of fallen heroes, so it also decides
// when the battle ends.
class UI_PVE_BattleScore : public Component {
 public:
  static inline Ref<UI_PVE_BattleScore> instance;

  static void Describe(Kind<UI_PVE_BattleScore>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // `listStat` must leave out the hero whom the player steers. He has no frame on the score board, but is
  // added to the number of heroes.
  void InitPlayerTeam(const std::string& name, const std::vector<CharacterStatus>& listStat);
  void InitEnemyTeam(const std::string& name, const std::vector<CharacterStatus>& listStat);

  void SetDefaultBattleTime(float time);
  void StartBattleTime(float time);
  // Shows `data` as the seconds that are left, without changing the clock.
  void SetTime(int data);

  void SetHP_PVE(std::int32_t unitId, bool isEnemy, int hp, int maxHp);
  int GetPlayerDieCount() const { return static_cast<int>(myTeam.fallen.size()); } // nothing calls this
  PVE_Battle_State CheckEndBattle() const;

 private:
  struct Team {
    void Fill(const std::string& name, const std::vector<CharacterStatus>& framed, int fighters);
    int Standing() const { return playerCount - static_cast<int>(fallen.size()); }
    // Returns false if the hero has fallen before.
    bool NoteFall(std::int32_t unitId);

    Ref<Label> lb_name, lb_count;
    std::vector<Ref<UI_PVE_BattleCharInfo>> frames;
    std::set<std::int32_t> fallen;
    int playerCount = 0;
  };

  void EventDamageMultiplierChanged(EventParam& eventParam);

  Ref<Label> lb_time, labelDamageChangedMessage;
  Team myTeam, enemyTeam;
  std::string myTeamNick;
  bool isPlayTime = false;
  float curTime = 0; // seconds left; continues below 0
};
