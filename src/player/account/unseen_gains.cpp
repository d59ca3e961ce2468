/*
 * Decides whether a hero's gains are still new to the player. For skill points, the current number
 * of free points is compared with the number stored at the last look, and the result goes into the
 * hero's flag.
 */
#include "player/account/unseen_gains.h"

#include "core/settings/edition.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/seen_numbers.h"

namespace {

std::int32_t FreeSkillPoints() {
  return UserInfo::instance().GetCurrentCharacterStatus().SkillPoint;
}

SeenNumbers SeenSkillPoints() {
  return {"skillPoints", KeyOwner::Hero};
}

} // namespace

void NoteGain(bool UnseenGains::* gain, bool isUnseen) {
  ThisHero().Of<UnseenGains>().*gain = isUnseen;
  NotifyChanged(Change::Gains);
}

void NoteSkillPoints() {
  const auto seen = SeenSkillPoints().Get();
  // Nothing stored means no look so far. With 3 stored, 4 free points set the flag, while 3 or 2
  // clear it.
  NoteGain(&UnseenGains::skillPoints, seen.empty() || FreeSkillPoints() > seen.front());
}

void SeeSkillPoints() {
  SeenSkillPoints().Set({FreeSkillPoints()});
  NoteGain(&UnseenGains::skillPoints, false);
}

bool HasUnseenStatPoints() {
  return ThisHero().Of<UnseenGains>().statPoints && !IsKwEdition();
}
