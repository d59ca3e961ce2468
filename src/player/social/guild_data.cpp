/*
 * Keeps what the client knows about the account's guild in one GuildRecord and updates it from the
 * server's answers. Answers with a whole guild go through Enter, which replaces the main parts
 * together; smaller ones change single parts through helpers such as SetGrade, Remove and
 * EnterWithId. The player's own member record is one object, shared by `player` and `members`, so
 * a change made through one shows in the other. The list of targets is derived from the units and
 * the guild's three target ids, and SetTargetMercenary rebuilds it when either changes.
 */
#include "player/social/guild_data.h"

#include "core/helpers/log_mgr.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_lobby_member.h"
#include "player/social/guild_strength_mercenary.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

namespace {

using Member = GuildData::Member;

// Stands in for both the upper and the lower limit of fighters when the system table has no value.
constexpr std::int32_t usualFighters = 5;

// Everything known about the guild. It lives in the account's records, so it disappears with them
// at the next sign-in.
struct GuildRecord {
  // A guildIdx of 0 means that the player is in no guild; IsGuild relies on this.
  RES_GuildEntity guild;
  // Null until Enter has stored a guild. Until then, only `guild` and `grade` tell something about
  // the membership.
  Member player;
  std::vector<Member> members;
  std::vector<Member> applicants;
  // User ids of the subleaders. SetGrade keeps them in step with the ranks in the member records.
  std::vector<std::int64_t> subLeaders;
  // The sign that somebody has applied. It is set separately from the list above, so the two can
  // differ for a while.
  bool hasApplicants = false;
  std::vector<std::uint64_t> hostileGuilds;

  // Guilds to which the player has applied without being a member yet.
  std::vector<RES_GuildInfoEntity> waitingFor;
  std::vector<RES_GuildInfoEntity> found;
  std::vector<RES_GuildInfoEntity> bookmarks;

  // Null until the first Receive_Guild_Tower_Info.
  std::shared_ptr<RES_GuildTowerInfoDataContainer> towers;
  std::vector<RES_GuildWarUnitEntity> units; // last list from the server
  // Derived from `units` and the target ids in `guild`; change it only through SetTargetMercenary.
  std::vector<GuildStrengthMercenary> targets;

  GuildData::GuildInfo created;
  // The player's unsaved edits of the guild's settings. CacheGuildInfo fills them from `guild`.
  GuildData::GuildInfo settings;

