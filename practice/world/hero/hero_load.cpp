/*
 * Builds the messages with which a client loads its hero in towns and fields, and reports later
 * changes of experience, points and wealth. `LookOf` and `DetailsOf` fill what the records of both
 * scenes share, and the functions for each scene add the rest before `SendBelongings` follows.
 * Experience enters through `AddExp`, whose callers continue with `SendLevelGains` if the level
 * has changed; this also posts gifts. `LevelGifts` remembers how a hero has grown, which decides
 * whether he gets them. Handlers at the end run when a client enters.
 */
#include "practice/world/hero/hero_load.h"

#include "practice/field/hero_attacks.h"
#include "practice/guilds/guilds.h"
#include "practice/items/unpacking.h"
#include "practice/player/hero_stats.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/rankings/seasons.h"
#include "practice/world/settings/account_requests.h"
#include "protocol/content/events.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// Fills the record of a hero's appearance. Those of towns and fields have fields of the same names.
template <class Look>
Look LookOf(const Hero& hero) {
  Look look;
  look.character = hero.heroClass;
  look.level = hero.Level();
  look.jobStep = hero.jobStep;
  look.title_id = hero.wornTitle;
  look.vehicleID = hero.mount;
  look.pkTime = PenaltyTime(hero);
  // The kinds of costumes follow `COSTUME_HEAD` in the order of the equipment, so one index serves
  // both: part 2 is kind 2 and kind `COSTUME_HEAD` + 2. The size of the record's array sets the
  // number of parts.
  for (int part = 0; part < std::ssize(look.equip); ++part) {
    look.equip[part] = hero.bag.WornOn(ItemKind{part}).itemID;
    look.costume[part] = hero.bag.WornOn(ItemKind{static_cast<int>(ItemKind::COSTUME_HEAD) + part}).itemID;
    // A costume shows only if one is worn and the hero has switched that part on.
    look.nCostumeShow[part] = look.costume[part] != 0 && hero.costumesShown[part];
  }
  look.EnchantEffectLevel = hero.bag.WornOn(ItemKind::WEAPON).enchant_level;
  look.ArmorEnchantEffectLevel = hero.bag.WornOn(ItemKind::ARMOR).enchant_level;
  return look;
}

// Adds to the leader's look what depends on the scene and the player: object, position, name and
// guild.
template <class Look>
Look LookOf(const Player& player, const HeroLocation& location) {
  auto look = LookOf<Look>(player.Leader());
  look.object_id = location.objectId;
  look.pos = location.position;
  look.dir = location.direction;
  look.nickName = player.nickname;
  look.vehicleOn = player.Leader().isRiding;
  // The player doesn't own his guild. If he has none, or it no longer exists, the guild's fields
  // keep their defaults.
  if (const auto guild = player.guild.lock()) {
    look.guildID = guild->id;
    look.guild_name = guild->name;
    look.guild_icon_id = guild->mark;
    look.grade_in_guild = static_cast<std::uint8_t>(guild->MemberOf(player).grade);
    look.guildOccupyCastleID = guild->castle;
  }
  return look;
}

// Fills the details that both scenes have. The amounts come from the leader's own purse, so they
// change with the hero.
template <class Details>
Details DetailsOf(const Player& player) {
  using enum WealthType;
  const Hero& hero = player.Leader();
  Details details;
  details.nBattlePower = HeroStats(hero).BattlePower();
  details.charTotalExp = hero.totalExp;
  details.nCharGold = hero.purse.Amount(Gold);
  details.crytal_green = hero.purse.Amount(Crystal);
  details.crytal_red = hero.purse.Amount(Cash);
  details.nGuildContribution = hero.purse.Amount(guild_Contribution);
  details.nGuildPoint = hero.purse.Amount(GuildPoint);
  details.nMileage = hero.purse.Amount(Mileage);
  details.itemInvenMaxSize = hero.bag.size;
  details.equipSet = hero.bag.chosenSet;
  details.optionSwitch = player.optionSwitch;
  // Despite its name, this field gets the number of box slots. The size of the bag is in
  // `itemInvenMaxSize`.
  details.inventorySize = hero.boxSlots;
  // The time is never further ahead than one full wait. If it is now 1000 and the wait is 300, a
  // stored 5000 is sent as 1300, while 1200 is sent unchanged.
  details.lastFreeBoxOpenTime =
      static_cast<std::int64_t>(std::min(hero.freeOpening, SecondsSince1970() + secondsToFreeOpening));
  details.bead = hero.beads;
  return details;
}

// `PostLevelGifts` raises `posted` and `NoteLowHeroes` sets the flag. `WasCreatedGrown` needs
// both, so neither may be reset.
struct LevelGifts {
  static constexpr std::string_view savedAs = "level gifts";
  void Layout(StateCodec& io) { io(posted, hasBegunLow); }

  int posted = 0; // the highest level whose gifts were posted
  bool hasBegunLow = false; // true if the hero once had a lower level than `Hero::grownLevel`
};

