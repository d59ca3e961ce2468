#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "protocol/guild/guild_kinds.h"
#include "protocol/guild/guild_war_state.h"

class GuildStrengthMercenary;
struct GuildBadge;
struct GuildLobbyMember;
struct RES_GuildEntity;
struct RES_GuildInfoEntity;
struct RES_GuildMemberEntity;
struct RES_GuildTowerInfoDataContainer;
struct RES_GuildWarUnitEntity;

struct Receive_Guild_Authority;
struct Receive_Guild_Bookmark_Delete;
struct Receive_Guild_Bookmark_List;
struct Receive_Guild_Bookmark_Regist;
struct Receive_Guild_Dismiss;
struct Receive_Guild_Donation;
struct Receive_Guild_Entitle;
struct Receive_Guild_Info;
struct Receive_Guild_Info_Modify;
struct Receive_Guild_Member_Approval;
struct Receive_Guild_Member_Approval_Info;
struct Receive_Guild_Member_Approval_Myinfo;
struct Receive_Guild_Member_Exile;
struct Receive_Guild_Member_Not_Approval;
struct Receive_Guild_Member_Regist_A;
struct Receive_Guild_Member_Regist_M;
struct Receive_Guild_Regist;
struct Receive_Guild_Search;
struct Receive_Guild_Setting_Unit;
struct Receive_Guild_Tower_Info;
struct Receive_HeroDetailInfo;
struct Receive_HeroGuildInfo;
struct Receive_Lobby_HeroDetailInfo;

// The player's guild, as the server last sent it, and the changes that the player is about to make. A message
// is stored here before any window is notified, so windows read this data after each change.
class GuildData {
 public:
  using Member = std::shared_ptr<RES_GuildMemberEntity>;

  // Form in which the player founds a guild or changes its settings.
  struct GuildInfo {
    std::string guild_name; // empty until the player types one
    std::int32_t icon = 1; // id of a mark
    std::string notice;
    std::string apply_state = "A";
  };

  static void Reset(); // called when the player is in no guild
  static void OnOpen(); // clears what the player has entered but not saved

  static void SetData(const Receive_Guild_Authority& answer);
  static void SetData(const Receive_Guild_Bookmark_Delete& answer);
  static void SetData(const Receive_Guild_Bookmark_List& answer);
  static void SetData(const Receive_Guild_Bookmark_Regist& answer);
  static void SetData(const Receive_Guild_Dismiss& answer);
  static void SetData(const Receive_Guild_Donation& answer);
  static void SetData(const Receive_Guild_Entitle& answer);
  static void SetData(const Receive_Guild_Info& answer);
  static void SetData(const Receive_Guild_Info_Modify& answer);
  static void SetData(const Receive_Guild_Member_Approval& answer);
  static void SetData(const Receive_Guild_Member_Approval_Info& answer);
  static void SetData(const Receive_Guild_Member_Approval_Myinfo& answer);
  static void SetData(const Receive_Guild_Member_Exile& answer);
  static void SetData(const Receive_Guild_Member_Not_Approval& answer);
  static void SetData(const Receive_Guild_Member_Regist_A& answer);
  static void SetData(const Receive_Guild_Member_Regist_M& answer);
  static void SetData(const Receive_Guild_Regist& answer);
  static void SetData(const Receive_Guild_Search& answer);
  static void SetData(const Receive_Guild_Setting_Unit& answer);
  static void SetData(const Receive_Guild_Tower_Info& answer);
  static void SetData(const Receive_HeroDetailInfo& load);
  static void SetData(const Receive_HeroGuildInfo& guild);
  static void SetData(const Receive_Lobby_HeroDetailInfo& load);
  static void SetGuildWarState(GuildWarState state);
  static void SetGuildName(const std::string& name);
  static void SetIsApproval(bool approval);

  static bool IsGuild();
  static std::int64_t GuildGuid();
  static GuildBadge Badge();
  static const std::string& GuildName();
  static std::int32_t GuildLevel();
  static std::int32_t GetWarCount();
  static GuildWarState GetGuildWarState();
  static bool IsGuildLeader();
  static bool IsGuildSubLeader();
  static bool IsGuildMember(); // returns true for members without a higher rank
  static bool HasAuthority() { return IsGuildLeader() || IsGuildSubLeader(); }
  static bool GetIsApproval(); // returns true if a player has applied to join
  static bool IsAttended(); // returns true if the player has attended today
  static void SetAttended(bool attended);

  static RES_GuildEntity& GetGuildEntity();
  static const Member& GetMyEntity(); // null before the guild is loaded
  static const std::vector<Member>& GetMembers();
  static Member GetMemberEntity(std::int64_t userId); // returns null if that player isn't a member
  static const std::vector<Member>& GetApprovalList(); // players who have applied to join
  static const std::vector<RES_GuildInfoEntity>& WaitingGuild(); // guilds that the player has applied to
  static void DeleteWaitingGuild(std::int64_t guildId);
  static std::vector<RES_GuildInfoEntity>& GetGuildSearchList();
  static const std::vector<RES_GuildInfoEntity>& GetGuildEnjoyList(); // guilds that the player has bookmarked
  static bool IsEnjoyGuild(std::int64_t guildId);
  static void RemoveEnjoyGuild(std::int64_t guildId);

  // Returns the form for the player's guild, or for founding one if he has none.
  static GuildInfo& Form() { return IsGuild() ? GetCacheGuildInfo() : GetCreateGuildInfo(); }
  static GuildInfo& GetCreateGuildInfo();
  static GuildInfo& GetCacheGuildInfo(); // settings that the player is changing
  static void CacheGuildInfo();

  static void ClearHostileGuilds();
  static void SetHostileGuilds(const std::vector<std::uint64_t>& guilds);
  static void AddHostileGuild(std::uint64_t guildId);
  static bool IsHostileGuild(std::uint64_t guildId);

  // Fighters of the guild war. Members say whether they want to fight, and the leader chooses.
  static void SetEntryWar(bool enters); // whether the player wants to fight
  // Chooses the member, or removes him if he is chosen already.
  static void SetEnterWar(const std::string& nickname);
  static void AutoSelectEnterWarMembers();
  static void SetClearEnterWarMembers();
  static void KeepChosen(bool chooses); // while true, the leader's choice isn't replaced by the server's
  static std::vector<std::uint64_t> GetEnterWarMembers();
  static std::int32_t GetLimitCountToEnterGuildWar();
  static std::int32_t GetMinCountToEnterGuildWar();
  static std::vector<GuildLobbyMember> GetMembersInGuildLobby();

  // The units that the guild develops: a tower, a soldier and a general at most, in this order.
  static const std::vector<GuildStrengthMercenary>& GetDelvelopmentTargetList();
  static void SetTargetMercenary(const std::vector<RES_GuildWarUnitEntity>& units);
  static std::int32_t GetTargetID(GuildStrengthType type); // returns 0 if there is none
  static const std::shared_ptr<RES_GuildTowerInfoDataContainer>& GetGuildTowerInfoDataContainer();

  // Returns the mark's sprite, or an empty text if the mark is unknown.
  static std::string GetGuildMark(std::int32_t markId);
  static std::string GetGuildMark();
  static ApplyState JoinTypeToApplyState(std::string_view joinType);
  static std::string ApplyStateToJoinType(ApplyState state);
};
