// Checks the data that the practice server still has after a restart, even after a crash.
#include <gmock/gmock.h>

#include <signal.h>
#include <sys/resource.h>

#include <fstream>

#include "engine/host/web.h"
#include "kit/temporary_folder.h"
#include "kit/wire_game.h"
#include "practice/calendar.h"
#include "practice/guilds/guilds.h"
#include "practice/guilds/war.h"
#include "practice/market/market.h"
#include "practice/player/starting_kits.h"
#include "practice/player/tables.h"
#include "practice/single/arena.h"
#include "practice/single/single_play.h"
#include "practice/single/trials.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/mounts.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "protocol/account/account.h"
#include "protocol/content/arena.h"
#include "protocol/content/events.h"
#include "protocol/content/quests.h"
#include "protocol/field/player_kills.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/social/chat_notices.h"
#include "protocol/social/mail.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "tables/rows/kinds/quest_tab.h"
#include "tables/rows/quest_tables.h"

using practice::FeatureStates;
using practice::StateCodec;
using testing::ElementsAre;
using testing::Pair;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Data that a feature has saved, and a later version of the same data.
struct OldShelf {
  struct Book {
    std::string title;
    // The same method serves for writing and for reading; the codec decides which. The order of
    // the arguments is the order of the stored data, so new fields belong at the end.
    void Layout(StateCodec& io) { io(title); }
  };
  static constexpr std::string_view savedAs = "shelf";
  void Layout(StateCodec& io) { io(books, byWeight, opened); }

  std::vector<Book> books;
  std::map<std::uint32_t, std::optional<vector2>> byWeight;
  DateTime opened;
};

struct NewShelf {
  struct Book {
    std::string title;
    // An old book has no number of pages, so after loading it keeps this default.
    int pages = 100;
    void Layout(StateCodec& io) { io(title, pages); }
  };
  // The same name as that of OldShelf, so that its saved data is offered to this type.
  static constexpr std::string_view savedAs = "shelf";
  void Layout(StateCodec& io) { io(books, byWeight, opened, keepers); }

  std::vector<Book> books;
  std::map<std::uint32_t, std::optional<vector2>> byWeight;
  DateTime opened;
  // Not in the old data either. The default must survive the loading instead of being emptied.
  std::set<std::string> keepers{"Ada"};
};

// Shares the name of the shelves, but begins with a text where they have a list of books. Their
// data can't be read as this type.
struct OtherShelf {
  static constexpr std::string_view savedAs = "shelf";
  void Layout(StateCodec& io) { io(name); }

  std::string name = "empty";
};

struct OldSale {
  static constexpr std::string_view savedAs = "sale";
  void Layout(StateCodec& io) { io(end); }

  DateTime end;
};

struct Sale {
  static constexpr std::string_view savedAs = "sale";
  void Layout(StateCodec& io) {
    // The time has to be read before the change of zone is added, or reading would overwrite the
    // corrected value. ZoneChange takes the codec because the zone at the time of saving is part
    // of the data, which OldSale lacks.
    io(end);
    end += practice::ZoneChange(io);
  }

  DateTime end;
};

// Data from a version in which a veteran still had to accept the last quest of each chain.
struct OldQuests {
  static constexpr std::string_view savedAs = "quests";
  // Tests use this both to write old data and to look into what the present build has saved, so
  // these fields must match the beginning of the present layout.
  void Layout(StateCodec& io) { io(running, done, scrolls, needless, toldLevel); }

  std::vector<CSPACKET_QUESTVALUE> running;
  std::set<std::int32_t> done;
  std::vector<CSPACKET_QUESTSCROLLINFO> scrolls;
  std::set<std::int32_t> needless;
  int toldLevel = 60;
};

// Progress in the story from a version that didn't note which hero had won a stage.
struct OldStory {
  static constexpr std::string_view savedAs = "story";
  // Says nothing about the winner of a stage. Loading present data into this type and saving it
  // again turns it into data of the older kind.
  void Layout(StateCodec& io) { io(stars, rewardedThemes, current, lastOpen, bonuses); }

  std::map<std::uint32_t, std::uint8_t> stars;
  std::set<std::uint32_t> rewardedThemes;
  std::uint32_t current = 0, lastOpen = 0;
  std::map<std::uint32_t, std::chrono::local_days> bonuses;
};

class Memory : public PracticeGame {
 protected:
  // Saving is switched on before a test's own code runs, so whatever a test does is already being
  // remembered.
  Memory() { Remember(); }

  // Opens the save for the current server. The argument names a player whose data is to be
  // forgotten; by default, nobody's is. The bots are switched off first, so that the realm holds
  // just the players that a test creates, unless the test sets botCount again.
  void Remember(const std::string& forgotten = {}) {
    server.world.botCount = 0;
    ASSERT_TRUE(server.RememberIn(file, forgotten));
  }
  // Replaces the server and loads the save into the new one. Players, heroes and clients must be
  // looked up again afterwards, as those found before belong to the old server.
  void Restart(const std::string& forgotten = {}) {
    RestartServer();
    Remember(forgotten);
  }
  // Chooses the hero, without entering his last place.
  static void ChooseLastHero(WirePlayer& player) {
    Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
    // The hero to choose comes from the answer to the check-in, so this works after a restart
    // without knowing who he was.
    choice.nCharacter = player.CheckIn().lastCharType;
    player.world.Send(choice);
    player.world.Await(SM_MAP_WEB_ENTER);
    // Leaves the lobby again, and the caller decides where the hero checks in next: in the town or
    // in a field.
    player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
  }
  // The request is that of the town with another protocol id.
  static void CheckInAtField(const WirePlayer& player, WireClient& field) {
    Request_AccountCheckIn checkIn = player.CheckInRequest();
    checkIn.protocol = FIELD_CM_ACCOUNT_CHECKIN;
    field.Send(checkIn);
  }
  // Moves the player from the town to a field as the client does: the server prepares the change
  // and names a port, the player checks out of the town, and a second connection checks in at that
  // port. The reload at the end asks for the field's data. The caller owns the connection and
  // stays in the field as long as he keeps it.
  std::unique_ptr<WireClient> GoToField(WirePlayer& player) {
    player.EnterTown();
    const int port = server.world.Warp(server.world.Playing().front(), 2001, {100, 100}).GetPort();
    player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
    auto field = std::make_unique<WireClient>(port);
    CheckInAtField(player, *field);
    field->Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
    return field;
  }

  // Must be declared before file, whose path is built from it.
  TemporaryFolder folder;
  const std::filesystem::path file = folder.path / "data/memory.sqlite";
};

} // namespace

TEST_F(Memory, ReadsWhatAnOlderBuildHasWrittenAndSetsAsideWhatItCannotRead) {
  FeatureStates owner;
  owner.Of<OldShelf>() = {{{"Bees"}, {"Moss"}}, {{7, vector2{1, 2}}, {9, std::nullopt}}, UniversalNow()};
  // The same bytes are offered to two other types below, as if two different builds had opened one
  // save.
  const auto saved = owner.Saved();

  FeatureStates later;
  later.Remember(saved, server.world);
  const NewShelf& shelf = later.Of<NewShelf>();
  ASSERT_EQ(shelf.books.size(), 2u);
  EXPECT_EQ(shelf.books[1].title, "Moss");
  EXPECT_EQ(shelf.books[1].pages, 100);
  EXPECT_EQ(shelf.byWeight.at(7)->z, 2);
  // The entry itself must be there, as at() throws otherwise; its value is empty. An absent value
  // is different from an absent entry.
  EXPECT_FALSE(shelf.byWeight.at(9));
  EXPECT_EQ(shelf.opened, owner.Of<OldShelf>().opened);
  EXPECT_THAT(shelf.keepers, ElementsAre("Ada"));

  // Announced before loading, since the error is part of what is tested.
  ExpectError("can't be read, so it starts from scratch");
  FeatureStates other;
  other.Remember(saved, server.world);
  EXPECT_EQ(other.Of<OtherShelf>().name, "empty");
  // The new data takes over the name, and the unread bytes are saved beside it without a change. A
  // build that understands them could still find them.
  EXPECT_THAT(other.Saved(),
              ElementsAre(Pair("shelf", testing::_),
                          Pair(testing::StartsWith("shelf (unread"),
                               testing::Field(&practice::SavedState::bytes, saved.at("shelf").bytes))));
}

