/*
 * Fills the rows for whisper partners and blocked players, and passes their taps on. `Describe`
 * ties child objects and tap operations to members by name, and the `Init` functions need those
 * widgets in place. Each row keeps what its taps send: the partner's record goes to the chat
 * window, the blocked nickname to the server.
 */
#include "features/chat/chat_partner_rows.h"

#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_look.h"
#include "features/chat/chat_requests.h"
#include "features/chat/ui_chatting.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_ChattingSlot_WhisperList);
COMPONENT(UI_Chatting_BlockSlot);

void UI_ChattingSlot_WhisperList::Describe(Kind<UI_ChattingSlot_WhisperList>& kind) {
  using Self = UI_ChattingSlot_WhisperList;
  kind.Widget("Btn_CharIcon/img_char_face", &Self::faceIcon);
  kind.Widget("lb_chat_name", &Self::nameLabel);
  kind.Widget("icon_guild_mark", &Self::guildMarkIcon);
  kind.Widget("lb_guild_grade", &Self::guildInfoLabel);
  kind.Operation("OnClick_SelectSlot", &Self::OnClick_SelectSlot);
  kind.Operation("OnClick_Portrait", &Self::OnClick_Portrait);
}

void UI_ChattingSlot_WhisperList::InitWhisperList(const ChatUserInfoData& partner) {
  whisperData = partner;
  CommonMethod::SetSprite(faceIcon, FaceOf(partner.character_type));
  nameLabel->SetText(EscapeMarkup(partner.user_nick));
  // Sets the state in both cases, so that filling a row again for a partner without a guild hides
  // the earlier mark.
  guildMarkIcon->Object().SetActive(!partner.guild_mark.empty());
  if (!partner.guild_mark.empty()) CommonMethod::SetSprite(guildMarkIcon, partner.guild_mark);
  guildInfoLabel->Object().SetActive(!partner.guild_name.empty());
  const std::string term = GuildTerm(partner.grade_in_guild);
  // Grade 2 gives the guild's name, a space and the leader's term; an unknown grade gives the name
  // with no space after it.
  guildInfoLabel->SetText(EscapeMarkup(partner.guild_name) + (term.empty() ? "" : " " + term));
}

void UI_ChattingSlot_WhisperList::OnClick_SelectSlot() {
  if (UI_Chatting::instance) UI_Chatting::instance->CompleteWhisperInfo(whisperData);
}

void UI_ChattingSlot_WhisperList::OnClick_Portrait() {
  if (UI_Chatting::instance) UI_Chatting::instance->OpenUserInfo(whisperData);
}

void UI_Chatting_BlockSlot::Describe(Kind<UI_Chatting_BlockSlot>& kind) {
  kind.Widget("CharIcon/img_char_face", &UI_Chatting_BlockSlot::faceIcon);
  kind.Widget("lb_chat_name", &UI_Chatting_BlockSlot::nameLabel);
  kind.Operation("OnClick_DelectBlock", &UI_Chatting_BlockSlot::OnClick_DelectBlock);
}

void UI_Chatting_BlockSlot::InitBlockList(const ChatBlockUserData& user) {
  // Keeps the nickname unescaped for the request to the server; only the label gets the escaped
  // form.
  nick = user.user_nick;
  CommonMethod::SetSprite(faceIcon, FaceOf(user.character_type));
  nameLabel->SetText(EscapeMarkup(nick));
}

void UI_Chatting_BlockSlot::OnClick_DelectBlock() {
  SendChatBlockUserDelete(nick);
}
