/*
 * Keeps the state of the player's guild in one file-wide `data` object, which the static methods
 * of `GuildData` write and read. Server answers come in through the `SetData` overloads: a full
 * answer goes through `Enter`, which replaces guild, player and members together, while the others
 * patch single fields or list entries. The player's own record and their entry in the member list
 * can be separate objects, so changes to the player are written to both. The list of strength
 * targets is derived from the units and the guild's target ids, and must be rebuilt through
 * `SetTargetMercenary` when either changes. In this code only `SetIsApproval` tells others of a
 * change.
 */
#include "features/guild/guild_data.h"

#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "features/guild/guild_lobby_member.h"
#include "features/guild/guild_strength_mercenary.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "player/changes.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/guild_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/opening.h"

namespace {

using Member = GuildData::Member;

// Keys for `FindSystemVariable`. If neither is found, both limits fall back on `usualFighters`, so
// exactly 5 fighters are then both the least and the most.
constexpr std::int32_t mostFightersVariable = 2600, fewestFightersVariable = 2601;
constexpr std::int32_t usualFighters = 5;

// Members are held by shared pointer, so a caller that keeps a `Member` still has a valid object
// after the lists are replaced, though it may no longer be the current one.
struct Data {
  RES_GuildEntity guild;
  Member player;
  std::vector<Member> members;
  std::vector<Member> applicants;
  std::vector<std::int64_t> subLeaders;
  bool hasApplicants = false;
  std::vector<std::uint64_t> hostileGuilds;

  // A guild is identified by `guildIdx` in these lists. `Reset` clears only `waitingFor`; search
  // results and bookmarks don't depend on the player's guild and stay until `Forget`.
  std::vector<RES_GuildInfoEntity> waitingFor;
  std::vector<RES_GuildInfoEntity> found;
  std::vector<RES_GuildInfoEntity> bookmarks;

  // Null until the first tower answer. `units` is kept beside it so that `targets` can be rebuilt
  // when only a target id changes and no new unit list comes.
  std::shared_ptr<RES_GuildTowerInfoDataContainer> towers;
  std::vector<RES_GuildWarUnitEntity> units; // as the server last told them
  std::vector<GuildStrengthMercenary> targets;

  GuildData::GuildInfo created;
  GuildData::GuildInfo settings;
} data;

const auto userOf = [](const Member& member) { return member->userIdx; };

// Returns null if nobody has this id, so callers must check before use.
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

// Call after adding or removing a member: a new entry gets the guild's id, and the member count is
// taken from the list instead of being counted up or down.
void MembersChanged() {
  for (const Member& member : data.members) member->guildIdx = data.guild.guildIdx;
  data.guild.memberCnt = static_cast<std::int32_t>(data.members.size());
}

// The order matters: `IsGuild` reads the guild stored on the line before, and `SetTargetMercenary`
// needs the new guild's target ids.
void Enter(const RES_GuildInfoDataContainer& info) {
  data.guild = info.guildEntity;
  data.player = GuildData::IsGuild() ? info.guildMemberEntity : nullptr;
  data.subLeaders = info.subLeaderUserIdx;
  // Must be read before the member list is replaced, since the choice is stored in the old member
  // objects.
  const auto chosen = GuildData::GetEnterWarMembers();
  data.members = info.guildMemberList;
  for (const Member& member : data.members) member->guildIdx = data.guild.guildIdx;
  // The leader, who is just choosing, knows better than the server.
  if (const auto lobby = UI_GuildLobbyManager::instance; lobby && lobby->IsChoosingFighters()) {
    // Puts the local choice back by user id: whoever has left the guild drops out of it, and
    // whoever is new starts unchosen, whatever the answer said.
    for (const Member& member : data.members)
      member->isEntryWarForce = std::ranges::count(chosen, static_cast<std::uint64_t>(member->userIdx)) > 0;
  }
  GuildData::SetTargetMercenary(info.guildWarUnitList);
}

// They are the leaders' to see to.
void ForgetApplicants() {
  // The list is emptied first because `SetIsApproval(false)` logs a warning if applicants are
  // left. With the flag already down the call is skipped, so no needless change is told.
  data.applicants.clear();
  if (data.hasApplicants) GuildData::SetIsApproval(false);
}

// Brings every place that holds a rank into line: the player's own record, the member list, the
// sub-leader ids and the guild's leader. It changes this one user only; a former leader keeps the
// old grade until a change for them arrives too.
void SetGrade(std::int64_t userId, GuildPosion grade) {
  if (data.player && data.player->userIdx == userId) {
    data.player->memberGrade = grade;
    if (grade == GuildPosion::MEMBER) ForgetApplicants();
  }
  const Member member = Find(data.members, userId);
  if (member) member->memberGrade = grade;
  // Erasing first covers a demotion, and also keeps the id from being listed twice when a
  // sub-leader is named sub-leader again.
  std::erase(data.subLeaders, userId);
  if (grade == GuildPosion::SUBLEADER) data.subLeaders.push_back(userId);
  if (grade != GuildPosion::LEADER) return;
  data.guild.masterUserIdx = userId;
  // The answer carries no name here, so it is taken from the member list; without an entry there
  // the stored name stays.
  if (member) data.guild.masterUserNickname = member->nickName;
}

void SetGrade(const CSPACKET_Guild_Auth& change) {
  SetGrade(static_cast<std::int64_t>(change.nUserIdx), static_cast<GuildPosion>(change.nMemberGrade));
}

// Drops the old guild's data when the player has left or changed guild. Going from 7 to 9 or to 0
// resets, 7 to 7 keeps everything, and 0 to 9 just sets the id. The id is written last because
// `Reset` clears it.
void EnterWithId(std::uint64_t guildId) {
  const auto id = static_cast<std::int64_t>(guildId);
  if (GuildData::IsGuild() && data.guild.guildIdx != id) GuildData::Reset();
  data.guild.guildIdx = id;
}

} // namespace

