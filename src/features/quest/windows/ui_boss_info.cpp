/*
 * Shows the raids that one NPC knows for a chosen weekday, together with a notice for that day.
 * Open hands over to the living instance, OpenPopup stores the NPC and picks today's tab, and
 * OnClick_Tab refills the list and the notice. Closing runs through the back entry to CloseEvent,
 * which only hides the frame, so the same instance serves the next opening.
 */
#include "features/quest/windows/ui_boss_info.h"

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_inven_tap.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_BossInfo_Slot);
COMPONENT(UI_BossInfo);

namespace {

// No path: the window is a part of the HUD.
const PageRow bossInfo(Page::BossInfo, {.disablesChat = true, .hidesNpcCard = true});

} // namespace

void UI_BossInfo_Slot::Describe(Kind<UI_BossInfo_Slot>& kind) {
  kind.Widget("thumbnail", &UI_BossInfo_Slot::picture);
  kind.Widget("bg_name/lb_name", &UI_BossInfo_Slot::nameLabel);
  kind.Widget("bg_time/lb_time", &UI_BossInfo_Slot::timeLabel);
}

void UI_BossInfo_Slot::SetSlot(const TableDataWorld_BossRaidLotation& raid) {
  // Times are stored as hours times 100 plus minutes: 1930 gives 1930 / 100 = 19 and 1930 % 100 =
  // 30, shown as "19:30", while 5 becomes "00:05".
  const auto clock = [](int time) { return fmt::format("{:02}:{:02}", time / 100, time % 100); };
  const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(raid.indun_id);
  CommonMethod::SetSprite(picture, texts ? texts->dungeon_boss_sprite_path : " ");
  nameLabel->SetText(texts ? Text(texts->dungeon_name) : "");
  timeLabel->SetText(UI_ServerTime::WithZone(fmt::format("{} {} ~ {}", Text("IDS_BossRaid_Time_Korea"),
                                                         clock(raid.open_time), clock(raid.close_time))));
}

void UI_BossInfo::Describe(Kind<UI_BossInfo>& kind) {
  kind.Widget("Frame", &UI_BossInfo::frameObject);
  kind.Widget("Frame/Group_Tab", &UI_BossInfo::tabs);
  kind.Widget("Frame/Grid", &UI_BossInfo::grid);
  kind.Widget("Frame/Notice", &UI_BossInfo::notice);
  kind.Operation("OnClick_Tab", &UI_BossInfo::OnClick_Tab);
  kind.Operation("OnClick_Close", &UI_BossInfo::OnClick_Close);
}

void UI_BossInfo::Open(int npcID) {
  if (!RefusedOffline("IDS_PrivateLobby_NoBosses") && instance) instance->OpenPopup(npcID);
}

void UI_BossInfo::OpenPopup(int npcID) {
  // Must be set before OnClick_Tab runs below, because both the list and the notice are looked up
  // by it.
  npc = npcID;
  frameObject->SetActive(true);
  OpenAs(Page::BossInfo, *frameObject);
  backEntry.Open(UI_POPUP_STATE::BOSS_INFO, {this, &UI_BossInfo::CloseEvent});
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // A weekday can only be made from whole days, so the server's time is cut to its date first.
  // c_encoding counts from Sunday as 0, just as `day` does.
  const auto today = std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerNow());
  OnClick_Tab(static_cast<int>(std::chrono::weekday(today).c_encoding()));
}

void UI_BossInfo::OnClick_Tab(int day) {
  constexpr int daysOfWeek = 7;
  // Moves Sunday to the end: Monday 1 gives (1 + 7 - 1) % 7 = 0, and Sunday 0 gives 6. Adding 7
  // first keeps the left side from going negative.
  tabs->SetInvenTab((day + daysOfWeek - 1) % daysOfWeek);
  std::vector<const TableDataWorld_BossRaidLotation*> raids;
  // An NPC or a day without an entry isn't an error: `raids` stays empty and the list is filled
  // with no rows.
  if (const BossDays* days = TableManager::instance->GetBossInfoList(npc); days && days->contains(day))
    raids = days->at(day);
  listScrollItem.Fill(raids, "Prefabs/OutGame/OutGameEtc/BossInfo_Slot", *grid,
                      [](UI_BossInfo_Slot& slot, const auto* raid) { slot.SetSlot(*raid); });
  ShowNotice(day);
}

void UI_BossInfo::ShowNotice(int day) {
  const auto& rows = TableManager::instance->tableDataWorldRaidNotice.GetDatas();
  const auto row = std::ranges::find_if(
      rows, [this, day](const auto* notice) { return notice->npc_id == npc && notice->day_type == day; });
  // Hides the notice when this NPC has none for the day; the return below then keeps the end
  // iterator from being dereferenced.
  SetShown(notice, row != rows.end());
  if (row == rows.end()) return;
  CommonMethod::SetSprite(FindWidget<Sprite>(notice->Object(), "Picture"), (*row)->boss_texture);
  notice->SetText(Text((*row)->admission_time_ids, Text((*row)->boss_name_ids)));
}

void UI_BossInfo::CloseEvent() {
  frameObject->SetActive(false);
}
