/*
 * Draws the selected guild unit and the two windows that make it grow, one for giving material and
 * one for raising the level. The windows copy the unit's kind and id when they are filled, and
 * build their requests from those copies, since the unit objects are replaced when new data
 * arrives. Both hand their Hide method to a back entry on opening and close through that entry.
 * Texts that differ by kind come from one small table, which the info frame reads.
 */
#include "features/guild_strength/strength_panels.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild_strength/mercenary_manager.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "net/ask_once.h"
#include "player/stats/number_texts.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_progress_bar.h"

COMPONENT(GuildUnitStats);
COMPONENT(UI_GuildStrengthMernenaryInfoFrame);
COMPONENT(UI_GuildStrengthPanelMaterialInjection);
COMPONENT(UI_GuildStrengthPanelMercenaryReinforce);

using Info = UI_GuildStrengthMernenaryInfoFrame;
using Injection = UI_GuildStrengthPanelMaterialInjection;
using Reinforce = UI_GuildStrengthPanelMercenaryReinforce;
using enum GuildStrengthType;
using enum WorldMap_CM_Protocol;

namespace {

struct TextsOfKind {
  std::string_view title, choose, levelUp, win;
};
constexpr std::string_view feed = "IDS_GuildWar_Btn_PutMat";

// The texts are static, so the returned reference stays valid. Every value other than Tower and
// Soldier gets the generals' texts. The win text of towers is never used, because IsToBeWon
// returns false for them.
const TextsOfKind& TextsOf(GuildStrengthType type) {
  static constexpr TextsOfKind towers{"IDS_GuildWar_Term_Tower", "IDS_GuildWar_Msg_SelectEmpty",
                                      "IDS_GuildWar_Tower_Enhance", ""},
      soldiers{"IDS_GuildWar_Main_ManageMerc", "IDS_GuildWar_Msg_SelectMerc", "IDS_GuildWar_Merc_Enhance",
               "IDS_GuildWar_Btn_GetMerc"},
      generals{"IDS_GuildWar_Main_ManageBoss", "IDS_GuildWar_Msg_SelectBoss", "IDS_GuildWar_Guardian_Enhance",
               "IDS_GuildWar_Btn_GetBoss"};
  return type == Tower ? towers : type == Soldier ? soldiers : generals;
}

std::string LevelAndName(const GuildStrengthMercenary& unit) {
  return "LV." + unit.GetLevelToString() + " " + unit.GetMonsterName();
}

std::int64_t MaterialOf(const GuildStrengthMercenary& unit) {
  // The amount of 0 plays no part here: the Cost is built only to ask how much of that material is
  // held.
  return Cost(unit.GetMaterialID(), 0).Held();
}

// Converts a share from the tables, where 1 is the whole, into a percentage.
std::string Percent(float share) {
  // Shows at most two decimals and no trailing zeros: 0.125 becomes 12.5%, and 0.5 becomes 50%.
  return Format("{0:0.##}%", share * 100);
}

} // namespace

bool IsToBeWon(const GuildStrengthMercenary& unit) {
  return unit.IsLock() && unit.GetMercenaryType() != Tower;
}

std::string MaterialText(const GuildStrengthMercenary& unit) {
  return Text("IDS_GuildWar_Msg_CurrentMaterial", CommonMethod::GetCommaText(MaterialOf(unit)));
}

void GuildUnitStats::Describe(Kind<GuildUnitStats>& kind) {
  kind.Widget("Life/Value", &GuildUnitStats::life);
  kind.Widget("Attack/Value", &GuildUnitStats::attack);
  kind.Widget("Critical/Value", &GuildUnitStats::critical);
  kind.Widget("CriticalChance/Value", &GuildUnitStats::criticalChance);
  kind.Widget("Defence/Value", &GuildUnitStats::defence);
  kind.Widget("AttackSpeed/Value", &GuildUnitStats::attackSpeed);
}

