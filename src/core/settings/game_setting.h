#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include <nlohmann/json_fwd.hpp>

#include "engine/base/enum_names.h"
#include "protocol/wire/server_mode.h"

NAMED_ENUM(e_Game_language, std::int32_t, KOREA, TAIWAN, CHINA, VIETNAM, ENGLISH, PORTUGAL, SPAIN, THAILAND)

// Settings of this build of the client. They ship as NotBundle/GameSettingData.
class GameSetting {
 public:
  NAMED_MEMBER_ENUM(CONNECT_SERVER_ID, std::int32_t, DEV_SERVER_CN, DOLVIK, TOVREN, DEV_SERVER_INCHINA_GLOBAL,
                    DEV_SERVER_INCHINA, DEV_SERVER_INCHINA_KW, KESTRIX_APP_PLAYER_TEST)
  NAMED_MEMBER_ENUM(PUBLISHER_DATA_TYPE, std::int32_t, PDT_KESTRIX, PDT_KESTRIX_KW, PDT_KESTRIX_CN,
                    PDT_KESTRIX_CN2)
  NAMED_MEMBER_ENUM(LOGO_TYPE, std::int32_t, LT_VARNHOLD, LT_LUMA_CREST)

  // Changes to the settings aren't saved.
  static GameSetting& GetInstance();

  CONNECT_SERVER_ID GetConnectServerID() const { return connectServerID; }
  const std::string& GetConnectServerURL() const {
    return serverUrlList[static_cast<std::size_t>(connectServerID)];
  }
  // Returns the URL of this build's files on the patch server.
  std::string GetConnectAssetbundleURL() const;
  const std::string& GetPublisherDataPath() const {
    return publisherDataPathList[static_cast<std::size_t>(publisherDataType)];
  }
  void SetPatchConfigData(const nlohmann::json& config);
  // Reads settings from a text in the form of that file. Settings that the text leaves out stay as they are.
  // Returns false if it isn't a JSON object.
  bool Read(std::string_view text);

  // The next two lists have an entry for each server choice.
  std::array<std::string, 7> serverUrlList; // host and port of the game server
  std::array<std::string, 7> assetBundleUrlList; // URLs of the patch servers
  std::string captchaUrl; // URL of the service for the captchas' pictures
  std::string captchaClientId; // id of the game for that service
  // URL at which the game's server is notified of paid orders. The order is appended.
  std::string paymentReportUrl;
  std::string locationUrl; // URL of a service that locates the device
  std::string chatPublicKey; // key of the chat server, as PEM text
  std::string gameChatProject; // id of the game for the chat of all servers
  std::string gameChatChannel, gameChatTestChannel;
  std::string translateUrl, translateKey; // service that translates the chat; empty: no translation
  std::array<std::string, 4> publisherDataPathList{"Kestrix", "KestrixKW", "KestrixCN", "KestrixCN2"};
  std::array<std::string, 3> ServiceViewUrl; // URLs of the documents that the terms mention
  std::int32_t quickSdkProductKey = -1; // id of the game for the publisher's channel
  e_Server_Mode servermode = e_Server_Mode::GLOBAL;
  LOGO_TYPE logoType = LOGO_TYPE::LT_VARNHOLD;
  e_Game_language language = e_Game_language::KOREA;
  CONNECT_SERVER_ID connectServerID = CONNECT_SERVER_ID::DEV_SERVER_CN;
  PUBLISHER_DATA_TYPE publisherDataType = PUBLISHER_DATA_TYPE::PDT_KESTRIX;
  std::string assetbundleUrlSubPath;
  bool showLogo = true;
  bool useDevLogin = true;
  bool useServerUserID = false; // the sign-in gets the user's id from the server
  bool useAssetBundle = true; // assets that don't ship with the client are loaded from bundles

  std::string unreadFile; // name of a settings file that can't be read; the client then ends with a message

 private:
  void Load();
};
