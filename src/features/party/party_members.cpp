// Appearance of the party's places and buttons.
#include "core/global_util.h"
#include "engine/base/unicode.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "features/party/the_party.h"
#include "features/party/ui_party_dungeon.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/windows/ui_world_map.h"

namespace {

// The greys are byte values divided by 255, so 120 gives about 0.47 and 194 about 0.76. The face
// of an offline member is therefore darker than his name, which has to stay readable.
constexpr Color colorOnline{1}, colorOffline_Face{120 / 255.0f, 120 / 255.0f, 120 / 255.0f, 1},
    colorOffline_Label{194 / 255.0f, 194 / 255.0f, 194 / 255.0f, 1};

// Position of the button that searches for more members, relative to the party's first free place.
constexpr Vec3 fillPlace{100, 0, 0};

// Shows the portrait of a class. Hides it if the tables lack the class.
void ShowFace(const SceneObject& view, std::int32_t heroClass, const Color& color) {
  const auto* look = TableManager::instance->tableResources.GetData(heroClass);
  Sprite& face = *view.Find("spt_bg_face")->Get<Sprite>();
  // The object is switched on or off before the early return. Otherwise the portrait of an earlier
  // class would stay visible when the new one has no row.
  face.Object().SetActive(look != nullptr);
  if (!look) return;
  CommonMethod::SetSprite(face, look->spriteName);
  face.color = color;
}

// Builds the caption of a free place. The number of the enum value becomes part of the text key,
// so a job with the value 2 reads IDS_PC_Job_2. Whoever reorders PARTY_REQUEST_CLASS has to change
// the text keys too.
std::string CaptionOf(const PartyInfo_Request& request) {
  if (request.job == PARTY_REQUEST_CLASS::NONE) return Text("IDS_MMO_Msg_Party_ReadyMatching");
  const std::string job = Text(fmt::format("IDS_PC_Job_{}", static_cast<int>(request.job)));
  return Text("IDS_Party_Notic_01", job);
}

} // namespace

// Clears the wanted classes, and hides and closes the board if there is one. It doesn't redraw the
// places itself, so they show the change only at the next call of SetPartyCommonUI.
void UI_Party_mmo::ForgetPartners() {
  request_Job = {};
  if (UI_WorldMap_SealStone::instance) UI_WorldMap_SealStone::instance->ResetKillSealStone();
  const auto board = PartyBoard();
  if (!board) return;
  board->SetVisible(false);
  UI_WorldMap::instance->ClosePartyList();
}

void UI_Party_mmo::FollowParty() {
  // This has to come first, because the places and the caption of the search button are drawn from
  // request_Job, which SettleRequests rewrites.
  SettleRequests();
  // The member whose menu is open may have left. The key is set back to 0 before the menu is
  // drawn, so that it doesn't refer to somebody who is gone.
  if (!MenuMember()) menuMember = 0;
  ShowPartyMenu();
  for (int index = 0; index < Party::places; ++index) {
    SetPartyCommonUI(index);
    if (IsDungeon) dungeonParty->Get<UI_Party_Dungeon>()->Show(index, TheParty().Members()[index]);
  }
  ShowHealth();
  VisibleButtonGroup();
}

// Updates the classes that the player wants. A class is removed once a hero of that class has joined. Only
// the host can want classes, for places that are free, and only until he stops the search.
void UI_Party_mmo::SettleRequests() {
  const Party& party = TheParty();
  // The keys of the previous call move to former, and the list is built anew. Only a key that
  // isn't in former counts as a newcomer, so a member who stays doesn't use up a wanted class at
  // each refresh.
  const auto former = std::exchange(shownMembers, {});
  for (const PartyMemberInfo& member : party.Members()) {
    if (member.IsEmpty()) continue;
    shownMembers.push_back(member.partyMemberKey);
    if (std::ranges::count(former, member.partyMemberKey) > 0) continue;
    // Only the first matching request is cleared. If the host wants two heroes of one class and
    // one joins, the other request remains.
    const auto met = std::ranges::find(request_Job, static_cast<std::uint32_t>(member.charType),
                                       &PartyInfo_Request::table_id);
    if (met != request_Job.end()) *met = {};
  }
  const bool isArena = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP;
  // Compares numbers, not keys: going from one member to two opens the tab, but one member
  // replaced by another between two calls doesn't.
  if (isArena && !IsDungeon && shownMembers.size() > former.size()) DisplayTabGroup(TAB_TYPE::PARTY);

  // Takes all requests out, so that the return below leaves none behind. The ones that still count
  // are put back by the loop.
  const auto wanted = std::exchange(request_Job, {});
  // The left side yields the old value and stores the new one, and only then is the right side
  // read. The result is true just once, when a search was running at the last call and isn't now.
  const bool hasStopped = std::exchange(hasSearched, party.IsSearching()) && !hasSearched;
  if (hasStopped || (party.Count() > 0 && !party.IsHost())) return;
  auto place = request_Job.begin();
  // Moves the remaining requests to free places and keeps their order. With requests in places 0
  // and 1 and a member now in place 0, they go to places 1 and 2. A request for which no free
  // place is left is dropped.
  for (const PartyInfo_Request& request : wanted) {
    if (request.table_id == 0) continue;
    while (place != request_Job.end() && !party.Members()[place - request_Job.begin()].IsEmpty()) ++place;
    if (place != request_Job.end()) *place++ = request;
  }
}

