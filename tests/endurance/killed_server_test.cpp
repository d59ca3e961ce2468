// Two players trade with a practice server that runs as a separate program, and is killed repeatedly at
// random moments. After a restart, the server's state must be one that it had sent to both players at the
// same moment, at most some seconds before. KILLS=200 kills it more often.
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <random>

#include <nlohmann/json.hpp>

#include "kit/temporary_folder.h"
#include "kit/wire_player.h"
#include "protocol/content/quests.h"
#include "protocol/field/moves.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/hero_look.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/auction.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"

using Clock = std::chrono::steady_clock;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The first two are item numbers, used for selling, offering and enchanting. The third is a shop
// entry, sent as m_nShopID, so it can't stand in for the potion's item number.
constexpr std::uint32_t potion = 54001001, scroll = 53001001, boughtPotion = 23001;

// Holds the server process for the test. Start and End must alternate, and process is 0 whenever
// no child has to be reaped. The destructor kills a server that is still running because a failed
// assertion or an exception ended the test early.
class KilledServer : public HeadlessGame {
 protected:
  ~KilledServer() override {
    if (process != 0) End(SIGKILL);
  }

  // Spawns the server and learns its port from the settings file that appears afterwards. Each
  // start uses the same folder, so a new process can find what a killed one had stored there.
  void Start() {
    // The server is expected one folder above that of the test program: for /build/tests/killed
    // this gives /build.
    const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    std::string program = build / "practice_server", settings = folder.path / "settings.json";
    // A file left by the previous process would end the wait below at once, and give that
    // process's port.
    std::filesystem::remove(settings);
    std::string bots = "--bots=0", newcomers = "--newcomers=0", battle = "--free-battle=0";
    char* words[] = {program.data(), settings.data(), bots.data(), newcomers.data(), battle.data(), nullptr};
    // Must precede the spawn, because the child receives a copy of environ.
    setenv("XDG_DATA_HOME", folder.path.c_str(), 1);
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    posix_spawn_file_actions_addopen(&quiet, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    ASSERT_EQ(posix_spawn(&process, program.c_str(), &quiet, nullptr, words, environ), 0);
    posix_spawn_file_actions_destroy(&quiet);
    ASSERT_TRUE(Soon([&] { return std::filesystem::exists(settings); }, 120));
    const auto written = nlohmann::json::parse(std::ifstream(settings));
    const std::string address = written["serverUrlList"];
    // Takes what follows the first colon: "host:7001" gives 7001.
    port = static_cast<std::uint16_t>(std::stoi(address.substr(address.find(':') + 1)));
  }
  // Signals the server and blocks until it is gone, so that two servers never share the folder.
  // Call it only while process isn't 0, since kill would then signal the test's own process group.
  // Clearing process keeps the destructor from signalling a number that may belong to another
  // process by then.
  void End(int signal) {
    kill(process, signal);
    waitpid(std::exchange(process, 0), nullptr, 0);
  }

  // Members are destroyed after the destructor's body, so the server is dead before its folder
  // goes.
  TemporaryFolder folder;
  pid_t process = 0;
  std::uint16_t port = 0;
};

// A player who requests all his data after each action.
class Trader {
 public:
  // Signs in and returns once the hero has arrived. The nickname names a new hero only if the
  // account has none; after a restart, the hero that was saved is selected instead.
  Trader(std::uint16_t port, const std::string& account, const std::string& nickname)
      : player(port, account), partner(nickname == "Bori" ? "Veteran" : "Bori") {
    const auto heroes = player.CheckIn();
    if (heroes.info.empty()) {
      player.AskForHero(E_CHARACTER::BOW, nickname);
    } else {
      Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
      choice.nCharacter = heroes.lastCharType;
      player.world.Send(choice);
    }
    player.world.Await(SM_MAP_WEB_ENTER);
    player.Arrive();
  }

