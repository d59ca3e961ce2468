// Members of guilds: joining, leaving, grades, and who wants to fight in a war.
#include "practice/chat_service.h"
#include "practice/guilds/guilds.h"
#include "practice/world/bots/companions.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_war.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double secondsToDecide = 20; // for bots that lead a guild

// The iterator is valid until the list of applicants changes, so callers that go on to admit or
// reject must copy the player first.
auto FindApplicant(Guild& guild, std::uint64_t key) {
  return std::ranges::find(guild.applicants, key, [](const auto& player) { return player->key; });
}

// Sends the player a notice in the chat, wherever he is. If he is offline, posts the letter if there is one.
template <class ChatNotice>
void Notify(WorldService& world, Player& player, Chat_SM_Protocol id, const Guild& guild,
            std::string_view letter = "") {
  ChatNotice notice(id);
  notice.m_wstrGuildName = guild.name;
  // The letter is a fallback for when the chat can't deliver. Bots get none, and an empty text
  // means that the caller wants no letter.
  if (!world.chat.SendTo(player, notice) && player.hasClient && !letter.empty())
    PostNotice(world, player, Notice::Guild, guild.name, world.realm.InItsTongue(letter));
}

// Doesn't check for room, so callers must compare the number of members with `mostMembers` before.
// Joining also takes the player off the list of applicants.
void Admit(WorldService& world, const std::shared_ptr<Guild>& guild, const std::shared_ptr<Player>& player) {
  JoinGuild(world, guild, player);
  Notify<Receive_ChatSystem_Guild_Approval_OK>(world, *player,
                                               Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_APPROVAL_OK, *guild,
                                               "Your application was accepted. You are a member now.");
}

// `player` must not refer to an element of `applicants`, because the first step erases that
// element. The leaders are informed after it, so that they learn whether anybody still waits.
void Reject(WorldService& world, Guild& guild, const std::shared_ptr<Player>& player) {
  std::erase(guild.applicants, player);
  TurnAway(world, guild, *player);
  SendApplicants(world, guild);
  Notify<Receive_ChatSystem_Guild_Approval_Refuse>(world, *player,
                                                   Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE,
                                                   guild, "Your application wasn't accepted.");
}

// Has the bot that leads the guild admit or reject the applicant. Does nothing if he has withdrawn his
// application.
void DecideApplication(WorldService& world, const std::shared_ptr<Guild>& guild,
                       const std::shared_ptr<Player>& player) {
  // Looks at the leader when the delay is over, not when the player applied. If a player leads by
  // then, the application stays for him to decide.
  if (std::ranges::count(guild->applicants, player) == 0 || guild->Leader().player->hasClient) return;
  AskPerson(world, [&world, guild, player](bool agrees) {
    // The answer may come later than the question, and the applicant may have left the list
    // meanwhile. Without this second test he could be admitted after he has withdrawn.
    if (std::ranges::count(guild->applicants, player) == 0) return;
    // A full guild rejects even if the bot agrees: with 50 members there is no room for another.
    agrees && guild->members.size() < Guild::mostMembers ? Admit(world, guild, player)
                                                         : Reject(world, *guild, player);
  });
}

void DecideLater(WorldService& world, const std::shared_ptr<Guild>& guild,
                 const std::shared_ptr<Player>& player) {
  // The copies of the pointers keep guild and player alive during the delay. The world is captured
  // by reference and must outlive it.
  world.After(secondsToDecide, [&world, guild, player] { DecideApplication(world, guild, player); });
}

// Starts a new delay for each waiting applicant. Guilds led by players need no exception here,
// because DecideApplication leaves them alone.
void DecideAll(WorldService& world) {
  for (const auto& guild : AllGuilds(world)) {
    for (const auto& player : guild->applicants) DecideLater(world, guild, player);
  }
}

// Doesn't use GuildFor, because having no guild is a normal answer here and not a refusal.
void AnswerAboutOwnGuild(WorldService& world, WorldClient& client, const Request_Guild_Info&) {
  world.Send(client, InfoOf(world, *client.player));
}

void SendUnits(WorldService& world, WorldClient& client, const Request_Guild_Tower_Info&) {
  Receive_Guild_Tower_Info info(SM_GUILD_TOWER_INFO);
  // Without a guild the message goes out with its initial contents. The units and targets belong
  // to the guild, but the allowance is the player's own.
  if (const auto guild = client.player->guild.lock()) {
    info.m_GuildGrowTarget = guild->targets;
    info.m_listGuildWarUnit = guild->units;
    info.m_listGuildWarSetting = guild->defence;
    info.m_GuildUnitInjection = client.player->Of<UnitAllowance>();
  }
  world.Send(client, info);
}

