/*
 * Feeds server messages and setter calls to the single UserInfo object and checks what it reports
 * afterwards: money, power, dungeon counts, auto pilot, skill sets, worn items and titles. Item
 * tests fill user.gameItem first and then watch what follows on the character, because an item is
 * looked up in the bag by its ID. What is known of titles lives in a record of the hero, which the
 * tests reach through Known().
 */
#include "player/account/user_info.h"

#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "core/settings/game_option.h"
#include "kit/class_ids.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "player/account/nick_title_data.h"
#include "player/account/random_nickname_builder.h"
#include "player/account/skill_record.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/attribute_data.h"
#include "player/stats/status_data.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/table_manager.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using testing::ElementsAre;

namespace {

constexpr std::int32_t sword = 11011001;

class UserInfoTest : public OnlineGame {
 protected:
  TableManager& tables = NewObject("TableManager").Add<TableManager>();
  // Stands after `tables` because members are initialised in the order of declaration, so a
  // TableManager exists before the account is first asked for.
  UserInfo& user = UserInfo::instance();
};

// Asks ThisHero() anew at each use. A reference kept over ThisHero().Forget() or the load of
// another hero could belong to a record that is no longer in use.
NickTitleData& Known() {
  return ThisHero().Of<NickTitleData>();
}

} // namespace