  // Sends all requests at once and joins the relevant answers to one text, which can be compared
  // across restarts. The server's time offset is asked for last: its answer marks the end, which
  // relies on answers coming in the order of the requests.
  std::string Belongings() {
    player.world.Send(Request_LobbyInfo(LOBBY_CM_LOBBYINFO));
    player.world.Send(Request_Quest_Info(CM_QUEST_INFO));
    player.world.Send(Request_Guild_Info(CM_GUILD_INFO));
    for (const std::uint8_t box : {1, 2, 3}) {
      Request_Post_List mail(CM_POST_LIST);
      mail.nPostType = box;
      player.world.Send(mail);
    }
    player.world.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
    std::string belongings;
    for (bool isOver = false; !isOver;) {
      std::vector<FrameCutter::Message> messages;
      const auto hasCome = [&] { return !(messages = player.world.connector.TakeMessages()).empty(); };
      // An assertion macro can't be used here, because a fatal one needs a function that returns
      // void.
      if (!HeadlessGame::Soon(hasCome)) throw std::runtime_error("the server is silent");
      for (const auto& message : messages) {
        belongings += Relevant(message);
        isOver |= WorldMap_SM_Protocol{MessageId(message)} == SM_SERVER_GMTOFF;
      }
    }
    return belongings;
  }

  // Sends one of nine random requests and doesn't wait for the answer. Call Belongings afterwards
  // to read what came of it, and beforehand, because it fills the list of pieces to enchant.
  void Act(std::mt19937& chance) {
    const auto amount = static_cast<std::uint16_t>(1 + chance() % 9);
    switch (chance() % 9) {
      case 0: {
        Request_Shop_Buy buy(CM_SHOP_BUY);
        buy.m_nShopVersion = 1;
        buy.m_nShopID = boughtPotion;
        buy.m_nShopType = ShopType::NORMAL;
        buy.m_nPayType = 1;
        buy.m_nBuyQty = amount;
        return player.world.Send(buy);
      }
      case 1: {
        Request_Inven_Count_SellItem sell(CM_INVEN_COUNT_SELLITEM);
        sell.info = {potion, amount};
        return player.world.Send(sell);
      }
      case 2: {
        Request_Inven_Equip_Enchant enchant(CM_INVEN_EQUIP_ENCHANT);
        if (!pieces.empty()) enchant.info = {pieces[chance() % pieces.size()], {scroll}};
        return player.world.Send(enchant);
      }
      case 3: {
        Request_Post_Send_Msg letter(CM_POST_SEND_MSG);
        letter.send_msg = {partner, "For you", amount};
        return player.world.Send(letter);
      }
      case 4: {
        Request_Post_Read letter(CM_POST_READ);
        // Counts from 1 for each Trader, so after a restart the same letters are requested again.
        letter.nPostIdx = ++lettersRead;
        return player.world.Send(letter);
      }
      case 5: {
        Request_Quest_Progress quest(CM_QUEST_PROGRESS);
        quest.questID = 11001 + chance() % 3;
        quest.npcID = 9001;
        return player.world.Send(quest);
      }
      case 6: {
        Request_Guild_Regist guild(CM_GUILD_REGIST);
        // There are only nine names, Moss1 to Moss9, so names soon repeat.
        guild.m_GuildRegist = {"Moss" + std::to_string(amount), 1, "B", "", ""};
        return player.world.Send(guild);
      }
      case 7: {
        Request_Guild_Donation gift(CM_GUILD_DONTATION);
        gift.nDonationType = static_cast<std::uint32_t>(WealthType::Gold);
        gift.nDonationQty = amount * 1000u;
        return player.world.Send(gift);
      }
      default: {
        Request_AuctionRegister offer(CM_AUCTION_REGISTER);
        offer.sinfo.nItemDb = potion;
        offer.sinfo.nItemQty = amount;
        offer.sinfo.nUserSellPrice = 1'000'000; // too expensive for any buyer
        return player.world.Send(offer);
      }
    }
  }

