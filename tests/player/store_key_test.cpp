/*
 * Checks under which key a setting is stored for an account or for one of its heroes. StoreKey
 * builds the key from the user, nickname and hero class that Play puts into the shared game state,
 * so Play must run before a key is made. The tests also cover values under older keys, forgetting
 * an account's values, and SeenNotice, which keeps its state in the same store.
 */
#include "player/store_key.h"

#include "engine/host/store.h"
#include "kit/headless_game.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "player/seen_numbers.h"

namespace {

class StoreKeys : public HeadlessGame {
 public:
  // The network manager outlives the test, so its user id must not be left to the next one.
  ~StoreKeys() override { NetworkManager::instance().userId.clear(); }

  static void Play(std::string_view userId, std::string_view nickname, int heroClass) {
    NetworkManager::instance().userId = userId;
    UserInfo::instance().Account().NickName = nickname;
    UserInfo::instance().Account().LeaderCharater = heroClass;
  }
  static int Stored(std::string_view what, KeyOwner owner) {
    // The default is -1 because 0 is a real stored value here.
    return Store().GetInt(StoreKey(what, owner), -1);
  }
};

constexpr int swordsman = 10101001, archer = 10102001;

} // namespace

TEST_F(StoreKeys, KeepAccountsAndHeroesApart) {
  Play("1", "Aru", swordsman);
  for (const auto owner : {KeyOwner::Account, KeyOwner::Hero}) Store().SetInt(StoreKey("SKILL1", owner), 7);
  Play("1", "Aru", archer);
  EXPECT_EQ(Stored("SKILL1", KeyOwner::Account), 7);
  EXPECT_EQ(Stored("SKILL1", KeyOwner::Hero), -1);
  Play("2", "Aru", swordsman); // the same name in another world
  EXPECT_EQ(Stored("SKILL1", KeyOwner::Account), -1);
  EXPECT_EQ(Stored("SKILL1", KeyOwner::Hero), -1);
}

TEST_F(StoreKeys, LoseTheirValuesWithTheHeroesOfTheAccount) {
  // User "1" comes last, so his values are forgotten. His id is also the beginning of "12", whose
  // values must survive.
  for (const char* user : {"12", "1"}) {
    Play(user, "Aru", swordsman);
    for (const auto owner : {KeyOwner::Account, KeyOwner::Hero}) Store().SetInt(StoreKey("SKILL1", owner), 7);
  }
  ForgetStoredValues();
  for (const auto owner : {KeyOwner::Account, KeyOwner::Hero}) EXPECT_EQ(Stored("SKILL1", owner), -1);
  Play("12", "Aru", swordsman);
  for (const auto owner : {KeyOwner::Account, KeyOwner::Hero}) EXPECT_EQ(Stored("SKILL1", owner), 7);
}

TEST_F(StoreKeys, GiveEachHeroWhatAnOlderVersionHasStoredForHim) {
  for (const auto* hero : {"Aru_10101001", "Aru_10102001"})
    Store().SetInt(fmt::format("notifAutoQuestProcess_{}", hero), 1);
  Store().SetInt("AUTO_QUEST_PROCESS", 0);
  Store().SetInt("SKILL2", 1);
  Store().SetInt("toldStage_Aru_10101001", 105);
  Store().SetInt("offeredFirstFight_Aru", 1);
  Store().SetText("chatEditCmd1", "Hail!");

  Play("1", "Aru", swordsman);
  EXPECT_EQ(Stored("toldStage", KeyOwner::Hero), 105);
  EXPECT_EQ(Stored("offeredFirstFight", KeyOwner::Account), 1);
  EXPECT_EQ(Store().GetText(StoreKey("chatEditCmd1", KeyOwner::Account)), "Hail!");
  Store().SetInt(StoreKey("SKILL2", KeyOwner::Hero), 0);
  // This goes to the old key after the old values were taken over, so the archer must still get
  // the 0 from before.
  Store().SetInt("AUTO_QUEST_PROCESS", 1); // the swordsman's new choice
  Play("1", "Aru", archer);
  EXPECT_EQ(Stored("AUTO_QUEST_PROCESS", KeyOwner::Hero), 0);
  EXPECT_EQ(Stored("SKILL2", KeyOwner::Hero), 1);
  // The old key named the swordsman, so the archer has no such value.
  EXPECT_EQ(Stored("toldStage", KeyOwner::Hero), -1);

  Play("2", "Aru", swordsman); // a new player of that name
  for (const auto* what : {"AUTO_QUEST_PROCESS", "SKILL2", "toldStage"})
    EXPECT_EQ(Stored(what, KeyOwner::Hero), -1) << what;
  EXPECT_FALSE(Store().Has(StoreKey("chatEditCmd1", KeyOwner::Account)));
}

TEST_F(StoreKeys, ANoticeStaysSeenOverARestartUntilTheNextOne) {
  const DateTime begin(std::chrono::hours(1000));
  const auto isSeen = [](DateTime now) {
    // A new object stands for a restart: it can know about See only from the store.
    SeenNotice restarted("siege");
    restarted.Follow(true, now, std::chrono::minutes(30));
    return restarted.IsSeen();
  };
  Play("1", "Aru", swordsman);
  SeenNotice notice("siege");
  notice.Follow(true, begin, std::chrono::minutes(30));
  EXPECT_FALSE(notice.IsSeen());
  notice.See();
  EXPECT_TRUE(isSeen(begin + std::chrono::minutes(20)));
  // Forty minutes is past the half hour of the first notice, so this one counts as new.
  EXPECT_FALSE(isSeen(begin + std::chrono::minutes(40)));
  Play("2", "Bori", swordsman);
  EXPECT_FALSE(isSeen(begin));
}
