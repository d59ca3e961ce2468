#pragma once
#include <deque>
#include <string>

#include "ui/popups/common_popup.h"

class Label;
struct EventParamConversation;
struct TableDataConversation;
template <class T>
class TableParserTwokey;

using ConversationLines = std::deque<const TableDataConversation*>;

// The lines of a group in their order; those missing from its numbering are left out.
ConversationLines LinesOf(const TableParserTwokey<TableDataConversation>& table, std::int32_t group);

// The plain dialogue box: types its lines letter by letter, and goes on at a tap or after a pause. It runs
// while the game is paused.
class UI_Conversation : public CommonPopup {
 public:
  static inline Ref<UI_Conversation> instance;

  static void Describe(Kind<UI_Conversation>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void SetConversation(std::int32_t groupIndex);

 private:
  void RegisterEventObject() override;
  void EventOpenConversation(const EventParamConversation& param);
  void EventCloseConversation() { CloseAndRun(std::exchange(finish_conversation, {})); }
  void ButtonSkip();
  void Advance();
  void HideSpeakers();
  void SetConversationData(const TableDataConversation& row);
  bool IsTyping() const { return textWidth < desc.size(); }
  void ShowText(std::size_t letters);

  bool narratesOnly = false; // leaves the dialogues that events open to the box with portraits
  Ref<Label> lbl_desc;
  ConversationLines lst_conversationData; // still to show
  std::u16string desc;
  std::size_t textWidth = 0; // how much of it is typed
  float waitShowTextTime = 0, waitEndTime = 2; // between letters, and after a line
  double curShowTextTime = 0; // when the last letter came
  VoidVoidDelegate finish_conversation;
};
