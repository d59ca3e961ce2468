/*
 * Claims one reward of each of four kinds and checks that it is paid once, and that a claim which
 * is refused, late or unanswered leaves the way free for the next. One loop drives all kinds
 * through the table of rewards, which pairs a message name with a function that claims and one
 * that tells whether the reward is taken. All kinds share one state, IsClaiming, so each step
 * waits for it to clear before the next claim.
 */
#include "features/missions/claims.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "features/events/event_data.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/world_map_packet_manager.h"
#include "player/account/mission_progress.h"
#include "practice/world/debug_commands.h"
#include "protocol/content/quests.h"
#include "ui/popups/social_popups.h"

using enum WorldMap_CM_Protocol;

namespace {

constexpr std::int32_t hunt = 13001, ofMonth = 13006, slimes = 14001;
constexpr std::uint32_t ownHunt = 90006;

// Claims of every kind, against a server that sends the rewards by mail.
class Claims : public TownGame {
 public:
  // Opens the mailbox just to read its counter and closes it again, so that a later call sees a
  // new count. The text is only compared with another one.
  static std::string Posts() {
    CommonMethod::CreateEventOpenMail();
    Frame(5);
    const std::string count = TextAt("PanelMailBox/Frame/MessageCountValue");
    PostCommonEvent(CommonEvent::CloseMail);
    Frame(2);
    return count;
  }
};

struct Reward {
  std::string name; // name of request and answer, without CM_ and SM_
  bool (*claim)();
  bool (*isTaken)();
};

bool ClaimHunt() {
  Request_DailyQuest_Complete request(CM_DAILY_QUEST_REWARD);
  request.m_nAchievementID = hunt;
  return Claim(request);
}

// The request names only the tab; the result is then found under the mission id 13006.
bool ClaimMonth() {
  Request_Daily_Quest_All_Complete request(CM_DAILY_QUEST_ALL_COMPLETE);
  request.m_nDailyQuestType = static_cast<std::uint8_t>(QUEST_TAB::MONTHLY);
  return Claim(request);
}

bool ClaimSlimes() {
  Request_Achievement_Complete request(CM_ACHIEVEMENT_REWARD);
  request.m_nAchievementID = slimes;
  return Claim(request);
}

// ClaimEvent's outcome is read from the shared state, so this also fits the table's bool function.
bool ClaimGoal() {
  ClaimEvent(ownHunt, 0, 1);
  return IsClaiming();
}

const Reward rewards[] = {
    {"DAILY_QUEST_REWARD", ClaimHunt, [] { return MissionProgress::instance().IsReward(hunt); }},
    {"DAILY_QUEST_ALL_COMPLETE", ClaimMonth, [] { return MissionProgress::instance().IsReward(ofMonth); }},
    {"ACHIEVEMENT_REWARD", ClaimSlimes, [] { return MissionProgress::instance().IsReward(slimes); }},
    {"EVENT_COMPLETE", ClaimGoal,
     [] {
       const EventData& data = EventData::instance();
       return data.MissionsOf(*data.Find(ownHunt))[0].isReward;
     }},
};

} // namespace

TEST_F(Claims, EveryKindIsPaidOnceAndLeavesTheNextOneFree) {
  using enum practice::Fault::Kind;
  for (const std::string_view command : {"missions-done", "slimes-hunted", "events-done"})
    practice::RunDebugCommand(server.world, command);
  Frame(3);
  for (const auto& [name, claim, isTaken] : rewards) {
    SCOPED_TRACE(name);
    // The refusal must end the claim without marking the reward, or the second attempt below
    // couldn't succeed.
    server.world.Misbehave({denied, "CM_" + name});
    EXPECT_TRUE(claim());
    EXPECT_TRUE(InTime([] { return !IsClaiming(); }));
    EXPECT_FALSE(isTaken());
    // The delayed answer keeps the claim open long enough for the hunt's claim to be turned away,
    // even when the hunt itself is being claimed.
    server.world.Misbehave({late, "SM_" + name, 1});
    EXPECT_TRUE(claim());
    EXPECT_FALSE(ClaimHunt()); // only one claim at a time is allowed
    EXPECT_TRUE(InTime(isTaken));
    EXPECT_FALSE(IsClaiming());
  }
  const std::string posts = Posts();
  for (const Reward& reward : rewards) {
    // Whether the repeated claim is sent at all doesn't matter here; the unchanged number of mails
    // shows that nothing was paid twice.
    reward.claim();
    EXPECT_TRUE(InTime([] { return !IsClaiming(); }));
  }
  EXPECT_EQ(Posts(), posts);

  server.world.Misbehave({missing, "SM_DAILY_QUEST_ALL_COMPLETE"});
  Request_Daily_Quest_All_Complete week(CM_DAILY_QUEST_ALL_COMPLETE);
  week.m_nDailyQuestType = static_cast<std::uint8_t>(QUEST_TAB::WEEKLY);
  EXPECT_TRUE(Claim(week));
  // One second more than the longest time without an answer, after which the claim must have been
  // given up.
  Wait(WorldMap_PacketManager::maxKeepAliveTime + 1);
  EXPECT_FALSE(IsClaiming()); // that answer is lost, but the next claim works
  EXPECT_TRUE(
      InTime([] { return MissionProgress::instance().MissionsOf(QUEST_TAB::WEEKLY).front().Reward; }));
}
