// Texts about what each level of a skill or rune does.
#include <numeric>

#include "combat/skills/skill_info.h"
#include "engine/widgets/label.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_panel_skill_desc.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

namespace {

using Level = TableDataSkillLevelUp;
using Texts = std::vector<std::string>;

// Shares are counted in ten-thousandths, so 10,000 is 100% of the hero's damage or a certain
// chance.
constexpr std::int32_t whole = 10'000;

std::string Damage(double tenThousandths) {
  return CommonMethod::GetOptionText(damageStat, static_cast<float>(tenThousandths));
}

std::string Value(const Level& level, float value) {
  return CommonMethod::GetOptionText(level.status_id, value);
}

// Returns how often a hit causes the level's condition.
std::string Chance(const Level& level) {
  // A status_per of 2500 gives 2500 * 100 / 10,000 = "25%".
  return fmt::format("{}%", level.status_per * 100 / whole);
}

std::string Knock(const Level& level) {
  constexpr std::string_view keys[] = {"Knockdown", "Knockout", "Knockair", "Pull"};
  // Isknock counts from 1, so 1 picks "Knockdown" and 4 picks "Pull". Any other number, 0
  // included, gives an empty text and never reaches the array.
  const bool isKnown = level.Isknock >= 1 && level.Isknock <= std::ssize(keys);
  return isKnown ? Text(keys[level.Isknock - 1]) : "";
}

// Returns a value of the object that the skill places.
std::int32_t GimmickValue(const Level& level, std::string_view name) {
  const auto* row = TableManager::instance->tableDataWorldGimmick.GetData(level.summonObject);
  // trigger and triggerValue run in parallel: the position of the name in one is the index of its
  // value in the other.
  const auto found = row ? std::ranges::find(row->trigger, name) : nullptr;
  // A missing row or an unknown name gives 0. The row is tested first, because `found` means
  // nothing without it.
  return row && found != row->trigger.end() ? row->triggerValue[found - row->trigger.begin()] : 0;
}

int Hits(const Level& level) {
  const int sum = std::accumulate(level.hitCount.begin(), level.hitCount.end(), 0);
  // Callers divide by the result, so a level without hit counts is taken as one hit. Counts of 1
  // and 2 give 3.
  return sum == 0 ? 1 : sum;
}

// Returns the values for the level's text. `skill_level_desc` says which text it is.
Texts NowTexts(const Level& now) {
  const auto seconds = std::to_string(now.status_lifeTime);
  // The level's bonus is shared among the hits, while each hit also has its own base of 100%. A
  // bonus of 6000 over 3 hits gives 6000 / 3 + 10,000 = 12,000 for each hit and 6000 + 30,000 =
  // 36,000 for all.
  const std::string eachHit = Damage(now.adddmg_per / Hits(now) + whole),
                    all = Damage(now.adddmg_per + whole * Hits(now));
  // The same number also picks the text in GetActiveSkillLevelDescString, so the count and order
  // of the values in a case must fit the placeholders of that text. Numbers without a case give no
  // values, and then no text is shown.
  switch (now.skill_level_desc) {
    case 1:
      return {eachHit, StatName(now.status_id)};
    case 2:
      return {eachHit};
    case 3:
      return {StatName(now.status_id), Value(now, now.status_value), seconds};
    case 4:
      // The division drops the rest, so a lifetime of 5999 is shown as 5.
      return {all, std::to_string(GimmickValue(now, "lifetime") / 1000)};
    case 5:
      return {all, std::to_string(GimmickValue(now, "attack_count"))};
    case 6:
      return {all, StatName(now.status_id), seconds, Value(now, now.status_value), Chance(now)};
    case 7:
      return {eachHit, Knock(now)};
    case 8:
      return {Damage(HealingPerSecond(now)), StatName(now.status_id), seconds, Value(now, now.status_value)};
    default:
      return {};
  }
}

// Returns the values for the text about the next level, and how much it adds. Uses the number of hits at the
// present level.
Texts NextTexts(const Level& now, const Level& next) {
  const auto seconds = std::to_string(next.status_lifeTime);
  const int gain = next.adddmg_per - now.adddmg_per, hits = Hits(now);
  // Dividing both by the same number of hits keeps the total and the gain consistent. If the bonus
  // rises from 6000 to 9000 with 3 hits, a hit goes from 12,000 to 13,000 and the gain is 3000 / 3
  // = 1000. The base of 100% is left out of the gain because it is in both levels.
  const std::string eachHit = Damage(next.adddmg_per / hits + whole), eachGain = Damage(gain / hits);
  const std::string all = Damage(next.adddmg_per + whole * hits), stat = StatName(next.status_id);
  const std::string value = Value(next, next.status_value),
                    valueGain = Value(next, next.status_value - now.status_value);
  // The kind comes from the present level's row, not from the next one, and the caller reads it
  // there too.
  switch (now.skill_next_level_desc) {
    case 1:
      return {eachHit, eachGain, stat};
    case 2:
      return {eachHit, eachGain};
    case 3: {
      Texts texts{stat, value, valueGain, std::to_string(now.status_lifeTime)};
      const int longer = next.status_lifeTime - now.status_lifeTime;
      // The fifth value exists only if the condition gets longer, for example "2" when it goes
      // from 10 to 12. The caller takes a list of four as a sign to use the text that doesn't
      // mention a longer time.
      if (longer >= 1) texts.push_back(std::to_string(longer));
      return texts;
    }
    case 4:
      return {all, Damage(gain), std::to_string(GimmickValue(next, "lifetime") / 1000)};
    case 5:
      return {all, Damage(gain), std::to_string(GimmickValue(next, "attack_count"))};
    case 6:
      return {all, Damage(gain), stat, seconds, value, valueGain, Chance(next)};
    case 7:
      return {eachHit, eachGain, Knock(now)};
    case 8:
      return {Damage(HealingPerSecond(next)), Damage(gain * 0.01), stat, seconds, value, valueGain};
    default:
      return {};
  }
}

std::string RuneText(const TableDataBaseRune& rune) {
  return Text("IDS_RuneID_LevelDesc", StatName(rune.statusID),
              CommonMethod::GetOptionText(rune.statusID, rune.statusValue));
}

std::string NextRuneText(const TableDataBaseRune& next, const TableDataBaseRune& now) {
  return Text("IDS_RuneID_NextLevelDesc", StatName(next.statusID),
              CommonMethod::GetOptionText(next.statusID, next.statusValue),
              CommonMethod::GetOptionText(next.statusID, next.statusValue - now.statusValue));
}

// Returns the rune whose effect the passive skill has at that level, or null.
const TableDataBaseRune* RuneOfPassive(std::int32_t id, int level) {
  // The level of the passive skill already chooses the rune, so the rune itself is read at level
  // 1.
  const auto* row = SkillLevelRow(id, level);
  return row ? RuneRow(row->runeID.front(), 1) : nullptr;
}

// Returns what the active skill does after it has awakened, or an empty text if it doesn't awaken at the next
// level.
std::string AwakenedText(std::int32_t id, int level) {
  const auto* now = SkillLevelRow(id, level);
  const bool awakens = now && level >= now->skill_maxLv && now->upgradeID > 0;
  // The levels keep counting across the change: a skill that awakens at level 10 is described by
  // the row of its successor for level 11. If that row doesn't exist, the result is empty.
  return awakens ? UI_PanelSkillDesc::GetActiveSkillLevelDescString(now->upgradeID, level + 1, true) : "";
}

} // namespace

