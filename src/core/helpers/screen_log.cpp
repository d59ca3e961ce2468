/*
 * Keeps two sets of lines and draws them as two columns: the running log on the left, keyed lines
 * on the right. Texts builds both anew from the stored lines at each call.
 */
#include "core/helpers/screen_log.h"

#include "engine/drawing/camera.h"

COMPONENT(ScreenLog);

namespace {

constexpr std::size_t mostLines = 30;
constexpr Color black{0, 0, 0, 1};

} // namespace

void ScreenLog::AddLog(const std::string& line) {
  logs.push_back(line);
  // One line is added per call, so removing one is enough to keep the limit.
  if (logs.size() > mostLines) logs.pop_front();
}

void ScreenLog::ClearLog() {
  logs.clear();
  keyLogs.clear();
}

std::vector<OverlayText> ScreenLog::Texts() const {
  std::string lines, keyed;
  for (auto line = logs.rbegin(); line != logs.rend(); ++line) lines += *line + "\n";
  // Keyed lines have no limit; each key takes one line until it is removed.
  for (const auto& [key, line] : keyLogs) keyed += key + " : " + line + "\n";

  const glm::ivec2 screen = ScreenSize();
  const int size = OverlayFontSize();
  std::vector<OverlayText> texts;
  const auto write = [&](const std::string& text, float x, TextAlign align,
                         std::initializer_list<Vec2> edges) {
    // The black copies, shifted by 1, come before the text itself and give it an edge that stays
    // readable on bright scenes.
    for (const Vec2& way : edges)
      texts.push_back({{x + way.x, 200 + way.y, 300, 300}, text, size, align, black});
    texts.push_back({{x, 200, 300, 300}, text, size, align});
  };
  write(lines, 50, TextAlign::Left, {{1, 1}, {-1, -1}});
  // The box is 300 wide, so 350 leaves a margin of 50, as on the left.
  write(keyed, static_cast<float>(screen.x - 350), TextAlign::Right, {{1, 1}, {-1, -1}, {1, -1}, {-1, 1}});
  return texts;
}
