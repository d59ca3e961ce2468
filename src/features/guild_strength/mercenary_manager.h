#pragma once
#include <array>
#include <vector>

#include "player/social/guild_strength_mercenary.h"

struct RES_GuildTowerInfoDataContainer;

// The guild's towers, soldiers and generals, with those that it has yet to win, and which of each kind is
// chosen.
class MercenaryManager {
 public:
  // Chooses the first of each kind. False when the guild has none of a kind.
  bool Initialize(const RES_GuildTowerInfoDataContainer& towers);
  // What the server has told since; what is chosen stays so.
  void Update(const RES_GuildTowerInfoDataContainer& towers);

  const std::vector<GuildStrengthMercenary>& GetMercenaryList(GuildStrengthType type) const {
    return Of(type).units;
  }
  // None when nothing of the kind is chosen.
  const GuildStrengthMercenary* GetClickedMercenary(GuildStrengthType type) const;
  void ChooseMercenary(GuildStrengthType type, std::int32_t id) { Of(type).clicked = id; }
  // A second click on the chosen one leaves none.
  void ClickedMercenary(GuildStrengthType type, std::int32_t id);

  // How much material the player may still give to units of the kind today.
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
