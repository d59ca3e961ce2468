/*
 * Plays the monster book against the practice server, where souls are exchanged for progress on a
 * page and a raised page adds its stat to the hero. The fixture opens the book and waits for the
 * first level-up button, so each test starts with a list on show. The checks look at both sides,
 * the server's hero and the client's bag and status. An action changes them at different moments,
 * which is why most checks follow a wait.
 */
#include <numeric>

#include "gear/books/ui_collection_book.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/collections.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"

namespace {

constexpr std::int32_t slimeSoul = 59000001, boarSoul = 59000002, health = 206, attack = 201;

class MonsterBook : public TownGame {
 public:
  static constexpr std::string_view firstLevelUp = "Grid/UI_CollectionBookMonsterListItem(Clone)/btn_LevelUp";

  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    ::Open(Page::MonsterBook);
    ASSERT_TRUE(InTime([] { return IsShown(firstLevelUp); }));
  }
  practice::Hero& ServersHero() { return Client().player->Leader(); }
  float Won(std::int32_t stat) { return ServersHero().bookStats[stat]; }
  // Reads the client's bag, while Won reads the hero on the server. A test that waits for Held to
  // reach zero therefore knows that the answer has arrived.
  static int Held(std::int32_t soul) { return GameItem::instance->GetItemAmount_UniqueID(soul); }
};

} // namespace

TEST_F(MonsterBook, SoulsRaiseAPageAndThatTheHeroByWhatItSays) {
  UI_CollectionBook::instance->LevelUpClick(0);
  UI_CollectionBook::instance->LevelUpClick(0); // the first request already uses the whole stack
  ASSERT_TRUE(InTime([] { return Held(slimeSoul) == 0; }));
  Frame(2);
  // Using up the souls gives no stat yet. The hero gains it only when the filled page is raised by
  // the tap below.
  EXPECT_EQ(Won(health), 0);
  Tap(firstLevelUp);
  ASSERT_TRUE(InTime([] { return IsShown("Popup/Frame/StatAfter"); }));
  EXPECT_EQ(TextAt("Popup/Frame/StatBefor"), "Health 0");
  EXPECT_EQ(TextAt("Popup/Frame/StatAfter"), "Health 10");
  EXPECT_EQ(Won(health), 10);
  Back();
  EXPECT_FALSE(IsShown("Popup/Frame/StatAfter"));
  EXPECT_TRUE(IsOpen(Page::MonsterBook));
}

// "Enter all" uses the souls of all areas, and then raises the pages of the open area. It ends automatically,
// also after a refusal.
TEST_F(MonsterBook, EnteringAllRaisesEveryPageThatCanRise) {
  const auto enterAll = [] {
    Tap("Areas/AllRegist");
    TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  };
  // Only the server's stack is removed, so the client still finds something to enter and gets a
  // refusal. The second run must work in spite of it.
  ServersHero().bag.stacks.erase(static_cast<std::uint32_t>(slimeSoul));
  enterAll(); // the client's bag still has souls, but the server's has none
  Wait(3);
  ServersHero().bag.AddToStack(static_cast<std::uint32_t>(slimeSoul), 99);
  enterAll();
  ASSERT_TRUE(InTime([] { return Held(slimeSoul) + Held(boarSoul) == 0; }));
  Wait(3);
  EXPECT_EQ(Won(health), 2 * 60); // only pages of the open area have risen
  EXPECT_EQ(Won(attack), 10);
  // A copy is needed here, because ServersHero returns the live hero whose points the gift
  // changes.
  const auto before = ServersHero().wonSkillPoints;
  Tap("Gift/Take");
  EXPECT_TRUE(InTime([&] { return ServersHero().wonSkillPoints == before + 1; }));
}

TEST_F(MonsterBook, AListThatIsLostStillComes) {
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_MONSTERBOOK_INFO"});
  UI_CollectionBook::instance->SubAreaListItemClick(1);
  // The old list must vanish first. Otherwise its button would satisfy the wait below before the
  // new list has come.
  EXPECT_FALSE(IsShown(firstLevelUp));
  EXPECT_TRUE(Within(60, [] { return IsShown(firstLevelUp); }, 0.1));
}

TEST_F(MonsterBook, ASoulLeadsToItsOwnPage) {
  const TableManager& tables = *TableManager::instance;
  for (const auto* page : tables.tableDataJournalStat.GetDatas()) {
    // Only the first level of each page is compared: the soul that it takes must name the same
    // page through JopId1.
    if (page->journal_lv == 1)
      EXPECT_EQ(tables.tableMaterialItem.GetData(page->item_id)->JopId1, page->reference_id);
  }
}

TEST_F(MonsterBook, AnAnswerForAnotherPartChangesNothingShown) {
  Receive_MonsterBookLevelup risen(WorldMap_SM_Protocol::SM_MONSTERBOOK_LEVELUP);
  risen.m_sBookInfo = {.nIndex = 502, .nValue = 3}; // the monster lives in another area
  Handle(risen);
  EXPECT_FALSE(IsShown("Popup/Frame/StatAfter"));
  const auto& stats = UserInfo::instance().GetCurrentCharacterStatus().MonsterBookStats;
  EXPECT_EQ(std::ranges::count(stats, 250, &StatV::Value), 1); // but the hero has gained its stat
  // Page on show; the souls were exchanged, and the items came by mail.
  risen.m_sBookInfo = {.nIndex = 101, .nValue = 0};
  const auto total = [&stats] {
    return std::transform_reduce(stats.begin(), stats.end(), 0.0, std::plus(),
                                 [](const StatV& stat) { return stat.Value; });
  };
  const double before = total();
  // The first pass handles the answer with the book open and the second after it was closed, and
  // the stats must stay the same in both. AskOnce must also accept the second request, so the
  // first may not be left pending.
  for (const bool isClosed : {false, true}) {
    if (isClosed) UI_CollectionBook::instance->BackButtonClick();
    server.world.Misbehave({practice::Fault::Kind::missing, "SM_ERROR"});
    ASSERT_TRUE(
        AskOnce(PageLevelUp(*TableManager::instance->tableDataJournalStat.GetData(101)), NoCallbacks()));
    Handle(risen);
    EXPECT_EQ(total(), before) << isClosed;
  }
  EXPECT_FALSE(IsOpen(Page::MonsterBook));
}
