/*
 * Runs MeaningOf over a table of situations and compares its answers with the expected meanings. A
 * row sets only the fields that matter to it; the others keep the defaults of QuestTap, so the
 * empty tap stands for a free hero.
 */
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

// Neighbouring rows tend to differ in one flag and so show what it decides. A hero on AUTO who
// follows this quest gets Stop; with isDone he gets Begin, and with mayHuntOn as well AskToReturn.
const Case cases[] = {
    {"a free hero sets out", {}, Begin},
    {"one who walks for the quest stops", {.hero = Walks, .followed = This}, Stop},
    {"one who got stuck on his way sets out again", {.followed = This}, Begin},
    {"one who walks for another quest turns to this one", {.hero = Walks, .followed = Other}, Begin},
    {"so does one who hunts for another quest", {.hero = HuntsOnAuto, .followed = Other}, Begin},
    {"one who hunts for the quest stops", {.hero = HuntsOnAuto, .followed = This}, Stop},
    {"unless the hunt is done: then he goes to the NPC",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true},
     Begin},
    {"or is asked, if more kills pay more",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true, .mayHuntOn = true},
     AskToReturn},
    {"a free hero is asked, too", {.isDone = true, .mayHuntOn = true}, AskToHunt},
    {"but not beside the NPC", {.isDone = true, .mayHuntOn = true, .isAtReward = true}, Begin},
    {"nor while the player has him on AUTO", {.hero = HuntsOnAuto, .isDone = true, .mayHuntOn = true}, Begin},
    {"a dead hero forgets his way", {.hero = IsDead, .followed = Other}, Stop},
    {"nobody moves during a warp", {.hero = IsWarped}, Nothing},

    {"a level is reached by hunting on",
     {.hero = HuntsOnAuto, .followed = This, .asksForLevel = true},
     ShowQuest},
    {"what needs no NPC is handed in during the hunt",
     {.hero = HuntsOnAuto, .followed = This, .isDone = true, .isHandedInHere = true},
     ShowReward},
};

TEST(TapMeaning, FollowsFromTheHeroAndTheQuest) {
  // EXPECT lets the loop go on after a mismatch, and the name tells which row failed.
  for (const Case& given : cases) EXPECT_EQ(MeaningOf(given.tap), given.meaning) << given.name;
}

} // namespace
