/*
 * Names the columns of the text tables. Rows that call Keys take id and code from column 0, while
 * the others list the two separately or leave the id out.
 */
#include "tables/rows/text_tables.h"

void TableDataLocalize::Columns(Cells& cells) {
  cells(0, reference_code, text, reference_id);
}

void TableDataSelectLanguage::Columns(Cells& cells) {
  Keys(cells);
  cells(1, language, localTextID);
}

void TableDataErrorMsgPacket::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, text);
}

void TableDataQuestLocalize::Columns(Cells& cells) {
  // No id is read, so it stays 0 in each row and only the code tells the rows apart.
  cells(0, reference_code, text);
}

void TableDataChat::Columns(Cells& cells) {
  Keys(cells);
  cells(1, word_limit, text_limit, default_input_text);
}

void TableDataProhibitedWords::Columns(Cells& cells) {
  Keys(cells);
  cells(1, word);
}

void TableDataRandomMakeNickname::Columns(Cells& cells) {
  Keys(cells);
  cells(1, fstName, sndName, trdName);
}

void TableDataConversation::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, index, text, spriteAni_name_1, spriteAni_name_2, spriteAni_name_3, sprite1_x, sprite1_y,
        sprite2_x, sprite2_y, sprite3_x, sprite3_y, spriteName_1);
}
