#include "tables/xml_table.h"

#include <pugixml.hpp>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"

void ReadXmlRows(std::string_view path, std::span<const char* const> elements,
                 const std::function<void(Cells& cells)>& read) {
  const auto asset = FindAssetFile(path, ".xml");
  if (!asset) return LogMgr::LogError(LogEnum::Default, "{} is not exist", path);
  pugi::xml_document document;
  if (!document.load_file(asset->c_str())) LogMgr::LogError(LogEnum::Default, "{} can't be read", path);
  Cells cells(path);
  for (int number = 0; const auto& row : document.child("Sheet1").children("Row")) {
    std::vector<std::string_view> texts;
    for (const char* name : elements) texts.emplace_back(row.child_value(name));
    cells.Set(std::move(texts), ++number);
    read(cells);
  }
}
