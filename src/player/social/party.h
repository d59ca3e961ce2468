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

  std::int64_t partyMemberKey = 0; // identifies the member in messages about the party
  std::int32_t regionCode = 0;
  std::uint32_t objectID = 0; // object id in the member's scene
  std::int32_t charType = 0, level = 0;
  std::string nickName{};
  bool host = false, offline = false; // offline: not in the game at all
  float HP = 0, MaxHP = 0;
};

// The party of the current hero: ThisHero().Of<Party>(). Only message handlers write it
// (features/party/party_messages.cpp). They report changes as Change::Party and Change::PartyHealth.
class Party {
 public:
  static constexpr int places = 3; // in addition to the player

  bool IsJoined() const { return isJoined; }
  bool IsHost() const { return own.host; } // the player leads the party
  bool IsFull() const { return Count() == places; }
  int Count() const; // number of other members
  int HereCount() const; // number of other members in the player's region
  const PartyMemberInfo& Own() const { return own; }
  const std::array<PartyMemberInfo, places>& Members() const { return members; } // including free places
  const std::string& HostName() const { return hostName; } // also known at the start of a scene
  bool HasMet() const { return hasMet; } // a member has checked in since the scene began

  const PartyMemberInfo* Find(std::int64_t key) const; // never returns the player himself
  const PartyMemberInfo* FindHere(std::uint32_t objectID) const;
  bool IsHere(const PartyMemberInfo& member) const; // returns true if the member is in the player's region
  bool Includes(std::uint32_t objectID, std::string_view nickName) const; // also true for the player himself
  int SameClassCount() const; // number of heroes of the most frequent class, minus one

  // Returns true while the server searches for partners for the player. Only the requests that begin or end
  // the search change this (features/party/party_requests.cpp): it continues, whatever happens to the party.
  bool IsSearching() const { return isSearching; }
  void SetSearching(bool searches);

  // Each scene and each connection begins without a party, until the server sends it again.
  void BeginScene();
  void End();

  void Take(const Receive_PartyInfo& party);
  // Returns false if the member is known already, or the party is full.
  bool Add(const CSPACKET_PARTYMEMBERINFO& info);
  void Remove(std::int64_t key);
  void SetHost(std::int64_t key);
  void CheckIn(const Receive_Party_Member_CheckIN& arrival);
  void CheckOut(std::int64_t key);
  void Update(const CSPACKET_PARTYMEMBERINFO& info); // an empty name keeps the old one
  void RenameOwn(const std::string& name); // the server only sends the other members' new names
  void SetHealth(std::int64_t key, float hp, float maxHp);
  void NoteHealth(std::uint32_t objectID, int hp, int maxHp); // only for members in the player's region

 private:
  PartyMemberInfo* Listed(std::int64_t key);

  PartyMemberInfo own;
  std::array<PartyMemberInfo, places> members;
  std::int64_t hostKey = 0;
  std::string hostName;
  bool isJoined = false, hasMet = false, isSearching = false;
};
