#pragma once
#include <array>
#include <vector>

#include "player/social/guild_strength_mercenary.h"

struct RES_GuildTowerInfoDataContainer;

// The guild's towers, soldiers and generals, including those that it has yet to win. Also stores which unit
// of each kind is selected.
class MercenaryManager {
 public:
  // Selects the first unit of each kind. Returns false if the guild has no unit of a kind.
  bool Initialize(const RES_GuildTowerInfoDataContainer& towers);
  // Stores newer data from the server. The selection stays as it is.
  void Update(const RES_GuildTowerInfoDataContainer& towers);

  const std::vector<GuildStrengthMercenary>& GetMercenaryList(GuildStrengthType type) const {
    return Of(type).units;
  }
  // Returns null if no unit of that kind is selected.
  const GuildStrengthMercenary* GetClickedMercenary(GuildStrengthType type) const;
  void ChooseMercenary(GuildStrengthType type, std::int32_t id) { Of(type).clicked = id; }
  // Selects the unit, or clears the selection if the unit is selected already.
  void ClickedMercenary(GuildStrengthType type, std::int32_t id);

  // Returns how much material the player can still give to units of that kind today.
  std::int32_t GetDayilyRemaindEnableMaterialCount(GuildStrengthType type) const { return Of(type).daily; }

 private:
  struct UnitsOfKind {
    std::vector<GuildStrengthMercenary> units; // in the table's order
    std::int32_t clicked = 0;
    std::int32_t daily = 0;
  };

  UnitsOfKind& Of(GuildStrengthType type) { return kinds.at(static_cast<std::size_t>(type)); }
  const UnitsOfKind& Of(GuildStrengthType type) const { return kinds.at(static_cast<std::size_t>(type)); }

  std::array<UnitsOfKind, 4> kinds; // by GuildStrengthType
};