// Notes which heroes have a low level. Later they may look like heroes who were created grown, because
// partners also gain levels while the player plays another hero.
void NoteLowHeroes(WorldService&, WorldClient& client) {
  // Goes through all heroes and not just the leader, since the others can gain levels too.
  for (Hero& hero : client.player->heroes) {
    if (!hero.IsGrown()) hero.Of<LevelGifts>().hasBegunLow = true;
  }
}

void SendBelongings(WorldService& world, WorldClient& client) {
  // The order of this list is the order of the messages. Add one that refers to items after
  // `SendInventory`.
  for (const auto send : {SendInventory, SendSkills, SendPoints, SendQuickSlots, SendTokens, SendBattlePower,
                          SendAdRewards, SendSeason, SendMailMark, SendParty})
    send(world, client);
}

} // namespace

CSPACKET_LOBBY_HEROINFO TownLook(const Player& player, const HeroLocation& location) {
  return LookOf<CSPACKET_LOBBY_HEROINFO>(player, location);
}

CSPACKET_LOBBY_HEROINFO TownLook(const Hero& hero) {
  return LookOf<CSPACKET_LOBBY_HEROINFO>(hero);
}

CSPACKET_HEROINFO FieldLook(const Player& player, const HeroLocation& location) {
  const Hero& hero = player.Leader();
  auto look = LookOf<CSPACKET_HEROINFO>(player, location);
  look.pkMode = ModeOf(hero);
  look.pkState = BlameOf(hero);
  // Other clients first see the hero with full health.
  look.hp = look.maxHp = static_cast<std::uint32_t>(HeroStats(hero).MaxHp());
  look.moveSpeed = hero.Class().base_move_speed;
  look.attackSpeed = hero.Class().base_attack_speed;
  std::ranges::copy(hero.skills.Chosen(), look.selectSkills.begin());
  return look;
}

void SendTownLoad(WorldService& world, WorldClient& client, const HeroLocation& location) {
  Hero& hero = client.player->Leader();
  Receive_Lobby_HeroDetailInfo load(LOBBY_SM_HERO_LOADINFO);
  load.heroInfo = TownLook(*client.player, location);
  load.detailInfo = DetailsOf<CSPACKET_LOBBY_HEROINFO_DETAIL>(*client.player);
  load.lst_itemIndex = hero.boxes;
  load.detailInfo.hp = load.detailInfo.maxHp = MaxHealth(hero);
  load.detailInfo.pkGold = hero.purse.Amount(WealthType::PKGold);
  world.Send(client, load);
  SendBelongings(world, client);
  SendWealth(world, client, WealthType::MinePoint); // only the load of fields contains it
}

void SendFieldLoad(WorldService& world, WorldClient& client, const CSPACKET_HEROINFO& look) {
  const Hero& hero = client.player->Leader();
  Receive_HeroDetailInfo load(FIELD_SM_HERO_LOADINFO);
  load.heroInfo = look;
  load.detailInfo = DetailsOf<CSPACKET_HEROINFO_DETAIL>(*client.player);
  load.lst_itemIndex = hero.boxes;
  // The upper 32 bits contain the account and the lower ones the hero's class. Account 5 with
  // class 2 gives 5 * 2^32 + 2 = 21474836482.
  load.detailInfo.characterGUID = client.accountId << 32 | hero.heroClass;
  load.detailInfo.pkGoldPoint = hero.purse.Amount(WealthType::PKGold);
  load.detailInfo.pkPoint = PenaltyPoints(hero);
  load.detailInfo.bEmailExist = HasEmail(world, client);
  load.detailInfo.totalMineExp = hero.purse.Amount(WealthType::MinePoint);
  world.Send(client, load);
  SendBelongings(world, client);
}

// Sends the whole amount and not the change, so sending it twice does no harm.
void SendWealth(WorldService& world, WorldClient& client, WealthType currency) {
  Receive_Hero_Wealth_Info wealth(SM_HERO_WEALTH_INFO);
  wealth.wealth_id = static_cast<std::uint32_t>(currency);
  wealth.final_value = client.player->Leader().purse.Amount(currency);
  world.Send(client, wealth);
}

namespace {

// Adds experience. Returns true if the hero has gained a level.
bool AddExp(WorldService& world, WorldClient& client, std::uint64_t exp) {
  Hero& hero = client.player->Leader();
  // The level follows from the experience, so it is compared before and after the addition. A gain
  // of several levels at once causes a single message.
  const int level = hero.Level();
  hero.totalExp += exp;
  if (hero.Level() == level) return false;
  // Without a place there is no scene in which the hero could rise, but the caller still learns of
  // the new level.
  if (client.place) {
    Receive_Hero_Levelup levelUp(client.Either(LOBBY_SM_HERO_LEVELUP, FIELD_SM_HERO_LEVELUP));
    levelUp.objectID = client.player->location.objectId;
    world.Send(client, levelUp);
  }
  return true;
}

void SendNewPoints(WorldService& world, WorldClient& client, WealthType kind) {
  Receive_HeroNewPoint update(SM_HERO_NEW_POINT);
  update.wealth_id = static_cast<std::uint32_t>(kind);
  world.Send(client, update);
}

} // namespace