// Applicants go last: that step may tell others of the change, and whoever then reads the guild
// finds the rest already emptied.
void GuildData::Reset() {
  data.guild = {};
  data.player = nullptr;
  data.members.clear();
  data.subLeaders.clear();
  data.waitingFor.clear();
  SetTargetMercenary({});
  ClearHostileGuilds();
  OnOpen();
  ForgetApplicants();
}

// Unlike `Reset`, this also drops bookmarks, search results and tower data, and tells nobody.
void GuildData::Forget() {
  data = {};
  isAttended = false;
}

void GuildData::OnOpen() {
  data.created = {};
  data.settings = {};
}

void GuildData::SetData(const Receive_Guild_Authority& answer) {
  for (const auto& change : answer.m_listGuildAuth) SetGrade(change);
}

void GuildData::SetData(const Receive_Guild_Bookmark_Delete& answer) {
  RemoveEnjoyGuild(static_cast<std::int64_t>(answer.m_nGuildIdx));
}

void GuildData::SetData(const Receive_Guild_Bookmark_List& answer) {
  data.bookmarks = GuildsOf(answer.m_listBookmark);
}

// A guild already bookmarked is replaced by the newer data and moves to the end. The removal must
// come before the move, as it reads the id from `guild`.
void GuildData::SetData(const Receive_Guild_Bookmark_Regist& answer) {
  RES_GuildInfoEntity guild(answer.m_GuildInfo);
  Remove(data.bookmarks, guild.guildIdx);
  data.bookmarks.push_back(std::move(guild));
}

void GuildData::SetData(const Receive_Guild_Dismiss& answer) {
  SetGrade(answer.m_GuildAuth);
}

// The answer holds final totals, so they are assigned, not added; handling the same answer twice
// changes nothing.
void GuildData::SetData(const Receive_Guild_Donation& answer) {
  data.guild.guild_gold = static_cast<std::int64_t>(answer.nFinalGuildGold);
  data.guild.guild_seal = static_cast<std::int64_t>(answer.nFinalGuildSeal);
  if (!data.player) return;
  data.player->guild_contribution = answer.nFinalCharGuildContribution;
  if (const Member member = GetMemberEntity(data.player->userIdx))
    member->guild_contribution = answer.nFinalCharGuildContribution;
}

void GuildData::SetData(const Receive_Guild_Entitle& answer) {
  SetGrade(answer.m_GuildAuth);
}

void GuildData::SetData(const Receive_Guild_Info& answer) {
  Enter(RES_GuildInfoDataContainer(answer));
}

void GuildData::SetData(const Receive_Guild_Info_Modify& answer) {
  data.guild.markId = static_cast<std::int32_t>(answer.m_ModifyInfo.markId);
  data.guild.joinType = answer.m_ModifyInfo.joinType;
  data.guild.introduction = answer.m_ModifyInfo.introduction;
  data.guild.notice = answer.m_ModifyInfo.notice;
}

