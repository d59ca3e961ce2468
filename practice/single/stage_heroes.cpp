/*
 * Turns a hero into the records that answers about stages carry: a short summary, a full record
 * with his looks, his list of stats and the books of his skills. The full record builds on the
 * summary, so both show the same level and battle power. The battle power and the list of stats
 * come from the same stats on foot.
 */
#include "practice/player/hero_stats.h"
#include "practice/single/single_play.h"
#include "practice/world/hero/hero_load.h"

namespace practice {
namespace {

// Heroes fight on foot in stages, even if they have come there from the saddle.
HeroStats StatsOnFoot(const Hero& hero) {
  return HeroStats(hero, false);
}

} // namespace

CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO SummaryOf(const Hero& hero) {
  return {.nCharacter = static_cast<std::uint32_t>(hero.heroClass),
          .nCharacterLevel = static_cast<std::uint16_t>(hero.Level()),
          .nBattlePower = static_cast<std::int32_t>(StatsOnFoot(hero).BattlePower()),
          .jobStep = hero.jobStep,
          .nUseSkillD = hero.skills.Chosen()};
}

CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO RecordOf(const Hero& hero) {
  const auto summary = SummaryOf(hero);
  const CSPACKET_LOBBY_HEROINFO look = TownLook(hero);
  return {.nCharacter = summary.nCharacter,
          .nTotalExp = hero.totalExp,
          .nCharacterLevel = summary.nCharacterLevel,
          .nBattlePower = summary.nBattlePower,
          .jobStep = summary.jobStep,
          .nEquip = look.equip,
          .nWeaponEnchanLevel = static_cast<std::uint8_t>(look.EnchantEffectLevel),
          .nArmorWeaponEnchanLevel = static_cast<std::uint8_t>(look.ArmorEnchantEffectLevel),
          .nUseSkillD = summary.nUseSkillD,
          .costume = look.costume,
          .nCostumeShow = look.nCostumeShow};
}

std::vector<CSPACKET_STATUS_INFO> StatsOf(const Hero& hero) {
  // Stages show each recovery as a heal. So it comes less often there than in fields, and is larger.
  constexpr float period = 5; // seconds
  // The factor is the number of regeneration steps that fit into one heal. If a step took 2.5
  // seconds, it would be 5 / 2.5 = 2.
  constexpr auto periods = static_cast<float>(period / HeroStats::regenerationSeconds);
  auto stats = HeroStats::Listed(StatsOnFoot(hero).totals);
  for (auto& [id, value] : stats) {
    const StatusOptionType stat{id};
    // Both the fixed and the relative recovery grow by the factor, so the health gained per second
    // stays the same.
    if (stat == StatusOptionType::HP_REGEN_VALUE || stat == StatusOptionType::HP_REGEN_RATE) value *= periods;
  }
  // The client gets the period in milliseconds, here 5000.
  stats.push_back({static_cast<std::uint16_t>(StatusOptionType::HP_REGEN_TIME), period * 1000});
  return stats;
}

std::vector<CSPACKET_SKILLBOOKITEMINFO> BooksOf(const Hero& hero) {
  std::vector<CSPACKET_SKILLBOOKITEMINFO> books;
  for (const CSPACKET_SKILLINFO& skill : hero.skills.known) {
    const auto book = hero.bag.books.find(skill.skillBookIdx);
    // A skill whose book isn't in the bag is left out, so the list can be shorter than that of the
    // skills and must not be matched to it by index.
    if (book != hero.bag.books.end()) books.push_back(book->second);
  }
  return books;
}

} // namespace practice
