// Donations and attendance of guild members. Attendance earns rewards for all members.
#include "practice/guilds/guilds.h"
#include "practice/shared_tables.h"
#include "practice/world/mail.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// RewardsOf picks one row of this table by the guild's level. That row holds both the guild
// experience for an attendance and the goods that RewardAttendance mails.
const Table<TableDataGuildDailyReward> rewardTable("Common/GuildDailyReward");

constexpr std::uint8_t guildMail = 26;
// StateOf and RewardAttendance share this factor, so the points that a client sees are those that
// decide about rewards. 12 members who have attended make 60 points.
constexpr std::uint32_t pointsOfAttendance = 5;

// Both fields must change together, because `rewards` counts for `day` alone. The default day
// means that the player hasn't attended yet.
struct Attendance {
  static constexpr std::string_view savedAs = "guild attendance";
  void Layout(StateCodec& io) { io(day, rewards); }

  std::chrono::local_days day{};
  std::size_t rewards = 0; // number of that day's rewards that were paid
};

// State of a guild.
struct BotAttendance {
  static constexpr std::string_view savedAs = "bots' attendance";
  void Layout(StateCodec& io) { io(day); }

  // Belongs to the guild, so it advances once a day, however many members are online. The default
  // day means that the bots haven't been counted before.
  std::chrono::local_days day{}; // last day for which the bots have brought guild experience
};

std::uint64_t AmountIn(int variable) {
  return static_cast<std::uint64_t>(variables.Row(variable).value);
}

// Checks everything first, then takes the price, and gives something only after the payment has
// succeeded. The balances in the answer are read last, so they include the donation.
void Donate(WorldService& world, WorldClient& client, const Request_Guild_Donation& request) {
  // One row ties the donated currency to the currency that the guild receives and to the variables
  // that hold step, maximum and earnings.
  struct Terms {
    WealthType given, gained;
    VariableId::GuildGift gift;
  };
  constexpr Terms terms[] = {{WealthType::Gold, WealthType::guild_gold, VariableId::giftOfGold},
                             {WealthType::Crystal, WealthType::guild_seal, VariableId::giftOfCrystals}};
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  // A type that isn't in `terms` yields the end of the array. The check below must test this
  // before it reads `kind->gift`.
  const auto kind =
      std::ranges::find(terms, WealthType{static_cast<int>(request.nDonationType)}, &Terms::given);
  const std::uint64_t amount = request.nDonationQty;
  // A donation may exceed the maximum by less than one step.
  if (kind == std::end(terms) || amount == 0 ||
      amount >= AmountIn(kind->gift.most) + AmountIn(kind->gift.step))
    return world.Refuse(client, request, Refusal::NotUsable);
  // The division drops what is left over a whole step. With a step of 100, a donation of 250 earns
  // two steps of contribution and points, but the price and the guild's gain are still 250. The
  // step must not be 0.
  const std::uint64_t steps = amount / AmountIn(kind->gift.step);
  const ItemAmount contribution(WealthType::guild_Contribution, steps * AmountIn(kind->gift.contribution));
  const ItemAmount points(WealthType::GuildPoint, steps * AmountIn(kind->gift.points));
  if (!Trade(world, client, request, {.price = {ItemAmount(kind->given, amount)}})) return;
  Give(world, client, {contribution, points});
  AddToGuild(world, *guild, kind->gained, amount);

  const Purse& purse = client.player->Leader().purse;
  Receive_Guild_Donation answer(SM_GUILD_DONATION);
  answer.nDonationType = request.nDonationType;
  answer.nDonationQty = amount;
  answer.nFinalQty = purse.Amount(kind->given);
  answer.nFinalCharGuildPoint = purse.Amount(WealthType::GuildPoint);
  answer.nFinalCharGuildContribution = ContributionOf(world, guild->MemberOf(*client.player));
  answer.nFinalGuildGold = guild->gold;
  answer.nFinalGuildSeal = guild->seals;
  world.Send(client, answer);
}

// Returns true if the member has attended today. Bots never miss a day.
bool HasAttended(const WorldService& world, Player& player) {
  // `hasClient` tells players from bots, not who is online. Nothing has to be reset at midnight:
  // the stored day just stops being today.
  return !player.hasClient || player.Of<Attendance>().day == world.Today();
}

// Includes the bots, because HasAttended is true for them. A guild of 10 bots and 5 players, 2 of
// whom have attended, counts 12.
std::uint32_t CountAttended(const WorldService& world, const Guild& guild) {
  return static_cast<std::uint32_t>(std::ranges::count_if(
      guild.members, [&world](const auto& member) { return HasAttended(world, *member.player); }));
}

// Serves two messages that have the same fields. The player's attendance must be stored before the
// call if the state is to include it.
template <class Answer>
Answer StateOf(const WorldService& world, const Guild& guild, Player& player, WorldMap_SM_Protocol id) {
  Answer state(id);
  state.nCurCount = CountAttended(world, guild);
  state.nMaxCount = static_cast<std::uint32_t>(guild.members.size());
  state.nCurPoint = state.nCurCount * pointsOfAttendance;
  state.bAttendanceAble = !HasAttended(world, player);
  return state;
}

// Takes the first row whose `guild_maxlevel` isn't below the guild's level, so the rows must be in
// ascending order. With limits of 5, 10 and 15, level 7 gets the row for 10. Returns null above
// the last limit.
const TableDataGuildDailyReward* RewardsOf(const Guild& guild) {
  const auto rows = rewardTable->GetDatas();
  const auto row = std::ranges::find_if(
      rows, [level = guild.Level()](const auto* row) { return row->guild_maxlevel >= level; });
  return row == rows.end() ? nullptr : *row;
}

