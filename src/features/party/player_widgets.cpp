/*
 * Fills two small displays of player data: a portrait for a given class and level, and the profile
 * of the local player. The portrait shows what its caller passes in. The profile fetches its own
 * data from the account, the guild and the party, and does so again when it is enabled or when one
 * of the watched records changes.
 */
#include "features/party/player_widgets.h"

#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/party/the_party.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PlayerPartyInfo);
COMPONENT(UI_Profile);

void UI_PlayerPartyInfo::Describe(Kind<UI_PlayerPartyInfo>& kind) {
  using Self = UI_PlayerPartyInfo;
  kind.Member("spt_Frame", &Self::spt_Frame);
  kind.Member("spt_ImageFrame", &Self::spt_ImageFrame);
  kind.Member("spt_Image", &Self::spt_Image);
  kind.Member("spt_TextFrame", &Self::spt_TextFrame);
  kind.Member("lbl_Text", &Self::lbl_Text);
  kind.Member("lbl_name", &Self::lbl_name);
}

void UI_PlayerPartyInfo::Initialize(std::int32_t id, int level) {
  const auto* look = TableManager::instance->tableResources.GetData(id);
  // The slot is switched before the null check, so that an unknown class hides what an earlier
  // call had filled in.
  ToggleSlot(look != nullptr);
  if (!look) return;
  CommonMethod::SetSprite(spt_Image, look->spriteName);
  lbl_Text->SetText(fmt::to_string(level));
  lbl_name->SetText(CommonMethod::GetJobName(id));
}

// `spt_Frame` stands for the empty slot and is therefore on exactly when the other parts are off.
void UI_PlayerPartyInfo::ToggleSlot(bool toggle) {
  spt_Frame->SetEnabled(!toggle);
  for (const Ref<SceneObject>& part : {spt_ImageFrame, spt_TextFrame}) part->SetActive(toggle);
  for (const Ref<Component>& part :
       {Ref<Component>(spt_Image), Ref<Component>(lbl_Text), Ref<Component>(lbl_name)})
    SetShown(part, toggle);
}

void UI_Profile::Describe(Kind<UI_Profile>& kind) {
  kind.Widget("lbNickName", &UI_Profile::nickNameLabel);
  kind.Widget("lbGuildName", &UI_Profile::guildNameLabel);
  kind.Widget("lbUserLevel", &UI_Profile::userLevelLabel);
  kind.Widget("spt_face", &UI_Profile::faceSprite);
  kind.Widget("spt_host", &UI_Profile::hostSprite);
}

void UI_Profile::OnCreate() {
  for (const Change what : {Change::Party, Change::Level, Change::Guild}) {
    OnChange(*this, what, [this] {
      // A hidden profile can skip the change, because `OnEnable` reads everything afresh when it
      // is shown again.
      if (Object().Shown()) InitProfile();
    });
  }
}

// Reads current values and keeps no copies, so it can be called at any time to bring the whole
// profile up to date.
void UI_Profile::InitProfile() {
  UserInfo& user = UserInfo::instance();
  SetNickName(user.Account().NickName);
  SetGuildName(GuildData::GuildName());
  SetUserLevel(user.GetLevel());
  SetCharacterPicture(user.Account().LeaderCharater);
  Display_PartyHost(TheParty().IsHost());
}

void UI_Profile::SetNickName(std::string_view name) {
  // Names are free text. Without escaping, the label could take parts of one for markup.
  nickNameLabel->SetText(EscapeMarkup(name));
}

void UI_Profile::SetGuildName(std::string_view name) {
  guildNameLabel->SetText(EscapeMarkup(name));
}

void UI_Profile::SetUserLevel(int level) {
  // Level 42 is shown as "42.".
  userLevelLabel->SetText(fmt::format("{}.", level));
}

void UI_Profile::SetCharacterPicture(std::int32_t characterIndex) {
  // If the tables lack the character, the previous portrait stays.
  if (const auto* look = TableManager::instance->tableResources.GetData(characterIndex))
    CommonMethod::SetSprite(faceSprite, look->spriteName);
}

void UI_Profile::Display_PartyHost(bool visible) {
  SetShown(hostSprite, visible);
}
