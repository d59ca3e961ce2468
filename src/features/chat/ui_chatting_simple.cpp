/*
 * Draws the small chat strip: the last three lines in one label, a button that hides them, and the
 * panels for quick messages and their editor. UI_Chatting calls UpdateSimpleMessage when new lines
 * have arrived or the size of the chat changes; each call builds the whole text again from the
 * ChattingManager. The panels are opened and closed through ShowPanels, which keeps the order that
 * saving edited messages needs.
 */
#include "features/chat/ui_chatting_simple.h"

#include "core/settings/edition.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/edge_anchor.h"
#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"
#include "features/chat/chat_look.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/quick_messages.h"
#include "features/chat/ui_chatting.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Chatting_Simple);

using enum e_chatting_type;
using enum e_chat_systemMsg_type;

namespace {

// Number of rows in the strip, and also the number of lines requested from the ChattingManager.
constexpr std::size_t SIMPLE_LINE_COUNT = 3;

// Returns the key of the title in front of a line, or "" if there is none.
std::string_view TitleOf(const ChatMessage& line) {
  switch (line.m_chat_type) {
    case CHATTING_COMMON:
      return "IDS_System_Chat_Head_001";
    case CHATTING_PARTY:
      return "IDS_System_Chat_Head_002";
    case CHATTING_GUILD:
      return "IDS_System_Chat_Head_003";
    case CHATTING_WHISPER:
      return "IDS_System_Chat_Head_004";
    case CHATTING_SYSTEM:
      return "IDS_System_Chat_Head_005";
    case CHATTING_SYSTEM_GUILD:
      // News about a change of the occupation rank carries the same title as the guild's own chat;
      // other guild news has a separate one.
      return line.m_system_msg_type == CHAT_SYSTEM_MSG_GUILD_OCCUPY_RANK_CHANGE ? "IDS_System_Chat_Head_003"
                                                                                : "IDS_System_Chat_Head_006";
    case CHATTING_SYSTEM_CONNECT:
      return line.m_system_msg_type == CHAT_SYSTEM_MSG_CONNECT_FRIEND ? "IDS_Chat_FriendTitle"
                                                                      : "IDS_Chat_GuildTitle";
    default:
      return "";
  }
}

// Returns the line for the strip, with its title or its speaker. All colour tags are closed, or the line
// would also colour the next one.
std::string StripText(const ChatMessage& line) {
  // Lines from the game itself have no speaker, so they get a title but no nickname.
  const bool isOfGame = line.m_chat_type == CHATTING_SYSTEM || line.m_chat_type == CHATTING_SYSTEM_GUILD ||
                        line.m_chat_type == CHATTING_SYSTEM_CONNECT;
  const std::string_view title = TitleOf(line);
  std::string head = title.empty() ? "" : Text(title) + " ";
  // A party line from Bo starts with the party title, a space and "Bo: ". The nickname is escaped
  // so that markup in it doesn't act as a tag.
  if (!isOfGame) head += EscapeMarkup(line.m_user_nick) + ": ";
  return InColour(GetChatTextColor(line.m_chat_type, line.m_system_msg_type), head) + ColouredText(line);
}

} // namespace

void UI_Chatting_Simple::Describe(Kind<UI_Chatting_Simple>& kind) {
  using Self = UI_Chatting_Simple;
  kind.Widget("Btn_Group_SimpleChat", &Self::groupSimpleChatButton);
  kind.Widget("Btn_Group_SimpleChat/Panel_Text_Field/lb_text_field", &Self::textFieldLabel);
  kind.Widget("Btn_ChatOnOff/lbl_chatonoff", &Self::onOffLabel);
  kind.Widget("Btn_messageCommend", &Self::quickButton);
  kind.Widget("Btn_messageCommend/InputLimit", &Self::inputLimit);
  kind.Widget("Panel_MessageCommend/Group_MessageCommend", &Self::messageCommand);
  kind.Widget("Panel_Edit_MessageCommend/Group_Edit_MessageCommend", &Self::editCommand);
  kind.Operation("OnClickChattingOnOff", &Self::OnClickChattingOnOff);
  kind.Operation("OnClick_InputLimit", &Self::OnClick_InputLimit);
  kind.Operation("OnClick_CloseMessageCommend", &Self::OnClick_CloseMessageCommend);
  kind.Operation("OnClick_OpenEditMessageCommend", &Self::OnClick_OpenEditMessageCommend);
  kind.Operation("OnClick_CloseEditMessageCommend", &Self::OnClick_CloseEditMessageCommend);
}

