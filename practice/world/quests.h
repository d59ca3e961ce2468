#pragma once
#include "practice/world_service.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"

// What quests ask of heroes. Whoever sees a hero do such a thing has it counted.
namespace practice {

// Of the table's kind, with the monster, person or place that it was done to:
//   CountDeed(world, player, QuestTitleType::WAYPOINT_REGIST, point);
void CountDeed(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target, int times = 1);
// Hears of all of them, whether a quest asks for them or not.
struct DeedListener {
  explicit DeedListener(void (*hear)(WorldService& world, Player& player, QuestTitleType kind,
                                     std::int32_t target, int times),
                        std::source_location where = std::source_location::current());
};
// For a quest that has no kind, and is known by its number. What is done before it comes counts, too.
void CountFor(WorldService& world, Player& player, std::int32_t quest);

// The quests of lessons in what a player may have found by himself.
enum class Lesson : std::int32_t {
  PlaceSkill = 11013,
  PlacePoint = 11014,
  BuyPotion = 11016,
  Story = 11018,
  DrawCard = 11019,
  GrowSkill = 11021,
  MakeItem = 11022,
  MonsterBook = 11024,
  Titles = 11025,
  Guild = 11026,
  Market = 11027
};
// If it comes later, it is done when it comes.
void NeedsNoLesson(Hero& hero, Lesson lesson);

bool HasDone(Hero& hero, std::int32_t quest);
// For tests: as if he had done all quests of the chain up to this one, or all that there are.
void FinishQuests(Hero& hero, std::int32_t quest);
void FinishAllQuests(Hero& hero);

} // namespace practice