TEST_F(UserInfoTest, AHeroLoadsWithoutAnyWindowAndOnlyTheFieldStartsTheCalculator) {
  Receive_Lobby_HeroDetailInfo town(LOBBY_SM_HERO_LOADINFO);
  town.heroInfo.nickName = "Ann";
  town.heroInfo.character = warrior;
  // Both amounts need more than 32 bits. Cut to that size, the gold would read 705,032,704 and the
  // mileage 0x8000'0000.
  town.detailInfo.nCharGold = 5'000'000'000;
  town.detailInfo.nMileage = 0x1'8000'0000;
  town.detailInfo.itemInvenMaxSize = 60;
  user.SetPacketData(town);
  EXPECT_EQ(user.GetGold(), 5'000'000'000);
  EXPECT_EQ(user.GetMileage(), 0x1'8000'0000);
  EXPECT_EQ(user.data->NickName, "Ann");
  Known().InitTitleData(Receive_TitleInfo(SM_TITLE_INFO));
  // The same name again means the same hero, so his titles stay. Only the load with "Ben" below
  // drops them.
  user.SetPacketData(town);
  EXPECT_TRUE(Known().title_info);
  town.heroInfo.nickName = "Ben";
  user.SetPacketData(town);
  EXPECT_FALSE(Known().title_info);
  EXPECT_EQ(user.Character->MaxInvenSize, 60);
  // After a town load the stats don't lead to a maximum of HP, which stays 0. After the field load
  // the same call gives 240, but not before it is made: the load alone leaves 0 too.
  user.UpdateCharacter_BasicStat(12, 8, 4, 10, false);
  EXPECT_EQ(user.GetMaxHP(warrior), 0);

  Receive_HeroDetailInfo field(FIELD_SM_HERO_LOADINFO);
  field.heroInfo.character = warrior;
  field.heroInfo.level = 1;
  field.detailInfo.pkGoldPoint = 9;
  user.SetPacketData(field);
  EXPECT_EQ(user.GetPkGold(), 9);
  EXPECT_EQ(user.GetMaxHP(warrior), 0);
  user.UpdateCharacter_BasicStat(12, 8, 4, 10, false);
  EXPECT_EQ(user.GetMaxHP(warrior), 240);
  // Two calls have passed four numbers each, and there must still be four entries, not eight.
  EXPECT_EQ(user.Character->Stats.size(), 4);

  // The first power also serves as the old one, with its fraction. The next call moves the former
  // total there, by then a whole number: 1234.9 becomes 1234.
  user.SetBattlePower(1234.9f);
  EXPECT_EQ(user.OldTotalPower, 1234.9f);
  user.SetBattlePower(1500);
  EXPECT_EQ(user.OldTotalPower, 1234);
  EXPECT_EQ(user.playerStatusDatas->GetTotalPower(true), 1500);
}

TEST_F(UserInfoTest, TheServerSaysWhetherOtherHeroesAreSeen) {
  const GameOption& options = NewObject("options").Add<GameOption>();
  Receive_Lobby_HeroDetailInfo town(LOBBY_SM_HERO_LOADINFO);
  town.detailInfo.optionSwitch = 1;
  user.SetPacketData(town);
  EXPECT_FALSE(options.isAllowCharacterView);
  EXPECT_TRUE(options.isAllowCharacterName);
}

TEST_F(UserInfoTest, ThePurseKeepsItsCurrenciesForOneAccount) {
  using enum WealthType;
  // Each currency is set to 10 and then raised by 2. A 12 means that AddGoods counts it, a 10 that
  // only SetGoods does, and the 0 of AP that neither call keeps it.
  for (const auto& [type, expected] : {std::pair(Gold, 12),
                                       {Crystal, 12},
                                       {Cash, 12},
                                       {GuildPoint, 12},
                                       {guild_gold, 12},
                                       {guild_Contribution, 12},
                                       {Mileage, 10},
                                       {PKGold, 10},
                                       {MinePoint, 10},
                                       {PKPoint, 10},
                                       {guild_seal, 10},
                                       {AP, 0}}) {
    user.SetGoods(type, 10);
    user.AddGoods(type, 2);
    EXPECT_EQ(user.GetGoods(type), expected) << NameOf(type);
  }
  user.ForgetAccount();
  EXPECT_EQ(user.GetGuildSeal(), 0);
}

TEST_F(UserInfoTest, OnlyKindsWithTicketsAreCounted) {
  user.SetDungeonPlayCount(SingleDungeonType::SEALSTONE, 2, 1);
  user.SetDungeonPlayCount(SingleDungeonType::TUTORIAL, 3, 1);
  EXPECT_EQ(user.GetDungeonPlayCount(SingleDungeonType::SEALSTONE), 2);
  EXPECT_EQ(user.GetDungeonResetCount(SingleDungeonType::SEALSTONE), 1);
  // The size checks the tutorial's call: a kind without tickets must not gain an entry of its own.
  EXPECT_EQ(user.List_TicketInfo.size(), 3);
}

TEST_F(UserInfoTest, TheAutoPilotFollowsAPathOrAQuest) {
  const auto state = [&] {
    return std::tuple(user.IsAutoPilot(), user.IsAutoPilot_GoTo(), user.GetCurrentQuestID(),
                      user.GetPathGoTo().destSceneName);
  };
  const PathGoTo path{.destSceneName = "Mine"};
  // A path wins over the quest given with it, so quest 7 reads as -1. Without a path the same call
  // follows quest 7 and empties the destination.
  user.SetAutoPilot_GoTo(&path, 7);
  EXPECT_EQ(state(), std::tuple(true, true, -1, "Mine"));
  user.SetAutoPilot_GoTo(nullptr, 7);
  EXPECT_EQ(state(), std::tuple(true, false, 7, ""));
  user.SetCurrentQuestID(0);
  EXPECT_EQ(state(), std::tuple(false, false, 0, ""));
  user.SetAutoPilot_GoTo(&path, -1);
  // Stopping by quest ID leaves the last path in place, so "Mine" is still there. Whether a path
  // is being followed is told by IsAutoPilot_GoTo(), not by the destination.
  user.SetCurrentQuestID(-1);
  EXPECT_EQ(state(), std::tuple(false, false, -1, "Mine"));
}

TEST_F(UserInfoTest, OnlyTheFirstRewardThatIsBetterIsOffered) {
  constexpr std::int32_t fineSword = 11012001, bestSword = 11018001;
  user.GetCurrentCharacterStatus().ID = warrior;
  user.GetCurrentCharacterStatus().Level = 60; // high enough for every item
  const auto worn = MakeItem(sword);
  user.gameItem->AddInventoryItemData(worn, false);
  user.gameItem->SetQuickEquipItemData(user.GetQuickEquipSlotIndex(), worn);
  std::vector<std::int32_t> offered;
  EventRecorder events;
  // The cast is unchecked: it relies on this event being posted with an
  // EventParamImmediatelyEquipItem.
  events.Handle(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenImmediatelyEquipItem, [&](EventParam& popup) {
    offered.push_back(static_cast<EventParamImmediatelyEquipItem&>(popup).table_id);
  });
  // The first reward equals the worn sword and the second is empty, so both are passed over. The
  // third is better and is offered; the fourth is better still but comes too late. Two calls with
  // these rewards must give one offer in all.
  const std::vector rewards{MakeItem(sword)->equip_item, UserInfo::Equipment(),
                            MakeItem(fineSword)->equip_item, MakeItem(bestSword)->equip_item};
  UserInfo::OnEquipChange(rewards, 11004);
  UserInfo::OnEquipChange(rewards, 11005);
  Frame();
  EXPECT_THAT(offered, ElementsAre(fineSword));
}

TEST_F(UserInfoTest, SkillSetsFillTheButtonsAndWrongOnesChangeNothing) {
  Receive_Skills_Info skills(SM_SKILLS_INFO);
  skills.skillSets = {1, {{{1, 2, 3, 4, 5}}, {{6, 0, 7}}}};
  user.InitCharacter_SelectSkill(skills);
  // Index 1 is in use, so the second set is shown, and its three entries are filled up with zeros
  // to five buttons.
  EXPECT_THAT(user.GetCurrentCharacterSkill(), ElementsAre(6, 0, 7, 0, 0));
  user.ChangeSkillSet(2);
  user.ChangeSkillSet(-1);
  // Set 0 exists, but two skills are too few for it. Like the indexes 2 and -1, this must leave
  // the selection at 1. Six skills, as below, are accepted and the sixth is dropped.
  user.ChangeSkillSet(0, std::array{9u, 9u});
  EXPECT_EQ(user.selectedSkillSetIndex, 1);
  EXPECT_TRUE(Logged("There is no skill set 2"));
  user.ChangeSkillSet(0, std::array{5u, 4u, 3u, 2u, 1u, 8u});
  EXPECT_THAT(user.GetCurrentCharacterSkill(), ElementsAre(5, 4, 3, 2, 1));
}

TEST_F(UserInfoTest, ASkillWearsItsBook) {
  const SharedItem book =
      MakeItem(std::make_shared<SecretBook>(900, tables.tableDataSkillSecretBook.GetIDList().front()));
  user.gameItem->AddInventoryItemData(book, false);
  // The skill names its book only by the ID 900, so the book has to be in the bag before this
  // call.
  user.InitCharacter_Skill({{.skillID = 3106, .listRune = {}, .skillBookIdx = 900}}, false);
  EXPECT_TRUE(user.gameItem->GetInventoryItem(900)->isEquip);
  EXPECT_EQ(user.FindEquipSkill(3106)->BookInfo->UniqueID, 900);
  user.UpdateUnitData_UnEquipSkillBook(3106);
  EXPECT_EQ(user.FindEquipSkill(3106)->BookInfo, nullptr);
}

TEST_F(UserInfoTest, TheHeroWearsOnlyTheSetInUse) {
  user.Character->EquipNum = 1;
  const auto piece = [](std::int64_t id) { return MakeItem(ProductType::Equip, id, sword, 1); };
  user.UpdateUserInfoEquipInfo_Equip(1, piece(1));
  // Pieces 1 and 2 are the same kind of sword, so the second takes the first one's place. Piece 3
  // goes to set 2 while EquipNum is 1, and the hero doesn't get it.
  user.UpdateUserInfoEquipInfo_Equip(1, piece(2));
  user.UpdateUserInfoEquipInfo_Equip(2, piece(3));
  ASSERT_EQ(user.Character->Equip.size(), 1);
  EXPECT_EQ(user.Character->Equip[0]->ID, 2);
}

TEST_F(UserInfoTest, TakingOffAShownCostumeHidesItsSlot) {
  Connect();
  constexpr std::int32_t costume = 31011009;
  const SharedItem item = MakeItem(ProductType::Equip, std::int64_t{5}, costume, 1);
  user.gameItem->AddInventoryItemData(item, false);
  user.gameItem->SetQuickEquipItemData(costumeSet, item);
  EXPECT_EQ(user.Character->GetCostume(3), costume);
  // The slot must be shown before the costume comes off, since the request to hide it is what the
  // test waits for.
  user.Character->SetCostumeView(3, true);
  user.UpdateUserInfoEquipInfo_UnEquip(costumeSet, ItemKind::COSTUME_WEAPON);
  EXPECT_EQ(user.Character->GetCostume(3), 0);
  std::shared_ptr<Request_Inven_Costume_Setting_Change> hide;
  ASSERT_TRUE(Soon([&] {
    return (hide = server.Received<Request_Inven_Costume_Setting_Change>(CM_INVEN_COSTUME_SETTING_CHANGE)) !=
           nullptr;
  }));
  EXPECT_EQ(hide->nSlotid, 3);
}

TEST_F(UserInfoTest, ATitleIsNewOnlyOnce) {
  int told = 0;
  OnChange(user, Change::Titles, [&told] { ++told; });
  Known().InitTitleData(Receive_TitleInfo(SM_TITLE_INFO));
  Receive_TitleGetNotify gained(SM_TITLE_GET_NOTIFY);
  // Two titles in one message still make a single notice, and both IDs are kept in the list.
  gained.listTitles = {1, 99999};
  Known().SetTitleData(gained);
  EXPECT_TRUE(Known().CheckNewTitle_Grade(1));
  Frame();
  EXPECT_EQ(told, 1);
  EXPECT_THAT(Known().title_info->listTitles, ElementsAre(1, 99999));
  ThisHero().Forget(); // a restart does the same
  // The mark of a new title must outlive the forgotten record, or a restart would lose it before
  // the player has looked.
  EXPECT_TRUE(Known().CheckNewTitle());
  Known().ClearNewTitle(1);
  EXPECT_FALSE(Known().CheckNewTitle());

  RandomNicknameBuilder::Build();
  // MatchesRegex compares the whole string, so an empty name fails as well as one containing a 0.
  EXPECT_THAT(RandomNicknameBuilder::GetRandomNickname(), testing::MatchesRegex("[^0]+"));
}

TEST_F(UserInfoTest, ListsTheElementsOfTheWornPieces) {
  const auto plain = std::make_shared<BaseEquipItem>(), burning = std::make_shared<BaseEquipItem>();
  // The element 3201 of a piece is reported as 2201 with its points unchanged. The plain piece has
  // no element and adds no entry.
  burning->Attribute = {3201, 150};
  user.GetCurrentCharacterStatus().Equip = {plain, burning};
  const auto elements = user.GetAttribute();
  ASSERT_EQ(elements.size(), 1u);
  EXPECT_EQ(elements[0].ID, 2201);
  EXPECT_EQ(elements[0].Point, 150);
  EXPECT_FALSE(elements[0].Grade.empty());
}
