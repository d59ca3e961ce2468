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

// Returns the lines of a group in order. Numbers without a line are skipped.
ConversationLines LinesOf(const TableParserTwokey<TableDataConversation>& table, std::int32_t group);

// The plain dialogue box. It types its lines letter by letter, and continues after a tap or a pause. It also
// runs while the game is paused.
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
  void EventCloseConversation() { CloseAndRun(std::exchange(finishConversation, {})); }
  void ButtonSkip();
  void Advance();
  void HideSpeakers();
  void SetConversationData(const TableDataConversation& row);
  bool IsTyping() const { return textWidth < desc.size(); }
  void ShowText(std::size_t letters);

  bool narratesOnly = false; // dialogues that events open are left to the box with portraits
  Ref<Label> descLabel;
  ConversationLines conversationData; // lines that are still to be shown
  std::u16string desc;
  std::size_t textWidth = 0; // number of letters that are shown
  float waitShowTextTime = 0, waitEndTime = 2; // seconds between letters, and after a line
  double curShowTextTime = 0; // time of the last letter
  VoidVoidDelegate finishConversation;
};