void WelcomeMember(WorldService& world, WorldClient& client, const std::shared_ptr<Guild>& guild) {
  // Joining comes first, so that the details and the list of members below include the new member.
  JoinGuild(world, guild, client.player);
  Receive_Guild_Member_Regist_A joined(SM_GUILD_MEMBER_REGIST_A);
  joined.m_GuildMemberRegist = {guild->id, guild->joinType};
  joined.m_GuildDetailInfo = DetailsOf(world, *guild);
  // Relies on JoinGuild to put the new member at the end of `members`, as does Approve.
  joined.m_MyInfo = RecordOf(world, *guild, guild->members.back());
  joined.m_listSubLeaders = SubLeadersOf(*guild);
  joined.m_listMembers = MembersOf(world, *guild);
  joined.m_listGuildWarUnit = guild->units;
  joined.m_listGuildWarSetting = guild->defence;
  world.Send(client, joined);
}

// All refusals come before the first change. An open guild admits the player at once; one that
// asks its leaders puts him on its list and starts the delay after which a leading bot decides.
void AskToJoin(WorldService& world, WorldClient& client, const Request_Guild_Member_Regist& request) {
  const auto& player = client.player;
  const auto guild = FindGuild(world, player->world, request.m_nGuildIdx);
  if (!guild) return world.Refuse(client, request, Refusal::NoSuchGuild);
  if (player->guild.lock()) return world.Refuse(client, request, Refusal::InGuildAlready);
  // A player whom the leader has blocked gets the same refusal as at a closed guild, so he doesn't
  // learn the reason.
  if (guild->joinType == "B" || world.chat.HasBlocked(*guild->Leader().player, *player))
    return world.Refuse(client, request, Refusal::GuildClosed);
  if (guild->members.size() >= Guild::mostMembers) return world.Refuse(client, request, Refusal::GuildFull);
  if (guild->joinType == "A") return WelcomeMember(world, client, guild);
  // AddApplicant doesn't look for duplicates, so a second application must be stopped here.
  if (std::ranges::count(guild->applicants, player) > 0)
    return world.Refuse(client, request, Refusal::AppliedAlready);
  AddApplicant(world, *guild, player);
  Receive_Guild_Member_Regist_M waits(SM_GUILD_MEMBER_REGIST_M);
  waits.m_GuildMemberRegist = {guild->id, guild->joinType};
  waits.m_GuildInfo = SummaryOf(world, *guild);
  world.Send(client, waits);
  // Needed only if a bot leads, but it does no harm otherwise, because DecideApplication checks
  // this.
  DecideLater(world, guild, player);
}

void ListApplications(WorldService& world, WorldClient& client, const Request_Guild_Member_Approval_Myinfo&) {
  Receive_Guild_Member_Approval_Myinfo list(SM_GUILD_MEMBER_APPROVAL_MYINFO);
  if (const auto guild = client.player->guild.lock()) list.m_nGuildIdx = guild->id;
  // A player keeps no list of his applications, so all guilds of his world are searched for him.
  for (const auto& guild : GuildsOf(world, client.player->world)) {
    if (std::ranges::count(guild->applicants, client.player) > 0)
      list.m_listApprovalInfo.push_back(SummaryOf(world, *guild));
  }
  world.Send(client, list);
}

// Withdraws the player's application. If he has been admitted meanwhile, the answer contains his guild.
void TakeBackRequest(WorldService& world, WorldClient& client,
                     const Request_Guild_Member_Approval_Myinfo_Delete& request) {
  Receive_Guild_Member_Approval_Myinfo_Delete answer(SM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE);
  // A member's request withdraws nothing. The id of his own guild tells the client that the
  // application has already succeeded.
  if (const auto own = client.player->guild.lock()) {
    answer.m_nGuildIdx = own->id;
  } else if (const auto guild = FindGuild(world, client.player->world, request.m_nGuildIdx)) {
    // Erasing does nothing if the player isn't on the list. If the guild doesn't exist, the answer
    // is sent without an id.
    std::erase(guild->applicants, client.player);
    SendApplicants(world, *guild);
  }
  world.Send(client, answer);
}