// If the level changes, the client gets the level-up first, then the new totals, then the points
// and gifts. The totals are sent even without a new level.
void GiveExp(WorldService& world, WorldClient& client, std::uint64_t exp) {
  const Hero& hero = client.player->Leader();
  const bool hasRisen = AddExp(world, client, exp);
  Receive_Hero_ExpLevel_Info reached(SM_HERO_EXPLEVEL_INFO);
  reached.totalExp = hero.totalExp;
  reached.characterLevel = static_cast<std::uint16_t>(hero.Level());
  world.Send(client, reached);
  if (hasRisen) SendLevelGains(world, client);
}

bool GiveExpSilently(WorldService& world, WorldClient& client, std::uint64_t exp) {
  if (!AddExp(world, client, exp)) return false;
  SendLevelGains(world, client);
  return true;
}

// The amounts of points go out before the notices of new ones, which contain only the kind.
void SendLevelGains(WorldService& world, WorldClient& client) {
  SendPoints(world, client);
  for (const WealthType gained : {WealthType::StatPoint, WealthType::SkillPoint})
    SendNewPoints(world, client, gained);
  SendBattlePower(world, client);
  PostLevelGifts(world, *client.player);
  if (client.place) SendHealth(world, client);
}

void PostLevelGifts(WorldService& world, Player& player) {
  constexpr int firstLevel = 10, lastLevel = 30, step = 5, firstReason = 16;
  Hero& hero = player.Leader();
  // Must come before `posted` is changed, because a hero with posted gifts no longer counts as
  // created grown.
  if (WasCreatedGrown(hero)) return;
  int& posted = hero.Of<LevelGifts>().posted;
  // Makes up for all levels missed so far. A hero of level 22 with `posted` at 10 gets the gifts
  // of 15 and 20: reasons 17 and 18, with 150 and 200 crystals. Above level 30 there are no more.
  for (int level = firstLevel; level <= std::min(hero.Level(), lastLevel); level += step) {
    if (level <= posted) continue;
    posted = level;
    const auto reason = static_cast<std::uint8_t>(firstReason + (level - firstLevel) / step);
    MailItems(world, player, reason, {ItemAmount(WealthType::Crystal, 10 * level)});
  }
}

bool WasCreatedGrown(const Hero& hero) {
  const LevelGifts& gifts = hero.Of<LevelGifts>();
  // One sign of lower levels is enough to rule it out: a gift that was posted, or a low level
  // noted on entry.
  return hero.IsGrown() && gifts.posted == 0 && !gifts.hasBegunLow;
}

void SendPoints(WorldService& world, WorldClient& client) {
  const auto send = [&](WealthType kind, std::uint32_t all, std::uint32_t spent) {
    Receive_Hero_Wealth_Point_Info points(SM_HERO_WEALTH_POINT_INFO);
    points.wealth_id = static_cast<std::uint32_t>(kind);
    points.final_value = all;
    // Points that are still free. The numbers are unsigned, so `min` keeps 5 earned and 7 spent at
    // 0 instead of wrapping around to a huge number.
    points.cur_value = all - std::min(all, spent);
    world.Send(client, points);
  };
  const Hero& hero = client.player->Leader();
  send(WealthType::StatPoint, EarnedStatPoints(hero), PlacedStatPoints(hero));
  send(WealthType::SkillPoint, hero.AllSkillPoints(), hero.skills.SpentPoints());
}

namespace {

// Class of the hero whose player was last reminded of free points. After a change of the hero, the client
// forgets that it has shown them.
struct Reminded {
  std::int32_t heroClass = 0;
};

// The edition KW has no skill points. Heroes who have won some elsewhere, or whose first stages were cleared
// for them, get stat points instead.
void ExchangeSkillPoints(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  if (world.edition != e_Server_Mode::KW || hero.wonSkillPoints == 0) return;
  // Sets the skill points to 0 while moving them, so the next entry finds nothing to exchange.
  hero.wonStatPoints += std::exchange(hero.wonSkillPoints, 0);
  SendPoints(world, client);
}

void RemindOfPoints(WorldService& world, WorldClient& client) {
  const Hero& hero = client.player->Leader();
  // Stores the current class and compares it with the previous one in a single step. Changing from
  // class 3 to 5 reminds the player, but entering the next scene with 5 doesn't.
  if (std::exchange(client.Of<Reminded>().heroClass, hero.heroClass) == hero.heroClass) return;
  if (EarnedStatPoints(hero) > PlacedStatPoints(hero)) SendNewPoints(world, client, WealthType::StatPoint);
  if (hero.AllSkillPoints() > hero.skills.SpentPoints()) SendNewPoints(world, client, WealthType::SkillPoint);
}

// `ExchangeSkillPoints` is registered ahead of `RemindOfPoints`, which compares the totals that
// the exchange changes.
const WorldFeature points([](WorldService& world) {
  world.OnEntry(ExchangeSkillPoints);
  world.OnEntry(RemindOfPoints);
  world.OnEntry(NoteLowHeroes);
});

} // namespace

} // namespace practice
