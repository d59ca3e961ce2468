/*
 * Shows a guild's level, name, mark, notice and members in a popup when an event brings them. The
 * data comes from the event's container, so the guild needn't be the player's own. EventOpen fills
 * the upper part, shows the popup, fills the list and then registers Close with the popup stack.
 */
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/guild_member_list.h"
#include "features/guild/ui_guild_info_in_joined_panel.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/common_popup.h"
#include "ui/widgets/sprites_and_widgets.h"

// Popup with the details of the player's own guild or of another one. It opens where a guild is named outside
// the guild window.
class UI_PanelGuildInfo : public CommonPopup {
 public:
  using Self = UI_PanelGuildInfo;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("Frame/LabelTitle", &Self::title);
    kind.Widget("Frame/HelpButton", &Self::helpButton);
    kind.Widget("GuildInfo/GuildMark/Icon", &Self::mark);
    kind.Widget("GuildInfo/Info", &Self::info);
    kind.Widget("GuildNotice/LabelContent", &Self::notice);
    kind.Widget("Scroll View", &Self::scrollView);
    kind.Widget("Scroll View/Table", &Self::members);
    kind.Operation("OnClickHelp", &Self::OnClickHelp);
    kind.Operation("OnClickClose", &Self::OnClickClose);
  }

  void OnClickHelp() { CommonMethod::CallHelper(HelperType::MYGUILD); }
  void OnClickClose() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override {
    Listen(CommonEvent::OpenGuildInfo, &Self::EventOpen);
    Listen(CommonEvent::CloseGuildInfo, &Self::Close);
  }

  void EventOpen(const EventParam& event) {
    using Shown = std::shared_ptr<RES_GuildInfoDataContainer>;
    if (event.param.FitFor<Shown>() != Value::Fit::Exact) return;
    // The copied pointer keeps the container alive for the whole method, because guild is a
    // reference into it and the member list is read from it near the end.
    const auto shown = event.param.As<Shown>();
    const RES_GuildEntity& guild = shown->guildEntity;
    title->SetText(fmt::format("LV.{} {}", guild.level, EscapeMarkup(guild.name)));
    CommonMethod::SetShowHelperButton(helpButton);
    CommonMethod::SetSprite(mark, GuildData::GetGuildMark(guild.markId));
    info->Show(guild);
    notice->SetText(EscapeMarkup(guild.notice));
    Show();
    // The member pointer chooses the kind of row: the records are shown as NotGuildLobby. The
    // scroll view is reset only after this, when the list has its new rows.
    members->Show(shown->guildMemberList, &GuildMemberList::Row::SetInfoGuildMemberNotGuildLobby);
    scrollView->Reset();
    Stack(UI_POPUP_STATE::GUILD_INFO, {this, &Self::Close});
  }

  Ref<Label> title, notice;
  Ref<Sprite> mark;
  Ref<SceneObject> helpButton;
  Ref<UI_GuildInfoInJoinedPanel> info;
  Ref<ScrollView> scrollView;
  Ref<GuildMemberList> members;
};
COMPONENT(UI_PanelGuildInfo);
