#pragma once
#include <cstdint>
#include <string_view>
#include <utility>

#include <fmt/format.h>

#include "engine/base/enum_names.h"

// Groups of log lines. Don't rename them: the patch configuration contains these names, too.
NAMED_ENUM(LogEnum, std::int32_t, Default = 1, PakcetProcessResult, AssetBundleManager, SetStoreItem,
           GuildStrength, GuildLobby, GuildWar, Purchase, MMOPacket, PacketEncoder, Profiling, TowerOfOrdeal,
           UILogs, Inventory, SendReceive, KeepAliveCheck, QuickSDK, Build, HuoUnionSDK, VelquinSdk, TQSdk,
           BrintelSdk, GoogleReview, IAP, GamePotSdk, KestrixSdk, AdPopcornSdk, GameChatSdk, Captcha,
           PlayOptimize, AdBrixSdk = 32, HuaweiSdk)

enum class eSHOW_LOG_LEVEL : std::int32_t { NONE, ERROR, WARRING, ALL };

// Writes a line to the log if the log level allows it and the line's group is on; the patch configuration can
// switch groups. Can be called from any thread. The functions of engine/base/log.h always write their line:
// the engine and the practice server use them, and the client for lines that nobody may switch off.
class LogMgr {
 public:
  static inline eSHOW_LOG_LEVEL LOG_LEVEL = eSHOW_LOG_LEVEL::ALL;

  static void SetGroup(LogEnum group);
  static void ReleaseGroup(LogEnum group); // nothing calls this
  static bool Writes(LogEnum group, eSHOW_LOG_LEVEL level);

  static void Log(LogEnum group, std::string_view message) { Write(group, eSHOW_LOG_LEVEL::ALL, message); }
  static void LogWarning(LogEnum group, std::string_view message) {
    Write(group, eSHOW_LOG_LEVEL::WARRING, message);
  }
  static void LogError(LogEnum group, std::string_view message) {
    Write(group, eSHOW_LOG_LEVEL::ERROR, message);
  }

  template <class First, class... Rest>
  static void Log(LogEnum group, fmt::format_string<First, Rest...> format, First&& first, Rest&&... rest) {
    WriteFormatted(group, eSHOW_LOG_LEVEL::ALL, format, first, rest...);
  }
  template <class First, class... Rest>
  static void LogWarning(LogEnum group, fmt::format_string<First, Rest...> format, First&& first,
                         Rest&&... rest) {
    WriteFormatted(group, eSHOW_LOG_LEVEL::WARRING, format, first, rest...);
  }
  template <class First, class... Rest>
  static void LogError(LogEnum group, fmt::format_string<First, Rest...> format, First&& first,
                       Rest&&... rest) {
    WriteFormatted(group, eSHOW_LOG_LEVEL::ERROR, format, first, rest...);
  }

 private:
  static void Write(LogEnum group, eSHOW_LOG_LEVEL level, std::string_view message);

  template <class... Args>
  static void WriteFormatted(LogEnum group, eSHOW_LOG_LEVEL level, fmt::string_view format,
                             const Args&... args) {
    if (Writes(group, level)) Write(group, level, fmt::vformat(format, fmt::make_format_args(args...)));
  }
};

namespace CommonMethod {

// Logs a warning for developers, whatever the log's level.
void Debug(std::string_view text);

} // namespace CommonMethod
