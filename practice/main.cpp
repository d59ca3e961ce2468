#include <chrono>
#include <thread>

#include <nlohmann/json.hpp>

#include "engine/base/game_time.h"
#include "engine/base/replace_file.h"
#include "engine/scene/assets.h"
#include "practice/options.h"
#include "practice/practice_server.h"
#include "practice/world/news.h"

namespace {

constexpr const char* usage = R"(A small server to play and test against: practice_server SETTINGS [OPTION...]
  SETTINGS    the file to which it writes what a client needs: client --settings SETTINGS
)";

} // namespace

int main(int count, char** words) {
  const std::vector<std::string_view> options(words + 1, words + count);
  SetAssetFolders({"assets"}); // for the tables
  practice::PracticeServer server(std::filesystem::path(words[0]).replace_filename("patch"));
  const auto apply = std::bind_front(practice::ApplyOption, std::ref(server));
  if (options.empty() || options[0].starts_with('-') ||
      !std::all_of(options.begin() + 1, options.end(), apply)) {
    fmt::print(stderr, "{}{}", usage, practice::DescribeOptions());
    return 2;
  }
  if (const auto error = ReplaceFile(options[0], server.ClientSettings().dump(2))) {
    LogError("{}: can't be written: {}", options[0], error.message());
    return 1;
  }
  LogInformation("The practice server runs. It misbehaves on request: curl '{}'",
                 server.web.Url("/misbehave/world?how=late&answer=SM_ACCOUNT_CHARACTER_LIST&seconds=5"));
  LogInformation("It tells all who play of {}: curl '{}'", practice::NewsNames(),
                 server.web.Url("/tell/mail"));
  for (double last = RealTime();;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const double now = RealTime();
    server.Update(now - std::exchange(last, now));
  }
}