// Adds the guild experience that the bots have earned by attending each day since the last call.
void AttendAsBots(const WorldService& world, Guild& guild) {
  constexpr std::chrono::days longestAbsence(30);
  auto& last = guild.Of<BotAttendance>().day;
  // FollowDays calls this at each update, so the usual case has to end here.
  if (last == world.Today()) return;
  const auto* row = RewardsOf(guild);
  const bool isFirst = last == std::chrono::local_days();
  // The first time counts as one day, since the distance from the default day would reach the
  // limit. Later, 3 missed days count as 3 and 45 as 30.
  const auto days = isFirst ? std::chrono::days(1) : std::min(world.Today() - last, longestAbsence);
  // `last` refers to the stored day, so it may change only after `days` is known. It advances even
  // without a row, and those days aren't made up later.
  last = world.Today();
  // If the date has gone back, the difference is negative and would turn into a huge number in the
  // unsigned sum below.
  if (!row || days.count() <= 0) return;
  const auto bots = std::ranges::count_if(
      guild.members, [](const GuildMember& member) { return !member.player->hasClient; });
  // Today's number of bots stands for all the missed days: 3 days, 4 bots and a reward of 100 give
  // 1200.
  guild.exp += static_cast<std::uint64_t>(days.count() * bots * row->reward_exp);
}

void Attend(WorldService& world, WorldClient& client, const Request_Guild_Member_Attendance& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  if (HasAttended(world, *client.player)) return world.Refuse(client, request, Refusal::AttendedAlready);
  // Also sets `rewards` back to 0, so that yesterday's paid tiers don't hide today's. This must
  // precede StateOf and RewardAttendance, which both count this player.
  client.player->Of<Attendance>() = {.day = world.Today()};
  auto state =
      StateOf<Receive_Guild_Member_Attendance>(world, *guild, *client.player, SM_GUILD_MEMBER_ATTENDANCE);
  // RewardAttendance looks up the row again. If this experience raises the guild's level, the
  // goods can come from a higher row than the experience.
  if (const auto* row = RewardsOf(*guild)) guild->exp += static_cast<std::uint64_t>(row->reward_exp);
  RewardAttendance(world, *guild);
  world.Send(client, state);
}

void SendAttendance(WorldService& world, WorldClient& client, const Request_Guild_Attendance_Info& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  world.Send(client,
             StateOf<Receive_Guild_Attendance_Info>(world, *guild, *client.player, SM_GUILD_ATTENDANCE_INFO));
}

void SendRedDot(WorldService& world, WorldClient& client, const RequestHeroRedDotInfo& request) {
  ReceiveHeroRedDotInfo dot(SM_HERO_REDDOT_INFO);
  dot.redDotType = request.redDotType;
  dot.exist = client.player->guild.lock() && !HasAttended(world, *client.player);
  world.Send(client, dot);
}

// Kept with the client and without a `Layout`, unlike the attendance. The default day means that
// no update has stored a day yet.
struct Visit {
  std::chrono::local_days day{};
};

// Lets the guild's bots attend, and notifies the client after midnight that the player can attend again.
void FollowDays(WorldService& world, WorldClient& client, double) {
  if (const auto guild = client.player->guild.lock()) AttendAsBots(world, *guild);
  if (!client.place) return; // the client asks for this itself when it enters a place
  // Stores today and yields the day of the previous update. After midnight that is yesterday,
  // which leads to one notice; the next update gets today and stops. A midnight outside a place is
  // noticed later, because the return above leaves the day as it was.
  const auto day = std::exchange(client.Of<Visit>().day, world.Today());
  if (day == world.Today() || day == Visit().day) return;
  // Acts as if the client had asked, so that SendRedDot answers both cases.
  RequestHeroRedDotInfo attendance(CM_HERO_REDDOT_INFO);
  attendance.redDotType = RedDotType::GuildAttended;
  SendRedDot(world, client, attendance);
}

const WorldFeature giving([](WorldService& world) {
  world.On(CM_GUILD_DONTATION, Donate);
  world.On(CM_GUILD_MEMBER_ATTENDANCE, Attend);
  world.On(CM_GUILD_ATTENDANCE_INFO, SendAttendance);
  world.On(CM_HERO_REDDOT_INFO, SendRedDot);
  world.OnUpdate(FollowDays);
});

} // namespace

// Works out how many tiers the guild has reached, then pays each player who has attended the tiers
// that he still lacks. Calling it again without new attendance adds no goods.
void RewardAttendance(WorldService& world, const Guild& guild) {
  const std::uint32_t points = CountAttended(world, guild) * pointsOfAttendance;
  const auto* row = RewardsOf(guild);
  if (!row) return;
  // Compares by value, because the points are unsigned and the threshold is signed.
  const auto isReached = [points](std::int32_t threshold) {
    return std::cmp_greater_equal(points, threshold);
  };
  // The count serves as the index of the first tier not reached, so the thresholds must ascend.
  // With 50, 100 and 150, 60 points reach one tier.
  const auto reached = static_cast<std::size_t>(std::ranges::count_if(row->need_point, isReached));
  for (const auto& member : guild.members) {
    Player& player = *member.player;
    if (!player.hasClient || !HasAttended(world, player)) continue;
    std::vector<ItemAmount> goods;
    // `tier` refers to the stored count, so the loop itself records what was paid. From 1 paid to
    // 3 reached, it collects the tiers with index 1 and 2 and leaves 3.
    for (std::size_t& tier = player.Of<Attendance>().rewards; tier < reached; ++tier) {
      for (int i = 0; i < 4; ++i)
        goods.emplace_back(row->reward_id[tier][i], std::uint64_t(std::max(row->reward_value[tier][i], 0)));
    }
    // `goods` is empty for a member who already has all reached tiers.
    MailSums(world, player, guildMail, goods);
  }
}

} // namespace practice