// Removing the user from both lists first means a repeated answer can't list a member twice.
void GuildData::SetData(const Receive_Guild_Member_Approval& answer) {
  const auto member = std::make_shared<RES_GuildMemberEntity>(answer.m_GuildMemberInfo);
  Remove(data.applicants, member->userIdx);
  Remove(data.members, member->userIdx);
  data.members.push_back(member);
  MembersChanged();
}

void GuildData::SetData(const Receive_Guild_Member_Approval_Info& answer) {
  data.applicants.clear();
  for (const auto& applicant : answer.m_listApprovalInfo)
    data.applicants.push_back(std::make_shared<RES_GuildMemberEntity>(applicant));
}

// `EnterWithId` must come first, since a change of guild resets the data and would clear the
// waiting list just stored.
void GuildData::SetData(const Receive_Guild_Member_Approval_Myinfo& answer) {
  EnterWithId(answer.m_nGuildIdx);
  data.waitingFor = GuildsOf(answer.m_listApprovalInfo);
}

void GuildData::SetData(const Receive_Guild_Member_Exile& answer) {
  Remove(data.members, static_cast<std::int64_t>(answer.m_nUserIdx));
  MembersChanged();
}

void GuildData::SetData(const Receive_Guild_Member_Not_Approval& answer) {
  Remove(data.applicants, static_cast<std::int64_t>(answer.m_nUserIdx));
}

void GuildData::SetData(const Receive_Guild_Member_Regist_A& answer) {
  Enter(RES_GuildInfoDataContainer(answer));
}

// A guild already in the list keeps its old entry, whereas a repeated bookmark is replaced.
void GuildData::SetData(const Receive_Guild_Member_Regist_M& answer) {
  RES_GuildInfoEntity guild(answer.m_GuildInfo);
  if (!Has(data.waitingFor, guild.guildIdx)) data.waitingFor.push_back(std::move(guild));
}

void GuildData::SetData(const Receive_Guild_Regist& answer) {
  RES_GuildInfoDataContainer founded;
  founded.guildEntity = RES_GuildEntity(answer.m_GuildDetailInfo);
  founded.guildMemberEntity = std::make_shared<RES_GuildMemberEntity>(answer.m_GuildMyInfo);
  // The founder is the only member, and here the player's record and the list entry are the same
  // object.
  founded.guildMemberList = {founded.guildMemberEntity};
  Enter(founded);
}

void GuildData::SetData(const Receive_Guild_Setting_Unit& answer) {
  const auto id = static_cast<std::int32_t>(answer.m_GuildUnit.unitId);
  using enum GuildStrengthType;
  // Each type has its own target field, so a new target replaces only the one of its kind. `None`
  // or an unknown value changes none.
  switch (static_cast<GuildStrengthType>(answer.m_GuildUnit.unitType)) {
    case General:
      data.guild.growTargetMercBoss = id;
      break;
    case Tower:
      data.guild.growTargetTower = id;
      break;
    case Soldier:
      data.guild.growTargetMerc = id;
      break;
    case None:
      break;
  }
  // The units are the same, but the targets must be looked up again with the new id.
  SetTargetMercenary(data.units);
}

void GuildData::SetData(const Receive_Guild_Tower_Info& answer) {
  data.towers = std::make_shared<RES_GuildTowerInfoDataContainer>(answer);
  const RES_GuildGrowTargetEntity& targets = data.towers->guildGrowTargetEntity;
  data.guild.growTargetMerc = targets.growTargetMerc;
  data.guild.growTargetTower = targets.growTargetTower;
  data.guild.growTargetMercBoss = targets.growTargetMercBoss;
  // Comes after the three ids are copied, because the lookup reads them from `data.guild`.
  SetTargetMercenary(data.towers->guildWarUnitList);
}

void GuildData::SetData(const Receive_HeroDetailInfo& load) {
  EnterWithId(load.heroInfo.guildID);
}

// Name and mark are set after `EnterWithId`, whose reset would wipe them. The grade is applied
// only once the player's own record is known.
void GuildData::SetData(const Receive_HeroGuildInfo& guild) {
  EnterWithId(guild.sInfo.uGuildKey);
  data.guild.name = guild.sInfo.wstrGuildName;
  data.guild.markId = static_cast<std::int32_t>(guild.sInfo.nGuildMark);
  if (data.player) SetGrade(data.player->userIdx, static_cast<GuildPosion>(guild.sInfo.nGradeInGuild));
}

void GuildData::SetData(const Receive_Lobby_HeroDetailInfo& load) {
  EnterWithId(load.heroInfo.guildID);
}

void GuildData::SetGuildWarState(GuildWarState state) {
  data.guild.guildWarState = state;
}

