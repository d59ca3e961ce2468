/*
 * Stores the quick messages and runs the two panels that send and edit them. The load and save
 * functions at the top are the only access to the stored texts, and both panels read them again
 * whenever they are enabled. A button tells a tap from a long press by the flags that `OnPress`,
 * `OnFrame` and `OnRelease` leave for `SendPriviewChatMessage`. All sending ends in
 * `UI_Chatting::SetMyChat`, so the chat must exist while these panels are in use.
 */
#include "features/chat/quick_messages.h"

#include "engine/base/game_time.h"
#include "engine/base/pattern.h"
#include "engine/drawing/text_layout.h"
#include "engine/host/store.h"
#include "engine/scene/kind.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_look.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/typed_text.h"
#include "features/chat/ui_chatting.h"
#include "player/store_key.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "world/windows/ui_speech_bubble.h"

COMPONENT(UI_ChatMessageCmdButton);
COMPONENT(UI_ChatMessageCommend);
COMPONENT(UI_ChatEditMessageCmd);

namespace {

constexpr double pressTime = 0.5;
// `InitMessageCmd_All` deletes this many texts, while the panels go by the length of their own
// lists. A longer list would keep its last texts after a reset.
constexpr std::size_t EDIT_MESSAGE_MAX = 5;

// Returns the name of the whisper partner or the group that reads the open tab.
std::string Listeners() {
  const UI_Chatting& chat = *UI_Chatting::instance;
  // A whisper tab without a chosen partner falls through to the last title below.
  if (chat.curTab == e_chatting_type::CHATTING_WHISPER && chat.selectUserData)
    return chat.selectUserData->user_nick;
  return Text(chat.curTab == e_chatting_type::CHATTING_PARTY   ? "IDS_System_Chat_Title_003"
              : chat.curTab == e_chatting_type::CHATTING_GUILD ? "IDS_System_Chat_Title_004"
                                                               : "IDS_System_Chat_Title_002");
}

std::string KeyOf(std::size_t number) {
  // Keys count from 1: message 0 is stored under "chatEditCmd1", separately for each account.
  return StoreKey(fmt::format("chatEditCmd{}", number + 1), KeyOwner::Account);
}

} // namespace

std::string LoadMessageCmd(std::size_t number) {
  static const Pattern sentBracket("\\[\\[##\\]");
  const std::string stored =
      Store().GetText(KeyOf(number), fmt::format("IDS_System_Chat_Default_00{}", number + 1));
  // If nothing is stored, the result is the id of a text, such as "IDS_System_Chat_Default_001"
  // for message 0, and is translated on each load. Anything else is the player's own text, in
  // which "[[##]" becomes "[" again.
  return HasLocalText(stored) ? Text(stored) : sentBracket.Replace(stored, "[");
}

void SaveMessageCmd(std::size_t number, std::string_view text) {
  Store().SetText(KeyOf(number), AsSent(text));
  Store().Save();
}

void InitMessageCmd_All() {
  // Deleting is enough, because `LoadMessageCmd` falls back to the id of the default text.
  for (std::size_t number = 0; number < EDIT_MESSAGE_MAX; ++number) Store().Delete(KeyOf(number));
  Store().Save();
}

void UI_ChatMessageCmdButton::Describe(Kind<UI_ChatMessageCmdButton>& kind) {
  using Self = UI_ChatMessageCmdButton;
  kind.Widget("UI_SpeechBubble", &Self::speechBubble);
  kind.Widget("Label", &Self::label);
  kind.Operation("OnPress", &Self::OnPress);
  kind.Operation("OnRelease", &Self::OnRelease);
  kind.Operation("SendPriviewChatMessage", &Self::SendPriviewChatMessage);
}

void UI_ChatMessageCmdButton::InitCommendBtn(std::string text) {
  message = std::move(text);
  label->SetText(EscapeMarkup(message));
}

void UI_ChatMessageCmdButton::OnPress() {
  isPress = true;
  // Cleared only here, not in `OnRelease`, so that a tap operation that follows a long press still
  // sees that the preview was shown.
  isShowPreviewMessage = false;
  pressedAt = Time().unscaledTime;
}

void UI_ChatMessageCmdButton::OnFrame() {
  // With a press at 10.0, a frame at 10.4 does nothing and one at 10.5 opens the bubble, once per
  // press. Unscaled time keeps the delay the same if the game's time is slowed or stopped.
  if (!isPress || isShowPreviewMessage || Time().unscaledTime - pressedAt < pressTime) return;
  isShowPreviewMessage = true;
  speechBubble->InitSpeechBubble(
      message, GetChatTextColor(UI_Chatting::instance->curTab, e_chat_systemMsg_type::NONE));
}

