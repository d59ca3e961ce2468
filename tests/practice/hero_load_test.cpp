/*
 * Checks that the practice server and the client's own code work out the same hero from the same
 * data. A test signs in over the wire, hands the packets it receives to the client's UserInfo and
 * GameItem, and compares the totals there with the server's HeroStats. Random heroes skip most of
 * the packets: they are put straight into the server's player and copied to the client's records
 * before the comparison. UserInfo and GameItem are shared objects, so a test has to fill them with
 * its own hero before it reads them.
 */
#include "practice/world/hero/hero_load.h"

#include <gmock/gmock.h>

#include <random>

#include "engine/scene/assets.h"
#include "gear/items/ui_item_status_info.h"
#include "kit/wire_player.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/items/outfit.h"
#include "player/stats/status_data.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum StatusOptionType;

namespace {

// Creates heroes of any class and level whose equipment, points, skills and titles are random.
class HeroesByChance {
 public:
  // Starts from an ordinary hero and varies what he has, so that the result still fits his class
  // and level. The class and level have to be settled first, because the limits of the points and
  // the choice of equipment below depend on them.
  practice::Hero Next() {
    constexpr E_CHARACTER classes[] = {E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW,
                                       E_CHARACTER::SORCERER};
    practice::Hero hero = practice::OrdinaryHero(static_cast<std::int32_t>(classes[Roll(0, 3)]), Roll(1, 60));
    // The points he already has in a place are the upper limit there. An entry of 40 becomes
    // something from 0 to 40, so the sum can't exceed what his level allows.
    for (auto& points : hero.placedPoints) points = static_cast<std::uint16_t>(Roll(0, points));
    for (auto& points : hero.boughtPoints) points = static_cast<std::uint16_t>(Roll(0, 20));
    for (auto& skill : hero.skills.known) skill.skillLevel = static_cast<std::uint8_t>(Roll(1, 3));
    // Roll includes both ends, hence the last index is the count minus one.
    hero.wornTitle = practice::titleTable->GetDataByIndex(Roll(0, practice::titleTable->GetCount() - 1))->id;
    hero.mount = Roll(0, 1) * 1001;
    hero.bookStats = {{static_cast<std::int32_t>(HP_RATE), Roll(0, 500)},
                      {static_cast<std::int32_t>(ATK_DMG_VALUE), Roll(0, 50)}};
    auto rows = practice::equipmentTable->GetDatas();
    // Leaves the rows that this hero could wear: of his class, not above his level, of the normal
    // variety and sold as equipment. At least one row must remain, since Roll(0, -1) below would
    // break the distribution's rule that the lower end isn't above the upper one.
    std::erase_if(rows, [&hero](const TableDataBaseItem* row) {
      return row->job != hero.heroClass || row->item_equiplevel > hero.Level() ||
             ItemVariety{row->item_variety} != ItemVariety::NORMAL ||
             ProductTypeById(row->reference_id) != ProductType::Equip;
    });
    // The same row may be drawn more than once. As AddPiece puts on a piece with a chance of one
    // in two, the bag usually ends up with both worn pieces and spare ones, which the comparison
    // of outfits needs.
    for (int count = 0; count < 30; ++count)
      AddPiece(hero, *rows[Roll(0, static_cast<int>(rows.size()) - 1)]);
    return hero;
  }

 private:
  // Both ends belong to the range, and least must not be greater than most.
  int Roll(int least, int most) { return std::uniform_int_distribution(least, most)(chance); }