  GuildPosion grade = GuildPosion::NUM; // the player's rank, as sent with his hero
  bool isAttended = false;
  // While this is true, Enter keeps the local choice of fighters.
  bool isChoosingFighters = false;
};

// Looks the record up at each call. A stored reference would dangle once the account's records are
// forgotten.
GuildRecord& TheGuild() {
  return ThisAccount().Of<GuildRecord>();
}

// Lets the range algorithms compare members by user id. It dereferences the pointer, so the lists
// must not contain null.
const auto userOf = [](const Member& member) { return member->userIdx; };

// Returns null if nobody has this id. The result shares ownership, so it stays valid even if the
// member is then removed from the list.
Member Find(const std::vector<Member>& members, std::int64_t userId) {
  const auto found = std::ranges::find(members, userId, userOf);
  return found == members.end() ? nullptr : *found;
}

void Remove(std::vector<Member>& members, std::int64_t userId) {
  std::erase_if(members, [userId](const Member& member) { return member->userIdx == userId; });
}

void Remove(std::vector<RES_GuildInfoEntity>& guilds, std::int64_t guildId) {
  std::erase_if(guilds, [guildId](const auto& guild) { return guild.guildIdx == guildId; });
}

std::vector<RES_GuildInfoEntity> GuildsOf(const std::vector<CSPACKET_Guild_Info>& guilds) {
  return std::vector<RES_GuildInfoEntity>(guilds.begin(), guilds.end());
}

bool Has(const std::vector<RES_GuildInfoEntity>& guilds, std::int64_t guildId) {
  return std::ranges::count(guilds, guildId, &RES_GuildInfoEntity::guildIdx) > 0;
}

// Call this after adding or removing a member: it gives newcomers the guild's id and brings the
// stored count in line with the list.
void MembersChanged() {
  for (const Member& member : TheGuild().members) member->guildIdx = TheGuild().guild.guildIdx;
  TheGuild().guild.memberCnt = static_cast<std::int32_t>(TheGuild().members.size());
}

// Takes over a complete guild record. The order matters: IsGuild reads the guild that the first
// line stores, and the targets at the end depend on that guild's target ids.
void Enter(const RES_GuildInfoDataContainer& info) {
  TheGuild().guild = info.guildEntity;
  TheGuild().player = GuildData::IsGuild() ? info.guildMemberEntity : nullptr;
  TheGuild().subLeaders = info.subLeaderUserIdx;
  // Has to be read before the next line replaces the members, because the choice is stored in
  // their flags.
  const auto chosen = GuildData::GetEnterWarMembers();
  TheGuild().members = info.guildMemberList;
  // Puts the object from `player` in place of its copy in the list. Otherwise SetGrade and
  // SetEntryWar would change the player's own record but leave the list outdated.
  if (const Member& player = TheGuild().player) // the list contains the player's own record, too
    std::ranges::replace(TheGuild().members, player->userIdx, player, userOf);
  for (const Member& member : TheGuild().members) member->guildIdx = TheGuild().guild.guildIdx;
  // While the leader is choosing fighters, keep his choice, not the server's.
  if (TheGuild().isChoosingFighters) {
    // If 11 and 12 were chosen and the new list has 11 and 13, then 11 stays chosen, 13 is not
    // chosen whatever the server says, and 12 is gone.
    for (const Member& member : TheGuild().members)
      member->isEntryWarForce = std::ranges::count(chosen, static_cast<std::uint64_t>(member->userIdx)) > 0;
  }
  // The tower record has its own copy of these lists, so it is brought up to date as well, if it
  // has arrived.
  if (const auto& towers = TheGuild().towers) {
    towers->guildWarUnitList = info.guildWarUnitList;
    towers->guildWarSettingList = info.guildWarSettingList;
  }
  GuildData::SetTargetMercenary(info.guildWarUnitList);
}

// Clears the applicants, because only leaders deal with them.
void ForgetApplicants() {
  // The list must be empty before SetIsApproval(false), which would otherwise log that the sign
  // and the list disagree.
  TheGuild().applicants.clear();
  if (TheGuild().hasApplicants) GuildData::SetIsApproval(false);
}

// Changes a member's rank and all that depends on it: the subleaders, the applicants and the
// guild's leader. The user may be missing from the list; then the ids are still updated, but no
// member record and no leader's nickname. A new leader doesn't lower the rank of the previous one,
// which takes a change of its own.
void SetGrade(std::int64_t userId, GuildPosion grade) {
  const bool isPlayer = TheGuild().player && TheGuild().player->userIdx == userId;
  const Member member = isPlayer ? TheGuild().player : Find(TheGuild().members, userId);
  if (member) member->memberGrade = grade;
  if (isPlayer && grade == GuildPosion::MEMBER) ForgetApplicants();
  // Removing the id first keeps it from being listed twice when a subleader is made subleader
  // again, and drops it for other ranks.
  std::erase(TheGuild().subLeaders, userId);
  if (grade == GuildPosion::SUBLEADER) TheGuild().subLeaders.push_back(userId);
  if (grade != GuildPosion::LEADER) return;
  TheGuild().guild.masterUserIdx = userId;
  if (member) TheGuild().guild.masterUserNickname = member->nickName;
}

void SetGrade(const CSPACKET_Guild_Auth& change) {
  SetGrade(static_cast<std::int64_t>(change.nUserIdx), static_cast<GuildPosion>(change.nMemberGrade));
}

// Sets the guild's id and drops the old guild's data if the player has left or changed it. Going
// from 5 to 8 or to 0 resets, 5 to 5 keeps everything, and 0 to 8 only sets the id.
void EnterWithId(std::uint64_t guildId) {
  const auto id = static_cast<std::int64_t>(guildId);
  if (GuildData::IsGuild() && TheGuild().guild.guildIdx != id) GuildData::Reset();
  TheGuild().guild.guildIdx = id;
}

// Takes name, mark and rank from the hero's data, before the guild's own record arrives.
template <class HeroInfo>
void EnterWithHero(const HeroInfo& hero) {
  // Must come first, because a reset in it would erase the name and mark set below.
  EnterWithId(hero.guildID);
  TheGuild().guild.name = hero.guild_name;
  TheGuild().guild.markId = static_cast<std::int32_t>(hero.guild_icon_id);
  TheGuild().grade = static_cast<GuildPosion>(hero.grade_in_guild);
  NotifyChanged(Change::Guild);
}

} // namespace

