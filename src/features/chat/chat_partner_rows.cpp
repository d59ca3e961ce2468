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
  kind.Widget("Btn_CharIcon/img_char_face", &Self::icon_face);
  kind.Widget("lb_chat_name", &Self::lb_name);
  kind.Widget("icon_guild_mark", &Self::icon_guild_mark);
  kind.Widget("lb_guild_grade", &Self::lb_guild_info);
  kind.Operation("OnClick_SelectSlot", &Self::OnClick_SelectSlot);
  kind.Operation("OnClick_Portrait", &Self::OnClick_Portrait);
}

void UI_ChattingSlot_WhisperList::InitWhisperList(const ChatUserInfoData& partner) {
  whisperData = partner;
  CommonMethod::SetSprite(icon_face, FaceOf(partner.character_type));
  lb_name->SetText(EscapeMarkup(partner.user_nick));
  icon_guild_mark->Object().SetActive(!partner.guild_mark.empty());
  if (!partner.guild_mark.empty()) CommonMethod::SetSprite(icon_guild_mark, partner.guild_mark);
  lb_guild_info->Object().SetActive(!partner.guild_name.empty());
  const std::string term = GuildTerm(partner.grade_in_guild);
  lb_guild_info->SetText(EscapeMarkup(partner.guild_name) + (term.empty() ? "" : " " + term));
}

void UI_ChattingSlot_WhisperList::OnClick_SelectSlot() {
  if (UI_Chatting::instance) UI_Chatting::instance->CompleteWhisperInfo(whisperData);
}

void UI_ChattingSlot_WhisperList::OnClick_Portrait() {
  if (UI_Chatting::instance) UI_Chatting::instance->OpenUserInfo(whisperData);
}

void UI_Chatting_BlockSlot::Describe(Kind<UI_Chatting_BlockSlot>& kind) {
  kind.Widget("CharIcon/img_char_face", &UI_Chatting_BlockSlot::icon_face);
  kind.Widget("lb_chat_name", &UI_Chatting_BlockSlot::lb_name);
  kind.Operation("OnClick_DelectBlock", &UI_Chatting_BlockSlot::OnClick_DelectBlock);
}

void UI_Chatting_BlockSlot::InitBlockList(const ChatBlockUserData& user) {
  nick = user.user_nick;
  CommonMethod::SetSprite(icon_face, FaceOf(user.character_type));
  lb_name->SetText(EscapeMarkup(nick));
}

void UI_Chatting_BlockSlot::OnClick_DelectBlock() {
  SendChatBlockUserDelete(nick);
}
