/*
 * Runs the menu that opens on a player's name in the chat, and shows the hero data that the chat
 * server returns. `EnableCharMenu` copies the player into `chosen`, and the click operations pass
 * the work on to that copy. In the guild's tab, `OnClick_OpenUserInfo` also notes the name in
 * `askedMember`. When the data arrives, `UI_Chatting::CompleteCharacterInfo` builds a hero from
 * it, offers it to the partner's card first, and opens a window only if `HasAskedAbout` confirms
 * the name.
 */
#include "features/chat/ui_chat_user_menu.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_requests.h"
#include "features/chat/ui_chatting.h"
#include "features/chat/ui_chatting_user_info.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/social/guild_data.h"
#include "player/stats/character_status.h"
#include "protocol/social/chat.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/hero_popups.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_ChatUserMenu);

namespace {

constexpr std::string_view invited = "IDS_WhyNot_Invited", asked = "IDS_WhyNot_Friend";

void Enable(Button& button, const std::string& sprite, bool enabled, std::string_view whyNot) {
  // The disabled look is a sprite of its own, so each name passed here needs a partner with
  // "_off", such as "icon_chat_03_off".
  button.SetSprite(Button::State::Normal, enabled ? sprite : sprite + "_off");
  AllowTouch(button, enabled, whyNot);
}

// Returns an equipment item from the chat server's data about what a hero wears.
std::shared_ptr<BaseEquipItem> PieceOf(const CSPACKET_EQUIP_ITEM& worn) {
  CSPACKET_EQUIPITEMINFO piece;
  piece.uniqueID = worn.uniqueID;
  piece.itemID = worn.itemID;
  piece.quality_grade = worn.quality_grade;
  // The target has only 8 bits. The level is limited before the cast: 300 becomes 255, whereas a
  // bare cast would give 44.
  piece.level = static_cast<std::uint8_t>(std::min<std::uint16_t>(worn.level, UINT8_MAX));
  piece.list_jewel = worn.list_jewel;
  // Without a row for the item, `equipType` keeps its initial value.
  if (const auto* row = EquipmentRow(static_cast<std::int32_t>(worn.itemID)))
    piece.equipType = static_cast<std::uint8_t>(row->item_type);
  const auto item = MakeItem(piece)->equip_item;
  item->Attribute = {static_cast<std::int32_t>(worn.attribute.id), worn.attribute.value};
  // Attribute and random abilities aren't part of `piece`, so they are set on the finished item.
  // Clearing first leaves exactly the abilities that the server has listed.
  item->RandomAbility.clear();
  for (const auto& [index, id, value] : worn.list_random_option)
    item->RandomAbility.push_back({static_cast<std::int32_t>(id), value, index});
  return item;
}

} // namespace

void UI_ChatUserMenu::Describe(Kind<UI_ChatUserMenu>& kind) {
  kind.Widget("Group_UserMenu/Name", &UI_ChatUserMenu::name);
  kind.Widget("Group_UserMenu/Btn_AddParty", &UI_ChatUserMenu::invitePartyButton);
  kind.Widget("Group_UserMenu/Btn_AddFriend", &UI_ChatUserMenu::friendButton);
  kind.Operation("DisableCharMenu", &UI_ChatUserMenu::DisableCharMenu);
  kind.Operation("OnClick_SendWhisper", &UI_ChatUserMenu::OnClick_SendWhisper);
  kind.Operation("OnClick_OpenUserInfo", &UI_ChatUserMenu::OnClick_OpenUserInfo);
  kind.Operation("OnClick_JoinParty", &UI_ChatUserMenu::OnClick_JoinParty);
  kind.Operation("OnClick_AddFriend", &UI_ChatUserMenu::OnClick_AddFriend);
  kind.Operation("OnClick_BlockRegist", &UI_ChatUserMenu::OnClick_BlockRegist);
  kind.Operation("OnClick_Report", &UI_ChatUserMenu::OnClick_Report);
}

