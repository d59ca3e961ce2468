/*
 * Finds texts for the player and prepares them for display. `Raw` picks the source (start-up
 * texts, the edition's own row or the common row), and `TextOf` searches a table and logs misses.
 * Texts with values then pass through `Filled`, which inserts the values first because particles
 * and plurals depend on them. "^" becomes a comma at the very end.
 */
#include "tables/local_text.h"

#include <algorithm>

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/missing.h"
#include "engine/widgets/label.h"
#include "tables/korean_particles.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

namespace {

template <class Row, class Key>
std::string TextOf(TableParser<Row> TableManager::* table, Key id) {
  const auto tables = TableManager::instance;
  const auto* row = tables ? ((*tables).*table).GetData(id) : nullptr;
  // A default id, 0 or "", asks for no text and isn't logged. Nor is a lookup before the tables
  // exist.
  if (!row && tables && id != Key{})
    ReportMissing("text", fmt::format("{} (*_{}.csv)", id, GameOption::GetNationCode()));
  return row ? row->text : "";
}

// Before the tables are loaded, the texts of the start-up are used.
std::string Raw(std::string_view id) {
  if (!TableManager::instance) return GameOption::GetDownloadLocalize(id);
  if (id == "0") return ""; // tables write 0 for no text
  if (IsKwEdition()) {
    // The edition's row wins over the common one: "IDS_A" is first looked up as "IDS_A_KW". A miss
    // here is normal, so it isn't logged.
    if (const auto* own = TableManager::instance->tableLocalize.GetData(fmt::format("{}_KW", id)))
      return own->text;
  }
  return TextOf(&TableManager::tableLocalize, id);
}

void Replace(std::string& text, std::string_view placeholder, std::string_view value) {
  // The search goes on behind the inserted value, so a value that contains the placeholder can't
  // make the loop endless.
  for (auto at = text.find(placeholder); at != std::string::npos;
       at = text.find(placeholder, at + value.size()))
    text.replace(at, placeholder.size(), value);
}

// Completes English words such as "point(s)" after a number: "1 point", "2 points".
std::string WithPlurals(std::string text) {
  constexpr std::string_view ending = "(s)";
  for (auto at = text.find(ending); at != std::string::npos; at = text.find(ending, at)) {
    const auto last = text.find_last_of("0123456789", at);
    // Only a lone 1 is singular. In "21", "0.1" and "1^001" the character before the last digit
    // belongs to the number, so they get the "s", as does a text without a number.
    const bool isOne =
        last != std::string::npos && text[last] == '1' &&
        (last == 0 || std::string_view("0123456789.,^").find(text[last - 1]) == std::string::npos);
    text.replace(at, ending.size(), isOne ? "" : "s");
  }
  return text;
}

std::string Filled(std::string text, std::span<const std::string> values) {
  for (std::size_t i = 0; i < values.size(); ++i) Replace(text, fmt::format("[n{}]", i + 1), values[i]);
  return WithPlurals(WithParticles(std::move(text)));
}

// A missing text is shown as its key.
std::optional<std::string> TextOfKey(std::string_view key) {
  constexpr std::string_view prefixes[] = {"IDS_", "SysMsg_", "BitEvent_"};
  // Leaving here keeps ordinary label texts from being logged as missing keys.
  if (std::ranges::none_of(prefixes, [key](auto prefix) { return key.starts_with(prefix); }))
    return std::nullopt;
  std::string text = Text(key);
  return text.empty() ? std::nullopt : std::optional(std::move(text));
}

// The constant exists for the call in its initialiser, which runs at program start.
[[maybe_unused]] const bool labelsKnowKeys = (Label::SetLookup(TextOfKey), true);

} // namespace

bool HasLocalText(std::string_view id) {
  return TableManager::instance && TableManager::instance->tableLocalize.GetData(id);
}

// Needs loaded tables. `name_kor` serves as a key for `Text` and isn't shown itself.
std::string StatName(std::int32_t id) {
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(id);
  return stat ? Text(stat->name_kor) : "";
}

std::string CommonMethod::WithCommas(std::string text) {
  std::ranges::replace(text, '^', ',');
  return text;
}

std::string Text(std::string_view key) {
  return CommonMethod::WithCommas(Raw(key));
}

// Bypasses `Raw`, so numbers have neither edition rows nor start-up texts.
std::string Text(std::int32_t number) {
  return CommonMethod::WithCommas(TextOf(&TableManager::tableLocalize, number));
}

std::string Text(std::string_view key, std::span<const std::string> values) {
  auto text = Raw(key);
  if (!values.empty()) Replace(text, "[n]", values.front());
  return CommonMethod::WithCommas(Filled(std::move(text), values));
}

std::string CommonMethod::GetLocalTextDirect(std::string_view localize, std::span<const std::string> values) {
  return WithCommas(Filled(std::string(localize), values));
}

// Unlike in `Raw`, "0" isn't special here and is looked up like other keys.
std::string CommonMethod::GetQuestLocalText(std::string_view id) {
  return WithCommas(TextOf(&TableManager::tableLocalizeQuest, id));
}

std::string CommonMethod::GetLocalTextPacketError(std::string_view id) {
  return WithCommas(TextOf(&TableManager::tableDataErroMsgPacket, id));
}

std::string CommonMethod::GetLocalTextPacketError(std::int32_t id) {
  return WithCommas(TextOf(&TableManager::tableDataErroMsgPacket, id));
}
