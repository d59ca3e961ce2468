/*
 * Builds the rows of the stat list, each with a finished title and a function that writes its
 * value. StatusLines goes through a constant table of plain stats, then appends the rows for
 * mining, attributes, PK and states. Titles and icons are fixed when the list is built, while
 * values are read from the given StatusData or from UserInfo whenever the function is called. The
 * same list can therefore show new values, but a change of language needs a new one. The stored
 * functions outlive StatusLines, so they may refer only to static data or to their own copies.
 */
#include "gear/hero/status_lines.h"

#include "core/settings/edition.h"
#include "engine/base/format.h"
#include "engine/base/number.h"
#include "player/account/user_info.h"
#include "player/stats/attribute_data.h"
#include "player/stats/number_texts.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

using enum StatusInfoViewTab;
using enum StatusOptionType;
using Stat = float (StatusData::*)() const;

// Says how a raw stat becomes text. With a stat of 0.25, Percent shows 25 and PercentAboveAll
// shows 125, because the latter treats the stat as a bonus on top of a full 100. PercentRange
// writes two stats as the ends of a range.
enum class Form { Whole, Plain, TwoPlaces, Percent, PercentAboveAll, PercentRange };
enum class Edition { Any, Global, Kw };

struct Row {
  StatusInfoViewTab tab;
  std::string_view title;
  Stat value;
  Form form = Form::Percent;
  Edition edition = Edition::Any;
  Stat more = nullptr; // second stat, which is added to `value`; in a range, the upper end
};

// The order here is the order in the list. Omitted fields mean a percentage, any edition and no
// second stat. The array must stay static, because the functions made in StatusLines keep
// references to its elements.
constexpr Row rows[] = {
    {DETAIL, "IDS_Status_Str", &StatusData::GetStrength, Form::TwoPlaces, Edition::Kw},
    {DETAIL, "IDS_Status_Dex", &StatusData::GetDexterity, Form::TwoPlaces, Edition::Kw},
    {DETAIL, "IDS_Status_Int", &StatusData::GetIntelligence, Form::TwoPlaces, Edition::Kw},
    {DETAIL, "IDS_Status_Vit", &StatusData::GetVital, Form::TwoPlaces, Edition::Kw},
    {DETAIL, "IDS_VisibleUI_AtkPower", &StatusData::GetMinDamage, Form::Whole},
    {DETAIL, "IDS_VisibleUI_CriProb", &StatusData::GetCriticalChance},
    {DETAIL, "IDS_Status_CriDmg", &StatusData::GetMinCriticalDamage_Percent, Form::PercentRange, Edition::Any,
     &StatusData::GetMaxCriticalDamage_Percent},
    {DETAIL, "IDS_VisibleUI_DefPower", &StatusData::GetDefencePoint, Form::Whole},
    {DETAIL, "IDS_VisibleUI_HP", &StatusData::GetMaxHP, Form::Whole},
    {DETAIL, "IDS_VisibleUI_HealPerSec", &StatusData::GetHP_RegenValue, Form::Plain},
    {DETAIL, "IDS_VisibleUI_AtkSpd", &StatusData::GetAttackSpeed, Form::PercentAboveAll},
    {DETAIL, "IDS_VisibleUI_MovSpd", &StatusData::GetMoveSpeed, Form::PercentAboveAll},
    {DETAIL, "IDS_VisibleUI_CooltimeDec", &StatusData::GetBase_DecreaseCooltiem_Percent},
    {DETAIL, "IDS_VisibleUI_CooltimeReduce", &StatusData::GetAttack_DecreaseCooltiem_Percent},
    {DETAIL, "IDS_VisibleUI_AtkDmg", &StatusData::GetAddNormalDamage, Form::Plain},
    {DETAIL, "IDS_VisibleUI_SkillDmg", &StatusData::GetAddSkillDamage, Form::Plain},
    {DETAIL, "IDS_Status_AtkAgainstMob", &StatusData::GetAddDamage_CommonMonster, Form::Plain,
     Edition::Global},
    {DETAIL, "IDS_Status_DmgAgainstMob", &StatusData::GetReduceHitDamage_CommonMonster, Form::Plain,
     Edition::Global},
    {DETAIL, "IDS_Status_AtkAgainstBoss", &StatusData::GetAddDamage_BossMonster, Form::Plain,
     Edition::Global},
    {DETAIL, "IDS_Status_DmgAgainstBoss", &StatusData::GetReduceHitDamage_BossMonster, Form::Plain,
     Edition::Global},
    {DETAIL, "IDS_Status_Stealhp", &StatusData::GetStealHP_Percent},
    {DETAIL, "IDS_Status_CriticalRate_resistance", &StatusData::GetCriticalPercentageResist_Percent},
    {DETAIL, "IDS_Status_CriticalValue_resistance", &StatusData::GetCriticalDamageResist_Percent},
    {DETAIL, "IDS_Status_Block", &StatusData::GetHit_Immune},
    {DETAIL, "IDS_Status_Reflect", &StatusData::GetHit_ReflectRate},
    {DETAIL, "IDS_Status_Dodge", &StatusData::GetHit_Avoid},
    {SUB, "IDS_Status_BonusItem", &StatusData::GetItem_IncreaseRate, Form::Percent, Edition::Any,
     &StatusData::GetBuff_ResultItemDrop},
    {SUB, "IDS_Status_BonusExp", &StatusData::GetExp_IncreaseRate, Form::Percent, Edition::Any,
     &StatusData::GetBUff_GuildExpGold},
    {SUB, "IDS_Status_BonusGold", &StatusData::GetGold_IncreaseRate, Form::Percent, Edition::Any,
     &StatusData::GetBUff_GuildExpGold},
    {SUB, "IDS_Status_GoldBead", &StatusData::GetBuff_ResultBead},
    {SUB, "IDS_Status_GhostSoul", &StatusData::GetReturnSoul},
};

