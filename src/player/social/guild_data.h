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

// The player's guild as the server last told, and what its windows are about to change. Each message is kept
// here before anybody hears of it, so windows show what stands here whenever they are told of a change.
class GuildData {
 public:
  using Member = std::shared_ptr<RES_GuildMemberEntity>;

  // What founding a guild or changing its settings sends.
  struct GuildInfo {
    std::string guild_name; // empty until one is typed
    std::int32_t icon = 1; // a mark
    std::string notice;
    std::string apply_state = "A";
  };

  static void Reset(); // the player is in no guild
  static void OnOpen(); // forgets what was being changed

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
  static bool IsGuildMember(); // a plain one
  static bool HasAuthority() { return IsGuildLeader() || IsGuildSubLeader(); }
  static bool GetIsApproval(); // somebody asks to join
  static bool IsAttended(); // today
  static void SetAttended(bool attended);

  static RES_GuildEntity& GetGuildEntity();
  static const Member& GetMyEntity(); // none before the guild has been loaded
  static const std::vector<Member>& GetMembers();
  static Member GetMemberEntity(std::int64_t userId); // none for a stranger
  static const std::vector<Member>& GetApprovalList(); // who asks to join
  static const std::vector<RES_GuildInfoEntity>& WaitingGuild(); // guilds that the player has applied to
  static void DeleteWaitingGuild(std::int64_t guildId);
  static std::vector<RES_GuildInfoEntity>& GetGuildSearchList();
  static const std::vector<RES_GuildInfoEntity>& GetGuildEnjoyList(); // bookmarks
  static bool IsEnjoyGuild(std::int64_t guildId);
  static void RemoveEnjoyGuild(std::int64_t guildId);

  // Of a guild that is being founded, or of the own one while it is managed.
  static GuildInfo& Form() { return IsGuild() ? GetCacheGuildInfo() : GetCreateGuildInfo(); }
  static GuildInfo& GetCreateGuildInfo();
  static GuildInfo& GetCacheGuildInfo(); // the settings while they are being changed
  static void CacheGuildInfo();

  static void ClearHostileGuilds();
  static void SetHostileGuilds(const std::vector<std::uint64_t>& guilds);
  static void AddHostileGuild(std::uint64_t guildId);
  static bool IsHostileGuild(std::uint64_t guildId);

  // Who takes part in the guild war: members ask to, and the leader chooses.
  static void SetEntryWar(bool enters); // the player
  static void SetEnterWar(const std::string& nickname); // chosen, or no longer
  static void AutoSelectEnterWarMembers();
  static void SetClearEnterWarMembers();
  static void KeepChosen(bool chooses); // against what the server says of them meanwhile
  static std::vector<std::uint64_t> GetEnterWarMembers();
  static std::int32_t GetLimitCountToEnterGuildWar();
  static std::int32_t GetMinCountToEnterGuildWar();
  static std::vector<GuildLobbyMember> GetMembersInGuildLobby();

  // The units that the guild develops: a tower, a soldier and a general at most, in this order.
  static const std::vector<GuildStrengthMercenary>& GetDelvelopmentTargetList();
  static void SetTargetMercenary(const std::vector<RES_GuildWarUnitEntity>& units);
  static std::int32_t GetTargetID(GuildStrengthType type); // 0 for none
  static const std::shared_ptr<RES_GuildTowerInfoDataContainer>& GetGuildTowerInfoDataContainer();

  static std::string GetGuildMark(std::int32_t markId); // its sprite, empty for an unknown one
  static std::string GetGuildMark();
  static ApplyState JoinTypeToApplyState(std::string_view joinType);
  static std::string ApplyStateToJoinType(ApplyState state);
};
