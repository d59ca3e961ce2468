/*
 * Shows one line of text for two kinds of waiting, and lets the wait at a dungeon take precedence
 * over the search for partners. Changes of the party switch the search text on and off through
 * `DisplayAlarm`, which does nothing while `isLock` is set. `DisplayAlarm_Dungeon` sets and clears
 * that lock, and `Release` clears it unconditionally.
 */
#include "features/party/ui_party_alarm_mmo.h"

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"

COMPONENT(UI_PartyAlarm_mmo);

void UI_PartyAlarm_mmo::Describe(Kind<UI_PartyAlarm_mmo>& kind) {
  kind.Widget("Info", &UI_PartyAlarm_mmo::alarmObject);
  kind.Widget("Info/txt_Matching", &UI_PartyAlarm_mmo::messageLabel);
}

void UI_PartyAlarm_mmo::OnCreate() {
  instance = *this;
  alarmObject->SetActive(false);
  OnChange(*this, Change::Party, [this] { DisplayAlarm(ThisHero().Of<Party>().IsSearching()); });
}

void UI_PartyAlarm_mmo::Show(std::string_view text) {
  messageLabel->SetText(text);
  alarmObject->SetActive(true);
}

void UI_PartyAlarm_mmo::DisplayAlarm(bool show) {
  if (isLock) return;
  if (show) return Show(Text("IDS_MMO_Msg_SearchingParty"));
  alarmObject->SetActive(false);
}

void UI_PartyAlarm_mmo::DisplayAlarm_Dungeon(bool show, std::int32_t dungeonId, bool lockHold) {
  if (show) {
    const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonId);
    // A dungeon without texts keeps the words that the label already has.
    Show(texts ? Text(texts->party_login_wait) : messageLabel->Text());
    // A later call without `lockHold` must not undo a lock that is already held.
    isLock = isLock || lockHold;
    waitsSince = Time().unscaledTime;
    return;
  }
  const auto* raid = RaidRow(dungeonId);
  // Must run before the lock is cleared below, since only a locked wait can time out. With a
  // `login_wait_time` of 30, hiding after 31 seconds brings the message, and after 20 it doesn't.
  if (isLock && raid && Time().unscaledTime - waitsSince >= raid->login_wait_time)
    SayInRaid(&TableDataWorld_BossRaidLocalize::party_timeout);
  // Without `lockHold` a held lock remains, and the next call then leaves the text visible.
  if (lockHold) isLock = false;
  DisplayAlarm(false);
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->ShowDungeonDescTooltip(dungeonId);
}

void UI_PartyAlarm_mmo::Release() {
  // The lock goes first, or `DisplayAlarm` would return without hiding anything.
  isLock = false;
  DisplayAlarm(false);
}