// Forgets the guild and what belongs to the membership, including pending applications and both
// forms. Bookmarks and search results stay. Watchers are notified only if there was a sign of
// applicants to take back.
void GuildData::Reset() {
  TheGuild().guild = {};
  TheGuild().player = nullptr;
  TheGuild().members.clear();
  TheGuild().subLeaders.clear();
  TheGuild().waitingFor.clear();
  SetTargetMercenary({});
  ClearHostileGuilds();
  OnOpen();
  ForgetApplicants();
}

void GuildData::OnOpen() {
  TheGuild().created = {};
  TheGuild().settings = {};
}

void GuildData::SetData(const Receive_Guild_Authority& answer) {
  // Applies the changes in the order sent, since one answer can change several members.
  for (const auto& change : answer.m_listGuildAuth) SetGrade(change);
}

void GuildData::SetData(const Receive_Guild_Bookmark_Delete& answer) {
  RemoveEnjoyGuild(static_cast<std::int64_t>(answer.m_nGuildIdx));
}

void GuildData::SetData(const Receive_Guild_Bookmark_List& answer) {
  TheGuild().bookmarks = GuildsOf(answer.m_listBookmark);
}

void GuildData::SetData(const Receive_Guild_Bookmark_Regist& answer) {
  RES_GuildInfoEntity guild(answer.m_GuildInfo);
  // Removes an older entry first, so the guild is listed once, with its newest data, at the end.
  Remove(TheGuild().bookmarks, guild.guildIdx);
  TheGuild().bookmarks.push_back(std::move(guild));
}

void GuildData::SetData(const Receive_Guild_Dismiss& answer) {
  SetGrade(answer.m_GuildAuth);
}

void GuildData::SetData(const Receive_Guild_Donation& answer) {
  // The answer has the totals after the donation, not the donated amounts, so they replace the old
  // values instead of being added.
  TheGuild().guild.guild_gold = static_cast<std::int64_t>(answer.nFinalGuildGold);
  TheGuild().guild.guild_seal = static_cast<std::int64_t>(answer.nFinalGuildSeal);
  if (TheGuild().player) TheGuild().player->guild_contribution = answer.nFinalCharGuildContribution;
}

void GuildData::SetData(const Receive_Guild_Entitle& answer) {
  SetGrade(answer.m_GuildAuth);
}

void GuildData::SetData(const Receive_Guild_Info& answer) {
  Enter(RES_GuildInfoDataContainer(answer));
}

// Another member may save the settings while the player has the form open. The form takes over what the
// player hasn't changed, or his own "Save" would put the old values back.
void GuildData::SetData(const Receive_Guild_Info_Modify& answer) {
  auto& form = TheGuild().settings;
  // Compares the form with the old stored value to see whether the player has edited it. If the
  // notice was "A" and is now "B", a form with "A" changes to "B", but a form with "C" keeps it.
  const auto renew = [](auto& inForm, const auto& before, const auto& now) {
    if (inForm == before) inForm = now;
  };
  // This is a reference to the stored guild, not a copy, so the three calls of renew must run
  // before the assignments below overwrite the old values.
  const RES_GuildEntity& before = TheGuild().guild;
  renew(form.icon, before.markId, static_cast<std::int32_t>(answer.m_ModifyInfo.markId));
  renew(form.apply_state, before.joinType, answer.m_ModifyInfo.joinType);
  renew(form.notice, before.notice, answer.m_ModifyInfo.notice);
  TheGuild().guild.markId = static_cast<std::int32_t>(answer.m_ModifyInfo.markId);
  TheGuild().guild.joinType = answer.m_ModifyInfo.joinType;
  TheGuild().guild.introduction = answer.m_ModifyInfo.introduction;
  TheGuild().guild.notice = answer.m_ModifyInfo.notice;
}