TEST_F(Memory, KeepsTheMomentInAnotherTimeZone) {
  const DateTime end = server.world.Now() + std::chrono::hours(1);
  FeatureStates before, older;
  // Both types get the same end, so the difference in the results comes from their layouts alone.
  before.Of<Sale>().end = older.Of<OldSale>().end = end;
  const auto saved = before.Saved(), old = older.Saved();
  constexpr std::chrono::hours change(8);
  // Changes the server's zone between saving and loading. Suppose it was 9 hours ahead and is now
  // 1 hour ahead: an end at 20:00 must become 12:00, which is the same moment.
  practice::aheadOfUniversal -= change;
  FeatureStates later, fromOlder;
  later.Remember(saved, server.world);
  fromOlder.Remember(old, server.world);
  EXPECT_EQ(later.Of<Sale>().end, end - change);
  // Older data doesn't say in which zone it was saved, so the time stays as it is written.
  EXPECT_EQ(fromOlder.Of<Sale>().end, end);
  // The offset is shared by the whole process and must be put back for the later tests. The checks
  // above don't end the test when they fail, so this line is still reached.
  practice::aheadOfUniversal += change;
}

TEST_F(Memory, KnowsPurseBagAndDeedsOfAHeroAgain) {
  const char* asOnADesktop = "1 of channel 0"; // the client shows "Player 1"
  std::uint64_t gold = 0;
  std::size_t pieces = 0;
  {
    WirePlayer player(server, asOnADesktop);
    player.EnterTown("Aru");
    practice::Hero& hero = server.world.Playing().front().player->Leader();
    // Keeps the total after the payment, which includes the gold that a new hero starts with.
    gold = hero.purse.Add(WealthType::Gold, 1234).total_value;
    // The new piece is a second one of a kind he already has. Just the lock and the id tell them
    // apart, so mixing them up on loading would show.
    hero.bag.AddPiece(hero.bag.pieces.begin()->second.itemID).itemLock = 1;
    pieces = hero.bag.pieces.size();
  }
  Restart();
  WirePlayer player(server, asOnADesktop);
  player.EnterTown();
  EXPECT_EQ(server.world.Playing().front().player->nickname, "Aru");
  practice::Hero& hero = server.world.Playing().front().player->Leader();
  EXPECT_EQ(hero.purse.Amount(WealthType::Gold), gold);
  EXPECT_EQ(hero.bag.pieces.size(), pieces);
  // The ids rise, so the last piece in the map is the one that was added last.
  EXPECT_EQ(hero.bag.pieces.rbegin()->second.itemLock, 1);
  // The counter has to continue behind the loaded pieces. If it began anew, the next piece would
  // get the id of an old one and could replace it.
  EXPECT_GT(practice::Bag::ids.Next(), hero.bag.pieces.rbegin()->first);

  // With his data forgotten, the player is a newcomer, and the check-in lists no heroes. The name
  // is that of the same player as the client shows it.
  Restart("Player 1");
  EXPECT_TRUE(WirePlayer(server, asOnADesktop).CheckIn().info.empty());
}

// A payment that takes ten days. The server is killed after the store's report, and the player comes back
// with another hero.
TEST_F(Memory, DeliversWhatWasPaidForOnceAndNotToAnotherHero) {
  // Plays the part of the store: calls the server's address for a paid order and waits for the
  // answer. Returns whether the server has accepted the report.
  const auto report = [this](const std::string& order) {
    const auto call = SendWeb({.url = server.web.Url("/paid/" + order)});
    EXPECT_TRUE(Soon([&call] { return call->Finished(); }));
    return call->Answer().Ok();
  };
  std::string order;
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    Request_Shop_InApp_Reserve rubies(CM_SHOP_INAPP_RESERVE);
    rubies.info.wstrProductID = "ware-7004";
    player.world.Send(rubies);
    order = player.world.Await<Receive_Shop_InApp_Reserve>(SM_SHOP_INAPP_RESERVE).result.wstrOrderID;
    // Makes the first order ten days old before a second one is placed. The unpaid order must not
    // be lost when the old ones are deleted.
    server.world.daysAhead += std::chrono::days(10);
    player.world.Send(rubies); // deletes old orders
    player.world.Await(SM_SHOP_INAPP_RESERVE);
  }
  EXPECT_TRUE(report(order));
  const auto asKilled = folder.path / "killed";
  // Copying the files while the server is running stands for the crash, as the copy holds what was
  // on the disk at this moment. The whole folder is copied because SQLite may keep further files
  // next to the database.
  std::filesystem::copy(file.parent_path(), asKilled);
  RestartServer();
  server.world.botCount = 0;
  // Loads the copy and not the original, to which the old server may have written more when it
  // ended. That's why this doesn't use Restart.
  ASSERT_TRUE(server.RememberIn(asKilled / file.filename()));

  const auto veteran = server.realm.FindPlayer(1, "Veteran");
  const std::uint32_t buyer = veteran->leader;
  ASSERT_TRUE(veteran->Choose(static_cast<std::uint32_t>(E_CHARACTER::BOW)));
  // If the buyer were already the archer, the test would say nothing about other heroes.
  ASSERT_NE(veteran->leader, buyer);
  // Adds up the rubies of both heroes, so a payment into either purse would show.
  const auto rubies = [&] {
    return veteran->HeroOf(buyer).purse.Amount(WealthType::Cash) +
           veteran->Leader().purse.Amount(WealthType::Cash);
  };
  const auto before = rubies();
  WirePlayer player(server, "Player 2");
  player.EnterTown();
  player.world.Await(SM_SHOP_INAPP_COMPLETE);
  // Takes what has arrived so far, so that the list of mail is the next packet to be expected.
  player.ReceiveAll();
  EXPECT_TRUE(report(order)) << "the store may repeat its report";
  Request_Shop_InApp_Complete claim(CM_SHOP_INAPP_COMPLETE);
  claim.info.wstrOrderID = order;
  player.world.Send(claim); // the client's own report comes late
  Request_Post_List mail(CM_POST_LIST);
  mail.nPostType = static_cast<std::uint8_t>(practice::PostBox::Purchases);
  player.world.Send(mail);
  const auto posts = player.world.Expect<Receive_Post_List>(SM_POST_LIST).listPost;
  // The order has been reported three times by now: twice by the store and once by the client.
  // Still, there must be one letter.
  ASSERT_EQ(posts.size(), 1);
  EXPECT_EQ(posts[0].nItemID, static_cast<std::uint32_t>(WealthType::Cash));
  // The rubies wait in the mail until the player claims them, so no purse may have changed.
  EXPECT_EQ(rubies(), before);
}