std::string UI_PanelSkillDesc::GetActiveSkillLevelDescString(std::int32_t id, int level, bool curLevel) {
  const auto* now = SkillLevelRow(id, level);
  const auto* next = curLevel ? nullptr : SkillLevelRow(id, level + 1);
  // At skill_maxLv there is no text about a next level, even if the table has a row for it. This
  // test also makes sure that `next` isn't null when NextTexts needs it.
  if (!now || (!curLevel && (!next || level >= now->skill_maxLv))) return "";
  const Texts texts = curLevel ? NowTexts(*now) : NextTexts(*now, *next);
  if (texts.empty()) return "";
  const int kind = curLevel ? now->skill_level_desc : now->skill_next_level_desc;
  const bool isAsLong = !curLevel && kind == 3 && texts.size() == 4;
  // Kind 3 leads to "Skill_desc03" for the present level and "Skill_nextdesc03" for the next, or
  // to "Skill_nextdesc003" if the condition doesn't last longer.
  const std::string_view key = isAsLong ? "Skill_nextdesc0" : curLevel ? "Skill_desc" : "Skill_nextdesc";
  return Text(fmt::format("{}0{}", key, kind), texts);
}

void UI_PanelSkillDesc::SetSkillLevelDesc(SKILLTAB type, std::int32_t id, int level) {
  levelInfoTitleLabel->SetText(
      Text(type == SKILLTAB::Rune ? "IDS_Skill_RuneLevelTitle" : "IDS_Skill_SkillLevelTitle"));
  // Other tabs pass an empty text, which removes what an active skill has left there.
  ShowAwakened(type == SKILLTAB::Active ? AwakenedText(id, level) : "");
  if (type == SKILLTAB::Active) {
    levelBeforeDescLabel->SetText(GetActiveSkillLevelDescString(id, level, true));
    return ShowNextLevel(GetActiveSkillLevelDescString(id, level, false));
  }
  const bool isRune = type == SKILLTAB::Rune;
  // On the rune tab, `id` is the rune's own ID. On the others it is a skill, whose rune has to be
  // looked up first.
  const auto* now = isRune ? RuneRow(id, level) : RuneOfPassive(id, level);
  const auto* next = isRune ? RuneRow(id, level + 1) : RuneOfPassive(id, level + 1);
  levelBeforeDescLabel->SetText(now ? RuneText(*now) : "");
  // The gain is a difference between two rows, so both must exist.
  ShowNextLevel(now && next ? NextRuneText(*next, *now) : "");
}

void UI_PanelSkillDesc::ShowNextLevel(std::string_view text) {
  SetShown(levelAfterDescObject, !text.empty());
  levelAfterDescLabel->SetText(text);
}

void UI_PanelSkillDesc::ShowAwakened(std::string_view text) {
  SetShown(awakenedDescObject, !text.empty());
  awakenedDescLabel->SetText(text);
}
