#include "features/guild/ui_guild_scroll_item_guild_member.h"

#include <array>

#include "engine/animation/tween.h"
#include "engine/base/color.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/guild_member_list.h"
#include "features/guild/ui_guild_manager.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_GuildScrollItemGuildMember);

using Row = UI_GuildScrollItemGuildMember;

namespace {

struct Part {
  std::string_view path;
  std::array<bool, 5> isShown; // by ScrollItemType
};
constexpr Part parts[] = {
    {"SpriteFrame/Info/SpriteLevel", {true, true, false, true, true}},
    {"SpriteFrame/Info/LabelLevel", {true, true, false, true, true}},
    {"SpriteFrame/Info/LabelName", {true, true, false, true, true}},
    {"SpriteFrame/Info/LabelNameJoinApplied", {false, false, true, false, false}},
    {"SpriteFrame/Info/LabelRank", {true, true, false, true, true}},
    {"SpriteFrame/Info/LabelConnectTime", {true, true, false, true, true}},
    {"SpriteFrame/Info/LabelContributionTitle", {true, true, false, false, true}},
    {"SpriteFrame/Info/LabelContributionValue", {true, true, false, false, true}},
    {"SpriteFrame/Info/LabelEnterWar", {true, true, false, false, true}},
    {"SpriteFrame/ApproveJoinButton", {false, false, true, false, false}},
    {"SpriteFrame/RejectJoinButton", {false, false, true, false, false}},
    {"SpriteFrame/ButtonDetail", {false, false, false, false, true}},
    {"SpriteBottomFrame/LabelCharacter", {true, false, false, true, true}},
    {"SpriteBottomFrame/LabelAttack", {false, false, false, false, true}},
    {"SpriteBottomFrame/ButtonDetail", {true, false, true, true, true}},
    {"SpriteBottomFrame/ButtonDeportation", {false, true, false, false, false}},
    {"SpriteBottomFrame/ButtonDemotion", {false, true, false, false, false}},
    {"SpriteBottomFrame/ButtonPromotion", {false, true, false, false, false}},
    {"SpriteBottomFrame/ButtonMandate", {false, true, false, false, false}},
};

struct Rank {
  std::string_view title, frame;
};
constexpr Rank ranks[] = {{"IDS_Guild_Term_Member", "window/item_bg"},
                          {"IDS_Guild_Term_Guardian", "window/item_bg_02"},
                          {"IDS_Guild_Term_Leader", "window/item_bg_03"}};

constexpr Color inWar = FromRgb(255, 145, 135), notInWar = FromRgb(163, 163, 163);

// Returns a text such as "2d 7m ago".
std::string TimeSince(std::uint64_t seconds) {
  const TimeLeft away = PassedSince(seconds);
  std::string text;
  if (away.days > 0) text += fmt::format("{}{} ", away.days, Text("IDS_Guild_Main_Day"));
  if (away.hours > 0) text += fmt::format("{}{} ", away.hours, Text("IDS_Guild_Main_OfflineHour"));
  return text + fmt::format("{}{}", away.minutes, Text("IDS_Guild_Main_OfflineMinute"));
}

bool IsMe(const RES_GuildMemberEntity& member) {
  const auto me = GuildData::GetMyEntity();
  return me && me->userIdx == member.userIdx;
}

} // namespace

