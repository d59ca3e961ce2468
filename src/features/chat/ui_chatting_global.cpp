/*
 * Runs the chat page shared by all servers: it sends typed lines through its own GameChatSdk
 * connection and shows the history of CHATTING_GLOBAL_COMMON, which the ChattingManager keeps.
 * UI_Chatting calls InitChatting at its own creation and connects when the player opens the chat
 * window.
 */
#include "features/chat/ui_chatting_global.h"

#include "engine/widgets/input_field.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/typed_text.h"
#include "features/chat/ui_chatting.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_Chatting_Global);

void UI_Chatting_Global::Describe(Kind<UI_Chatting_Global>& kind) {
  using Self = UI_Chatting_Global;
  kind.Widget("Input_Field/Input", &Self::inputMessage);
  kind.Widget("Input_Field/InputLimit", &Self::inputLimit);
  kind.Widget("Scroll View", &Self::scrollview);
  kind.Operation("OnClickInputOk", &Self::OnClickInputOk);
  kind.Operation("OnClick_InputLimitChat", &Self::OnClick_InputLimitChat);
}

void UI_Chatting_Global::InitChatting() {
  gameChat.Initialize([this] { SetInputLimit(); });
}

void UI_Chatting_Global::Forget() {
  gameChat.DisconnectChatServer();
  inputMessage->SetText("");
}

void UI_Chatting_Global::OnCreate() {
  listView.Init(scrollview, []() -> const ChatHistory& {
    return ChattingManager::instance->HistoryOf(e_chatting_type::CHATTING_GLOBAL_COMMON);
  });
  // Row 1 holds the rules for this page. The list is set up before this, so it works even if the
  // row is missing.
  const auto* rules = TableManager::instance->tableDataChat.GetData(1);
  if (!rules) return;
  inputMessage->SetHint(Text(rules->default_input_text));
  inputMessage->limit = rules->word_limit;
}

void UI_Chatting_Global::OnEnable() {
  SetInputLimit();
  gameChat.UpdateUserData();
}

void UI_Chatting_Global::SetInputLimit() {
  inputLimit->SetActive(UI_Chatting::IsLevelTooLow());
}

// A line that couldn't be sent makes the callback return false, so that SayTyped can report it and
// the text stays in the field.
void UI_Chatting_Global::OnClickInputOk() {
  std::string text = inputMessage->Text();
  const bool isDone = UI_Chatting::instance->SayTyped(text, [this](const std::string& line) {
    const bool isSent = gameChat.SendChatMessage(AsSent(line));
    if (!isSent) ShowTooltipText("IDS_Chat_ServerNotConnect");
    return isSent;
  });
  if (isDone) text.clear();
  inputMessage->SetText(text);
  // Handles waiting lines now instead of at the next half-second update.
  UI_Chatting::instance->UpdateChatting();
}

void UI_Chatting_Global::OnClick_InputLimitChat() {
  if (UI_Chatting::IsLevelTooLow()) UI_Chatting::ShowRequiredLevel();
}
