// The client's real connections and handlers against the practice server. The test replaces the windows.
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "engine/host/web.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/entry_manager.h"
#include "kit/event_recorder.h"
#include "kit/window_game.h"
#include "kit/wire_player.h"
#include "net/chat_packet_manager.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/server_requests.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum practice::Fault::Kind;

namespace {

// Runs the client's own singletons against the practice server. Messages of the world connection
// land in `heard` and lines of the chat in `lines`, both filled by hooks. Await and Reads remove
// what they have looked at, so a later check sees what is left or came afterwards.
class Session : public PracticeGame {
 public:
  Session() {
    SceneObject& windows = NewObject("title");
    windows.SurviveSceneChanges();
    StartHub();
    EntryManager& entry = windows.Add<EntryManager>();
    entry.SetEnabled(false); // there is no title to show
    entry.ChangeComponent(std::make_unique<EntryLoginWOS>());
    network.userId = "player";
    Chat_PacketManager::instance->SetPacketProcess([this](const auto& packet) { HandleChat(*packet); });
  }

  static WorldMap_PacketManager& Manager() { return *WorldMap_PacketManager::instance; }

  // Records a message before the client handles it, so a test can also await one that the client
  // doesn't act on. May be called again for another sign-in.
  void Connect() {
    EntryManager::TCP_Net_Setting();
    Manager().SetPacketProcess([this](const auto& packet) {
      heard.push_back(packet);
      // Don't pass this message on, or the town would take over the connection.
      if (packet->protocol != SM_MAP_WEB_ENTER) Manager().DefaultPacketProcess(packet);
    });
  }

  // The list of worlds has to be there before one can be chosen. Ids count from 1: 2 is
  // `lst_world[1]`, Cedar, and 99 names no world.
  void ChooseWorld(int id) {
    Connect();
    Await(SM_WORLD_INFOS);
    CommonMethod::SendServerSelect(id, "");
  }

  void EnterWorld() {
    ChooseWorld(1);
    Await(SM_ACCOUNT_CHARACTER_LIST);
  }

  void CreateHero(const std::string& nickname) {
    Request_Character_create request(CM_CHARACTER_CREATE);
    request.info = {.nCharacter = static_cast<std::uint32_t>(E_CHARACTER::Macho), .wstrNickName = nickname};
    Manager().SendPacket(request);
  }

  // Waits for the next message of that id that the client handles. Drops it, and all before it.
  template <class Message = ReceivePacket>
  Message Await(WorldMap_SM_Protocol id) {
    // Searches anew on each call, as `heard` may grow while Soon waits and an old iterator would
    // then be invalid.
    const auto find = [&] { return std::ranges::find(heard, id, &ReceivePacket::protocol); };
    if (!Soon([&] { return find() != heard.end(); }))
      throw std::runtime_error("no " + NameOf(id) + " has come");
    // Copies before the erase below, which may free the packet. The cast to a reference throws if
    // the id came with another type than `Message`.
    const Message message = dynamic_cast<const Message&>(**find());
    // With A, B, C in the list, awaiting B leaves C. Awaiting A after that fails, so tests must
    // await in the order of arrival.
    heard.erase(heard.begin(), find() + 1);
    return message;
  }

  static bool IsAsked(EXIT_POPUP_TYPE type) {
    InTime([] { return ShownExitPopup() != EXIT_POPUP_TYPE::NONE; });
    return TakeExitPopup() == type;
  }

  // Accepts the offer to reconnect.
  void ExpectToComeBackTo(WorldMap_SM_Protocol place) {
    Manager().DefaultReconnect();
    EXPECT_EQ(Await<Receive_Account_Reconnect>(LOBBY_SM_ACCOUNT_RECONNECT).result, 0);
    Await(place);
    EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
  }

  // Answers the server's two prompts, first with a check-in and then with a request to enter the
  // channel. A new connection runs through the same steps, so "entered" appears again after a cut.
  void HandleChat(const ChatReceivePacket& packet) {
    Chat_PacketManager& chat = *Chat_PacketManager::instance;
    if (packet.protocol == Chat_SM_Protocol::SM_ACCOUNT_READY_TO_CHECK_IN)
      chat.SendAccountCheckinRequest(Chat_CM_Protocol::REQUEST_ACCOUNT_CHECKIN);
    if (packet.protocol == Chat_SM_Protocol::SM_CHAT_READY_TO_CHANNEL_ENTER)
      chat.SendPacket(Request_ChatChannelEnter(Chat_CM_Protocol::CM_CHAT_CHANNEL_ENTER));
    if (packet.protocol == Chat_SM_Protocol::SM_CHAT_CHANNEL_ENTER) lines.push_back("entered");
    if (const auto* line = dynamic_cast<const Receive_ChatChannel*>(&packet))
      lines.push_back(line->user_nickname + ": " + line->chat_msg);
  }