TEST_F(Memory, WarnsPlayersWhileTheDiskIsFull) {
  WirePlayer player(server, "Player 1");
  player.JoinChat("Aru");
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Lowers only the soft limit, so that it can be raised again later. With a limit of one byte,
  // writing the save must fail, just as on a full disk.
  const rlimit none{1, before.rlim_max};
  // Going beyond the limit raises SIGXFSZ, which ends the process by default. When the signal is
  // ignored, the write simply returns an error that the server can handle.
  const auto handler = signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &none);
  // Also restores the limit if the test fails, or all later tests would fail, too.
  const std::shared_ptr<void> end(nullptr, [&](void*) {
    // The pointer is null, but a shared_ptr calls its deleter nevertheless when its last owner
    // goes out of scope. This happens on each way out of the test.
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
  });
  ExpectError("Can't write the save file");
  // A change of the purse gives the server something new to save, and thus a write that fails.
  server.world.Playing().front().player->Leader().purse.Add(WealthType::Gold, 1234);
  // Another thread writes the save, so the number of frames until the warning depends on the machine.
  EXPECT_TRUE(InTime([&player] {
    constexpr auto notice = Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE;
    return player.chat.TakeLast<Receive_ChatSystem_GM_Notify>(notice).has_value();
  }));
}

TEST_F(Memory, KnowsWhomAHeroIsWillingToAttack) {
  Request_Hero_PKMode choice(FIELD_CM_HERO_PKMODE);
  choice.pkMode = 2; // all but party and guild
  {
    WirePlayer player(server, "Player 2");
    // The connection is kept in a variable because the hero has to be in the field when he makes
    // his choice.
    const auto field = GoToField(player);
    field->Send(choice);
    // Waits for the answer, so that the choice has taken effect before the player leaves.
    field->Await(FIELD_SM_HERO_PKMODE);
  }
  Restart();
  WirePlayer player(server, "Player 2"); // the hero returns to his last place
  ChooseLastHero(player);
  // The new connection of the player goes straight to the field; there is no town in between this
  // time.
  CheckInAtField(player, player.world);
  player.world.Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
  EXPECT_EQ(player.world.Await<Receive_Hero_PkMode>(FIELD_SM_HERO_PKMODE).pkMode, choice.pkMode);
}

TEST_F(Memory, KeepsTheWholeTextOfALetter) {
  const std::string letter(150, 'a'); // the list of mail only has room for the beginning
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    practice::PostNotice(server.world, *server.world.Playing().front().player, practice::Notice::GameMaster,
                         "Bori", letter);
  }
  Restart();
  WirePlayer player(server, "Player 2");
  player.EnterTown();
  Request_Post_List notes(CM_POST_LIST);
  notes.nPostType = static_cast<std::uint8_t>(practice::PostBox::Notes);
  player.world.Send(notes);
  const auto posts = player.world.Await<Receive_Post_List>(SM_POST_LIST).listPost;
  ASSERT_EQ(posts.size(), 1);
  Request_Post_Read reading(CM_POST_READ);
  // The list supplies the letter's number, with which the whole text is requested separately.
  reading.nPostIdx = posts.front().nPostIdx;
  player.world.Send(reading);
  EXPECT_EQ(player.world.Await<Receive_Post_Read>(SM_POST_READ).sInfo.wstrFullMessage, letter);
}

TEST_F(Memory, OpensTheDaysAttendanceInAFieldToo) {
  {
    WirePlayer player(server, "Player 2");
    // Waits until the hero has been loaded there, so that the field is saved as his last place.
    // The connection is a temporary and closes right after that.
    GoToField(player)->Await(FIELD_SM_HERO_LOADINFO);
  }
  // The day passes before the new server loads the save, so the sign-in below is the first of its
  // day.
  SetClock(UniversalNow() + std::chrono::days(1));
  Restart();
  // Belongs to the world, which the restart has replaced, so it has to be set after it.
  server.world.greetsNewcomers = true;
  WirePlayer player(server, "Player 2");
  ChooseLastHero(player);
  CheckInAtField(player, player.world);
  Wait(1); // the client loads the field
  player.world.Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
  player.world.Await(FIELD_SM_HERO_LOADINFO);
  EXPECT_EQ(player.world.Await<Receive_Login_Attend_Info>(SM_LOGIN_ATTEND_INFO).nFirst, 1);
}

TEST_F(Memory, TellsWhoeverComesBackThatHisPartyHasParted) {
  // The fixture has switched the bots off, but this party needs a second member. The restart below
  // switches them off again.
  server.world.botCount = 2;
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    ASSERT_TRUE(practice::JoinParty(server.world, server.world.Playing().front().player,
                                    server.world.realm.bots.front()));
  }
  Restart();
  WirePlayer player(server, "Player 2");
  ChooseLastHero(player);
  // Checking in at the town is enough to hear of it; the player doesn't ask about his party.
  player.world.Send(player.CheckInRequest());
  EXPECT_EQ(player.world.Await<Receive_Party_Leave_Lobby>(LOBBY_SM_PARTY_LEAVE).reson,
            ePARTYLEAVE_TYPE::BROKEN_PARTY);
}

TEST_F(Memory, TeachesAHeroTheSkillsOfNewerTables) {
  // Stands for a skill that the tables no longer have.
  constexpr std::uint32_t noLonger = 999'999'999;
  std::vector<std::uint32_t> skills;
  const auto skillsOf = [](const practice::Hero& hero) {
    std::vector<std::uint32_t> ids;
    for (const auto& skill : hero.skills.known) ids.push_back(skill.skillID);
    return ids;
  };
  {
    WirePlayer player(server, "Player 1");
    player.EnterTown("Aru");
    practice::Hero& hero = server.world.Playing().front().player->Leader();
    skills = skillsOf(hero);
    // Has to precede the next line, as it looks for the skill's old id. Afterwards, both the known
    // skills and the chosen set refer to a skill that doesn't exist.
    std::ranges::replace(hero.skills.sets.front(), hero.skills.known.back().skillID, noLonger);
    hero.skills.known.back().skillID = noLonger;
    // Ends the saving here, while the unknown skill is still in place, so that this is the state
    // the next server finds.
    server.memory.reset();
  }
  Restart();
  WirePlayer(server, "Player 1").EnterTown();
  const practice::Hero& hero = server.realm.PlayersOf(1).front()->Leader();
  // The unknown skill must be gone, and the one it had replaced must be known again, in its old
  // place.
  EXPECT_EQ(skillsOf(hero), skills);
  EXPECT_EQ(std::ranges::count(hero.skills.sets.front(), noLonger), 0);
}

TEST_F(Memory, BringsAVeteranOfAnOlderBuildToTheEndOfEachChain) {
  constexpr std::int32_t lastLesson = 11029, endOfStory = 11132;
  const practice::Table<TableDataQuestMMO> table("Kestrix/MMO_Quest");
  FeatureStates older;
  for (const auto* row : table->GetDatas()) {
    // A quest with a successor counts as done, so the last one of each chain is what remains open.
    if (row->next_quest_id != 0) older.Of<OldQuests>().done.insert(row->questID);
  }
  for (const int level : {60, 20}) {
    practice::Hero hero = practice::OrdinaryHero(static_cast<int>(E_CHARACTER::BOW), level);
    hero.Remember(older.Saved(), server.world);
    practice::FinishPast(hero);
    // The hero of level 60 is to be treated as a veteran and the one of level 20 isn't. IsGrown
    // gives the expected answer for both, here and below.
    EXPECT_EQ(practice::HasDone(hero, lastLesson), hero.IsGrown());
    FeatureStates now;
    // What the present build saves is read with the old type, as that gives the test access to the
    // running quests.
    now.Remember(hero.Saved(), server.world);
    // The count is compared with a bool: the last quest of the story must be running once for a
    // veteran and not at all for the other.
    EXPECT_EQ(
        std::ranges::count(now.Of<OldQuests>().running, std::uint32_t{endOfStory}, &CSPACKET_QUESTVALUE::ID),
        hero.IsGrown());
  }
}

