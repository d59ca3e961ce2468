#include <chrono>
#include <thread>

#include <nlohmann/json.hpp>

#include "engine/base/game_time.h"
#include "engine/base/replace_file.h"
#include "practice/practice_server.h"

namespace {

constexpr const char* usage = R"(A small server to play and test against: practice_server SETTINGS [--captcha]
  SETTINGS    the file to which it writes what a client needs: client --settings SETTINGS
  --captcha   asks for a captcha at each sign-in
)";

} // namespace

int main(int count, char** words) {
  const std::vector<std::string_view> options(words + 1, words + count);
  const bool asksCaptcha = options.size() == 2 && options[1] == "--captcha";
  if ((options.size() != 1 && !asksCaptcha) || options[0].starts_with('-')) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  practice::PracticeServer server("practice/patch");
  server.signIn.asksCaptcha = asksCaptcha;
  if (const auto error = ReplaceFile(options[0], server.ClientSettings().dump(2))) {
    LogError("{}: can't be written: {}", options[0], error.message());
    return 1;
  }
  LogInformation("The practice server runs. It misbehaves on request: curl '{}'",
                 server.web.Url("/misbehave/world?how=late&answer=SM_ACCOUNT_CHARACTER_LIST&seconds=5"));
  for (double last = RealTime();;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const double now = RealTime();
    server.Update(now - std::exchange(last, now));
  }
}