void GuildData::SetData(const Receive_Guild_Member_Approval& answer) {
  const auto member = std::make_shared<RES_GuildMemberEntity>(answer.m_GuildMemberInfo);
  Remove(TheGuild().applicants, member->userIdx);
  // Removing an earlier record of the same member means that a repeated answer doesn't list him
  // twice.
  Remove(TheGuild().members, member->userIdx);
  TheGuild().members.push_back(member);
  MembersChanged();
}

void GuildData::SetData(const Receive_Guild_Member_Approval_Info& answer) {
  TheGuild().applicants.clear();
  for (const auto& applicant : answer.m_listApprovalInfo)
    TheGuild().applicants.push_back(std::make_shared<RES_GuildMemberEntity>(applicant));
}

void GuildData::SetData(const Receive_Guild_Member_Approval_Myinfo& answer) {
  // Must come before the list is stored, because a reset would clear waitingFor.
  EnterWithId(answer.m_nGuildIdx);
  TheGuild().waitingFor = GuildsOf(answer.m_listApprovalInfo);
}

void GuildData::SetData(const Receive_Guild_Member_Exile& answer) {
  Remove(TheGuild().members, static_cast<std::int64_t>(answer.m_nUserIdx));
  MembersChanged();
}

void GuildData::SetData(const Receive_Guild_Member_Not_Approval& answer) {
  Remove(TheGuild().applicants, static_cast<std::int64_t>(answer.m_nUserIdx));
}

// The answer brings a complete guild, so the player enters it just as with Receive_Guild_Info.
void GuildData::SetData(const Receive_Guild_Member_Regist_A& answer) {
  Enter(RES_GuildInfoDataContainer(answer));
}

void GuildData::SetData(const Receive_Guild_Member_Regist_M& answer) {
  RES_GuildInfoEntity guild(answer.m_GuildInfo);
  // The application is still pending, so the player's own guild stays unchanged. A guild that is
  // already listed isn't added again.
  if (!Has(TheGuild().waitingFor, guild.guildIdx)) TheGuild().waitingFor.push_back(std::move(guild));
}

// Builds a complete record for the new guild, with the founder as its only member, so that Enter
// can treat it like one from the server.
void GuildData::SetData(const Receive_Guild_Regist& answer) {
  RES_GuildInfoDataContainer founded;
  founded.guildEntity = RES_GuildEntity(answer.m_GuildDetailInfo);
  founded.guildMemberEntity = std::make_shared<RES_GuildMemberEntity>(answer.m_GuildMyInfo);
  founded.guildMemberList = {founded.guildMemberEntity};
  Enter(founded);
}

void GuildData::SetData(const Receive_Guild_Search& answer) {
  SetHostileGuilds(answer.hostileGuilds);
}

// Stores the new target in the field for its type, while the other two targets stay.
void GuildData::SetData(const Receive_Guild_Setting_Unit& answer) {
  const auto id = static_cast<std::int32_t>(answer.m_GuildUnit.unitId);
  using enum GuildStrengthType;
  switch (static_cast<GuildStrengthType>(answer.m_GuildUnit.unitType)) {
    case General:
      TheGuild().guild.growTargetMercBoss = id;
      break;
    case Tower:
      TheGuild().guild.growTargetTower = id;
      break;
    case Soldier:
      TheGuild().guild.growTargetMerc = id;
      break;
    case None:
      break;
  }
  // The answer has no list of units, so the targets are rebuilt from the last one.
  SetTargetMercenary(TheGuild().units);
}

