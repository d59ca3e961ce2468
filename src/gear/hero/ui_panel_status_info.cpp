/*
 * Shows the hero's four basic stats and lets the player plan how to spend free points before one
 * request sends them. originalStats and remainPoint hold the server's figures, plan the points not
 * yet sent, and ShowPlan redraws labels and buttons from them. InitStatusInfo has to come first,
 * because it sets the hero id by which later updates look up the free points. SetAddStatusNum
 * changes the plan, OnClick_ImproveStat sends it, and UpdateStatusInfo takes in new figures and
 * keeps a plan that the points still cover. In scenes other than towns and fields, nothing is
 * sent.
 */
#include "gear/hero/ui_panel_status_info.h"

#include <numeric>

#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/base/color.h"
#include "engine/base/number.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_change_status_btn.h"
#include "net/ask_once.h"
#include "player/account/bought_stats.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_MainStat);
COMPONENT(UI_PanelStatusInfo);

namespace {

using enum WorldMap_CM_Protocol;

// In the order of MainStatusType, because OnCreate uses one index for the title and for the stat
// of the buttons.
constexpr std::array titles{"IDS_VisibleUI_Str", "IDS_VisibleUI_Dex", "IDS_VisibleUI_Int",
                            "IDS_VisibleUI_Vit"};
constexpr float titleGap = 5, suggestHeight = 22;

// Classes without a case get an empty result, for which SetLabelSuggest hides the hint.
constexpr std::optional<MainStatusType> RecommendedStat(E_CHARACTER heroClass) {
  switch (heroClass) {
    case E_CHARACTER::LONG_SWARD:
      return MainStatusType::STRENGTH;
    case E_CHARACTER::Macho:
      return MainStatusType::VITAL;
    case E_CHARACTER::BOW:
      return MainStatusType::DEXTERITY;
    case E_CHARACTER::SORCERER:
      return MainStatusType::INTELLIGENCE;
    default:
      return {};
  }
}

// Uses `stat` as an index without a check, so the caller has to make sure that it is from 0 to 3,
// as SetPlusValue does.
std::int32_t MostBought(const TableDataBaseCharacter& row, int stat) {
  return std::array{row.Add_Stat_Str, row.Add_Stat_Dex, row.Add_Stat_Int, row.Add_Stat_Vit}[stat];
}

// Returns true in towns and fields, where the player can spend points.
bool IsOutside() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  return IsTown(scene) || scene == E_SceneType::FIELD;
}

// Offers the way to town: points can't be spent in stages and in the lobbies before them.
void OfferTown() {
  AskPlayer({.text = Text("IDS_Status_OnlyOutside"), .onYes = CommonMethod::GotoLobby});
}

} // namespace

void UI_MainStat::Describe(Kind<UI_MainStat>& kind) {
  kind.Widget("lb_title", &UI_MainStat::lb_title);
  kind.Widget("lb_value", &UI_MainStat::lb_value);
  kind.Widget("lbl_plus_value", &UI_MainStat::lbl_plus_value);
  kind.Widget("btn_minus", &UI_MainStat::btn_minus);
  kind.Widget("btn_plus", &UI_MainStat::btn_plus);
}

void UI_PanelStatusInfo::Describe(Kind<UI_PanelStatusInfo>& kind) {
  using Self = UI_PanelStatusInfo;
  kind.Widget("MainStatus/lb_totalPower", &Self::totalPowerLabel);
  kind.Widget("MainStatus/lb_totalPower_value", &Self::totalPowerValueLabel);
  kind.Widget("MainStatus/RemainPoint/lb_remainPoint", &Self::remainPointLabel);
  kind.Widget("MainStatus/RemainPoint/icon_new", &Self::newIcon);
  kind.Widget("MainStatus/RemainPoint/Btn_RemainPoint", &Self::resetStatButton);
  kind.Widget("MainStatus/Btn_ReinforceStatus", &Self::statUpButton);
  kind.Widget("MainStatus/Btn_ReinforceStatus/Label", &Self::statUpLabel);
  kind.Widget("MainStatus/lb_suggest", &Self::suggestLabel);
  kind.Widget("DetailStatus", &Self::popupDetailStatus);
  // The index is the only link between a row and its stat, so the rows have to be in the order of
  // MainStatusType, and there can't be more than four.
  kind.Member("stats", &Self::stats);
  kind.Operation("OnClick_ImproveStat", &Self::OnClick_ImproveStat);
  kind.Operation("OnClick_ResetStat", &Self::OnClick_ResetStat);
  kind.Operation("OnClick_PopupDetail", &Self::OnClick_PopupDetail);
}