TEST_F(Memory, AHeroCreatedWithAHighLevelIsAtTheSameQuestAfterwards) {
  constexpr std::int32_t king = 11123, knights = 11112;
  practice::Hero hero = practice::GrownHero(static_cast<int>(E_CHARACTER::BOW));
  // The first round checks a newly created hero, the second one the same hero after saving and
  // loading. FinishPast runs in both, and must not move him on the second time.
  for (const bool isLoaded : {false, true}) {
    practice::FinishPast(hero);
    EXPECT_TRUE(practice::HasDone(hero, king)) << isLoaded;
    EXPECT_FALSE(practice::HasDone(hero, knights)) << isLoaded;
    const practice::SavedStates saved = hero.Saved();
    // A new hero takes his place, so that the saved data alone can tell what the first one has
    // done.
    hero = practice::GrownHero(hero.heroClass);
    hero.Remember(saved, server.world);
  }
}

TEST_F(Memory, APartnerWhoGrowsUpAtAnothersSideStillHasHisQuestsToDo) {
  WirePlayer player(server, "Player 1");
  player.EnterTown("Aru");
  // The last hero in the list accompanies the leader and hasn't been played himself.
  practice::Hero& partner = server.realm.FindPlayer(1, "Aru")->heroes.back();
  // He gets his level by experience, as if in play. His level is then the same as that of a hero
  // who was created grown, so the level alone must not decide whether his quests are past.
  partner.totalExp = practice::ExpOfLevel(practice::Hero::grownLevel);
  practice::FinishPast(partner);
  EXPECT_FALSE(practice::HasDone(partner, eQuestIdTutorial::FIRST));
  EXPECT_FALSE(practice::WasCreatedGrown(partner)) << "or he'd get no gifts for his levels";
}

TEST_F(Memory, PassesQuestsThatNewerTablesHavePutBeforeWhatAHeroHasHad) {
  constexpr std::int32_t lizards = 11009, banditCamp = 11113, quarry = 11118;
  FeatureStates older;
  // The only thing known of this hero is that he has this quest now. What lies before it must be
  // concluded from the tables.
  older.Of<OldQuests>().running.push_back({.ID = lizards});
  practice::Hero hero = practice::OrdinaryHero(static_cast<int>(E_CHARACTER::BOW), 17);
  hero.Remember(older.Saved(), server.world);
  EXPECT_TRUE(practice::HasDone(hero, banditCamp));
  // The quest he is at stays open, and so does one that is still ahead of him.
  EXPECT_FALSE(practice::HasDone(hero, lizards) || practice::HasDone(hero, quarry));
}

// The experience of stages that other heroes have won is paid with the quests that count them.
TEST_F(Memory, PaysStagesOfAnOlderBuildOnlyToHeroesWhoBeginLater) {
  WirePlayer(server, "Player 1").EnterTown("Aru");
  {
    practice::Player& player = *server.realm.FindPlayer(1, "Aru");
    // Clears stages for the whole account, while the experience of one hero is set below.
    practice::ClearStages(player, 9);
    // Any experience marks the leader as a hero who has already begun.
    player.Leader().totalExp = 1;
  }
  // Closes the save, so that the test can open the file itself and change it.
  server.memory.reset();
  {
    const auto saved = practice::SaveFile::Open(file);
    for (const auto& [owner, states] : saved->TakeOwners()) {
      if (!states.contains(OldStory::savedAs)) continue;
      FeatureStates older;
      // Reads the present data with the old layout. Saving it from there leaves out what the older
      // build didn't know.
      older.Remember(states, server.world);
      // If the stars hadn't been read, the rest of the test would run with empty progress and
      // prove nothing.
      ASSERT_FALSE(older.Of<OldStory>().stars.empty());
      // Replaces this one entry of its owner; the others stay as they were saved.
      saved->Write({{owner, std::string(OldStory::savedAs), older.Saved().find(OldStory::savedAs)->second}});
    }
  }
  Restart();
  practice::Player& player = *server.realm.FindPlayer(1, "Aru");
  const std::uint32_t last = practice::LastClearedStory(player);
  // The leader had begun under the older build and gets nothing for these stages. The hero chosen
  // next has yet to begin, so for him the same stages are paid.
  EXPECT_EQ(practice::TakeExpOfOthers(player, last), 0);
  player.Choose(static_cast<std::uint32_t>(player.heroes.back().heroClass));
  EXPECT_GT(practice::TakeExpOfOthers(player, last), 0);
}

// Newer tables have put Drake's Roost before the knights, and have moved the king there.
TEST_F(Memory, MailsOnceWhatNewerTablesHavePutBeforeWhatAHeroHasHad) {
  constexpr std::int32_t knights = 11112;
  constexpr std::uint32_t king = 11123, sword = 11015001, armour = 13015001, potion = 54001002;
  // Each case is a hero as an older build has left him, followed by how many letters of each kind
  // he must find.
  const struct {
    int level;
    std::set<std::int32_t> done;
    std::vector<CSPACKET_QUESTVALUE> running;
    int swords, armours, wages; // in the mail
  } cases[] = {{48, {}, {{.ID = knights}}, 1, 1, 0},
               {49, {knights}, {{.ID = king}}, 1, 1, 1}, // had begun with the king
               {49, {knights, king}, {}, 1, 0, 0}, // was paid for the king
               {60, {knights}, {}, 0, 0, 0}}; // was created with that level
  for (const auto& [level, done, running, swords, armours, wages] : cases) {
    // Each case needs a player of its own, or the mail of the earlier ones would be counted, too.
    // The four names are A48x0x1, A49x1x1, A49x2x1 and A60x1x0.
    const std::string name = fmt::format("A{}x{}x{}", level, done.size(), swords);
    SCOPED_TRACE(name);
    WirePlayer player(server, name);
    player.EnterTown(name);
    practice::Hero& hero = server.realm.FindPlayer(1, name)->Leader();
    FeatureStates older;
    older.Of<OldQuests>().done = done;
    older.Of<OldQuests>().running = running;
    // The saved data outlives the first round. The second load begins with what the first has
    // saved, including the note that the mail was sent, so the same numbers of letters are
    // expected again.
    for (practice::SavedStates saved = older.Saved(); const bool isSecondLoad : {false, true}) {
      // Begins with a new hero of that class and level, so that nothing but the saved data carries
      // over.
      hero = practice::OrdinaryHero(hero.heroClass, level);
      hero.Remember(saved, server.world);
      player.Arrive();
      saved = hero.Saved();
      Request_Post_List rewards(CM_POST_LIST);
      rewards.nPostType = static_cast<std::uint8_t>(practice::PostBox::Rewards);
      player.world.Send(rewards);
      const auto posts = player.world.Await<Receive_Post_List>(SM_POST_LIST).listPost;
      EXPECT_EQ(std::ranges::count(posts, sword, &CSPACKET_POST_INFO::nItemID), swords) << isSecondLoad;
      EXPECT_EQ(std::ranges::count(posts, armour, &CSPACKET_POST_INFO::nItemID), armours) << isSecondLoad;
      // The quests concerned give potions as well. These come together in one letter, whereas each
      // sword and armour has its own.
      EXPECT_EQ(std::ranges::count(posts, potion, &CSPACKET_POST_INFO::nItemID), swords)
          << "of several quests";
      // The wages are those for the king, and they consist of both gold and experience.
      for (const auto currency : {WealthType::Gold, WealthType::EXP}) {
        const auto id = static_cast<std::uint32_t>(currency);
        EXPECT_EQ(std::ranges::count(posts, id, &CSPACKET_POST_INFO::nItemID), wages) << NameOf(currency);
      }
      // Holds in all four cases, whether the king was done, running or not yet reached. The mail
      // makes up for what the hero has missed by this.
      EXPECT_TRUE(practice::HasDone(hero, king));
    }
  }
}

