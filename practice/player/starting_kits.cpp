#include "practice/player/starting_kits.h"

#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

const TwoKeyTable<TableDataJobStep> jobSteps("Kestrix/Job_Step");
const Table<TableDataQuestMMO> quests("Kestrix/MMO_Quest");

constexpr std::uint32_t healingPotion = 54001001;
constexpr std::uint32_t newcomerTitle = 1;
constexpr int wonTitles = 5; // number of titles that a grown hero has; the others are harder to win
constexpr std::uint32_t brownHorse = 1001;
constexpr std::uint8_t lastJobStep = 3;
constexpr int levelsPerGrade = 10;
constexpr std::array firstParts{ItemKind::HEAD, ItemKind::ARMOR, ItemKind::WEAPON};
// Grades of the two sets that a grown hero wears. Better pieces are in his bag.
constexpr int firstSetGrade = 4;
constexpr int secondSetGrade = 3;
constexpr int readyGrade = 5; // these pieces have their maximum level, so that they can be combined
constexpr std::uint8_t readyEnchantLevel = 10; // gives a hero in these pieces a good chance in Hell
// The weapon of this grade has every option and gem, for trying the windows about them.
constexpr int adornedGrade = 6;

std::vector<const TableDataBaseItem*> EquipmentFor(const Hero& hero) {
  auto rows = equipmentTable->GetDatas();
  // Rows outside the range of equipment only describe the looks of models.
  std::erase_if(rows, [&](const auto* row) {
    return (row->job != 0 && row->job != hero.heroClass) ||
           ProductTypeById(row->reference_id) != ProductType::Equip;
  });
  return rows;
}

// Returns true for equipment that helps in fights, so not for costumes and pieces for practice or sale.
bool IsGear(const TableDataBaseItem& row) {
  return !IsCostume(ItemKind{row.item_type}) && ItemVariety{row.item_variety} == ItemVariety::NORMAL;
}

using Gear = std::map<std::int32_t, const TableDataBaseItem*>; // by kind

void TakeBetter(Gear& gear, const TableDataBaseItem* row) {
  const auto*& best = gear[row->item_type];
  if (!best || best->grade < row->grade) best = row;
}

Gear PaidByQuests(const Hero& hero) {
  Gear gear;
  for (const auto* quest : quests->GetDatas()) {
    for (const QuestReward& reward : quest->Rewards()) {
      const auto* piece = equipmentTable->GetData(hero.VariantOf(reward.id));
      if (piece && IsGear(*piece) && quest->quest_level < hero.Level()) TakeBetter(gear, piece);
    }
  }
  return gear;
}

// Returns the best piece of each kind that an ordinary hero has found at his level, or got from quests. He
// finds the kinds one after another.
Gear OrdinaryGear(const Hero& hero) {
  Gear gear;
  for (const auto* row : EquipmentFor(hero)) {
    if (IsGear(*row) && row->grade == (hero.Level() + 6 - row->item_type) / levelsPerGrade)
      TakeBetter(gear, row);
  }
  for (const auto& [kind, row] : PaidByQuests(hero)) TakeBetter(gear, row);
  return gear;
}

Hero HeroOfLevel(std::int32_t heroClass, int level) {
  Hero hero(heroClass);
  hero.totalExp = ExpOfLevel(level);
  hero.skills = FirstSkills(hero);
  hero.bag.size = hero.Class().inven_init;
  hero.bag.AddToStack(healingPotion, 20);
  hero.bag.quickSlots[0] = healingPotion;
  return hero;
}

// Gives the hero the job step and the skills of his level.
void Train(Hero& hero) {
  const auto opens = [&hero](int step) { return jobSteps.Row(hero.heroClass, step).unlockLevel; };
  while (hero.jobStep < lastJobStep && opens(hero.jobStep + 1) <= hero.Level()) ++hero.jobStep;
  hero.skills = FirstSkills(hero);
}

void Refine(CSPACKET_EQUIPITEMINFO& piece) {
  piece.level = 10;
  piece.enchant_level = 5;
  piece.quality_grade = 2;
  piece.list_jewel[0] = 42001002;
  piece.list_random_option[0] = {206, 150};
}

void Adorn(CSPACKET_EQUIPITEMINFO& piece) {
  constexpr CSPACKET_RANDOMOPTION options[]{{101, 20}, {102, 20},   {201, 20}, {206, 20},
                                            {207, 20}, {2005, 187}, {3022, 20}};
  std::ranges::copy(options, piece.list_random_option.begin());
  piece.list_jewel = {42001001, 42001002, 42001003, 42001004};
  piece.quality_grade = static_cast<std::uint8_t>(piece.list_jewel.size());
}

// Adds the item to the bag, unless it is a costume above grade 1: the shop sells those.
void AddGrownPiece(Bag& bag, const TableDataBaseItem& row) {
  if (IsCostume(ItemKind{row.item_type}) && row.grade > 1) return;
  CSPACKET_EQUIPITEMINFO& piece = bag.AddPiece(row.reference_id);
  if (!IsGear(row)) return;
  if (row.grade == secondSetGrade) bag.Wear(piece, 2);
  if (row.grade == firstSetGrade || row.grade == readyGrade) Refine(piece);
  if (row.grade == readyGrade) {
    piece.level = static_cast<std::uint8_t>(row.maxlv);
    piece.enchant_level = readyEnchantLevel;
  }
  if (row.grade == adornedGrade && ItemKind{row.item_type} == ItemKind::WEAPON) Adorn(piece);
  if (row.grade == firstSetGrade) bag.Wear(piece, 1);
}

} // namespace

