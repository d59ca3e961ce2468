// Rewards for a player's rank among others, through a test client.
#include <fstream>
#include <regex>

#include "engine/host/device.h"
#include "kit/errors.h"
#include "kit/wire_game.h"
#include "practice/castles/castles.h"
#include "practice/free_battle/free_battle.h"
#include "practice/guilds/war.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/raids/gates.h"
#include "practice/shop/shop.h"
#include "practice/single/arena.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "practice/world/rankings/rank_bonuses.h"
#include "practice/world/rankings/rankings.h"
#include "protocol/account/account.h"
#include "protocol/content/arena.h"
#include "protocol/content/rivals.h"
#include "protocol/content/story.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/mail.h"
#include "protocol/social/rankings.h"
#include "tables/rows/kinds/single_dungeon_type.h"

using practice::HeroStats;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t gold = 50000001, crystals = 50000002, guildPoints = 50000008;

// The tests set scores, standings and castles directly on the server, move its clock with PassDays
// and then read the mails as a client would. Sent adds up what is in the box at that moment, so
// amounts grow over a test until old mails expire.
class Prizes : public WireGame {
 protected:
  // Returns the items that mails of that kind have contained so far, with their amounts.
  std::map<std::uint32_t, std::uint64_t> Sent(int reason) {
    std::map<std::uint32_t, std::uint64_t> sum;
    // Reads page after page until one comes back empty. With pages of 30 and 12 posts the requests
    // start at 0, 30 and 42, and the third ends the loop.
    for (std::uint32_t start = 0;;) {
      auto request = About(CM_POST_LIST, &Request_Post_List::nPostType, 1);
      request.nStart = start;
      const auto page = Ask<Receive_Post_List>(std::move(request), SM_POST_LIST);
      if (page.listPost.empty()) return sum;
      for (const auto& post : page.listPost) {
        // Several mails can hold the same item, so their amounts are added. Goods that no mail
        // contained have no entry, and a test that looks them up with [] gets 0.
        if (post.nPostTextIdx == reason) sum[post.nItemID] += post.nItemValue;
      }
      start += static_cast<std::uint32_t>(page.listPost.size());
    }
  }
  // Leaves the world first and then checks in at the lobby with the same account and token. The
  // dungeon type decides which content the lobby opens, so requests for an arena or a stage come
  // after this.
  void EnterLobby(SingleDungeonType content) {
    player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
    Request_WEBLobby_CheckIn checkIn(CM_ACCOUNT_CHECKIN_WEBLOBBY);
    checkIn.accountID = player.way.accountIdx;
    checkIn.tokenKey = player.way.tokenId;
    checkIn.dungeonType = static_cast<std::uint8_t>(content);
    Ask(std::move(checkIn), SM_MAP_DUNGEON_ENTER);
  }
  // Needs a list with at least one rival, because front() doesn't check for an empty one.
  CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO FirstRival() {
    return Ask<Receive_Rival_Info>(About(CM_RIVAL_INFO, &Request_Rival_Info::nRivalType, 1), SM_RIVAL_INFO)
        .listRival.front();
  }
  // Wins the stage with the archer as partner.
  Receive_Game_Finish_Grow Win(std::uint32_t stage) {
    Request_Game_Start_Grow start(CM_GAME_START_GROW);
    start.info = {static_cast<std::uint32_t>(E_CHARACTER::BOW), stage};
    const auto play = Ask<Receive_Game_Start_Grow>(std::move(start), SM_GAME_START_GROW).sInfo;
    Request_Game_Finish_Grow finish(CM_GAME_FINISH_GROW);
    // The token comes from the answer to the start, so a stage can't be finished here without
    // having been started.
    finish.info = {.nStartTocken = play.nStartTocken, .nStageID = stage};
    return Ask<Receive_Game_Finish_Grow>(std::move(finish), SM_GAME_FINISH_GROW);
  }
  // Moves the server's clock and then waits, so that an update can notice the new day. PassDays(0)
  // leaves the date alone and just gives the server another update, which would reveal a second
  // payment.
  void PassDays(int days) {
    server.world.daysAhead += std::chrono::days(days);
    Wait(1);
  }
};

} // namespace

