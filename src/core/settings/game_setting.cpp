/*
 * Fills the program's single settings object from a JSON asset and builds the asset URL from it.
 * The first GetInstance call runs Load, which passes the asset's text to Read. Settings that the
 * text leaves out keep their defaults, and a failed load records the file's name in unreadFile.
 * The patch config can change the server choice later, and the URL getters use that choice as an
 * index at each call.
 */
#include "core/settings/game_setting.h"

#include "core/settings/config_reader.h"
#include "engine/base/json.h"
#include "engine/scene/assets.h"

GameSetting& GameSetting::GetInstance() {
  static GameSetting setting;
  // Don't load in the constructor: the code that searches for the file calls GetInstance, too.
  static bool isLoaded = false;
  // The flag is set before Load runs, so a nested call during loading gets the object as it is
  // instead of loading again.
  if (!std::exchange(isLoaded, true)) setting.Load();
  return setting;
}

void GameSetting::Load() {
  const auto asset = LoadAssetAs<TextAsset>("NotBundle/GameSettingData");
  if (asset && Read(asset->text)) return;
  LogError("NotBundle/GameSettingData is no JSON object");
  unreadFile = "NotBundle/GameSettingData";
}

bool GameSetting::Read(std::string_view text) {
  const auto json = ParseJson(text);
  if (!json.is_object()) return false;
  const ConfigReader read(json);
  read("serverUrlList", serverUrlList);
  read("assetBundleUrlList", assetBundleUrlList);
  read("captchaUrl", captchaUrl);
  read("captchaClientId", captchaClientId);
  read("paymentReportUrl", paymentReportUrl);
  read("locationUrl", locationUrl);
  read("chatPublicKey", chatPublicKey);
  read("gameChatProject", gameChatProject);
  read("gameChatChannel", gameChatChannel);
  read("gameChatTestChannel", gameChatTestChannel);
  read("translateUrl", translateUrl);
  read("translateKey", translateKey);
  read("publisherDataPathList", publisherDataPathList);
  read("ServiceViewUrl", ServiceViewUrl);
  read("quickSdkProductKey", quickSdkProductKey);
  // "KW" selects KW and any other value selects GLOBAL; without the key the mode stays as it is.
  if (json.contains("servermode"))
    servermode = json["servermode"] == "KW" ? e_Server_Mode::KW : e_Server_Mode::GLOBAL;
  read("logoType", logoType);
  read("language", language);
  read("connectServerID", connectServerID);
  read("publisherDataType", publisherDataType);
  read("assetbundleUrlSubPath", assetbundleUrlSubPath);
  read("showLogo", showLogo);
  read("useDevLogin", useDevLogin);
  read("useServerUserID", useServerUserID);
  read("useAssetBundle", useAssetBundle);
  return true;
}

std::string GameSetting::GetConnectAssetbundleURL() const {
  const std::string& base = assetBundleUrlList[static_cast<std::size_t>(connectServerID)];
  // A base of "a" and a sub path of "b" give "a/b"; an empty sub path adds no slash.
  return assetbundleUrlSubPath.empty() ? base : base + "/" + assetbundleUrlSubPath;
}

void GameSetting::SetPatchConfigData(const nlohmann::json& config) {
  ConfigReader{config}("connectUrlType", connectServerID);
}
