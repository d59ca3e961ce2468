// Items that are used up for a buff.
#include "practice/calendar.h"
#include "practice/field/buffs.h"
#include "practice/guilds/guilds.h"
#include "practice/items/item_use.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

// A buff for all members of a guild, including those who sign in before it ends.
struct GuildBlessing {
  static constexpr std::string_view savedAs = "blessing";
  void Layout(StateCodec& io) {
    io(id, value, ends);
    ends += ZoneChange(io);
  }

  std::uint16_t id = 0;
  float value = 0;
  // A moment, not a remaining time: the blessing runs on while members are away.
  DateTime ends;
};

// Gives a member who enters what is left of the blessing, not its full time. If he still carries
// the buff, it isn't given again.
void ShareBlessing(WorldService& world, WorldClient& client) {
  const auto guild = client.player->guild.lock();
  if (!guild || !client.place) return;
  const GuildBlessing& blessing = guild->Of<GuildBlessing>();
  const std::chrono::duration<double> left = blessing.ends - world.Now();
  if (left.count() > 0 && !HasBuff(client.player->Leader(), blessing.id))
    GiveBuff(world, client, *client.place, {blessing.id, left.count(), blessing.value});
}

// Tonics raise attack or defence by a share of what the hero has without buffs. The table's value is the
// least.
float ValueOf(const TableDataMaterialItem& item, const Hero& hero) {
  constexpr float share = 0.2f;
  const HeroStats stats(hero);
  const StatusOptionType stat{buffTable.Row(item.consum_statusID).statusID[0]};
  const float basis = stat == StatusOptionType::ATK_DMG_VALUE ? (stats.MinDamage() + stats.MaxDamage()) / 2
                      : stat == StatusOptionType::DEF_VALUE   ? stats.Defence()
                                                              : 0;
  return std::max(static_cast<float>(item.consum_value), std::floor(basis * share));
}

std::optional<Refusal> GiveItsBuff(ItemUse& use) {
  constexpr auto guildBlessing = static_cast<std::int32_t>(StatusOptionType::BUFF_GUILD_EXP_GOLD);
  if (!buffTable->GetData(use.item.consum_statusID)) return Refusal::NotUsable;
  const Buff buff{static_cast<std::uint16_t>(use.item.consum_statusID),
                  static_cast<double>(use.item.consum_time), ValueOf(use.item, use.client.player->Leader()),
                  use.client.player->location.objectId};
  use.count = 1;
  // An ordinary buff reaches just the user. The guild's blessing needs a guild and is refused
  // without one.
  if (use.item.consum_statusID != guildBlessing) {
    GiveBuff(use.world, use.client, use.place, buff);
    return std::nullopt;
  }
  const auto guild = use.client.player->guild.lock();
  if (!guild) return Refusal::NotNow;
  // This replaces an earlier blessing of the guild. It is stored for members who come later, whom
  // ShareBlessing serves; the loop below reaches those who are in a place now.
  guild->Of<GuildBlessing>() = {buff.id, buff.value,
                                use.world.Now() + std::chrono::seconds(use.item.consum_time)};
  for (WorldClient& client : use.world.Playing()) {
    if (client.place && client.player->guild.lock() == guild)
      GiveBuff(use.world, client, *client.place, buff);
  }
  return std::nullopt;
}

const UsableItem buffItems({ItemKind::REWARD_BUFF}, GiveItsBuff);
const WorldFeature blessings([](WorldService& world) { world.OnEntry(ShareBlessing); });

} // namespace
} // namespace practice
