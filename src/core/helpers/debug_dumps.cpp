#include "core/common_method.h"
#include "engine/base/log.h"

namespace {

// Empty parts are kept.
std::vector<std::string_view> SplitAt(std::string_view text, char mark) {
  std::vector<std::string_view> parts;
  for (auto at = text.find(mark); at != text.npos; at = text.find(mark)) {
    parts.push_back(text.substr(0, at));
    text.remove_prefix(at + 1);
  }
  parts.push_back(text);
  return parts;
}

} // namespace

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
