// Levels of skills and runes: how skill points are spent, returned and bought.
#include "practice/field/buffs.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Spends skill points on levels of skills and runes, takes them back for gold and sells more of
// them. In each handler, checks and payment come before the change, so a refused request leaves
// levels and bought points as they were. No function here keeps its own count of free points: the
// answers read FreeSkillPoints after the change. New levels are followed by battle power and
// health, and by the buttons where the id of a skill may have changed.
const TwoKeyTable<TableDataWealthCost> prices("Kestrix/Wealth_Cost");

// Compared with the type in a client's request. Any value other than OfRune raises the skill
// itself.
enum Kind : std::uint8_t { OfSkill, OfRune };
// Any value other than OneSkill resets all skills that may be reset.
enum Reset : std::uint8_t { OneSkill, AllSkills };
constexpr int paidWithCrystals = 1;

// Returns false if the rune can't be raised, or if the hero lacks the points.
bool RaiseRune(const Hero& hero, CSPACKET_SKILLINFO& skill, std::uint32_t id) {
  const auto rune = std::ranges::find(skill.listRune, id, &CSPACKET_RUNEINFO::nID);
  const auto* row =
      id == 0 || rune == skill.listRune.end() ? nullptr : runeTable->GetData(rune->nID, rune->nLv);
  // The row of the current level holds the price and the limits of the next step. A rune at max_lv
  // has no further step, and 2 free points don't pay for a value of 3.
  if (!row || std::cmp_greater_equal(rune->nLv, row->max_lv) || hero.Level() < row->rune_unlock_lv ||
      std::cmp_less(hero.FreeSkillPoints(), row->upgrade_skillPoint_value))
    return false;
  ++rune->nLv;
  return true;
}

// Pays for a level with crystals, or in the edition KW with an item and gold. Otherwise only checks that
// there are enough free skill points.
bool PayFor(WorldService& world, WorldClient& client, const TableDataSkillLevelUp& level) {
  const std::int32_t price = level.upgrade_skillPoint_value;
  // Checked before the edition, so levels priced in crystals cost crystals in KW too.
  if (level.upgradeSkillPointType == paidWithCrystals)
    return Trade(world, client, {.price = {ItemAmount(WealthType::Crystal, price)}}).has_value();
  if (world.edition != e_Server_Mode::KW)
    return std::cmp_less_equal(price, client.player->Leader().FreeSkillPoints());
  const Bargain bargain{
      .price = {ItemAmount(level.material_id, static_cast<std::uint64_t>(level.material_count)),
                ItemAmount(level.wealth_id, static_cast<std::uint64_t>(level.wealth_count))}};
  return Trade(world, client, bargain).has_value();
}

bool RaiseSkill(WorldService& world, WorldClient& client, CSPACKET_SKILLINFO& skill) {
  Hero& hero = client.player->Leader();
  const auto* level = hero.skills.NextLevel(skill);
  // The payment comes last because it may already take crystals or items: without a next level,
  // nothing must be charged.
  if (!level || !PayFor(world, client, *level)) return false;
  const std::uint32_t id = skill.skillID;
  hero.skills.Raise(skill);
  if (skill.skillID != id) SendSkills(world, client); // the client would look for the old skill otherwise
  return true;
}

void LevelUp(WorldService& world, WorldClient& client, const Request_Skill_LevelUp& request) {
  Hero& hero = client.player->Leader();
  CSPACKET_SKILLINFO* skill = hero.skills.Find(request.skill_id);
  // A skill that is held back blocks only its own level; its runes can still be raised.
  if (!skill || !HasOpened(hero, *skill) || (request.type != OfRune && hero.skills.IsHeldBack(*skill)))
    return world.Refuse(client, request, Refusal::NotNow);
  const bool hasRisen =
      request.type == OfRune ? RaiseRune(hero, *skill, request.rune_id) : RaiseSkill(world, client, *skill);
  if (!hasRisen) return world.Refuse(client, request, Refusal::NotAffordable);
  NeedsNoLesson(hero, Lesson::GrowSkill);
  Receive_Skill_LevelUp answer(SM_SKILL_LEVELUP);
  answer.type = request.type;
  answer.skill_point = hero.FreeSkillPoints();
  answer.skill_info = *skill;
  world.Send(client, answer);
  if (skill->skillID != request.skill_id) SendButtons(world, client);
  SendBattlePower(world, client);
  SendHealth(world, client); // passive skills may change the health
}

// Returns false for levels that were paid for with crystals. They stay, because crystals aren't returned.
bool MayReset(const CSPACKET_SKILLINFO& skill) {
  // Only the row of the current level counts. A skill without such a row isn't reset either.
  const auto* level = skillLevelTable->GetData(skill.skillID, skill.skillLevel);
  return level && level->upgradeSkillPointType != paidWithCrystals;
}

