/*
 * Parses an XML asset and passes each row to a callback as cells, in the order of the element
 * names. A missing file or a parse error is logged, and then no row is read.
 */
#include "tables/xml_table.h"

#include <algorithm>
#include <pugixml.hpp>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"

void ReadXmlRows(std::string_view path, std::span<const char* const> elements,
                 const std::function<void(Cells& cells)>& read) {
  const auto asset = FindAssetFile(path, ".xml");
  if (!asset) return LogMgr::LogError(LogEnum::Default, "{} is not exist", path);
  const std::string text = ReadTextFile(*asset).value_or("");
  pugi::xml_document document;
  if (const auto result = document.load_buffer(text.data(), text.size()); !result) {
    const auto line = std::count(text.begin(), text.begin() + result.offset, '\n') + 1;
    return LogMgr::LogError(LogEnum::Default, "{}:{}: {}", asset->string(), line, result.description());
  }
  Cells cells(path);
  for (int number = 0; const auto& row : document.child("Sheet1").children("Row")) {
    std::vector<std::string_view> texts;
    // An absent element gives an empty text, so the cells after it keep their places.
    for (const char* name : elements) texts.emplace_back(row.child_value(name));
    cells.Set(std::move(texts), ++number);
    read(cells);
  }
}
