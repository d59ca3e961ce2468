/*
 * Fills one row of a chat list and reacts to taps on it. `InitSlot` keeps the line, lets `TagOf`
 * decide whether it is a notice, and shows one of three groups: notice, own speech or another
 * player's speech. The press handlers store the shown line in `touched` and the click handlers
 * work on that, so a press has to come before a click. A click then leads to an item popup, a
 * boss, a shared place or the player menu, depending on the kind of the line.
 */
#include "features/chat/ui_chatting_slot.h"

#include "engine/animation/tween.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_look.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/google_translate.h"
#include "features/chat/move_offers.h"
#include "features/chat/ui_chatting.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_hero.h"
#include "world/travel/ask_for_ticket.h"

COMPONENT(UI_ChatSpeech);
COMPONENT(UI_Chatting_Slot);

using enum e_chatting_type;
using enum e_chat_systemMsg_type;
namespace CM = CommonMethod;

namespace {

constexpr float aboutText = 30; // how much wider and higher the background is than the text
constexpr Vec3 popupPlace{286, 0, 0};

const Color red = FromRgb(255, 90, 90), orange = FromRgb(255, 198, 142), green = FromRgb(122, 255, 135);

// `color` is a reference, so a tag may only be built from a colour that outlives it, such as the
// constants above. A temporary colour would leave it dangling.
struct Tag {
  std::string_view text;
  const Color& color;
};

// Returns `nullopt` for lines of players.
std::optional<Tag> TagOf(e_chat_systemMsg_type about) {
  // The kinds in the first group get no tag, so `InitSlot` draws them as speech with a face and a
  // name. A kind that isn't listed falls to the default and becomes an orange notice. A new kind
  // of line that players write therefore belongs in the first group.
  switch (about) {
    case NONE:
    case CHAT_SYSTEM_MSG_GUILD_HISTORY:
    case CHAT_SYSTEM_MSG_SHARE_ITEM_INFO:
    case CHAT_SYSTEM_MSG_CHAR_POS_SHARING:
      return std::nullopt;
    case CHAT_SYSTEM_MSG_NOTICE:
    case CHAT_SYSTEM_MSG_GM_NOTICE:
      return Tag{"IDS_System_Chat_Notice_000", red};
    case CHAT_SYSTEM_MSG_GUILD_WAR_BATTLE_START:
    case CHAT_SYSTEM_MSG_GUILD_WAR_INFO:
    case CHAT_SYSTEM_MSG_GUILD_WAR_USER_WIN_LOSE:
    case CHAT_SYSTEM_MSG_GUILD_WAR_REGULAR_REPORT:
    case CHAT_SYSTEM_MSG_GUILD_WAR_NOMACTHING:
      return Tag{"IDS_System_Chat_Notice_017", green};
    case CHAT_SYSTEM_MSG_GUILD_OCCUPY_RANK_CHANGE:
    case CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER:
    case CHAT_SYSTEM_MSG_CONNECT_FRIEND:
      return Tag{"IDS_System_Chat_Notice_001", green};
    default:
      return Tag{"IDS_System_Chat_Notice_001", orange};
  }
}

// Rebuilds a piece from the line, because the popup takes an item and not a chat message. Item id,
// quality, enchant level and attribute come from the line. The 1s for unique id, level and
// `belong` are fixed and say nothing about the real piece.
SharedItem PieceOf(const ChatMessage& line) {
  CSPACKET_EQUIPITEMINFO piece;
  piece.uniqueID = 1;
  piece.itemID = static_cast<std::uint32_t>(line.m_get_item_id);
  piece.quality_grade = static_cast<std::uint8_t>(line.itemQuality);
  piece.level = 1;
  piece.enchant_level = static_cast<std::uint8_t>(line.m_get_item_enchant_level);
  piece.belong = 1;
  const SharedItem item = MakeItem(piece);
  item->equip_item->Attribute = {line.m_get_item_attr_id, line.m_get_item_attr_value};
  return item;
}

// Equipment needs a rebuilt piece, since its popup depends on more than the id. Materials and
// upgrade items are made straight from id and value. For other types nothing opens.
void ShowGetItem(const ChatMessage& line) {
  const ProductType type = GameItem::GetItemType_ProductType(line.m_get_item_id);
  if (type == ProductType::Equip)
    return CM::CreateEventOpenPopupSimpleItem(PieceOf(line)->equip_item, popupPlace);
  if (type == ProductType::MaterialItem || type == ProductType::UpgradeItem)
    CM::CreateEventOpenPopupSimpleItem(
        MakeItem(type, line.m_get_item_id, line.m_get_item_id, line.m_get_item_value)->base_item, popupPlace);
}

// Offers a warp to a place that a player has shared. The server needs the kind of the line, and not the tab
// that shows it.
void OfferPlace(const ChatMessage& line) {
  Request_Position_Sharing_Move request(WorldMap_CM_Protocol::CM_POSITION_SHARING_MOVE);
  request.nChatType = ChattingManager::GetChatTabType_Server(line.m_chat_type);
  request.nRegistNo = line.m_registNo;
  using namespace VariableId;
  // The request is captured by value, so the callback can still use it after this function has
  // returned.
  AskForTicket(SystemVariable(chatMoveItem), SystemVariable(chatMoveCount), [request] {
    // Tested inside the callback and not before the question, because a fight may have begun in
    // the meantime.
    if (BlockedByFight()) return;
    // The hero may be in a town or in a field, and the warp has a message for each, so both are
    // named here.
    AskOnce(request, {.answered = DropQuestWalk, .otherwise = Nothing},
            {WorldMap_SM_Protocol::LOBBY_SM_REGION_WARP, WorldMap_SM_Protocol::FIELD_SM_REGION_WARP});
  });
}

// Kinds without a case, such as notices or a friend who connects, ignore the tap.
void TapSystemLine(const ChatMessage& line) {
  switch (line.m_system_msg_type) {
    case CHAT_SYSTEM_MSG_GETITEM:
    case CHAT_SYSTEM_MSG_ENCHANT_ITEM:
      return ShowGetItem(line);
    case CHAT_SYSTEM_MSG_RANDOMBOSS:
      return OpenPopupRandomBossWarp(line);
    case CHAT_SYSTEM_MSG_RANDOMBOSS_SHOW:
      CM::CreateEventOpenRandomBossShow(line);
      return UI_Chatting::instance->OnClick_ShowChat_Small(); // the open chat hides the banner
    default:
      return;
  }
}

} // namespace

