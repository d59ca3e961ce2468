/*
 * Runs the window in which a player in a town picks another channel, and remembers the choice
 * until the next scene arrives. A tap on the button requests page 1; its answer opens the window
 * and fills the grid, and dragging near the end requests further pages. sendUpdateChannelList
 * marks that a page is expected, and currentPageNum decides which one is accepted. Confirming a
 * row sets channelChange and sends the request. A refusal clears that flag; otherwise
 * Enable_SceneChange uses it up and reports the success.
 */
#include "world/windows/ui_world_map_channel.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/widgets_by_path.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "protocol/account/channels.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_WorldMap_Channel);

namespace CM = CommonMethod;

namespace {

// The height that DragComplete assumes for one row when it turns a number of channels into a
// distance.
constexpr float CHANNEL_ITEM_HEIGHT = 40;

struct Load {
  std::string_view text;
  Color color;
};

// Text and colour for each level of traffic in a channel.
constexpr Load loads[] = {
    {"IDS_Server_Connect_1", FromRgb(255, 240, 160)},
    {"IDS_Server_Connect_2", FromRgb(75, 255, 100)},
    {"IDS_Server_Connect_3", FromRgb(255, 75, 75)},
    {"IDS_Server_Connect_3", FromRgb(255, 75, 75)},
};

// Texts for the results with which the server refuses a change of channel. Results count from 1.
constexpr std::string_view refusals[] = {"SysMsg_Error_Channel", "sMsg_Fail_exit_Channel",
                                         "SysMsg_Fail_in_Channel"};

// Serves both as the visible text and as the name of a row's object, by which UpdateUI recognises
// rows it has already made. Channel 7 gives "CH.7".
std::string NameOf(std::int32_t channel) {
  return fmt::format("CH.{}", channel);
}

bool InTown() {
  return IsPublicTown(GlobalUtil::GetApplicationLoaded_SceneType());
}

} // namespace

void UI_WorldMap_Channel::Describe(Kind<UI_WorldMap_Channel>& kind) {
  kind.Widget("ButtonChannels", &UI_WorldMap_Channel::button);
  kind.Widget("CurrentChannel", &UI_WorldMap_Channel::indicator);
  kind.Widget("CurrentChannel/lbl_ChanelID", &UI_WorldMap_Channel::indicatorLabel);
  kind.Operation("OnClick_ChannelList", &UI_WorldMap_Channel::OnClick_ChannelList);
}

void UI_WorldMap_Channel::Enable_SceneChange() {
  CloseEvent();
  SetShown(indicator, false);
  SetShown(button, InTown());
  if (IsGuildScene(GlobalUtil::GetApplicationLoaded_SceneType())) return;
  // The exchange comes before the test for a town, so the flag is also used up on arrival in a
  // field. Otherwise a later arrival in a town would announce an old change.
  if (std::exchange(channelChange, false) && InTown())
    StartRoutine(ShowDelayTooltip(Text("IDS_Channel_SelectSuccessDesc", std::to_string(selectChannelID))));
}

// Takes the text by value because the routine outlives the call: a reference to the caller's
// temporary string would dangle after the pause.
Routine UI_WorldMap_Channel::ShowDelayTooltip(std::string text) {
  co_await Seconds(0.5);
  CM::CreateEventOpenTooltip(text);
}

void UI_WorldMap_Channel::SetCurrentChannelID(std::int32_t id) {
  currentChannelID = id;
  // The id is stored in every scene, but a guild scene leaves the text of the label as it was.
  if (indicatorLabel && !IsGuildScene(GlobalUtil::GetApplicationLoaded_SceneType()))
    indicatorLabel->SetText(NameOf(id));
}

void UI_WorldMap_Channel::OnClick_ChannelList() {
  if (!InTown() || !GlobalUtil::IsCreateLocalPlayer() || channelListObject) return;
  // Without this reset, a reopened list would continue after the last page of the previous one and
  // keep its channels.
  DeleteChannelList();
  selectChannelID = 0;
  channelChange = false;
  RequestNextPage();
}

void UI_WorldMap_Channel::RequestNextPage() {
  Request_Channel_List request(WorldMap_CM_Protocol::LOBBY_CM_CHANNEL_LIST);
  // currentPageNum is the last page received, and 0 for a fresh list, so the first request is for
  // page 1.
  request.pageNo = static_cast<std::uint16_t>(currentPageNum + 1);
  AskToShow(*this, request);
  sendUpdateChannelList = true;
}

void UI_WorldMap_Channel::ReceiveChannelList(const Receive_Channel_List& page) {
  // Ignore the second answer to a double tap, and a page for a list that has been closed.
  if (!sendUpdateChannelList || page.pageNumber != currentPageNum + 1) return;
  sendUpdateChannelList = false;
  // Only the first page can be turned away here, since later ones find the window open. Nothing
  // has been stored at this point, so currentPageNum remains 0.
  if (!channelListObject && OpensTooLate()) return;
  currentPageNum = page.pageNumber;
  maxPageNumber = page.maxPageNumber;
  addChannelCount = static_cast<std::int32_t>(page.lst_info.size());
  std::ranges::transform(page.lst_info, std::back_inserter(channelInfos), ConvertChannelListInfo);
  if (!channelListObject) OpenList();
  UpdateUI();
}

// Any state outside 1 to 3 counts as the lowest level: state 2 becomes LEVEL3, while 0 and 7
// become LEVEL1. The result can therefore index the four entries of `loads`.
CHANNEL_TRAFFIC UI_WorldMap_Channel::ChannelTraffic(std::int32_t state) {
  return state >= 1 && state <= 3 ? CHANNEL_TRAFFIC{state} : CHANNEL_TRAFFIC::LEVEL1;
}

