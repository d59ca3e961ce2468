// What the practice server knows again after it has ended, however that came about.
#include <gmock/gmock.h>

#include <fstream>

#include "kit/temporary_folder.h"
#include "kit/wire_game.h"
#include "practice/world/friends.h"

using practice::FeatureStates;
using practice::StateCodec;
using testing::ElementsAre;
using testing::Pair;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// What a feature has saved, and the same after years of work on it.
struct OldShelf {
  struct Book {
    std::string title;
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
    int pages = 100;
    void Layout(StateCodec& io) { io(title, pages); }
  };
  static constexpr std::string_view savedAs = "shelf";
  void Layout(StateCodec& io) { io(books, byWeight, opened, keepers); }

  std::vector<Book> books;
  std::map<std::uint32_t, std::optional<vector2>> byWeight;
  DateTime opened;
  std::set<std::string> keepers{"Ada"};
};

struct OtherShelf {
  static constexpr std::string_view savedAs = "shelf";
  void Layout(StateCodec& io) { io(name); }

  std::string name = "empty";
};

class Memory : public PracticeGame {
 protected:
  Memory() { Remember(); }

  void Remember(const std::string& forgotten = {}) {
    server.world.botCount = 0;
    ASSERT_TRUE(server.RememberIn(file, forgotten));
  }
  void Restart(const std::string& forgotten = {}) {
    RestartServer();
    Remember(forgotten);
  }

  TemporaryFolder folder;
  const std::filesystem::path file = folder.path / "data/memory.sqlite";
};

} // namespace

TEST_F(Memory, ReadsWhatAnOlderBuildHasWrittenAndSetsAsideWhatItCannotRead) {
  FeatureStates owner;
  owner.Of<OldShelf>() = {{{"Bees"}, {"Moss"}}, {{7, vector2{1, 2}}, {9, std::nullopt}}, UniversalNow()};
  const auto saved = owner.Saved();

  FeatureStates later;
  later.Remember(saved, server.world);
  const NewShelf& shelf = later.Of<NewShelf>();
  ASSERT_EQ(shelf.books.size(), 2u);
  EXPECT_EQ(shelf.books[1].title, "Moss");
  EXPECT_EQ(shelf.books[1].pages, 100);
  EXPECT_EQ(shelf.byWeight.at(7)->z, 2);
  EXPECT_FALSE(shelf.byWeight.at(9));
  EXPECT_EQ(shelf.opened, owner.Of<OldShelf>().opened);
  EXPECT_THAT(shelf.keepers, ElementsAre("Ada"));

  FeatureStates other;
  other.Remember(saved, server.world);
  EXPECT_EQ(other.Of<OtherShelf>().name, "empty");
  EXPECT_THAT(other.Saved(),
              ElementsAre(Pair("shelf", testing::_),
                          Pair(testing::StartsWith("shelf (unread"),
                               testing::Field(&practice::SavedState::bytes, saved.at("shelf").bytes))));
}

TEST_F(Memory, KnowsPurseBagAndDeedsOfAHeroAgain) {
  std::uint64_t gold = 0;
  std::size_t pieces = 0;
  {
    WirePlayer player(server, "Player 1");
    player.EnterTown("Aru");
    practice::Hero& hero = server.world.Playing().front().player->Leader();
    gold = hero.purse.Add(WealthType::Gold, 1234).total_value;
    hero.bag.AddPiece(hero.bag.pieces.begin()->second.itemID).itemLock = 1;
    pieces = hero.bag.pieces.size();
  }
  Restart();
  WirePlayer player(server, "Player 1");
  player.EnterTown();
  EXPECT_EQ(server.world.Playing().front().player->nickname, "Aru");
  practice::Hero& hero = server.world.Playing().front().player->Leader();
  EXPECT_EQ(hero.purse.Amount(WealthType::Gold), gold);
  EXPECT_EQ(hero.bag.pieces.size(), pieces);
  EXPECT_EQ(hero.bag.pieces.rbegin()->second.itemLock, 1);
  EXPECT_GT(practice::Bag::ids.Next(), hero.bag.pieces.rbegin()->first);

  Restart("Player 1");
  EXPECT_TRUE(WirePlayer(server, "Player 1").CheckIn().info.empty());
}

TEST_F(Memory, BeginsANewFileWhenTheOldOneIsDamagedAndKeepsThat) {
  server.memory.reset();
  std::ofstream(file, std::ios::binary | std::ios::trunc) << std::string(8192, 'x');
  Restart();
  ASSERT_TRUE(server.memory);
  EXPECT_TRUE(Logged("is damaged"));
  server.memory.reset();
  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
    names.push_back(entry.path().filename());
  EXPECT_THAT(names,
              testing::UnorderedElementsAre("memory.sqlite", testing::StartsWith("memory.sqlite.damaged-")));
}
