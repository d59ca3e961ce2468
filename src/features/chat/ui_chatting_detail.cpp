/*
 * Runs the window of the server's chat: it shows lines, whisper partners or blocked players in one
 * of three lists, and passes on typed text, channel changes, the megaphone choice and shared
 * places. The open tab, the whisper partner and the megaphone are kept in UI_Chatting, which must
 * exist before this code runs. Tab changes made here go through SetTab, which brings the tab
 * header, the input field and the visible list into line with that shared state. UI_Chatting calls
 * EnableRefreshScroll once it has opened the window, and UpdateScroll from its repeating update.
 */
#include "features/chat/ui_chatting_detail.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_partner_rows.h"
#include "features/chat/chat_requests.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/ui_chatting.h"
#include "features/shop/go_shop.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/social/guild_data.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Chatting_Detail);

using enum e_chatting_type;
using Phone = UI_Chatting::MEGAPHONEMODE;

namespace {

constexpr std::int32_t normalMegaphone = 55100078, specialMegaphone = 55100077;
// Highest channel as the player types it. Channels are sent counting from 0, so 999 goes out as
// 998.
constexpr int lastChannel = 999;
constexpr Vec2 partnerPadding{0, 7};

UI_Chatting& Chat() {
  return *UI_Chatting::instance;
}

// Always returns true, so that a check can show its message and refuse in one expression.
bool RefuseTab(std::string_view reason) {
  ShowTooltipText(reason);
  return true;
}

// Tabs with a value below 1 share the rules of row 1. The result can be null if the table has no
// such row.
const TableDataChat* RulesOf(e_chatting_type tab) {
  return TableManager::instance->tableDataChat.GetData(std::max(static_cast<std::int32_t>(tab), 1));
}

// The key with "Normal" in it belongs to the state without a megaphone; NORMAL_MEGAPHONE uses the
// "Area" key.
std::string_view NameOfPhone(Phone mode) {
  return mode == Phone::SPECIAL_MEGAPHONE  ? "IDS_WorldMegaphone_ChatName"
         : mode == Phone::NORMAL_MEGAPHONE ? "IDS_AreaMegaphone_ChatName"
                                           : "IDS_NormalMegaphone_ChatName";
}

// Writing without a megaphone is possible at any time, so NONE returns before the bag is searched.
// The item picked for it in the line below is then unused.
bool HasPhone(Phone mode) {
  const std::int32_t item = mode == Phone::SPECIAL_MEGAPHONE ? specialMegaphone : normalMegaphone;
  return mode == Phone::NONE ||
         GameItem::instance->GetItemCount(ProductType::MaterialItem, item,
                                          {.ignoresWorn = false, .ignoresLocked = false}) > 0;
}

// The count and the rows come from callbacks instead of a copy of the data, so a later Reset or
// Refresh can work with the current entries. All members are set before Init is called.
void InitList(CUIListView& list, Ref<SceneObject> scroll, std::string_view row, std::function<int()> count,
              std::function<void(int, SceneObject&)> fill) {
  list.m_ItemList = scroll;
  list.m_Item = LoadTemplate(row);
  list.OnGetItemCount = std::move(count);
  list.OnUpdateItem = std::move(fill);
  list.Init();
}

} // namespace

void UI_Chatting_Detail::Describe(Kind<UI_Chatting_Detail>& kind) {
  using Self = UI_Chatting_Detail;
  kind.Widget("Input_Field/Input", &Self::inputMessage);
  kind.Widget("Input_Field/InputLimit", &Self::inputLimit);
  kind.Widget("Input_Channel", &Self::channelInput);
  kind.Widget("Group_Tab", &Self::tabs);
  kind.Widget("Group_Tab/Tab_Whisper/icon_arrow", &Self::whisperBackIcon);
  kind.Widget("Group_Tab/Tab_Whisper/LB_text", &Self::whisperTabLabel);
  kind.Widget("Scroll View", &Self::chatScroll);
  kind.Widget("Scroll View_Whisper", &Self::whisperListScroll);
  kind.Widget("Scroll View_Block", &Self::blockListScroll);
  kind.Widget("MegaPhoneSelect", &Self::megaphoneSelectObject);
  kind.Widget("Btn_MegaPhone/lbl", &Self::megaphoneLabel);
  kind.Operation("OnClickTab", &Self::OnClickTab);
  kind.Operation("OnClickInputOk", &Self::OnClickInputOk);
  kind.Operation("OnClick_ChangeChannel", &Self::OnClick_ChangeChannel);
  kind.Operation("OnClick_InputLimitChat", &Self::OnClick_InputLimitChat);
  kind.Operation("OnClickMegaPhone", &Self::OnClickMegaPhone);
  kind.Operation("SelectMegaPhone", &Self::SelectMegaPhone);
  kind.Operation("OnMegaPhoneSelectStands", &Self::OnMegaPhoneSelectStands);
  kind.Operation("OnClick_CharPosSharing", &Self::OnClick_CharPosSharing);
}

