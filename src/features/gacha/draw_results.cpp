/*
 * Ranks the items of a draw, chooses the colours and hints that lead up to the best one, and finds
 * and puts on better equipment. One ranking serves both for picking the best card and for sorting,
 * so the two agree on what is best.
 */
#include "features/gacha/draw_results.h"

#include <algorithm>

#include "engine/base/color.h"
#include "gear/items/put_on.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/items/outfit.h"
#include "tables/local_text.h"

namespace {

constexpr std::array colors{FromRgb(255, 144, 47), FromRgb(102, 255, 43), FromRgb(28, 94, 255),
                            FromRgb(131, 62, 255), FromRgb(255, 196, 47), FromRgb(255, 102, 0),
                            FromRgb(255, 33, 33),  FromRgb(255, 92, 200), FromRgb(47, 235, 220)};
constexpr int highest = static_cast<int>(colors.size());

// The displayed grade decides first, then the item's own grade, then the table ID: (5, 3, 10)
// beats (4, 4, 99).
auto Rank(const SharedItem& item) {
  return std::tuple(DisplayGrade(*item), item->grade, item->GetTableID());
}

} // namespace

int DisplayGrade(const CommonClass::ItemInfo& item) {
  return GameItem::GetItemGachaDisplayGrade(item.GetTableID());
}

Color GradeColor(int grade) {
  // Grades below 1 take the first colour, and 12 counts as 9, which is index 8.
  return colors[std::clamp(grade, 1, highest) - 1];
}

std::string GradeInfoString(int grade) {
  if (grade <= 0) return {};
  const auto key = fmt::format("IDS_Gacha_Grade_{:02}", std::min(grade, highest));
  return fmt::format("{} {}", Text(key), Text("IDS_Gatcha_Message_RewardDesc"));
}

void PutBestFirst(SharedItems& items) {
  const auto best = std::ranges::max_element(items, {}, Rank); // the first one, if several are equal
  // An empty draw has no best card and stays as it is.
  if (best != items.end()) std::iter_swap(items.begin(), best);
}

void SortListData(SharedItems& items) {
  constexpr std::ptrdiff_t row = 10;
  std::ranges::stable_sort(items, std::greater(), Rank);
  // Turns each row of the descending order around. With 23 cards, these are places 0 to 9, 10 to
  // 19 and the last three.
  for (auto first = items.begin(); first != items.end();) {
    const auto end = first + std::min(row, items.end() - first);
    std::ranges::reverse(first, end);
    first = end;
  }
}

StoneStages StagesFor(int bestGrade) {
  static constexpr std::array<StoneStages, highest> stages{{{{1, 1, 1}, {1, 1, 1}},
                                                            {{1, 2, 2}, {1, 2, 2}, 1},
                                                            {{1, 3, 3}, {3, 3, 3}, 0},
                                                            {{1, 3, 4}, {3, 3, 4}, 0},
                                                            {{1, 5, 5}, {3, 5, 5}, 0},
                                                            {{1, 5, 6}, {3, 5, 6}, 0},
                                                            {{1, 5, 7}, {3, 5, 7}, 0},
                                                            {{1, 5, 8}, {3, 5, 8}, 0},
                                                            {{1, 5, 9}, {3, 5, 9}, 0}}};
  // Grade 6 takes index 5: hints 1, 5, 6 in colours 3, 5, 6, with rays from the first break.
  // Grades above 9 use the last entry; 0 or less gives no hints and no rays.
  return bestGrade > 0 ? stages[std::min(bestGrade, highest) - 1] : StoneStages();
}

SharedItems WorthWearing(const SharedItems& items) {
  SharedItems wearable;
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  std::ranges::copy_if(items, std::back_inserter(wearable), [&hero](const SharedItem& item) {
    // Wear dereferences `equip_item`, so items without one must be dropped here.
    return item->equip_item && !item->isCostume && CanBeWorn(item->GetTableID(), hero.ID);
  });
  return Outfit(hero.EquipNum).PutOnBetter(wearable);
}

void Wear(const SharedItems& pieces) {
  if (pieces.size() == 1) return PutOn(*pieces.front()->equip_item);
  if (pieces.empty()) return;
  PutOnAll(pieces, UserInfo::instance().GetQuickEquipSlotIndex());
  ShowPowerGain();
}
