#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include <nlohmann/json_fwd.hpp>

#include "engine/base/enum_names.h"
#include "protocol/wire/server_mode.h"

NAMED_ENUM(e_Game_language, std::int32_t, KOREA, TAIWAN, CHINA, VIETNAM, ENGLISH, PORTUGAL, SPAIN, THAILAND)

// What this build of the client is made for. It ships as NotBundle/GameSettingData.
class GameSetting {
 public:
  NAMED_MEMBER_ENUM(CONNECT_SERVER_ID, std::int32_t, DEV_SERVER_CN, DOLVIK, TOVREN, DEV_SERVER_INCHINA_GLOBAL,
                    DEV_SERVER_INCHINA, DEV_SERVER_INCHINA_KW, KESTRIX_APP_PLAYER_TEST)
  NAMED_MEMBER_ENUM(PUBLISHER_DATA_TYPE, std::int32_t, PDT_KESTRIX, PDT_KESTRIX_KW, PDT_KESTRIX_CN,
                    PDT_KESTRIX_CN2)
  NAMED_MEMBER_ENUM(LOGO_TYPE, std::int32_t, LT_VARNHOLD, LT_LUMA_CREST)

  // What is changed in it holds for the run.
  static GameSetting& GetInstance();

  CONNECT_SERVER_ID GetConnectServerID() const { return connectServerID; }
  const std::string& GetConnectServerURL() const {
    return serverUrlList[static_cast<std::size_t>(connectServerID)];
  }
  // Where the patch server keeps this build's files.
  std::string GetConnectAssetbundleURL() const;
  const std::string& GetPublisherDataPath() const {
    return publisherDataPathList[static_cast<std::size_t>(publisherDataType)];
  }
  void SetPatchConfigData(const nlohmann::json& config);
  // Takes over what a text in the form of its file says; the rest stays. False when it is no JSON object.
  bool Read(std::string_view text);

  // One for each server choice.
  std::array<std::string, 7> serverUrlList; // host and port of the game server
  std::array<std::string, 7> assetBundleUrlList; // of the patch server
  std::string captchaUrl; // of the service that has the captchas' pictures
  std::string captchaClientId; // by which that service knows the game
  std::string paymentReportUrl; // at which the game's server hears of paid orders, each at the end of it
  std::string locationUrl; // of a service that says where a device is
  std::string chatPublicKey; // of the chat server, as PEM text
  std::string gameChatProject; // by which the chat of all servers knows the game
  std::string gameChatChannel, gameChatTestChannel;
  std::string translateUrl, translateKey; // of the service that translates the chat; none: nothing is
  std::array<std::string, 4> publisherDataPathList{"Kestrix", "KestrixKW", "KestrixCN", "KestrixCN2"};
  std::array<std::string, 3> ServiceViewUrl; // of the documents that the terms name
  std::int32_t quickSdkProductKey = -1; // under which the publisher's channel knows the game
  e_Server_Mode servermode = e_Server_Mode::GLOBAL;
  LOGO_TYPE logoType = LOGO_TYPE::LT_VARNHOLD;
  e_Game_language language = e_Game_language::KOREA;
  CONNECT_SERVER_ID connectServerID = CONNECT_SERVER_ID::DEV_SERVER_CN;
  PUBLISHER_DATA_TYPE publisherDataType = PUBLISHER_DATA_TYPE::PDT_KESTRIX;
  std::string assetbundleUrlSubPath;
  bool showLogo = true;
  bool useDevLogin = true;
  bool useServerUserID = false; // the sign-in takes the user's id from the server
  bool useAssetBundle = true; // what doesn't ship with the client comes in bundles

  std::string unreadFile; // whose settings can't be read; the client ends with a message then

 private:
  void Load();
};
