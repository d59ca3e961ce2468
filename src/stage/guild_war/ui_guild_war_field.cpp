/*
 * Draws both guilds' fields from `UI_GuildWarData` and slides the panel between them. `Show` cuts
 * each member list into parts, a strip takes one part, and the strip hands its members to its
 * towers. A tower remembers only the nickname of its member, and a tap passes that name to
 * `UI_GuildWarManager`. `Slide` changes which field is in view and leaves the contents alone, so
 * new data needs another `Show`.
 */
#include "stage/guild_war/ui_guild_war_field.h"

#include <ranges>

#include "engine/animation/tween.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "stage/guild_war/ui_guild_war_manager.h"

COMPONENT(UI_GuildWarFieldScrollItemUserInfo);
COMPONENT(UI_GuildWarFieldScrollViewItem);
COMPONENT(UI_GuildWarPanelBattleField);

using GuildMember = UI_GuildWarData::GuildMember;

namespace {

// Returns the number of the tower's picture: 0 if the member has lost all stars, and a higher tower for
// stronger members.
int TowerOf(const GuildMember& member) {
  // This comes before the rank, so even the strongest member gets picture 0 once his stars are
  // gone.
  if (member.lose_score >= UI_GuildWarData::MAX_SCORE) return 0;
  // `RankGroup` counts from Upper = 0, so Upper gives 3, Middle 2 and Lower 1. Reordering that
  // enum would change the pictures.
  return 3 - static_cast<int>(UI_GuildWarData::RankToRankGroup(member.rank));
}

} // namespace

void UI_GuildWarFieldScrollItemUserInfo::Describe(Kind<UI_GuildWarFieldScrollItemUserInfo>& kind) {
  using Self = UI_GuildWarFieldScrollItemUserInfo;
  kind.Member("color_guild_name", &Self::color_guild_name);
  kind.Member("color_oppenent_guild_name", &Self::color_oppenent_guild_name);
  kind.Widget("SpriteName", &Self::namePlate);
  kind.Widget("LabelNumber", &Self::number);
  kind.Widget("SpriteName/LabelName", &Self::nickname);
  kind.Member("stars", &Self::stars);
  kind.Widget("SpriteIcon", &Self::icon);
  kind.Widget("MyInfo", &Self::myInfo);
  kind.Widget("SpriteDuringBattle", &Self::duringBattle);
  kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
}

void UI_GuildWarFieldScrollItemUserInfo::SetInfo(const GuildMember& member) {
  userName = member.nick_name;
  // Ranks count from 0, so the strongest member shows "01", and members who share a rank show the
  // same number.
  number->SetText(fmt::format("{:02}", member.rank + 1));
  namePlate->SetName(member.enemy ? "episode_complete_bg_3" : "episode_complete_bg_2");
  nickname->SetText(EscapeMarkup(member.nick_name));
  nickname->color = member.enemy ? color_oppenent_guild_name : color_guild_name;
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < member.lose_score);
  icon->SetName(fmt::format("mapicon_tower_{}side_{}", member.enemy ? "enemy" : "my", TowerOf(member)));
  myInfo->SetActive(member.IsMine());
  duringBattle->SetActive(member.IsDuringBattle());
}

void UI_GuildWarFieldScrollItemUserInfo::CreateEventOnClick() {
  UI_GuildWarManager::instance->EventClickedUser(userName);
}

void UI_GuildWarFieldScrollViewItem::Describe(Kind<UI_GuildWarFieldScrollViewItem>& kind) {
  kind.Member("user", &UI_GuildWarFieldScrollViewItem::user);
}

void UI_GuildWarFieldScrollViewItem::RegisterUsers(std::span<const GuildMember> members) {
  // Runs over the places, not the members, so that places left over in a short strip are switched
  // off. Members beyond the last place would not be shown.
  for (std::size_t i = 0; i < user.size(); ++i) {
    const bool isTaken = i < members.size();
    user[i]->Object().SetActive(isTaken);
    if (isTaken) user[i]->SetInfo(members[i]);
  }
}

void UI_GuildWarPanelBattleField::Describe(Kind<UI_GuildWarPanelBattleField>& kind) {
  kind.Widget("FriendlyScrollView", &UI_GuildWarPanelBattleField::friendlyView);
  kind.Widget("EnumyScrollView", &UI_GuildWarPanelBattleField::enemyView);
  kind.Widget("FriendlyScrollView/Grid", &UI_GuildWarPanelBattleField::friendlyGrid);
  kind.Widget("EnumyScrollView/Grid", &UI_GuildWarPanelBattleField::enemyGrid);
}

void UI_GuildWarPanelBattleField::OnCreate() {
  tp = Object().Get<PositionTween>();
  // One handler serves both directions: where the slide has stopped tells which field is out of
  // view and can be hidden.
  tp->finished.Add(*this, [this] {
    friendlyView->SetActive(tp->Factor() < 0.5f);
    enemyView->SetActive(tp->Factor() > 0.5f);
  });
}

void UI_GuildWarPanelBattleField::Slide(bool toEnemy) {
  // The previous slide has left one field hidden, so both are needed again while the panel moves.
  friendlyView->SetActive(true);
  enemyView->SetActive(true);
  tp->Play(toEnemy);
}

void UI_GuildWarPanelBattleField::Show() {
  const auto fill = [](auto& strips, const std::vector<GuildMember>& members, SceneObject& grid) {
    constexpr std::size_t room = UI_GuildWarData::BATTLEFIELD_NUM_PER_ONE_FRAME;
    std::vector<std::span<const GuildMember>> parts;
    // With 14 members the parts hold 6, 6 and 2. The parts refer to `members` without copying it.
    for (std::size_t first = 0; first < members.size(); first += room)
      parts.push_back(std::span(members).subspan(first, std::min(room, members.size() - first)));
    strips.Fill(parts, "Prefabs/OutGame/GuildWar/GuildWarFieldScrollViewItem", grid,
                [](auto& strip, const auto& part) { strip.RegisterUsers(part); });
  };
  fill(friendlyStrips, UI_GuildWarData::GetGuildMembers(), *friendlyGrid);
  fill(enemyStrips, UI_GuildWarData::GetOppenentMembers(), *enemyGrid);
}