ChannelListInfo UI_WorldMap_Channel::ConvertChannelListInfo(const CSPACKET_CHANNELINFO& channel) {
  return {static_cast<std::int32_t>(channel.channelID), ChannelTraffic(channel.state)};
}

void UI_WorldMap_Channel::OpenList() {
  channelListObject = LoadTemplate("Prefabs/InGame/ChannelList")->CopyUnder(Object());
  SceneObject& window = *channelListObject;
  window.name = "ChannelList";
  FindWidget<ScrollView>(window, "Frame/ScrollView")->dragFinished.Set([this] { DragComplete(); });
  FindWidget<Button>(window, "Frame/spt_Close")->click.Set([this] { OnClick_Close(); });
  CM::UpdateUILabel(window, "Frame/spt_CurrentChannel/lbl_Channel", NameOf(currentChannelID));
  HideChat(true);
  Stack(UI_POPUP_STATE::CHANNEL_POPUP, {this, &UI_WorldMap_Channel::CloseEvent});
}

void UI_WorldMap_Channel::UpdateUI() {
  const Ref<GridLayout> grid = FindWidget<GridLayout>(*channelListObject, "Frame/ScrollView/Grid");
  const Ref<SceneObject> layout = LoadTemplate("Prefabs/InGame/UI_ChannelSelectItem");
  if (!grid || !layout) return;
  for (const ChannelListInfo& channel : channelInfos) {
    // channelInfos holds the channels of all pages so far, so rows from earlier pages are met
    // again and must be skipped. The player's own channel gets no row.
    if (channel.channelID == currentChannelID || grid->Object().Find(NameOf(channel.channelID))) continue;
    SetChannelItemInfo(channel, *layout->CopyUnder(grid->Object()));
  }
  grid->Reposition();
}

void UI_WorldMap_Channel::SetChannelItemInfo(const ChannelListInfo& channel, SceneObject& item) {
  // UpdateUI searches for this name when the next page arrives. Without it, the row would be added
  // a second time.
  item.name = NameOf(channel.channelID);
  CM::UpdateUILabel(item, "lbl_Channel", item.name);
  const Load& load = loads[static_cast<std::size_t>(channel.traffic)];
  const Ref<Label> state = FindWidget<Label>(item, "lbl_ChannelState");
  state->SetText(Text(load.text));
  state->color = load.color;
  // Captures the id by value, because `channel` refers to an element of channelInfos, which moves
  // when the vector grows and disappears when it is cleared.
  FindWidget<Button>(item, "btn_ChannelMove")->click.Set([this, id = channel.channelID] {
    OnClickMoveChannel(id);
  });
}

// Requests the next page when less than half of the last one is still below the visible part.
void UI_WorldMap_Channel::DragComplete() {
  if (sendUpdateChannelList || currentPageNum >= maxPageNumber) return;
  const Ref<ScrollView> list = FindWidget<ScrollView>(*channelListObject, "Frame/ScrollView");
  // If the visible part begins at y = -200 and the content at y = -350, 150 units are still below.
  // After a page of 10 channels the limit is 40 * 10 / 2 = 200, so the next page is requested;
  // after a page of 6 it is 120, and nothing happens.
  const float below = list->ClippedPanel()->Region().y - list->Bounds().y;
  if (below < CHANNEL_ITEM_HEIGHT * static_cast<float>(addChannelCount) / 2) RequestNextPage();
}

void UI_WorldMap_Channel::OnClickMoveChannel(std::int32_t channelID) {
  selectChannelID = channelID;
  CM::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_Channel_SelectTitle"),
                                        .text = Text("IDS_Channel_SelectDesc", std::to_string(channelID)),
                                        .yes = Text("IDS_System_Button_Accept"),
                                        .no = Text("IDS_System_Button_Cancel"),
                                        .onYes = [] {
                                          // Goes through `instance` and tests it, instead of
                                          // capturing `this`, so the question holds no pointer to
                                          // the panel while it waits for an answer.
                                          if (instance) instance->SendChannelChange();
                                        }});
}

void UI_WorldMap_Channel::SendChannelChange() {
  // Closing the window doesn't clear this flag or selectChannelID, because Enable_SceneChange
  // needs both for its message.
  channelChange = true;
  Request_Channel_Change request(WorldMap_CM_Protocol::LOBBY_CM_CHANNEL_CHANGE);
  request.channelID = static_cast<std::uint32_t>(selectChannelID);
  SendRequest(request);
  OnClick_Close();
}

void UI_WorldMap_Channel::ReceiveChannelChange(const Receive_Channel_Change& answer) {
  // Success needs nothing here: channelChange stays set until the change of scene.
  if (answer.result == 0) return;
  channelChange = false;
  // Results above 3 have no text and are passed over silently, but the change has still been
  // called off above.
  if (answer.result <= std::size(refusals)) ShowTooltipText(refusals[answer.result - 1]);
}

void UI_WorldMap_Channel::Channel_Full_Popup() {
  CM::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Channel_SelectFailTitle"), .text = Text("IDS_Channel_SelectFailDesc01")});
}

void UI_WorldMap_Channel::OnClick_Close() {
  CloseOwn(byCloseEvent);
}

void UI_WorldMap_Channel::CloseEvent() {
  Unstack();
  // Cleared even if no window is open, so that a page still on its way doesn't open the list again
  // after a change of scene.
  sendUpdateChannelList = false;
  if (!channelListObject) return;
  // Empties the member before the object is destroyed, so channelListObject no longer refers to
  // the window while it is being taken down.
  std::exchange(channelListObject, {})->Destroy();
  HideChat(false);
}

void UI_WorldMap_Channel::DeleteChannelList() {
  currentPageNum = maxPageNumber = 0;
  channelInfos.clear();
}