void UI_PanelStatusInfo::OnCreate() {
  for (std::size_t i = 0; i < stats.size(); ++i) {
    const UI_MainStat& stat = *stats[i];
    stat.lb_title->SetText(Text(titles[i]));
    stat.btn_minus->InitBtn(*this, MainStatusType(i), false);
    stat.btn_plus->InitBtn(*this, MainStatusType(i), true);
  }
}

// No entry of the plan is ever negative, since SetAddStatusNum takes back at most what was
// planned. So a sum of 0 means that nothing is planned, which IsServerStat relies on.
int UI_PanelStatusInfo::Planned() const {
  return std::accumulate(plan.begin(), plan.end(), 0);
}

// Each planned point raises its stat by one: {10, 8, 5, 7} with the plan {2, 0, 0, 1} gives {12,
// 8, 5, 8}.
BodyStats UI_PanelStatusInfo::PlannedStats() const {
  BodyStats sum = originalStats;
  for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += static_cast<float>(plan[i]);
  return sum;
}

// Goes by the account's current hero, not by curCharId. Returns null if there is no hero or no row
// for his level.
const TableDataStatusInfo* UI_PanelStatusInfo::LevelRow() const {
  const auto& hero = UserInfo::instance().Character;
  return hero ? TableManager::instance->tableStatusInfo.GetData(hero->ID, hero->Level) : nullptr;
}

// Returns true if the hero has a stat above his level's basic value, so that there are points to reset.
bool UI_PanelStatusInfo::GetPossibleReset() const {
  const auto* least = LevelRow();
  if (!least) return false;
  const std::array own{least->strength, least->dexterity, least->intelligence, least->vital};
  for (const StatV& stat : UserInfo::instance().Character->Stats) {
    // Turns the id into an index: STR_VALUE gives 0 and the three ids after it give 1 to 3. Ids
    // outside this range belong to other stats and are skipped.
    const std::int32_t place = stat.ID - static_cast<std::int32_t>(StatusOptionType::STR_VALUE);
    if (place >= 0 && place < std::ssize(own) && stat.Value != static_cast<float>(own[place])) return true;
  }
  return false;
}

// The hero id has to be set before TakeServerStats, which reads the free points for it, and the
// plan has to be empty before ShowPlan draws it.
void UI_PanelStatusInfo::InitStatusInfo(std::int32_t charId, bool isServerData) {
  curCharId = charId;
  plan = {};
  TakeServerStats();
  ShowDetails(true);
  popupDetailStatus->InitStatusInfo(isServerData, originalStats);
  SetLabelSuggest();
  ShowPlan();
}

void UI_PanelStatusInfo::UpdateStatusInfo() {
  TakeServerStats();
  if (CurRemainPoint() < 0) plan = {}; // the planned points have been spent
  // Comes after the check above, because both arguments depend on whether the plan was kept.
  popupDetailStatus->InitStatusInfo(IsServerStat(), PlannedStats());
  ShowPlan();
}

void UI_PanelStatusInfo::TakeServerStats() {
  UserInfo& user = UserInfo::instance();
  remainPoint = user.GetStatusPoint(curCharId);
  const StatusData& server = user.GetCurrentCharacterStatusData();
  originalStats = {server.GetStrength(), server.GetDexterity(), server.GetIntelligence(), server.GetVital()};
  NoteGain(&UnseenGains::statPoints, remainPoint > 0);
}

// Has to run after each change to the plan or to the server's figures. Its callers pass the stats
// to popupDetailStatus first, because the last step here asks that popup for the total power.
void UI_PanelStatusInfo::ShowPlan() {
  const int left = CurRemainPoint();
  const bool isOutside = IsOutside();
  for (std::size_t i = 0; i < stats.size(); ++i) {
    ShowStat(i);
    stats[i]->btn_plus->SetEnabled(left > 0 && isOutside);
    // Needs no town or field, unlike the plus button, so planned points can be taken back
    // anywhere.
    stats[i]->btn_minus->SetEnabled(plan[i] > 0);
  }
  remainPointLabel->SetText(std::to_string(left));
  newIcon->SetActive(left > 0);
  // In stages and their lobbies, the button is always enabled, because it offers the way to town there.
  statUpButton->Allow(!isOutside || !IsServerStat(), "IDS_WhyNot_Stats");
  statUpLabel->SetText(Text(isOutside ? "IDS_Status_Place" : "IDS_Status_PlaceOutside"));
  resetStatButton->Allow(GetPossibleReset(), "IDS_WhyNot_StatReset");
  ShowTotalPower();
}