void UI_Chatting_Detail::OnCreate() {
  tabs->InitTab("window/frame_23", "window/frame_23");
  InitLists();
}

// The callbacks hold a reference to the ChattingManager, so it must outlive these lists. The list
// of lines gets ShownLines as its source and therefore needs no new setup when the tab or the
// partner changes.
void UI_Chatting_Detail::InitLists() {
  ChattingManager& chat = *ChattingManager::instance;
  listView.Init(chatScroll, [this]() -> const ChatHistory& { return ShownLines(); });
  whisperListView.m_ItemPadding = partnerPadding;
  InitList(
      whisperListView, whisperListScroll, "Prefabs/Chatting/Slot_ChatWhisper",
      [&chat] { return static_cast<int>(chat.GetCountWhisperId_number()); },
      [&chat](int index, SceneObject& row) {
        row.Get<UI_ChattingSlot_WhisperList>()->InitWhisperList(
            *chat.GetWhisperId_number(static_cast<std::size_t>(index)));
      });
  InitList(
      blockListView, blockListScroll, "Prefabs/Chatting/Slot_ChatBlock",
      [&chat] { return static_cast<int>(chat.GetBlackListCount()); },
      [&chat](int index, SceneObject& row) {
        row.Get<UI_Chatting_BlockSlot>()->InitBlockList(
            chat.GetBlackListData(static_cast<std::size_t>(index)));
      });
}

// The megaphone is reset before the selector is hidden, because HideMegaPhoneSelect writes the
// label from the current mode. In the other order the label would still name the previous
// megaphone.
void UI_Chatting_Detail::OnEnable() {
  SetChannel(channelId);
  Chat().megaPhoneMode = Phone::NONE;
  HideMegaPhoneSelect();
  inputLimit->SetActive(UI_Chatting::IsLevelTooLow());
}

// UI_Chatting has already set the tab by itself. Going through SetTab as well drops an old whisper
// partner and updates the header, the hint and the list.
void UI_Chatting_Detail::EnableRefreshScroll() {
  SetTab(CHATTING_ALL);
}

const ChatHistory& UI_Chatting_Detail::ShownLines() const {
  const ChattingManager& chat = *ChattingManager::instance;
  if (Chat().curTab != CHATTING_WHISPER) return chat.HistoryOf(Chat().curTab);
  // Without a partner this asks for the conversation with an empty name; SetTab shows the list of
  // partners in that case, not these lines.
  return chat.ConversationWith(Chat().selectUserData ? Chat().selectUserData->user_nick : "");
}

// The tab for whispers lists the partners until the player has chosen one.
void UI_Chatting_Detail::SetTab(e_chatting_type tab) {
  // The tab is stored first, because the hint and ShownLines read it from there. The partner is
  // dropped before the label and the icon are set, so both return to their state without a
  // partner.
  Chat().curTab = tab;
  if (tab != CHATTING_WHISPER) LeaveConversation();
  const auto& partner = Chat().selectUserData;
  tabs->SetInvenTab(static_cast<int>(tab));
  whisperTabLabel->SetText(partner ? partner->user_nick : Text("IDS_System_Chat_Title_005"));
  whisperBackIcon->SetActive(partner.has_value());
  SetDefaultInputMessageField();
  if (tab == CHATTING_WHISPER && !partner) {
    SetScrollType(e_chatting_scroll_type::WHISPER_LIST);
    whisperListView.Reset();
  } else if (tab == CHATTING_BLACK_LIST) {
    SetScrollType(e_chatting_scroll_type::BLOCK_SLOT);
    blockListView.Reset();
  } else {
    SetScrollType(e_chatting_scroll_type::CHAT);
    listView.Show();
  }
}

