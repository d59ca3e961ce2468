/*
 * Decides which language the game's texts use and finds the few texts needed before the tables are
 * loaded. A saved choice wins; otherwise the device's language counts if the table of selectable
 * languages offers it, and the build's configured language if not. SetAppliedLanguage puts the
 * result into the static appliedLanguage, from which the nation code in table names follows. Two
 * kinds of codes are in use: those of the device and the game's own.
 */
#include <algorithm>
#include <array>
#include <optional>
#include <utility>

#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_option.h"
#include "core/settings/language_helper.h"
#include "engine/base/missing.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

namespace {

// Here each language has its own code, while GetNationCode knows just "kr" and "ch". The way back
// is therefore lossy: TAIWAN gives "ch", and "ch" gives CHINA.
constexpr std::pair<std::string_view, e_Game_language> languages[] = {
    {"kr", e_Game_language::KOREA},   {"tw", e_Game_language::TAIWAN},   {"ch", e_Game_language::CHINA},
    {"vn", e_Game_language::VIETNAM}, {"en", e_Game_language::ENGLISH},  {"pt", e_Game_language::PORTUGAL},
    {"es", e_Game_language::SPAIN},   {"th", e_Game_language::THAILAND},
};

// The device languages that the game distinguishes, with the game's own codes.
constexpr std::pair<std::string_view, e_Game_language> deviceLanguages[] = {
    {"ko", e_Game_language::KOREA},   {"zh", e_Game_language::CHINA},    {"zh_tw", e_Game_language::TAIWAN},
    {"vi", e_Game_language::VIETNAM}, {"en", e_Game_language::ENGLISH},  {"pt", e_Game_language::PORTUGAL},
    {"es", e_Game_language::SPAIN},   {"th", e_Game_language::THAILAND},
};

template <class Table>
std::optional<e_Game_language> LanguageOf(const Table& table, std::string_view code) {
  const auto found = std::ranges::find(table, code, &std::pair<std::string_view, e_Game_language>::first);
  return found == std::end(table) ? std::nullopt : std::optional(found->second);
}

// Returns the device's language, or "" if it isn't known. Some languages have an older code.
std::string DeviceLanguage() {
  constexpr std::string_view known[] = {"af", "ar", "by", "bg", "ca", "cs", "da", "de", "el", "en",
                                        "es", "et", "eu", "fi", "fo", "fr", "hu", "is", "it", "ja",
                                        "ko", "lt", "lv", "nl", "no", "pl", "pt", "ro", "ru", "sk",
                                        "sl", "sv", "th", "tr", "uk", "vi", "zh", "iw", "in", "sh"};
  // No older code on the right appears on the left, so the loop below replaces a code at most
  // once: "nb" becomes "no" and stays so.
  constexpr std::pair<std::string_view, std::string_view> others[] = {
      {"be", "by"}, {"he", "iw"}, {"id", "in"}, {"nb", "no"},
      {"nn", "no"}, {"sr", "sh"}, {"hr", "sh"}, {"bs", "sh"}};
  auto [language, country] = ThisDevice().SystemLanguage();
  // This has to return before the search in the known codes, which lacks "zh_tw" and would turn it
  // into "".
  if (language == "zh" && (country == "TW" || country == "HK" || country == "MO")) return "zh_tw";
  for (const auto& [code, older] : others)
    if (language == code) language = older;
  return std::ranges::find(known, language) == std::end(known) ? "" : language;
}

} // namespace

// The range check relies on the order of the enum: a language added after THAILAND would get "kr"
// until the upper limit moves.
std::string GameOption::GetNationCode(e_Game_language language) {
  // All countries except Korea share the English texts, which are in Localize_ch.
  const bool shared = language > e_Game_language::KOREA && language <= e_Game_language::THAILAND;
  return shared ? "ch" : "kr";
}

std::string GameOption::GetConfigedNationCode() {
  return GetNationCode(GameSetting::GetInstance().language);
}

