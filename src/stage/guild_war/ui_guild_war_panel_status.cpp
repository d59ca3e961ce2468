/*
 * Fills the head of the guild war window from the static UI_GuildWarData: names, power, stars and
 * attacks of both guilds, the phase of the war and its remaining time. Show copies the current
 * values into the widgets and must be called again after the data changes; just the countdown is
 * left to run on its own. The buttons hold no logic here and pass their clicks to
 * UI_GuildWarManager.
 */
#include "stage/guild_war/ui_guild_war_panel_status.h"

#include "engine/animation/tween.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/guild_war/ui_guild_war_manager.h"
#include "tables/local_text.h"
#include "ui/widgets/countdown.h"

COMPONENT(GuildWarSide);
COMPONENT(UI_GuildWarPanelStatus);

using Data = UI_GuildWarData;

namespace {

// Gives hours and minutes without padding or seconds. With AllHours at 26 and 5 minutes left, the
// numbers in the text are 26 and 5, each followed by its localized unit.
std::string TimeText(const TimeLeft& left) {
  return fmt::format("{}{} {}{}", left.AllHours(), Text("IDS_Guild_Main_OfflineHour"), left.minutes,
                     Text("IDS_Status_Min"));
}

} // namespace

void GuildWarSide::Describe(Kind<GuildWarSide>& kind) {
  kind.Widget("LabelGuildName", &GuildWarSide::guildName);
  kind.Widget("LabelCombatPower", &GuildWarSide::combatPower);
  kind.Widget("LabelAttackCount", &GuildWarSide::attackCount);
  kind.Widget("SpriteMarkIcon", &GuildWarSide::markIcon);
  kind.Member("score", &GuildWarSide::score);
  kind.Member("scoreBar", &GuildWarSide::scoreBar);
}

void GuildWarSide::Show(bool isEnemy) {
  // Guild names are free text, so markup in them is escaped to appear as plain characters.
  guildName->SetText(EscapeMarkup(isEnemy ? Data::GetOppenentGuildName() : Data::GetGuildName()));
  const std::int64_t power = isEnemy ? Data::GetOppenentGuildCombatPower() : Data::GetGuildCombatPower();
  combatPower->SetText(fmt::format("{} {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(power)));
  markIcon->SetName(isEnemy ? Data::GetOppenentGuildMark() : Data::GetGuildMark());
  const int stars = isEnemy ? Data::GetOppenentTotalScore() : Data::GetGuildTotalScore();
  const int mostStars = isEnemy ? Data::GetOppenentMaxScore() : Data::GetGuildMaxScore();
  score->SetText(std::to_string(stars));
  // Both numbers are cast because an integer division would drop the fraction: 12 of 48 stars must
  // fill 0.25 of the bar, not 0. A maximum of 0, as before any data has arrived, gives an empty
  // bar instead of a division by zero.
  scoreBar->SetFill(mostStars > 0 ? static_cast<float>(stars) / static_cast<float>(mostStars) : 0);
  attackCount->SetText(
      fmt::format("{} {} / {}", Text("IDS_Guild_WarCount"),
                  isEnemy ? Data::GetOppenentAttackCount() : Data::GetGuildAttackCount(),
                  isEnemy ? Data::GetOppenentAttackMaxCount() : Data::GetGuildAttackMaxCount()));
}

void UI_GuildWarPanelStatus::Describe(Kind<UI_GuildWarPanelStatus>& kind) {
  using Self = UI_GuildWarPanelStatus;
  kind.Widget("MyGuild", &Self::myGuild);
  kind.Widget("EnemyGuild", &Self::enemyGuild);
  kind.Widget("LabelWarDuration", &Self::warState);
  kind.Widget("LabelWarDurationTime", &Self::warTime);
  kind.Widget("SwitchButton/MyGuildButton", &Self::myGuildButton);
  kind.Widget("SwitchButton/OppenentGuildButton", &Self::opponentGuildButton);
  kind.Widget("AttckChance/Label", &Self::attackChance);
  kind.Widget("NewStars", &Self::newStars);
  kind.Operation("OnClickChangeField", &Self::OnClickChangeField);
  kind.Operation("OnClickMyGuildEncampment", &Self::OnClickMyGuildEncampment);
  kind.Operation("OnClickEnemyEncampment", &Self::OnClickEnemyEncampment);
}

void UI_GuildWarPanelStatus::OnCreate() {
  // Replaces the countdown's way of writing the time, so it must be in place before Show starts
  // the countdown.
  warTime->text = TimeText;
}

// Exactly one of the two buttons is visible at a time, and it names the field that the player can
// go to, not the one he is looking at.
void UI_GuildWarPanelStatus::OfferField(bool ofEnemy) {
  myGuildButton->SetActive(!ofEnemy);
  opponentGuildButton->SetActive(ofEnemy);
}

void UI_GuildWarPanelStatus::OnClickChangeField() {
  UI_GuildWarManager::instance->ChangeField();
}

void UI_GuildWarPanelStatus::OnClickMyGuildEncampment() {
  UI_GuildWarManager::instance->EventClickedMyGuildAllocatePanelOpenButton();
}

void UI_GuildWarPanelStatus::OnClickEnemyEncampment() {
  UI_GuildWarManager::instance->OpenAllocation(false);
}

void UI_GuildWarPanelStatus::Show() {
  myGuild->Show(false);
  enemyGuild->Show(true);
  const bool isBattle = Data::GetGuildWarState() == GuildWarState::BATTLE;
  // Every state other than BATTLE is shown as the period of preparation.
  warState->SetText(
      Text(isBattle ? "IDS_GuildWar_Main_Status_OnFire" : "IDS_GuildWar_Main_Status_PreparePeriod"));
  // The data holds a remaining duration, but the countdown runs to a point in time. The duration
  // is therefore turned into seconds, fractions included, and added to the server's clock.
  warTime->RunTo(ServerTimeIn(std::chrono::duration<double>(Data::GetRemaindTime()).count()));
  attackChance->SetText(fmt::format("{} ({}/{})", Text("IDS_GuildWar_Main_AtkOpp"), Data::GetCurBattleCout(),
                                    Data::GetMaxBattleCout()));
  // Reads the number of new stars and sets it to 0 in one step, so the glow plays once per gain.
  // After a gain of 2, this call restarts the tween and the next Show finds 0 and leaves it alone.
  if (std::exchange(Data::acquire_star, 0) > 0) newStars->Restart();
}