TEST_F(Memory, RolledOptionsKeepTheirGradesWhenTheirRangeChanges) {
  CSPACKET_EQUIPITEMINFO piece;
  piece.itemID = 11011001;
  // Each entry is an option's id and the value that was rolled for it under older tables. Option
  // 2005 comes twice, with a low and a high value.
  const CSPACKET_RANDOMOPTION rolled[]{{2005, 30}, {3003, 9}, {206, 20}, {2005, 132}, {301, 150}, {201, 26}};
  std::ranges::copy(rolled, piece.list_random_option.begin());
  // The second call must change nothing. If a value were converted again on each load, it would
  // drift away from its grade.
  for (int load = 0; load < 2; ++load) practice::FollowTables(piece);
  std::vector<int> values;
  for (const auto& option : piece.list_random_option) values.push_back(option.value);
  // Cuts off the places of the piece that hold no rolled option.
  values.resize(std::size(rolled));
  // No common factor explains the results: for option 2005, 30 becomes 300 while 132 becomes 131.
  // The old value has to be matched with the range it came from.
  EXPECT_THAT(values, ElementsAre(300, 91, 20, 131, 20, 8));
}

TEST_F(Memory, LeavesOutStagesAndLevelsThatNewerTablesLack) {
  using enum E_WayOfAsceticismType;
  constexpr std::uint32_t noLonger = 999'999'999;
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    practice::Player& self = *server.world.Playing().front().player;
    // Puts unknown ids into each part of the trials that refers to a table, with one valid entry
    // among the weekly ones. That entry must survive while its neighbour is dropped.
    practice::TrialsOf(self) = {.hasBegun = true,
                                .floor = noLonger,
                                .weekly = {{Defence, noLonger}, {Annihilation, 2000102}},
                                .memories = {{noLonger, 3}},
                                .rewardedThemes = {}};
    practice::StandingOf(self).tier = 99;
    self.Leader().skills.known.front().skillLevel = 99;
    self.Leader().mount = noLonger;
    self.Leader().titles.push_back(noLonger);
    self.Leader().wornTitle = noLonger;
    // Saves these values as they are and ends the saving, before anything can put them right.
    server.memory.reset();
  }
  Restart();
  WirePlayer player(server, "Player 2");
  player.EnterTown();
  practice::Player& self = *server.world.Playing().front().player;
  const practice::TrialProgress& trials = practice::TrialsOf(self);
  // A floor that doesn't exist is replaced by the last one that does. The player isn't sent back
  // to the start.
  EXPECT_EQ(trials.floor, 30000030u) << "the last one";
  EXPECT_THAT(trials.weekly, ElementsAre(Pair(Annihilation, 2000102u)));
  EXPECT_TRUE(trials.memories.empty());
  // A tier must be one that exists, since other code looks up its row. The same goes for the
  // skill's level below.
  EXPECT_EQ(practice::StandingOf(self).tier, 2);
  EXPECT_LT(self.Leader().skills.known.front().skillLevel, 99);
  EXPECT_EQ(std::ranges::count(self.Leader().titles, noLonger), 0);
  EXPECT_EQ(self.Leader().wornTitle, 0u);
  // The speed depends on the mount, so an unknown mount would show here as well.
  EXPECT_GT(practice::RunningSpeed(self), 0);
  EXPECT_EQ(self.Leader().mount, 0u);
}

TEST_F(Memory, SetsItemsApartWhileTheirRowsAreMissing) {
  constexpr std::uint32_t weapon = 11011001, potion = 54001001, book = 1001001, missing = 999'999'999;
  // Writes the bag with one codec and reads it with another, which amounts to a restart for this
  // bag alone.
  const auto reload = [this](practice::Bag& bag) {
    StateCodec written;
    written(bag);
    const auto bytes = written.TakeBytes();
    StateCodec read(bytes, server.world);
    // Emptied before reading, so that entries which the codec fails to restore can't pass as
    // loaded.
    bag = {};
    read(bag);
  };
  practice::Bag bag;
  CSPACKET_EQUIPITEMINFO& sword = bag.AddPiece(weapon);
  sword.enchant_level = 8;
  bag.Wear(sword, 1);
  bag.AddToStack(potion, 7);
  bag.AddBook(book);
  // Switches between the two ids: a known row becomes the missing one, and the missing one becomes
  // the given row again. Thus one function serves for both directions.
  const auto rename = [](std::uint32_t& id, std::uint32_t row) { id = id == missing ? row : missing; };
  const auto renameAll = [&](auto& pieces, auto& books, auto& stacks) {
    rename(pieces.begin()->second.itemID, weapon);
    rename(books.begin()->second.nID, book);
    rename(stacks.begin()->second.item_id, potion);
  };
  // From here on, all three entries refer to rows that don't exist, as if the tables had lost
  // them.
  renameAll(bag.pieces, bag.books, bag.stacks);
  // Loads twice, because entries that were set apart must also be saved again. Otherwise they
  // would be lost with the second restart.
  for (int load = 0; load < 2; ++load) {
    reload(bag);
    // Entries that are set apart take up no room in the bag.
    EXPECT_EQ(bag.Entries(), 0u);
  }
  // The entries have moved to the unknown ones by now. They get their real ids back there, as if
  // the rows had returned.
  renameAll(bag.unknownPieces, bag.unknownBooks, bag.unknownStacks);
  reload(bag);
  ASSERT_EQ(bag.Entries(), 3u);
  // The piece comes back as it was, with its enchantment, and not as a new one of its kind.
  EXPECT_EQ(bag.pieces.begin()->second.enchant_level, 8);
  EXPECT_TRUE(bag.Worn().empty()) << "he may wear something else by now";
  EXPECT_EQ(bag.Count(potion), 7);
}

TEST_F(Memory, CopiesTheFileBeforeAnotherBuildWrites) {
  // Looks into the folder anew with each call, so it can be used before and after a start.
  const auto copies = [this] {
    std::vector<std::filesystem::path> found;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
      if (entry.path().string().find(".copy-") != std::string::npos) found.push_back(entry);
    }
    return found;
  };
  WirePlayer(server, "Player 1").EnterTown("Aru");
  Restart();
  // The same build has written the file before, so there is nothing to guard against and no copy
  // is made.
  EXPECT_THAT(copies(), testing::IsEmpty());
  RestartServer();
  // Must be set before Remember, since the build is compared when the file is opened. Restart
  // would do both in one go and leave no room for this line.
  server.commit = "another";
  Remember();
  ASSERT_THAT(copies(), testing::SizeIs(1));
  // Changes the name in the original after the copy was made. Finding the old name below proves
  // that the copy has been loaded, and that it is a complete save.
  server.realm.FindPlayer(1, "Aru")->nickname = "Bell";

  RestartServer(); // with the copy of the old world
  ASSERT_TRUE(server.RememberIn(copies().front()));
  EXPECT_TRUE(server.realm.IsTaken(1, "Aru"));
}

