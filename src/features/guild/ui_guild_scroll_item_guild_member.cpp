/*
 * Fills one row of a member list and runs the drawer below it. The lists reuse rows, so Take first
 * adapts the row to its type and member, and closes the drawer if the member is a new one; Fill
 * then writes the texts. A touch goes up to GuildMemberList, comes back through
 * SetClickedScrollItem, and starts a slide that FinishTween completes. The buttons pass the stored
 * id or nickname to UI_GuildManager.
 */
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

// An object of the row, and the types of row in which it is visible. The type is used as an index,
// so a new type needs another column; entries left out of a line count as false.
struct Part {
  std::string_view path;
  std::array<bool, 5> isShown; // by ScrollItemType
};
// Objects that aren't listed keep their state when the type changes. The column that shows
// LabelNameJoinApplied hides the usual name, level and rank, which is why SetInfoJoinApplied
// needn't fill them. LabelEnterWar gets its final state in ShowEnterWar.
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
// In the order of memberGrade, which Fill uses as the index.
constexpr Rank ranks[] = {{"IDS_Guild_Term_Member", "window/item_bg"},
                          {"IDS_Guild_Term_Guardian", "window/item_bg_02"},
                          {"IDS_Guild_Term_Leader", "window/item_bg_03"}};

constexpr Color inWar = FromRgb(255, 145, 135), notInWar = FromRgb(163, 163, 163);

// Returns a text such as "2d 7m ago".
std::string TimeSince(std::uint64_t seconds) {
  const TimeLeft away = PassedSince(seconds);
  std::string text;
  // Days and hours are left out when they are zero, but minutes always stay, so the text is never
  // empty: 3 hours and 0 minutes still show both numbers.
  if (away.days > 0) text += fmt::format("{}{} ", away.days, Text("IDS_Guild_Main_Day"));
  if (away.hours > 0) text += fmt::format("{}{} ", away.hours, Text("IDS_Guild_Main_OfflineHour"));
  return text + fmt::format("{}{}", away.minutes, Text("IDS_Guild_Main_OfflineMinute"));
}

bool IsMe(const RES_GuildMemberEntity& member) {
  const auto me = GuildData::GetMyEntity();
  // Before the player's own entry is known, nobody counts as him.
  return me && me->userIdx == member.userIdx;
}

} // namespace