void UI_Chatting_Simple::OnCreate() {
  // The label names what the next click does. It starts with "close", which fits a strip whose
  // text is visible.
  onOffLabel->SetText(Text("IDS_Chatbutton_Close"));
  if (IsKwEdition()) LayOutForKw();
}

// Call this once: the bottom edge is moved relative to its current place, so a second call would
// lower the strip by another 9. The other positions and the widths are absolute.
void UI_Chatting_Simple::LayOutForKw() {
  constexpr float lower = 9;
  Object().Get<EdgeAnchor>()->bottom -= lower;
  quickButton->SetLocalPosition({-265, 156, 0});
  const auto plate = groupSimpleChatButton->Get<Widget>();
  plate->SetSize({456, plate->Size().y}); // behind the wider text
  groupSimpleChatButton->Get<TouchArea>()->SetRect(Vec2(0), {440, 85});
  const auto field = textFieldLabel->Object().GetAbove<Panel>();
  field->SetRegion(field->Center(), {500, field->Size().y});
  textFieldLabel->Object().SetLocalPosition({-220, -45, 0});
  textFieldLabel->SetSize({440, 84});
}

// Closes both panels, so that they aren't still open when the strip comes back.
void UI_Chatting_Simple::OnDisable() {
  ShowPanels(false, false);
}

// Shows the oldest line at the top. While there are fewer than three, the upper rows are empty.
void UI_Chatting_Simple::UpdateSimpleMessage() {
  const auto lines = ChattingManager::instance->GetLastMessage(CHATTING_ALL, SIMPLE_LINE_COUNT);
  std::string text;
  // Slot 0 is the newest line, so the loop runs 2, 1, 0. With two lines, slot 2 adds only a line
  // break, slot 1 the older line and a break, and slot 0 the newest line. The text thus always has
  // three rows, and the newest stays at the bottom. The decrement sits in the condition because an
  // unsigned slot can't fall below 0 to end the loop.
  for (std::size_t slot = SIMPLE_LINE_COUNT; slot-- > 0;) {
    if (slot < lines.size()) text += StripText(*lines[slot]);
    if (slot > 0) text += '\n';
  }
  textFieldLabel->SetText(text);
  inputLimit->SetActive(UI_Chatting::IsLevelTooLow());
}

// The state is read before the switch, so the label gets the opposite action: hiding the text
// makes it say "open".
void UI_Chatting_Simple::OnClickChattingOnOff() {
  const bool isShown = groupSimpleChatButton->Active();
  groupSimpleChatButton->SetActive(!isShown);
  onOffLabel->SetText(Text(isShown ? "IDS_Chatbutton_Open" : "IDS_Chatbutton_Close"));
}

// The level is checked at the click, because the mark may date from the last new line. If the
// level is high enough, the click toggles the quick messages and closes the editor.
void UI_Chatting_Simple::OnClick_InputLimit() {
  inputLimit->SetActive(UI_Chatting::IsLevelTooLow());
  if (inputLimit->Active()) return UI_Chatting::ShowRequiredLevel();
  ShowPanels(!messageCommand->Object().Active(), false);
}

void UI_Chatting_Simple::OnClick_CloseMessageCommend() {
  ShowPanels(false, false);
}

void UI_Chatting_Simple::OnClick_OpenEditMessageCommend() {
  ShowPanels(false, true);
}

// Leaving the editor leads back to the quick messages, whose buttons then read the saved texts.
void UI_Chatting_Simple::OnClick_CloseEditMessageCommend() {
  ShowPanels(true, false);
}

// Passing false twice closes both panels. No call here asks for both at once.
void UI_Chatting_Simple::ShowPanels(bool quick, bool edit) {
  SetShown(editCommand, edit); // first, because hiding the editor saves the texts that the buttons read
  SetShown(messageCommand, quick);
  if (quick) CommonMethod::PlayUITween(messageCommand->Object(), false);
  if (edit) CommonMethod::PlayUITween(editCommand->Object(), false);
}
