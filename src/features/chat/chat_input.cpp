// Checks what players type, before others can read it.
#include "engine/base/pattern.h"
#include "engine/base/text_parts.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/typed_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

// Needs the tables to be loaded: without a TableManager, no words are added, and the filter is not
// filled later from here.
void ChattingManager::RegistProhibitedWords() {
  if (!TableManager::instance) return;
  for (const TableDataProhibitedWords* row : TableManager::instance->tableDataProhibitedWords.GetDatas())
    chatProhibitedWordsFilter.AddProhibitedWords(row->word);
}

// Counts spaces alone as blank, so three spaces are refused, but a tab passes.
bool ChattingManager::CheckPossibleMessage(std::string_view text) {
  return text.find_first_not_of(' ') != text.npos;
}

namespace {

const Pattern& FiveDigits() {
  static const Pattern digits("\\d{5}");
  return digits;
}

} // namespace

std::string ChattingManager::RemoveLastSpaceBar(std::string_view text) {
  // For "hi  " the last other character is at 1, so two are kept. If there are only spaces, npos +
  // 1 wraps to 0 and nothing is kept.
  return std::string(text.substr(0, text.find_last_not_of(' ') + 1));
}

bool ChattingManager::CheckConsecutiveDigitsLength(std::string_view text) {
  return FiveDigits().In(text);
}

// Masks groups of five, so "1234567" becomes "*****67".
std::string ChattingManager::FilterConsecutiveDigits(std::string_view text) {
  return FiveDigits().Replace(text, "*****");
}

bool MayBeRead(std::string_view text, std::string_view refusal) {
  if (!ChattingManager::instance || !ChattingManager::instance->CheckProhibitedWords(text)) return true;
  ShowTooltipText(refusal);
  return false;
}

std::string AsSent(std::string_view typed) {
  static const Pattern bracket("\\[");
  return bracket.Replace(typed, "[[##]");
}
