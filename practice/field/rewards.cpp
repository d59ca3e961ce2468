#include "practice/field/rewards.h"

#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/happy_hours.h"
#include "practice/field/monsters.h"
#include "practice/player/hero_stats.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/events/hot_time.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;
using enum StatusOptionType;

namespace {

const Table<TableDataMMOResult> lootTable("Kestrix/MMOResult");
const Table<TableDataPartyBonus> partyBonuses("Common/MMOResultPB");

constexpr float chanceOfGems = 2500; // for bosses, in ten-thousandths

struct RedCrystals {
  static constexpr std::string_view savedAs = "red crystals found";
  void Layout(StateCodec& io) { io(day, found); }

  std::chrono::local_days day{};
  std::uint32_t found = 0; // on that day
};

// Returns the bonus for the members of the party who are here, less a penalty for members of the same class
// who are online.
float PartyBonus(const Zone& zone, Player& player) {
  const auto party = PartyOf(player);
  if (!party) return 0;
  std::map<std::int32_t, std::size_t> classes;
  std::size_t here = 0, alike = 0;
  for (const auto& member : party->members) {
    const auto place = zone.world.PlaceOf(*member);
    if (!place) continue;
    alike = std::max(alike, ++classes[member->leader]);
    here += place.get() == &zone.place;
  }
  const TableDataPartyBonus& row = partyBonuses.Row(0);
  return here < 2 ? 0 : row.lst_PartyBonus.at(here - 1) - row.lst_PenaltyPartyBonus.at(alike - 1);
}

// Returns the share of experience and gold that the hero still gets for a monster. It falls with each level
// that the monster lies far below him, or a night among weak monsters would replace the game. Bosses always
// give everything, because they come rarely.
float ShareOf(const ZoneMonster& slain, int heroLevel) {
  constexpr int levelsForAll = 10;
  constexpr float lossPerLevel = 0.1f, least = 0.1f;
  const int farBelow = std::max(heroLevel - slain.row.level - levelsForAll, 0);
  return slain.IsBoss() ? 1 : std::max(1 - lossPerLevel * static_cast<float>(farBelow), least);
}

// Returns the share of the place's bonus that the hero gets for a monster. In a guild's raid it falls for
// those who are far stronger, or the first raid would be the best ground for heroes of every level.
float ShareOfBonus(const Zone& zone, const ZoneMonster& slain, int heroLevel) {
  constexpr int levelsForAll = 10;
  constexpr float lossPerLevel = 0.07f, least = 0.33f;
  const int farBelow = std::max(heroLevel - slain.row.level - levelsForAll, 0);
  return IsGuildRaid(zone.place.region) ? std::max(1 - lossPerLevel * static_cast<float>(farBelow), least)
                                        : 1;
}

// Returns the price of a piece that the hero would only sell, because he wears something as good, or can't
// wear it. Returns 0 for all other items, and for Legendary and Mythic pieces: better ones are made of them.
std::uint64_t PriceIfCommon(const Hero& hero, std::int32_t id) {
  constexpr int legendary = 5;
  const auto* piece = equipmentTable->GetData(id);
  if (!piece || piece->grade >= legendary) return 0;
  const auto* worn = equipmentTable->GetData(hero.bag.WornOn(ItemKind{piece->item_type}).itemID);
  const bool isForOthers = piece->job != 0 && piece->job != hero.heroClass;
  const bool isCommon = isForOthers || (worn && piece->grade <= worn->grade);
  return isCommon ? static_cast<std::uint64_t>(piece->price) : 0;
}

// Gives one item of the group, chosen at random. If the bag has no room, common pieces are sold at once, and
// everything else comes by mail.
void Drop(WorldService& world, std::int32_t group, Player& player, Receive_Monster_Reward_Info& reward) {
  const auto choices = dropGroupTable->GetDatas(group);
  if (choices.empty()) return;
  Hero& hero = player.Leader();
  const std::int32_t id = hero.VariantOf(choices[Random(0, static_cast<int>(choices.size()))]->productID);
  if (!WhyNoTrade(hero, {.goods = {ItemAmount(id)}})) {
    hero.bag.Give(id, reward.lst_equip_item, reward.lst_count_item, reward.lst_skillbook_item);
  } else if (const std::uint64_t price = PriceIfCommon(hero, id); price > 0) {
    reward.addGold += hero.purse.Add(WealthType::Gold, price).add_value;
  } else {
    MailForLackOfRoom(world, player, {ItemAmount(id)});
  }
}

void DropLoot(WorldService& world, const TableDataWorldMonster& monster, Player& player, float bonus,
              Receive_Monster_Reward_Info& reward) {
  Hero& hero = player.Leader();
  const float share =
      OwnShare(hero, GETITEM_ITEMDROP_RATE) + (BuffedGain(hero, BUFF_RESULT_ITEMDROP) + bonus) / certain;
  const auto* loot = lootTable->GetData(monster.reference_id);
  if (!loot) return;
  for (std::size_t index = 0; index < loot->DropItems.size(); ++index) {
    if (RollChance(static_cast<float>(loot->DropItemsRate[index]) * share))
      Drop(world, loot->DropItems[index], player, reward);
  }
}

// Returns true if the player and his party have hit the monster at least a tenth as often as the player with
// most hits. Strength doesn't matter, and bots without a party take nothing from anybody.
bool HasDoneHisPart(const Zone& zone, const ZoneMonster& slain, const Player& player) {
  constexpr int fewest = 10;
  const auto party = PartyOf(player);
  int own = 0, most = 0;
  for (const auto& [foe, hits] : slain.foes) {
    const auto hero = zone.Find<ZoneHero>(foe);
    if (!hero) continue;
    if (hero->player->hasClient) most = std::max(most, hits);
    if (hero->player.get() == &player || (party && PartyOf(*hero->player) == party)) own += hits;
  }
  return own * fewest >= most;
}

} // namespace

