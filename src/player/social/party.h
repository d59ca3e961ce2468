#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

struct CSPACKET_PARTYMEMBERINFO;
struct Receive_Party_Member_CheckIN;
struct Receive_PartyInfo;

struct PartyMemberInfo {
  bool IsEmpty() const { return partyMemberKey == 0; }

  std::int64_t partyMemberKey = 0; // by which the party's messages name him
  std::int32_t regionCode = 0;
  std::uint32_t objectID = 0; // in his scene
  std::int32_t charType = 0, level = 0;
  std::string nickName{};
  bool host = false, offline = false; // offline: away from the game, not only from here
  float HP = 0, MaxHP = 0;
};

// The party of the hero who plays: ThisHero().Of<Party>(). Its messages' handlers write it
// (features/party/party_messages.cpp), and it tells of its changes: Change::Party, Change::PartyHealth.
class Party {
 public:
  static constexpr int places = 3; // beside the player himself

  bool IsJoined() const { return isJoined; }
  bool IsHost() const { return own.host; } // the player leads it
  bool IsFull() const { return Count() == places; }
  int Count() const; // of the others
  int HereCount() const; // of those who are where the player is
  const PartyMemberInfo& Own() const { return own; }
  const std::array<PartyMemberInfo, places>& Members() const { return members; } // free places too
  const std::string& HostName() const { return hostName; } // known from scene to scene
  bool HasMet() const { return hasMet; } // somebody has checked in since the scene began

  const PartyMemberInfo* Find(std::int64_t key) const; // another than the player
  const PartyMemberInfo* FindHere(std::uint32_t objectID) const;
  bool IsHere(const PartyMemberInfo& member) const; // where the player is
  bool Includes(std::uint32_t objectID, std::string_view nickName) const; // the player himself, too
  int SameClassCount() const; // of the class that most share, one less

  // Whether he looks for partners. The server does it for him, so that only who asks it to begin or end
  // (features/party/party_requests.cpp) changes it: whatever becomes of the party, it goes on.
  bool IsSearching() const { return isSearching; }
  void SetSearching(bool searches);

  // Each scene begins without it, and so does a new connection: the server tells it anew.
  void BeginScene();
  void End();

  void Take(const Receive_PartyInfo& party);
  bool Add(const CSPACKET_PARTYMEMBERINFO& info); // false for one who is known, and when it is full
  void Remove(std::int64_t key);
  void SetHost(std::int64_t key);
  void CheckIn(const Receive_Party_Member_CheckIN& arrival);
  void CheckOut(std::int64_t key);
  void Update(const CSPACKET_PARTYMEMBERINFO& info); // but for his name
  void SetHealth(std::int64_t key, float hp, float maxHp);
  void NoteHealth(std::uint32_t objectID, int hp, int maxHp); // of somebody in sight

 private:
  PartyMemberInfo* Listed(std::int64_t key);

  PartyMemberInfo own;
  std::array<PartyMemberInfo, places> members;
  std::int64_t hostKey = 0;
  std::string hostName;
  bool isJoined = false, hasMet = false, isSearching = false;
};
