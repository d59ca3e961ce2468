#pragma once
#include <string>

#include "protocol/guild/guild_kinds.h"

struct RES_GuildWarUnitEntity;

// A tower, soldier or general of the guild, with its data from the server and from the tables.
class GuildStrengthMercenary {
 public:
  GuildStrengthMercenary(std::int32_t id, std::int32_t level, std::int32_t exp)
      : id(id), level(level), exp(exp) {}
  explicit GuildStrengthMercenary(const RES_GuildWarUnitEntity& unit);

  std::int32_t GetID() const { return id; }
  std::int32_t GetLevel() const { return level; }
  std::int32_t GetExp() const { return exp; } // material that has been given towards the next level
  GuildStrengthType GetMercenaryType() const;

  std::string GetLevelToString() const; // at least two digits
  std::int32_t GetMaxLevel() const;
  bool IsMaxLevel() const { return level >= GetMaxLevel(); }
  bool IsLock() const { return level == 0; } // the guild doesn't have it yet

  // Costs of the next level; 0 if there is none.
  std::int32_t GetNecessaryMaterial() const;
  std::int32_t GetNecessaryGold() const;
  std::int32_t GetLevelUpRemainedMaterial() const { return GetNecessaryMaterial() - exp; }
  bool IsMaterialFull() const { return exp >= GetNecessaryMaterial(); }
  std::int32_t GetMaterialID() const; // id of the item

  std::int32_t GetBaseStatusID() const;
  std::string GetMonsterName() const;
  std::string GetMonsterDesc() const; // the key of its text
  std::string GetSmallSpritePath() const;
  std::string GetLargeSpritePath() const;
  std::string GetGSpritePath() const;

 private:
  std::int32_t id;
  std::int32_t level;
  std::int32_t exp;
};