void UI_ChatMessageCmdButton::OnRelease() {
  isPress = false;
  speechBubble->ShowBubble(false);
}

void UI_ChatMessageCmdButton::SendPriviewChatMessage() {
  UI_Chatting& chat = *UI_Chatting::instance;
  if (isShowPreviewMessage || chat.RefusedByPunishment()) return;
  // A text with a prohibited word is still sent, but masked. The button keeps the masked text
  // until the panel is enabled again; the stored text doesn't change.
  if (!MayBeRead(message)) InitCommendBtn(ChattingManager::instance->ApplyProhibitedWords(message));
  chat.SetMyChat(message);
}

void UI_ChatMessageCommend::Describe(Kind<UI_ChatMessageCommend>& kind) {
  kind.Member("listBtns", &UI_ChatMessageCommend::listBtns);
  kind.Widget("Title", &UI_ChatMessageCommend::title);
}

void UI_ChatMessageCommend::OnEnable() {
  title->SetText(fmt::format("{}: {}", Text("IDS_Chat_Quick"), EscapeMarkup(Listeners())));
  for (std::size_t i = 0; i < listBtns.size(); ++i) listBtns[i]->InitCommendBtn(LoadMessageCmd(i));
}

void UI_ChatEditMessageCmd::Describe(Kind<UI_ChatEditMessageCmd>& kind) {
  kind.Member("listInputs", &UI_ChatEditMessageCmd::listInputs);
  kind.Operation("ShowBtnMessage", &UI_ChatEditMessageCmd::ShowBtnMessage);
  // The operation's name differs from the method's: `SaveMessageCmd` without a class is the
  // function that writes to the store.
  kind.Operation("SaveMessageCmd", &UI_ChatEditMessageCmd::SaveMessage);
  kind.Operation("ResetMessages", &UI_ChatEditMessageCmd::ResetMessages);
}

void UI_ChatEditMessageCmd::OnEnable() {
  for (std::size_t i = 0; i < listInputs.size(); ++i) listInputs[i]->SetText(LoadMessageCmd(i));
}

void UI_ChatEditMessageCmd::ResetMessages() {
  const auto reset = [this] {
    InitMessageCmd_All();
    // Fills the fields with the defaults again. Otherwise `OnDisable` would find the old texts
    // different from the stored ones and save them back.
    OnEnable();
  };
  AskPlayer(
      {.title = "IDS_Chat_Quick", .text = Text("IDS_Chat_Quick_Reset"), .onYes = AnswerTo(*this, reset)});
}

void UI_ChatEditMessageCmd::OnDisable() {
  for (std::size_t i = 0; i < listInputs.size(); ++i) {
    // Saves changed texts only. An untouched default must not be written, or it would stay in the
    // present language for good.
    if (listInputs[i] && listInputs[i]->Text() != LoadMessageCmd(i)) SaveMessage(static_cast<int>(i));
  }
}

void UI_ChatEditMessageCmd::ShowBtnMessage(int number) {
  UI_Chatting& chat = *UI_Chatting::instance;
  if (chat.RefusedByPunishment() || chat.RefusedByWhisperLevel()) return;
  // `at` throws if the number isn't that of a field. The text is sent without being saved.
  const std::string& text = listInputs.at(static_cast<std::size_t>(number))->Text();
  if (!ChattingManager::CheckPossibleMessage(text)) return ShowTooltipText("IDS_System_Chat_Notice_011");
  chat.SetMyChat(ChattingManager::instance->ApplyProhibitedWords(text));
}

void UI_ChatEditMessageCmd::SaveMessage(int number) {
  const auto index = static_cast<std::size_t>(number);
  InputField& input = *listInputs.at(index);
  if (!ChattingManager::CheckPossibleMessage(input.Text())) {
    ShowTooltipText("IDS_System_Chat_Notice_011");
    // A text that can't be sent is dropped, and the field shows the stored one again.
    return input.SetText(LoadMessageCmd(index));
  }
  // Masks the field before saving, so what is stored is what the player sees.
  if (!MayBeRead(input.Text())) input.SetText(ChattingManager::instance->ApplyProhibitedWords(input.Text()));
  ::SaveMessageCmd(index, input.Text());
}
