/*
 * Shows the free plays and the tickets of a dungeon type beside a result. The open event carries
 * the numbers: the handler first finds the table row, because SetFreeTicket takes the maximum from
 * it, then fills the labels and shows the window. The row is kept, so SetFreeTicket can later be
 * called from outside with a new count.
 */
#include "stage/windows/ui_in_game_play_count.h"

#include "core/events/event_params.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InGamePlayCount);

namespace {

// Keys of the tickets' names, by dungeon type from 1.
constexpr std::array ticketKeys{"IDS_Dungeon_StoryTicket", "IDS_Dungeon_InfiniteTicket",
                                "IDS_Dungeon_EliteDungeonTicket", "IDS_Dungeon_PVPTicket",
                                "IDS_Dungeon_DayDungeonTicket"};

void Note(std::string_view line) {
  LogMgr::Log(LogEnum::Default, "UI_InGamePlayCount : {}", line);
}

} // namespace

void UI_InGamePlayCount::OnCreate() {
  instance = *this;
  // Finds the widgets before the listener is registered, as its handler writes to them.
  SetUpOnce();
  Listen(InGameEvent::OpenPlayCountUI, [this](EventParam& event) { EventOpenPlayCountUI(event); });
  HideOn(InGameEvent::ClosePlayCountUI);
}

void UI_InGamePlayCount::SetUpOnce() {
  freeTextLabel = FindWidget<Label>(Object(), "Frame/FreeInfo/lb_ticket_title");
  freeAmountLabel = FindWidget<Label>(Object(), "Frame/FreeInfo/lb_ticket_value");
  ticketIcon = FindWidget<Sprite>(Object(), "Frame/TicketInfo/icon_ticket");
  ticketTextLabel = FindWidget<Label>(Object(), "Frame/TicketInfo/lb_ticket_title");
  ticketAmountLabel = FindWidget<Label>(Object(), "Frame/TicketInfo/lb_ticket_value");
}

void UI_InGamePlayCount::EventOpenPlayCountUI(const EventParam& event) {
  const auto count = PayloadOf<EventParamInGamePlayCount>(event);
  // An event with another payload, or with type 0, changes nothing and doesn't open the window.
  if (!count || count->dungeonType == 0) return; // this result has no data about entries
  const auto rows = TableManager::instance->tableDataSingleDungeon.GetDatas();
  const auto row = std::ranges::find(rows, count->dungeonType, &TableDataSingleDungeon::type);
  // The row still belongs to the table. The window keeps only a pointer, so the table must outlive
  // its use here.
  if (row != rows.end()) tableDataSingleDungeon = *row;
  if (!tableDataSingleDungeon) Note("EventOpenPlayCountUI === table is Null !!!!!!");
  const SingleDungeonType type{count->dungeonType};
  // If the event says 2 and UserInfo says 3, the label begins with 3.
  SetFreeTicket(
      // the player may have recharged since
      std::max(count->playCount, UserInfo::instance().GetDungeonPlayCount(type)));
  SetText(freeTextLabel, Text("IDS_Challenge_Number"));
  SetDungeonTicketTitle(count->dungeonType);
  SetTicket(count->ticketID, GameItem::GetItemType_ProductType(count->ticketID), count->ticketCount);
  Show();
}

// Takes the maximum from the row found at an opening. Without a row there is no maximum to show,
// so the label stays as it is.
void UI_InGamePlayCount::SetFreeTicket(int playCount) {
  if (tableDataSingleDungeon) SetFreeCount(playCount, tableDataSingleDungeon->free_maxentercount);
}

void UI_InGamePlayCount::SetFreeCount(int cur, int max) {
  Note(fmt::format("SetFreeCount === _cur : {}/ _max : {}", cur, max));
  SetText(freeAmountLabel, fmt::format("{}/{}", cur, max));
}

// Types count from 1 and the array from 0, so type 3 takes the key at index 2,
// IDS_Dungeon_EliteDungeonTicket. A type outside 1 to 5 is logged and clears the title, so that no
// title of an earlier opening remains.
void UI_InGamePlayCount::SetDungeonTicketTitle(int dungeonType) {
  // std::ssize is signed like the type, so a negative type compares correctly.
  const bool known = dungeonType >= 1 && dungeonType <= std::ssize(ticketKeys);
  if (!known) Note("SetDungeonTickTitle === title string is Empty !!!!!!");
  SetText(ticketTextLabel, known ? Text(ticketKeys[dungeonType - 1]) : "");
}

void UI_InGamePlayCount::SetTicket(std::int32_t id, ProductType type, int count) {
  Note(fmt::format("SetTicket === id : {}/ Type : {}/ Count : {}", id, static_cast<int>(type), count));
  // The icon's path needs both the product type and the id. If the layout has no icon, the amount
  // is still written.
  if (ticketIcon) CommonMethod::SetSprite(ticketIcon, GameItem::GetIconSpritePath(type, id));
  SetText(ticketAmountLabel, CommonMethod::GetCommaText(count));
}