// Also clears the input, because the player has typed its text for this partner only.
void UI_Chatting_Detail::LeaveConversation() {
  // The input is cleared only if there was a partner. A draft typed in the party tab, for example,
  // survives a change to the guild tab.
  if (std::exchange(Chat().selectUserData, std::nullopt)) inputMessage->SetText("");
}

// Shows exactly one of the three lists. UpdateScroll relies on this: it finds the list to update
// by checking which one is active.
void UI_Chatting_Detail::SetScrollType(e_chatting_scroll_type type) {
  chatScroll->SetActive(type == e_chatting_scroll_type::CHAT);
  whisperListScroll->SetActive(type == e_chatting_scroll_type::WHISPER_LIST);
  blockListScroll->SetActive(type == e_chatting_scroll_type::BLOCK_SLOT);
}

// The old partner is compared before he is replaced, so reopening the same conversation keeps the
// draft. The new one must be stored before SetTab, which would otherwise show the list of
// partners. The last call is made for its message alone: the conversation opens even if the level
// is too low to write.
void UI_Chatting_Detail::OpenConversation(const ChatUserInfoData& partner) {
  const auto& before = Chat().selectUserData;
  if (before && before->user_nick != partner.user_nick) LeaveConversation();
  Chat().selectUserData = partner;
  SetTab(CHATTING_WHISPER);
  Chat().RefusedByWhisperLevel();
}

// The list of blocked players isn't updated here, but through UpdateBlockListScroll.
void UI_Chatting_Detail::UpdateScroll() {
  if (chatScroll->Active()) listView.Update();
  if (whisperListScroll->Active()) whisperListView.Refresh();
}

// The party and guild checks come before SetTab, so a refused click leaves the open tab as it was.
// SetTab keeps the partner when the whisper tab is chosen, which is why a click on that tab has to
// leave the conversation here.
void UI_Chatting_Detail::OnClickTab(int tab) {
  const e_chatting_type chosen{tab};
  if (chosen == CHATTING_PARTY && !UI_Chatting::IsInParty())
    return ShowTooltipText("IDS_System_Chat_Notice_005");
  if (chosen == CHATTING_GUILD && !GuildData::IsGuild()) return ShowTooltipText("IDS_System_Chat_Notice_006");
  if (chosen == CHATTING_WHISPER) LeaveConversation(); // return to the list of partners
  SetTab(chosen);
}

// The hint lasts until SetDefaultInputMessageField runs again, which happens at each call of
// SetTab.
void UI_Chatting_Detail::SetHint(std::string_view text) {
  inputMessage->SetHint(text);
}

// If whispering is refused, the reason takes the place of the usual hint. Without a row of rules,
// the previous hint and word limit stay.
void UI_Chatting_Detail::SetDefaultInputMessageField() {
  const auto* rules = RulesOf(Chat().curTab);
  if (!rules) return;
  const std::string refusal = Chat().WhisperRefusal();
  inputMessage->SetHint(refusal.empty() ? Text(rules->default_input_text) : refusal);
  inputMessage->limit = rules->word_limit;
}

void UI_Chatting_Detail::ClearInput() {
  inputMessage->SetText("");
  channelInput->SetText("");
}

void UI_Chatting_Detail::OnClickInputOk() {
  // The checks stop at the first refusal, so the player gets one message at most. A refused text
  // is discarded.
  if (Chat().RefusedByPunishment() || Chat().RefusedByWhisperLevel() || IsRefusedHere())
    return inputMessage->SetText("");
  std::string text = inputMessage->Text();
  // SayTyped may change the text. If the player can try again, the field gets the text back as
  // SayTyped left it.
  if (Chat().SayTyped(text, [](const std::string& line) { return Chat().SetMyChat(line); })) text.clear();
  inputMessage->SetText(text);
}

bool UI_Chatting_Detail::IsRefusedHere() const {
  const e_chatting_type tab = Chat().curTab;
  if (tab == CHATTING_BLACK_LIST) return RefuseTab("IDS_System_Chat_Blacklist");
  if (tab == CHATTING_SYSTEM) return RefuseTab("IDS_System_Chat_Notice_014");
  return tab == CHATTING_WHISPER && !Chat().selectUserData && RefuseTab("IDS_System_Chat_Notice_015");
}