void UI_ChatSpeech::Describe(Kind<UI_ChatSpeech>& kind) {
  kind.Widget("Group_Text/bg_chat_text", &UI_ChatSpeech::bgTextSlot);
  kind.Widget("Group_Text/lb_chat_text", &UI_ChatSpeech::messageLabel);
  kind.Widget("Btn_CharIcon/img_char_face", &UI_ChatSpeech::faceIcon);
  kind.Widget("Group_CharInfo/lb_guild_grade", &UI_ChatSpeech::guildGradeLabel);
  kind.Widget("Group_CharInfo/lb_chat_name", &UI_ChatSpeech::nameLabel);
  kind.Widget("Label_servername", &UI_ChatSpeech::serverNameLabel);
}

void UI_ChatSpeech::Show(const ChatMessage& line) {
  const bool hasGrade = line.m_chat_type == CHATTING_GUILD && line.m_isGuild;
  // Set in both directions, because the row may have shown a guild line before.
  guildGradeLabel->Object().SetActive(hasGrade);
  if (hasGrade) guildGradeLabel->SetText(GuildTerm(line.m_grade_in_guild));
  CM::SetSprite(faceIcon, FaceOf(line.m_character_type));
  // Players choose these names. Without escaping, markup characters in a name would be read as
  // formatting.
  nameLabel->SetText(EscapeMarkup(line.m_user_nick));
  serverNameLabel->SetText(EscapeMarkup(line.serverName));
  messageLabel->SetText(ColouredText(line));
  // Has to follow `SetText`, because the size comes from the layout of the new text. A text of 200
  // by 24 gets a background of 230 by 54.
  bgTextSlot->SetSize(messageLabel->Layout().size + aboutText);
}

// Paths and operation names are plain strings that the compiler can't check. If one changes here,
// the layout that uses it has to change too.
void UI_Chatting_Slot::Describe(Kind<UI_Chatting_Slot>& kind) {
  using Self = UI_Chatting_Slot;
  kind.Widget("Group_MyChat", &Self::mySpeech);
  kind.Widget("Group_OtherChat", &Self::otherSpeech);
  kind.Widget("Group_OtherChat/Btn_translation", &Self::translationButton);
  kind.Widget("Group_Notice", &Self::noticeGroupObject);
  kind.Widget("Group_Notice/Btn_notice/lb_notice", &Self::noticeTypeLabel);
  kind.Widget("Group_Notice/Group_Text/lb_chat_text", &Self::noticeTextLabel);
  kind.Widget("icon_Select_mark", &Self::selectIcon);
  kind.Operation("OnClickSlot", &Self::OnClickSlot);
  kind.Operation("OnPressSlot", &Self::OnPressSlot);
  kind.Operation("OnReleaseSlot", &Self::OnReleaseSlot);
  kind.Operation("OnPress_Translation", &Self::OnPress_Translation);
  kind.Operation("OnClick_Translation", &Self::OnClick_Translation);
}