Hero NewHero(std::int32_t heroClass) {
  Hero hero = HeroOfLevel(heroClass, 1);
  for (const auto* row : EquipmentFor(hero)) {
    const bool isFirst = row->grade == 1 && row->job == heroClass;
    if (isFirst && std::ranges::count(firstParts, ItemKind{row->item_type}) > 0)
      hero.bag.Wear(hero.bag.AddPiece(row->reference_id), 1);
  }
  hero.titles = {newcomerTitle};
  return hero;
}

Hero OrdinaryHero(std::int32_t heroClass, int level) {
  Hero hero = NewHero(heroClass);
  hero.totalExp = ExpOfLevel(level);
  EquipForLevel(hero);
  return hero;
}

void EquipForLevel(Hero& hero) {
  Train(hero);
  hero.placedPoints.fill(static_cast<std::uint16_t>(EarnedStatPoints(hero) / hero.placedPoints.size()));
  // Players don't spend much on their first equipment.
  const int refined = std::max(hero.Level() - 10, 0) * 5 / 4;
  for (const auto& [kind, row] : OrdinaryGear(hero)) {
    CSPACKET_EQUIPITEMINFO& piece = hero.bag.AddPiece(row->reference_id);
    piece.level = static_cast<std::uint8_t>(std::min(1 + refined / 5, row->maxlv));
    piece.enchant_level = static_cast<std::uint8_t>(std::max(refined - kind, 0) / levelsPerGrade);
    hero.bag.Wear(piece, 1);
  }
}

Hero NeglectedHero(std::int32_t heroClass, int level) {
  Hero hero = NewHero(heroClass);
  hero.totalExp = ExpOfLevel(level);
  Train(hero);
  for (const auto& [kind, row] : PaidByQuests(hero)) hero.bag.Wear(hero.bag.AddPiece(row->reference_id), 1);
  return hero;
}

Hero GrownHero(std::int32_t heroClass) {
  Hero hero = HeroOfLevel(heroClass, Hero::grownLevel);
  hero.jobStep = lastJobStep;
  FillButtons(hero, hero.skills);
  hero.mount = brownHorse;
  hero.purse.Fill();
  hero.bag.size = hero.Class().inven_limit;
  for (const auto* row : EquipmentFor(hero)) AddGrownPiece(hero.bag, *row);
  for (const auto id : materialTable->GetIDList()) hero.bag.AddToStack(id, 99);
  for (const auto id : upgradeItemTable->GetIDList()) hero.bag.AddToStack(id, 30);
  for (const auto id : skillBookTable->GetIDList()) hero.bag.AddBook(id);
  const auto onFirstButton =
      std::ranges::find(hero.skills.known, hero.skills.Chosen()[0], &CSPACKET_SKILLINFO::skillID);
  onFirstButton->skillBookIdx = hero.bag.books.begin()->first;
  hero.boxes = {102, 101, 102};
  const auto& titles = titleTable->GetIDList();
  hero.titles.assign(titles.begin(), titles.begin() + wonTitles);
  return hero;
}

void SpendPoints(Hero& hero) {
  constexpr std::uint32_t keptStatPoints = 12, keptSkillPoints = 4;
  hero.placedPoints.fill(
      static_cast<std::uint16_t>((EarnedStatPoints(hero) - keptStatPoints) / hero.placedPoints.size()));
  // Skills on buttons come first, and the lowest one of them.
  const auto order = [&hero](const CSPACKET_SKILLINFO* skill) {
    return std::pair(std::ranges::count(hero.skills.Chosen(), skill->skillID) == 0, skill->skillLevel);
  };
  for (;;) {
    std::vector<CSPACKET_SKILLINFO*> able;
    for (CSPACKET_SKILLINFO& skill : hero.skills.known) {
      const auto* next = hero.skills.NextLevel(skill);
      if (next && HasOpened(hero, skill) && !hero.skills.IsHeldBack(skill) &&
          std::cmp_greater_equal(hero.FreeSkillPoints(), next->upgrade_skillPoint_value + keptSkillPoints))
        able.push_back(&skill);
    }
    if (able.empty()) return;
    hero.skills.Raise(*std::ranges::min(able, {}, order));
  }
}

void FollowTables(Hero& hero) {
  auto& known = hero.skills.known;
  const auto isGone = [](std::uint32_t id) { return id != 0 && !skillTable->GetData(id); };
  std::erase_if(known, [&isGone](const CSPACKET_SKILLINFO& skill) { return isGone(skill.skillID); });
  for (auto& buttons : hero.skills.sets) std::ranges::replace_if(buttons, isGone, 0u);
  for (const CSPACKET_SKILLINFO& first : FirstSkills(hero).known) {
    // The id of a group is that of its first skill.
    const auto hasGrown = [&first](const CSPACKET_SKILLINFO& skill) {
      return std::cmp_equal(skillTable.Row(skill.skillID).skill_group, first.skillID);
    };
    if (std::ranges::none_of(known, hasGrown)) known.push_back(first);
  }
  for (CSPACKET_SKILLINFO& skill : known) {
    while (skill.skillLevel > 1 && !skillLevelTable->GetData(skill.skillID, skill.skillLevel))
      --skill.skillLevel;
    if (!hero.bag.books.contains(skill.skillBookIdx)) skill.skillBookIdx = 0;
  }
  std::erase_if(hero.titles, [](std::uint32_t title) { return !titleTable->GetData(title); });
  if (!titleTable->GetData(hero.wornTitle)) hero.wornTitle = 0;
}

} // namespace practice
