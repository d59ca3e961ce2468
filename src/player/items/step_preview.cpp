#include "player/items/step_preview.h"

#include "engine/base/number.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/items/outfit.h"

namespace {

bool Has(const SharedItems& items, std::int64_t uniqueId) {
  return std::ranges::any_of(items,
                             [uniqueId](const SharedItem& item) { return item->GetUniqueID() == uniqueId; });
}

// Returns the equipment that the hero could put on after the step.
SharedItems Wearable(const SharedItems& lost, const SharedItems& gained) {
  SharedItems pieces = gained;
  for (auto part = static_cast<int>(ItemKind::HEAD); part <= static_cast<int>(ItemKind::MAPAE); ++part) {
    for (const SharedItem& piece : GameItem::instance->GetFindItems_Kind(ItemKind{part}, false)) {
      if (!Has(lost, piece->GetUniqueID()) && !Has(gained, piece->GetUniqueID())) pieces.push_back(piece);
    }
  }
  const std::int32_t hero = UserInfo::instance().GetCurrentCharacterStatus().ID;
  std::erase_if(pieces, [hero](const SharedItem& piece) {
    return !piece->equip_item || piece->isCostume || !CanBeWorn(piece->GetTableID(), hero) ||
           piece->GetNftItemState() == GameItem::Item::NftItemState::UnlockedNftItem;
  });
  return pieces;
}

// `buffs` is the power that running buffs add to the client's calculation.
HeroFigures BestAfter(const SharedItems& lost, const SharedItems& gained, float buffs) {
  Outfit outfit(UserInfo::instance().GetQuickEquipSlotIndex(), lost);
  outfit.Change(lost, gained);
  const SharedItems pieces = Wearable(lost, gained);
  // A piece can make another one better or worse, for example if both belong to a set.
  while (!outfit.PutOnBetter(pieces).empty()) {
  }
  const StatusData sheet = outfit.Sheet();
  const auto whole = Truncate<std::int64_t, float>;
  return {whole(sheet.GetMinDamage()), whole(sheet.GetMaxHP()), whole(sheet.GetDefencePoint()),
          whole(sheet.GetCalculateTotalPower() - buffs)};
}

bool IsLess(std::int64_t later, std::int64_t now) {
  constexpr std::int64_t unnoticed = 200; // a loss of 1 / 200
  return later < now - now / unnoticed;
}

// Returns how much damage the hero deals until he falls, in no particular unit. Power can't show this,
// because it also counts what hardly matters in a fight.
std::int64_t Endurance(const HeroFigures& hero) {
  constexpr std::int64_t healthForDefence = 5; // what a point of defence spares in an ordinary fight
  return hero.attack * (hero.health + healthForDefence * hero.defence);
}

} // namespace

bool StepPreview::IsWeaker() const {
  return IsLess(later.power, now.power) || IsLess(Endurance(later), Endurance(now));
}

StepPreview PreviewStep(const SharedItems& lost, const SharedItems& gained) {
  // The server lists stats with running buffs, but the power that it sends leaves them out.
  UserInfo& user = UserInfo::instance();
  const float buffs = Outfit(user.GetQuickEquipSlotIndex()).Power() - user.GetTotalPower(true);
  return {BestAfter({}, {}, buffs), BestAfter(lost, gained, buffs)};
}
