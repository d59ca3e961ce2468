#include "features/guild/guild_member_list.h"

COMPONENT(GuildMemberList);

void GuildMemberList::Show(const std::vector<GuildData::Member>& newMembers, Fill newFill) {
  members = newMembers;
  fill = newFill;
  ShowRows(std::max(rows.Count(), rowsAtOnce));
}

void GuildMemberList::OnFrame() {
  if (rows.Count() < members.size()) ShowRows(rows.Count() + rowsAtOnce);
}

void GuildMemberList::ShowRows(std::size_t count) {
  rows.Fill(members | std::views::take(count), "Prefabs/OutGame/Guild/GuildScrollItemGuildMember", Object(),
            [this](Row& row, const GuildData::Member& member) { (row.*fill)(*member); });
}