  // Fills one new piece with a random level, enchantment, options and jewels, and may put it on.
  // The ranges come from the piece's own row and from the row of each option, so the values are
  // ones that the tables permit.
  void AddPiece(practice::Hero& hero, const TableDataBaseItem& row) {
    const auto& options = TableManager::instance->tableDataRandomOption;
    // A reference to the piece in the bag, not a copy. What is set below would otherwise be
    // missing from the hero.
    CSPACKET_EQUIPITEMINFO& piece = hero.bag.AddPiece(row.reference_id);
    // A row may have a maxlv of 0. Without std::max, the range would then be from 1 to 0.
    piece.level = static_cast<std::uint8_t>(Roll(1, std::max(row.maxlv, 1)));
    piece.enchant_level = static_cast<std::uint8_t>(Roll(0, 15));
    // Counts down to slot 1 and leaves slot 0 as it was. A roll of 2 fills the slots 2 and 1, and
    // a roll of 0 fills none. Two slots may get the same option.
    for (int slot = Roll(0, 3); slot > 0; --slot) {
      const auto* option = options.GetDataByIndex(Roll(0, options.GetCount() - 1));
      piece.list_random_option[slot] = {
          static_cast<std::uint16_t>(option->reference_id),
          static_cast<std::uint16_t>(Roll(option->basevalue_min, option->basevalue_max))};
      // Yields one of the jewels 42001001 to 42001004.
      piece.list_jewel[slot] = 42001000 + Roll(1, 4);
    }
    // Costumes have a set of their own, apart from the set of ordinary equipment that the hero has
    // chosen. Mixing them up would make the two sides count different pieces.
    if (Roll(0, 1) == 1)
      hero.bag.Wear(piece, IsCostume(ItemKind{row.item_type}) ? costumeSet : hero.bag.chosenSet);
  }

  // Has no seed of its own and so begins with the standard's default one. Each run of the tests
  // therefore makes the same series of heroes, and the number in a failure's trace is enough to
  // find a hero again.
  std::mt19937 chance;
};

// The server's data for a new hero, as the scenes' handlers read it.
class HeroLoad : public PracticeGame {
 protected:
  HeroLoad() { LoadTemplate("prefabs/dontdestroy/TableManager")->Copy(); }

  // Needs somebody who is signed in, as front() of an empty list is undefined. With several
  // players, it's the first of them.
  practice::WorldClient& Client() { return server.world.Playing().front(); }

  // Takes the packets that follow the hero's details, in the order in which the server sends them.
  // The bag and the skills go to the client's code; the others are merely expected, so that they
  // don't get in the way of what a test awaits next.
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

  // Lets the player lead that hero, on both sides.
  practice::Hero& Lead(practice::Hero next, WireClient& world) {
    // Has to come before the next line, which moves the hero out of next.
    Client().player->leader = next.heroClass;
    // The reference is to the hero stored in the player, so a check that changes him changes what
    // the server calculates with.
    practice::Hero& hero = Client().player->Leader() = std::move(next);
    // A new record, so that nothing of the hero who led before is left on the client's side.
    user.Character = std::make_shared<CharacterStatus>(hero.heroClass);
    user.Character->Level = hero.Level();
    user.Character->EquipNum = hero.bag.chosenSet;
    user.Account().LeaderCharater = hero.heroClass;
    // The client's bag must be filled before the comparison, since worn equipment is part of the
    // totals.
    ReadBag(hero);
    ExpectBothSidesToAgreeOnStats(world);
    return hero;
  }
  // Lets heroes made by chance lead one after the other, until a check fails.
  void ForHeroesByChance(int count, const std::function<void(practice::Hero&, WireClient&)>& check) {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    // Made once, outside the loop. A new one for each hero would begin the series again and yield
    // the same hero every time.
    HeroesByChance heroes;
    // Stops after the first hero with a failure, whose trace would otherwise drown in those of his
    // successors.
    for (int number = 0; number < count && !HasFailure(); ++number) {
      practice::Hero& hero = Lead(heroes.Next(), player.world);
      SCOPED_TRACE(fmt::format("hero {}, class {}, level {}", number, hero.heroClass, hero.Level()));
      check(hero, player.world);
    }
  }
  // Hands the pieces to the client without a packet, and sets the client's battle power to what
  // the server calculates. It must be called again after the server's bag has changed.
  void ReadBag(const practice::Hero& hero) {
    std::vector<CSPACKET_EQUIPITEMINFO> pieces;
    for (const auto& [id, piece] : hero.bag.pieces) pieces.push_back(piece);
    bag.InitEquipItemList(pieces);
    user.SetBattlePower(static_cast<float>(practice::HeroStats(hero).BattlePower()));
  }
  // The server's ids are unsigned and the client's are signed, hence the cast.
  SharedItem Find(std::uint64_t id) { return bag.GetInventoryItem(static_cast<std::int64_t>(id)); }