TEST_F(Memory, RefusesAFileWhoseHeroesItCannotRead) {
  WirePlayer(server, "Player 1").EnterTown("Aru");
  server.memory.reset();
  // Reads the file directly, without a server that might change it. The file must not be in use by
  // one at that time.
  const auto content = [this] {
    auto saved = practice::SaveFile::Open(file);
    return saved->TakeOwners();
  };
  {
    const auto saved = practice::SaveFile::Open(file);
    for (const auto& [owner, states] : saved->TakeOwners()) {
      // Replaces the data of each hero with bytes that don't fit any layout, and leaves the rest
      // of the file intact.
      if (owner.starts_with("hero ")) saved->Write({{owner, "hero", {"(tt)", {1, 2, 3}}}});
    }
  }
  // Taken after the damage was done, since this is the state that must remain.
  const auto before = content();
  RestartServer();
  // As another build, the server would copy the file and write its own data. It has to refuse
  // before it gets that far.
  server.commit = "another";
  ExpectError(") has saved of Aru. The save file is unchanged");
  // A hero isn't started from scratch like a lesser feature, because the next save would then
  // replace everything he had.
  EXPECT_FALSE(server.RememberIn(file));
  const auto after = content();
  ASSERT_EQ(after.size(), before.size());
  for (const auto& [owner, states] : before) {
    for (const auto& [name, state] : states) EXPECT_EQ(after.at(owner).at(name).bytes, state.bytes) << owner;
  }
}

TEST_F(Memory, NobodyIsWrittenOverWhenTheNumbersAreLost) {
  {
    WirePlayer(server, "Player 1").EnterTown("Aru");
    server.memory.reset();
    // Damages the entry with the counters, from which new players get their keys. The players
    // themselves remain readable.
    practice::SaveFile::Open(file)->Write({{"world", "numbers", {"t", {1, 2, 3}}}});
  }
  // The counter lives as long as the process, so without this it would still know the next number
  // and the loss would go unnoticed.
  practice::Player::keys = practice::Numbering(0); // as in a new process
  ExpectError("can't be read, so it starts from scratch");
  Restart();
  WirePlayer player(server, "Player 3");
  player.EnterTown("Bell");
  const auto players = server.realm.PlayersOf(1);
  // The newcomer's key must differ from that of the loaded player, although the counter had to
  // start from scratch. With the same key, one would be saved over the other.
  EXPECT_NE(players[0]->key, players[1]->key);
  server.memory.reset();
  Restart();
  // The proof comes with another restart: both players must have been saved side by side.
  EXPECT_TRUE(server.realm.IsTaken(1, "Aru"));
  EXPECT_TRUE(server.realm.IsTaken(1, "Bell"));
}

TEST_F(Memory, EndsTheArenasSeasonWithARewardForWhoeverHasWonInIt) {
  const auto self = [this] { return server.world.Playing().front().player; };
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    practice::ArenaStanding& standing = practice::StandingOf(*self());
    standing.tier = 3;
    standing.points = 2500;
    // The reward of the old season counts as taken, to show below that the mark is cleared for the
    // new one.
    standing.season = {.wins = 50, .isTaken = true};
  }
  // Thirty days are enough to bring the next season.
  SetClock(UniversalNow() + std::chrono::days(30));
  Restart();
  WirePlayer player(server, "Player 2");
  ChooseLastHero(player);
  player.world.Send(player.CheckInRequest());
  EXPECT_EQ(player.world.Await<Receive_SeasonReward>(SM_HERO_SEASON_REWARD).nCombatSeasonReward, 1);
  const practice::ArenaStanding& standing = practice::StandingOf(*self());
  EXPECT_EQ(standing.season.wins, 0);
  EXPECT_FALSE(standing.season.isTaken);
  // Half of the points are kept: 2500 becomes 1250, which belongs to a lower tier.
  EXPECT_EQ(standing.points, 1250);
  EXPECT_EQ(standing.tier, 2);
  Request_Post_List rewards(CM_POST_LIST);
  rewards.nPostType = static_cast<std::uint8_t>(practice::PostBox::Rewards);
  player.world.Send(rewards);
  const auto posts = player.world.Await<Receive_Post_List>(SM_POST_LIST).listPost;
  // The reward comes by mail, and exactly once.
  EXPECT_EQ(std::ranges::count(posts, 50000010u, &CSPACKET_POST_INFO::nItemID), 1);
}

TEST_F(Memory, AClockThatIsPutBackBringsNoDayTwice) {
  const auto today = server.world.Today();
  // One update without any time passing, so that the server has taken note of the day before the
  // clock goes back.
  server.Update(0);
  SetClock(UniversalNow() - std::chrono::days(1));
  // The calendar stands still instead of going back by a day. Otherwise, daily rewards could be
  // had again when the day returns.
  EXPECT_EQ(server.world.Today(), today);
  Restart();
  // The day must be part of the save, since the new server knows nothing but the clock, which is
  // still behind.
  EXPECT_EQ(server.world.Today(), today);
  // Such a long way back is accepted. If the calendar waited for the clock here, no new day would
  // come for 300 days.
  SetClock(UniversalNow() - std::chrono::days(300)); // as if the clock had been set wrong before
  server.Update(0);
  EXPECT_LT(server.world.Today(), today);
}

TEST_F(Memory, AnUndecidedPlayCostsNoEntry) {
  constexpr auto story = SingleDungeonType::STORY;
  // Looks up the player with each call, because a restart replaces him. It goes through the
  // accounts as he isn't signed in by then.
  const auto self = [this]() -> practice::Player& {
    return *server.realm.accounts.begin()->second->players.at(1);
  };
  {
    WirePlayer player(server, "Player 2");
    player.EnterTown();
    practice::WorldClient& client = server.world.Playing().front();
    const Request_Dungeon_Leave request(CM_DUNGEON_LEAVE); // any request
    // The client has to leave the town and be welcomed on his own, as if he had entered the story,
    // before a play can begin.
    server.world.Leave(client);
    server.world.welcomeAlone(server.world, client, static_cast<std::uint8_t>(story));
    // Uses up one entry. The play is neither won nor lost when the player's connection ends.
    ASSERT_TRUE(practice::BeginPlay(server.world, client, request, story, 1));
  }
  const int left = practice::EntriesOf(self(), story).freePlays;
  Restart();
  const int back = practice::EntriesOf(self(), story).freePlays;
  // After the restart, nobody can finish this play any more, so the entry is given back.
  EXPECT_GT(back, left);
  Restart();
  // It must be given back once. If the play were still noted as open, each restart would add
  // another entry.
  EXPECT_EQ(practice::EntriesOf(self(), story).freePlays, back);
}

