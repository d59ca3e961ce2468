/*
 * Checks the quest guide's model without a played world: rows become chains, and the server's
 * lists become the quests that the tracker shows. With() has to come first, because the guide
 * reads its tables when it is created. SetQuests() then hands it a list as if the server had sent
 * one, and Shown() and Quest() read the result. The cases cover broken chains, order and level
 * limits, the steps of a reward that grows, and values outside their bounds.
 */
#include "features/quest/quest_guide_manager.h"
#include "kit/own_tables.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records/quest_records.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/quest_kinds.h"

namespace {

using Ids = std::vector<std::int32_t>;

// Columns that a test can set.
struct Row {
  std::int32_t questID = 0, repeatType = 0;
  QuestTitleType questType{};
  std::int32_t quest_level = 0, questid_prequest = 0, count_condition = 0;
  std::array<std::int32_t, 4> gradeRewardGold{};
  std::int32_t OverRefID = 0, category_GroupID = 0, next_quest_id = 0;
  std::array<std::int32_t, 5> gachaCostCashFee{};
};

class QuestModel : public OwnTables {
 protected:
  // The rows must be in the tables before the guide is added on the last line, since its chains
  // already exist when With returns. Besides the given rows, each test gets the scroll's quest 900
  // and the growth type 1, to which a row refers by OverRefID.
  QuestGuideManager& With(const std::vector<Row>& rows) {
    TableManager& tables = Load();
    for (const Row& given : rows) {
      TableDataQuestMMO row;
      row.reference_id = row.questID = given.questID;
      row.repeatType = given.repeatType;
      row.questType = static_cast<std::int32_t>(given.questType);
      row.quest_level = given.quest_level;
      row.questid_prequest = given.questid_prequest;
      row.count_condition = given.count_condition;
      row.gradeRewardGold = given.gradeRewardGold;
      row.OverRefID = given.OverRefID;
      row.category_GroupID = given.category_GroupID;
      row.next_quest_id = given.next_quest_id;
      row.gachaCostCashFee = given.gachaCostCashFee;
      tables.tableDataQuestMMO.AddData(row);
    }
    TableDataQuestScroll scroll;
    scroll.reference_id = scroll.questID = 900;
    scroll.repeatType = static_cast<int>(QuestRepeatType::SCROLL_SINGLE);
    scroll.questType = static_cast<int>(QuestTitleType::BATTLE);
    scroll.count_condition = 20;
    tables.tableDataQuestScroll.AddData(scroll);
    TableDataQuestOverType over;
    over.reference_id = 1;
    // The rates are in ten-thousandths of the quest's count or gold. For a count of 10 the steps
    // end at 15, 20 and 30 (plus 50, 100 and 200 percent), and 1000 gold grows to 1100, 1250 and
    // 1500.
    std::tie(over.step1_rates, over.step2_rates, over.step3_rates) = std::tuple(5000, 10000, 20000);
    std::tie(over.step1_gold_rates, over.step2_gold_rates, over.step3_gold_rates) =
        std::tuple(1000, 2500, 5000);
    tables.tableDataQuestOverType.AddData(over);
    return NewObject("Guide").Add<QuestGuideManager>();
  }

