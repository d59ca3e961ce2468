// Enchanting equipment. A success raises the level by one or more. A failure lowers it by one or destroys the
// piece.
#include "engine/base/game_time.h"
#include "practice/items/gambles.h"
#include "practice/items/lost_equipment.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Tries to raise the enchant level of one piece, helped by up to four scrolls, whose places in the
// request's array are named here. `Enchant` checks the piece and the scrolls, drops those without
// effect, and pays for the rest. Then `Roll` draws an `Outcome`, which `Enchant` applies to the
// piece in the bag. The payment comes before the draw, so a failure costs as much as a success.
enum ScrollSlot { Main, Protection, Fortune, Guard };

struct Outcome {
  ITEM_ENCHANT_RESULT result{};
  int change = 0; // by which the level changes
  // True if a scroll has kept the level or the piece from being lost.
  bool isGuarded = false;
};

// `LeaveOutNeedless` and `Roll` both use this, so they judge the scrolls by the same chance. An
// empty fortune slot adds nothing.
int ChanceOf(const TableDataEnchantItem& step, const std::array<std::uint32_t, 4>& scrolls) {
  const auto* fortune = materialTable->GetData(static_cast<std::int32_t>(scrolls[Fortune]));
  return step.enchant_rate + (fortune ? fortune->plus_enchant_rate : 0);
}

Outcome Roll(Hero& hero, const TableDataEnchantItem& step, const std::array<std::uint32_t, 4>& scrolls,
             bool isCostume) {
  using enum ITEM_ENCHANT_RESULT;
  const int chance = ChanceOf(step, scrolls);
  // The second draw covers only the range of failures. With a chance of 60% and a great failure
  // rate of 10%, it runs over the remaining 40%, so a quarter of the failures are great ones. The
  // lower bound of 1 keeps the range from being empty.
  if (!Succeeds(hero, chance)) {
    // Great failures are a part of the failures, or the chance of success would be lower than shown.
    if (Random(0, std::max(certain - chance, 1)) < step.perfect_fail_rate)
      return {PERFECT_FAIL, 0, scrolls[Guard] != 0};
    // A costume keeps its level without protection, but then `isGuarded` stays false.
    return scrolls[Protection] != 0 ? Outcome{FAIL, 0, true} : Outcome{FAIL, isCostume ? 0 : -1};
  }
  if (Random(0, certain) >= step.perfect_enchant_rate) return {SUCCESS, 1};
  // The end is raised by one so that `perfect_enchant_max` itself can be drawn.
  return {PERFECT_SUCCESS, Random(step.perfect_enchant_min, step.perfect_enchant_max + 1)};
}

// Returns true if each slot has a scroll of its own kind. Costumes have only the first slot.
bool AreFitting(const std::array<std::uint32_t, 4>& scrolls, bool isCostume) {
  for (std::size_t slot = 0; slot < scrolls.size(); ++slot) {
    if (scrolls[slot] == 0) continue;
    const auto* scroll = materialTable->GetData(static_cast<std::int32_t>(scrolls[slot]));
    // The kinds for the slots are consecutive variables: Fortune, slot 2, is compared with the one
    // at `firstScrollKind` + 2.
    const auto kind = isCostume ? VariableId::costumeScrollKind
                                : VariableId::firstScrollKind + static_cast<std::int32_t>(slot);
    if (!scroll || scroll->type != variables.Row(kind).value || (isCostume && slot != Main)) return false;
  }
  return scrolls[Main] != 0;
}

// Removes scrolls that would change nothing, such as protection if the attempt can't fail.
void LeaveOutNeedless(std::array<std::uint32_t, 4>& scrolls, const TableDataEnchantItem& step) {
  // Fortune goes first, because the other two depend on the chance that remains without it. A slot
  // set to 0 is neither charged nor used by `Roll`.
  if (step.enchant_rate >= certain) scrolls[Fortune] = 0;
  const int chance = ChanceOf(step, scrolls);
  if (!step.CanLowerLevel(chance)) scrolls[Protection] = 0;
  if (chance >= certain || step.perfect_fail_rate == 0) scrolls[Guard] = 0;
}

void Enchant(WorldService& world, WorldClient& client, const Request_Inven_Equip_Enchant& request) {
  // A copy, since `LeaveOutNeedless` changes the scrolls.
  auto [id, scrolls] = request.info;
  Bag& bag = client.player->Leader().bag;
  const auto found = bag.pieces.find(id);
  if (found == bag.pieces.end()) return world.Refuse(client, request, Refusal::NotOwned);
  CSPACKET_EQUIPITEMINFO& piece = found->second;
  const auto& row = equipmentTable.Row(piece.itemID);
  // The costs and rates are those of the level to be reached, not of the present one.
  const TableDataEnchantItem step =
      EnchantGain(row, piece.enchant_level + 1, world.edition != e_Server_Mode::KW);
  const bool isCostume = ItemKind{piece.equipType} >= ItemKind::COSTUME_HEAD;
  // Noted now because the piece may be gone from the bag when this is needed at the end.
  const bool isWeapon = ItemKind{piece.equipType} == ItemKind::WEAPON;
  if (bag.tokens.contains(id) || piece.enchant_level >= row.enchant_max_level || step.cost_id == 0 ||
      !AreFitting(scrolls, isCostume))
    return world.Refuse(client, request, Refusal::NotUsable);
  LeaveOutNeedless(scrolls, step);
  std::vector<ItemAmount> price{ItemAmount(step.cost_id, static_cast<std::uint64_t>(step.cost_value))};
  for (const std::uint32_t scroll : scrolls) {
    if (scroll != 0) price.emplace_back(scroll);
  }
  if (!Trade(world, client, request, {.price = std::move(price)})) return;

  const Outcome outcome = Roll(client.player->Leader(), step, scrolls, isCostume);
  // A failure at level 0 stays at 0, and a gain of 3 at level 9 stops at 10 if that is the
  // maximum.
  const int level = std::clamp(piece.enchant_level + outcome.change, 0, row.enchant_max_level);
  Receive_Inven_Equip_Enchant answer(SM_INVEN_EQUIP_ENCHANT);
  answer.info.item_DB_index = id;
  // Must be read before the next line overwrites the level.
  answer.info.old_enchant_level = piece.enchant_level;
  answer.info.new_enchant_level = piece.enchant_level = static_cast<std::uint8_t>(level);
  answer.info.result_type = static_cast<std::uint8_t>(outcome.result);
  answer.info.guard = outcome.isGuarded;
  if (outcome.change > 0)
    AnnounceEnchanting(world, *client.player, piece, outcome.result == ITEM_ENCHANT_RESULT::PERFECT_SUCCESS);
  // `KeepLost` needs the piece, so it comes before the erasure. After that, `piece` refers to
  // nothing and mustn't be used.
  if (outcome.result == ITEM_ENCHANT_RESULT::PERFECT_FAIL && !outcome.isGuarded) {
    KeepLost(world, client, piece);
    bag.pieces.erase(found);
  }
  world.Send(client, answer);
  ShowEquipment(world, client);
  if (isWeapon) CountFor(world, *client.player, eQuestIdTutorial::WEAPON_ENCHANT);
}

const WorldFeature enchanting([](WorldService& world) { world.On(CM_INVEN_EQUIP_ENCHANT, Enchant); });

} // namespace
} // namespace practice
