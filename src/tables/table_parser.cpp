#include "tables/table_parser.h"

#include "engine/log.h"
#include "tables/text_asset.h"

void ReadTable(std::string_view path, const std::function<void(Cells&)>& readRow) {
  const auto asset = LoadTextAsset(path);
  if (!asset) return LogError("{} is not exist", path);

  Cells cells(path);
  std::string_view text = *asset;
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
