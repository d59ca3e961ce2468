/*
 * Builds the text that labels show for chat lines. The kind of line picks a colour, and the colour
 * tags go around the text, whose own markup is escaped first if a player has typed it. The lookups
 * for faces and guild grades return an empty string for a value they don't know.
 */
#include "features/chat/chat_look.h"

#include "engine/drawing/text_layout.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"

using enum e_chatting_type;

namespace {

// Returns true if a player has typed the line. Only the game's own texts may contain markup.
bool IsTyped(const ChatMessage& line) {
  return line.m_chat_type != CHATTING_SYSTEM && line.m_chat_type != CHATTING_SYSTEM_GUILD &&
         line.m_chat_type != CHATTING_SYSTEM_CONNECT;
}

} // namespace

Color GetChatTextColor(e_chatting_type kind, e_chat_systemMsg_type about) {
  // A connect notice borrows the colour of guild chat or party chat; with another `about` it keeps
  // its own kind's colour.
  if (kind == CHATTING_SYSTEM_CONNECT) {
    if (about == e_chat_systemMsg_type::CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER) kind = CHATTING_GUILD;
    if (about == e_chat_systemMsg_type::CHAT_SYSTEM_MSG_CONNECT_FRIEND) kind = CHATTING_PARTY;
  }
  return CommonMethod::GetChatTextColor(static_cast<int>(kind));
}

std::string InColour(const Color& colour, std::string_view text) {
  return fmt::format("[{}]{}[-]", CommonMethod::ColorToHex(colour), text);
}

std::string ColouredText(const ChatMessage& line) {
  const std::string& text =
      line.isTranslated && !line.translatedMessage.empty() ? line.translatedMessage : line.m_message;
  return InColour(GetChatTextColor(line.m_chat_type, line.m_system_msg_type),
                  IsTyped(line) ? EscapeMarkup(text) : text);
}

std::string FaceOf(std::int32_t heroClass) {
  const auto* row = TableManager::instance->tableResources.GetData(heroClass);
  return row ? row->sprite_square : "";
}

std::string GuildTerm(std::int32_t grade) {
  // Grades 0 to 2 index `terms`, so 2 gives the leader's text; the check keeps other values out of
  // the array.
  if (grade < 0 || grade > 2) return "";
  static constexpr std::array terms{"IDS_Guild_Term_Member", "IDS_Guild_Term_Guardian",
                                    "IDS_Guild_Term_Leader"};
  return Text(terms[static_cast<std::size_t>(grade)]);
}