void Row::Describe(Kind<Row>& kind) {
  kind.Widget("SpriteFrame/Info/SpriteIconBG", &Row::iconBgSprite);
  kind.Widget("SpriteFrame/Info/SpriteIconBG/SpriteIcon", &Row::iconSprite);
  kind.Widget("SpriteFrame/Info/LabelRank", &Row::rankLabel);
  kind.Widget("SpriteFrame/Info/LabelLevel", &Row::levelLabel);
  kind.Widget("SpriteFrame/Info/LabelName", &Row::nameLabel);
  kind.Widget("SpriteFrame/Info/LabelNameJoinApplied", &Row::applicantNameLabel);
  kind.Widget("SpriteFrame/Info/LabelConnectTime", &Row::connectTimeLabel);
  kind.Widget("SpriteFrame/Info/LabelEnterWar", &Row::enterWarLabel);
  kind.Widget("SpriteFrame/Info/LabelEnterWar/Sprite", &Row::enterWarSprite);
  kind.Widget("SpriteFrame/Info/LabelContributionValue", &Row::contributionValueLabel);
  kind.Widget("SpriteFrame/SpriteClickedEffect", &Row::clickedEffectSprite);
  kind.Widget("SpriteBottomFrame", &Row::bottomTween);
  kind.Widget("SpriteBottomFrame/LabelCharacter", &Row::characterLabel);
  kind.Widget("SpriteBottomFrame/LabelAttack", &Row::attackLabel);
  kind.Widget("SpriteBottomFrame/ButtonDeportation", &Row::deportationButton);
  kind.Widget("SpriteBottomFrame/ButtonDemotion", &Row::demotionButton);
  kind.Widget("SpriteBottomFrame/ButtonPromotion", &Row::promotionButton);
  kind.Widget("SpriteBottomFrame/ButtonMandate", &Row::mandateButton);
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

// Shows a member with the buttons that change his rank or remove him. Deportation needs only the
// right grade here, and the other three also need the player to be the leader.
void Row::SetInfoGuildMemberInManagement(const RES_GuildMemberEntity& member) {
  Fill(ScrollItemType::Management, member);
  const std::string forLeader = GuildData::IsGuildLeader() ? "" : Text("IDS_Guild_Raid_Notic_04");
  const auto allow = [&member](DimButton& button, GuildPosion whom, std::string_view others,
                               const std::string& reason) {
    // A missing rank of the player outweighs the member's grade. For a leader and a row with a
    // MEMBER, promotion gets an empty text and is allowed, while demotion gets the text for
    // guardians. For anyone else both get the leader's text.
    const std::string whyNot = reason.empty() && member.memberGrade != whom ? Text(others) : reason;
    // The button keeps a copy of the finished text, since `member` is only a reference. After a
    // change of rank, the row must be filled again.
    button.AllowUnless([whyNot] { return whyNot; });
  };
  allow(*deportationButton, GuildPosion::MEMBER, "IDS_Guild_Manage_ForMembers", "");
  allow(*promotionButton, GuildPosion::MEMBER, "IDS_Guild_Manage_ForMembers", forLeader);
  allow(*demotionButton, GuildPosion::SUBLEADER, "IDS_Guild_Manage_ForGuardians", forLeader);
  allow(*mandateButton, GuildPosion::SUBLEADER, "IDS_Guild_Manage_ForGuardians", forLeader);
}

void Row::SetInfoJoinApplied(const RES_GuildMemberEntity& applicant) {
  Take(ScrollItemType::JoinApplied, applicant);
  applicantNameLabel->SetText(EscapeMarkup(applicant.nickName));
}

// Shows a member in this row. It may have shown another one before, with the drawer open.
void Row::Take(ScrollItemType type, const RES_GuildMemberEntity& member) {
  // exchange stores the new type and returns the old one, so the objects are looked up and
  // switched only when the type differs.
  if (std::exchange(scrollItemType, type) != type) {
    for (const Part& part : parts)
      Object().Find(part.path)->SetActive(part.isShown[static_cast<std::size_t>(type)]);
  }
  // A refresh with the same member must leave an open drawer alone. Only another member resets it.
  if (std::exchange(userGuid, member.userIdx) != member.userIdx) {
    // Clear the flags before FinishTween, which reads isOpen and would otherwise keep the drawer
    // visible and scroll to it.
    isOpen = isSliding = false;
    // Stop a running slide and put it at its start, or it would go on for the new member.
    bottomTween->SetEnabled(false);
    bottomTween->SetFactor(0);
    FinishTween();
  }
  // Taken at each call, because the request for details goes by nickname and not by id.
  userNickname = member.nickName;
  const auto* look = TableManager::instance->tableResources.GetData(member.charType);
  CommonMethod::SetSprite(iconSprite, look ? look->spriteName : " ");
}

void Row::Fill(ScrollItemType type, const RES_GuildMemberEntity& member) {
  // Take must come first: it sets the type that ShowEnterWar reads, and switches LabelEnterWar by
  // the table, which ShowEnterWar then overrides.
  Take(type, member);
  // The table has three ranks. A larger grade must not index it, nor a negative one, which the
  // cast turns into a huge number.
  if (const auto grade = static_cast<std::size_t>(member.memberGrade); grade < std::size(ranks)) {
    rankLabel->SetText(Text(ranks[grade].title));
    CommonMethod::SetSprite(iconBgSprite, ranks[grade].frame);
  }
  nameLabel->SetText(EscapeMarkup(member.nickName));
  levelLabel->SetText(fmt::format("{}.", member.charLevel));
  characterLabel->SetText(CommonMethod::GetJobName(member.charType));
  attackLabel->SetText(
      fmt::format("{} {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(member.battlePower)));
  contributionValueLabel->SetText(CommonMethod::GetCommaText(member.guild_contribution));
  ShowConnectTime(member);
  ShowEnterWar(member);
}

void Row::ShowConnectTime(const RES_GuildMemberEntity& member) {
  // The time is shown only for members of the player's own guild and only if a visit is recorded.
  // In all other cases the label is emptied, because a reused row may still show the time of
  // somebody else.
  const bool isKnown =
      member.visitServerDate != 0 && GuildData::IsGuild() && member.guildIdx == GuildData::GuildGuid();
  connectTimeLabel->SetText(isKnown ? Text("IDS_Guild_EntryCheck") + TimeSince(member.visitServerDate) : "");
}

// Shows whether the member wants to fight in guild wars. The player's own choice is shown beside the guild's
// mark, and not in his row.
void Row::ShowEnterWar(const RES_GuildMemberEntity& member) {
  const bool enters = member.isEntryWar != 0;
  enterWarLabel->SetText(Text(enters ? "IDS_Guild_Main_WarDraft_Allow" : "IDS_Guild_Main_WarDraft_Deny"));
  enterWarLabel->color = enters ? inWar : notInWar;
  CommonMethod::SetSprite(enterWarSprite, enters ? "guild/icon_war_wish_01" : "guild/icon_war_wish_02");
  const bool hasPlace =
      scrollItemType != ScrollItemType::DetailInfo && scrollItemType != ScrollItemType::JoinApplied;
  // Set in both directions on each fill: Take skips the table while the type stays the same, so a
  // row that has just shown the player himself must get its label back for the next member.
  enterWarLabel->Object().SetActive(hasPlace && !IsMe(member));
}

void Row::CreateEventClickedScrollItem() {
  // The row doesn't open its drawer itself, because the other rows have to learn of the touch too.
  Object().Parent()->Get<GuildMemberList>()->Touch(userGuid);
}

// A touch opens or closes the drawer of its row, and closes those of all other rows.
void Row::SetClickedScrollItem(std::int64_t clicked) {
  // With row A open, a touch on B reaches A with a foreign id and closes it, and reaches B with
  // its own id and opens it. A second touch on B closes B.
  if (clicked == userGuid)
    Slide(!isOpen);
  else if (isOpen)
    Slide(false);
}

void Row::Slide(bool open) {
  isOpen = open;
  isSliding = true;
  clickedEffectSprite->SetActive(open);
  // The drawer must be active to be seen sliding, even when it closes. FinishTween hides it
  // afterwards.
  bottomTween->Object().SetActive(true);
  bottomTween->Play(open);
}

// Moves the rows below while the drawer slides.
void Row::OnFrame() {
  if (isSliding) Object().Parent()->Get<ChildLayout>()->RepositionLater();
}

// Settles the row at the end of a slide, and also when Take resets it without one. Everything here
// follows from isOpen, so that must have its final value.
void Row::FinishTween() {
  isSliding = false;
  clickedEffectSprite->SetActive(isOpen);
  bottomTween->Object().SetActive(isOpen);
  // One last time, because isSliding is now false and OnFrame no longer asks for it. Otherwise the
  // rows below could stop short of their final place.
  if (const auto list = Object().Parent()->Get<ChildLayout>()) list->RepositionLater();
  if (!isOpen) return;
  // The opened drawer makes the row taller, so its lower end may lie outside the view.
  if (const auto view = Object().GetAbove<ScrollView>()) view->Reveal(Object());
}

void Row::CreateEventClickedShowDetail() {
  UI_GuildManager::instance->EventClickedShowDetail(userNickname);
}

void Row::CreateEventClickedDeportation() {
  UI_GuildManager::EventClickedDeportation(userGuid);
}

void Row::CreateEventClickedDemotion() {
  UI_GuildManager::EventClickedDemotion(userGuid);
}

void Row::CreateEventClickedPromotion() {
  UI_GuildManager::EventClickedPromotion(userGuid);
}

// Remember the member now, because the row may show somebody else when the player says yes.
void Row::CreateEventClickedMandate() {
  AskPlayer({.title = "IDS_Guild_Manage_Memberbtn_Auth",
             .text = Text("IDS_Guild_Msg_MemberAuth"),
             .onYes = [user = userGuid] { UI_GuildManager::EventClickedMandate(user); }});
}

void Row::CreateEventClickedRejectJoin() {
  UI_GuildManager::EventClickedRejectJoin(userGuid);
}

void Row::CreateEventClickedApproveJoin() {
  UI_GuildManager::EventClickedApproveJoin(userGuid);
}