 private:
  // Removes values that differ from one moment to the next.
  std::string Relevant(const FrameCutter::Message& message) {
    // Heroes and guilds are reduced to a few decoded values, five kinds of lists are kept byte by
    // byte, and other messages yield an empty text.
    const WorldMap_SM_Protocol id{MessageId(message)};
    if (id == LOBBY_SM_HERO_LOADINFO) {
      Receive_Lobby_HeroDetailInfo load(id);
      Decode(load, message);
      const auto& hero = load.detailInfo;
      return fmt::format("{} gold, {} crystals, {} rubies, {} experience\n", hero.nCharGold,
                         hero.crytal_green, hero.crytal_red, hero.charTotalExp);
    }
    if (id == SM_GUILD_INFO) {
      Receive_Guild_Info guild(id);
      Decode(guild, message);
      return fmt::format("guild {} {}, {} gold\n", guild.m_GuildInfo.guildIdx, guild.m_GuildInfo.name,
                         guild.m_GuildInfo.guild_gold);
    }
    // There is no return here: the list also goes into the text below, because its id is among the
    // whole ones.
    if (id == SM_INVEN_EQUIP_INFO) {
      Receive_Inven_Equip_Info list(id);
      Decode(list, message);
      pieces.clear();
      for (const auto& piece : list.m_list) pieces.push_back(piece.uniqueID);
    }
    constexpr std::array whole{SM_INVEN_EQUIP_INFO, SM_INVEN_COUNT_INFO, SM_INVEN_SKILLBOOK_INFO,
                               SM_QUEST_INFO, SM_POST_LIST};
    if (std::ranges::count(whole, id) == 0) return {};
    std::string text = NameOf(id) + ":";
    for (const std::uint8_t byte : ByteView(message).subspan(PACKETHEADER::size))
      text += fmt::format(" {}", byte);
    return text + "\n";
  }

  WirePlayer player;
  std::string partner;
  std::vector<std::uint64_t> pieces;
  std::uint64_t lettersRead = 0;
};

// The veteran's text comes first in both, whoever was asked first. Otherwise equal states would
// differ as texts.
struct Told {
  Clock::time_point at;
  std::string both;
};

} // namespace

TEST_F(KilledServer, KnowsWhatItHasToldAtOneMomentShortlyBefore) {
  // A killed server may lose the players' last actions, but at most those of this time. It is long, because
  // the machine may be busy.
  constexpr std::chrono::seconds mostLost(10);
  const char* asked = std::getenv("KILLS");
  // Without KILLS, the seed is fixed, so each run draws the same numbers.
  std::mt19937 chance(asked ? std::random_device()() : 1);
  std::vector<Told> told;
  std::set<std::string> states;
  constexpr std::size_t leastDeeds = 10; // in each round
  // Save both heroes first. Otherwise the first kill could lose the new one, and no earlier answer has that
  // state.
  Start();
  Trader(port, "Player 1", "Bori");
  // Unlike SIGKILL, this signal can be caught, so the server can save before it ends.
  End(SIGTERM);
  // With 3 kills to check there are four rounds, for 3, 2, 1 and 0: the first has no earlier
  // states to compare with.
  for (int kills = asked ? std::atoi(asked) : 3; kills >= 0; --kills) {
    Start();
    Trader veteran(port, "Player 2", "Veteran"), newcomer(port, "Player 1", "Bori");
    // First ask the player who has acted: when his answer arrives, the action is finished for both.
    const auto look = [&](Trader& first) {
      Trader& second = &first == &veteran ? newcomer : veteran;
      const std::string his = first.Belongings(), others = second.Belongings();
      told.push_back({Clock::now(), &first == &veteran ? his + others : others + his});
    };
    // Leaves told empty for this round, and keeps what the killed server had told.
    const std::vector<Told> before = std::exchange(told, {});
    look(veteran);
    if (!before.empty()) {
      // Searches from the end, so that a state that occurred twice counts with its latest time.
      // The base of a reverse iterator lies one past its element: a match at index 4 gives 5, and
      // no match gives begin.
      const auto same = std::ranges::find(before | std::views::reverse, told.front().both, &Told::both);
      ASSERT_NE(same.base(), before.begin()) << "lost or doubled, with " << kills << " kills left:\n"
                                             << told.front().both << "but before:\n"
                                             << before.back().both;
      // If the last state was told at second 20 and the matching one at 13, then 7 seconds were
      // lost, which passes.
      EXPECT_LT(before.back().at - same->at, mostLost);
    }
    const auto end = Clock::now() + std::chrono::milliseconds(chance() % 5000);
    // Goes on until the time is up and ten states are told. The look after the restart is one of
    // them, so at least nine actions follow.
    while (Clock::now() < end || told.size() < leastDeeds) {
      Trader& trader = chance() % 2 ? veteran : newcomer;
      trader.Act(chance);
      look(trader);
    }
    // The last answers are already recorded, so told holds each state that the players could have
    // seen together.
    End(SIGKILL);
    for (const Told& each : told) states.insert(each.both);
  }
  EXPECT_GT(states.size(), leastDeeds); // otherwise, nothing was traded
}
