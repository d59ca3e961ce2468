#pragma once
#include "stage/modes/in_game_pausable.h"

class RuleDataContainer;
class Spawn_Info;
class UnitData;
struct Receive_Guild_War_Battle_Result;
struct Receive_Guild_War_Participation_Info;
struct RES_GuildWarParticipationInfoDataContainer;

// An attack on one member of the other guild: his guild's towers and generals, and his hero. A rule keeps the
// score. The battle uses the town's connection.
class InGameGuildWar : public InGamePausable {
 public:
  enum class GuildWarRule : std::int32_t { first, second, third };
  enum class GW_MON_TYPE : std::int32_t { monster, tower, boss, player };

  // The value of the event RegisterSpawnInfo.
  struct StrRegisterSpawnInfo {
    GW_MON_TYPE type{};
    Ref<Spawn_Info> spawn_info;
  };

  explicit InGameGuildWar(InGameManager& runner);
  ~InGameGuildWar() override;

  void Initialize() override;
  void Start() override;
  void GameStart() override;
  // Sends the score, and how many towers and generals were destroyed. Ignores the result, because the server
  // awards the stars by the score.
  void GameFinish(StageResult) override;
  void CheckGameState() override { ingamemanager->CheckGameState(); }

  void EventPlayerDie(EventParam& event) override;
  void EventPlayerBeHit(EventParam& event) override;
  void EventMonsterDie(EventParam& event) override;
  void EventRegisterSpawnInfo(EventParam& event) override;
  void EventRegisterSpawnInfoFinish(EventParam&) override;
  void EventClickedButtonExit(EventParam&) override;

 private:
  std::unique_ptr<RuleDataContainer> CreateRule();
  Routine CountDown();
  void HandleResult(const Receive_Guild_War_Battle_Result& reply);
  Routine StageClear(CommonClass::StageResultInfo result);

  void MMORecGuildwarInfo(const Receive_Guild_War_Participation_Info& reply);
  void RecGuildwarInfo(const RES_GuildWarParticipationInfoDataContainer& record);
  void PacketRecvFailGuildwarInfo(AskFailure failure);
  void GoToGuildLobby();

  GuildWarRule guildWarRule = GuildWarRule::third;
  std::unique_ptr<RuleDataContainer> ruleDataContainer;
  Ref<UnitData> beatenHero; // the defender, once he has fallen
};
