#pragma once
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// A text; "^" stands for a comma.
struct TableDataLocalize : ITableData {
  std::string text;
  void Columns(Cells& cells) override;
};

// A language that the player can choose.
struct TableDataSelectLanguage : ITableData {
  std::string language; // nation code
  std::string localTextID; // key of the language's name
  void Columns(Cells& cells) override;
};

// The meanings of the server's error codes.
struct TableDataErrorMsgPacket : ITableData {
  std::string text;
  void Columns(Cells& cells) override;
};

// A text of a quest; found by its code only.
struct TableDataQuestLocalize : ITableData {
  std::string text;
  void Columns(Cells& cells) override;
};

// The limits of a chat channel; the id is the channel's type + 1.
struct TableDataChat : ITableData {
  std::int32_t word_limit = 0; // characters that can be typed
  std::int32_t text_limit = 0; // messages that are kept
  std::string default_input_text;
  void Columns(Cells& cells) override;
};

// A word that the chat masks.
struct TableDataProhibitedWords : ITableData {
  std::string word;
  void Columns(Cells& cells) override;
};

// The parts of random nicknames.
struct TableDataRandomMakeNickname : ITableData {
  std::string fstName;
  std::string sndName;
  std::string trdName;
  void Columns(Cells& cells) override;
};

// A line of a dialogue; the second key is its number within the dialogue.
struct TableDataConversation : ITableDataTwokey {
  std::int32_t index = 0; // which of the three speaks, 0 for the narrator
  std::string text;
  std::string spriteAni_name_1;
  std::string spriteAni_name_2;
  std::string spriteAni_name_3; // "0": no figure is shown
  float sprite1_x = 0;
  float sprite1_y = 0;
  float sprite2_x = 0;
  float sprite2_y = 0;
  float sprite3_x = 0;
  float sprite3_y = 0;
  std::string spriteName_1;
  std::int32_t spritePosition = 0; // set by code, not by the table
  void Columns(Cells& cells) override;
};