// A row that is disabled under the finger may get no release, and the chat window's `isPress`
// would then stay set. The test keeps a row that isn't held from clearing the flag for another
// one.
void UI_Chatting_Slot::OnDisable() {
  if (isPress) SetPressed(false);
}

void UI_Chatting_Slot::InitSlot(SharedChatMessage line) {
  // Compares pointers, not texts, and must run before the move below. Refreshing the same line
  // keeps the mark, while another line removes it.
  if (line != messageData) selectIcon->SetActive(false);
  messageData = std::move(line);
  // The tag is decided first. A line with a tag never counts as the player's own, even if the
  // nickname matches.
  const auto tag = TagOf(messageData->m_system_msg_type);
  const bool isMyMessage = !tag && UI_Chatting::IsMe(messageData->m_user_nick);
  SetShown(noticeGroupObject, tag.has_value());
  SetShown(mySpeech, isMyMessage);
  SetShown(otherSpeech, !tag && !isMyMessage);
  // The button lies inside the group for other players, so it stays hidden for own lines and
  // notices whatever is set here.
  translationButton->SetActive(GoogleTranslate::IsAvailable());
  if (tag) return SetNotice(tag->text, tag->color);
  (isMyMessage ? mySpeech : otherSpeech)->Show(*messageData);
}

void UI_Chatting_Slot::SetNotice(std::string_view tag, const Color& tagColor) {
  noticeTypeLabel->SetText(InColour(tagColor, Text(tag)));
  // An enchant message goes to the label as it came. The other notices pass through
  // `ColouredText`.
  const bool isEnchanted = messageData->m_system_msg_type == CHAT_SYSTEM_MSG_ENCHANT_ITEM;
  noticeTextLabel->SetText(isEnchanted ? messageData->m_message : ColouredText(*messageData));
}

void UI_Chatting_Slot::OnPressSlot() {
  // Sharing the pointer also keeps the line alive if the list drops it before the click.
  touched = messageData;
  SetPressed(true);
}

void UI_Chatting_Slot::SetPressed(bool pressed) {
  isPress = pressed;
  // The chat window may be gone already when `OnDisable` calls this, hence the test.
  if (UI_Chatting::instance) UI_Chatting::instance->isPress = pressed;
}

void UI_Chatting_Slot::OnClickSlot() {
  const ChatMessage& line = *touched;
  if (line.m_chat_type == CHATTING_SYSTEM) return TapSystemLine(line);
  // Stands before the test for own lines, so players can also open an item that they have shared
  // themselves.
  if (line.m_system_msg_type == CHAT_SYSTEM_MSG_SHARE_ITEM_INFO)
    return CM::CreateEventOpenPopupDetailItem(line.item_info->equip_item, popupPlace);
  // What follows concerns another player, so own lines and lines of these two channels end here.
  if (UI_Chatting::IsMe(line.m_user_nick) || line.m_chat_type == CHATTING_GLOBAL_COMMON ||
      line.m_chat_type == CHATTING_SYSTEM_GUILD)
    return;
  line.m_system_msg_type == CHAT_SYSTEM_MSG_CHAR_POS_SHARING ? OfferPlace(line) : OpenMenu(line);
}

// Opens the menu for the player who has written the line. The mark on the touched row fades automatically,
// because the row may show another line later.
void UI_Chatting_Slot::OpenMenu(const ChatMessage& line) {
  // If the row has moved on to another line, the menu still opens for the touched author, but the
  // mark isn't put on the wrong line.
  if (&line == messageData.get()) {
    selectIcon->SetActive(true);
    selectIcon->Get<AlphaTween>()->Restart();
  }
  UI_Chatting::instance->OpenMenu({line.m_user_nick, line.m_character_type, line.m_message});
}

// Switches a line between original and translation. The first tap requests the text, the second
// shows the original again, and the third reuses `translatedMessage` without a request. An empty
// answer resets the flag, so the next tap asks again.
void UI_Chatting_Slot::OnClick_Translation() {
  const SharedChatMessage line = touched;
  line->isTranslated = !line->isTranslated;
  if (line == messageData) otherSpeech->Show(*line);
  if (!line->isTranslated || !line->translatedMessage.empty()) return;
  // The answer may arrive after the row is gone or shows another line. `line` is kept alive by the
  // lambda and receives the text in either case. The row is redrawn only if it still exists and
  // shows this line.
  GoogleTranslate::TranslateText(line->m_message, [row = Ref(*this), line](const std::string& text) {
    line->translatedMessage = text;
    if (text.empty()) line->isTranslated = false;
    if (row && row->messageData == line) row->otherSpeech->Show(*line);
  });
}
