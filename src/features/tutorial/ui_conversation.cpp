/*
 * Plays the lines of a conversation one after another as typed text. A group comes in through the
 * OpenConversation event or through SetConversation. LinesOf collects its rows, Advance takes them
 * from the front of the queue, and OnFrame times the letters and the pauses. A skip, the end of
 * the last line and an event with an empty group all post CloseConversation, whose handler closes
 * the box and runs the stored callback.
 */
#include "features/tutorial/ui_conversation.h"

#include "core/events/event_params.h"
#include "core/settings/edition.h"
#include "engine/base/unicode.h"
#include "engine/host/input.h"
#include "engine/widgets/label.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Conversation);

ConversationLines LinesOf(const TableParserTwokey<TableDataConversation>& table, std::int32_t group) {
  constexpr std::int32_t ofKw =
      1'000'000; // the edition KW has its own lines in group 1005207 instead of 5207
  // If the edition has no lines of its own for the group, the common ones are used.
  if (IsKwEdition() && table.GetCount(group + ofKw) > 0) group += ofKw;
  ConversationLines lines;
  for (std::int32_t number = 1; number <= table.GetCount(group); ++number) {
    if (const auto* line = table.GetData(group, number)) lines.push_back(line);
  }
  return lines;
}

void UI_Conversation::Describe(Kind<UI_Conversation>& kind) {
  kind.Member("narratesOnly", &UI_Conversation::narratesOnly);
  kind.Member("waitShowTextTime", &UI_Conversation::waitShowTextTime);
  kind.Widget("Text/lbl_Main_Text", &UI_Conversation::descLabel);
  kind.Operation("ButtonSkip", &UI_Conversation::ButtonSkip);
}

void UI_Conversation::OnCreate() {
  instance = *this;
  HideSpeakers();
  CommonPopup::OnCreate();
}

void UI_Conversation::RegisterEventObject() {
  if (!narratesOnly) Listen(CommonEvent::OpenConversation, &UI_Conversation::EventOpenConversation);
  Listen(CommonEvent::CloseConversation, &UI_Conversation::EventCloseConversation);
}

void UI_Conversation::EventOpenConversation(const EventParamConversation& param) {
  // Store this before looking up the lines, because an empty group is closed from here too, and
  // its callback must still run.
  finishConversation = param.conversation_finish;
  SetConversation(param.group_id);
  if (!Object().Active()) ButtonSkip(); // the group has no lines
}

void UI_Conversation::SetConversation(std::int32_t groupIndex) {
  ConversationLines lines = LinesOf(TableManager::instance->tableConversation, groupIndex);
  if (lines.empty()) return;
  conversationData = std::move(lines);
  Show();
  Advance();
}

void UI_Conversation::ButtonSkip() {
  Post(CommonEvent::CloseConversation);
}

void UI_Conversation::Advance() {
  if (conversationData.empty()) return ButtonSkip();
  SetConversationData(*conversationData.front());
  conversationData.pop_front();
}

// Hides the portraits and name plates that the template may have, because this box only narrates.
void UI_Conversation::HideSpeakers() {
  for (const auto path : {"Characters", "Text/lbl_NameR_Text", "Text/lbl_NameL_Text",
                          "spt_Main_Frame/spt_Name_Frame_Right", "spt_Main_Frame/spt_Name_Frame_Left"})
    SetShown(Object().Find(path), false);
}

void UI_Conversation::SetConversationData(const TableDataConversation& row) {
  HideSpeakers();
  desc = ToUtf16(row.text);
  ShowText(0);
}

// Restarts the wait with each letter. The text is cut as UTF-16, because a cut between the bytes
// of UTF-8 could split a letter, such as a Korean one of three bytes.
void UI_Conversation::ShowText(std::size_t letters) {
  textWidth = letters;
  curShowTextTime = Time().unscaledTime;
  descLabel->SetText(ToUtf8(desc.substr(0, letters)));
}

void UI_Conversation::OnFrame() {
  const bool tapped = !Touches().empty() && Touches().front().phase == TouchPhase::Began;
  const double waited = Time().unscaledTime - curShowTextTime;
  // The first tap completes a line that is still being typed, and the next tap continues. With a
  // waitShowTextTime of 0, one letter appears per frame at most.
  if (!IsTyping()) {
    if (tapped || waited >= waitEndTime) Advance();
  } else if (tapped || waited > waitShowTextTime) {
    ShowText(tapped ? desc.size() : textWidth + 1);
  }
}