void ListApplicants(WorldService& world, WorldClient& client,
                    const Request_Guild_Member_Approval_Info& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  Receive_Guild_Member_Approval_Info list(SM_GUILD_MEMBER_APPROVAL_INFO);
  for (const auto& player : guild->applicants) {
    // RecordOf expects a member, so a temporary one stands in for the applicant. The list stores
    // no time of application, so the present time is used.
    const auto record = RecordOf(world, *guild, {.player = player, .joined = world.SecondsSince1970()});
    list.m_listApprovalInfo.push_back({record.userIdx, record.nickName, record.charType, record.charLevel,
                                       record.battlePower, record.regDate});
  }
  world.Send(client, list);
}

// Returns the applicant in the request. Refuses the request and returns null if there is none, or if the
// player isn't a leader.
std::shared_ptr<Player> TakeApplicant(WorldService& world, WorldClient& client, const auto& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return nullptr;
  const auto found = FindApplicant(*guild, request.m_nUserIdx);
  // Returns a copy of the pointer, which stays valid when Approve or Disapprove changes the list.
  if (found != guild->applicants.end()) return *found;
  world.Refuse(client, request, Refusal::NoSuchApplicant);
  return nullptr;
}

void Approve(WorldService& world, WorldClient& client, const Request_Guild_Member_Approval& request) {
  const auto applicant = TakeApplicant(world, client, request);
  if (!applicant) return;
  // TakeApplicant has succeeded, so the player has a guild and is at least a sub-leader. No
  // further test is needed.
  const auto guild = client.player->guild.lock();
  // Admit would go beyond the limit. The applicant stays on the list and can be approved when
  // somebody has left.
  if (guild->members.size() >= Guild::mostMembers) return world.Refuse(client, request, Refusal::GuildFull);
  Admit(world, guild, applicant);
  Receive_Guild_Member_Approval answer(SM_GUILD_MEMBER_APPROVAL);
  answer.m_GuildMemberInfo = RecordOf(world, *guild, guild->members.back());
  world.Send(client, answer);
}

void Disapprove(WorldService& world, WorldClient& client, const Request_Guild_Member_Not_Approval& request) {
  const auto applicant = TakeApplicant(world, client, request);
  if (!applicant) return;
  // `applicant` is a pointer of its own, as Reject requires.
  Reject(world, *client.player->guild.lock(), applicant);
  Receive_Guild_Member_Not_Approval answer(SM_GUILD_MEMBER_NOT_APPROVAL);
  answer.m_nUserIdx = request.m_nUserIdx;
  world.Send(client, answer);
}

// Returns the member in the request if he has that grade. Refuses the request and returns null if he hasn't,
// or if the player's own grade is lower than `least`.
GuildMember* FindSubject(WorldService& world, WorldClient& client, const auto& request, GuildGrade least,
                         GuildGrade grade) {
  const auto guild = GuildFor(world, client, request, least);
  if (!guild) return nullptr;
  // The result points into `guild->members`, so it must not be used after somebody has joined or
  // left.
  GuildMember* member = guild->Find(request.m_nUserIdx);
  // The player can't choose himself. A member with another grade leads to `NotYourRank`, and a key
  // that isn't in the guild to `NoSuchGuildMember`.
  if (member && member->grade == grade && member->player != client.player) return member;
  world.Refuse(client, request, member ? Refusal::NotYourRank : Refusal::NoSuchGuildMember);
  return nullptr;
}

// Tells the clients of the remaining members to remove the player from their lists. Skips `asker`, the client
// that requested the removal, because it gets an answer instead.
void AnnounceLeaving(WorldService& world, const WorldClient* asker, const Guild& guild,
                     const Player& player) {
  // Call this after LeaveGuild, so that `members` holds those who remain. With null as `asker`,
  // nobody is skipped.
  Receive_Guild_Member_Exile update(SM_GUILD_MEMBER_EXILE);
  update.m_nUserIdx = player.key;
  for (const auto& member : guild.members) {
    // Bots and players who are offline have no client, and one that isn't in a place gets no
    // update.
    WorldClient* client = world.ClientOf(*member.player);
    if (client && client->place && client != asker) world.Send(*client, update);
  }
}