// Finds a place by the name of its object, so index 0 leads to Party_0. The result is dereferenced
// at once, so there must be an object for each index in use.
SceneObject& UI_Party_mmo::Slot(int index) const {
  return *partyInfoObject->Find(fmt::format("Party_{}", index));
}

// Draws one place, which has two views: "Object" for a member and "Add" for a free place. Just one
// of them is active. The wanted class is read only for a free place.
void UI_Party_mmo::SetPartyCommonUI(int index) {
  const PartyMemberInfo& member = TheParty().Members()[index];
  const SceneObject &slot = Slot(index), &view = *slot.Find("Object"), &place = *slot.Find("Add");
  slot.Find("Object")->SetActive(!member.IsEmpty());
  slot.Find("Add")->SetActive(member.IsEmpty());
  slot.Find("Search")->SetActive(member.IsEmpty() && TheParty().IsSearching());
  if (member.IsEmpty()) {
    const PartyInfo_Request& request = request_Job[index];
    place.Find("txt_name")->Get<Label>()->SetText(CaptionOf(request));
    ShowFace(place, static_cast<std::int32_t>(request.table_id), colorOnline);
    // The icon stands in for the portrait while no class is wanted, that is, while the id is 0.
    return place.Find("btn_icon1")->SetActive(request.table_id == 0);
  }
  Label& name = *view.Find("txt_name")->Get<Label>();
  name.SetText(EscapeMarkup(member.nickName));
  name.color = member.offline ? colorOffline_Label : colorOnline;
  ShowFace(view, member.charType, member.offline ? colorOffline_Face : colorOnline);
  view.Find("txt_bg_level")->Get<Label>()->SetText(fmt::to_string(member.level));
  view.Find("spt_host")->SetActive(member.host);
  // Somebody offline is already shown in grey, so the "away" mark is kept for members who are
  // online but elsewhere.
  view.Find("txt_away")->SetActive(!member.offline && !TheParty().IsHere(member));
}

// Sets the health bars without redrawing the places. A share of 0 hides the bar, and an offline
// member gets 0 whatever health was last recorded for him.
void UI_Party_mmo::ShowHealth() {
  for (int index = 0; index < Party::places; ++index) {
    const PartyMemberInfo& member = TheParty().Members()[index];
    const float share = member.offline ? 0 : Share(member.HP, member.MaxHP);
    ProgressBar& gauge = *Slot(index).Find("Object/HP_Gauge")->Get<ProgressBar>();
    gauge.Object().SetActive(share > 0);
    gauge.SetValue(share);
    // The dungeon's panel gets no values until a maximum above 0 is known.
    if (IsDungeon && member.MaxHP > 0) dungeonParty->Get<UI_Party_Dungeon>()->SetHp(member);
  }
}

void UI_Party_mmo::VisibleButtonGroup() {
  const Party& party = TheParty();
  const bool isAlone = party.Count() == 0, isSearching = party.IsSearching();
  const bool mayMake =
      isAlone && !isSearching && IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType());
  makeButton->Object().SetActive(mayMake);
  // The two buttons take turns. A player who is alone but searching sees the "leave" button, which
  // the next line disables because there is no party to leave.
  leaveButton->Object().SetActive(!mayMake);
  AllowTouch(*leaveButton, !isAlone, "IDS_System_Chat_Notice_005");
  // A host is refused only if his party is full, and any other member because he isn't the host.
  // That is why the reason can be chosen by IsHost alone.
  AllowTouch(*autoButton, isAlone || (party.IsHost() && !party.IsFull()),
             party.IsHost() ? "IDS_WhyNot_PartyFull" : "IDS_WhyNot_Leader");
  // A running search comes before wanted classes, because a tap on the button would then stop the
  // search.
  const char* caption = isSearching            ? "IDS_MMO_Msg_Party_Stop"
                        : PartyRequest_Dirty() ? "IDS_MMO_Msg_Party_Recruitment"
                                               : "IDS_MMO_Msg_Party_AutoMatching";
  Caption(autoButton->Object()).SetText(Text(caption));
  lobbyButton->Object().SetActive(!isAlone &&
                                  GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD);
  fillButton->Object().SetActive(MayFillUp());
  const auto free = std::ranges::find_if(party.Members(), &PartyMemberInfo::IsEmpty);
  // Puts the button 100 units along x from the first free place. If no place is free, the position
  // stays as it was, and MayFillUp has already hidden the button.
  if (free != party.Members().end())
    fillButton->Object().SetLocalPosition(
        Slot(static_cast<int>(free - party.Members().begin())).LocalPosition() + fillPlace);
  ChangeButton_PartyList();
}

// Disables the button that puts the party on the board if the party is there already.
void UI_Party_mmo::ChangeButton_PartyList() {
  const auto board = PartyBoard();
  AllowTouch(*makeButton, !board || !board->myBoardID, "IDS_WhyNot_OnBoard");
}