constexpr StatusOptionType attributes[] = {ATTRIBUTE_HUMAN_ATT,  ATTRIBUTE_DRAGON_ATT, ATTRIBUTE_DEMON_ATT,
                                           ATTRIBUTE_TAOIST_ATT, ATTRIBUTE_HUMAN_DEF,  ATTRIBUTE_DRAGON_DEF,
                                           ATTRIBUTE_DEMON_DEF,  ATTRIBUTE_TAOIST_DEF};

// A kind of stat that exists for each state, such as stun or poison. The stat's id is `base` plus the state's
// number. Three kinds are for causing a state, and three for suffering it.
struct Measure {
  // For example, 13100 and bleed, which is 6, give the id 13106.
  std::int32_t base;
  // Set for the kinds that have no row for stun and slow.
  bool isDamage = false;
};
// Four kinds cover all six states and the two damage kinds cover four, which makes 32 rows.
constexpr Measure measures[] = {{11000}, {12000}, {13000, true}, {11100}, {12100}, {13100, true}};
constexpr std::int32_t stun = 0, slow = 1, poison = 3, bleed = 6, freeze = 8, electric = 14;

// Takes a number that is already in percent, so callers that hold a fraction multiply it by 100
// first.
std::string Percent(float value) {
  return CommonMethod::ExchangeToString(static_cast<double>(value), "rate", 1, 2, "", 0);
}

std::string Written(float value, Form form) {
  switch (form) {
    case Form::Whole:
      return std::to_string(Truncate<std::int64_t>(value));
    case Form::Plain:
      return ToText(value, "");
    case Form::TwoPlaces:
      return ToText(value, "0.##");
    case Form::Percent:
    // Each end of a range is written by its own call; StatusLines puts the "~" between them.
    case Form::PercentRange:
      return Percent(value * 100);
    case Form::PercentAboveAll:
      return Percent(value * 100 + 100);
  }
  // Reached only by a value outside the enum, since every form returns above.
  return {};
}

bool IsIn(Edition edition) {
  // Global means every edition but Kw: there IsKwEdition() is false and so is the comparison with
  // Kw, and the two match.
  return edition == Edition::Any || IsKwEdition() == (edition == Edition::Kw);
}

std::string IconOfAttribute(std::int32_t id) {
  const auto* row = TableManager::instance->tableDataAttribute.GetData(id);
  return row ? row->icon : "";
}

void AddAttribute(std::vector<StatusLine>& lines, std::int32_t id) {
  const auto value = [id](const StatusData& stats) {
    const AttributeData* points = stats.GetAttributePoint(id);
    // A hero without points in this attribute has a null pointer here, so a default AttributeData
    // is shown and the row stays in the list.
    const AttributeData shown = points ? *points : AttributeData();
    return fmt::format("({})  {}", ToText(shown.Point, ""), Percent(shown.Rate * 100));
  };
  lines.push_back({ATTR, StatName(id), value, IconOfAttribute(id)});
}

