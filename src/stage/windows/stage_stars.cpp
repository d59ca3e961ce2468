/*
 * Fills the star rows and the player and drop lists of the stage windows. The number of slots is
 * fixed by the layout, so each method fits its data to the slots it finds. UI_StageInfo refreshes
 * the players and then grows.
 */
#include "stage/windows/stage_stars.h"

#include "features/party/player_widgets.h"
#include "features/party/the_party.h"
#include "hud/in_game_events.h"
#include "player/account/user_info.h"
#include "stage/windows/team_windows.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Score);
COMPONENT(UI_StageInfoWindow);
COMPONENT(UI_StageInfo);

namespace {

// Sets each star, so nothing remains of an earlier count. Of three stars, a count of 2 shows the
// first two, 0 or less shows none, and 5 shows all three.
void ShowStars(const Stars& stars, int count) {
  for (int k = 0; k < std::ssize(stars); ++k) SetShown(stars[k], k < count);
}

} // namespace

void UI_Score::OnCreate() {
  // The order in the list is the order in which the stars light up, from Star0 to Star2.
  for (int k = 0; k < 3; ++k) sprite_star.push_back(Object().Find(fmt::format("Star{}/Star", k)));
  ShowStars(sprite_star, 0);
}

void UI_Score::EventSetScore(const EventParam& event) const {
  ShowStars(sprite_star, ValueIn<int>(event));
}

void UI_StageInfoWindow::Describe(Kind<UI_StageInfoWindow>& kind) {
  kind.Member("lst_PlayerInfoList", &UI_StageInfoWindow::lst_PlayerInfoList);
  kind.Member("lst_enemyInfoList", &UI_StageInfoWindow::lst_enemyInfoList);
  kind.Member("lst_ItemInfoList", &UI_StageInfoWindow::lst_ItemInfoList);
  kind.Member("gradeStars", &UI_StageInfoWindow::gradeStars);
}

void UI_StageInfoWindow::UpdateClearGrade(int grade) const {
  ShowStars(gradeStars, grade);
}

// Slots beyond the end of the resources get 0, which replaces an earlier item: with 4 slots and 2
// resources, the last two get 0. Resources beyond the last slot are left out.
void UI_StageInfoWindow::ShowDrops(std::span<const std::int32_t> resources) const {
  for (std::size_t i = 0; i < lst_ItemInfoList.size(); ++i)
    lst_ItemInfoList[i]->Initialize(i < resources.size() ? resources[i] : 0);
}

void UI_StageInfoWindow::ShowPlayers() const {
  UserInfo& user = UserInfo::instance();
  std::vector<std::pair<std::int32_t, int>> players{{user.Account().LeaderCharater, user.GetLevel()}};
  for (const PartyMemberInfo& member : TheParty().Members())
    players.emplace_back(member.charType, member.level);
  // The shorter list sets the end: with 3 slots and 5 players, the last two players aren't shown.
  for (std::size_t place = 0; place < std::min(lst_PlayerInfoList.size(), players.size()); ++place)
    lst_PlayerInfoList[place]->Initialize(players[place].first, players[place].second);
}

void UI_StageInfo::Initialize(int /*index*/, int /*clearGrade*/) {
  stageInfoWindow->ShowPlayers();
  Grow();
}

void UI_StageInfo::Describe(Kind<UI_StageInfo>& kind) {
  kind.Member("stageInfoWindow", &UI_StageInfo::stageInfoWindow);
  kind.Operation("CloseStageInfo", &UI_StageInfo::CloseStageInfo);
}