std::int32_t ResetPrice(const CSPACKET_SKILLINFO& skill) {
  // With 100 for the skill's level and 20 and 30 for two runes, the sum is 150. The row of the
  // skill must exist, which MayReset has checked before.
  std::int32_t sum = skillLevelTable.Row(skill.skillID, skill.skillLevel).reset_costValue;
  for (const auto& rune : skill.listRune) {
    if (const auto* row = runeTable->GetData(rune.nID, rune.nLv)) sum += row->reset_costValue;
  }
  return sum;
}

void TakeBack(Skills& skills, CSPACKET_SKILLINFO& skill) {
  // The group is looked up by the current id, so it must be read before Become changes the skill.
  const auto group = skillTable.Row(skill.skillID).skill_group;
  skills.Become(skill, static_cast<std::uint32_t>(group)); // the id of a group is that of its first skill
  skill.skillLevel = 1;
  for (auto& rune : skill.listRune) rune.nLv = 0;
}

void TakePointsBack(WorldService& world, WorldClient& client, const Request_Skill_Point_Init& request) {
  Hero& hero = client.player->Leader();
  // The first pass only collects skills and adds up prices, so that a failed trade changes
  // nothing. The pointers refer to entries of known, so no skill may be added or removed until the
  // answer is built.
  std::vector<CSPACKET_SKILLINFO*> chosen;
  std::int32_t price = 0;
  for (CSPACKET_SKILLINFO& skill : hero.skills.known) {
    if (!MayReset(skill) || (request.type == OneSkill && skill.skillID != request.skill_id)) continue;
    chosen.push_back(&skill);
    price += ResetPrice(skill);
  }
  // Also covers an empty choice, so chosen has at least one entry from here on.
  if (price == 0) return world.Refuse(client, request, Refusal::NotNow);
  if (!Trade(world, client, request, {.price = {ItemAmount(WealthType::Gold, price)}})) return;

  for (CSPACKET_SKILLINFO* skill : chosen) TakeBack(hero.skills, *skill);
  SendSkills(world, client);
  Receive_Skill_Point_Init answer(SM_SKILL_POINT_INIT);
  answer.type = request.type;
  answer.gold = hero.purse.Amount(WealthType::Gold);
  answer.cash_green = hero.purse.Amount(WealthType::Crystal);
  answer.cash_red = hero.purse.Amount(WealthType::Cash);
  answer.cur_skill_point = hero.FreeSkillPoints();
  answer.max_skill_point = hero.AllSkillPoints();
  answer.listSkill = request.type == OneSkill ? std::vector{*chosen.front()} : hero.skills.known;
  world.Send(client, answer);
  SendButtons(world, client);
  SendBattlePower(world, client);
  SendHealth(world, client);
}

void BuyPoints(WorldService& world, WorldClient& client, const Request_Skill_Point_Buy& request) {
  Hero& hero = client.player->Leader();
  // With a limit of 50 and 45 points bought, 5 are left, and a request for 6 is refused.
  const auto left = static_cast<std::uint32_t>(hero.Class().skillPoint_buyLimit) - hero.skills.boughtPoints;
  if (request.skill_ponit == 0 || request.skill_ponit > left)
    return world.Refuse(client, request, Refusal::FullyGrown);
  const auto& price = prices.Row(static_cast<std::int32_t>(WealthType::SkillPoint), 1);
  // Widened before the multiplication, so that a product beyond 32 bits isn't cut off.
  const std::uint64_t sum = std::uint64_t{request.skill_ponit} * static_cast<std::uint64_t>(price.cost_value);
  if (!Trade(world, client, request, {.price = {ItemAmount(price.wealth_type, sum)}})) return;
  hero.skills.boughtPoints += request.skill_ponit;
  Receive_Skill_Point_Buy answer(SM_SKILL_POINT_BUY);
  answer.cur_skill_point = hero.FreeSkillPoints();
  answer.max_skill_point = hero.AllSkillPoints();
  answer.buy_skill_point = hero.skills.boughtPoints;
  answer.gold = hero.purse.Amount(WealthType::Gold);
  answer.cash_green = hero.purse.Amount(WealthType::Crystal);
  answer.cash_red = hero.purse.Amount(WealthType::Cash);
  world.Send(client, answer);
}

const WorldFeature skillLevels([](WorldService& world) {
  world.On(CM_SKILL_LEVELUP, LevelUp);
  world.On(CM_SKILL_POINT_INIT, TakePointsBack);
  world.On(CM_SKILL_POINT_BUY, BuyPoints);
});

} // namespace
} // namespace practice