void GuildData::SetData(const Receive_Guild_Tower_Info& answer) {
  TheGuild().towers = std::make_shared<RES_GuildTowerInfoDataContainer>(answer);
  const RES_GuildGrowTargetEntity& targets = TheGuild().towers->guildGrowTargetEntity;
  // The ids must be copied into the guild before SetTargetMercenary runs, because it reads them
  // from there.
  TheGuild().guild.growTargetMerc = targets.growTargetMerc;
  TheGuild().guild.growTargetTower = targets.growTargetTower;
  TheGuild().guild.growTargetMercBoss = targets.growTargetMercBoss;
  SetTargetMercenary(TheGuild().towers->guildWarUnitList);
}

void GuildData::SetData(const Receive_HeroDetailInfo& load) {
  EnterWithHero(load.heroInfo);
}

void GuildData::SetData(const Receive_HeroGuildInfo& guild) {
  EnterWithId(guild.sInfo.uGuildKey);
  TheGuild().guild.name = guild.sInfo.wstrGuildName;
  TheGuild().guild.markId = static_cast<std::int32_t>(guild.sInfo.nGuildMark);
  TheGuild().grade = static_cast<GuildPosion>(guild.sInfo.nGradeInGuild);
  // If EnterWithId has just reset the guild, there is no player record, and `grade` alone holds
  // the rank until Enter brings one.
  if (TheGuild().player)
    SetGrade(TheGuild().player->userIdx, static_cast<GuildPosion>(guild.sInfo.nGradeInGuild));
}

void GuildData::SetData(const Receive_Lobby_HeroDetailInfo& load) {
  EnterWithHero(load.heroInfo);
}

void GuildData::SetGuildWarState(GuildWarState state) {
  TheGuild().guild.guildWarState = state;
}

void GuildData::SetGuildName(const std::string& name) {
  TheGuild().guild.name = name;
}

void GuildData::SetIsApproval(bool approval) {
  // The two disagree if the sign is on with an empty list, or off with a filled one. That is only
  // logged; the new value is stored all the same.
  if (approval == TheGuild().applicants.empty())
    LogMgr::LogWarning(LogEnum::GuildLobby,
                       "SM_GUILD_MEMBER_APPROVAL_EXISTINFO doesn't agree with the list of applicants");
  TheGuild().hasApplicants = approval;
  NotifyChanged(Change::Guild);
}

bool GuildData::IsGuild() {
  return TheGuild().guild.guildIdx != 0;
}

std::int64_t GuildData::GuildGuid() {
  return TheGuild().guild.guildIdx;
}

// Returns a copy, so a badge that has been handed out doesn't follow later changes.
GuildBadge GuildData::Badge() {
  const RES_GuildEntity& guild = TheGuild().guild;
  return {static_cast<std::uint64_t>(guild.guildIdx), guild.name, static_cast<std::uint32_t>(guild.markId)};
}

const std::string& GuildData::GuildName() {
  return TheGuild().guild.name;
}

std::int32_t GuildData::GuildLevel() {
  return TheGuild().guild.level;
}

std::int32_t GuildData::GetWarCount() {
  return TheGuild().guild.warCnt;
}

GuildWarState GuildData::GetGuildWarState() {
  return TheGuild().guild.guildWarState;
}

bool GuildData::IsGuildLeader() {
  // Before the member record arrives, the rank sent with the hero has to do.
  if (!TheGuild().player) return IsGuild() && TheGuild().grade == GuildPosion::LEADER;
  // Both must agree. After a handover, the former leader fails the second test at once, even if
  // his own rank hasn't been updated yet.
  return TheGuild().player->memberGrade == GuildPosion::LEADER &&
         TheGuild().player->userIdx == TheGuild().guild.masterUserIdx;
}

bool GuildData::IsGuildSubLeader() {
  // The rank and the list of subleaders must agree; without a member record the answer is false.
  return TheGuild().player && TheGuild().player->memberGrade == GuildPosion::SUBLEADER &&
         std::ranges::count(TheGuild().subLeaders, TheGuild().player->userIdx) > 0;
}