void Exile(WorldService& world, WorldClient& client, const Request_Guild_Member_Exile& request) {
  // Leaders and sub-leaders may expel plain members. A sub-leader has to be demoted first.
  const GuildMember* member = FindSubject(world, client, request, GuildGrade::SubLeader, GuildGrade::Member);
  if (!member) return;
  // LeaveGuild removes the entry that `member` points to. This copy of the pointer is what all
  // later steps use.
  const auto player = member->player;
  const auto guild = client.player->guild.lock();
  Receive_Guild_Member_Exile answer(SM_GUILD_MEMBER_EXILE);
  answer.m_nUserIdx = request.m_nUserIdx;
  world.Send(client, answer);
  // Passes no letter, because the notice posted next reaches the player in any case.
  Notify<Receive_ChatSystem_Guild_Member_Exile>(world, *player,
                                                Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_MEMBER_EXILE, *guild);
  PostNotice(world, *player, Notice::LeftGuild, guild->name);
  LeaveGuild(world, *player);
  // Comes after the removal and keeps an expelled bot from returning on the same day.
  TurnAway(world, *guild, *player);
  AnnounceLeaving(world, &client, *guild, *player);
  // The buttons of the guild's lobby are for members.
  WorldClient* expelled = world.ClientOf(*player);
  // Moves the player only if he is online and in the lobby. Elsewhere he can stay where he is.
  if (expelled && expelled->place && expelled->place->region == guildLobbyRegion)
    SendRegionWarp(world, *expelled, townRegion, StartOf(townRegion));
}

// Removes a deleted player from his guild, and withdraws his applications.
void Forget(WorldService& world, const std::shared_ptr<Player>& deleted) {
  // Holds the guild during the removal. If the deleted player was its last member, the guild is
  // deleted as well, but AnnounceLeaving still reads it.
  if (const auto guild = deleted->guild.lock()) {
    LeaveGuild(world, *deleted);
    AnnounceLeaving(world, nullptr, *guild, *deleted);
  }
  for (const auto& guild : GuildsOf(world, deleted->world)) {
    // Informs the leaders of only those guilds whose list has really changed.
    if (std::erase(guild->applicants, deleted) > 0) SendApplicants(world, *guild);
  }
}

void RemindOfApplicants(WorldService& world, WorldClient& client) {
  const auto guild = client.player->guild.lock();
  // SendApplicants picks the receivers by grade, so a plain member who enters causes no message to
  // himself. Entering with nobody waiting sends nothing.
  if (guild && !guild->applicants.empty()) SendApplicants(world, *guild);
}

// Sets the grade before ShowGuild, so that others see the new one. Limits and rights are up to the
// caller.
CSPACKET_Guild_Auth Grade(WorldService& world, GuildMember& member, GuildGrade grade) {
  member.grade = grade;
  ShowGuild(world, *member.player);
  return {member.player->key, static_cast<std::uint32_t>(grade)};
}

void Promote(WorldService& world, WorldClient& client, const Request_Guild_Entitle& request) {
  GuildMember* member = FindSubject(world, client, request, GuildGrade::Leader, GuildGrade::Member);
  if (!member) return;
  // The limit counts those who hold the grade now: with 4 sub-leaders a fifth is possible, with 5
  // the request is refused.
  if (SubLeadersOf(*client.player->guild.lock()).size() >= Guild::mostSubLeaders)
    return world.Refuse(client, request, Refusal::TooManySubLeaders);
  Receive_Guild_Entitle answer(SM_GUILD_ENTITLE);
  answer.m_GuildAuth = Grade(world, *member, GuildGrade::SubLeader);
  world.Send(client, answer);
  // The promoted member gets the same message if he is online. He may now decide about applicants,
  // so he also has to learn that some are waiting.
  if (WorldClient* deputy = world.ClientOf(*member->player)) {
    world.Send(*deputy, answer);
    RemindOfApplicants(world, *deputy);
  }
}

// The reverse of Promote, with the same message to both clients. It needs no limit and no
// reminder, because a plain member doesn't handle applications.
void Demote(WorldService& world, WorldClient& client, const Request_Guild_Dismiss& request) {
  GuildMember* member = FindSubject(world, client, request, GuildGrade::Leader, GuildGrade::SubLeader);
  if (!member) return;
  Receive_Guild_Dismiss answer(SM_GUILD_DISMISS);
  answer.m_GuildAuth = Grade(world, *member, GuildGrade::Member);
  world.Send(client, answer);
  if (WorldClient* demoted = world.ClientOf(*member->player)) world.Send(*demoted, answer);
}

// Makes a sub-leader the new leader. The old leader becomes a sub-leader.
void HandOver(WorldService& world, WorldClient& client, const Request_Guild_Authority& request) {
  // The heir must be a sub-leader already, so a plain member has to be promoted first.
  GuildMember* heir = FindSubject(world, client, request, GuildGrade::Leader, GuildGrade::SubLeader);
  if (!heir) return;
  Guild& guild = *client.player->guild.lock();
  MakeLeader(world, guild, *heir); // also sends the answer
  // Marks the player who has given up the lead, not the heir. By now he is a sub-leader, but still
  // in the guild.
  guild.MemberOf(*client.player).hasHandedOver = true;
}