TEST_F(Prizes, ACastleStrengthensItsGuildAndPaysItEachDay) {
  constexpr int ofCastle = 28, ofSiege = 29;
  const auto guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
  // Measured when the guild exists but holds no castle, so that the later comparisons show the
  // effect of the castle alone.
  const float before = HeroStats(Hero()).MinDamage();
  practice::GiveCastle(server.world, guild, 4001);
  EXPECT_GT(HeroStats(Hero()).MinDamage(), before * 1.02f);
  Wait(1);
  PassDays(2);
  // Two days at 10,000 gold and 100 guild points each.
  EXPECT_EQ(Sent(ofCastle)[gold], 20'000);
  EXPECT_EQ(Sent(ofCastle)[guildPoints], 200);
  const practice::SiegeFighters fighters{server.world.SecondsSince1970(), {Client().player->key}};
  // The third round repeats the victory and must add nothing. A victory brings 100,000 gold and a
  // defeat 20,000, which makes the 120,000 below.
  for (const bool hasWon : {false, true, true})
    practice::PayFighters(server.world, *guild, 4001, hasWon, fighters);
  EXPECT_EQ(Sent(ofSiege)[gold], 120'000) << "a victory and a defeat, once a day";
  // The bonus has to go with the castle, at once and without an update.
  practice::GiveCastle(server.world, practice::GuildsOf(server.world, guild->world).front(), 4001);
  EXPECT_LT(HeroStats(Hero()).MinDamage(), before * 1.02f);
  PassDays(3);
  practice::GiveCastle(server.world, guild, 4001);
  PassDays(1);
  // The 20,000 from before and 10,000 for the one new day. The three days in between belong to the
  // other guild.
  EXPECT_EQ(Sent(ofCastle)[gold], 30'000) << "not for the days on which others held it";
  practice::LeaveGuild(server.world, *Client().player);
  // The guild still holds the castle here, so the bonus must depend on the player's membership as
  // well.
  EXPECT_LT(HeroStats(Hero()).MinDamage(), before * 1.02f);
}

TEST_F(Prizes, ACastlePaysNobodyForTheDaysBeforeHeJoined) {
  constexpr int ofCastle = 28;
  // Two guilds get a castle each, 4001 and 4002, and hold them for 20 days before the player joins
  // either.
  for (const int holder : {0, 1}) {
    const auto guild = practice::GuildsOf(server.world, 1)[static_cast<std::size_t>(holder)];
    practice::GiveCastle(server.world, guild, 4001 + static_cast<std::uint32_t>(holder));
  }
  PassDays(20);
  // He passes through both guilds, so neither the first nor a quick change to the second may bring
  // him the earlier days.
  for (const int holder : {0, 1}) {
    practice::LeaveGuild(server.world, *Client().player);
    practice::JoinGuild(server.world, practice::GuildsOf(server.world, 1)[static_cast<std::size_t>(holder)],
                        Client().player);
    Wait(1);
  }
  EXPECT_EQ(Sent(ofCastle)[gold], 0);
  PassDays(1);
  EXPECT_EQ(Sent(ofCastle)[gold], 10'000);
}

TEST_F(Prizes, ASiegePaysOnlyThoseWhoJoinedBeforeItAndWereThere) {
  constexpr int ofSiege = 29;
  const auto& guilds = practice::GuildsOf(server.world, 1);
  // The time is taken before he joins. That makes now - 1 a siege that began too early for him,
  // while one that begins at now still counts.
  const std::uint64_t now = server.world.SecondsSince1970(), key = Client().player->key;
  practice::JoinGuild(server.world, guilds[0], Client().player);
  practice::PayFighters(server.world, *guilds[0], 4001, true, {now - 1, {key}});
  // This siege began in time, but the list of those who were there is empty, so he gets nothing
  // for it either.
  practice::PayFighters(server.world, *guilds[0], 4001, true, {now, {}});
  EXPECT_EQ(Sent(ofSiege)[gold], 0);
  practice::PayFighters(server.world, *guilds[0], 4001, true, {now, {key}});
  practice::LeaveGuild(server.world, *Client().player);
  practice::JoinGuild(server.world, guilds[1], Client().player);
  // A minute later, so the siege surely begins after he joined the second guild. What stops the
  // payment is that he has been paid today.
  practice::PayFighters(server.world, *guilds[1], 4002, true, {now + 60, {key}});
  EXPECT_EQ(Sent(ofSiege)[gold], 100'000) << "once a day, whatever the guild is";
}

TEST_F(Prizes, WhatWasEarnedOnADayAndNotClaimedComesByMail) {
  constexpr int ofBattle = 33, ofHunt = 32;
  constexpr std::uint32_t potion = 54001001;
  practice::BattleRecord& record = practice::RecordOf(server.world, *Client().player);
  record.score = 400;
  // One of the rewards that 400 points bring is marked as claimed, and the mail must leave it out.
  record.claimed = {2};
  practice::RunDebugCommand(server.world, "castle-score");
  PassDays(1);
  // The second day brings no new score, so anything paid twice would show in the sums below.
  PassDays(1);
  // Compares the whole map, so the mails may hold no other goods than this gold.
  EXPECT_EQ(Sent(ofBattle), (std::map<std::uint32_t, std::uint64_t>{{gold, 25'000}}));
  EXPECT_EQ(Sent(ofHunt)[potion], 10 * practice::castleTable->GetDatas().size());
}

TEST_F(Prizes, MissionsThatWereDoneAndNotClaimedArePaidByMailWhenTheirTimeIsOver) {
  constexpr int ofDay = 1, ofWeek = 2;
  constexpr std::uint32_t arenaScroll = 53001002, drake = 20010011;
  using Goods = std::map<std::uint32_t, std::uint64_t>;
  CountDeed(server.world, *Client().player, QuestTitleType::SINGLE_DUNGEON_COMBAT, 0);
  CountDeed(server.world, *Client().player, QuestTitleType::BATTLE, drake);
  // The first week ends the time of both missions. The second would show a reward that is paid
  // again.
  PassDays(7);
  PassDays(7);
  EXPECT_EQ(Sent(ofDay), (Goods{{crystals, 10}, {arenaScroll, 3}}));
  EXPECT_EQ(Sent(ofWeek), (Goods{{gold, 50'000}, {arenaScroll, 5}}));
  practice::RunDebugCommand(server.world, "missions-done");
  PassDays(1);
  // Ten crystals are from the first mission, six missions bring ten each, and the whole day brings
  // 30, which makes 100.
  EXPECT_EQ(Sent(ofDay)[crystals], 10 + 6 * 10 + 30) << "with the reward for all missions of the day";
}

TEST_F(Prizes, WhatArenaAndEventsOweComesByMailWhenTheirTimeIsOver) {
  constexpr int ofArena = 34, ofPastEvents = 36;
  constexpr std::uint32_t arenaTicket = 56005001;
  using Goods = std::map<std::uint32_t, std::uint64_t>;
  practice::ArenaStanding& standing = practice::StandingOf(*Client().player);
  standing.daily.wins = 5;
  standing.season.wins = 50;
  // Fifty battles count toward the events, which run longer than a day. They therefore pay nothing
  // after the first day and everything after the 30 that follow.
  CountDeed(server.world, *Client().player, QuestTitleType::BATTLE, 0, 50);
  PassDays(1);
  EXPECT_EQ(Sent(ofArena)[arenaTicket], 2);
  EXPECT_TRUE(Sent(ofPastEvents).empty()) << "the events go on";
  PassDays(30);
  PassDays(0);
  EXPECT_EQ(Sent(ofArena)[crystals], 100);
  // The gold of three rewards is summed to 22,000 in one mail and the crystals come in another,
  // which is why two mails are counted below.
  EXPECT_EQ(Sent(ofPastEvents), (Goods{{gold, 14'000 + 3000 + 5000}, {crystals, 10}}));
  const auto newest =
      Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 1), SM_POST_LIST);
  EXPECT_EQ(std::ranges::count(newest.listPost, ofPastEvents, &CSPACKET_POST_INFO::nPostTextIdx), 2)
      << "one for each kind of goods";
}

// The server logs an error if the text of a mail has a place for a message that isn't there.
TEST_F(Prizes, NoMailThatATableNamesHasABlankInItsText) {
  // Splits at each comma and knows no quotation marks, which is enough as long as the cells that
  // matter stand before any quoted comma.
  const auto cellsOf = [](const std::string& line) {
    std::istringstream text(line);
    std::vector<std::string> cells;
    for (std::string cell; std::getline(text, cell, ',');) cells.push_back(cell);
    return cells;
  };
  std::set<int> reasons;
  for (const auto& file :
       std::filesystem::directory_iterator(ShippedFolder() / "assets/Data/Table/GameData/Kestrix")) {
    std::ifstream table(file.path());
    std::string line;
    std::getline(table, line);
    const auto headers = cellsOf(line);
    while (std::getline(table, line)) {
      const auto cells = cellsOf(line);
      // A row can have fewer or more cells than the header line, so the loop ends with the shorter
      // of the two.
      for (std::size_t i = 0; i < std::min(cells.size(), headers.size()); ++i) {
        // Finds MAILPATH and MAIL_PATH anywhere in a header, in capitals or not. The set keeps
        // each number once, however many rows name it.
        if (std::regex_search(headers[i], std::regex("MAIL_?PATH", std::regex::icase)))
          reasons.insert(std::atoi(cells[i].c_str()));
      }
    }
  }
  // Without this the test would pass with nothing checked if the folder or the names of the
  // columns changed.
  EXPECT_GT(reasons.size(), 3);
  const auto post = [this](int reason) {
    MailItems(server.world, *Client().player, static_cast<std::uint8_t>(reason),
              {practice::ItemAmount(WealthType::Gold, 1)});
  };
  for (const int reason : reasons) post(reason);
  // Announced only after the loop, so that it can't cover an error from a mail that the tables
  // name. Mail 15 then proves that the server does notice a blank.
  ExpectError("The mail 15 needs a message");
  post(15);
}

TEST_F(Prizes, AClockThatWasFarAheadDelaysNothingForLong) {
  constexpr std::chrono::days ahead(200);
  const auto application = [this] {
    return Ask<Receive_CastleWarApplicationBasicInfo>(
               Request_CastleWarApplicationBasicInfo(CM_CASTLE_WAR_APPLICATION_BASIC_INFO),
               SM_CASTLE_WAR_APPLICATION_BASIC_INFO)
        .applicationFinishRemainTime;
  };
  const practice::Ware& ware = *practice::FindWare(practice::ferlWare);
  practice::FoundGuild(server.world, "Larkspur", Client().player);
  server.world.daysAhead += ahead;
  // Asked while the clock is ahead, so that the server can settle on a time that will lie far in
  // the future once the clock is put back.
  application();
  // The ware is sold out, and the purchase carries a date that will be 200 days ahead.
  Client().player->Of<practice::ShopRecord>().bought[ware.id] = {ware.limit, server.world.SecondsSince1970()};
  server.world.daysAhead -= ahead;
  Wait(1);
  EXPECT_LE(application(), 1800);
  // Putting the clock back doesn't restore the stock by itself. That takes the next day, even
  // though the purchase is still dated 199 days ahead then.
  EXPECT_EQ(LeftToBuy(server.world, Client(), ware), 0);
  PassDays(1);
  EXPECT_EQ(LeftToBuy(server.world, Client(), ware), ware.limit);
}

TEST_F(Prizes, WhatAStageBringsComesByMailWhereTheBagHasNoRoom) {
  constexpr std::uint32_t stage = 101, stone = 52001002;
  constexpr int ofStage = 30;
  EnterLobby(SingleDungeonType::STORY);
  practice::Bag& bag = Hero().bag;
  // The round with room has to come first. Sent adds up over the test, so a mail from a full bag
  // would still be counted in a later round.
  for (const bool hasRoom : {true, false}) {
    bag.stacks.erase(stone);
    // The stone was removed just before, so it needs an entry of its own. A size equal to the
    // number of entries leaves none for it.
    bag.size = static_cast<std::uint16_t>(bag.Entries() + (hasRoom ? 2 : 0));
    const auto result = Win(stage);
    EXPECT_EQ(result.listCost.size(), hasRoom);
    EXPECT_EQ(result.mailed.empty(), hasRoom);
    EXPECT_EQ(bag.Count(stone), hasRoom);
    EXPECT_EQ(Sent(ofStage)[stone], !hasRoom);
  }
}

TEST_F(Prizes, WhatJoinsAnEarlierMailIsKeptAndReportedAsANewOne) {
  constexpr std::uint32_t stone = 52001002;
  constexpr int forLackOfRoom = 30;
  const auto post = [this] {
    practice::MailForLackOfRoom(server.world, *Client().player, {practice::ItemAmount(stone)});
  };
  // The second stone comes 20 days after the first, and the sum is read 20 days after that. The
  // first is then 40 days old and must have been kept by the mail it shares.
  for (int i = 0; i < 2; ++i) {
    post();
    PassDays(20);
  }
  EXPECT_EQ(Sent(forLackOfRoom)[stone], 2);
  post();
  practice::SendMailMark(server.world, Client());
  player.world.Await(SM_HERO_NEW_POST_EXISTS);
}

TEST_F(Prizes, AVictoryTeachesThePartnerTheSkillsOfHisLevel) {
  practice::Hero& archer = Client().player->HeroOf(static_cast<std::uint32_t>(E_CHARACTER::BOW));
  // Assigning through the reference replaces the player's own archer. He gets the experience of
  // level 20 but keeps a beginner's skills, so there are places left to fill.
  archer = practice::NewHero(archer.heroClass);
  archer.totalExp = practice::ExpOfLevel(20);
  // A 0 among the chosen skills is an empty place.
  const auto empty = [&archer] { return std::ranges::count(archer.skills.Chosen(), 0u); };
  const auto before = empty();
  EnterLobby(SingleDungeonType::STORY);
  Win(101);
  EXPECT_LT(empty(), before);
  Client().player->Choose(archer.heroClass);
  EXPECT_EQ(practice::TakeExpOfOthers(*Client().player, 101), 0) << "he has had it already";
}

TEST_F(Prizes, ATierOfTheArenaPaysOnceASeasonAndAFallNever) {
  practice::ArenaStanding& standing = practice::StandingOf(*Client().player);
  // The rewards below depend on this start: the first two tiers pay nothing because he doesn't
  // rise above where he began.
  ASSERT_EQ(standing.tier, 2);
  // The last claim also pays for the fourth tier, whose reward wasn't claimed.
  for (const auto& [tier, reward] :
       {std::pair(1, 0u), {2, 0u}, {3, 30'000u}, {2, 0u}, {3, 0u}, {5, 160'000u}}) {
    // The steps are 1, 2, 3, 2, 3, 5. The third tier pays 30,000 once and nothing on the return to
    // it, and the jump to the fifth pays 160,000 for two tiers.
    standing.tier = tier;
    standing.hasChangedTier = true;
    const auto claim = About(CM_GAME_REWARD_COMBAT, &Request_Game_Reward_Combat::nRewardType, 0);
    EXPECT_EQ(
        Ask<Receive_Game_Reward_Combat>(Request_Game_Reward_Combat(claim), SM_GAME_REWARD_COMBAT).nRewardGold,
        reward)
        << "tier " << tier;
    // Even a claim that brought 0 uses up the change of tier, so the next one is refused.
    EXPECT_EQ(RefusalOf(Request_Game_Reward_Combat(claim)), practice::Refusal::NoRewardDue);
  }
}

TEST_F(Prizes, EachDayOfTheFirstWeekRanksSomethingElseAndPaysItsBest) {
  // Asks for the ranking of one day and returns the player's own score in it.
  const auto score = [this](std::uint32_t day) {
    return Ask<Receive_CNRank_List>(
               About(CM_EVENT_CNRANK_LIST_COMMON, &Request_CNRank_List::nEventCNRankID, day),
               SM_EVENT_CNRANK_LIST_COMMON)
        .sMyInfo.nScore;
  };
  std::uint64_t enchanted = 0;
  for (const auto& piece : Hero().bag.Worn()) enchanted += piece.enchant_level;
  // The fifth day ranks the enchantments of what the leader wears, the sixth his experience, and
  // the seventh the strongest of all the player's heroes.
  EXPECT_EQ(score(5), enchanted);
  EXPECT_EQ(score(6), Hero().totalExp);
  std::vector<std::uint64_t> powers;
  for (const auto& hero : Client().player->heroes) powers.push_back(HeroStats(hero).BattlePower());
  for (const auto& hero : Client().player->heroes) {
    Client().player->leader = static_cast<std::uint32_t>(hero.heroClass);
    EXPECT_EQ(score(7), std::ranges::max(powers)) << "whomever he plays";
  }
  Wait(1);
  for (const int day : {1, 2}) {
    PassDays(1);
    PassDays(0);
    // The prizes of the first and second day come in mails 94 and 95.
    EXPECT_EQ(Sent(93 + day)[crystals], 300) << "he is the best dressed, and once";
  }
  const std::uint64_t dressed = score(1);
  // Better gear must not change a result that has been settled.
  for (auto& [id, piece] : Hero().bag.pieces) ++piece.level;
  EXPECT_EQ(score(1), dressed) << "that day is over";
}

TEST_F(Prizes, TheArenasOpponentsAreThoseOfTheHeroWhoLeads) {
  EnterLobby(SingleDungeonType::HEROCOMBAT);
  const auto before = FirstRival().nUserIdx;
  // Asking twice gives the same opponent, so the difference below comes from the new leader and
  // not from chance.
  EXPECT_EQ(FirstRival().nUserIdx, before);
  Client().player->leader = static_cast<std::uint32_t>(E_CHARACTER::BOW);
  EXPECT_NE(FirstRival().nUserIdx, before);
}

TEST_F(Prizes, SwordsmenLeadTheArenasOpponentsWhereOnlySwordsmenFight) {
  EnterLobby(SingleDungeonType::HEROCOMBAT);
  server.world.edition = e_Server_Mode::KW;
  const auto answer =
      Ask<Receive_Rival_Info>(About(CM_RIVAL_INFO, &Request_Rival_Info::nRivalType, 1), SM_RIVAL_INFO);
  for (const auto& rival : answer.listRival)
    EXPECT_EQ(rival.nBaseCharType, static_cast<std::uint32_t>(E_CHARACTER::LONG_SWARD));
}

TEST_F(Prizes, NoOpponentInTheArenaHasThePlayersOwnName) {
  EnterLobby(SingleDungeonType::HEROCOMBAT);
  // The player takes the name of his first opponent. Asked again, the server has to put somebody
  // with another name there.
  const std::string name = Client().player->nickname = FirstRival().wstrNick;
  EXPECT_NE(FirstRival().wstrNick, name);
}

TEST_F(Prizes, TheEndOfASeasonPaysRanksAndBeginsAnew) {
  constexpr int ofSeason = 27;
  const auto guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
  guild->wars = 4;
  // 300 victories in 4 wars are more than any guild can really have, which puts this one first.
  // The million points below do the same for battle and raid.
  guild->warsWon = 300;
  Client().player->Of<practice::BattleSeason>().points = 1'000'000;
  Client().player->Of<practice::RaidRecord>().points[1] = 1'000'000;
  Wait(1);
  PassDays(30);
  EXPECT_EQ(Sent(ofSeason)[crystals], 300 + 500 + 300) << "in war, battle and raid";
  EXPECT_EQ(practice::SeasonPointsOf(*Client().player, 1), 0);
  EXPECT_EQ(practice::RaidPointsOf(*Client().player, 1), 0);
  // The war counts for the guild, but it began a second before the date on which he is made to
  // join on the next line, so it earns him nothing.
  practice::CountWar(*guild, true, server.world.SecondsSince1970() - 1); // begun before he joined again
  guild->members[0].joined = server.world.SecondsSince1970();
  PassDays(30);
  EXPECT_TRUE(Sent(ofSeason).empty()) << "the old letters are gone, and he hasn't fought since";
}

TEST_F(Prizes, ThreeVictoriesInFourWarsAreThreeQuarters) {
  const auto guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
  guild->wars = 4;
  guild->warsWon = 3;
  Wait(1);
  const auto own = Ask<Receive_Rank_Guild_War_List>(Request_Rank_Guild_War_List(CM_RANK_GUILD_WAR_LIST),
                                                    SM_RANK_GUILD_WAR_LIST)
                       .sMyInfo;
  // The score is a percentage, 3 / 4 * 100, and the one war that wasn't won counts as lost.
  EXPECT_EQ(own.fScore, 75);
  EXPECT_EQ(own.nWarLoseCnt, 1);
  EXPECT_GT(own.nRank, 1) << "others have fought, too";
}