void GuildData::SetGuildName(const std::string& name) {
  data.guild.name = name;
}

void GuildData::SetIsApproval(bool approval) {
  // Flag and list disagree when the flag is true with no applicants, or false with some. This is
  // only logged; the flag is still taken as given.
  if (approval == data.applicants.empty())
    LogMgr::LogWarning(
        LogEnum::GuildLobby,
        "가입신청한 유저목록 리스트에 값과, 서버에서 날라온 SM_GUILD_MEMBER_APPROVAL_EXISTINFO "
        "값이 다름");
  data.hasApplicants = approval;
  // The flag is already stored by now, so whatever is refreshed or told reads the new value.
  RefreshRedDot(NoticeType::GUILDMANAGER_MYGUILD);
  Tell(Change::Guild);
}

// An id of 0 stands for having no guild.
bool GuildData::IsGuild() {
  return data.guild.guildIdx != 0;
}

std::int64_t GuildData::GuildGuid() {
  return data.guild.guildIdx;
}

const std::string& GuildData::GuildName() {
  return data.guild.name;
}

const std::string& GuildData::GuildLeader() {
  return data.guild.masterUserNickname;
}

std::int32_t GuildData::GuildLevel() {
  return data.guild.level;
}

std::int32_t GuildData::GetWarCount() {
  return data.guild.warCnt;
}

GuildWarState GuildData::GetGuildWarState() {
  return data.guild.guildWarState;
}

// Needs both the grade and the guild's leader id to agree; `SetGrade` updates the two together.
bool GuildData::IsGuildLeader() {
  return data.player && data.player->memberGrade == GuildPosion::LEADER &&
         data.player->userIdx == data.guild.masterUserIdx;
}

bool GuildData::IsGuildSubLeader() {
  return data.player && data.player->memberGrade == GuildPosion::SUBLEADER &&
         std::ranges::count(data.subLeaders, data.player->userIdx) > 0;
}

// True only for the plain rank, so false for leaders and sub-leaders. It reads the member list,
// and is therefore also false while the player isn't in it.
bool GuildData::IsGuildMember() {
  const Member member = data.player ? GetMemberEntity(data.player->userIdx) : nullptr;
  return member && member->memberGrade == GuildPosion::MEMBER;
}

bool GuildData::GetIsApproval() {
  return data.hasApplicants;
}

RES_GuildEntity& GuildData::GetGuildEntity() {
  return data.guild;
}

const Member& GuildData::GetMyEntity() {
  return data.player;
}

const std::vector<Member>& GuildData::GetMembers() {
  return data.members;
}

Member GuildData::GetMemberEntity(std::int64_t userId) {
  return Find(data.members, userId);
}

const std::vector<Member>& GuildData::GetApprovalList() {
  return data.applicants;
}

const std::vector<RES_GuildInfoEntity>& GuildData::WaitingGuild() {
  return data.waitingFor;
}

void GuildData::DeleteWaitingGuild(std::int64_t guildId) {
  Remove(data.waitingFor, guildId);
}

// Handed out for writing: the caller fills and clears the results in place.
std::vector<RES_GuildInfoEntity>& GuildData::GetGuildSearchList() {
  return data.found;
}

const std::vector<RES_GuildInfoEntity>& GuildData::GetGuildEnjoyList() {
  return data.bookmarks;
}

bool GuildData::IsEnjoyGuild(std::int64_t guildId) {
  return Has(data.bookmarks, guildId);
}

void GuildData::RemoveEnjoyGuild(std::int64_t guildId) {
  Remove(data.bookmarks, guildId);
}

GuildData::GuildInfo& GuildData::GetCreateGuildInfo() {
  return data.created;
}

GuildData::GuildInfo& GuildData::GetCacheGuildInfo() {
  return data.settings;
}

// Copies the current values for editing. Changes to the copy don't touch the guild, whose fields
// follow from the server's answer to a modification.
void GuildData::CacheGuildInfo() {
  data.settings.icon = data.guild.markId;
  data.settings.notice = data.guild.notice;
  data.settings.apply_state = data.guild.joinType;
}

void GuildData::ClearHostileGuilds() {
  data.hostileGuilds.clear();
}

void GuildData::AddHostileGuild(std::uint64_t guildId) {
  if (!IsHostileGuild(guildId)) data.hostileGuilds.push_back(guildId);
}

bool GuildData::IsHostileGuild(std::uint64_t guildId) {
  return std::ranges::count(data.hostileGuilds, guildId) > 0;
}