  // Compares each total in two ways: as the client shows it from the packet for the stat window,
  // and as a stage derives it from a record filled with the server's single stats. Both must match
  // HeroStats, so a formula that is changed on one side alone fails here.
  void ExpectBothSidesToAgreeOnStats(WireClient& world) {
    world.Send(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
    user.SetPlayerStatusData(world.Await<Receive_Hero_StatWindow_AllInfos>(SM_HERO_STATWINDOW_ALLINFOS));
    const practice::Hero& hero = Client().player->Leader();
    const practice::HeroStats stats(hero);
    // A copy, because the values for the stage are written into it below.
    CharacterStatus record = user.GetCurrentCharacterStatus();
    for (const CSPACKET_STATUS_INFO& stat : practice::StatsOf(hero))
      record.StatusAbility[stat.status_id] = stat.value;
    // Returns a reference, so that the loop below can change an entry in place. With an
    // HP_REGEN_TIME of 5000, both regeneration values are divided by 5000 / 1000 = 5. The time
    // must not be 0.
    const auto valueOf = [&record](StatusOptionType stat) -> float& {
      return record.StatusAbility[static_cast<std::int32_t>(stat)];
    };
    // In a stage, he recovers the health of several seconds at once.
    for (const auto stat : {HP_REGEN_VALUE, HP_REGEN_RATE}) valueOf(stat) /= valueOf(HP_REGEN_TIME) / 1000;
    StatusData inStage;
    inStage.Activate(record, UnitDataType::PLAYER, "", 0);
    for (const StatusData& shown : {user.GetCurrentCharacterStatusData(), inStage}) {
      for (const auto& [stat, total] : totals) {
        // The type in the table decides what is compared and how closely. A rate is a share and
        // may differ by 0.001: 0.2505 passes for 0.25, but 0.252 doesn't. Other totals may differ
        // by 1, which leaves room for rounding.
        const bool isRate =
            TableManager::instance->tableDataStatusID.GetData(static_cast<int>(stat))->type == "rate";
        const float expected = isRate ? stats.Share(stat) : stats.Total(stat);
        EXPECT_NEAR((shown.*total)(), expected, isRate ? 0.001 : 1) << static_cast<int>(stat);
      }
      EXPECT_NEAR(shown.GetCalculateTotalPower(), stats.BattlePower(), 3);
    }
  }

  // Pairs each compared stat with the client's method for its total. A stat that is added here is
  // covered by each test that compares the sides. It needs a row in tableDataStatusID, since the
  // comparison reads the row's type without checking for null.
  static constexpr std::pair<StatusOptionType, float (StatusData::*)() const> totals[] = {
      {STR_VALUE, &StatusData::GetStrength},
      {DEX_VALUE, &StatusData::GetDexterity},
      {INT_VALUE, &StatusData::GetIntelligence},
      {VIT_VALUE, &StatusData::GetVital},
      {HP_VALUE, &StatusData::GetMaxHP},
      {HP_REGEN_VALUE, &StatusData::GetHP_RegenValue},
      {HP_STEAL_RATE, &StatusData::GetStealHP_Percent},
      {ATK_DMG_MIN_VALUE, &StatusData::GetMinDamage},
      {ATK_DMG_MAX_VALUE, &StatusData::GetMaxDamage},
      {DMG_BONUS_VALUE, &StatusData::GetAddNormalDamage},
      {SKILL_BONUS_VALUE, &StatusData::GetAddSkillDamage},
      {DMG_BONUS_MOB_VALUE, &StatusData::GetAddDamage_CommonMonster},
      {DMG_REDUCE_MOB_VALUE, &StatusData::GetReduceHitDamage_CommonMonster},
      {DMG_BONUS_BOSS_VALUE, &StatusData::GetAddDamage_BossMonster},
      {DMG_REDUCE_BOSS_VALUE, &StatusData::GetReduceHitDamage_BossMonster},
      {CRI_CHANCE_RATE, &StatusData::GetCriticalChance},
      {CRI_DAMAGE_MIN_RATE, &StatusData::GetMinCriticalDamage_Percent},
      {CRI_DAMAGE_MAX_RATE, &StatusData::GetMaxCriticalDamage_Percent},
      {CRITICAL_PERCENTAGE_REGIST, &StatusData::GetCriticalPercentageResist_Percent},
      {CRITICAL_DAMAGE_REGIST, &StatusData::GetCriticalDamageResist_Percent},
      {DEF_VALUE, &StatusData::GetDefencePoint},
      {IMMUNE_RATE, &StatusData::GetHit_Immune},
      {AVOID_RATE, &StatusData::GetHit_Avoid},
      {REFLECT_RATE, &StatusData::GetHit_ReflectRate},
      {ATK_SPD_RATE, &StatusData::GetAttackSpeed},
      {MOV_SPD_RATE, &StatusData::GetMoveSpeed},
      {REDUCE_BASE_COOLTIME_RATE, &StatusData::GetBase_DecreaseCooltiem_Percent},
      {REDUCE_ATTACK_COOLTIME_RATE, &StatusData::GetAttack_DecreaseCooltiem_Percent},
      {GETITEM_ITEMDROP_RATE, &StatusData::GetItem_IncreaseRate},
      {GETITEM_GOLD_RATE, &StatusData::GetGold_IncreaseRate},
      {GETITEM_EXP_RATE, &StatusData::GetExp_IncreaseRate},
      {PK_ATTACK, &StatusData::GetPK_Attack},
      {PK_DEFENCE, &StatusData::GetPK_Defence}};

  UserInfo& user = UserInfo::instance();
  // Bound before the constructor's body runs, so GameItem::instance has to exist as soon as
  // PracticeGame is built.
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
  // The test calls the function that sends the hero's data itself, instead of having the client
  // load the town, and then reads the packets one by one.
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
  // The first of five places holds the class's first skill; 0 marks a place without one.
  EXPECT_THAT(user.GetCurrentCharacterSkill(), ElementsAre(3401, 0, 0, 0, 0));
  ExpectBothSidesToAgreeOnStats(player.world);
}

TEST_F(HeroLoad, TheGrownAccountEntersAFieldWithEveryKindOfItem) {
  WirePlayer player(server, "Player 2");
  Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
  // The answer to the check-in names the hero who was played last, and that one is chosen again.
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
  // The kinds for which nothing may be found in the bag. For the other entries of the enum, count
  // is 0, so the comparison below demands that at least one item is found. A new kind thus fails
  // until the account has such an item or the kind is listed here.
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

// Collects the ids of a new hero's pieces and of what the first monster may drop, and checks for
// each class that a hero of the starting level may wear them.
TEST_F(HeroLoad, EveryClassCanWearItsKitAndItsFirstLoot) {
  constexpr std::int32_t firstMonster = 20010001;
  const TableManager& tables = *TableManager::instance;
  for (const auto* row : tables.tableBaseCharacter.GetDatas()) {
    const practice::Hero hero = practice::NewHero(row->reference_id);
    std::vector<std::int32_t> ids;
    for (const auto& [id, piece] : hero.bag.pieces) ids.push_back(static_cast<std::int32_t>(piece.itemID));
    for (const std::int32_t group : tables.tableDataMMOResult.GetData(firstMonster)->DropItems) {
      // The same groups of drops serve all classes here, so each product is first turned into the
      // variant for this hero.
      for (const auto* drop : tables.tableDataDropItemGroup.GetDatas(group))
        ids.push_back(hero.VariantOf(drop->productID));
    }
    int pieces = 0;
    for (const std::int32_t id : ids) {
      const auto* piece = EquipmentRow(id);
      // Drops without a row of equipment, such as potions, aren't worn and don't count.
      if (!piece) continue;
      ++pieces;
      EXPECT_EQ(piece->job, hero.heroClass) << id;
      EXPECT_EQ(ItemVariety{piece->item_variety}, ItemVariety::NORMAL) << id;
      EXPECT_LE(piece->item_equiplevel, hero.Level()) << id;
    }
    // Without this, lists that yield no equipment would pass, as the loop would have nothing to
    // check.
    EXPECT_GT(pieces, 3) << hero.heroClass;
  }
}

TEST_F(HeroLoad, WonSkillPointsAreStatPointsInTheEditionWithoutSkillPoints) {
  server.realm.veteransHavePlayed = true;
  // Both editions run on the same server. The player lives for one round, so the next round signs
  // in under the new edition.
  for (const auto edition : {e_Server_Mode::GLOBAL, e_Server_Mode::KW}) {
    server.world.edition = edition;
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    const practice::Hero& hero = Client().player->Leader();
    // Demands skill points in one edition and none in the other with a single comparison.
    EXPECT_EQ(hero.wonSkillPoints > 0, edition == e_Server_Mode::GLOBAL);
    EXPECT_GT(hero.wonStatPoints, 0);
  }
}

TEST_F(HeroLoad, NobodyIsAskedForItemsBeforeChoosingAHero) {
  WirePlayer player(server, "Player 1");
  player.CheckIn();
  // There is no leading hero yet whose stats could be sent, so the server has to answer with an
  // error.
  player.world.Send(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
  player.world.Expect(SM_ERROR);
}

TEST_F(HeroLoad, AStrongerWeaponShowsInThePower) {
  for (const int level : {10, 30, 50, 60}) {
    practice::Hero hero = practice::OrdinaryHero(static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD), level);
    // Is asked again after the weapon has changed, so the test relies on HeroStats keeping what it
    // has read from the hero when it was made.
    const practice::HeroStats before(hero);
    const std::uint64_t weapon = hero.bag.WornOn(ItemKind::WEAPON).uniqueID;
    hero.bag.pieces.at(weapon).enchant_level += 8;
    const practice::HeroStats after(hero);
    // A minimum of 100 has to rise above 115, and a battle power of 1000 above 1060. The bounds
    // hold at each of the four levels, so enchanting must not lose its worth for grown heroes.
    EXPECT_GT(after.MinDamage(), before.MinDamage() * 1.15f) << level;
    EXPECT_GT(after.BattlePower(), before.BattlePower() * 1.06f) << level;
  }
}

// Also checks what the windows show of single pieces, and that "Wear the best" never makes a hero weaker.
TEST_F(HeroLoad, BothSidesAgreeOnHeroesMadeByChance) {
  ForHeroesByChance(300, [this](practice::Hero& hero, WireClient&) {
    const StatusData& shown = user.GetCurrentCharacterStatusData();
    // Sums up the worn pieces in the way the windows do. The result must be the share of equipment
    // in the client's totals.
    const Status_Item ofPieces = Outfit(hero.bag.chosenSet).Stats();
    for (const auto* row : TableManager::instance->tableDataStatusID.GetDatas()) {
      // Stats without a field in Status_Info_Player have nothing to compare and are skipped.
      if (const auto field = Status_Info_Player::FieldOf(row->reference_id))
        EXPECT_NEAR(ofPieces.status.*field, shown.itemStatus.status.*field, 0.5) << row->reference_id;
    }
    SharedItems spare;
    for (const auto& [id, piece] : hero.bag.pieces) {
      const SharedItem item = Find(id);
      const auto& stats = item->equip_item->Abilitys;
      for (std::size_t i = 0; i < stats.size(); ++i)
        EXPECT_EQ(UnlockedStats(*item->equip_item)[i].ID, stats[i].ID) << "hidden, but it counts";
      // Worn pieces are no candidates, and costumes belong to a set of their own that "Wear the
      // best" doesn't choose for.
      if (!bag.IsWorn(*item) && !item->isCostume) spare.push_back(item);
    }
    const std::uint32_t before = practice::HeroStats(hero).BattlePower();
    // The client's code picks the pieces, and the server's bag then puts on the same ones. Thus
    // the server's calculation judges the client's choice.
    for (const SharedItem& item : Outfit(hero.bag.chosenSet).PutOnBetter(spare))
      hero.bag.Wear(hero.bag.pieces.at(item->GetUniqueID()), hero.bag.chosenSet);
    EXPECT_GE(practice::HeroStats(hero).BattlePower(), before);
  });
}