  // Compares the whole list, so a second line beside the expected one fails too. The list is
  // emptied even if the line is wrong.
  bool Reads(const std::string& line) {
    return InTime([this] { return !lines.empty(); }) && std::exchange(lines, {}) == std::vector{line};
  }

  NetworkManager& network = NetworkManager::instance();
  std::vector<std::shared_ptr<ReceivePacket>> heard;
  std::vector<std::string> lines; // lines of the chat
};

} // namespace

TEST_F(Session, LeadsThroughTheQueueToTheHeroesAndIntoTheWorld) {
  ChooseWorld(2);
  ASSERT_EQ(network.lst_world.size(), 5u);
  EXPECT_EQ(network.lst_world[1].worldname, "Cedar");
  // Frame(1, 1) passes one second, in which the queue moves up by one: the distance shrinks from 3
  // to 2 to 1, and then the list of heroes comes.
  for (const unsigned ahead : {3, 2, 1}) {
    const auto queue = Await<Receive_Waitqueue_info>(SM_WAITQUEUE_INFO);
    EXPECT_EQ(queue.nMySequence - queue.nCurrentSequence, ahead);
    EXPECT_EQ(network.worldMap_Lobby_Port, server.signIn.Port());
    Frame(1, 1);
  }
  EXPECT_THAT(Await<Receive_Account_Character_List>(SM_ACCOUNT_CHARACTER_LIST).info, IsEmpty());
  EXPECT_EQ(network.worldMap_Lobby_Port, server.world.Port());

  CreateHero("아루");
  Await(SM_CHARACTER_CREATE);
  EXPECT_EQ(Await<Receive_Map_Web_Enter>(SM_MAP_WEB_ENTER).regionCode, 2100u);

  // The next sign-in offers the world that was chosen last, and lists the heroes by their slots.
  network.userId = "player";
  Connect();
  Await(SM_WORLD_INFOS);
  ASSERT_EQ(network.lst_account_world.size(), 1u);
  EXPECT_EQ(network.lst_account_world[0].nickname, "Cedar");
  CommonMethod::SendServerSelect(2, "");
  Wait(4); // in the queue
  const auto heroes = Await<Receive_Account_Character_List>(SM_ACCOUNT_CHARACTER_LIST);
  EXPECT_EQ(heroes.nickName, "아루");
  ASSERT_EQ(heroes.info.size(), 4u);
  EXPECT_EQ(heroes.info[1].characterType, heroes.lastCharType);
  Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
  choice.nCharacter = heroes.info[3].characterType;
  Manager().SendPacket(choice);
  Await(SM_MAP_WEB_ENTER);
}

TEST_F(Session, AnotherHeroEntersTheWorldOverANewConnection) {
  EnterWorld();
  CreateHero("Aru");
  Await(SM_MAP_WEB_ENTER);
  Request_Channel_Change change(CM_HERO_CHARACTER_CHANGE);
  // The hero change reuses the packet of the channel change: `channelID` carries the type of the
  // hero.
  change.channelID = static_cast<std::uint32_t>(E_CHARACTER::BOW);
  Manager().SendPacket(change);
  Await(SM_HERO_CHARACTER_CHANGE);
  Wait(1);
  Await(LOBBY_SM_ACCOUNT_CHECKIN);
  Await(SM_MAP_WEB_ENTER);
  EXPECT_EQ(WirePlayer(server, "player").CheckIn().lastCharType, change.channelID);
}

