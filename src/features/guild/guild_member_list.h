#pragma once
#include "features/guild/ui_guild_scroll_item_guild_member.h"
#include "player/social/guild_data.h"
#include "ui/lists/row_pool.h"

// The rows of a guild's members, or of players who apply to join it. The rows of a large guild are created
// over several frames, from the top. The list is a component of the object with the rows' layout.
class GuildMemberList : public Component {
 public:
  using Row = UI_GuildScrollItemGuildMember;
  using Fill = void (Row::*)(const RES_GuildMemberEntity& member);

  static void Describe(Kind<GuildMemberList>&) {}
  void OnFrame() override;

  void Show(const std::vector<GuildData::Member>& newMembers, Fill newFill);
  void Touch(std::int64_t user); // opens or closes the drawer in the member's row

 private:
  static constexpr std::size_t rowsAtOnce = 16; // more than are visible

  // `filled`: number of rows that already show their member.
  void ShowRows(std::size_t count, std::size_t filled);

  std::vector<GuildData::Member> members;
  Fill fill = nullptr;
  RowPool<Row> rows;
};