void UI_ChatUserMenu::EnableCharMenu(const OtherPlayer& player) {
  // A copy, so the menu keeps its player even if the selection in the chat changes.
  chosen = player;
  name->SetText(EscapeMarkup(player.nickname));
  Object().SetActive(true);
  // Both buttons are set anew at each opening, because a click in an earlier one may have disabled
  // them. Invitations stay off in the guild lobby.
  Enable(*friendButton, "icon_chat_03", true, asked);
  Enable(*invitePartyButton, "icon_chat_04",
         GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY, invited);
}

// The player can send one invitation each time that he opens the menu.
void UI_ChatUserMenu::OnClick_JoinParty() {
  LogMgr::Log(LogEnum::Default, "Request Join Party OutServer");
  // Returns before the button is disabled, so a tap on the player's own name changes nothing.
  if (chosen.IsMe()) return;
  Enable(*invitePartyButton, "icon_chat_04", false, invited);
  chosen.InviteToParty();
}

// Shows the hero of the player who has written the line. In the guild's tab, requests him from the chat
// server, which has the data of the guild's members.
void UI_ChatUserMenu::OnClick_OpenUserInfo() {
  const auto chat = UI_Chatting::instance;
  if (chat && chat->curTab == e_chatting_type::CHATTING_GUILD) {
    // Only the last name is kept. If the player asks about a second member before the first answer
    // arrives, the first answer no longer opens a window.
    askedMember = chosen.nickname;
    return SendChatMessage_GuildMemberCharacterInfo(askedMember);
  }
  OtherPlayer{chosen.nickname}.LookAt(); // shows the hero that the other player leads now
}

bool UI_ChatUserMenu::HasAskedAbout(const std::string& nickname) {
  // Compares the exact spelling, unlike `OtherPlayer::IsMe`, which ignores capitals.
  if (nickname != askedMember) return false;
  // Asking uses up the note, so one request opens at most one window. Call this only when the
  // answer is about to be shown.
  askedMember.clear();
  return true;
}

void UI_ChatUserMenu::OnClick_AddFriend() {
  if (chosen.IsMe()) return;
  // Disabled even if `AskForFriendship` then finds that the two are friends already and sends
  // nothing. The next opening enables it again.
  Enable(*friendButton, "icon_chat_03", false, asked);
  chosen.AskForFriendship();
}

void UI_ChatUserMenu::OnClick_BlockRegist() {
  chosen.Block();
  DisableCharMenu();
}

void UI_ChatUserMenu::OnClick_Report() {
  // `Report` keeps its own copy of the player, so the menu can close while the window for the
  // reason is open.
  chosen.Report();
  DisableCharMenu();
}

void UI_Chatting::CompleteCharacterInfo(const Receive_ChatCharacterInfo& character) {
  CharacterStatus hero;
  hero.ID = static_cast<std::int32_t>(character.character_index);
  hero.Level = static_cast<std::int32_t>(character.level);
  hero.TotalPower = static_cast<std::int32_t>(character.battle_power);
  // An entry with the unique id 0 holds no item and is left out, so `Equip` may be shorter than
  // the server's list.
  for (const CSPACKET_EQUIP_ITEM& worn : character.listEquipItem)
    if (worn.uniqueID != 0) hero.Equip.push_back(PieceOf(worn));
  // The card comes first. If it takes the data, the menu isn't asked, and its noted name stays as
  // it is.
  if (userInfo && userInfo->Complete(character.user_nickname, hero)) return;
  // The answer may be for a partner's card that is closed by now.
  if (!userMenu || !userMenu->HasAskedAbout(character.user_nickname)) return;
  // The window gets the sender's guild details from the same answer; only the mark is looked up by
  // its id.
  CommonMethod::CreateEventOpenPopupUserInfo(
      {.user_nick = character.user_nickname,
       .character_type = hero.ID,
       .isGuild_member = character.isGuildMember,
       .grade_in_guild = character.gradeInGuild,
       .guild_mark = GuildData::GetGuildMark(static_cast<std::int32_t>(character.guild_mark_id)),
       .guild_name = character.guild_name},
      hero);
}