// An unknown code gives the language in use, so it causes no switch.
e_Game_language GameOption::GetLanguage(std::string_view nationCode) {
  return LanguageOf(languages, nationCode).value_or(appliedLanguage);
}

// A device language that is known but not in deviceLanguages, such as "ja", also ends at the
// configured language.
e_Game_language GameOption::GetSystemLanguage() {
  return LanguageOf(deviceLanguages, DeviceLanguage()).value_or(GameSetting::GetInstance().language);
}

// Compares nation codes rather than languages, so a single row with "ch" offers every language but
// Korean. Before the table is loaded the answer is false, which makes GetDefaultAppliedLanguage
// choose the configured language.
bool GameOption::IsSystemLanguageExistInSelectLanguage(e_Game_language language) {
  const auto manager = AssetBundleManager::instance;
  if (!manager || !manager->tableDataSelectLanguage) return false;
  const auto& table = *manager->tableDataSelectLanguage;
  const auto code = GetNationCode(language);
  LogMgr::Log(LogEnum::AssetBundleManager, "IsSystemLanguageExistInSelectLanguage nationCode({0})", code);
  // Ids count from 1, and an id without a row is skipped.
  for (std::int32_t id = 1; id <= table.GetCount(); ++id) {
    const auto* row = table.GetData(id);
    if (!row) continue;
    LogMgr::Log(LogEnum::AssetBundleManager,
                "IsSystemLanguageExistInSelectLanguage TableDataSelectLanguage({0} {1})", row->language,
                row->localTextID);
    if (row->language == code) return true;
  }
  return false;
}

e_Game_language GameOption::GetDefaultAppliedLanguage() {
  const auto system = GetSystemLanguage();
  const bool offered = IsSystemLanguageExistInSelectLanguage(system);
  const auto language = offered ? system : GameSetting::GetInstance().language;
  LogMgr::Log(LogEnum::AssetBundleManager,
              "defaultAppliedLanguage({0}), systemLanguage({1}), IsSystemLanguageExistInSelectLanguage({2})",
              NameOf(language), NameOf(system), offered);
  return language;
}

// The default is not saved here, so as long as the player hasn't chosen, each call works it out
// again and follows a change of the device's language.
void GameOption::SetAppliedLanguage() {
  const auto key = NameOf(E_OptionKeyName::LANGUAGE);
  const bool saved = Store().Has(key);
  appliedLanguage = saved ? static_cast<e_Game_language>(Store().GetInt(key)) : GetDefaultAppliedLanguage();
  LogMgr::Log(LogEnum::AssetBundleManager, "SetAppliedLanguage({0}) - {1}", NameOf(appliedLanguage),
              saved ? key : "GetDefaultAppliedLanguage");
}

std::string GameOption::GetNationCashCode() {
  constexpr std::int32_t currencySignCommand = 47;
  const auto textId = CommandNumber(currencySignCommand);
  return textId ? Text(*textId) : "￦";
}

std::string GameOption::GetDownloadLocalize(std::string_view id) {
  static std::map<std::string, TableParser<TableDataLocalize>> tables;
  const std::string path = "NotBundle/Data/Table/GameData/Download_Localize_" + GetNationCode();
  // The path contains the nation code, so each code gets its own table. try_emplace builds the
  // parser at the first request for a path, and later requests reuse it.
  const auto* row = tables.try_emplace(path, path).first->second.GetData(id);
  if (!row && !id.empty()) ReportMissing("text", id);
  return row ? CommonMethod::WithCommas(row->text) : "undefined";
}

// Returns "en" for an unknown language. The code can be an older one, such as "iw" for "he", or
// the longer "zh_tw".
std::string LanguageHelper::Get2LetterISOCodeFromSystemLanguage() {
  const auto language = DeviceLanguage();
  return language.empty() ? "en" : language;
}