// A unit that the guild doesn't have yet shows the stats of its first level.
void GuildUnitStats::Show(const GuildStrengthMercenary& unit, std::int32_t level) {
  // The key of a row is the unit's base id plus the level. With a base of 5000, level 3 reads row
  // 5003, and both level 0 and level 1 read row 5001.
  const auto* row =
      TableManager::instance->tableMonsterInfo.GetData(unit.GetBaseStatusID() + std::max(level, 1));
  // A level without a row in the table shows zeros instead of the stats of the unit shown before.
  if (!row) return Clear();
  life->SetText(CommonMethod::GetCommaText(row->healthPoint));
  attack->SetText(CommonMethod::GetCommaText(row->maxAttackDamage));
  critical->SetText(Percent(row->maxCriticalDamage));
  criticalChance->SetText(Percent(row->criticalChance));
  defence->SetText(CommonMethod::GetCommaText(row->defencePoint));
  attackSpeed->SetText(CommonMethod::GetCommaText(row->attackSpeed));
}

void GuildUnitStats::Clear() {
  for (const auto& value : {life, attack, critical, criticalChance, defence, attackSpeed})
    value->SetText("0");
}

void Info::Describe(Kind<Info>& kind) {
  kind.Widget("LabelLvName", &Info::levelName);
  kind.Widget("SpriteHeadlineBG", &Info::headline);
  kind.Widget("SpriteMonster/SpriteIcon", &Info::icon);
  kind.Widget("LabelDesc", &Info::desc);
  kind.Widget("Stats", &Info::stats);
  kind.Widget("GuildStrengthGauge", &Info::material);
  kind.Widget("ButtonReinforce", &Info::reinforceButton);
  kind.Widget("ButtonReinforce/Label", &Info::reinforce);
  kind.Widget("ButtonChange", &Info::changeButton);
}

void Info::SetHeadline(GuildStrengthType type) {
  headline->SetName(type == General ? "headline_bg_04" : "headline_bg_01");
  levelName->color = type == General ? FromRgb(245, 189, 248) : FromRgb(197, 222, 233);
}

void Info::SetPanel(const GuildStrengthMercenary& unit) {
  const TextsOfKind& texts = TextsOf(unit.GetMercenaryType());
  SetHeadline(unit.GetMercenaryType());
  levelName->SetText(LevelAndName(unit));
  // SetPanelUnClicked hides the icon and blocks the button, so both have to be restored here for a
  // selected unit.
  icon->Object().SetActive(true);
  CommonMethod::SetSprite(icon, unit.GetSmallSpritePath());
  desc->SetText(Text(unit.GetMonsterDesc()));
  stats->Show(unit, unit.GetLevel());
  material->SetValue(unit.GetExp(), unit.GetNecessaryMaterial());
  // Only a unit with full material and levels left can take the next step. A full soldier that is
  // still locked offers to be won, and a full locked tower offers the level-up text. A unit at its
  // highest level falls back to the feeding text, even when its material is full.
  const bool isGrown = unit.IsMaterialFull() && !unit.IsMaxLevel();
  reinforce->SetText(Text(!isGrown ? feed : IsToBeWon(unit) ? texts.win : texts.levelUp));
  reinforceButton->Allow(true);
  changeButton->SetActive(unit.GetMercenaryType() == Tower);
}

// Overwrites everything that SetPanel fills, so that nothing of the last unit stays visible. The
// change button is hidden even for towers, as there is no tower to change from.
void Info::SetPanelUnClicked(GuildStrengthType type) {
  SetHeadline(type);
  levelName->SetText(Text(TextsOf(type).title));
  icon->Object().SetActive(false);
  desc->SetText(Text(TextsOf(type).choose));
  stats->Clear();
  material->SetValue(0, 0);
  reinforce->SetText(Text(feed));
  reinforceButton->Allow(false, "IDS_WhyNot_Choose");
  changeButton->SetActive(false);
}

void Reinforce::Describe(Kind<Reinforce>& kind) {
  kind.Widget("Frame/GuildStrengthIcon", &Reinforce::icon);
  kind.Widget("Frame/LabelLevelName", &Reinforce::levelName);
  kind.Widget("Frame/Stats", &Reinforce::stats);
  kind.Widget("Frame/ButtonOk/LabelCoin", &Reinforce::coin);
  kind.Operation("OnClickOk", &Reinforce::OnClickOk);
  kind.Operation("Close", &Reinforce::Close);
}

