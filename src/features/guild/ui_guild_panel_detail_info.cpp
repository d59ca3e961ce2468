/*
 * Shows the guild that UI_GuildManager holds as selected, with its members, and offers to bookmark
 * it, join it or declare it hostile. Bookmarking and joining go through the manager, while the
 * declaration is sent from here after a popup has let the player choose between two prices. The
 * buttons get functions that return the reason for a refusal, and an empty text means that the
 * button may be used.
 */
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/guild_member_list.h"
#include "features/guild/ui_guild_info_in_joined_panel.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"
#include "ui/popups/two_cost_button.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

// All details of another guild. A player without a guild can ask to join it, and the leader of a guild can
// declare it hostile.
class UI_GuildPanelDetailInfo : public GuildView {
 public:
  using Self = UI_GuildPanelDetailInfo;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("GuildInfo/LabelGuildNameLevel", &Self::guildName);
    kind.Widget("GuildInfo/GuildMark/Icon", &Self::mark);
    kind.Widget("GuildInfo/Info", &Self::info);
    kind.Widget("GuildNotice/LabelContent", &Self::notice);
    kind.Widget("GuildInfo/Buttons/SetHostileGuildButton", &Self::hostileButton);
    kind.Widget("RegisterEnjoySearchButton/Label", &Self::bookmarkLabel);
    kind.Widget("ApplyJoinButton", &Self::joinButton);
    kind.Widget("Scroll View", &Self::scrollView);
    kind.Widget("Scroll View/Table", &Self::members);
    kind.Operation("CreateEventClickedClose", &Self::CreateEventClickedClose);
    kind.Operation("CreateEventClickedRegisterEnjoySearch", &Self::CreateEventClickedRegisterEnjoySearch);
    kind.Operation("CreateEventClickedApplyJoin", &Self::CreateEventClickedApplyJoin);
    kind.Operation("OnClickSetHostileGuildButton", &Self::OnClickSetHostileGuildButton);
  }

  // Scroll back when the panel appears, and not in Show, which runs at every refresh and would
  // move the list under the player's finger.
  void OnEnable() override { scrollView->Reset(); }
  void Show() override {
    const RES_GuildEntity& guild = Shown();
    // Level 7 and the name Foxes give "LV.7 Foxes". The name is escaped because players choose it,
    // and it could contain markup.
    guildName->SetText(fmt::format("LV.{} {}", guild.level, EscapeMarkup(guild.name)));
    CommonMethod::SetSprite(mark, GuildData::GetGuildMark(guild.markId));
    info->Show(guild);
    notice->SetText(EscapeMarkup(guild.notice));
    // The label follows the tab, not the guild: on GuildSearch it offers to set a bookmark, on the
    // other tabs to remove one.
    const bool isSearch =
        UI_GuildManager::instance->Clicked_Panel() == UI_GuildManager::ClickedPanel::GuildSearch;
    bookmarkLabel->SetText(Text(isSearch ? "IDS_Guild_Search_Bookmark" : "IDS_Guild_Search_Unmark"));
    joinButton->AllowUnless([] { return GuildData::IsGuild() ? Text("IDS_Guild_Search_HasGuild") : ""; });
    hostileButton->Object().Get<Button>()->SetText(Text("EgWar_IDS_Title_Name"));
    // The first reason that applies is shown, so an ordinary member who looks at his own guild
    // reads that it is his own, not that he lacks the rank. The id is copied, because the button
    // keeps this function while another guild may be selected.
    hostileButton->AllowUnless([id = guild.guildIdx] {
      if (id == GuildData::GuildGuid()) return Text("IDS_Guild_Search_OwnGuild");
      if (!GuildData::IsGuildLeader()) return Text("IDS_Guild_Raid_Notic_04");
      return GuildData::IsHostileGuild(static_cast<std::uint64_t>(id)) ? Text("EgWar_IDS_Middle_Msg") : "";
    });
    // The member function tells the list how each row is to fill itself.
    members->Show(UI_GuildManager::instance->SelectedGuild()->guildMemberList,
                  &GuildMemberList::Row::SetInfoInDetailInfo);
  }

  void CreateEventClickedClose() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::GuildDetailInfoOpend);
  }
  void CreateEventClickedRegisterEnjoySearch() { UI_GuildManager::instance->EventClickedBookmark(); }
  void CreateEventClickedApplyJoin() { UI_GuildManager::instance->EventClickedApplyJoin(); }

  void OnClickSetHostileGuildButton() {
    using namespace VariableId;
    // All four values are checked before any is used, so the popup has both offers or doesn't
    // open.
    for (const std::int32_t id : {hostileSealHours, hostileSealPrice, hostileGoldHours, hostileGoldPrice}) {
      if (!FindSystemVariable(id)) return; // don't offer to declare a guild hostile if a price is missing
    }
    const auto hours = [](std::int32_t id) {
      return Text("IDS_Time_Hour", std::to_string(SystemVariable(id)));
    };
    // The outer function fixes the way of paying, and the inner one runs when the player chooses.
    // The guild's id is taken when the popup opens, so the request names the guild he was looking
    // at then.
    const auto declare = [guild = Shown().guildIdx](std::uint8_t costType) {
      return [guild, costType] {
        RequestGuildHostileSet request(WorldMap_CM_Protocol::CM_GUILD_HOSTILE_SET);
        request.costType = costType;
        request.guildID = static_cast<std::uint64_t>(guild);
        AskOnce(request, NoCallbacks());
      };
    };
    // Price, hours and cost type on one side belong together: seals go with cost type 2, gold with
    // 1. Swapping only the number would request the other payment than the one displayed.
    OpenTwoCostButton({.title = Text("EgWar_IDS_Title_Name"),
                       .text = Text("EgWar_IDS_Start_Msg"),
                       .left = {WealthType::guild_seal, SystemVariable(hostileSealPrice),
                                hours(hostileSealHours), declare(2)},
                       .right = {WealthType::guild_gold, SystemVariable(hostileGoldPrice),
                                 hours(hostileGoldHours), declare(1)}});
  }

 private:
  // Needs a selected guild. The reference points into the shared data of the manager, so use it
  // within the call and don't store it.
  static const RES_GuildEntity& Shown() { return UI_GuildManager::instance->SelectedGuild()->guildEntity; }

  Ref<Label> guildName, notice, bookmarkLabel;
  Ref<Sprite> mark;
  Ref<UI_GuildInfoInJoinedPanel> info;
  Ref<DimButton> hostileButton, joinButton;
  Ref<ScrollView> scrollView;
  Ref<GuildMemberList> members;
};

COMPONENT(UI_GuildPanelDetailInfo);