// Leaves out bought points, which have a label of their own.
void UI_PanelStatusInfo::ShowStat(std::size_t stat) {
  // If the stat is 25 with the plan and 3 points of it were bought, the label shows 22.
  const auto bought = static_cast<float>(ThisHero().Of<BoughtStats>().potionStatus[stat]);
  Label& value = *stats[stat]->lb_value;
  value.SetText(ToText(PlannedStats()[stat] - bought, "0.##"));
  // Sets the plain color too, or the value would stay green after its planned points were taken
  // back.
  value.color = plan[stat] > 0 ? FromRgb(122, 254, 44) : Color();
}

void UI_PanelStatusInfo::SetPlusValue(int stat, std::uint32_t bought) {
  const auto* row =
      TableManager::instance->tableBaseCharacter.GetData(UserInfo::instance().GetCurrentCharacterStatus().ID);
  // Has to come before the text is built, since both the row and the index are used there without
  // another check.
  if (stat < 0 || stat >= std::ssize(stats) || !row) return;
  // The codes in brackets color the text. With 3 points bought and 10 in the table, the player
  // reads +(3,10), with the 3 in green.
  stats[static_cast<std::size_t>(stat)]->lbl_plus_value->SetText(
      fmt::format("+([00ff00]{}[ffffff],{})", bought, MostBought(*row, stat)));
}

void UI_PanelStatusInfo::ShowTotalPower() {
  const float power = popupDetailStatus->GetTotalPower(IsServerStat());
  totalPowerValueLabel->SetText(CommonMethod::GetCommaText(Truncate<std::int64_t>(power)));
  // The label has to take the size of its new text before Width() is read below, or the title
  // would be placed by the width of the old number.
  totalPowerValueLabel->TakeNaturalSize();
  const SceneObject& value = totalPowerValueLabel->Object();
  SceneObject& title = totalPowerLabel->Object();
  Vec3 place = title.LocalPosition();
  // Puts the title to the right of the number: a value at x = 100 that is 80 wide puts the title
  // at 185.
  place.x = value.LocalPosition().x + totalPowerValueLabel->Width() + titleGap;
  title.SetLocalPosition(place);
}

// Draws through ShowTotalPower instead of showing `power` directly, so that a pending plan is
// still taken into account by IsServerStat.
void UI_PanelStatusInfo::UpdateTotalPower_Server(float power) {
  popupDetailStatus->SetTotalPower_Server(power);
  ShowTotalPower();
}

void UI_PanelStatusInfo::SetMineInfo() {
  popupDetailStatus->SetMineInfo();
}

void UI_PanelStatusInfo::UpdateBuff() {
  popupDetailStatus->UpdateBuff();
}

void UI_PanelStatusInfo::EnableDemonform(bool on) {
  popupDetailStatus->EnableDemonform(on);
}

// Moves the hint above the stat that helps the hero's class most.
void UI_PanelStatusInfo::SetLabelSuggest() {
  const auto stat = RecommendedStat(E_CHARACTER{curCharId});
  SetShown(suggestLabel, stat.has_value());
  if (!stat) return;
  SceneObject& hint = suggestLabel->Object();
  const float x = hint.LocalPosition().x;
  // The hint keeps its own x and gets a fixed height, so it can move from stat to stat when
  // another hero is shown without drifting.
  hint.SetParent(stats[static_cast<std::size_t>(*stat)]->lb_title->Object().Parent(), KeepPose::Local);
  hint.SetLocalPosition({x, suggestHeight, 0});
}

