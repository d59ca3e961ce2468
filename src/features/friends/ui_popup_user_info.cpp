/*
 * Fills two popups about another player's hero, one with basic facts and one that adds a figure,
 * records and buttons. Both take their data from an opening event and share the base class's code
 * for the hero's name, level, power, guild and equipment. Once filled, a popup is put on the stack
 * together with the method that closes it. Closing has two steps: that method runs the caller's
 * callback and raises a close event, and the listener for the event then takes the popup down.
 */
#include "features/friends/ui_popup_user_info.h"

#include <cmath>

#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/events/callbacks.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/tween.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_look.h"
#include "features/chat/other_player.h"
#include "gear/hero/character_view_manager.h"
#include "gear/hero/hero_records.h"
#include "gear/hero/worn_pieces.h"
#include "player/items/item_info.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/hero.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/hero_popups.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Popup_UserInfo);
COMPONENT(RankInfoSlot);
COMPONENT(UI_Popup_UserInfo_Detail);

namespace {

std::string_view ClassIcon(E_CHARACTER heroClass) {
  switch (heroClass) {
    case E_CHARACTER::LONG_SWARD:
      return "window/icon_character_01";
    case E_CHARACTER::Macho:
      return "window/icon_character_03";
    case E_CHARACTER::BOW:
      return "window/icon_character_02";
    case E_CHARACTER::SORCERER:
      return "window/icon_character_04";
    // An unknown class has no icon, and the caller passes the empty name on to SetSprite.
    default:
      return "";
  }
}

} // namespace

// Both popups extend this description, so each needs these paths in its own tree of objects.
void OtherHeroPopup::Describe(Kind<OtherHeroPopup>& kind) {
  using Self = OtherHeroPopup;
  kind.Widget("Frame/Group_UserInfo/Slots", &Self::worn);
  kind.Widget("Frame/Group_UserInfo/lb_nickName", &Self::nickNameLabel);
  kind.Widget("Frame/Group_UserInfo/lb_level_value", &Self::levelValueLabel);
  kind.Widget("Frame/Group_UserInfo/lb_modelName", &Self::modelNameLabel);
  kind.Widget("Frame/Group_UserInfo/lb_power", &Self::powerLabel);
  kind.Widget("Frame/Group_UserInfo/Guild", &Self::guildInfoObject);
  kind.Widget("Frame/Group_UserInfo/Guild/lb_guild_name", &Self::guildNameLabel);
  kind.Widget("Frame/Group_UserInfo/Guild/icon_guild_mark", &Self::guildMarkIcon);
  kind.Widget("Frame", &Self::scaleTween);
}

void OtherHeroPopup::ShowHero(std::string_view nickname, std::int32_t heroClass, std::int32_t level,
                              float power) {
  scaleTween->Restart();
  nickNameLabel->SetText(EscapeMarkup(nickname));
  levelValueLabel->SetText(fmt::format("{}.", level));
  modelNameLabel->SetText(CommonMethod::GetJobName(heroClass));
  // Rounds to a whole number before the separators are added, so 12345.6 is shown as 12346 with
  // its separators.
  powerLabel->SetText(
      fmt::format("{} {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(std::llround(power))));
}

// Without a guild, the whole group is hidden, and the mark with it, since it lies inside. A guild
// without a mark keeps its name and hides only the icon; SetSprite is then skipped.
void OtherHeroPopup::ShowGuild(std::string_view guild, std::string_view mark, std::uint32_t grade) {
  guildInfoObject->SetActive(!guild.empty());
  guildNameLabel->SetText(
      fmt::format("{} {}", EscapeMarkup(guild), GuildTerm(static_cast<std::int32_t>(grade))));
  guildMarkIcon->Object().SetActive(!mark.empty());
  if (!mark.empty()) CommonMethod::SetSprite(guildMarkIcon, mark);
}

void UI_Popup_UserInfo::Describe(Kind<UI_Popup_UserInfo>& kind) {
  kind.Extends<OtherHeroPopup>();
  kind.Operation("OnClick_ClosePopupUserInfo", &UI_Popup_UserInfo::OnClick_ClosePopupUserInfo);
}

void UI_Popup_UserInfo::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_UserInfo, &UI_Popup_UserInfo::EventOpenPopupUserInfo);
  // A close event raised elsewhere goes straight to Close, so it doesn't run `onConfirm`. The
  // callback then stays until the next opening replaces it.
  Listen(CommonEvent::ClosePopup_UserInfo, &UI_Popup_UserInfo::Close);
}

