#include "ui/widgets/small_widgets.h"

#include "core/common_method.h"
#include "core/global_util.h"
#include "engine/host/input.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

COMPONENT(UI_ButtonLinkChildUIButton);
COMPONENT(UI_ClickMailBox);
COMPONENT(UI_Label);
COMPONENT(UI_ClickEffect);
COMPONENT(UIPositionOnNpc);
COMPONENT(CardPlane);
COMPONENT(UI_ScrollItemSelectGuildMemberParticipated);

void UI_ButtonLinkChildUIButton::Describe(Kind<UI_ButtonLinkChildUIButton>& kind) {
  kind.Operation("OnPressListener", &UI_ButtonLinkChildUIButton::OnPressListener);
  kind.Operation("OnClickTeamManagement", &UI_ButtonLinkChildUIButton::OnClickTeamManagement);
  kind.Operation("OnClickGuild", &UI_ButtonLinkChildUIButton::OnClickGuild);
}

void UI_ButtonLinkChildUIButton::OnCreate() {
  for (const Ref<Button>& button : Object().GetAllBelow<Button>()) {
    if (&button->Object() != &Object()) child = button;
  }
}

void UI_ButtonLinkChildUIButton::OnPressListener(bool isPressed) {
  if (!child) return;
  if (isPressed) return child->OnPress({});
  child->OnRelease({});
}

void UI_ClickMailBox::Describe(Kind<UI_ClickMailBox>& kind) {
  kind.Operation("CreateEventClickedMailBox", &UI_ClickMailBox::CreateEventClickedMailBox);
}

void UI_ClickMailBox::CreateEventClickedMailBox() {
  if (GlobalUtil::IsCreateLocalPlayer()) CommonMethod::CreateEventOpenMail();
}

void UI_ScrollItemSelectGuildMemberParticipated::Describe(
    Kind<UI_ScrollItemSelectGuildMemberParticipated>& kind) {
  using Self = UI_ScrollItemSelectGuildMemberParticipated;
  kind.Member("label_level", &Self::label_level);
  kind.Member("label_nickname", &Self::label_nickname);
  kind.Member("sprite_entry", &Self::sprite_entry);
  kind.Member("nick_name", &Self::nick_name);
  kind.Operation("OnClickCheck", &Self::OnClickCheck);
  kind.Operation("OnClickUnCheck", &Self::OnClickUnCheck);
}
