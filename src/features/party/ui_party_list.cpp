/*
 * Keeps a local copy of the board of parties and redraws it whenever the server reports a change.
 * The answers and notices edit `entries`, then `ShowEntries` derives the player's own entry from
 * them and refills the frames. Each frame fills its places and can ask to join its party. Requests
 * don't touch the copy themselves; it changes when something is received. Visibility is separate
 * from the data, so a hidden board can still be updated.
 */
#include "features/party/ui_party_list.h"

#include "engine/base/game_time.h"
#include "engine/base/unicode.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/party/ui_party_mmo.h"
#include "features/rankings/ui_rank_board.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_PartyList_Slot_Big);
COMPONENT(UI_PartyList_Frame);
COMPONENT(UI_PartyList);

using enum WorldMap_CM_Protocol;
using Entry = CSPACKET_PARTY_BOARDINFO;

namespace {

constexpr std::string_view PARTYLIST_FRAME = "Prefabs/OutGame/OutGameEtc/UI_PartyList_Frame";
constexpr double secondsToRefresh = 10;

// Compares names without regard to case. Empty nicknames are passed over, so a free place can't
// match, and without an account no entry counts as the player's.
bool NamesPlayer(const Entry& entry) {
  UserInfo& user = UserInfo::instance();
  return user.HasAccount() && std::ranges::any_of(entry.memberInfo, [&user](const auto& member) {
           return !member.nickname.empty() && EqualIgnoringCase(member.nickname, user.Account().NickName);
         });
}

void ShowMakeButton() {
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->ChangeButton_PartyList();
}

} // namespace

// UI_PartyList_Slot_Big: a place in a party.

void UI_PartyList_Slot_Big::Describe(Kind<UI_PartyList_Slot_Big>& kind) {
  using Self = UI_PartyList_Slot_Big;
  kind.Widget("spt_face", &Self::faceSprite);
  kind.Widget("spt_plus", &Self::plusSprite);
  kind.Widget("spt_host", &Self::hostSprite);
  kind.Widget("lbl_level", &Self::levelLabel);
  kind.Widget("lbl_nickname", &Self::nicknameLabel);
}

void UI_PartyList_Slot_Big::InitUI(const CSPACKET_PARTY_BOARD_MEMBERINFO& member, bool host) {
  const auto* look =
      TableManager::instance->tableResources.GetData(static_cast<std::int32_t>(member.charType));
  // A place whose `charType` has no row in the tables shows the plus sign instead of a face.
  faceSprite->Object().SetActive(look != nullptr);
  plusSprite->SetActive(!look);
  if (look) CommonMethod::SetSprite(faceSprite, look->spriteName);
  // Level 0 leaves the label blank, so that a free place shows no number.
  levelLabel->SetText(member.charLevel > 0 ? fmt::to_string(member.charLevel) : "");
  nicknameLabel->SetText(EscapeMarkup(member.nickname));
  hostSprite->SetActive(host);
}

// UI_PartyList_Frame: a party on the board.

void UI_PartyList_Frame::Describe(Kind<UI_PartyList_Frame>& kind) {
  kind.Widget("Frame/lbl_title", &UI_PartyList_Frame::titleLabel);
  kind.Widget("Frame/lbl_region", &UI_PartyList_Frame::regionLabel);
  kind.Operation("OnClicked_Join", &UI_PartyList_Frame::OnClicked_Join);
}

void UI_PartyList_Frame::InitUI(const Entry& record) {
  // `OnClicked_Join` needs the members and the board's id later, so the frame keeps its own copy.
  partyInfo = record;
  titleLabel->SetText(EscapeMarkup(record.titleName));
  regionLabel->SetText(UI_WorldMiniMap::instance ? UI_WorldMiniMap::instance->GetAreaName() : "");
  const auto places = Object().GetAllBelow<UI_PartyList_Slot_Big>(true);
  // Stops at the shorter of the two lists. The first member of the record gets the host's mark.
  for (std::size_t i = 0; i < std::min(places.size(), record.memberInfo.size()); ++i)
    places[i]->InitUI(record.memberInfo[i], i == 0);
}

void UI_PartyList_Frame::OnClicked_Join() {
  // A place is free if its level is 0: levels 40, 35 and 0 leave room, while 40, 35 and 12 are
  // full. A record without any places also counts as full.
  const bool isFull =
      std::ranges::all_of(partyInfo.memberInfo, [](const auto& member) { return member.charLevel > 0; });
  if (isFull) return ShowTooltipText("IDS_WhyNot_OtherPartyFull");
  // The player is already in this party, so there is nothing to ask.
  if (NamesPlayer(partyInfo)) return;
  Request_Party_Board_Subscribe request(CM_PARTY_BOARD_SUBSCRIBE);
  request.boardID = partyInfo.boardID;
  AskOnce(std::move(request), NoCallbacks());
}

// UI_PartyList: the board of parties.

