#pragma once
#include <string>

#include "protocol/guild/guild_kinds.h"

struct RES_GuildWarUnitEntity;

// A tower, soldier or general of the guild: what the server says of it, and what the tables know.
class GuildStrengthMercenary {
 public:
  GuildStrengthMercenary(std::int32_t id, std::int32_t level, std::int32_t exp)
      : id(id), level(level), exp(exp) {}
  explicit GuildStrengthMercenary(const RES_GuildWarUnitEntity& unit);

  std::int32_t GetID() const { return id; }
  std::int32_t GetLevel() const { return level; }
  std::int32_t GetExp() const { return exp; } // the material given towards the next level
  GuildStrengthType GetMercenaryType() const;

  std::string GetLevelToString() const; // of two digits at least
  std::int32_t GetMaxLevel() const;
  bool IsMaxLevel() const { return level >= GetMaxLevel(); }
  bool IsLock() const { return level == 0; } // the guild hasn't got it yet

  // For the next level; 0 where there is none.
  std::int32_t GetNecessaryMaterial() const;
  std::int32_t GetNecessaryGold() const;
  std::int32_t GetLevelUpRemainedMaterial() const { return GetNecessaryMaterial() - exp; }
  bool IsMaterialFull() const { return exp >= GetNecessaryMaterial(); }
  std::int32_t GetMaterialID() const; // the item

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
