// Sends every message of the game and chat servers in a valid form, but with random values. The client may
// log errors, and may leave the scene, but must neither crash nor hang.
//   LIES=50           random messages for each id, and number of runs that change real messages
//   LIE_SEED=7        other random values
//   LIE_SECONDS=120   duration of each run that changes real messages
//   LIES_FROM=172533  begins at that message id, and prints each id
#include <random>

#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "features/chat/ui_chatting.h"
#include "features/party/ui_party_mmo.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/hero/lost_items.h"
#include "kit/monster_game.h"
#include "kit/stage_game.h"
#include "net/send_request.h"
#include "practice/guilds/guilds.h"
#include "practice/service.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/chat_messages.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/social_popups.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/way_point_window.h"

namespace {

using enum eEventDelegate;

// Mixes ids that the client knows with ids that it can't know, so that some messages pass the first check.
class Liar : public Codec {
 public:
  Liar(std::uint32_t seed, std::vector<std::uint32_t> present) : random(seed), present(std::move(present)) {}

  void FixedUtf8(std::string& text, std::size_t bytes) override { text = Words().substr(0, bytes); }
  void Skip(std::size_t) override {}
  void Compressed(const std::function<void(Codec&)>& fields) override { fields(*this); }

 protected:
  template <class T>
  T OneOf(std::initializer_list<T> choices) {
    return choices.begin()[random() % choices.size()];
  }

  std::string Words() { return OneOf<const char*>({"", "Veteran", "{0} {9} %s [ff", "../.."}); }

  std::uint64_t Whole(std::size_t width) {
    const std::uint64_t highestBit = std::uint64_t{1} << (8 * width - 1);
    switch (random() % 8) {
      case 0:
      case 1:
        return random() % 12;
      case 2:
        return OneOf<std::uint64_t>({0, highestBit - 1, highestBit, ~std::uint64_t{0}});
      case 3:
        return random();
      case 4:
      case 5:
        return width < 4 ? random() % 4 : present[random() % present.size()];
      default: // ids of classes, items, currencies, skills, buffs, regions and stages
        return OneOf<std::uint64_t>({10101001, 10103001, 11011001, 54001001, 50000001, 50000002, 1001, 1401,
                                     3106, 3404, 3413, 8, 20003, 2001, 2100, 4001, 101, 301});
    }
  }

  bool Writes() const override { return false; }
  void Number(void* value, std::size_t width) override {
    const std::uint64_t whole = Whole(width);
    std::memcpy(value, &whole, width);
  }
  void Real(float& value) override {
    using Limits = std::numeric_limits<float>;
    value = OneOf({0.0f, 1.0f, -1.0f, 100.0f, 103.0f, 1e-30f, Limits::max(), Limits::lowest(),
                   Limits::infinity(), Limits::quiet_NaN()});
  }
  void Length(void* value, std::size_t width) override {
    const auto length = OneOf<std::uint64_t>({0, 1, 1, 2, 3, 13});
    std::memcpy(value, &length, width);
  }
  void Units(std::string& text, std::size_t fixedBytes, bool) override {
    text = fixedBytes == 0 ? Words() : Words().substr(0, fixedBytes / 2 - 1);
  }

  std::mt19937_64 random;
  const std::vector<std::uint32_t> present; // object ids of the heroes in the scene
};

// Changes a few fields of a real message, and keeps the lengths of its lists.
class Fibber final : public Liar {
 public:
  using Liar::Liar;

  void FixedUtf8(std::string& text, std::size_t bytes) override {
    if (Fibs()) Liar::FixedUtf8(text, bytes);
  }

  // Returns false if the message wasn't changed.
  bool Bend(const auto& messages, Bytes& bytes, unsigned oneIn) {
    if (random() % oneIn != 0) return false;
    servermode = GameSetting::GetInstance().servermode;
    const auto message = messages.MakeReply(MessageId(bytes));
    if (!message || !Decode(*message, bytes, servermode)) return false;
    rarity = 1 + bytes.size() / 16;
    message->Layout(*this);
    const auto bent = Encode(*message, servermode);
    if (!bent || std::exchange(bytes, *bent) == *bent) return false;
    LogInformation("Lies in a {}", NameOf(message->protocol));
    return true;
  }

