#include "practice/world/hero/hero_load.h"

#include <gmock/gmock.h>

#include "engine/scene/assets.h"
#include "kit/wire_player.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/status_data.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/single/single_play.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum StatusOptionType;

namespace {

// The server's data for a new hero, as the scenes' handlers read it.
class HeroLoad : public PracticeGame {
 protected:
  HeroLoad() { LoadTemplate("prefabs/dontdestroy/TableManager")->Copy(); }

  practice::WorldClient& Client() { return server.world.Playing().front(); }

  void TakeBelongings(WireClient& world) {
    bag.InitEquipItemList(world.Expect<Receive_Inven_Equip_Info>(SM_INVEN_EQUIP_INFO).m_list);
    bag.InitCostItemList(world.Expect<Receive_Inven_Count_Info>(SM_INVEN_COUNT_INFO).item_info);
    bag.InitSkillBookList(world.Expect<Receive_Inven_SkillBook_Info>(SM_INVEN_SKILLBOOK_INFO).list);
    const auto skills = world.Expect<Receive_Skills_Info>(SM_SKILLS_INFO);
    user.InitCharacter_Skill(skills.listSkill, false);
    user.InitCharacter_SelectSkill(skills);
    for (const auto id :
         {SM_HERO_WEALTH_POINT_INFO, SM_HERO_WEALTH_POINT_INFO, SM_HERO_QUICKSLOT_INFOS, SM_NFT_TOKENS_INFO})
      world.Expect(id);
    power = world.Expect<Receive_Hero_BattlePower_Info>(SM_HERO_BATTLEPOWER_INFO).battle_power;
    for (const auto id : {SM_ADVERTISEMENT_REWARD_LIST, SM_HERO_SEASON_REWARD}) world.Expect(id);
  }