void Reinforce::Open(const GuildStrengthMercenary& unit) {
  // Remembered for OnClickOk, which runs later and has no unit at hand.
  type = unit.GetMercenaryType();
  id = unit.GetID();
  Object().SetActive(true);
  CommonMethod::SetSprite(icon, unit.GetSmallSpritePath());
  levelName->SetText(LevelAndName(unit));
  // The name above still carries the present level, while the stats are one level ahead: a unit at
  // level 4 is shown with the stats of level 5.
  stats->Show(unit, unit.GetLevel() + 1);
  coin->Show({WealthType::guild_gold, unit.GetNecessaryGold()});
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Reinforce::Hide});
}

void Reinforce::OnClickOk() {
  Request_Guild_Level_Up_Unit request(CM_GUILD_LEVEL_UP_UNIT);
  request.m_GuildUnit = {static_cast<std::uint16_t>(type), static_cast<std::uint32_t>(id)};
  // Compares the id asked about with the present one. If the window has been opened for another
  // unit in the meantime, it stays open.
  const auto close = [this, asked = id] {
    if (id == asked) Close();
  };
  AskOnce(request, {*this, close, ReadStrengthAnew});
}

void Injection::Describe(Kind<Injection>& kind) {
  kind.Widget("Frame/GuildStrengthIcon", &Injection::icon);
  kind.Widget("Frame/LabelMercenaryInfo", &Injection::levelName);
  kind.Widget("Frame/GuildStrengthGauge", &Injection::material);
  kind.Widget("Frame/LabelPossession", &Injection::possession);
  kind.Widget("Frame/SupportBar", &Injection::support);
  kind.Widget("Frame/LabelLimitSupportCount", &Injection::limit);
  kind.Operation("OnClickInjection", &Injection::OnClickInjection);
  kind.Operation("Close", &Injection::Close);
}

void Injection::Open(const MercenaryManager& units, GuildStrengthType kind) {
  Object().SetActive(true);
  Show(units, kind);
  // Show sets the range but leaves the count alone, so opening the window has to start it at 0.
  support->SetCount(0);
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Injection::Hide});
}

// Also serves to refresh the window while it is open, which is why it neither activates the object
// nor resets the count. If no unit of the kind is selected, everything stays as it was.
void Injection::Show(const MercenaryManager& units, GuildStrengthType kind) {
  const auto* unit = units.GetClickedMercenary(kind);
  if (!unit) return;
  type = kind;
  id = unit->GetID();
  isFull = unit->IsMaterialFull();
  CommonMethod::SetSprite(icon, unit->GetSmallSpritePath());
  levelName->SetText(LevelAndName(*unit));
  material->SetValue(unit->GetExp(), unit->GetNecessaryMaterial());
  possession->SetText(MaterialText(*unit));
  const std::int32_t daily = units.GetDayilyRemaindEnableMaterialCount(kind);
  limit->SetText(Text("IDS_GuildWar_Msg_DailyMax", CommonMethod::GetCommaText(daily)));
  // The smallest of three limits applies: today's allowance, what the unit lacks for its next
  // level, and what the player holds. With 300, 120 and 80, the slider ends at 80. The type is
  // spelled out because daily is narrower than the result.
  support->SetRange(0,
                    std::min<std::int64_t>({daily, unit->GetLevelUpRemainedMaterial(), MaterialOf(*unit)}));
}

void Injection::OnClickInjection() {
  // Fullness is checked before the count, so that a full unit gets its own message even when the
  // slider is at 0.
  if (isFull) return ShowTooltipText("IDS_GuildWar_Message_InjectFail_Full");
  if (support->Count() == 0) return ShowTooltipText("IDS_GuildWar_Message_InjectFail_PutZero");
  Request_Guild_Injection_Unit request(CM_GUILD_INJECTION_UNIT);
  request.m_UnitInjection = {static_cast<std::uint16_t>(type), static_cast<std::uint32_t>(id),
                             static_cast<std::uint32_t>(support->Count())};
  // Sets the slider back to 0, so that the same amount isn't sent again by another click.
  AskOnce(request, {*this, [this] { support->SetCount(0); }, ReadStrengthAnew});
}
