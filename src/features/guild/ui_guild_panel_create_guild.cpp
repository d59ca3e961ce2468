/*
 * Shows the form for founding a guild and passes its buttons on to UI_GuildManager. The form's
 * content lives in GuildData, and Show writes it back into the fields at each refresh. Input must
 * therefore be stored there first, or the next refresh would overwrite it.
 */
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild/ui_guild_manager.h"
#include "player/social/guild_data.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

// The form in which a player founds a guild. GuildData stores what he enters.
class UI_GuildPanelCreateGuild : public GuildView {
 public:
  using Self = UI_GuildPanelCreateGuild;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("GuildInfo/Input", &Self::guildName);
    kind.Widget("GuildInfo/GuildMark/Icon", &Self::mark);
    kind.Widget("ButtonEditNotice", &Self::notice);
    kind.Widget("CreateButton/LabelCost", &Self::price);
    kind.Operation("CreateEventOpenSelectGuildIcon", &Self::CreateEventOpenSelectGuildIcon);
    kind.Operation("CreateEventClickedClose", &Self::CreateEventClickedClose);
    kind.Operation("CreateEventInputGuildName", &Self::CreateEventInputGuildName);
    kind.Operation("CreateEventClickedCreateGuild", &Self::CreateEventClickedCreateGuild);
    kind.Operation("CreateEventInput", &Self::CreateEventInput);
  }

  void OnCreate() override {
    // Without a number in the table, the field keeps the limit it already has.
    guildName->limit = CommandNumber(nicknameLength, 1).value_or(guildName->limit);
    if (!UI_GuildManager::FoundingPrice()) ShowTooltipText("IDS_Guild_NoFoundingPrice");
  }
  void Show() override {
    const auto& form = GuildData::GetCreateGuildInfo();
    guildName->SetText(form.guild_name);
    notice->SetText(form.notice);
    CommonMethod::SetSprite(mark, GuildData::GetGuildMark(form.icon));
    // Without a price the label stays as it is; OnCreate has already told the player.
    if (const auto cost = UI_GuildManager::FoundingPrice()) price->Show(*cost);
  }

  void CreateEventOpenSelectGuildIcon() { UI_GuildManager::instance->EventOpenSelectGuildIcon(); }
  void CreateEventClickedClose() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::CreateGuildOpend);
  }
  void CreateEventClickedCreateGuild() { UI_GuildManager::instance->EventClickedCreateGuildButton(); }
  void CreateEventInput() { UI_GuildManager::EventInputNotice(*notice); }

  // Rejects a name that is too wide for the places where guilds are named.
  void CreateEventInputGuildName() {
    // A reference into the form, so assigning to it stores the name. Until then it holds the last
    // name that fitted.
    std::string& accepted = GuildData::GetCreateGuildInfo().guild_name;
    const std::string& typed = guildName->Text();
    // Measured with markup escaped and in the label's own style, since that is how the name is
    // drawn. Wide letters can thus fail at a length that narrow ones pass.
    if (LayOutText(EscapeMarkup(typed), guildName->label->style).size.x <= widestName) {
      accepted = typed;
    } else {
      ShowTooltipText("IDS_Guild_Msg_GuildNameLength");
      // Put the last accepted name back, so that the field and the form agree again.
      guildName->SetText(accepted);
    }
  }

 private:
  // Row of System_Client_Command with the shortest and the longest name.
  static constexpr std::int32_t nicknameLength = 15;
  // A width in the units of the text layout, not a number of letters. Exactly 150 is still
  // accepted.
  static constexpr float widestName = 150;

  Ref<InputField> guildName, notice;
  Ref<Sprite> mark;
  Ref<Price> price;
};

COMPONENT(UI_GuildPanelCreateGuild);