void Row::Describe(Kind<Row>& kind) {
  kind.Widget("SpriteFrame/Info/SpriteIconBG", &Row::sprite_icon_bg);
  kind.Widget("SpriteFrame/Info/SpriteIconBG/SpriteIcon", &Row::sprite_icon);
  kind.Widget("SpriteFrame/Info/LabelRank", &Row::label_rank);
  kind.Widget("SpriteFrame/Info/LabelLevel", &Row::label_level);
  kind.Widget("SpriteFrame/Info/LabelName", &Row::label_name);
  kind.Widget("SpriteFrame/Info/LabelNameJoinApplied", &Row::label_name_in_join_applied);
  kind.Widget("SpriteFrame/Info/LabelConnectTime", &Row::label_connect_time);
  kind.Widget("SpriteFrame/Info/LabelEnterWar", &Row::label_enter_war);
  kind.Widget("SpriteFrame/Info/LabelEnterWar/Sprite", &Row::sprite_enter_war);
  kind.Widget("SpriteFrame/Info/LabelContributionValue", &Row::label_LabelContributionValue);
  kind.Widget("SpriteFrame/SpriteClickedEffect", &Row::sprite_clicked_effect);
  kind.Widget("SpriteBottomFrame", &Row::tweenposition_bottom);
  kind.Widget("SpriteBottomFrame/LabelCharacter", &Row::label_character);
  kind.Widget("SpriteBottomFrame/LabelAttack", &Row::label_attack);
  kind.Widget("SpriteBottomFrame/ButtonDeportation", &Row::button_deportation);
  kind.Widget("SpriteBottomFrame/ButtonDemotion", &Row::button_demotion);
  kind.Widget("SpriteBottomFrame/ButtonPromotion", &Row::button_promotion);
  kind.Widget("SpriteBottomFrame/ButtonMandate", &Row::button_mandate);
  kind.Operation("CreateEventClickedScrollItem", &Row::CreateEventClickedScrollItem);
  kind.Operation("CreateEventClickedShowDetail", &Row::CreateEventClickedShowDetail);
  kind.Operation("CreateEventClickedDeportation", &Row::CreateEventClickedDeportation);
  kind.Operation("CreateEventClickedDemotion", &Row::CreateEventClickedDemotion);
  kind.Operation("CreateEventClickedPromotion", &Row::CreateEventClickedPromotion);
  kind.Operation("CreateEventClickedMandate", &Row::CreateEventClickedMandate);
  kind.Operation("CreateEventClickedRejectJoin", &Row::CreateEventClickedRejectJoin);
  kind.Operation("CreateEventClickedApproveJoin", &Row::CreateEventClickedApproveJoin);
  kind.Operation("FinishTween", &Row::FinishTween);
}

void Row::SetInfoGuildMemberInManagement(const RES_GuildMemberEntity& member) {
  Fill(ScrollItemType::Management, member);
  const std::string forLeader = GuildData::IsGuildLeader() ? "" : Text("IDS_Guild_Raid_Notic_04");
  const auto allow = [&member](DimButton& button, GuildPosion whom, std::string_view others,
                               const std::string& reason) {
    const std::string whyNot = reason.empty() && member.memberGrade != whom ? Text(others) : reason;
    button.AllowUnless([whyNot] { return whyNot; });
  };
  allow(*button_deportation, GuildPosion::MEMBER, "IDS_Guild_Manage_ForMembers", "");
  allow(*button_promotion, GuildPosion::MEMBER, "IDS_Guild_Manage_ForMembers", forLeader);
  allow(*button_demotion, GuildPosion::SUBLEADER, "IDS_Guild_Manage_ForGuardians", forLeader);
  allow(*button_mandate, GuildPosion::SUBLEADER, "IDS_Guild_Manage_ForGuardians", forLeader);
}

void Row::SetInfoJoinApplied(const RES_GuildMemberEntity& applicant) {
  Take(ScrollItemType::JoinApplied, applicant);
  label_name_in_join_applied->SetText(EscapeMarkup(applicant.nickName));
}

// Shows a member in this row. It may have shown another one before, with the drawer open.
void Row::Take(ScrollItemType type, const RES_GuildMemberEntity& member) {
  if (std::exchange(scroll_item_type, type) != type) {
    for (const Part& part : parts)
      Object().Find(part.path)->SetActive(part.isShown[static_cast<std::size_t>(type)]);
  }
  if (std::exchange(user_guid, member.userIdx) != member.userIdx) {
    isOpen = isSliding = false;
    tweenposition_bottom->SetEnabled(false);
    tweenposition_bottom->SetFactor(0);
    FinishTween();
  }
  user_nickname = member.nickName;
  const auto* look = TableManager::instance->tableResources.GetData(member.charType);
  CommonMethod::SetSprite(sprite_icon, look ? look->spriteName : " ");
}

