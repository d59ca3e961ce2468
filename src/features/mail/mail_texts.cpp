/*
 * Builds the texts and chooses the icons of mails. TextsOf separates three cases: notes show a
 * shortened message, mails with a row in the mail table get that row's texts with their values
 * filled in, and mails without a row show the sender and the message as they came. Names and
 * messages are escaped on the way, so that markup in them isn't applied.
 */
#include "features/mail/mail_texts.h"

#include "core/settings/edition.h"
#include "engine/base/unicode.h"
#include "engine/drawing/text_layout.h"
#include "features/chat/chat_look.h"
#include "features/mail/post_types.h"
#include "player/items/game_item.h"
#include "player/records/mail_records.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

using enum SystemPostType;

namespace {

constexpr std::size_t shownLength = 20; // letters of a note

// The enum names only some reasons, but its fixed underlying type can hold the other row numbers
// too.
SystemPostType ReasonOf(const RES_PostEntity& post) {
  return SystemPostType{post.postTextIdx};
}

const TableDataMailPath* RowOf(const RES_PostEntity& post) {
  return TableManager::instance->tableDataMailPath.GetData(post.postTextIdx);
}

bool IsNote(const RES_PostEntity& post) {
  return MailBoxType(post.postType) == MailBoxType::RECEIVENOTEBOX;
}

// The order matters. The comparison comes before the line breaks are replaced, or a short
// "Hi\nthere" would differ from the message and gain dots. Escaping comes after the cut, so that
// the cut can't split an escaped sequence. A message of 25 letters gives its first 20 and "...".
std::string Shortened(const std::string& message) {
  std::string beginning = Beginning(message, shownLength);
  const std::string_view end = beginning == message ? "" : "...";
  std::ranges::replace(beginning, '\n', ' '); // the list has only one line
  return EscapeMarkup(beginning).append(end);
}

std::string TextOfKey(const std::string& key) {
  return HasLocalText(key) ? Text(key) : EscapeMarkup(key);
}

// The message holds the achievement's number as text. If it isn't a number, atoi gives 0; if no
// row is found, the result is empty.
std::string AchievementOf(const std::string& id) {
  const auto* row = TableManager::instance->tableDataQuestAchieve.GetData(std::atoi(id.c_str()));
  return row ? CommonMethod::GetQuestLocalText(row->localize_title) : "";
}

// Returns the text that completes the title. Many mails use it as their whole text.
std::string SubjectOf(const RES_PostEntity& post) {
  const SystemPostType reason = ReasonOf(post);
  if (reason == ACHIEVE_QUEST) return AchievementOf(post.message);
  if (reason == RECEIVE_NOTE) return EscapeMarkup(post.senderNick);
  return reason == PACKAGE || reason == MISSION_PACKAGE ? TextOfKey(post.message)
                                                        : EscapeMarkup(post.message);
}

// Returns true if the only value in the mail's text is the item's name. Other texts also contain the sender's
// message.
bool IsAboutItem(SystemPostType reason) {
  // The range covers the reasons 1 to 5, which must stay consecutive in SystemPostType. PACKAGE
  // (12) and TUTORIAL_REWORD (22) lie outside it and are compared separately.
  return (reason >= REPEAT_DAILY_QUEST && reason <= SCROLL_QUEST) || reason == PACKAGE ||
         reason == TUTORIAL_REWORD;
}

std::string TextOf(const RES_PostEntity& post, const TableDataMailPath& row) {
  const SystemPostType reason = ReasonOf(post);
  if (reason == MISSION_PACKAGE && IsKwEdition()) return Text("IDS_missionpack_128");
  const std::string item = GameItem::GetItemName(ProductType{post.itemType}, post.itemId);
  // The number and order of the values must match the table's text: here the item is the first
  // value, below it is the second, after the message.
  if (IsAboutItem(reason)) return Text(row.Mail_sub, item);
  return Text(row.Mail_sub, reason == MISSION_PACKAGE ? TextOfKey(post.message) : EscapeMarkup(post.message),
              item);
}

// Inserts the player's text last, because Text would treat a "^" in it as a separator.
std::string TextOfNote(const std::string& message) {
  constexpr std::string_view place = "[n]";
  std::string text = Text("IDS_Mail_Sub_10");
  // If a translation lacks the placeholder, its text is shown without the message.
  if (const auto at = text.find(place); at != text.npos) text.replace(at, place.size(), Shortened(message));
  return text;
}

} // namespace

bool IsFromPlayer(const RES_PostEntity& post) {
  const SystemPostType reason = ReasonOf(post);
  return IsNote(post) && reason != GUILD_WITH_DRAW && reason != GM && reason != GUILD_NEWS;
}

MailTexts TextsOf(const RES_PostEntity& post) {
  const std::string sender = EscapeMarkup(post.senderNick);
  // GUILD_WITH_DRAW mails lie in the note box too, but take their texts from the table.
  if (IsNote(post) && ReasonOf(post) != GUILD_WITH_DRAW)
    return {Text("IDS_Mail_Title_10", sender), TextOfNote(post.message)};
  const auto* row = RowOf(post);
  if (!row) return {sender, EscapeMarkup(post.message)};
  std::string title = Text(row->Mail_title, SubjectOf(post));
  if (title.ends_with(": ")) title.resize(title.size() - 2); // mails from older servers have no subject
  return {std::move(title), TextOf(post, *row)};
}

std::string MailIcon(const RES_PostEntity& post) {
  // Reason 0 is tested before the table is searched, so such a mail shows the face of its sender.
  if (ReasonOf(post) == NONE) return FaceOf(post.senderCharType);
  const auto* row = RowOf(post);
  return row ? row->Content_icon : "";
}

std::string SenderIcon(const RES_PostEntity& post) {
  // A player's note shows a face even if the table has an icon for its reason.
  return IsFromPlayer(post) ? FaceOf(post.senderCharType) : MailIcon(post);
}