std::uint32_t FindRedCrystals(const WorldService& world, Player& player, std::uint32_t amount) {
  constexpr std::uint32_t mostADay = 10; // the description of red crystals says so, too
  RedCrystals& today = player.Of<RedCrystals>();
  if (today.day != world.Today()) today = {.day = world.Today()};
  const std::uint32_t taken = std::min(amount, mostADay - std::min(mostADay, today.found));
  today.found += taken;
  return taken;
}

float OwnShare(Hero& hero, StatusOptionType stat) {
  return 1 + HeroStats(hero).Share(stat) + BuffedGain(hero, stat) / certain;
}

std::shared_ptr<ZoneHero> KillerOf(const Zone& zone, const ZoneMonster& slain) {
  const auto attacker = zone.Find<ZoneHero>(slain.lastAttackerId);
  auto killer = attacker;
  if (attacker && !attacker->player->hasClient) {
    const auto party = PartyOf(*attacker->player);
    const auto leader = party ? LeaderOfBots(*party) : nullptr;
    killer = leader ? zone.Find<ZoneHero>(leader->location.objectId) : nullptr;
  }
  if (killer && (!slain.IsBoss() || HasDoneHisPart(zone, slain, *killer->player))) return killer;
  killer = attacker;
  int most = -1;
  for (const auto& [foe, hits] : slain.foes) {
    const auto hero = zone.Find<ZoneHero>(foe);
    if (!hero || !hero->player->hasClient || hits <= most) continue;
    killer = hero;
    most = hits;
  }
  return killer;
}

std::vector<std::shared_ptr<ZoneHero>> HelpersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero& killer) {
  std::vector<std::shared_ptr<ZoneHero>> helpers;
  const auto party = PartyOf(*killer.player);
  for (const auto& [foe, hits] : slain.foes) {
    const auto hero = foe != killer.objectId ? zone.Find<ZoneHero>(foe) : nullptr;
    if (!hero || !hero->player->hasClient) continue;
    if ((party && PartyOf(*hero->player) == party) ||
        (slain.IsBoss() && HasDoneHisPart(zone, slain, *hero->player)))
      helpers.push_back(hero);
  }
  return helpers;
}

std::vector<std::shared_ptr<ZoneHero>> HuntersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero* killer) {
  if (!killer) return {};
  auto hunters = HelpersOf(zone, slain, *killer);
  hunters.insert(hunters.begin(), zone.Find<ZoneHero>(killer->objectId));
  return hunters;
}

void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain) {
  Hero& hero = killer.player->Leader();
  const int level = hero.Level();
  const int rank = 1 + slain.row.monsterclass * slain.row.monsterclass;
  const int worth = slain.row.level * rank;

  Receive_Monster_Reward_Info reward(SM_MONSTER_REWARD_INFO);
  reward.targetObjectID = slain.objectId;
  const float ofVisit = VisitBonus(zone.place) * ShareOfBonus(zone, slain, level);
  const float shared =
      (HuntersBonus(zone) + HotTimeBonus(zone.world) + PartyBonus(zone, *killer.player) + ofVisit) / certain;
  const float share = ShareOf(slain, level);
  const auto raised = [&](int amount, StatusOptionType stat) {
    return static_cast<std::uint32_t>(std::lround(float(amount) * share * (OwnShare(hero, stat) + shared)));
  };
  reward.addExp = raised(20 * rank + 15 * worth, GETITEM_EXP_RATE);
  reward.addGold = hero.Earn(raised(Random(8 * worth, 12 * worth + 1), GETITEM_GOLD_RATE), reward.addExp);
  DropLoot(zone.world, slain.row, *killer.player, ofVisit, reward);
  reward.finalExp = hero.totalExp;
  reward.finalGold = hero.purse.Amount(WealthType::Gold);
  reward.level = static_cast<std::uint16_t>(hero.Level());
  reward.isLevelUp = reward.level > level;
  if (slain.IsBoss() && RollChance(chanceOfGems)) {
    reward.addRedCash = FindRedCrystals(zone.world, *killer.player, static_cast<std::uint32_t>(Random(1, 4)));
    hero.purse.Add(WealthType::Cash, reward.addRedCash);
  }
  WorldClient* client = zone.ClientOf(killer.objectId);
  if (client) {
    if (reward.isLevelUp) {
      Receive_Hero_Levelup levelUp(FIELD_SM_HERO_LEVELUP);
      levelUp.objectID = killer.objectId;
      zone.world.Send(*client, levelUp);
    }
    zone.world.Send(*client, reward);
    if (reward.addRedCash > 0) SendWealth(zone.world, *client, WealthType::Cash);
    for (const auto& piece : reward.lst_equip_item)
      AnnounceFind(zone.world, *killer.player, piece.itemID, slain.row.reference_id);
    // The client doesn't count the items in the reward: send the new numbers.
    for (const auto& stack : reward.lst_count_item) SendItemCount(zone.world, *client, stack.item_id, 1);
  }
  if (!reward.isLevelUp) return;
  if (client) SendLevelGains(zone.world, *client);
  if (killer.Hp() == 0) return;
  killer.SetHp(killer.MaxHp());
  SendHealth(zone, killer);
}

} // namespace practice
