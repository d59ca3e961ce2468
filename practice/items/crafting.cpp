// Making items from the recipes of the menu and of a smith.
#include "engine/base/game_time.h"
#include "practice/field/buffs.h"
#include "practice/items/lost_equipment.h"
#include "practice/shared_tables.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/item_making.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/state_attribute.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Recipe = TableDataNormal_MakeItem;

namespace {

// Lists how often a hero has used recipes and makes items from them. `Make` asks `WhyNot` whether
// the request fits the recipe, then plans a bargain in which each attempt succeeds and tests it
// with `WhyNoTrade`. Only then does it roll the attempts, cut the bargain down to what they really
// use and yield, and call `Trade`. Enchant levels, lost pieces, the extra products of great
// successes and the count for the limit follow after the trade, since they depend on its success.
const Table<Recipe> recipes("Kestrix/Normal_MakeItem");

constexpr int mostAtOnce = 99;
// These values go into the answer's `listResult`, one for each attempt, so their numbers are part
// of what the client reads.
enum Result : std::uint8_t { Failure, Success, GreatSuccess };

// How often a hero has made items with a limit.
struct LimitedMakes {
  static constexpr std::string_view savedAs = "limited makes";
  void Layout(StateCodec& io) { io(counts); }

  // From a recipe's id to the number of attempts, including failed ones.
  std::map<std::uint32_t, std::uint32_t> counts;
};

void ListLimits(WorldService& world, WorldClient& client, const Request_MakeItemLimitInfo&) {
  NeedsNoLesson(client.player->Leader(), Lesson::MakeItem);
  Receive_MakeItemLimitInfo answer(SM_MAKE_ITEM_LIMIT_INFO);
  for (const auto& [recipe, count] : client.player->Leader().Of<LimitedMakes>().counts)
    answer.listInfo.push_back({recipe, count});
  world.Send(client, answer);
}

// Returns true if the player has picked exactly the pieces and books that the recipe needs.
bool AreFitting(const Hero& hero, const Recipe& recipe, const Request_MakeItem& request) {
  std::map<std::int32_t, int> picked;
  const auto &pieces = request.selectedEquipItems, &books = request.selectedSecretBookItems;
  // The set counts a piece once even if its id was sent twice, so that one piece can't stand for
  // two.
  for (const std::uint64_t id : std::set(pieces.begin(), pieces.end())) {
    const auto piece = hero.bag.pieces.find(id);
    if (piece == hero.bag.pieces.end()) return false;
    const auto slot = std::ranges::find(recipe.Material_idx, static_cast<std::int32_t>(piece->second.itemID));
    if (slot == recipe.Material_idx.end()) return false;
    // The slot in which the recipe names the piece also gives the lowest enchant level that it may
    // have.
    if (piece->second.enchant_level < recipe.Material_UpValue[slot - recipe.Material_idx.begin()])
      return false;
    ++picked[*slot];
  }
  for (const std::uint64_t id : std::set(books.begin(), books.end())) {
    const auto book = hero.bag.books.find(id);
    if (book == hero.bag.books.end()) return false;
    ++picked[static_cast<std::int32_t>(book->second.nID)];
  }
  for (std::size_t i = 0; i < recipe.Material_idx.size(); ++i) {
    const std::int32_t id = recipe.Material_idx[i];
    // Stacked materials aren't picked one by one. `PriceOf` charges them instead.
    if (id == 0 || Bag::IsStacked(id)) continue;
    // Too many is as wrong as too few: a recipe that needs 2 of a piece takes exactly 6 for 3
    // attempts. A material that wasn't picked counts as 0.
    if (picked[id] != recipe.Material_value[i] * static_cast<int>(request.m_nValue)) return false;
  }
  return true;
}

std::vector<ItemAmount> PriceOf(const Recipe& recipe, const Request_MakeItem& request) {
  const std::uint64_t count = request.m_nValue;
  std::vector<ItemAmount> price{ItemAmount(recipe.Cost_Idx, recipe.Cost_Value * count)};
  if (recipe.SecCost_Idx > 0) price.emplace_back(recipe.SecCost_Idx, recipe.SecCost_Value * count);
  for (std::size_t i = 0; i < recipe.Material_idx.size(); ++i) {
    if (recipe.Material_idx[i] != 0 && Bag::IsStacked(recipe.Material_idx[i]))
      price.emplace_back(recipe.Material_idx[i], recipe.Material_value[i] * count);
  }
  // One charm is paid for each attempt, whether or not it turns out to be needed.
  if (request.m_nUseProtectItem) price.emplace_back(recipe.protect_ItemId, count);
  if (request.m_nUserSuccessItem) price.emplace_back(recipe.Success_ItemId, count);
  if (request.m_nUserSuccessItem2) price.emplace_back(recipe.Success_ItemId_2, count);
  return price;
}

std::optional<Refusal> WhyNot(const Hero& hero, const Recipe* recipe, const Request_MakeItem& request) {
  // The missing recipe has to be ruled out first, as the following checks read its fields. A
  // `JobId` of 0 admits each class.
  if (!recipe || (recipe->JobId != 0 && recipe->JobId != hero.heroClass)) return Refusal::NoSuchRecipe;
  // A negative `MakeLimit` closes the recipe, while 0 means no limit, as `Make` shows.
  if (recipe->OnOff == 0 || recipe->MakeLimit < 0) return Refusal::NotMadeNow;
  // The lower bound also matters to `Fulfilled`, which divides by this number.
  if (request.m_nValue < 1 || request.m_nValue > mostAtOnce) return Refusal::TooManyMade;
  // Without this check `PriceOf` would put an item with the id 0 on the price.
  if ((request.m_nUseProtectItem && recipe->protect_ItemId == 0) ||
      (request.m_nUserSuccessItem && recipe->Success_ItemId == 0) ||
      (request.m_nUserSuccessItem2 && recipe->Success_ItemId_2 == 0))
    return Refusal::NoSuchCharm;
  return AreFitting(hero, *recipe, request) ? std::nullopt : std::optional(Refusal::TooFewMaterials);
}

ItemAmount Products(const Recipe& recipe, std::ptrdiff_t count) {
  return ItemAmount(recipe.Item_Idx, static_cast<std::uint64_t>(recipe.Item_Value * count));
}

// Returns the bargain if all attempts succeed.
Bargain PlanOf(const Recipe& recipe, const Request_MakeItem& request) {
  Bargain plan{.price = PriceOf(recipe, request),
               .goods = {Products(recipe, request.m_nValue)},
               .spares = request.selectedEquipItems};
  std::ranges::copy(request.selectedSecretBookItems, std::back_inserter(plan.spares));
  return plan;
}

Result Roll(Hero& hero, const Recipe& recipe, const Request_MakeItem& request) {
  int rate = recipe.Success_Rate;
  if (request.m_nUserSuccessItem) rate += recipe.Success_ItemRate;
  if (request.m_nUserSuccessItem2) rate += recipe.Success_ItemRate_2;
  if (Random(0, certain) >= rate) return Failure;
  // The second draw happens only after a success, so the great rate is a share of the successes,
  // not of all attempts. A gain of 0.2 raises a rate of 1000 to 1200.
  const float gain = BuffedGain(hero, static_cast<StatusOptionType>(StateAttribute::ITEM_MAKE)) / certain;
  const float greatRate = static_cast<float>(recipe.Psuccess_Rate) * (1 + gain);
  return static_cast<float>(Random(0, certain)) < greatRate ? GreatSuccess : Success;
}

// Returns the number of picked materials that become products. The failed attempts have the last ones.
std::ptrdiff_t Fulfilled(const std::vector<std::uint64_t>& picked, const Request_MakeItem& request,
                         std::ptrdiff_t failures) {
  const auto attempts = static_cast<std::ptrdiff_t>(request.m_nValue);
  // With 6 picked pieces, 3 attempts and 1 failure, each attempt has 6 / 3 = 2 pieces, and the
  // first 2 * 2 = 4 become products.
  return std::ssize(picked) / attempts * (attempts - failures);
}

// Returns the picked materials that are used up. If they are protected, those of failed attempts stay.
std::vector<std::uint64_t> Used(const std::vector<std::uint64_t>& picked, const Request_MakeItem& request,
                                std::ptrdiff_t failures) {
  // In the same example, protection uses up the first 4 pieces and leaves the last 2 in the bag.
  // Without it all 6 are gone.
  return {picked.begin(),
          request.m_nUseProtectItem ? picked.begin() + Fulfilled(picked, request, failures) : picked.end()};
}

// Gives each new piece the enchant level of the one that it was made from.
void KeepEnchantLevels(Bag& bag, std::vector<CSPACKET_EQUIPITEMINFO>& products,
                       std::span<const CSPACKET_EQUIPITEMINFO> materials) {
  if (products.empty()) return;
  // Four materials for two products make 2 each, so the products take their levels from the
  // materials 0 and 2. If there are fewer materials than products, this is 0 and the loop doesn't
  // run.
  const std::size_t each = materials.size() / products.size();
  for (std::size_t i = 0; each > 0 && i < products.size(); ++i) {
    const int highest = equipmentTable.Row(products[i].itemID).enchant_max_level;
    const int level = materials[i * each].enchant_level;
    // The product may have a lower maximum than its material, so the level is cut to fit.
    products[i].enchant_level = static_cast<std::uint8_t>(std::min(level, highest));
    // `products` holds the copies for the answer. The piece in the bag has to be changed as well.
    bag.pieces.at(products[i].uniqueID) = products[i];
  }
}

void Make(WorldService& world, WorldClient& client, const Request_MakeItem& request) {
  Hero& hero = client.player->Leader();
  const Recipe* recipe = recipes->GetData(static_cast<std::int32_t>(request.m_nID));
  if (const auto refusal = WhyNot(hero, recipe, request)) return world.Refuse(client, request, *refusal);
  std::uint32_t& made = hero.Of<LimitedMakes>().counts[request.m_nID];
  // With a limit of 10 and 8 made, 2 more are allowed and 3 are refused.
  if (recipe->MakeLimit > 0 && made + request.m_nValue > static_cast<std::uint32_t>(recipe->MakeLimit))
    return world.Refuse(client, request, Refusal::TooManyMade);
  Bargain bargain = PlanOf(*recipe, request);
  // Tests the plan before the dice are rolled, so that a refusal here doesn't depend on luck. Two
  // of the reasons are translated into those that suit crafting.
  if (const auto refusal = WhyNoTrade(hero, bargain))
    return world.Refuse(client, request,
                        refusal == Refusal::BagFull         ? Refusal::NotGivable
                        : refusal == Refusal::NotAffordable ? Refusal::TooFewMaterials
                                                            : *refusal);

  Receive_MakeItem answer(SM_MAKE_ITEM);
  answer.nID = request.m_nID;
  for (std::uint32_t i = 0; i < request.m_nValue; ++i)
    answer.listResult.push_back(Roll(hero, *recipe, request));
  const auto failures = std::ranges::count(answer.listResult, Failure);
  const auto greatSuccesses = std::ranges::count(answer.listResult, GreatSuccess);
  answer.usedEquipMaterialItems = Used(request.selectedEquipItems, request, failures);
  answer.usedSecretBookMaterialItems = Used(request.selectedSecretBookItems, request, failures);
  // From here on the bargain holds the real result: products only for successful attempts, and
  // only the materials that are used up.
  bargain.goods = {Products(*recipe, std::ssize(answer.listResult) - failures)};
  bargain.spares = answer.usedEquipMaterialItems;
  std::ranges::copy(answer.usedSecretBookMaterialItems, std::back_inserter(bargain.spares));
  // Copies the pieces while they are still in the bag. Their enchant levels and the record of lost
  // ones are needed after the trade.
  std::vector<CSPACKET_EQUIPITEMINFO> materials;
  for (const std::uint64_t id : request.selectedEquipItems) materials.push_back(hero.bag.pieces.at(id));
  auto gains = Trade(world, client, request, bargain);
  if (!gains) return;
  const auto fulfilled = Fulfilled(request.selectedEquipItems, request, failures);
  KeepEnchantLevels(hero.bag, gains->pieces, std::span(materials).first(static_cast<std::size_t>(fulfilled)));
  // What follows the fulfilled materials belonged to failed attempts. Protected pieces are still
  // in the bag and so aren't lost.
  if (!request.m_nUseProtectItem) {
    for (const auto& lost : materials | std::views::drop(fulfilled)) KeepLost(world, client, lost);
  }
  // A great success gives the product twice. There may be no room for the second one.
  const Gains extra = Give(world, client, {Products(*recipe, greatSuccesses)});
  // The extra pieces join the list only now, after `KeepEnchantLevels`, so they don't take over a
  // material's level.
  std::ranges::copy(extra.pieces, std::back_inserter(gains->pieces));
  std::ranges::copy(extra.books, std::back_inserter(gains->books));
  // Counts attempts, not products: failures use up the limit too, and a great success counts once.
  made += request.m_nValue;
  answer.listEquips = std::move(gains->pieces);
  answer.listBooks = std::move(gains->books);
  world.Send(client, answer);
  // One success is enough, and the deed counts once for the whole request. The comparison is
  // between a signed and an unsigned number, hence `cmp_less`.
  if (std::cmp_less(failures, request.m_nValue))
    CountDeed(world, *client.player, QuestTitleType::MAKEITEM, recipe->reference_id);
}

const WorldFeature crafting([](WorldService& world) {
  world.On(CM_MAKE_ITEM_LIMIT_INFO, ListLimits);
  world.On(CM_MAKE_ITEM, Make);
});

} // namespace
} // namespace practice
