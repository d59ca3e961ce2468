#pragma once
#include "practice/world_service.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"

struct TableDataWorldMonster;

// Deeds that quests ask for. Every feature that sees a hero do one of them has to count it.
namespace practice {

// Counts a deed of that kind. `target` is the monster, person or place that it is about:
//   CountDeed(world, player, QuestTitleType::WAYPOINT_REGIST, point);
void CountDeed(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target, int times = 1);
// A function that is called for every deed, even if no quest asks for it.
struct DeedListener {
  explicit DeedListener(void (*hear)(WorldService& world, Player& player, QuestTitleType kind,
                                     std::int32_t target, int times),
                        std::source_location where = std::source_location::current());
};
// Counts a deed for one quest, by its number. It also counts if the player gets that quest later.
void CountFor(WorldService& world, Player& player, std::int32_t quest);

// Returns the first monster with the same description. Quests and titles refer to that one for all levels,
// though the stronger ones have other names.
std::int32_t SpeciesOf(const TableDataWorldMonster& monster);

// Quests that teach something a player may have found out himself.
enum class Lesson : std::int32_t {
  PlaceSkill = 11013,
  PlacePoint = eQuestIdTutorial::PLACE_STAT_POINT,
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
// Completes the lesson's quest, at once or when the player gets it.
void NeedsNoLesson(Hero& hero, Lesson lesson);

bool HasDone(const Hero& hero, std::int32_t quest);
// Completes the quests that a hero who was created with a high level counts as having done. Call it once he
// is created.
void FinishPast(Hero& hero);
// For tests: completes the quest and all before it in its chain, or all quests.
void FinishQuests(Hero& hero, std::int32_t quest);
void FinishAllQuests(Hero& hero);

} // namespace practice