void GuildData::SetEntryWar(bool enters) {
  if (!data.player) return;
  data.player->isEntryWar = enters;
  if (const Member member = GetMemberEntity(data.player->userIdx)) member->isEntryWar = enters;
}

// Switches the choice of the first member with this nickname; an unknown name is ignored. The
// limit on fighters isn't checked here.
void GuildData::SetEnterWar(const std::string& nickname) {
  const auto found =
      std::ranges::find(data.members, nickname, [](const Member& member) { return member->nickName; });
  if (found == data.members.end()) return;
  RES_GuildMemberEntity& member = **found;
  // Whoever doesn't want to can only be taken out again.
  member.isEntryWarForce = !member.isEntryWarForce && member.isEntryWar == 1;
}

void GuildData::AutoSelectEnterWarMembers() {
  std::int32_t free = GetLimitCountToEnterGuildWar();
  // Replaces any earlier choice, going by list order. With a limit of 5 and 7 members, the first
  // five are chosen and the last two cleared; a limit of 0 chooses nobody.
  for (const Member& member : data.members) member->isEntryWarForce = free-- > 0;
}

void GuildData::SetClearEnterWarMembers() {
  for (const Member& member : data.members) member->isEntryWarForce = false;
}

std::vector<std::uint64_t> GuildData::GetEnterWarMembers() {
  std::vector<std::uint64_t> chosen;
  for (const Member& member : data.members) {
    if (member->isEntryWarForce) chosen.push_back(static_cast<std::uint64_t>(member->userIdx));
  }
  return chosen;
}

std::int32_t GuildData::GetLimitCountToEnterGuildWar() {
  return FindSystemVariable(mostFightersVariable).value_or(usualFighters);
}

std::int32_t GuildData::GetMinCountToEnterGuildWar() {
  return FindSystemVariable(fewestFightersVariable).value_or(usualFighters);
}

std::vector<GuildLobbyMember> GuildData::GetMembersInGuildLobby() {
  std::vector<GuildLobbyMember> rows;
  for (const Member& member : data.members) rows.emplace_back(*member);
  return rows;
}

const std::vector<GuildStrengthMercenary>& GuildData::GetDelvelopmentTargetList() {
  return data.targets;
}

// Stores the units and derives the targets from them, always in the order tower, soldier, general.
// Target ids 12, 0 and 30 with units 30 and 12 give 12, then 30: 0 means no target, and an id
// without a unit is skipped.
void GuildData::SetTargetMercenary(const std::vector<RES_GuildWarUnitEntity>& units) {
  // `units` may be `data.units` itself, when only a target id has changed; assigning a vector to
  // itself leaves it as it is.
  data.units = units;
  data.targets.clear();
  const RES_GuildEntity& guild = data.guild;
  for (const auto target : {guild.growTargetTower, guild.growTargetMerc, guild.growTargetMercBoss}) {
    const auto unit = std::ranges::find(units, target, &RES_GuildWarUnitEntity::warUnitId);
    if (target != 0 && unit != units.end()) data.targets.emplace_back(*unit);
  }
}

// Returns 0 if there is no target of this type, the same value that means "none" in the guild's
// target ids.
std::int32_t GuildData::GetTargetID(GuildStrengthType type) {
  const auto found = std::ranges::find(data.targets, type, &GuildStrengthMercenary::GetMercenaryType);
  return found == data.targets.end() ? 0 : found->GetID();
}

const std::shared_ptr<RES_GuildTowerInfoDataContainer>& GuildData::GetGuildTowerInfoDataContainer() {
  return data.towers;
}

// An id without a row in the flag table gives an empty name.
std::string GuildData::GetGuildMark(std::int32_t markId) {
  const auto* flag = TableManager::instance->tableDataGuildFlag.GetData(markId);
  return flag ? flag->sprite_name : "";
}

std::string GuildData::GetGuildMark() {
  return GetGuildMark(data.guild.markId);
}

// Anything but "M" and "B", even an empty string, counts as free entry. Converting back with
// `ApplyStateToJoinType` then gives "A", so an unknown code isn't preserved.
ApplyState GuildData::JoinTypeToApplyState(std::string_view joinType) {
  if (joinType == "M") return ApplyState::CHECK;
  return joinType == "B" ? ApplyState::STOP : ApplyState::FREE;
}

std::string GuildData::ApplyStateToJoinType(ApplyState state) {
  if (state == ApplyState::CHECK) return "M";
  return state == ApplyState::STOP ? "B" : "A";
}
