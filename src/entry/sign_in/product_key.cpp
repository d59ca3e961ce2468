#include "entry/sign_in/product_key.h"

#include <pugixml.hpp>

#include "core/settings/game_option.h"
#include "engine/scene/assets.h"

namespace {

// Returns the number in the first node that the query finds in the file. Returns -1 without a file, node or
// number.
std::int32_t ConfiguredNumber(std::string_view asset, const char* query) {
  const auto file = FindAssetFile(asset, ".xml");
  pugi::xml_document configuration;
  if (!file || !configuration.load_file(file->c_str(), pugi::parse_default | pugi::parse_trim_pcdata))
    return -1;
  std::int32_t number = -1;
  ReadNumber(configuration.select_node(query).node().text().get(), number);
  return number;
}

std::string_view ChannelConfiguration() {
  using enum GameSetting::CONNECT_SERVER_ID;
  switch (GameSetting::GetInstance().connectServerID) {
    case TOVREN:
      return "NotBundle/Sdk/ChannelRegional";
    case DEV_SERVER_INCHINA:
    case DEV_SERVER_INCHINA_KW:
      return "NotBundle/Sdk/ChannelDevelopment";
    default:
      return "NotBundle/Sdk/Channel";
  }
}

} // namespace

std::int32_t GetChannelSdkProductKey() {
  if (const std::int32_t set = GameSetting::GetInstance().quickSdkProductKey; set != -1) return set;
  return ConfiguredNumber(ChannelConfiguration(), "/resources/string[product_key][1]/product_key[last()]");
}