void UI_Chatting_Detail::SetChannel(int id) {
  channelId = id;
  // Players see channels counted from 1: id 0 is shown as 1.
  channelInput->SetHint(Text("IDS_System_Chat_Title_007", id + 1));
}

// An input that fails the message check is cleared, while a number out of range stays in the field
// to be corrected. Typing 5 sends 4; the hint names the new channel only after SetChannel(4) has
// been called.
void UI_Chatting_Detail::OnClick_ChangeChannel() {
  int channel = 0;
  if (!ChattingManager::CheckPossibleMessage(channelInput->Text())) return channelInput->SetText("");
  if (!ReadNumber(channelInput->Text(), channel) || channel < 1 || channel > lastChannel)
    return ShowTooltipText("IDS_System_Chat_Notice_012");
  SendChangeChatChannel(static_cast<std::uint32_t>(channel - 1));
  channelInput->SetText("");
}

void UI_Chatting_Detail::OnClick_InputLimitChat() {
  // The level is checked again, because inputLimit is only updated when the window is enabled and
  // the player may have levelled up since.
  if (UI_Chatting::IsLevelTooLow()) UI_Chatting::ShowRequiredLevel();
}

// A second click closes the selector. The back entry calls the same closing method, so going back
// also plays the shrinking.
void UI_Chatting_Detail::OnClickMegaPhone() {
  if (megaphoneSelectObject->Active()) return OffMegaPhoneSelect();
  megaphoneSelectObject->SetActive(true);
  megaphoneSelectObject->Get<ScaleTween>()->Restart();
  megaphoneEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_Chatting_Detail::OffMegaPhoneSelect});
}

void UI_Chatting_Detail::SelectMegaPhone(int mode) {
  const Phone chosen{mode};
  // A megaphone that the player doesn't own becomes NONE, and the difference from his choice leads
  // to the question about the shop. Choosing NONE itself never asks.
  Chat().megaPhoneMode = HasPhone(chosen) ? chosen : Phone::NONE;
  if (chosen != Chat().megaPhoneMode)
    AskPlayer({.text = Text("IDS_NonMegaphone_ItemMsg"), .yes = "IDS_Shop_Move_Button_01", .onYes = [] {
                 CommonMethod::GoShop(false, materialCategory);
               }});
  OffMegaPhoneSelect();
}

void UI_Chatting_Detail::OnClickSelectMegaPhoneNone() {
  SelectMegaPhone(static_cast<int>(Phone::NONE));
}

// Shrinks the megaphone selector, which is hidden once it has shrunk.
void UI_Chatting_Detail::OffMegaPhoneSelect() {
  // A selector that is already hidden has nothing to shrink, but the label must still follow the
  // mode that SelectMegaPhone may have just set.
  if (!megaphoneSelectObject->Active()) return HideMegaPhoneSelect();
  megaphoneSelectObject->Get<ScaleTween>()->PlayReverse();
}

void UI_Chatting_Detail::OnMegaPhoneSelectStands() {
  // Factor 0 is the shrunk end of the tween. At the other end the selector has just opened and
  // must stay.
  if (megaphoneSelectObject->Get<ScaleTween>()->Factor() == 0) HideMegaPhoneSelect();
}

void UI_Chatting_Detail::HideMegaPhoneSelect() {
  megaphoneEntry.Remove();
  megaphoneSelectObject->SetActive(false);
  megaphoneLabel->SetText(Text(NameOfPhone(Chat().megaPhoneMode)));
}

// A place can only be shared with the channel or the party. From any other tab, it would go to everybody.
void UI_Chatting_Detail::OnClick_CharPosSharing() {
  const e_chatting_type tab = Chat().curTab;
  const bool isPrivate = tab == CHATTING_GUILD || tab == CHATTING_WHISPER;
  if (isPrivate || GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY)
    return ShowTooltipText("SysMsg_Location_NotNotice");
  // The request is filled in before the question appears and is captured by value. The answer thus
  // applies to the tab in which the player clicked, even if he changes tabs meanwhile.
  Request_Position_Sharing request(WorldMap_CM_Protocol::CM_POSITION_SHARING);
  request.nChatType = ChattingManager::GetChatTabType_Server(tab);
  AskPlayer({.title = "IDS_Share_Location",
             .text = Text("IDS_Share_Location_Notic"),
             .onYes = [request]() mutable { SendRequest(request); }});
}
