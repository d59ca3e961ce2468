#pragma once
#include "stage/guild_war/in_game_guild_war.h"

// Keeps the score of a guild-war battle: registers the spawn points, notes the kills, and turns them into
// stars.
class RuleDataContainer {
 public:
  using GW_MON_TYPE = InGameGuildWar::GW_MON_TYPE;

  explicit RuleDataContainer(InGameGuildWar& mode) : guildWar(mode) {}
  virtual ~RuleDataContainer() = default;

  virtual void Clear() {}
  virtual void RegisterSwpawnInfo(GW_MON_TYPE, Spawn_Info&) {}
  void RegisterKilledMonster(Ref<SceneObject> killedMonster);
  virtual void CheckScore() {}
  // Shows the closing effect. Called when the server has sent the result.
  virtual void GuildWarExit();
  virtual std::int32_t GetDestroyedTowers() const { return 0; }
  virtual std::vector<std::int32_t> GetDestroyedGenerals() const { return {}; }

 protected:
  // Spawn points that are worth one star together.
  struct Group {
    // Returns false if no spawn point of the group has that index.
    bool CheckKilledMonster(std::int32_t id);
    bool IsDestroyed() const { return killed.size() >= registered.size(); }

    std::vector<Ref<Spawn_Info>> registered, killed;
  };

  virtual void RegisterKill(std::int32_t /*spawn_index*/) {}
  // Updates the score. Only the first two rules call this. If all stars are won, calls the GameFinish of
  // `guildWar`, not that of the InGameManager.
  void SettleScore(std::int32_t score);

  InGameGuildWar& guildWar;
};

// One star each for towers, monsters and bosses. The battle is won when any boss falls.
class FirstRuleDataContainer : public RuleDataContainer {
 public:
  using RuleDataContainer::RuleDataContainer;

  void Clear() override { towers = monsters = bosses = {}; }
  void RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) override;
  void CheckScore() override;
  void GuildWarExit() override;

 private:
  void RegisterKill(std::int32_t spawnIndex) override;

  Group towers, monsters, bosses;
};

// The table BattleFieldInfo decides for which star a spawn point counts, and which ones must fall to end the
// battle.
class SecondRuleDataContainer : public RuleDataContainer {
 public:
  using RuleDataContainer::RuleDataContainer;

  void Clear() override;
  void RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) override;
  void CheckScore() override;
  void GuildWarExit() override;

 private:
  void RegisterKill(std::int32_t spawnIndex) override;

  std::map<std::int32_t, Group> spawnInfos; // by star group
  std::vector<std::int32_t> finishedGames, killedFinishedGames; // monster indexes
  std::int32_t bossMonsterGroup = 0;
};

// The rule that is in use. One star each for the towers, the generals and the defending hero.
class ThirdRuleDataContainer : public RuleDataContainer {
 public:
  using RuleDataContainer::RuleDataContainer;

  void Clear() override { towers = enemyMembers = bosses = {}; }
  void RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) override;
  void CheckScore() override;
  std::int32_t GetDestroyedTowers() const override { return static_cast<std::int32_t>(towers.killed.size()); }
  // Returns the monster ids in the order in which they fell. A fallen hero comes last.
  std::vector<std::int32_t> GetDestroyedGenerals() const override;

 private:
  void RegisterKill(std::int32_t spawnIndex) override;

  Group towers, enemyMembers, bosses;
};