 private:
  bool Fibs() { return random() % rarity == 0; }

  bool Writes() const override { return true; }
  void Number(void* value, std::size_t width) override {
    if (Fibs()) Liar::Number(value, width);
  }
  void Real(float& value) override {
    if (Fibs()) Liar::Real(value);
  }
  void Length(void*, std::size_t) override {}
  void Units(std::string& text, std::size_t fixedBytes, bool terminated) override {
    if (Fibs()) Liar::Units(text, fixedBytes, terminated);
  }

  std::size_t rarity = 1;
};

// Each of these structs enters a scene, and returns the object ids of the heroes there.

struct InTown : TownGame {
  std::vector<std::uint32_t> Enter() {
    SetUp();
    other = Neighbour("Bo");
    return {Hero()->objectID, Client("Bo").player->location.objectId};
  }
  void TestBody() override {}
  std::unique_ptr<WirePlayer> other;
};

struct InField : MonsterGame {
  std::vector<std::uint32_t> Enter() {
    SetUp();
    return {HeroId(), Stranger("Bo", {102, 102})->location.objectId, Puppet(wolf)->objectID};
  }
  void TestBody() override {}
};

struct InStage : StageGame {
  std::vector<std::uint32_t> Enter() {
    SetUp();
    Start(101);
    return {0};
  }
  void TestBody() override {}
};

// Sends the message while a window about the same topic is open, each time another window.
struct AtWindows : InTown {
  using Opener = std::function<void(AtWindows&)>;
  static Opener Menu(eEventDelegate entry) {
    return [entry](AtWindows&) { UI_MainCategory::instance->ExecuteEvent(entry); };
  }
  static Opener DebugCommand(const char* name) {
    return [name](AtWindows& game) { practice::RunDebugCommand(game.server.world, name); };
  }
  static const std::vector<std::pair<std::string_view, std::vector<Opener>>> topics;
  // Returns null for a message without a window.
  static const std::vector<Opener>* WindowsFor(std::string_view message) {
    const auto found = std::ranges::find_if(
        topics, [=](const auto& topic) { return message.find(topic.first) != std::string_view::npos; });
    return found == topics.end() ? nullptr : &found->second;
  }
  static bool Handles(std::string_view message) { return WindowsFor(message) != nullptr; }

