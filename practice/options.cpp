/*
 * Turns command line options into settings of the server. One table holds each option's name, help
 * text and action: ApplyOption searches it and runs the action at once, and DescribeOptions prints
 * it, so a new entry is enough for both. Because options act one after another, the later one wins
 * where two set the same field.
 */
#include "practice/options.h"

#include "practice/free_battle/free_battle.h"
#include "practice/memory/take_over.h"
#include "practice/practice_server.h"

namespace practice {
namespace {

struct Option {
  std::string_view name, meaning;
  // A plain function pointer, so the lambdas in the table can't capture anything. They get an
  // empty value if the option has none, and many ignore it.
  void (*apply)(PracticeServer& server, std::string_view value);
};

constexpr Option options[] = {
    {"--bots", "=COUNT sets how many bots walk about in each region",
     [](PracticeServer& server, std::string_view count) {
       // `atoi` needs a terminated text, which a string_view doesn't promise, hence the copy. A
       // missing value or one that isn't a number gives 0 bots.
       server.world.botCount = std::atoi(std::string(count).c_str());
     }},
    {"--captcha", "asks for a captcha at each sign-in",
     [](PracticeServer& server, std::string_view) { server.signIn.asksCaptcha = true; }},
    {"--captcha-at-heroes", "asks for a captcha in the hero selection",
     [](PracticeServer& server, std::string_view) { server.world.asksCaptchaAtHeroes = true; }},
    {"--captcha-in-play", "=SECONDS asks for a captcha after that much play",
     [](PracticeServer& server, std::string_view seconds) {
       server.world.secondsToCaptcha = std::atof(std::string(seconds).c_str());
     }},
    {"--days-ahead",
     "=DAYS moves the server's calendar ahead, to see another day's weekly trial; nothing is saved",
     [](PracticeServer& server, std::string_view days) {
       server.world.daysAhead = std::chrono::days(std::atoi(std::string(days).c_str()));
     }},
    {"--free-battle", "=1 keeps the free battle open, =0 closed; by default it opens every half hour",
     [](PracticeServer& server, std::string_view value) {
       // Only "0" closes it. The option without a value keeps it open, just like "=1".
       server.world.Of<BattleHours>().announced = value != "0";
     }},
    {"--korean", "gives worlds and bots Korean names; bots also speak Korean",
     [](PracticeServer& server, std::string_view) { server.realm.SpeakKorean(); }},
    {"--kw", "serves the edition KW, and has the clients play it",
     [](PracticeServer& server, std::string_view) { server.SetEdition(e_Server_Mode::KW); }},
    {"--newcomers", "greets each player as on the first visit (off in walks); --newcomers=0 greets nobody",
     [](PracticeServer& server, std::string_view value) { server.world.greetsNewcomers = value != "0"; }},
    {"--quests", "gives quests (off in walks)",
     [](PracticeServer& server, std::string_view) { server.world.givesQuests = true; }},
    {"--remember", "=FILE uses this save file instead of the usual one (walks save nothing by default)",
     [](PracticeServer& server, std::string_view file) {
       // A missing or empty file is accepted here. For other unusable files CanSaveIn logs the
       // reason, and this option then changes nothing.
       if (CanSaveIn(file, true)) server.RememberIn(file);
     }},
    {"--played", "clears all stages up to his level for \"Player 2\" (off in walks)",
     [](PracticeServer& server, std::string_view) { server.realm.veteransHavePlayed = true; }},
    {"--outdated", "rejects every client's version as outdated",
     [](PracticeServer& server, std::string_view) {
       server.signIn.versionResult = Receive_Client_Version_Check::wrongVersion;
     }},
    {"--closed", "tells clients that the server is under maintenance",
     [](PracticeServer& server, std::string_view) {
       // Shares its field with --outdated, so only the last of the two counts.
       server.signIn.versionResult = Receive_Client_Version_Check::underMaintenance;
     }},
    {"--blocked", "refuses every account",
     [](PracticeServer& server, std::string_view) { server.signIn.refusesAccounts = true; }},
    {"--withdrawn", "tells every account that its deletion was cancelled",
     [](PracticeServer& server, std::string_view) { server.signIn.cancelsWithdrawal = true; }},
};

} // namespace

bool ApplyOption(PracticeServer& server, std::string_view option) {
  const std::string_view name = option.substr(0, option.find('='));
  // Whole names are compared, so --captcha-in-play=60 isn't mistaken for --captcha.
  const auto found = std::ranges::find(options, name, &Option::name);
  if (found == std::end(options)) return false;
  // `substr` throws if it starts beyond the end, which `min` prevents: "--korean" has 8
  // characters, so it starts at 8 instead of 9 and gives "". "--bots=5" starts at 7 and gives "5".
  found->apply(server, option.substr(std::min(name.size() + 1, option.size())));
  return true;
}

std::string DescribeOptions() {
  std::string lines;
  for (const auto& [name, meaning, apply] : options) {
    // A value at the beginning of the meaning belongs to the name: --bots=COUNT.
    const std::size_t value = meaning.starts_with('=') ? meaning.find(' ') : 0;
    // The column is as wide as the longest entry, --captcha-in-play=SECONDS with 25 characters. A
    // longer one would push its meaning out of line.
    lines += fmt::format("  {:<25} {}\n", fmt::format("{}{}", name, meaning.substr(0, value)),
                         meaning.substr(value ? value + 1 : 0));
  }
  return lines;
}

} // namespace practice