void UI_PartyList::Describe(Kind<UI_PartyList>& kind) {
  using Self = UI_PartyList;
  kind.Widget("Frame/Top_Border/Refresh", &Self::refresh);
  kind.Widget("Frame/Top_Border/Delete", &Self::remove);
  kind.Widget("Frame/List_Group", &Self::scroll);
  kind.Widget("Frame/List_Group/Grid", &Self::grid);
  kind.Operation("OnRequest_Refresh", &Self::OnRequest_Refresh);
  kind.Operation("OnRequest_Delete", &Self::OnRequest_Delete);
  kind.Operation("OnClicked_Close", &Self::OnClicked_Close);
}

void UI_PartyList::OnCreate() {
  // `mayRefreshAt` is 0 until the first list arrives, so the first refresh isn't held back.
  refresh->AllowWhile([this] { return RealTime() >= mayRefreshAt; }, "IDS_StoreReset_TimeMSG");
  const auto isOwn = [this] {
    const Party& party = ThisHero().Of<Party>();
    // An entry may name a player who is only a member. He may not delete it: that takes the host,
    // or someone without partners.
    return myBoardID && (party.Count() == 0 || party.IsHost());
  };
  remove->AllowWhile(isOwn, "IDS_WhyNot_PartyHost");
  Object().SetActive(false);
}

// Shows or hides the board. Restarts the chat only if the board was visible, because only then it had stopped
// the chat.
void UI_PartyList::SetVisible(bool visible) {
  // Stored before the early return. Closing a board that isn't visible yet must still cancel the
  // wish to see it, or the list on its way would open it.
  isWanted = visible;
  if (Object().Active() == visible) return;
  Object().SetActive(visible);
  if (visible) {
    HideChat(true);
    // Going back now calls `Close`, until the entry is removed when the board is hidden.
    return backEntry.Open(UI_STATE::NONE, {this, &UI_PartyList::Close});
  }
  backEntry.Remove();
  // The ranking board may still be open, and then the chat has to stay hidden.
  const bool isCovered = UI_Rank_Board::instance && UI_Rank_Board::instance->IsRankBoard;
  if (!isCovered) HideChat(false);
}

void UI_PartyList::Close() {
  SetVisible(false);
  // Without an entry of his own the player needs no further updates, so the world map may close
  // the board altogether.
  if (!myBoardID && UI_WorldMap::instance) UI_WorldMap::instance->ClosePartyList();
}

void UI_PartyList::RequestList() {
  isWanted = true;
  AskOnce(Request_Party_Board_List(CM_PARTY_BOARD_LIST), NoCallbacks());
}

void UI_PartyList::ShowEntries() {
  // `myBoardID` is worked out anew from `entries` on each change, so it can't outlive the entry
  // that it refers to. Code that changes `entries` must therefore call this method afterwards.
  const auto own = std::ranges::find_if(entries, NamesPlayer);
  myBoardID = own == entries.end() ? std::nullopt : std::optional(own->boardID);
  frames.Fill(entries, PARTYLIST_FRAME, *grid,
              [](UI_PartyList_Frame& frame, const Entry& entry) { frame.InitUI(entry); });
  ShowMakeButton();
}

void UI_PartyList::Received_PartyList(const Receive_Party_Board_List& list) {
  // Counted from the arrival of the list, not from the tap: a list received at 100 allows the next
  // refresh at 110.
  mayRefreshAt = RealTime() + secondsToRefresh;
  entries.clear();
  for (const Entry& entry : list.lstboardinfo) {
    // Drops repeated ids and keeps the first, because the other handlers look entries up by id and
    // expect one match.
    if (std::ranges::count(entries, entry.boardID, &Entry::boardID) == 0) entries.push_back(entry);
  }
  // If the player has closed the board meanwhile, it stays hidden, but the entries are still taken
  // over.
  if (isWanted) SetVisible(true);
  ShowEntries();
  scroll->Reset();
}

void UI_PartyList::Received_PartyInsert(const Entry& record) {
  // A known id is left as it is; changes to a listed party come through `Received_PartySubscribe`.
  if (std::ranges::count(entries, record.boardID, &Entry::boardID) > 0) return;
  entries.push_back(record);
  ShowEntries();
}

void UI_PartyList::Received_PartySubscribe(const Entry& record) {
  const auto entry = std::ranges::find(entries, record.boardID, &Entry::boardID);
  // A change to a party that isn't listed is dropped, not added. A known entry is replaced in
  // place, so the order of the board stays the same.
  if (entry == entries.end()) return;
  *entry = record;
  ShowEntries();
}

void UI_PartyList::Received_PartyDelete(std::uint64_t boardID) {
  std::erase_if(entries, [boardID](const Entry& entry) { return entry.boardID == boardID; });
  // If this was the player's own entry, `myBoardID` becomes empty here, and `Close` will again
  // close the board for good.
  ShowEntries();
}

void UI_PartyList::OnRequest_Delete() {
  // The popup only asks. The request goes out on acceptance, and the entry stays on the board
  // until `Received_PartyDelete` or a new list removes it.
  if (!myBoardID) return;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Party_ListDelTitle"),
       .text = Text("IDS_Party_ListDelDesc"),
       .yes = Text("IDS_System_Button_Accept"),
       .onYes = [] { AskOnce(Request_Party_Board_Delete(CM_PARTY_BOARD_DELETE), NoCallbacks()); }});
}