TEST_F(Session, SignsInOnceTheCaptchaIsSolved) {
  server.signIn.asksCaptcha = true;
  Connect();
  const std::string key = Await<Receive_Captcha_Key>(SM_CAPTCHA_KEY).captchaKey;
  const auto call = SendWeb({.url = GameSetting::GetInstance().captchaUrl +
                                    "/captcha-bin/v1/ncaptcha?key=" + key + "&X-NCP-APIGW-API-KEY-ID=any"});
  ASSERT_TRUE(Soon([&] { return call->Finished(); }));
  const auto picture = DecodeBitmap(BytesOf(call->Answer().body));
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->pixels, server.realm.captchas.Picture(key)->pixels);
  // Two empty pictures would be equal as well, so at least one pixel must be 0.
  EXPECT_THAT(picture->pixels, testing::Contains(0));
  EXPECT_THAT(network.lst_world, IsEmpty());

  Request_Captcha_UserInput answer(CM_CAPTCHA_USERINPUT);
  answer.userInput = server.realm.captchas.Solution(key).value();
  Manager().SendPacket(answer);
  Await(SM_WORLD_INFOS);
}

TEST_F(Session, TwoPlayersChatAlsoAfterTheChatWasCut) {
  EnterWorld();
  CreateHero("Aru");
  ASSERT_TRUE(Reads("entered"));
  WirePlayer other(server, "other");
  other.JoinChat("보리");

  Request_ChatChannel line(Chat_CM_Protocol::CM_CHAT_CHANNEL);
  line.chat_message = "안녕, who hunts?";
  Chat_PacketManager::instance->SendPacket(line);
  const auto read = other.chat.Expect<Receive_ChatChannel>(Chat_SM_Protocol::SM_CHAT_CHANNEL);
  EXPECT_EQ(read.user_nickname + ": " + read.chat_msg, "Aru: 안녕, who hunts?");
  line.chat_message = "I do";
  other.chat.Send(line);
  // An echo of the player's own message would stand in `lines` first and fail this check.
  EXPECT_TRUE(Reads("보리: I do"));

  // The next chat line triggers the cut and is lost with it. The client connects again by itself,
  // which "entered" proves, and the repeated line arrives over the new connection.
  server.chat.Misbehave({cut, "SM_CHAT_CHANNEL"});
  other.chat.Send(line);
  ASSERT_TRUE(Reads("entered"));
  other.chat.Send(line);
  EXPECT_TRUE(Reads("보리: I do"));
}

TEST_F(Session, ComesBackWhenCutInTheMiddleOfAMessageAndKeepsThoseBefore) {
  EnterWorld();
  // Armed before the request, which gets two answers: SM_CHARACTER_CREATE arrives whole,
  // SM_MAP_WEB_ENTER only in part.
  server.world.Misbehave({cut, "SM_MAP_WEB_ENTER"});
  CreateHero("Aru");
  ASSERT_TRUE(IsAsked(EXIT_POPUP_TYPE::RECONNECT));
  Await(SM_CHARACTER_CREATE);
  EXPECT_THAT(heard, IsEmpty());
  ExpectToComeBackTo(SM_MAP_WEB_ENTER);
}

TEST_F(Session, StaysWhileTheServerKeepsItAliveAndComesBackAfterASilence) {
  EnterWorld();
  const double interval = practice::WorldService::keepAliveInterval;
  // Runs for twice the longest silence that the client bears. If a keep-alive didn't end the
  // silence, the offer to reconnect would show in the check below.
  for (double passed = 0; passed < 2 * WorldMap_PacketManager::maxKeepAliveTime; passed += interval) {
    Frame(1, interval);
    Await(SM_SYS_KEEPALIVE);
  }
  server.world.Misbehave({silent});
  // The last keep-alive has just been handled, so the silence starts here: one second before the
  // limit nothing may show, and IsAsked lets the rest pass.
  Frame(1, WorldMap_PacketManager::maxKeepAliveTime - 1);
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
  ASSERT_TRUE(IsAsked(EXIT_POPUP_TYPE::RECONNECT));
  EXPECT_TRUE(Logged("the server has been silent"));
  ExpectToComeBackTo(SM_ACCOUNT_CHARACTER_LIST);
}