bool GuildData::IsGuildMember() {
  // Looks the player up in the list instead of using his own record, so the answer is false once
  // he has been removed from it.
  const Member member = TheGuild().player ? GetMemberEntity(TheGuild().player->userIdx) : nullptr;
  return member && member->memberGrade == GuildPosion::MEMBER;
}

bool GuildData::IsAttended() {
  return TheGuild().isAttended;
}

void GuildData::SetAttended(bool attended) {
  TheGuild().isAttended = attended;
  NotifyChanged(Change::Guild);
}

bool GuildData::GetIsApproval() {
  return TheGuild().hasApplicants;
}

// Callers can change the stored guild through this reference. Don't keep it, because it ends with
// the account's records.
RES_GuildEntity& GuildData::GetGuildEntity() {
  return TheGuild().guild;
}

const Member& GuildData::GetMyEntity() {
  return TheGuild().player;
}

const std::vector<Member>& GuildData::GetMembers() {
  return TheGuild().members;
}

Member GuildData::GetMemberEntity(std::int64_t userId) {
  return Find(TheGuild().members, userId);
}

const std::vector<Member>& GuildData::GetApprovalList() {
  return TheGuild().applicants;
}

const std::vector<RES_GuildInfoEntity>& GuildData::WaitingGuild() {
  return TheGuild().waitingFor;
}

void GuildData::DeleteWaitingGuild(std::int64_t guildId) {
  Remove(TheGuild().waitingFor, guildId);
}

std::vector<RES_GuildInfoEntity>& GuildData::GetGuildSearchList() {
  return TheGuild().found;
}

const std::vector<RES_GuildInfoEntity>& GuildData::GetGuildEnjoyList() {
  return TheGuild().bookmarks;
}

bool GuildData::IsEnjoyGuild(std::int64_t guildId) {
  return Has(TheGuild().bookmarks, guildId);
}

void GuildData::RemoveEnjoyGuild(std::int64_t guildId) {
  Remove(TheGuild().bookmarks, guildId);
}

GuildData::GuildInfo& GuildData::GetCreateGuildInfo() {
  return TheGuild().created;
}

GuildData::GuildInfo& GuildData::GetCacheGuildInfo() {
  return TheGuild().settings;
}

// Copies the stored values into the form. Receive_Guild_Info_Modify later takes a value that still
// equals the stored one as not edited.
void GuildData::CacheGuildInfo() {
  TheGuild().settings.icon = TheGuild().guild.markId;
  TheGuild().settings.notice = TheGuild().guild.notice;
  TheGuild().settings.apply_state = TheGuild().guild.joinType;
}

void GuildData::ClearHostileGuilds() {
  TheGuild().hostileGuilds.clear();
}

void GuildData::AddHostileGuild(std::uint64_t guildId) {
  if (!IsHostileGuild(guildId)) TheGuild().hostileGuilds.push_back(guildId);
}

bool GuildData::IsHostileGuild(std::uint64_t guildId) {
  return std::ranges::count(TheGuild().hostileGuilds, guildId) > 0;
}

void GuildData::SetHostileGuilds(const std::vector<std::uint64_t>& guilds) {
  TheGuild().hostileGuilds = guilds;
}

void GuildData::SetEntryWar(bool enters) {
  // The same object is in the list of members, so the change shows there, too.
  if (TheGuild().player) TheGuild().player->isEntryWar = enters;
}

// Switches the choice of the member with this nickname, and does nothing if there is none. With
// isEntryWar at 1 the choice flips at each call; with 0 a chosen member is dropped and one who
// isn't chosen stays so.
void GuildData::SetEnterWar(const std::string& nickname) {
  const auto found =
      std::ranges::find(TheGuild().members, nickname, [](const Member& member) { return member->nickName; });
  if (found == TheGuild().members.end()) return;
  RES_GuildMemberEntity& member = **found;
  // A member who doesn't want to fight can't be chosen, only removed again.
  member.isEntryWarForce = !member.isEntryWarForce && member.isEntryWar == 1;
}

