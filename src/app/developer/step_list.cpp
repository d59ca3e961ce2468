#include "app/developer/step_list.h"

#include <sstream>

#include "engine/base/log.h"
#include "engine/scene/assets.h"

namespace {

constexpr int deepestInclude = 10;

bool Append(const std::filesystem::path& file, int depth, std::vector<Step>& steps) {
  const auto text = ReadTextFile(file);
  if (!text || depth > deepestInclude) {
    LogError("{}: the steps {}", file.string(), text ? "include themselves" : "can't be read");
    return false;
  }
  std::istringstream lines(*text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    line.erase(0, line.find_first_not_of(' '));
    if (line.empty() || line.starts_with('#')) continue;
    if (std::string rest = line; TakeWord(rest) != "include") {
      steps.push_back({fmt::format("{}:{}", file.string(), number), line});
    } else if (!Append(file.parent_path() / rest, depth + 1, steps)) {
      return false;
    }
  }
  return true;
}

} // namespace

std::optional<std::vector<Step>> ReadSteps(const std::filesystem::path& file) {
  std::vector<Step> steps;
  return Append(file, 0, steps) ? std::optional(std::move(steps)) : std::nullopt;
}

std::string TakeWord(std::string& text) {
  const auto end = std::min(text.find(' '), text.size());
  std::string word = text.substr(0, end);
  text.erase(0, std::min(text.find_first_not_of(' ', end), text.size()));
  return word;
}