TEST_F(Memory, GivesWhatEachOfTenDaysBringsOnce) {
  using practice::PostBox;
  constexpr std::uint32_t week = 90001, logins = 90003, serverHunt = 90007;
  constexpr std::int32_t slime = 20010001;
  const auto self = [this]() -> practice::Player& { return *server.world.Playing().front().player; };
  // An optional, so that the player can sign out and in again within one test.
  std::optional<WirePlayer> player;
  Receive_Login_Attend_Info attendance(SM_LOGIN_ATTEND_INFO);
  // Signs the player out, restarts the server and signs him in again. It keeps the attendance that
  // he is told, and then takes the other packets, so that the next answer belongs to the next
  // request.
  const auto comeBack = [&] {
    player.reset();
    Restart();
    server.world.greetsNewcomers = true;
    WirePlayer& back = player.emplace(server, "Player 2");
    ChooseLastHero(back);
    back.world.Send(back.CheckInRequest());
    attendance = back.world.Await<Receive_Login_Attend_Info>(SM_LOGIN_ATTEND_INFO);
    back.ReceiveAll();
  };
  const auto posts = [&](PostBox box = PostBox::Rewards) {
    Request_Post_List list(CM_POST_LIST);
    list.nPostType = static_cast<std::uint8_t>(box);
    player->world.Send(list);
    const auto answer = player->world.Await<Receive_Post_List>(SM_POST_LIST);
    // Signed, because the callers subtract one count from another and the result may be negative.
    // Letters about rankings are left out: their number depends on how the rankings turned out and
    // not on the day.
    return static_cast<int>(std::ranges::count_if(answer.listPost, [](const CSPACKET_POST_INFO& post) {
      const int letter = post.nPostTextIdx;
      const bool isOfARanking = (letter >= 27 && letter <= 29) || (letter >= 94 && letter <= 100);
      return !isOfARanking;
    }));
  };
  // Counts the letters before and after a request and returns the difference. The answer to the
  // list comes after the request has been dealt with, so there is no need to wait for the claim
  // itself.
  const auto brings = [&](RequestPacket&& claim) {
    const int before = posts();
    player->world.Send(claim);
    return posts() - before;
  };
  const auto missions = [&](QUEST_TAB tab) {
    Request_Daily_Quest_All_Complete claim(CM_DAILY_QUEST_ALL_COMPLETE);
    claim.m_nDailyQuestType = static_cast<std::uint8_t>(tab);
    return brings(std::move(claim));
  };
  const auto event = [&](std::uint32_t id, std::uint32_t mission) {
    Request_Event_Complete claim(CM_EVENT_COMPLETE);
    claim.eventID = id;
    claim.missionID = mission;
    claim.dayConstant = 7; // only needed for the weekly reward
    return brings(std::move(claim));
  };
  const auto claimArena = [&] {
    Request_Game_Reward_Combat claim(CM_GAME_REWARD_COMBAT);
    claim.nRewardType = 1;
    player->world.Send(claim);
    // The result isn't needed. Asking for the mail makes sure that the claim has been handled
    // before the standing is read.
    posts();
    return practice::StandingOf(self()).daily;
  };
  const auto kills = [&] {
    Request_ServerKill_Info request(CM_EVENT_SERVERKILL_INFO);
    request.eventID = serverHunt;
    player->world.Send(request);
    return player->world.Await<Receive_Event_Serverkill_Info>(SM_EVENT_SERVERKILL_INFO).killcount_server;
  };

  for (int day = 1; day <= 10; ++day) { // the first day is a Wednesday
    SCOPED_TRACE(day);
    if (day > 1) SetClock(UniversalNow() + std::chrono::days(1));
    // On even days, the session of the day before goes on past midnight, and the attendance
    // arrives unasked. On odd days, the player signs in after a restart. Both ways must count the
    // day in the same manner.
    if (day % 2 == 0) { // the player was signed in at midnight
      attendance = player->world.Await<Receive_Login_Attend_Info>(SM_LOGIN_ATTEND_INFO);
    } else {
      comeBack();
    }
    EXPECT_EQ(attendance.nFirst, 1);
    EXPECT_EQ(attendance.nAttendNormal, day);
    // Counts from 1 to 7 and begins again: day 7 gives 7 and day 8 gives 1.
    EXPECT_EQ(attendance.nAttendContinue, (day - 1) % 7 + 1);
    // The comparison adds one more letter during the first week: three letters on each of the days
    // 1 to 7, and two from day 8 on.
    EXPECT_EQ(posts(), 2 + (day <= 7));
    if (day == 1)
      practice::MailItems(server.world, self(), 9, {practice::ItemAmount(50000001, 1)}, PostBox::Purchases);

    // Nothing has been done yet today, so there is nothing to claim. The deeds of the day before
    // must not count again.
    EXPECT_EQ(missions(QUEST_TAB::DAILY), 0);
    practice::CountDeed(server.world, self(), QuestTitleType::BATTLE, slime, 100);
    EXPECT_EQ(missions(QUEST_TAB::DAILY), 2);
    // The week's missions are complete after five days of the same week. Days 1 to 5 are Wednesday
    // to Sunday, and days 6 to 10 are the next Monday to Friday, so they pay on day 5 and on day
    // 10.
    EXPECT_EQ(missions(QUEST_TAB::WEEKLY), day % 5 == 0 ? 2 : 0);
    // The three steps of this event are reached on the days 1, 3 and 5. The sum stays at 1 on
    // these days, so no step may be paid twice.
    EXPECT_EQ(event(logins, 1) + event(logins, 2) + event(logins, 3), day == 1 || day == 3 || day == 5);
    EXPECT_EQ(event(week, 0), day == 7);
    practice::ArenaStanding& arena = practice::StandingOf(self());
    // The wins that were set on the day before must be gone, while those set below must last
    // through the restart on the same day.
    EXPECT_EQ(arena.daily.wins, 0);
    EXPECT_FALSE(arena.daily.isTaken);
    EXPECT_TRUE(arena.ranking.rivals.empty()) << "each day has its own";
    arena.daily.wins = 5;
    arena.ranking.rivals.resize(1);
    EXPECT_TRUE(claimArena().isTaken);

    const int all = posts();
    // The second sign-in of the same day, after another restart. From here on, nothing may be paid
    // again.
    comeBack();
    EXPECT_EQ(attendance.nFirst, 0);
    EXPECT_EQ(posts(), all);
    EXPECT_EQ(missions(QUEST_TAB::DAILY) + event(logins, 1) + event(week, 0), 0);
    EXPECT_TRUE(practice::StandingOf(self()).daily.isTaken);
    EXPECT_EQ(practice::StandingOf(self()).ranking.rivals.size(), 1u);
    Request_Post_Receive evening(CM_POST_RECEIVE);
    evening.post_box_type = static_cast<std::uint8_t>(PostBox::Rewards);
    // Claiming the whole box empties it, so the difference is negative. Each day thus begins with
    // an empty box, on which the counts above rely.
    EXPECT_EQ(brings(std::move(evening)), -all);
  }
  // The count for the whole server begins at 700, and the player has added 100 on each of the ten
  // days.
  EXPECT_EQ(kills(), 700 + 10 * 100);
  EXPECT_EQ(posts(PostBox::Purchases), 1);

  // A win in the running season that he doesn't claim. Its reward has to arrive by mail when the
  // season ends.
  practice::StandingOf(self()).season.wins = 1;
  SetClock(UniversalNow() +
           std::chrono::days(25)); // events and the arena have a new season, and mails are old
  comeBack();
  // The total goes on from the tenth day, however long he was away, but the series without a gap
  // starts again.
  EXPECT_EQ(attendance.nAttendNormal, 11);
  EXPECT_EQ(attendance.nAttendContinue, 1);
  // The arena and the event board have ended. What he has earned there and not claimed comes, too.
  EXPECT_GT(posts(), 3 + 2);
  // One request need not empty the box, so the claim is repeated. The limit of five rounds keeps
  // the test from running on without end.
  for (int page = 0; page < 5 && posts() > 0; ++page) {
    Request_Post_Receive all(CM_POST_RECEIVE);
    all.post_box_type = static_cast<std::uint8_t>(PostBox::Rewards);
    player->world.Send(all);
  }
  EXPECT_EQ(posts(), 0);
  EXPECT_EQ(practice::StandingOf(self()).season.wins, 0);
  // The event begins again with its new season, so its first step can be reached once more.
  EXPECT_EQ(event(logins, 1), 1);
  EXPECT_EQ(kills(), 700);
  EXPECT_EQ(posts(PostBox::Purchases), 1) << "what was bought stays until the player claims it";
}

