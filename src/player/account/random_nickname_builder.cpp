/*
 * Joins one random word from each of three lists into a nickname. Build has to run first, because
 * the lists start empty and the nickname would be empty too.
 */
#include "player/account/random_nickname_builder.h"

#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

namespace {

std::vector<std::string> WordsIn(std::string TableDataRandomMakeNickname::* column) {
  std::vector<std::string> words;
  for (const auto* row : TableManager::instance->tableDataRandomMakeNickname.GetDatas()) {
    // Empty cells and "0" hold no word. Each column is filtered separately, so the lists may
    // differ in length.
    if (row->*column != "" && row->*column != "0") words.push_back(row->*column);
  }
  return words;
}

} // namespace

void RandomNicknameBuilder::Build() {
  fstNames = WordsIn(&TableDataRandomMakeNickname::fstName);
  sndNames = WordsIn(&TableDataRandomMakeNickname::sndName);
  trdNames = WordsIn(&TableDataRandomMakeNickname::trdName);
}

std::string RandomNicknameBuilder::GetRandomNickname() {
  std::string nickname;
  for (const auto* words : {&fstNames, &sndNames, &trdNames}) {
    // An empty list is skipped, which makes the nickname shorter.
    if (!words->empty()) nickname += (*words)[Random(0, static_cast<int>(words->size()))];
  }
  return nickname;
}