  std::vector<std::uint32_t> Enter() {
    auto present = InTown::Enter();
    practice::RunDebugCommand(server.world, "guild-leader");
    practice::Player& leader = *Client().player;
    present.push_back(static_cast<std::uint32_t>(leader.guild.lock()->id));
    present.push_back(static_cast<std::uint32_t>(leader.key));
    for (const auto& stack : leader.Leader().bag.stacks | std::views::keys)
      present.push_back(static_cast<std::uint32_t>(stack));
    return present;
  }
  void Prepare(std::string_view message) {
    AllClose();
    Frame(2, 0.1);
    // An earlier message may have removed the hero, and led the player to the sign-in.
    if (server.world.Playing().empty() || !UI_Party_mmo::instance) return;
    practice::RunDebugCommand(server.world, "guild-leader");
    const auto& windows = *WindowsFor(message);
    windows[opened++ % windows.size()](*this);
    Frame(4, 0.1);
  }
  std::size_t opened = 0;
};

const decltype(AtWindows::topics) AtWindows::topics{
    {"GUILD",
     {Menu(GUILDMANAGER_MYGUILD), Menu(GUILDWAR_STRENGTH),
      [](AtWindows&) { UI_Shortcut_MMO::instance->OnClickGuildRaid(); }}},
    {"CASTLE",
     {DebugCommand("castle-auction"),
      [](AtWindows&) {
        SendRequest(Request_CastleWarApplicationBasicInfo(
            WorldMap_CM_Protocol::CM_CASTLE_WAR_APPLICATION_BASIC_INFO));
      }}},
    {"FREEBATTLE", {[](AtWindows&) { Open(Page::FreeBattle); }}},
    {"PARTY",
     {DebugCommand("party-invitation"), [](AtWindows&) { UI_Party_mmo::instance->OnClickBtn_Party(); }}},
    {"FRIEND", {Menu(FRIEND)}},
    {"POST", {[](AtWindows&) { CommonMethod::CreateEventOpenMail(); }}},
    {"SHOP", {Menu(STORE), Menu(PASS_SHOP), Menu(COSTUME)}},
    {"AUCTION", {Menu(EXCHANGE_MARKET)}},
    {"FT_", {Menu(EXCHANGE_MARKET)}},
    {"AWAREHOUSE", {[](AtWindows&) { Open(Page::Storage); }}},
    {"RESTOREBOX", {[](AtWindows&) { AskForLostItems(); }}},
    {"INVEN", {Menu(EQUIPMENT), Menu(NORMAL_MAKE_ITEM), Menu(SKILL)}},
    {"SKILL", {Menu(SKILL), Menu(SKILL_PASSIVE)}},
    {"VEHICLE", {Menu(VEHICLE)}},
    {"TITLE", {Menu(CALL_TITLE)}},
    {"RANK", {Menu(RANK)}},
    {"EVENT", {Menu(EVENT), Menu(DAILYBOOK)}},
    {"ACHIEVEMENT", {Menu(ACHIEVEMENT)}},
    {"BOOK", {Menu(COLLECTION_BOOK), Menu(ITEM_COLLECTION_BOOK), Menu(JOURNAL_ITEM_BOOK)}},
    {"WAYPOINT", {[](AtWindows&) { WayPointWindow::instance->OpenWayPointUI(); }}},
    {"HERO", {Menu(EQUIPMENT), Menu(UPGRADE_CLASS)}},
};

// Sends the message while the chat is open in each of its sizes.
struct InChat : InTown {
  static const auto& Messages() { return ChatMessages(); }
  void Prepare(std::string_view) {
    static constexpr void (UI_Chatting::* sizes[])() = {
        &UI_Chatting::OnClick_ShowChat_Big, &UI_Chatting::OnClick_ChangeGlobalChat,
        &UI_Chatting::OnClick_ChangeDetailChat, &UI_Chatting::OnClick_ShowChat_Small};
    (*UI_Chatting::instance.*sizes[resized++ % std::size(sizes)])();
    Frame(1, 0.1);
  }
  std::size_t resized = 0;
};

template <class Scene>
class Lies {
 public:
  void SendAllLies() {
    AllowErrors("");
    const std::uint32_t first = Setting("LIES_FROM", 0);
    for (const auto& [id, make] : Messages().replies) {
      if (id < first) continue;
      const std::string name = NameOf(make()->protocol);
      if constexpr (requires { Scene::Handles(name); })
        if (!Scene::Handles(name)) continue;
      if (first != 0) std::cerr << "lies " << id << ' ' << name << std::endl;
      for (std::uint32_t lie = Setting("LIES", 3); lie > 0; --lie) SendLie(*make(), id * 1000 + lie);
      ASSERT_FALSE(testing::Test::HasFatalFailure());
    }
    std::cout << told << " lies told\n";
    EXPECT_GT(told, 0);
  }

 private:
  static const auto& Messages() {
    if constexpr (requires { Scene::Messages(); })
      return Scene::Messages();
    else
      return WorldMessages();
  }
  void Say(ReceivePacket& message) { game->server.world.Send(game->Client(), message); }
  void Say(ChatReceivePacket& message) { game->server.chat.SendTo(*game->Client().player, message); }

  bool Stands() {
    return game && mark && !std::ranges::empty(game->server.world.Playing()) &&
           game->server.world.Playing().front().player->nickname == "Veteran";
  }

