// Rewards for castles: daily for the guild that holds one, and for all players who have fought.
#include "practice/castles/castles.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/shop/shop.h"
#include "practice/world/mail.h"

namespace practice {
namespace {

const Table<TableDataBaseCastleBattle> siegeTable("Kestrix/BaseInfo_Castle_Battle");

constexpr std::chrono::days longestDebt(30); // older days aren't paid, because mail isn't kept any longer

// The castle that a guild holds.
struct Holding {
  static constexpr std::string_view savedAs = "castle holding";
  void Layout(StateCodec& io) { io(castle, paidUntil, levied); }

  std::uint32_t castle = 0;
  std::chrono::local_days paidUntil{};
  std::uint64_t levied = 0; // gold for monsters killed there
};

// State of a player: the last days on which he was paid for a victory and for a defeat, whatever his guild
// was.
struct SiegePay {
  static constexpr std::string_view savedAs = "siege pay";
  void Layout(StateCodec& io) { io(victory, defeat); }

  std::chrono::local_days victory{}, defeat{};
};

void Pay(WorldService& world, Player& player, std::vector<Parcel> parcels) {
  std::erase_if(parcels, [](const Parcel& parcel) { return parcel.goods.count == 0; });
  if (player.hasClient) PostParcels(world, player, parcels);
}

std::uint8_t Reason(std::int32_t mailPath) {
  return static_cast<std::uint8_t>(mailPath);
}

void PayHolder(WorldService& world, WorldClient& client, double) {
  const auto guild = client.player->guild.lock();
  const auto* castle = guild ? castleTable->GetData(guild->castle) : nullptr;
  if (!castle) return;
  Holding& holding = guild->Of<Holding>();
  // Save files of older versions contain the guild's castle, but not this state.
  if (holding.castle != guild->castle) BeginHolding(world, *guild);
  holding.paidUntil = std::min(holding.paidUntil, world.Today()); // in case the clock was wrong before
  const auto paidUntil = std::exchange(holding.paidUntil, world.Today());
  if (paidUntil == world.Today()) return;
  const std::uint64_t levied = std::exchange(holding.levied, 0);
  for (GuildMember& member : guild->members) {
    member.joined = std::min(member.joined, world.SecondsSince1970()); // in case the clock was wrong before
    // Members aren't paid for the days before they joined.
    const auto since = std::max(paidUntil, DayOf(world, member.joined));
    const auto days = std::min(world.Today() - since, longestDebt).count();
    if (days <= 0) continue;
    Pay(world, *member.player,
        {{Reason(castle->RewardOccupyGoldMailPath),
          ItemAmount(WealthType::Gold, days * castle->occupyGoldBasic + levied)},
         {Reason(castle->rewardGuildPointMailPath),
          ItemAmount(WealthType::GuildPoint, days * castle->occupyGuildPoint)}});
  }
}

void Levy(Zone& zone, ZoneMonster&, ZoneHero* killer) {
  const auto* castle = killer ? castleTable->GetData(zone.place.region) : nullptr;
  if (!castle) return;
  const auto holder = HolderOf(zone.world, zone.place.world, static_cast<std::uint32_t>(zone.place.region));
  if (holder) holder->Of<Holding>().levied += static_cast<std::uint64_t>(castle->occupyGoldRate);
}

const FightFeature levies({.monsterDied = Levy});
const WorldFeature rewards([](WorldService& world) {
  world.OnUpdate(PayHolder);
  world.OnEntry(CallToArms); // for players who sign in during a war
});

} // namespace

void BeginHolding(WorldService& world, Guild& guild) {
  guild.Of<Holding>() = {guild.castle, world.Today()};
}

void CallToArms(WorldService& world, WorldClient& client) {
  constexpr std::uint16_t callToArms = 10006;
  const auto guild = client.player->guild.lock();
  Hero& hero = client.player->Leader();
  if (!guild || !client.place || HasBuff(hero, callToArms)) return;
  const std::uint64_t now = world.SecondsSince1970(), end = WarEnd(world, guild->world, guild->castle);
  if (now >= end) return;
  GiveBuff(world, client, *client.place,
           {.id = callToArms,
            .seconds = static_cast<double>(end - now),
            .value = static_cast<float>(2 * hero.Level())});
}

void PayFighters(WorldService& world, const Guild& guild, std::uint32_t castle, bool hasWon,
                 const SiegeFighters& fighters) {
  const auto* row = siegeTable->GetData(castle);
  if (!row) return;
  const std::uint8_t reason = Reason(row->resultRewardMailPath);
  for (const auto& player : PlayersSince(guild, fighters.began)) {
    if (!fighters.keys.contains(player->key)) continue;
    SiegePay& pay = player->Of<SiegePay>();
    if (std::exchange(hasWon ? pay.victory : pay.defeat, world.Today()) == world.Today()) continue;
    Pay(world, *player,
        {{reason, ItemAmount(WealthType::Gold, hasWon ? row->successRewardGold : row->failRewardGold)},
         {reason, ItemAmount(WealthType::EXP, hasWon ? row->successRewardExp : row->failRewardExp)},
         {reason, ItemAmount(WealthType::GuildPoint,
                             hasWon ? row->successRewardGuildPoint : row->failRewardGuildPoint)}});
  }
}

} // namespace practice
