#include "practice/options.h"

#include "practice/free_battle/free_battle.h"
#include "practice/practice_server.h"

namespace practice {
namespace {

struct Option {
  std::string_view name, meaning;
  void (*apply)(PracticeServer& server, std::string_view value);
};

constexpr Option options[] = {
    {"--bots", "lets so many bots stroll in each region: --bots=0",
     [](PracticeServer& server, std::string_view count) {
       server.world.botCount = std::atoi(std::string(count).c_str());
     }},
    {"--captcha", "asks for a captcha at each sign-in",
     [](PracticeServer& server, std::string_view) { server.signIn.asksCaptcha = true; }},
    {"--captcha-at-heroes", "asks for one where the player chooses a hero",
     [](PracticeServer& server, std::string_view) { server.world.asksCaptchaAtHeroes = true; }},
    {"--captcha-in-play", "=SECONDS asks for one after so much play",
     [](PracticeServer& server, std::string_view seconds) {
       server.world.secondsToCaptcha = std::atof(std::string(seconds).c_str());
     }},
    {"--days-ahead", "=DAYS sets its calendar so far ahead, for another day's weekly trial",
     [](PracticeServer& server, std::string_view days) {
       server.world.daysAhead = std::chrono::days(std::atoi(std::string(days).c_str()));
     }},
    {"--free-battle", "=1 holds it without end, =0 never; else it comes each half hour",
     [](PracticeServer& server, std::string_view value) {
       server.world.Of<BattleHours>().announced = value != "0";
     }},
    {"--korean", "gives its worlds and people Korean names, and has them speak it",
     [](PracticeServer& server, std::string_view) { server.realm.SpeakKorean(); }},
    {"--kw", "serves clients of edition KW",
     [](PracticeServer& server, std::string_view) { server.SetEdition(e_Server_Mode::KW); }},
    {"--newcomers",
     "greets each player as on a first visit, which walks leave out otherwise; --newcomers=0: nobody",
     [](PracticeServer& server, std::string_view value) { server.world.greetsNewcomers = value != "0"; }},
    {"--quests", "gives quests, which walks leave out otherwise",
     [](PracticeServer& server, std::string_view) { server.world.givesQuests = true; }},
    {"--remember", "=FILE keeps there what lasts, not where it usually does; walks forget it otherwise",
     [](PracticeServer& server, std::string_view file) { server.RememberIn(file); }},
    {"--played", "has \"Player 2\" know all stages up to his level, which walks leave out otherwise",
     [](PracticeServer& server, std::string_view) { server.realm.veteransHavePlayed = true; }},
    {"--outdated", "calls each client's version wrong",
     [](PracticeServer& server, std::string_view) {
       server.signIn.versionResult = Receive_Client_Version_Check::wrongVersion;
     }},
    {"--closed", "is under maintenance",
     [](PracticeServer& server, std::string_view) {
       server.signIn.versionResult = Receive_Client_Version_Check::underMaintenance;
     }},
    {"--blocked", "refuses each account",
     [](PracticeServer& server, std::string_view) { server.signIn.refusesAccounts = true; }},
    {"--withdrawn", "tells each account that its deletion is called off",
     [](PracticeServer& server, std::string_view) { server.signIn.cancelsWithdrawal = true; }},
};

} // namespace

bool ApplyOption(PracticeServer& server, std::string_view option) {
  const std::string_view name = option.substr(0, option.find('='));
  const auto found = std::ranges::find(options, name, &Option::name);
  if (found == std::end(options)) return false;
  found->apply(server, option.substr(std::min(name.size() + 1, option.size())));
  return true;
}

std::string DescribeOptions() {
  std::string lines;
  for (const Option& option : options) lines += fmt::format("  {:<20} {}\n", option.name, option.meaning);
  return lines;
}

} // namespace practice
