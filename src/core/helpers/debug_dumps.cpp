#include "core/common_method.h"
#include "engine/base/log.h"
#include "engine/base/text_parts.h"

void CommonMethod::Debug(std::string_view text) {
  Log(LogLevel::Warning, text);
}

void CommonMethod::ParsingJson(std::string& lines, std::string_view json, int depth) {
  constexpr std::string_view brackets = "{[}]";
  for (const std::string_view piece : SplitAt(json, ',')) {
    const auto count = [piece](char bracket) { return static_cast<int>(std::ranges::count(piece, bracket)); };
    const int opened = count('{') + count('[') - count('}') - count(']');
    if (opened == 0) {
      lines += fmt::format("{}\n", piece);
      continue;
    }
    for (const std::string_view part : SplitAt(piece, *std::ranges::find_if(brackets, count))) {
      lines += fmt::format("{:{}}{}\n", "", std::max(depth, 0), part);
    }
    depth += opened;
  }
}
