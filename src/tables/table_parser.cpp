/*
 * Turns a text asset, a JSON array or an XML sheet into rows and hands them to a callback one by
 * one, in their order. The text and JSON readers refill a single Cells object for each row, so a
 * callback must take what it needs before it returns.
 */
#include "tables/table_parser.h"

#include <pugixml.hpp>

#include <nlohmann/json.hpp>

#include "core/log_mgr.h"
#include "tables/cells.h"
#include "tables/text_asset.h"

namespace {

std::optional<std::string> LoadTable(std::string_view path) {
  auto asset = LoadTextAsset(path);
  if (!asset) LogMgr::LogError(LogEnum::Default, "{} is not exist", path);
  return asset;
}

} // namespace

void ReadTable(std::string_view path, const std::function<void(Cells&)>& readRow) {
  const auto asset = LoadTable(path);
  if (!asset) return;

  Cells cells(path);
  std::string_view text = *asset;
  // Skipped lines still count, so the number given to Cells is the line's place in the file: the
  // line right below the header is 2.
  for (int number = 1; !text.empty(); ++number) {
    const auto end = text.find('\n');
    auto line = text.substr(0, end);
    text = end == std::string_view::npos ? std::string_view{} : text.substr(end + 1);
    if (end != std::string_view::npos && line.ends_with('\r')) line.remove_suffix(1);
    if (number == 1 || line.empty()) continue;
    cells.Cut(line, number);
    readRow(cells);
  }
}

void ReadJsonTable(const nlohmann::json& rows, const std::function<void(Cells&)>& readRow) {
  Cells cells("a list of rows");
  int number = 0;
  for (const auto& row : rows) {
    ++number;
    if (!row.is_array()) continue;
    std::vector<std::string> texts;
    // A string is taken without the quotes that dump would add, while a number 5 becomes the text
    // 5.
    for (const auto& cell : row) texts.push_back(cell.is_string() ? cell.get<std::string>() : cell.dump());
    cells.Set({texts.begin(), texts.end()}, number);
    readRow(cells);
  }
}

void ReadXmlTable(std::string_view path, const std::function<void(const pugi::xml_node&)>& readRow) {
  const auto asset = LoadTable(path);
  if (!asset) return;
  pugi::xml_document document;
  document.load_string(asset->c_str());
  for (const auto& row : document.child("Sheet1").children("Row")) readRow(row);
}