void AddStates(std::vector<StatusLine>& lines, const Measure& measure) {
  for (const std::int32_t state : {stun, slow, poison, bleed, freeze, electric}) {
    if (measure.isDamage && (state == stun || state == slow)) continue;
    const std::int32_t id = measure.base + state;
    // The condition data is in hundredths of a percent, so 1200 is passed on as 12. Only the id is
    // captured, by value, since `measure` and `state` are gone when the row is drawn.
    lines.push_back({ATTR, StatName(id),
                     [id](const StatusData& stats) { return Percent(stats.GetConditionData(id) / 100); }});
  }
}

// Returns the player's points as a miner, and the sum of the points that his levels as a miner require.
std::string MinePoints() {
  const TableManager& tables = *TableManager::instance;
  std::int64_t need = 0;
  // Adds up the requirements of the current level and all levels below it; levels without a row
  // add nothing. If levels 1 to 3 need 10, 20 and 30, the sum is 60: 45 points read "45 / 60", and
  // 75 points read "60 / 60".
  for (std::int32_t level = UserInfo::instance().GetMineLeve(); level > 0; --level) {
    const auto* row = tables.tableDataMine.GetData(level);
    if (row) need += row->exp;
  }
  const std::int64_t points = UserInfo::instance().GetMinePoint();
  return fmt::format("{} / {}", std::min(points, need), need); // the highest level collects more
}

void AddMine(std::vector<StatusLine>& lines) {
  const auto add = [&lines](std::string_view title, auto value) {
    lines.push_back({SUB, Text(title), value});
  };
  // Finds the row by points, not by level, and anew at each call, so that the rows follow the
  // player's progress. It can be null, which the callers turn into 0. It captures nothing, so the
  // stored functions can hold copies of it.
  const auto row = [] { return TableManager::instance->GetMineData(UserInfo::instance().GetMinePoint()); };
  add("IDS_Status_MineLevel",
      [](const StatusData&) { return std::to_string(UserInfo::instance().GetMineLeve()); });
  add("IDS_Status_MineExp", [](const StatusData&) { return MinePoints(); });
  add("IDS_Status_MineSpeed", [row](const StatusData& stats) {
    // The cast comes before the division to keep the fraction: a speed of 250 adds 2.5. With a
    // buff of 5 and a collecting stat of 0.1, the row shows 5 + 2.5 + 10 = 17.5 percent.
    const float learned = row() ? static_cast<float>(row()->speed) / 100 : 0;
    return Percent(UserInfo::instance().GetMineBuffSpeed() + learned + stats.GetBuff_ResultCollect() * 100);
  });
  add("IDS_Status_MinePercent",
      [row](const StatusData&) { return Percent(row() ? static_cast<float>(row()->success) / 100 : 0); });
}

} // namespace

std::vector<StatusLine> StatusLines() {
  std::vector<StatusLine> lines;
  for (const Row& row : rows) {
    if (!IsIn(row.edition)) continue;
    // The reference to `row` stays valid after the loop because it points into the static table,
    // not to a local copy.
    const auto value = [&row](const StatusData& stats) {
      // Outside a range the two stats are added before they are written, so 0.1 and 0.05 give 15
      // percent. Without a second stat, 0 is added.
      const float least = (stats.*row.value)(), more = row.more ? (stats.*row.more)() : 0;
      if (row.form != Form::PercentRange) return Written(least + more, row.form);
      return fmt::format("{} ~ {}", Written(least, row.form), Written(more, row.form));
    };
    lines.push_back({row.tab, Text(row.title), value});
  }
  AddMine(lines);
  if (!IsKwEdition()) {
    // A heading for the attributes below it, hence the empty value.
    lines.push_back({ATTR, Text("IDS_Attribute_Info"), [](const StatusData&) { return std::string(); }});
    for (const StatusOptionType id : attributes) AddAttribute(lines, static_cast<std::int32_t>(id));
  }
  for (const auto& [id, value] :
       {std::pair{PK_ATTACK, &StatusData::GetPK_Attack}, {PK_DEFENCE, &StatusData::GetPK_Defence}}) {
    // The member pointer is captured by value, because the list that the loop runs over is
    // temporary.
    lines.push_back({ATTR, StatName(static_cast<std::int32_t>(id)),
                     [value](const StatusData& stats) { return Percent((stats.*value)() * 100); }});
  }
  for (const Measure& measure : measures) AddStates(lines, measure);
  return lines;
}