void UI_Popup_UserInfo::EventOpenPopupUserInfo(const EventParamPopupUserInfo& param) {
  // Each opening replaces the callback, even by an empty one, so that a callback left from an
  // earlier hero can't run for this one.
  onConfirm = param.onConfirmMethod;
  ShowUnderCover();
  ShowHero(param.nick_name, param.char_id, param.char_level, param.char_power);
  worn->Show(param.equip_items);
  ShowGuild(param.guild_name, param.guild_mark, static_cast<std::uint32_t>(param.grade_in_guild));
  Stack(UI_POPUP_STATE::RANK_USER_INFO, {this, &UI_Popup_UserInfo::OnClick_ClosePopupUserInfo});
}

void UI_Popup_UserInfo::OnClick_ClosePopupUserInfo() {
  // The callback is taken out of the member before it runs. It therefore runs at most once for
  // each opening, even if it closes the popup itself.
  if (const OnClickConfirm confirm = std::exchange(onConfirm, {})) confirm();
  CommonMethod::CreateEventClosePopupUserInfo();
}

void RankInfoSlot::Describe(Kind<RankInfoSlot>& kind) {
  kind.Widget("lb_rank_name", &RankInfoSlot::title);
  kind.Widget("icon_rank", &RankInfoSlot::icon);
  kind.Widget("lb_rank_info", &RankInfoSlot::info);
}

// The title is a key that is looked up here, while `text` must be ready to show.
void RankInfoSlot::Show(std::string_view titleKey, std::string_view iconPath, std::string_view text) {
  title->SetText(Text(titleKey));
  CommonMethod::SetSprite(icon, iconPath);
  info->SetText(text);
}

void UI_Popup_UserInfo_Detail::Describe(Kind<UI_Popup_UserInfo_Detail>& kind) {
  using Self = UI_Popup_UserInfo_Detail;
  kind.Extends<OtherHeroPopup>();
  kind.Member("listRankInfo", &Self::listRankInfo);
  kind.Widget("Frame/Group_UserInfo/icon_model", &Self::modelIcon);
  kind.Widget("Frame/Group_UserInfo/icon_char_face", &Self::charFaceIcon);
  kind.Widget("Frame/Group_UserInfo/btn_invite_party", &Self::invitePartyButton);
  kind.Widget("Frame/Group_UserInfo/btn_friend", &Self::friendButton);
  kind.Widget("Frame/Group_UserInfo/btn_whisper", &Self::whisperButton);
  kind.Operation("OnClick_ClosePopupUserInfo", &Self::OnClick_ClosePopupUserInfo);
  kind.Operation("OnClick_JoinParty", &Self::OnClick_JoinParty);
  kind.Operation("OnClick_AddFriend", &Self::OnClick_AddFriend);
  kind.Operation("OnClick_SendWhisper", &Self::OnClick_SendWhisper);
  kind.Operation("OnPressFigure", &Self::OnPressFigure);
}

void UI_Popup_UserInfo_Detail::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_UserInfo_Detail, &UI_Popup_UserInfo_Detail::EventOpenPopupUserInfo);
  Listen(CommonEvent::ClosePopup_UserInfo_Detail, &UI_Popup_UserInfo_Detail::EventClosePopupUserInfo);
}

void UI_Popup_UserInfo_Detail::EventOpenPopupUserInfo(const EventParamPopupUserInfoDetail& param) {
  // Without an answer from the server nothing opens, and a popup that is already open keeps its
  // hero and its callback.
  if (!param.result_data_tcp) return;
  onConfirm = param.onConfirmMethod;
  Show();
  InitUserInfoTcp(*param.result_data_tcp);
  Stack(UI_POPUP_STATE::RANK_USER_INFO, {this, &UI_Popup_UserInfo_Detail::CloseEvent});
}

// The order matters: ShowFigure reads the pieces that `worn` has just been given, and ShowButtons
// compares the stored `nickName` with the player's own.
void UI_Popup_UserInfo_Detail::InitUserInfoTcp(const Receive_HeroOtherHeroInfo& hero) {
  nickName = hero.nickname;
  worn->Show(WornPieces::Of(hero));
  ShowFigure(hero);

  const auto heroClass = static_cast<std::int32_t>(hero.char_type);
  ShowHero(hero.nickname, heroClass, static_cast<std::int32_t>(hero.char_level),
           static_cast<float>(hero.char_battle_power));
  CommonMethod::SetSprite(modelIcon, ClassIcon(E_CHARACTER{heroClass}));
  const auto* look = TableManager::instance->tableResources.GetData(heroClass);
  // A class without a row in the table gets an empty sprite name.
  CommonMethod::SetSprite(charFaceIcon, look ? look->spriteName : "");
  ShowGuild(hero.guild_name, GuildData::GetGuildMark(static_cast<std::int32_t>(hero.guild_mark_id)),
            hero.grade_in_guild);

  const auto records = ComparedRecords(hero);
  // The loop counts the slots in the scene, so the popup may not have more of them than
  // ComparedRecords returns. Additional records are left out.
  for (std::size_t i = 0; i < listRankInfo.size(); ++i)
    listRankInfo[i]->Show(records[i].title, records[i].icon, records[i].text);
  ShowButtons(hero);
}

