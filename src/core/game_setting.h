/*
 * Holds the language, sign-in server and publisher of the client. Two enums serve as indexes into
 * the lists of addresses and paths, so the getters follow whichever value is set at the moment.
 */
#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/enum_names.h"

NAMED_ENUM(e_Game_language, std::int32_t, KOREA, TAIWAN, CHINA, VIETNAM, ENGLISH, PORTUGAL, SPAIN, THAILAND)

// What this build of the client is made for.
class GameSetting {
 public:
  // The order must match serverUrlList: DEV_SERVER_INCHINA is 4 and reads the fifth address. A new
  // value also needs a larger array.
  enum class CONNECT_SERVER_ID : std::int32_t {
    DEV_SERVER_CN,
    DOLVIK,
    TOVREN,
    DEV_SERVER_INCHINA_GLOBAL,
    DEV_SERVER_INCHINA,
    DEV_SERVER_INCHINA_KW,
    KESTRIX_APP_PLAYER_TEST,
  };
  // Indexes publisherDataPathList in the same way, so each value needs a path at its position.
  enum class PUBLISHER_DATA_TYPE : std::int32_t {
    PDT_KESTRIX,
    PDT_KESTRIX_KW,
    PDT_KESTRIX_CN,
    PDT_KESTRIX_CN2
  };

  static GameSetting& GetInstance();

  const std::string& GetPublisherDataPath() const {
    return publisherDataPathList[static_cast<std::size_t>(publisherDataType)];
  }
  CONNECT_SERVER_ID GetConnectServerID() const { return connectServerID; }
  const std::string& GetConnectServerURL() const {
    return serverUrlList[static_cast<std::size_t>(connectServerID)];
  }

  std::array<std::string, 4> publisherDataPathList{"Kestrix", "KestrixKW", "KestrixCN", "KestrixCN2"};
  // The addresses are empty strings until somebody assigns them.
  std::array<std::string, 7> serverUrlList; // host and port of each sign-in server
  e_Game_language language = e_Game_language::KOREA;
  CONNECT_SERVER_ID connectServerID = CONNECT_SERVER_ID::DEV_SERVER_CN;
  PUBLISHER_DATA_TYPE publisherDataType = PUBLISHER_DATA_TYPE::PDT_KESTRIX;
};
