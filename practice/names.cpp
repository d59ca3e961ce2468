/*
 * Compares and checks the names of heroes and guilds, and finds the present name for a stored key.
 * CheckName tests the form first and the lists of prohibited words last, so a name that fails both
 * gets the caller's `wrong`.
 */
#include "practice/names.h"

#include "engine/base/pattern.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "practice/player/tables.h"
#include "tables/rows/text_tables.h"

namespace practice {

namespace {

const Table<TableDataProhibitedWords> prohibited[]{
    Table<TableDataProhibitedWords>("Common/ProhibitedWordsChat_ch"),
    Table<TableDataProhibitedWords>("Common/ProhibitedWordsChat_kr")};

constexpr std::size_t shortestName = 2, longestName = 8; // UTF-16 units

bool HasProhibitedWord(std::string_view name) {
  const std::string folded = FoldCapitals(name);
  return std::ranges::any_of(prohibited, [&folded](const auto& list) {
    return std::ranges::any_of(list->GetDatas(), [&folded](const TableDataProhibitedWords* row) {
      // A prohibited word also counts inside a longer name. An empty word must be skipped, because
      // `find` would discover it in every name.
      return !row->word.empty() && folded.find(FoldCapitals(row->word)) != folded.npos;
    });
  });
}

} // namespace

bool IsSameName(std::string_view one, std::string_view other) {
  return EqualIgnoringCase(Trim(one), Trim(other));
}

std::optional<Refusal> CheckName(std::string_view name, Refusal wrong) {
  // Separators except a plain blank, control characters, and fillers that have no picture.
  static const Pattern invisible(R"((?! )\p{Z}|\p{C}|\p{Default_Ignorable_Code_Point})");
  const std::size_t length = Utf16Length(name);
  if (length < shortestName || length > longestName || Trim(name) != name || invisible.In(name)) return wrong;
  return HasProhibitedWord(name) ? std::optional(Refusal::ProhibitedWord) : std::nullopt;
}

std::string PresentName(const Realm& realm, std::uint64_t key, const std::string& stored) {
  if (key == 0) return stored; // older files don't contain all keys
  // The key is tried in each world, since the caller doesn't say which one the player belongs to.
  // The first match wins.
  for (const World& world : realm.worlds) {
    if (const auto player = realm.FindPlayer(world.info.nWorldID, key)) return player->nickname;
  }
  return fmt::format("({})", stored);
}

} // namespace practice