void UI_PanelStatusInfo::SetAddStatusNum(MainStatusType stat, int change) {
  if (IsKwEdition()) return;
  if (!isOpen) ShowDetails(true);
  int& points = plan[static_cast<std::size_t>(stat)];
  // With 2 points planned here and 3 left, a change of -5 becomes -2 and a change of 10 becomes 3.
  // The upper bound is kept at 0 or more because std::clamp needs it to be no less than the lower
  // one.
  const int taken = std::clamp(change, -points, std::max(CurRemainPoint(), 0));
  // The plan must not change while the request that carries it is under way.
  if (taken == 0 || IsAsked(CM_HERO_STAT_SET)) return;
  points += taken;
  popupDetailStatus->UpdateStatusInfo(IsServerStat(), PlannedStats());
  ShowPlan();
}

void UI_PanelStatusInfo::ExplainNoPoints() const {
  // In towns and fields there is nothing to say: the plus buttons are disabled there only when no
  // points are left.
  if (!IsOutside()) OfferTown();
}

void UI_PanelStatusInfo::DropPlan() {
  // While the request is under way, the points are being placed, so the player gets no message
  // that they were dropped.
  if (Planned() > 0 && !IsAsked(CM_HERO_STAT_SET)) ShowTooltipText("IDS_Status_PlanDropped");
  plan = {};
}

void UI_PanelStatusInfo::OnClick_ImproveStat() {
  // Comes before the check for an empty plan, because outside towns and fields the button is
  // enabled even when nothing is planned.
  if (!IsOutside()) return OfferTown();
  if (IsServerStat()) return ShowTooltipText("IDS_Status_Msg_ExecuteFailed");
  const auto points = [this](std::size_t stat) { return static_cast<std::uint16_t>(plan[stat]); };
  Request_Hero_Stat_Set request(CM_HERO_STAT_SET);
  // The protocol gets the points in the order of MainStatusType: strength, dexterity,
  // intelligence, vitality.
  request.alloc_stat_point = {points(0), points(1), points(2), points(3)};
  AskOnce(request, NoCallbacks());
}

void UI_PanelStatusInfo::OnClick_ResetStat() {
  // Comes before the check of the scene, so that nobody is sent to town when there is nothing to
  // reset.
  if (!GetPossibleReset()) return ShowTooltipText("IDS_Status_Msg_NoNeedInit");
  if (!IsOutside()) return OfferTown();
  // Can't be null here, because GetPossibleReset returns true only if this row exists.
  const auto* row = LevelRow();
  CommonMethod::CreateEventOpenPopupTwoButtonCost({.title = Text("IDS_Status_Msg_InitPopup_Title"),
                                                   .text = Text("IDS_Status_Msg_InitPopup"),
                                                   .yes = Text("IDS_System_Button_Accept"),
                                                   .onYes = &StartResetStat,
                                                   .cost = row->reset_status_cost_value,
                                                   .costId = row->reset_status_cost_type});
}

// Runs when the player accepts the cost. Hero, goods and scene are looked up again, since they may
// have changed while the question was open.
void UI_PanelStatusInfo::StartResetStat() {
  UserInfo& user = UserInfo::instance();
  if (!user.Character) return;
  const auto* row =
      TableManager::instance->tableStatusInfo.GetData(user.Character->ID, user.Character->Level);
  // Having exactly the cost is enough: at a cost of 50, the player passes with 50 and gets the
  // message with 49.
  if (row && user.GetGoods(WealthType{row->reset_status_cost_type}) < row->reset_status_cost_value)
    return ShowTooltipText("IDS_System_Msg_BuyGem");
  if (!IsOutside()) return OfferTown();
  AskOnce(Request_Hero_Stat_Reset(CM_HERO_STAT_RESET), NoCallbacks());
}

void UI_PanelStatusInfo::OnClick_PopupDetail() {
  ShowDetails(!isOpen);
}

// Lets the list of all stats slide in or out.
void UI_PanelStatusInfo::ShowDetails(bool shown) {
  // Set before the slide starts, because the handler below reads it when the slide ends.
  isOpen = shown;
  SceneObject& sheet = popupDetailStatus->Object();
  // The sheet has to be active to be seen sliding in. When it slides out, it stays active until
  // the slide has finished.
  if (shown) sheet.SetActive(true);
  const auto slide = sheet.Get<PositionTween>();
  // Removes the handler of an earlier closing. Otherwise handlers would pile up with each closing,
  // and an old one would still run after the sheet was opened again.
  slide->finished.Clear();
  if (!shown) slide->finished.Add(*this, [this] { SetShown(popupDetailStatus, isOpen); });
  slide->Play(shown);
  sheet.Get<AlphaTween>()->Play(shown);
}