  void ExpectBothSidesToAgreeOnStats(WireClient& world) {
    world.Send(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
    user.SetPlayerStatusData(world.Expect<Receive_Hero_StatWindow_AllInfos>(SM_HERO_STATWINDOW_ALLINFOS));
    const practice::Hero& hero = Client().player->Leader();
    const practice::HeroStats stats(hero);
    CharacterStatus record = user.GetCurrentCharacterStatus();
    for (const CSPACKET_STATUS_INFO& stat : practice::StatsOf(hero))
      record.StatusAbility[stat.status_id] = stat.value;
    StatusData inStage;
    inStage.Activate(record, UnitDataType::PLAYER, "", 0);
    for (const StatusData& totals : {user.GetCurrentCharacterStatusData(), inStage}) {
      EXPECT_NEAR(totals.GetMaxHP(), stats.MaxHp(), 1);
      EXPECT_NEAR(totals.GetMinDamage(), stats.MinDamage(), 1);
      EXPECT_NEAR(totals.GetMaxDamage(), stats.MaxDamage(), 1);
      EXPECT_NEAR(totals.GetDefencePoint(), stats.Defence(), 1);
      EXPECT_NEAR(totals.GetCriticalChance(), stats.Share(CRI_CHANCE_RATE), 0.001);
      EXPECT_NEAR(totals.GetMinCriticalDamage_Percent(), stats.Share(CRI_DAMAGE_MIN_RATE), 0.001);
      EXPECT_NEAR(totals.GetMaxCriticalDamage_Percent(), stats.Share(CRI_DAMAGE_MAX_RATE), 0.001);
      EXPECT_NEAR(totals.GetReduceHitDamage_CommonMonster(), stats.Total(DMG_REDUCE_MOB_VALUE), 1);
      EXPECT_NEAR(totals.GetPK_Attack(), stats.Share(PK_ATTACK), 0.001);
      EXPECT_NEAR(totals.GetCalculateTotalPower(), power, 2);
    }
  }

  UserInfo& user = UserInfo::instance();
  GameItem& bag = *GameItem::instance;
  std::uint32_t power = 0;
};

} // namespace

TEST_F(HeroLoad, ANewHeroEntersTheTownInTheStartingKit) {
  WirePlayer player(server, "Player 1");
  player.CheckIn();
  player.AskForHero(E_CHARACTER::BOW, "Mira");
  player.world.Expect(SM_CHARACTER_CREATE);
  player.world.Expect(SM_MAP_WEB_ENTER);
  practice::SendTownLoad(server.world, Client(), {.objectId = 1, .position = {100, 100}});
  user.SetPacketData(player.world.Expect<Receive_Lobby_HeroDetailInfo>(LOBBY_SM_HERO_LOADINFO));
  TakeBelongings(player.world);

  EXPECT_EQ(user.Account().NickName, "Mira");
  EXPECT_EQ(user.GetGold(), 1000);
  EXPECT_EQ(user.GetLevel(), 1);
  EXPECT_EQ(bag.GetMaxInvenSize(), 60);
  EXPECT_EQ(user.GetCurrentCharacterStatus().Equip.size(), 3u);
  EXPECT_EQ(bag.GetQuickEquipItemData(1, ItemKind::WEAPON)->GetTableID(), 11031001);
  EXPECT_EQ(bag.GetNewItemCount_All(), 0);
  EXPECT_THAT(user.GetCurrentCharacterSkill(), ElementsAre(3401, 0, 0, 0, 0));
  ExpectBothSidesToAgreeOnStats(player.world);
}

TEST_F(HeroLoad, TheGrownAccountEntersAFieldWithEveryKindOfItem) {
  WirePlayer player(server, "Player 2");
  Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
  choice.nCharacter = player.CheckIn().lastCharType;
  player.world.Send(choice);
  player.world.Expect(SM_MAP_WEB_ENTER);
  practice::SendFieldLoad(server.world, Client(),
                          practice::FieldLook(*Client().player, {.objectId = 1, .position = {100, 100}}));
  user.SetPacketData(player.world.Expect<Receive_HeroDetailInfo>(FIELD_SM_HERO_LOADINFO));
  TakeBelongings(player.world);

  EXPECT_EQ(user.GetLevel(), 50);
  EXPECT_EQ(user.GetGold(), 3'000'000);
  EXPECT_LT(bag.GetInvenSizePercent(), 100);
  constexpr std::array ofNoItem{ItemKind::GOODS, ItemKind::MAX};
  for (const auto& [name, value] : EnumTableOf<ItemKind>().Entries()) {
    const auto kind = static_cast<ItemKind>(value);
    EXPECT_EQ(bag.GetFindItems_Kind(kind, false).empty(), std::ranges::count(ofNoItem, kind) > 0) << name;
  }
  EXPECT_EQ(user.GetCurrentCharacterStatus().Equip.size(), 9u);
  EXPECT_THAT(user.GetCurrentCharacterSkill(), ElementsAre(3106, 3109, 3112, 3115, 3118));
  EXPECT_TRUE(user.FindEquipSkill(3106)->BookInfo);
  ExpectBothSidesToAgreeOnStats(player.world);
}

TEST_F(HeroLoad, EveryClassCanWearItsKitAndItsFirstLoot) {
  constexpr std::int32_t firstMonster = 20010001;
  const TableManager& tables = *TableManager::instance;
  for (const auto* row : tables.tableBaseCharacter.GetDatas()) {
    const practice::Hero hero = practice::NewHero(row->reference_id);
    std::vector<std::int32_t> ids;
    for (const auto& [id, piece] : hero.bag.pieces) ids.push_back(static_cast<std::int32_t>(piece.itemID));
    for (const std::int32_t group : tables.tableDataMMOResult.GetData(firstMonster)->DropItems) {
      for (const auto* drop : tables.tableDataDropItemGroup.GetDatas(group))
        ids.push_back(hero.VariantOf(drop->productID));
    }
    int pieces = 0;
    for (const std::int32_t id : ids) {
      const auto* piece = EquipmentRow(id);
      if (!piece) continue;
      ++pieces;
      EXPECT_EQ(piece->job, hero.heroClass) << id;
      EXPECT_EQ(ItemVariety{piece->item_variety}, ItemVariety::NORMAL) << id;
      EXPECT_LE(piece->item_equiplevel, hero.Level()) << id;
    }
    EXPECT_GT(pieces, 3) << hero.heroClass;
  }
}

TEST_F(HeroLoad, NobodyIsAskedForItemsBeforeChoosingAHero) {
  WirePlayer player(server, "Player 1");
  player.CheckIn();
  player.world.Send(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
  player.world.Expect(SM_ERROR);
}

TEST_F(HeroLoad, AStrongerWeaponShowsInThePower) {
  for (const int level : {10, 30, 50, 60}) {
    practice::Hero hero = practice::OrdinaryHero(static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD), level);
    const practice::HeroStats before(hero);
    const std::uint64_t weapon = hero.bag.WornOn(ItemKind::WEAPON).uniqueID;
    hero.bag.pieces.at(weapon).enchant_level += 8;
    const practice::HeroStats after(hero);
    EXPECT_GT(after.MinDamage(), before.MinDamage() * 1.15f) << level;
    EXPECT_GT(after.BattlePower(), before.BattlePower() * 1.06f) << level;
  }
}