  // Each call stands for a complete list. What it leaves out is no longer running, and a scroll's
  // quest that it doesn't name disappears from the tracker.
  static void SetQuests(QuestGuideManager& guide, std::vector<CSPACKET_QUESTVALUE> running,
                        std::vector<CSPACKET_QUESTDONEINFO> done = {},
                        std::vector<CSPACKET_QUESTSCROLLINFO> scrolls = {}) {
    Receive_Quest_Info list(WorldMap_SM_Protocol::SM_QUEST_INFO);
    list.lst_info = std::move(running);
    list.lst_Doneinfo = std::move(done);
    list.lst_scrollInfo = std::move(scrolls);
    guide.ReveivedQuest_Set(list);
  }
  // The order matters: the ids come in the sequence in which the tracker lists them.
  static Ids Shown(const QuestGuideManager& guide) {
    Ids ids;
    for (const auto& quest : guide._resultQInfo) ids.push_back(quest->QuestID);
    return ids;
  }
  // Only for ids that belong to a chain. FindQuest_ID returns null for others, as for 99 in the
  // first test, and the result is dereferenced here without a check.
  static const QuestInfo& Quest(const QuestGuideManager& guide, std::int32_t id) {
    return *guide.FindQuest_ID(id)->_qinfo;
  }
};

TEST_F(QuestModel, ChainsFollowTheTableAndNoCircleCloses) {
  // The rows are out of order on purpose. Quest 12 names 11 as its next one, which would make an
  // endless circle, so the chain has to stop after 12. Quest 99 waits for 98, which has no row,
  // and so it neither starts a chain nor follows in one.
  const QuestGuideManager& guide =
      With({{.questID = 1, .category_GroupID = 3, .next_quest_id = 2},
            {.questID = 11, .category_GroupID = 1, .next_quest_id = 12},
            {.questID = 2, .questid_prequest = 1, .category_GroupID = 3, .next_quest_id = 3},
            {.questID = 12, .questid_prequest = 11, .category_GroupID = 1, .next_quest_id = 11},
            {.questID = 3, .questid_prequest = 2, .category_GroupID = 3},
            {.questID = 99, .questid_prequest = 98, .category_GroupID = 9}});
  std::vector<Ids> chains;
  for (const auto& [first, chain] : guide.listQuestInfo) {
    EXPECT_EQ(first, chain->front()->_qinfo->QuestID);
    chains.emplace_back();
    for (const auto& node : *chain) chains.back().push_back(node->_qinfo->QuestID);
  }
  EXPECT_EQ(chains, (std::vector<Ids>{{1, 2, 3}, {11, 12}}));
  EXPECT_TRUE(Logged("belong to no chain")) << "99 is in no chain";
  EXPECT_FALSE(guide.FindQuest_ID(99));
  EXPECT_EQ(guide.mapCategory.begin()->first, 1);
  EXPECT_EQ(guide.Find_QuestGategory(3, 0).size(), 3u);
  EXPECT_TRUE(guide.Find_QuestGategory(3, 7).empty());
  EXPECT_TRUE(guide.FindScroll_ID(900));
}

TEST_F(QuestModel, TheTrackerShowsTheNextOfEachChainByItsKindAndLevel) {
  constexpr int event = 1, main = 2, sub = 3;
  QuestGuideManager& guide =
      With({{.questID = 1, .repeatType = sub, .quest_level = 10},
            {.questID = 2, .repeatType = main, .next_quest_id = 3},
            {.questID = 3, .repeatType = main, .questid_prequest = 2, .next_quest_id = 4},
            {.questID = 4, .repeatType = main, .quest_level = 11, .questid_prequest = 3},
            {.questID = 5, .repeatType = sub},
            {.questID = 6, .repeatType = event}});
  guide.Init_MMO(10, false);
  // Quest 3 comes first as the main quest, then the event 6, the side quests 1 and 5 and the
  // scroll's 900, although the event has the lowest repeatType. Quest 1 needs level 10, which the
  // hero has just reached, so the limit is inclusive.
  SetQuests(guide, {{.ID = 3}}, {}, {{.questID = 900}});
  EXPECT_EQ(Shown(guide), (Ids{3, 6, 1, 5, 900}));
  EXPECT_TRUE(Quest(guide, 2).Reward) << "who has come to a quest has done those before it";
  EXPECT_TRUE(Quest(guide, 3).Proceeding);

  // No table has a quest 77, and the guide has to pass over it. With 3 done, quest 4 would be
  // next, but it needs level 11.
  SetQuests(guide, {}, {{3}, {77}});
  EXPECT_EQ(Shown(guide), (Ids{6, 1, 5})) << "the next one is for a higher level";
  guide.Refresh_LocalPlayerLevel(11);
  EXPECT_EQ(Shown(guide), (Ids{4, 6, 1, 5}));

  guide.Reset();
  EXPECT_FALSE(Quest(guide, 3).Reward);
  EXPECT_TRUE(guide.IsCompleteQuest(3)) << "until the next list";
}

TEST_F(QuestModel, ALevelFromAStageLeavesItToTheFirstListToShowQuests) {
  QuestGuideManager& guide =
      With({{.questID = 1, .questType = QuestTitleType::BATTLE, .count_condition = 8}});
  // Changes the level as a stage does, outside the guide: the value first, then the notice, then a
  // frame in which listeners can react to it.
  const auto rise = [](int level) {
    UserInfo::instance().GetCurrentCharacterStatus().Level = level;
    NotifyChanged(Change::Level);
    Frame();
  };
  rise(6);
  guide.Reset();
  guide.Init_MMO(6, false);
  rise(7);
  EXPECT_FALSE(guide.IsContainQuest(1)) << "its old count would be announced as a new one";
  SetQuests(guide, {{.ID = 1, .value = 5}});
  EXPECT_TRUE(guide.IsContainQuest(1));
}

TEST_F(QuestModel, HuntingOnRaisesTheRewardInThreeSteps) {
  QuestGuideManager& guide = With({{.questID = 1,
                                    .questType = QuestTitleType::BATTLE,
                                    .count_condition = 10,
                                    .gradeRewardGold = {4000, 2000, 1000, 500},
                                    .OverRefID = 1}});
  // The bonus is what the current step adds, the total what has been earned so far. At 16 the
  // first step is complete: 1000 + 10 percent = 1100, and the second one will add 25 - 10 = 15
  // percent, thus 150. At 20 that step isn't exceeded yet, so the total stays 1100. Grade 2
  // selects the 1000 among the gold rewards.
  const struct {
    std::uint32_t count;
    eQuestCompleteSTEP step;
    bool isFull;
    int bonus, total;
  } cases[] = {
      {8, eQuestCompleteSTEP::NONE, false, 0, 1000},      {10, eQuestCompleteSTEP::NONE, false, 0, 1000},
      {11, eQuestCompleteSTEP::SETP_1, false, 99, 1000}, // just below 100 in single precision
      {15, eQuestCompleteSTEP::SETP_1, false, 99, 1000},  {16, eQuestCompleteSTEP::SETP_2, false, 150, 1100},
      {20, eQuestCompleteSTEP::SETP_2, false, 150, 1100}, {29, eQuestCompleteSTEP::SETP_3, false, 250, 1250},
      {30, eQuestCompleteSTEP::SETP_3, true, 250, 1500}};
  for (const auto& [count, step, isFull, bonus, total] : cases) {
    SetQuests(guide, {{.ID = 1, .value = count, .grade = 2}});
    const QuestInfo& quest = Quest(guide, 1);
    EXPECT_EQ(quest.Complete, count >= 10);
    EXPECT_EQ(quest.eCompleteStep, step) << count;
    EXPECT_EQ(quest.bFullCount, isFull) << count;
    EXPECT_EQ(guide.GetOverType_Gold(quest, false), bonus) << count;
    EXPECT_EQ(guide.GetOverType_Gold(quest, true), total) << count;
  }
  guide.Reset();
  SetQuests(guide, {{.ID = 1, .value = 30, .grade = 2}});
  EXPECT_EQ(Quest(guide, 1).CurCount, 30) << "also when a scene is told first";
  EXPECT_TRUE(Quest(guide, 1).bFullCount);
}

TEST_F(QuestModel, AHuntWhoseRewardCannotGrowIsFullOnceItIsDone) {
  QuestGuideManager& guide =
      With({{.questID = 1, .questType = QuestTitleType::BATTLE, .count_condition = 2}});
  // Without an OverRefID there are no further steps, so the quest is full at its count_condition:
  // not at 1, but at 2.
  for (const std::uint32_t count : {1, 2}) {
    SetQuests(guide, {{.ID = 1, .value = count}});
    EXPECT_EQ(Quest(guide, 1).bFullCount, count == 2);
  }
}

TEST_F(QuestModel, GradesAreTakenWithinTheirBoundsAndTheLastCrystalIsSpent) {
  QuestGuideManager& guide = With({{.questID = 1, .gachaCostCashFee = {5, 5, 5, 5, 5}}});
  UserInfo::instance().SetGoods(WealthType::Crystal, 5);
  UserInfo::instance().SetGoods(WealthType::Gold, 70);
  Receive_Quest_Grade_Change change(WorldMap_SM_Protocol::SM_QUEST_GRADE_CHANGE);
  // Seven changes exceed the five fees and are held at SETP_5. The fee of 5 takes exactly the 5
  // crystals that are left, and the gold stays untouched. Grade 0 is read as GRADE_S, and so is
  // the 9 in the list below.
  change.questInfo = {.ID = 1, .grade = 0, .changeCount = 7};
  guide.Received_GradeChange(change);
  EXPECT_EQ(Quest(guide, 1).eRank, eQuestRank::GRADE_S);
  EXPECT_EQ(Quest(guide, 1).eRenewalStep, eQuestRenewalSTEP::SETP_5);
  EXPECT_EQ(UserInfo::instance().GetCrystal(), 0);
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Gold), 70);
  SetQuests(guide, {{.ID = 1, .grade = 9, .changeCount = 2}});
  EXPECT_EQ(Quest(guide, 1).eRank, eQuestRank::GRADE_S);
}

} // namespace