void Resign(WorldService& world, WorldClient& client, const Request_Guild_Member_Unregist& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  // A leader can leave only as the last member. With others in the guild he must hand over first,
  // so that they don't lose their leader by this request.
  if (guild->Leader().player == client.player && guild->members.size() > 1)
    return world.Refuse(client, request, Refusal::LeaderIsNotAlone);
  // The asker gets this answer, so AnnounceLeaving skips his client. `guild` keeps the guild alive
  // for that call even if it has lost its last member.
  world.Send(client, Receive_Guild_Member_Unregist(SM_GUILD_MEMBER_UNREGIST));
  LeaveGuild(world, *client.player);
  AnnounceLeaving(world, &client, *guild, *client.player);
}

// One function serves both requests, which differ in their messages and in `wants`. The
// registration below must combine the types, the id and the value that belong together.
template <class Request, class Answer, WorldMap_SM_Protocol id, bool wants>
void WishForWar(WorldService& world, WorldClient& client, const Request& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  GuildMember& member = guild->MemberOf(*client.player);
  member.wantsWar = wants;
  // Withdrawing the wish also cancels the leader's choice. Wishing again doesn't restore it:
  // `isEntered` stays false until the member is chosen anew.
  member.isEntered = member.isEntered && wants;
  Answer answer(id);
  answer.m_nEntryWar = wants;
  world.Send(client, answer);
}

const WorldFeature members([](WorldService& world) {
  world.OnReturn(DecideAll);
  world.On(CM_GUILD_INFO, AnswerAboutOwnGuild);
  world.On(CM_GUILD_TOWER_INFO, SendUnits);
  world.On(CM_GUILD_MEMBER_REGIST, AskToJoin);
  world.On(CM_GUILD_MEMBER_APPROVAL_MYINFO, ListApplications);
  world.On(CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE, TakeBackRequest);
  world.On(CM_GUILD_MEMBER_APPROVAL_INFO, ListApplicants);
  world.On(CM_GUILD_MEMBER_APPROVAL, Approve);
  world.On(CM_GUILD_MEMBER_NOT_APPROVAL, Disapprove);
  world.On(CM_GUILD_MEMBER_EXILE, Exile);
  world.On(CM_GUILD_ENTITLE, Promote);
  world.On(CM_GUILD_DISMISS, Demote);
  world.On(CM_GUILD_AUTHORITY, HandOver);
  world.On(CM_GUILD_MEMBER_UNREGIST, Resign);
  world.On(CM_GUILD_WAR_ENTRY,
           WishForWar<Request_Guild_War_Entry, Receive_Guild_War_Entry, SM_GUILD_WAR_ENTRY, true>);
  world.On(CM_GUILD_WAR_ABSENCE,
           WishForWar<Request_Guild_War_Absence, Receive_Guild_War_Absence, SM_GUILD_WAR_ABSENCE, false>);
  world.OnEntry(RemindOfApplicants);
  world.OnDeletion(Forget);
});

} // namespace

void AddApplicant(WorldService& world, Guild& guild, const std::shared_ptr<Player>& player) {
  // List players before bots. Otherwise a friend's application would be at the end of a long list.
  const auto place = player->hasClient ? std::ranges::find(guild.applicants, false, &Player::hasClient)
                                       : guild.applicants.end();
  // With two players and a bot waiting, a new player goes between the second player and the bot,
  // and a new bot to the end. Within each kind, whoever applied first stays first.
  guild.applicants.insert(place, player);
  SendApplicants(world, guild);
}

void AdmitApplicants(WorldService& world, const std::shared_ptr<Guild>& guild) {
  // Ends when nobody waits or the guild is full. With 48 members and 5 applicants, the first two
  // are admitted and three keep waiting.
  while (!guild->applicants.empty() && guild->members.size() < Guild::mostMembers) {
    const auto applicant = guild->applicants.front(); // a copy, because joining removes it from the list
    Admit(world, guild, applicant);
  }
}

// Tells the leaders only whether anybody waits, not who; ListApplicants answers that.
void SendApplicants(WorldService& world, const Guild& guild) {
  Receive_Guild_Member_Approval_Exist_Info waiting(SM_GUILD_MEMBER_APPROVAL_EXISTINFO);
  // False is sent, too, so that the leaders learn when the last applicant has gone.
  waiting.bExistApprovalInfo = !guild.applicants.empty();
  for (const auto& member : guild.members) {
    WorldClient* client = world.ClientOf(*member.player);
    if (member.grade != GuildGrade::Member && client && client->place) world.Send(*client, waiting);
  }
}

} // namespace practice