void Row::Fill(ScrollItemType type, const RES_GuildMemberEntity& member) {
  Take(type, member);
  if (const auto grade = static_cast<std::size_t>(member.memberGrade); grade < std::size(ranks)) {
    label_rank->SetText(Text(ranks[grade].title));
    CommonMethod::SetSprite(sprite_icon_bg, ranks[grade].frame);
  }
  label_name->SetText(EscapeMarkup(member.nickName));
  label_level->SetText(fmt::format("{}.", member.charLevel));
  label_character->SetText(CommonMethod::GetJobName(member.charType));
  label_attack->SetText(
      fmt::format("{} {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(member.battlePower)));
  label_LabelContributionValue->SetText(CommonMethod::GetCommaText(member.guild_contribution));
  ShowConnectTime(member);
  ShowEnterWar(member);
}

void Row::ShowConnectTime(const RES_GuildMemberEntity& member) {
  const bool isKnown =
      member.visitServerDate != 0 && GuildData::IsGuild() && member.guildIdx == GuildData::GuildGuid();
  label_connect_time->SetText(isKnown ? Text("IDS_Guild_EntryCheck") + TimeSince(member.visitServerDate)
                                      : "");
}

// Shows whether the member wants to fight in guild wars. The player's own choice is shown beside the guild's
// mark, and not in his row.
void Row::ShowEnterWar(const RES_GuildMemberEntity& member) {
  const bool enters = member.isEntryWar != 0;
  label_enter_war->SetText(Text(enters ? "IDS_Guild_Main_WarDraft_Allow" : "IDS_Guild_Main_WarDraft_Deny"));
  label_enter_war->color = enters ? inWar : notInWar;
  CommonMethod::SetSprite(sprite_enter_war, enters ? "guild/icon_war_wish_01" : "guild/icon_war_wish_02");
  const bool hasPlace =
      scroll_item_type != ScrollItemType::DetailInfo && scroll_item_type != ScrollItemType::JoinApplied;
  label_enter_war->Object().SetActive(hasPlace && !IsMe(member));
}

void Row::CreateEventClickedScrollItem() {
  Object().Parent()->Get<GuildMemberList>()->Touch(user_guid);
}

// A touch opens or closes the drawer of its row, and closes those of all other rows.
void Row::SetClickedScrollItem(std::int64_t clicked) {
  if (clicked == user_guid)
    Slide(!isOpen);
  else if (isOpen)
    Slide(false);
}

void Row::Slide(bool open) {
  isOpen = open;
  isSliding = true;
  sprite_clicked_effect->SetActive(open);
  tweenposition_bottom->Object().SetActive(true);
  tweenposition_bottom->Play(open);
}

// Moves the rows below while the drawer slides.
void Row::OnFrame() {
  if (isSliding) Object().Parent()->Get<ChildLayout>()->RepositionLater();
}

void Row::FinishTween() {
  isSliding = false;
  sprite_clicked_effect->SetActive(isOpen);
  tweenposition_bottom->Object().SetActive(isOpen);
  if (const auto list = Object().Parent()->Get<ChildLayout>()) list->RepositionLater();
  if (!isOpen) return;
  if (const auto view = Object().GetAbove<ScrollView>()) view->Reveal(Object());
}

void Row::CreateEventClickedShowDetail() {
  UI_GuildManager::instance->EventClickedShowDetail(user_nickname);
}

void Row::CreateEventClickedDeportation() {
  UI_GuildManager::EventClickedDeportation(user_guid);
}

void Row::CreateEventClickedDemotion() {
  UI_GuildManager::EventClickedDemotion(user_guid);
}

void Row::CreateEventClickedPromotion() {
  UI_GuildManager::EventClickedPromotion(user_guid);
}

// Remember the member now, because the row may show somebody else when the player says yes.
void Row::CreateEventClickedMandate() {
  AskPlayer({.title = "IDS_Guild_Manage_Memberbtn_Auth",
             .text = Text("IDS_Guild_Msg_MemberAuth"),
             .onYes = [user = user_guid] { UI_GuildManager::EventClickedMandate(user); }});
}

void Row::CreateEventClickedRejectJoin() {
  UI_GuildManager::EventClickedRejectJoin(user_guid);
}

void Row::CreateEventClickedApproveJoin() {
  UI_GuildManager::EventClickedApproveJoin(user_guid);
}