// Shows the hero's visible costumes, even if the player hides his equipment.
void UI_Popup_UserInfo_Detail::ShowFigure(const Receive_HeroOtherHeroInfo& hero) {
  constexpr int firstCostume = static_cast<int>(ItemKind::COSTUME_HEAD);
  std::array<std::uint32_t, 4> parts{};
  // The armour level stays -1 if no armour is among the shown pieces, which keeps this apart from
  // armour with an enchant level of 0. Without a weapon, its level is simply 0.
  int weaponLevel = 0, armorLevel = -1;
  for (const auto& piece : worn->Shown()) {
    // The figure has four places, 0 to 3, indexed by the type of the piece. Types from 4 on have
    // no place on it.
    if (piece->EquipType >= std::ssize(parts)) continue;
    parts[static_cast<std::size_t>(piece->EquipType)] = static_cast<std::uint32_t>(piece->ItemID);
    if (ItemKind{piece->EquipType} == ItemKind::WEAPON) weaponLevel = piece->enchant_level;
    if (ItemKind{piece->EquipType} == ItemKind::ARMOR) armorLevel = piece->enchant_level;
  }
  for (const auto& costume : hero.listEquipCostumes) {
    // Costumes use the same four places, counted from COSTUME_HEAD: a costume two kinds after it
    // gets place 2 and replaces the piece there. This works only while the costume kinds have the
    // same order as the equipment kinds. Costumes come second so that they win, but one whose
    // `costume_show` is 0 leaves the equipment visible.
    const int part = costume.equipType - firstCostume;
    if (part < 0 || part >= std::ssize(parts)) continue;
    const auto place = static_cast<std::size_t>(part);
    if (hero.costume_show[place] != 0) parts[place] = static_cast<std::uint32_t>(costume.itemID);
  }
  const auto view = CharacterViewManager::instance;
  // Without the view manager, the popup still opens, only without a figure.
  if (!view) return;
  view->OpenCharacterView(CharacterViewType::UserInfo, static_cast<std::int32_t>(hero.char_type), parts,
                          weaponLevel, armorLevel);
  // The model is fetched after the view has been opened, so that the wings go to this hero. They
  // are added from job step 2 on, and skipped if there is no model yet.
  const auto model = view->GetCurrentModel();
  const auto figure = model ? model->Get<PlayerParts>() : nullptr;
  if (figure && hero.jobStep > 1) figure->ChangeWingEffect(WingOfJobStep(hero.jobStep), true);
}

void UI_Popup_UserInfo_Detail::ShowButtons(const Receive_HeroOtherHeroInfo& hero) {
  // On the player's own hero, all three buttons are hidden.
  const bool isOther = !OtherPlayer{.nickname = nickName}.IsMe();
  SetShown(invitePartyButton, isOther);
  SetShown(friendButton, isOther);
  SetShown(whisperButton, isOther);
  invitePartyButton->Allow(GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY,
                           "IDS_WhyNot_Invited");
  // Set from the server's answer at each opening. After a request that hasn't led to a friendship
  // yet, the button can therefore be used again when the popup is next opened.
  friendButton->Allow(!hero.is_my_friend, "IDS_WhyNot_Friend");
}

// Invites the hero. The button then stays disabled until the popup is opened again.
void UI_Popup_UserInfo_Detail::OnClick_JoinParty() {
  LogMgr::Log(LogEnum::Default, "Request Join Party OutServer");
  invitePartyButton->Allow(false, "IDS_WhyNot_Invited");
  OtherPlayer{.nickname = nickName}.InviteToParty();
}

void UI_Popup_UserInfo_Detail::OnClick_AddFriend() {
  // Disabled before the request is sent, so that a second tap can't send another one.
  friendButton->Allow(false, "IDS_WhyNot_Friend");
  OtherPlayer{.nickname = nickName}.AskForFriendship();
}

void UI_Popup_UserInfo_Detail::OnPressFigure() {
  CharacterViewManager::LetFingerTurn();
}

void UI_Popup_UserInfo_Detail::OnClick_SendWhisper() {
  OtherPlayer{.nickname = nickName}.Whisper();
  OnClick_ClosePopupUserInfo();
  AllClose(); // or the chat would open behind the other windows
}

void UI_Popup_UserInfo_Detail::CloseEvent() {
  if (const OnClickConfirm confirm = std::exchange(onConfirm, {})) confirm();
  CommonMethod::CreateEventClosePopupUserInfoDetail();
}

void UI_Popup_UserInfo_Detail::EventClosePopupUserInfo() {
  // The view manager is shared, so an inactive popup must ignore the event; otherwise it would
  // close a figure that another window is showing.
  if (!Object().Active()) return;
  if (CharacterViewManager::instance) CharacterViewManager::instance->CloseCharacterView();
  Close();
}
