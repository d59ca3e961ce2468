#include "features/quest/tap_meaning.h"

#include <gtest/gtest.h>

namespace {

using enum QuestTap::Hero;
using enum QuestTap::Followed;
using enum TapMeaning;

struct Case {
  const char* name;
  QuestTap tap;
  TapMeaning meaning;
};

const Case cases[] = {
    {"a free hero sets out", {}, Go},
    {"one who walks for the quest stops", {.hero = Walks, .followed = This}, Stop},
    {"one who got stuck on his way sets out again", {.followed = This}, Go},
    {"one who walks for another quest turns to this one", {.hero = Walks, .followed = Other}, Go},
    {"so does one who hunts for another quest", {.hero = HuntsOnAuto, .followed = Other}, Go},
    {"one who hunts for the quest stops", {.hero = HuntsOnAuto, .followed = This}, Stop},
    {"unless the hunt is done: then he goes to the NPC",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true},
     Go},
    {"or is asked, if more kills pay more",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true, .mayHuntOn = true},
     AskToReturn},
    {"a free hero is asked, too", {.isDone = true, .mayHuntOn = true}, AskToHunt},
    {"but not beside the NPC", {.isDone = true, .mayHuntOn = true, .isAtReward = true}, Go},
    {"nor while the player has him on AUTO", {.hero = HuntsOnAuto, .isDone = true, .mayHuntOn = true}, Go},
    {"a dead hero forgets his way", {.hero = IsDead, .followed = Other}, Stop},
    {"nobody moves during a warp", {.hero = IsWarped}, Nothing},

    {"a stage is offered on the spot", {.isPlayedWithoutWalk = true}, Play},
    {"also on AUTO", {.hero = HuntsOnAuto, .isPlayedWithoutWalk = true}, Play},
    {"its lesson comes first", {.isTaught = true, .isPlayedWithoutWalk = true}, Teach},
    {"a level is reached by hunting on",
     {.hero = HuntsOnAuto, .followed = This, .asksForLevel = true},
     ShowQuest},
    {"what needs no NPC is handed in during the hunt",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true, .isHandedInHere = true},
     ShowReward},

    {"the player's answer sends him to the NPC",
     {.way = QuestWay::ToNpc, .hero = HuntsOnAuto, .followed = This, .isDone = true, .mayHuntOn = true},
     Go},
    {"or back to the hunt", {.way = QuestWay::ToHunt, .isDone = true, .mayHuntOn = true}, Go},
    {"by himself he returns once no kill pays more",
     {.way = QuestWay::BackByItself, .hero = HuntsOnAuto, .followed = This, .isDone = true, .returns = true},
     Go},
    {"but hunts on until then",
     {.way = QuestWay::BackByItself, .hero = HuntsOnAuto, .followed = This, .isDone = true},
     Nothing},
    {"and never leaves another quest for that",
     {.way = QuestWay::BackByItself, .hero = Walks, .followed = Other, .isDone = true, .returns = true},
     Nothing},
};

TEST(TapMeaning, FollowsFromTheHeroAndTheQuest) {
  for (const Case& given : cases) EXPECT_EQ(MeaningOf(given.tap), given.meaning) << given.name;
}

} // namespace