  void SendLie(auto& message, std::uint32_t seed) {
    if (!Stands()) {
      game.reset();
      present = game.emplace().Enter();
      mark = NewObject("GoesWithTheScene");
    }
    if constexpr (requires { game->Prepare(""); }) game->Prepare(NameOf(message.protocol));
    if (!Stands()) return;
    Liar liar(seed ^ Setting("LIE_SEED", 0) * 0x9E3779B9, present);
    message.Layout(liar);
    if (!Encode(message)) return; // the message's counts contradict each other
    Say(message);
    game->Frame(1, 0.1);
    ++told;
  }

  std::optional<Scene> game;
  Ref<SceneObject> mark;
  std::vector<std::uint32_t> present;
  int told = 0;
};

// Separate suites, so that they run at the same time.
TEST(LiesInTown, NeitherCrashNorHang) {
  Lies<InTown>().SendAllLies();
}

TEST(LiesInAField, NeitherCrashNorHang) {
  Lies<InField>().SendAllLies();
}

TEST(LiesInAStage, NeitherCrashNorHang) {
  Lies<InStage>().SendAllLies();
}

TEST(LiesAtWindows, NeitherCrashNorHang) {
  Lies<AtWindows>().SendAllLies();
}

TEST(LiesInChat, NeitherCrashNorHang) {
  Lies<InChat>().SendAllLies();
}

constexpr int usualSeed = 14; // the outing of this seed is a stage of the story

// Many answers are only read after a request, or only make sense after other messages. So these tests change
// real answers.
class HalfTruths : public MonsterGame, public testing::WithParamInterface<int> {
 protected:
  void SetUp() override {
    AllowErrors("");
    if (Setting("MONKEY_DIARY", 0)) SetLogSink({});
    server.world.daysAhead = std::chrono::days(4); // on a Sunday both weekly trials are open
    if (GetParam() % 5 == 0) PlayInKw();
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(GetParam() % 4));
    fibber.emplace(GetParam(), std::vector{Client().player->location.objectId});
  }
  void TearDown() override {
    std::cout << told << " lies told\n";
    if (GetParam() == usualSeed) EXPECT_GT(told, 0); // on other outings, there may be no messages to change
  }

  void LieInOneOf(unsigned answers) {
    const auto lieIn = [&](practice::ServicePorts& service, const auto& messages) {
      service.tamper = [this, answers, &messages](Bytes& answer) {
        told += fibber->Bend(messages, answer, answers);
      };
    };
    lieIn(server.world, WorldMessages());
    lieIn(server.chat, ChatMessages());
    lieIn(server.signIn, WorldMessages());
  }

  std::optional<Fibber> fibber;
  int told = 0;
};

TEST_P(HalfTruths, InAHunt) {
  ASSERT_TRUE(TravelTo(meadow, {50, 50}));
  Tap("UI_InGameAction/Auto");
  LieInOneOf(2);
  Frame(400, 0.05);
}

TEST_P(HalfTruths, OnAnOuting) {
  Monkey monkey(server, GetParam());
  monkey.makesTrouble = false;
  monkey.account = 1; // the veteran's
  const std::size_t count = Monkey::outings.size();
  const Monkey::Outing& outing = Monkey::outings[GetParam() % count];
  ASSERT_TRUE(monkey.GoHome());
  if (GetParam() / count % 2 == 1) LieInOneOf(4); // lie on the way, too, which may end the outing early
  ASSERT_TRUE(monkey.Follow(outing) || GetParam() != usualSeed);
  LieInOneOf(1);
  if (InGameManager::instance) {
    Frame(120, 0.05);
    StageGame::Win();
    Frame(120, 0.05);
  }
  monkey.Romp(Setting("LIE_SECONDS", 10));
  monkey.GoHome(10);
  server.world.tamper = server.chat.tamper = server.signIn.tamper = nullptr;
  EXPECT_TRUE(monkey.GoHome()) << "but has to stay in " << Monkey::Sight();
}

const int firstSeed = Setting("LIE_SEED", usualSeed);
INSTANTIATE_TEST_SUITE_P(Seeds, HalfTruths, testing::Range(firstSeed, firstSeed + Setting("LIES", 1)));

} // namespace
