#include "player/account/unseen_gains.h"

#include "core/settings/edition.h"
#include "player/changes.h"
#include "player/records_of.h"

void NoteGain(bool UnseenGains::* gain, bool isUnseen) {
  ThisHero().Of<UnseenGains>().*gain = isUnseen;
  NotifyChanged(Change::Gains);
}

bool HasUnseenStatPoints() {
  return ThisHero().Of<UnseenGains>().statPoints && !IsKwEdition();
}
