#pragma once
#include <cstdint>
#include <string>

// What the client knows of the player's party.

enum class PARTY_STATE : std::int32_t { NONE, NONE_HALFWAY, SEARCHING, PAUSE };
enum class PARTY_PERSONNEL : std::int32_t { NONE, BELOW, FULL }; // beside the player himself
enum class PARTY_TYPE : std::int32_t { AUTO, MANUAL }; // any partners, or of classes that he has chosen
enum class PARTY_REQUEST_CLASS : std::int32_t { NONE, JOB1, JOB2, JOB3, JOB4, MAX };

struct PartyInfo {
  std::int64_t partyID = 0, partyMasterKey = 0;
};

struct PartyMemberInfo {
  bool IsEmpty() const { return partyMemberKey == 0; }
  // Away from the game, not only from here.
  void SetRegion(std::int32_t region) {
    regionCode = region;
    offline = region == 0;
  }

  std::int64_t partyMemberKey = 0; // by which the party's messages name him
  std::int32_t regionCode = 0;
  std::uint32_t objectID = 0; // in his scene
  std::int32_t charType = 0, level = 0;
  std::string nickName{};
  bool localPlayer = false, host = false, offline = false;
  float HP = 0, MaxHP = 0;
};

// Whom the player wants in one of the three places.
struct PartyInfo_Request {
  PARTY_REQUEST_CLASS job = PARTY_REQUEST_CLASS::NONE;
  std::uint32_t table_id = 0; // the class; 0 for any
};

struct CrewInfo_Simple {
  std::uint32_t objectID = 0;
  std::string nickName{};
  bool localPlayer = false;
};