TEST_F(Memory, DecidesAWarAndSellsGoodsWhileTheServerIsOff) {
  WirePlayer player(server, "Player 2");
  player.EnterTown();
  practice::RunDebugCommand(server.world, "guild-war"); // the war is in preparation now
  const auto self = server.world.Playing().front().player;
  practice::Market& market = practice::MarketOf(server.world, *self);
  // Two pieces of the same kind go on sale, one for 1 and one for a million. While the server is
  // off, the first must find a buyer and the second must expire.
  practice::Offer offer{.seller = self, .piece = practice::Bag().AddPiece(11011001), .price = 1};
  practice::PutOnSale(offer);
  // The id is kept instead of the offer, since the market is a new object after the restart.
  const std::uint64_t id = market.Add(offer).id;
  offer.piece = practice::Bag().AddPiece(11011001);
  offer.price = 1'000'000;
  market.Add(offer);
  practice::Offer& bought = market.offers.begin()->second; // from a trader
  const std::uint64_t boughtId = bought.id;
  // Copies the item instead of referring to the offer, as the lambda is used again on the market
  // of the new server.
  const auto countOnSale = [item = bought.Item()](const practice::Market& of) {
    return std::ranges::count_if(of.offers | std::views::values, [item](const practice::Offer& other) {
      return other.Item() == item && other.IsOnSale();
    });
  };
  // Counted before the purchase, so this number includes the offer that is about to be bought.
  const auto onSale = countOnSale(market);
  bought.buyer = self;
  // The time passes between two servers. Everything that was due in these 72 hours must be made up
  // for after loading.
  SetClock(UniversalNow() + std::chrono::hours(72));
  Restart();
  Frame(10, 0.1);

  WirePlayer back(server, "Player 2");
  back.EnterTown();
  const auto& returned = server.world.Playing().front().player;
  const auto guild = returned->guild.lock();
  ASSERT_TRUE(guild);
  const auto war = practice::WarOf(*guild);
  ASSERT_TRUE(war);
  EXPECT_EQ(war->state, GuildWarState::ENDED);
  EXPECT_EQ(guild->wars, 1u);
  // A war that was merely marked as ended would have no attacks. At least one fighter of the first
  // camp must have made one.
  EXPECT_TRUE(
      std::ranges::any_of(war->camps[0].fighters, [](const auto& one) { return !one.attacks.empty(); }));
  const practice::Market& later = practice::MarketOf(server.world, *returned);
  EXPECT_TRUE(later.offers.at(id).buyer);
  EXPECT_EQ(later.offers.at(boughtId).buyer, returned) << "the purchase stays in his list";
  EXPECT_EQ(countOnSale(later), onSale) << "the trader offers the same again";

  // The two messages are expected in this order, the sale before the expired offer.
  constexpr std::uint32_t sold = 1018, expired = 1019;
  back.EnterChat();
  Wait(11);
  for (const std::uint32_t notice : {sold, expired})
    EXPECT_EQ(back.chat.Await<CHAT::Receive_SystemMsg>(Chat_SM_Protocol::SM_SYSTEM_MSG).msgId, notice);

  server.world.daysAhead += std::chrono::days(40);
  // Called for its effect on the market, which drops old offers when it is asked for. The
  // reference later still refers to the same market.
  practice::MarketOf(server.world, *returned);
  EXPECT_FALSE(later.offers.contains(boughtId)) << "the market would grow without end";
  EXPECT_TRUE(later.offers.contains(id)) << "the money for this sale still waits for the player";
}

TEST_F(Memory, PaysForWhatADeletedPlayerHasBought) {
  std::uint64_t id = 0;
  {
    WirePlayer player(server, "Player 2"), other(server, "other");
    player.EnterTown();
    const auto self = server.world.Playing().front().player;
    other.EnterTown("Bori");
    // The buyer is entered directly, which leaves the offer sold but not yet paid out to the
    // seller.
    practice::Offer offer{.seller = self, .buyer = server.realm.FindPlayer(1, "Bori")};
    offer.stack = practice::Bag().AddToStack(54001001, 1);
    practice::PutOnSale(offer);
    id = practice::MarketOf(server.world, *self).Add(offer).id;
    // The buyer deletes his account while the seller's money is still outstanding.
    other.world.Send(Request_AccountWithdrawal(CM_ACCOUNT_WITHDRAWAL));
    other.world.Await(SM_ACCOUNT_WITHDRAWAL);
  }
  Restart();
  const auto seller = server.realm.FindPlayer(1, "Veteran");
  // The offer must still count as sold. Without a buyer, it would look like one that nobody
  // wanted, and the seller would get nothing.
  EXPECT_TRUE(practice::MarketOf(server.world, *seller).offers.at(id).buyer);
}

TEST_F(Memory, APlayerWhoseClassIsDamagedHasTheFirst) {
  // The bots are to be saved as well, as their data is damaged along with that of the player.
  server.world.botCount = 2;
  WirePlayer(server, "Player 1").EnterTown("Aru");
  server.memory.reset();
  {
    const auto saved = practice::SaveFile::Open(file);
    std::vector<practice::SaveFile::Row> damaged;
    for (auto& [owner, states] : saved->TakeOwners()) {
      if (!owner.starts_with("player ")) continue;
      auto& bytes = states.at("player").bytes;
      // The name begins at byte 18 and its length is in byte 14. For "Aru", the length is 3, the
      // name takes the bytes 18 to 20, and byte 21 is changed. A single bit is flipped, so the
      // data can still be read but holds a wrong value.
      bytes[18 + bytes[14]] ^= 0x40; // a byte after the name
      damaged.push_back({owner, "player", states.at("player")});
    }
    ASSERT_GT(damaged.size(), 1u); // including the data of bots
    saved->Write(std::move(damaged));
  }
  Restart();
  // Whoever leads must be a hero the player has, or the next sign-in would look for one who
  // doesn't exist.
  for (const auto& player : server.realm.PlayersOf(1))
    EXPECT_TRUE(player->Has(player->leader)) << player->nickname;
}

TEST_F(Memory, RefusesAFileWithoutANameBecauseNothingWouldLast) {
  // The fixture has already opened a save, which must be closed before another one is tried.
  server.memory.reset();
  ExpectError("has no name");
  EXPECT_FALSE(server.RememberIn(""));
}

TEST_F(Memory, BeginsANewFileWhenTheOldOneIsDamagedAndKeepsThat) {
  WirePlayer(server, "Player 2").EnterTown();
  server.memory.reset();
  { // damages a page that refers to other pages
    std::fstream damaged(file, std::ios::binary | std::ios::in | std::ios::out);
    // Skips three pages of 4096 bytes and overwrites the next four, from byte 12288 to byte 28671.
    // The beginning of the file stays intact, so it still looks like a database when it is opened.
    damaged.seekp(3 * 4096);
    damaged << std::string(4 * 4096, 'x');
  }
  ExpectError("is damaged");
  Restart();
  ASSERT_TRUE(server.memory);
  // Closes the new file before the folder is listed, so that no further files of SQLite are in the
  // way of the exact comparison.
  server.memory.reset();
  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
    names.push_back(entry.path().filename());
  // The damaged file is kept under another name, while the new one has taken its place.
  EXPECT_THAT(names,
              testing::UnorderedElementsAre("memory.sqlite", testing::StartsWith("memory.sqlite.damaged-")));
}