TEST_F(Session, TriesAgainWhileItIsRefusedAndGivesUpAtLast) {
  ExpectError("given up after 3 tries");
  EnterWorld();
  // Arms the refusal first, then drops the connection with the next answer, so that the reconnect
  // is refused for `seconds`. An ASSERT in here leaves only the lambda, not the test.
  const auto lockOut = [this](double seconds) {
    server.world.Misbehave({refused, "", seconds});
    server.world.Misbehave({dropped, "SM_HERO_CHARACTER_LIST"});
    Manager().SendPacket(Request_CharacterList(CM_HERO_CHARACTER_LIST));
    ASSERT_TRUE(Soon([] { return ShownExitPopup() != EXIT_POPUP_TYPE::NONE; }));
    ASSERT_TRUE(IsAsked(EXIT_POPUP_TYPE::RECONNECT));
    // Otherwise the second call would find the "Connection refused" of the first.
    log.clear();
    Manager().DefaultReconnect();
    ASSERT_TRUE(Soon([this] { return Logged("Connection refused"); }));
  };
  // A refusal of one second ends before the three tries are used up, one of 1000 seconds outlasts
  // them.
  lockOut(1);
  ASSERT_TRUE(InTime([] { return ClientNetwork::Instance().WorldMap_IsConnect(); }));
  Await(LOBBY_SM_ACCOUNT_RECONNECT);
  lockOut(1000);
  EXPECT_TRUE(IsAsked(EXIT_POPUP_TYPE::RECONECT_FAIL));
}

TEST_F(Session, WaitsForALateAnswerAndKeepsTheOrder) {
  server.world.Misbehave({late, "LOBBY_SM_ACCOUNT_CHECKIN", 8});
  ChooseWorld(1);
  Await(LOBBY_SM_SERVER_READY);
  // The delay has begun once this is logged: after 7 of its 8 seconds nothing may have been
  // handled, neither the late answer nor one behind it.
  ASSERT_TRUE(Soon([this] { return Logged("LOBBY_SM_ACCOUNT_CHECKIN is late"); }));
  Frame(1, 7);
  EXPECT_FALSE(Soon([this] { return !heard.empty(); }, 0.1));
  Frame(1, 1);
  // The check-in must come before the list: were it the other way round, this Await would drop the
  // list and the next would fail.
  Await(LOBBY_SM_ACCOUNT_CHECKIN);
  Await(SM_ACCOUNT_CHARACTER_LIST);
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
}

TEST_F(Session, GoesOnBehindAGarbledAnswerAndAMissingOne) {
  EnterWorld();
  // Each fault uses up one answer: of three requests the first is answered with garbage, the
  // second not at all, the third properly.
  server.world.Misbehave({garbled, "SM_HERO_CHARACTER_LIST"});
  server.world.Misbehave({missing, "SM_HERO_CHARACTER_LIST"});
  for (int i = 0; i < 3; ++i) Manager().SendPacket(Request_CharacterList(CM_HERO_CHARACTER_LIST));
  // Its answer comes last and marks the end, so the count below is final: one list of heroes and
  // the offset.
  Manager().SendPacket(RequestServerGmtOffset(CM_SERVER_GMTOFF));
  ASSERT_TRUE(Soon([this] { return !heard.empty() && heard.back()->protocol == SM_SERVER_GMTOFF; }));
  EXPECT_EQ(heard.size(), 2u);
  EXPECT_TRUE(Logged("Dropped a SM_HERO_CHARACTER_LIST"));
}

TEST_F(Session, SaysWhyARequestWasRefusedAndWhyItWasSentAway) {
  NewObject("TableManager").Add<TableManager>();
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenTooltip, "tooltip");
  // The refusal leaves the connection open, so the next choice is sent over it without another
  // Connect.
  ChooseWorld(99);
  Await(SM_ERROR);
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre("tooltip: 존재하지 않는 월드입니다."));

  CommonMethod::SendServerSelect(1, "");
  Await(SM_ACCOUNT_CHARACTER_LIST);
  WirePlayer(server, "player").CheckIn();
  EXPECT_EQ(Await<Receive_Disconnect_info>(SM_DISCONNECT_INFO).nCode, 10);
  Wait(1);
  EXPECT_FALSE(ClientNetwork::Instance().WorldMap_IsConnect());
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE); // no offer to reconnect
}

TEST(Realm, SpeaksKoreanWhenAskedTo) {
  practice::Realm realm;
  EXPECT_EQ(realm.worlds[0].info.wstrWorldName, "Birch");
  realm.SpeakKorean();
  EXPECT_EQ(realm.worlds[0].info.wstrWorldName, "자작나무");
  // The lookup takes the text with its placeholder unfilled, as the name stands elsewhere in the
  // Korean sentence. A text without a translation, like "Player 2", comes back unchanged.
  EXPECT_EQ(realm.InItsTongue("Good day, {}!"), "{}님, 안녕하세요!");
  EXPECT_EQ(realm.InItsTongue("Player 2"), "Player 2");
}
