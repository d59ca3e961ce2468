/*
 * Fills a panel with the result of one guild war and reveals its parts in turn. Describe ties the
 * fields to the scene, and the other methods use them without checking for null. Show turns a
 * history record into texts and icons, while the routine started by OnEnable only decides which
 * groups are visible and plays their tweens. Neither waits for the other, so the texts may be set
 * before or during the reveal.
 */
#include "features/guild_lobby/ui_guild_lobby_panel_guild_reward.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_GuildLobbyPanelGuildReward);

using RewardPanel = UI_GuildLobbyPanelGuildReward;

namespace {

// Returns the key of the text for the result. Compares the stars first, and then the destruction.
std::string_view OutcomeOf(const RES_GuildWarHistoryEntity& war) {
  // With 12 stars on both sides, a destruction of 8500 against 8400 is a win. Only when both
  // numbers are equal is it a draw.
  const auto own = std::tie(war.starCnt, war.destroy);
  const auto other = std::tie(war.opponentStarCnt, war.opponentDestroy);
  return own > other ? "IDS_GuildLobby_Won" : own < other ? "IDS_GuildLobby_Lost" : "IDS_GuildLobby_Drawn";
}

// Takes hundredths of a percent, and the whole-number division drops the rest: 9876 becomes 98%,
// and 99 becomes 0%.
std::string RateOf(std::int32_t destroyed) {
  return fmt::format("{}%", destroyed / 100);
}

} // namespace

void RewardPanel::Describe(Kind<RewardPanel>& kind) {
  kind.Widget("Frame/LabelTitle", &RewardPanel::winLose);
  kind.Widget("My/Name", &RewardPanel::myGuildName);
  kind.Widget("My/Stars", &RewardPanel::myGuildFinalNum);
  kind.Widget("My/Wins", &RewardPanel::myGuildWinWarNum);
  kind.Widget("My/Destroyed", &RewardPanel::myGuildDestroyRate);
  kind.Widget("Enemy/Name", &RewardPanel::enemyGuildName);
  kind.Widget("Enemy/Stars", &RewardPanel::enemyGuildFinalNum);
  kind.Widget("Enemy/Wins", &RewardPanel::enemyGuildWinWarNum);
  kind.Widget("Enemy/Destroyed", &RewardPanel::enemyGuildDestroyRate);
  kind.Member("listTweenGruop", &RewardPanel::listTweenGruop);
  kind.Member("spt_reward", &RewardPanel::spt_reward);
  kind.Member("lb_reward", &RewardPanel::lb_reward);
}

Routine RewardPanel::PlayTweenGroup() {
  constexpr double secondsBetween = 0.25;
  // Hides every group before the first wait, so that none shows ahead of its turn when the panel
  // is enabled again. With four groups, the last appears after about a second.
  for (const auto& step : listTweenGruop) step->SetActive(false);
  for (const auto& step : listTweenGruop) {
    co_await Seconds(secondsBetween);
    step->SetActive(true);
    CommonMethod::PlayUITween(*step, false);
  }
}

void RewardPanel::Show(const RES_GuildWarHistoryEntity& war) {
  winLose->SetText(Text(OutcomeOf(war)));
  myGuildName->SetText(EscapeMarkup(GuildData::GuildName()));
  enemyGuildName->SetText(EscapeMarkup(war.opponentName));
  myGuildFinalNum->SetText(fmt::to_string(war.starCnt));
  enemyGuildFinalNum->SetText(fmt::to_string(war.opponentStarCnt));
  myGuildWinWarNum->SetText(std::to_string(war.winCnt));
  enemyGuildWinWarNum->SetText(std::to_string(war.opponentWinCnt));
  myGuildDestroyRate->SetText(RateOf(war.destroy));
  enemyGuildDestroyRate->SetText(RateOf(war.opponentDestroy));
  // The order must match that of spt_reward and lb_reward in the scene. Both need at least three
  // entries, because the loop indexes them without a check.
  const std::array<std::pair<WealthType, std::uint64_t>, 3> gains{{{WealthType::GuildEXP, war.exp},
                                                                   {WealthType::guild_gold, war.guild_gold},
                                                                   {WealthType::guild_seal, war.guild_seal}}};
  for (std::size_t i = 0; i < gains.size(); ++i) {
    const auto& [kind, amount] = gains[i];
    CommonMethod::SetSprite(spt_reward[i],
                            GameItem::GetIconSpritePath(ProductType::Goods, static_cast<std::int32_t>(kind)));
    lb_reward[i]->SetText(CommonMethod::GetCommaText(static_cast<std::int64_t>(amount)));
  }
}
