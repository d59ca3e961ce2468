/*
 * Turns steps files into one flat list. The two forms of Append call each other: the one for a
 * file splits it into lines, and the one for a line skips it, adds it or opens the file it
 * includes. A failure at any depth ends the whole reading, and the steps read so far are dropped.
 */
#include "app/developer/step_list.h"

#include <sstream>

#include "engine/base/log.h"
#include "engine/scene/assets.h"

namespace {

constexpr int deepestInclude = 10;

bool Append(Step step, const std::filesystem::path& folder, int depth, std::vector<Step>& steps);

bool Append(const std::filesystem::path& file, int depth, std::vector<Step>& steps) {
  const auto text = ReadTextFile(file);
  // The file given to ReadSteps has depth 0, so ten nested includes are read and an eleventh is
  // refused. This stops a file that includes itself.
  if (!text || depth > deepestInclude) {
    LogError("{}: the steps {}", file.string(), text ? "include themselves" : "can't be read");
    return false;
  }
  std::istringstream lines(*text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    const Step step{fmt::format("{}:{}", file.string(), number), line};
    if (!Append(step, file.parent_path(), depth, steps)) return false;
  }
  return true;
}

bool Append(Step step, const std::filesystem::path& folder, int depth, std::vector<Step>& steps) {
  // A line of spaces becomes empty, because erasing npos characters erases them all.
  step.text.erase(0, step.text.find_first_not_of(' '));
  if (step.text.empty() || step.text.starts_with('#')) return true;
  if (std::string rest = step.text; TakeWord(rest) == "include")
    return Append(folder / rest, depth + 1, steps);
  steps.push_back(std::move(step));
  return true;
}

} // namespace

std::optional<std::vector<Step>> ReadSteps(const std::filesystem::path& file) {
  std::vector<Step> steps;
  return Append(file, 0, steps) ? std::optional(std::move(steps)) : std::nullopt;
}

std::optional<std::vector<Step>> StepsOf(std::string place, std::string line) {
  std::vector<Step> steps;
  return Append({std::move(place), std::move(line)}, {}, 0, steps) ? std::optional(std::move(steps))
                                                                   : std::nullopt;
}

std::string TakeWord(std::string& text) {
  // "hold 2 key w" gives "hold" and leaves "2 key w". A text of one word is left empty.
  const auto end = std::min(text.find(' '), text.size());
  std::string word = text.substr(0, end);
  text.erase(0, std::min(text.find_first_not_of(' ', end), text.size()));
  return word;
}
