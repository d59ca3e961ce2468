/*
 * Fills the rows of a member list in portions. Show keeps a copy of the members and fills the
 * first rows, and OnFrame adds more until the rows match the members. Both use ShowRows, which
 * fills only the rows that do not show their member yet.
 */
#include "features/guild/guild_member_list.h"

COMPONENT(GuildMemberList);

void GuildMemberList::Show(const std::vector<GuildData::Member>& newMembers, Fill newFill) {
  members = newMembers;
  fill = newFill;
  // A refresh fills every existing row anew and keeps their number: with 32 rows it asks for 32,
  // not 16, so a scrolled list does not shrink.
  ShowRows(std::max(rows.Count(), rowsAtOnce), 0);
}

void GuildMemberList::Touch(std::int64_t user) {
  for (std::size_t i = 0; i < rows.Count(); ++i) rows[i].SetClickedScrollItem(user);
}

void GuildMemberList::OnFrame() {
  // With 40 members the rows grow from 16 to 32 and then to 40, after which this does nothing.
  if (rows.Count() < members.size()) ShowRows(rows.Count() + rowsAtOnce, rows.Count());
}

void GuildMemberList::ShowRows(std::size_t count, std::size_t filled) {
  std::size_t number = 0;
  const auto show = [&](Row& row, const GuildData::Member& member) {
    // Counts the rows in list order and skips the first `filled`, which saves drawing them again.
    if (number++ >= filled) (row.*fill)(*member);
  };
  rows.Fill(members | std::views::take(count), "Prefabs/OutGame/Guild/GuildScrollItemGuildMember", Object(),
            show);
}