void GuildData::AutoSelectEnterWarMembers() {
  std::int32_t free = GetLimitCountToEnterGuildWar();
  // Chooses from the start of the list until the limit is used up. With a limit of 2 and three
  // members, `free` is 2, 1 and 0, which gives true, true and false. Later members get false even
  // if they were chosen before.
  for (const Member& member : TheGuild().members) member->isEntryWarForce = free-- > 0;
}

void GuildData::SetClearEnterWarMembers() {
  for (const Member& member : TheGuild().members) member->isEntryWarForce = false;
}

// Call this with true while the leader is choosing and with false afterwards, so that the next
// Enter takes the server's choice again.
void GuildData::KeepChosen(bool chooses) {
  TheGuild().isChoosingFighters = chooses;
}

std::vector<std::uint64_t> GuildData::GetEnterWarMembers() {
  std::vector<std::uint64_t> chosen;
  for (const Member& member : TheGuild().members) {
    if (member->isEntryWarForce) chosen.push_back(static_cast<std::uint64_t>(member->userIdx));
  }
  return chosen;
}

std::int32_t GuildData::GetLimitCountToEnterGuildWar() {
  return FindSystemVariable(VariableId::mostFighters).value_or(usualFighters);
}

std::int32_t GuildData::GetMinCountToEnterGuildWar() {
  return FindSystemVariable(VariableId::fewestFighters).value_or(usualFighters);
}

std::vector<GuildLobbyMember> GuildData::GetMembersInGuildLobby() {
  std::vector<GuildLobbyMember> rows;
  for (const Member& member : TheGuild().members) rows.emplace_back(*member);
  return rows;
}

const std::vector<GuildStrengthMercenary>& GuildData::GetDelvelopmentTargetList() {
  return TheGuild().targets;
}

// Stores the units and picks the targets from them, in the order tower, soldier, general. Set the
// three target ids in the guild before calling this.
void GuildData::SetTargetMercenary(const std::vector<RES_GuildWarUnitEntity>& units) {
  // SetData for Receive_Guild_Setting_Unit passes this very list; assigning a vector to itself
  // leaves it unchanged.
  TheGuild().units = units;
  TheGuild().targets.clear();
  const RES_GuildEntity& guild = TheGuild().guild;
  for (const auto target : {guild.growTargetTower, guild.growTargetMerc, guild.growTargetMercBoss}) {
    const auto unit = std::ranges::find(units, target, &RES_GuildWarUnitEntity::warUnitId);
    // Skips a target that isn't set or isn't among the units. With the targets 4, 0 and 9 and the
    // units 4 and 5, only unit 4 is listed.
    if (target != 0 && unit != units.end()) TheGuild().targets.emplace_back(*unit);
  }
}

// Returns 0 if there is no target of this type, also when the guild has a target id but the last
// list of units lacks that unit.
std::int32_t GuildData::GetTargetID(GuildStrengthType type) {
  const auto found = std::ranges::find(TheGuild().targets, type, &GuildStrengthMercenary::GetMercenaryType);
  return found == TheGuild().targets.end() ? 0 : found->GetID();
}

const std::shared_ptr<RES_GuildTowerInfoDataContainer>& GuildData::GetGuildTowerInfoDataContainer() {
  return TheGuild().towers;
}

std::string GuildData::GetGuildMark(std::int32_t markId) {
  // An id without a row in the table gives an empty name.
  const auto* flag = TableManager::instance->tableDataGuildFlag.GetData(markId);
  return flag ? flag->sprite_name : "";
}

std::string GuildData::GetGuildMark() {
  return GetGuildMark(TheGuild().guild.markId);
}

// Everything except "M" and "B" counts as free entry, including an empty text.
ApplyState GuildData::JoinTypeToApplyState(std::string_view joinType) {
  if (joinType == "M") return ApplyState::CHECK;
  return joinType == "B" ? ApplyState::STOP : ApplyState::FREE;
}

// The reverse of JoinTypeToApplyState for "A", "M" and "B". Another text doesn't survive the round
// trip: it becomes FREE and then "A".
std::string GuildData::ApplyStateToJoinType(ApplyState state) {
  if (state == ApplyState::CHECK) return "M";
  return state == ApplyState::STOP ? "B" : "A";
}
