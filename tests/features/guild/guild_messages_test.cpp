/*
 * Passes guild messages to the packet handlers and checks both what GuildData keeps and what the
 * rest of the client hears of it. Messages are handled at once, while listeners are told during
 * the next Frame(), so the tests call that before they look at what was heard.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "engine/widgets/widget.h"
#include "features/chat/chatting_manager.h"
#include "kit/event_recorder.h"
#include "kit/own_tables.h"
#include "net/packet_handlers.h"
#include "player/changes.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_SM_Protocol;
using testing::ElementsAre;

namespace {

class GuildMessages : public OwnTables {};

// Handles the message as in a stage, where there is no town or field.
void Handle(std::shared_ptr<ReceivePacket> message) {
  // A false result would mean that no handler outside the scenes knows the message.
  EXPECT_TRUE(PacketHandlers::OfAnyScene().Handle(message));
}

} // namespace

TEST_F(GuildMessages, AreKeptBeforeTheWindowsHear) {
  std::vector<std::string> heard;
  // The listener writes down the name as it stands when it is called. Hearing "Owls" exactly once
  // shows that the guild was stored before the news went out.
  OnChange(NewObject("Window").Add<Widget>(), Change::Guild,
           [&] { heard.push_back(GuildData::GuildName()); });
  const auto guild = std::make_shared<Receive_Guild_Info>(SM_GUILD_INFO);
  guild->m_GuildInfo.guildIdx = 7;
  guild->m_GuildInfo.name = "Owls";
  guild->m_GuildInfo.markId = 3;
  Handle(guild);
  Frame();
  EXPECT_THAT(heard, ElementsAre("Owls"));

  const auto renamed = std::make_shared<Receive_Guild_Name_Change>(SM_GUILD_NAME_CHANGE);
  renamed->wstrNewGuildName = "Ravens";
  Handle(renamed);
  EXPECT_EQ(GuildData::GuildName(), "Ravens");
  // The renaming message brings just a name, so the mark of 3 has to survive it.
  EXPECT_EQ(GuildData::GetGuildEntity().markId, 3);

  Handle(std::make_shared<Receive_Guild_Member_Unregist>(SM_GUILD_MEMBER_UNREGIST));
  EXPECT_FALSE(GuildData::IsGuild());
}

TEST_F(GuildMessages, TellWhetherThePlayerHasAttended) {
  for (const auto id : {SM_GUILD_ATTENDANCE_INFO, SM_GUILD_MEMBER_ATTENDANCE}) {
    const auto attendance = std::make_shared<Receive_Guild_Attendance_Info>(id);
    // Both messages have the same type. The first says that the player may still attend, the
    // second that he no longer may, and attended has to be the opposite each time.
    attendance->bAttendanceAble = id == SM_GUILD_ATTENDANCE_INFO;
    Handle(attendance);
    EXPECT_EQ(GuildData::IsAttended(), !attendance->bAttendanceAble);
  }
}

TEST_F(GuildMessages, TellAMemberOfHisNewRankButNotTheLeaderWhoGaveIt) {
  NewObject("Chat").Add<ChattingManager>().InitChattingManager();
  enum Grade : std::uint32_t { member, subLeader, leader };
  constexpr std::uint64_t me = 1, other = 2;
  const auto noticesOfPromotion = [](std::uint64_t promoted, Grade mine) {
    const auto guild = std::make_shared<Receive_Guild_Info>(SM_GUILD_INFO);
    guild->m_GuildInfo.guildIdx = 7;
    // The master has to match the grade, since GuildData doesn't accept a leader's grade on its
    // own.
    guild->m_GuildInfo.masterUserIdx = mine == leader ? me : other;
    guild->m_MyInfo.userIdx = me;
    guild->m_MyInfo.memberGrade = mine;
    Handle(guild);
    // Starts to listen after the guild has been handled, so that the count covers just the notices
    // from the promotion.
    EventRecorder events;
    events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenSystemNotice, "notice");
    const auto change = std::make_shared<Receive_Guild_Entitle>(SM_GUILD_ENTITLE);
    change->m_GuildAuth = {promoted, subLeader};
    Handle(change); // answers no pending request, like an answer that comes too late
    Frame();
    return events.Taken().size();
  };
  // A member who is promoted gets one notice. A leader who hears of another's promotion gets none,
  // even though the message answers no request of his.
  EXPECT_EQ(noticesOfPromotion(me, member), 1u);
  EXPECT_EQ(noticesOfPromotion(other, leader), 0u);
}
