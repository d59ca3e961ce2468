#include "practice/field/rewards.h"

#include "engine/base/game_time.h"
#include "practice/field/happy_hours.h"
#include "practice/field/monsters.h"
#include "practice/shared_tables.h"
#include "practice/world/hero_load.h"
#include "practice/world/luck.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataMMOResult> lootTable("Kestrix/MMOResult");

// One of the group, at random.
void Drop(std::int32_t group, Hero& hero, Receive_Monster_Reward_Info& reward) {
  const auto choices = dropGroupTable->GetDatas(group);
  if (choices.empty()) return;
  const std::int32_t id = choices[Random(0, static_cast<int>(choices.size()))]->productID;
  hero.bag.Give(hero.VariantOf(id), reward.lst_equip_item, reward.lst_count_item, reward.lst_skillbook_item);
}

void DropLoot(const TableDataWorldMonster& monster, Hero& hero, Receive_Monster_Reward_Info& reward) {
  const auto* loot = lootTable->GetData(monster.reference_id);
  if (!loot) return;
  for (std::size_t index = 0; index < loot->DropItems.size(); ++index) {
    if (Random(0, 10000) < loot->DropItemsRate[index]) Drop(loot->DropItems[index], hero, reward);
  }
}

} // namespace

void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain) {
  Hero& hero = killer.player->Leader();
  const int level = hero.Level();
  const int rank = 1 + slain.row.monsterclass * slain.row.monsterclass;
  const int worth = slain.row.level * rank;

  Receive_Monster_Reward_Info reward(SM_MONSTER_REWARD_INFO);
  reward.targetObjectID = slain.objectId;
  const int share = HuntersShare(zone);
  reward.addExp = (20 * rank + 15 * worth) * share / 100;
  reward.addGold = hero.Earn(Random(8 * worth, 12 * worth + 1) * share / 100, reward.addExp);
  reward.finalExp = hero.totalExp;
  reward.finalGold = hero.purse.Amount(WealthType::Gold);
  reward.level = static_cast<std::uint16_t>(hero.Level());
  reward.isLevelUp = reward.level > level;
  DropLoot(slain.row, hero, reward);
  WorldGuest* guest = zone.GuestOf(killer.objectId);
  if (reward.isLevelUp) {
    Receive_Hero_Levelup levelUp(FIELD_SM_HERO_LEVELUP);
    levelUp.objectID = killer.objectId;
    zone.TellWatchers(killer.objectId, levelUp);
  }
  if (guest) {
    zone.world.Send(*guest, reward);
    for (const auto& piece : reward.lst_equip_item)
      TellOfFind(zone.world, *killer.player, piece.itemID, slain.row.reference_id);
    // The reward only shows them: a client counts its stacks by this message.
    for (const auto& stack : reward.lst_count_item) SendItemCount(zone.world, *guest, stack.item_id, 1);
  }
  if (!reward.isLevelUp) return;
  if (guest) SendLevelGains(zone.world, *guest);
  if (killer.Hp() == 0) return;
  killer.SetHp(killer.MaxHp());
  Receive_Object_HpChange healing(FIELD_SM_SECTOR_OBJECT_HPCHANGE);
  healing.objectID = killer.objectId;
  healing.Hp = healing.maxHp = killer.MaxHp();
  zone.TellWatchers(killer.objectId, healing);
}

} // namespace practice
