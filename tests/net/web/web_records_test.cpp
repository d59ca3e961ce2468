/*
 * Checks how web records become JSON and return from it, and how commands get their answers.
 * Records are built from the name of a shape, so the first test can walk through the shape lists
 * instead of naming each record. Answers come either from PacketProcess inside the program,
 * through a registered LocalChannel, or over HTTP from a WebServer that the test starts. The
 * remaining tests cover packed and enciphered texts and the positions of guild members.
 */
#include <gmock/gmock.h>

#include "engine/scene/object.h"
#include "kit/headless_game.h"
#include "kit/web_server.h"
#include "net/network_manager.h"
#include "net/web/command_kinds.h"
#include "net/web/http_utility.h"
#include "net/web/record_shapes.h"
#include "net/web/security.h"
#include "net/web/web_commands.h"
#include "net/web/web_record.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/records/packet_process.h"
#include "player/stats/character_status.h"

using nlohmann::json;
using testing::HasSubstr;

namespace {

// Writes a fresh record, reads that JSON into a second one and compares the JSON of both, so the
// record types need no comparison of their own. The trace adds the record's name to a failure.
template <class T>
void ExpectItReadsBack(const char* name) {
  SCOPED_TRACE(name);
  T record(name), read(name);
  const json written = JsonFields::Write(record);
  JsonFields::Read(written, read);
  EXPECT_EQ(JsonFields::Write(read), written);
}

json New(const char* name) {
  WebRecord record(name);
  return JsonFields::Write(record);
}

// A channel that adds nothing to WebCommands. It gives the test a component that can be added to a
// scene object and registered.
class LocalChannel : public WebCommands {
 public:
  static void Describe(Kind<LocalChannel>&) {}
};

using WebRecords = HeadlessGame;

} // namespace

TEST_F(WebRecords, AreWrittenWithTheirKeysAndReadBack) {
  // The first character of localAnswer decides: an empty text means that the command has no local
  // answer, and the shape is then tested as a ShapedEntity.
  for (const CommandShape& shape : CommandShapes())
    *shape.localAnswer ? ExpectItReadsBack<ShapedCommand>(shape.name)
                       : ExpectItReadsBack<ShapedEntity>(shape.name);
  for (const RecordShape& shape : ResultShapes()) ExpectItReadsBack<ShapedResult>(shape.name);
  for (const RecordShape& shape : PartShapes()) ExpectItReadsBack<WebRecord>(shape.name);

  // These are the values of untouched records. They differ by field, not just by type: in
  // RES_TRIAL_TOWER_INFO one list starts as [] and the other as null, and the two dates of the
  // shop package start in the years 1 and 1970.
  const struct {
    const char* name;
    const char* json;
  } cases[] = {
      {"REQ_BUY_SHOP_ITEM", R"({"ProductType":0,"IsTicket":false,"ProductID":0})"},
      {"REQ_SELL_SECRET_BOOK", R"({"SellIDs":null})"},
      {"REQ_STORY_STAGE_RESULT",
       R"({"StageID":0,"Score":0,"IsSuccess":0,"ReqTime":"01/01/0001 00:00:00","PauserTime":0})"},
      {"REQ_GuildEntity", R"({"guildIdx":0,"isMain":1})"},
      {"RES_TRIAL_TOWER_INFO",
       R"({"CurrentStage":0,"ClearStageList":[],"RewardStageList":null,"PlayTicket":0})"},
      {"RES_FRIEND_CHARACTER_INFO", R"({"SubCharacter":{"Key":null,"Value":null}})"},
      {"RES_GUILD_WAR_TOWER_SETTING", R"({"Towers":[],"Guardians":{}})"},
      {"RES_ShopPurchasePackageEntity",
       R"({"idx":0,"charIdx":0,"packageId":0,"maxCount":0,"currentCount":0,"getReward":0,)"
       R"("buyDate":"01/01/0001 00:00:00","completeDate":"01/01/1970 00:00:00"})"},
  };
  for (const auto& expected : cases)
    EXPECT_EQ(New(expected.name), json::parse(expected.json)) << expected.name;
  // A record inside another one is written with the same defaults as when it stands alone.
  EXPECT_EQ(New("RES_RankCombatMainDataContainer")["combatRankEntity"], New("RES_CombatRankEntity"));

  ShapedCommand buy("REQ_BUY_SHOP_ITEM"), sale("REQ_BUY_SHOP_SALE_ITEM");
  const json written = JsonFields::Write(buy);
  EXPECT_EQ(written["cmd"], 101);
  EXPECT_EQ(written["cmdString"], "BUY_SHOP_ITEM");
  EXPECT_TRUE(written["userid"].is_null());
  // Not every command carries its text: this one writes null where the one above writes
  // BUY_SHOP_ITEM.
  EXPECT_TRUE(JsonFields::Write(sale)["cmdString"].is_null());
}

// Reading is strict about kinds but ignores unknown keys such as "more". 3000000000 is refused
// because it exceeds 2147483647, the largest signed 32-bit number. Numbers aren't taken from
// texts, nor texts from numbers: VInfo wants ID as a number, while the entries of LevelUpChar here
// want it as a text.
TEST_F(WebRecords, RefuseValuesOfAnotherKind) {
  const struct {
    const char* name;
    const char* json;
    bool fits;
  } cases[] = {
      {"VInfo", R"({"ID":5,"more":[]})", true},
      {"VInfo", R"({"ID":3000000000})", false},
      {"VInfo", R"({"ID":"5"})", false},
      {"RES_GUILD_WAR_INFO", R"({"DefenceStatus":{"Ann":{"1":{"Key":"Bob","Value":[3,2]}}}})", true},
      {"RES_GUILD_WAR_INFO", R"({"DefenceStatus":{"Ann":{"1":{"Key":"Bob","Value":["3"]}}}})", false},
      {"RES_TEMP_RESULT", R"({"LevelUpChar":[{"ID":"7","value":1}]})", true},
      {"RES_TEMP_RESULT", R"({"LevelUpChar":[{"ID":7}]})", false},
  };
  for (const auto& tried : cases) {
    WebRecord record(tried.name);
    const json given = json::parse(tried.json);
    if (tried.fits)
      EXPECT_NO_THROW(JsonFields::Read(given, record)) << tried.json;
    else
      EXPECT_ANY_THROW(JsonFields::Read(given, record)) << tried.json;
  }
  EXPECT_THROW(WebRecord("REQ_NOTHING"), std::invalid_argument);
  // Field names are case-sensitive: VInfo has "ID" but no "id".
  EXPECT_THROW(WebRecord("VInfo")["id"], std::out_of_range);
}

TEST_F(WebRecords, AreAnsweredWithoutAServer) {
  NetworkManager::instance().UseNetwork = false;
  auto& heroes = UserInfo::instance().Account().Character;
  for (const std::int32_t id : {11, 12, 13}) heroes.push_back(std::make_shared<CharacterStatus>(id));
  LocalChannel& channel = NewObject("web").Add<LocalChannel>();
  PacketProcess::Register(channel);
  int answers = 0;
  json last;
  // The answer is returned right after Request, so this works only if the callback runs within
  // that call. Otherwise the caller would get the JSON of the previous answer, and the count of
  // answers at the end would show the gap.
  const auto ask = [&](std::shared_ptr<ShapedCommand> command) {
    channel.Request(command, [&](Ref_CmdResult code, const ShapedResult& result) {
      EXPECT_EQ(code, Ref_CmdResult::SUCCESS) << command->name;
      ++answers;
      ShapedResult copy = result;
      last = JsonFields::Write(copy);
    });
    return last;
  };
  int asked = 0;
  for (const CommandShape& shape : CommandShapes()) {
    if (!*shape.localAnswer) continue;
    // This goes to PacketProcess directly and not through the channel, so these calls don't add to
    // answers. An empty request has to be enough for each command.
    const CmdResult answer = PacketProcess::Answer(shape.localAnswer, "{}");
    EXPECT_EQ(answer.m_cmdResult, Ref_CmdResult::SUCCESS) << shape.name;
    ++asked;
  }
  // A fixed number, so that a lost local answer can't go unnoticed. It must change along with the
  // number of commands that have one.
  EXPECT_EQ(asked, 121);

  const auto start = std::make_shared<ShapedCommand>("REQ_STAGE_START_TIME");
  start->record["StartType"] = StageStartType::HEROCOMBAT;
  EXPECT_EQ(ask(start)["Start"], true);

  const auto stage = std::make_shared<ShapedCommand>("REQ_STORY_STAGE_START");
  stage->record["Stage"] = 1203;
  const json started = ask(stage);
  EXPECT_EQ(started["StageID"], 1203);
  EXPECT_EQ(started["Start"], true);
  EXPECT_EQ(started["Infos"], "");

  const json cleared = ask(std::make_shared<ShapedCommand>("REQ_STORY_STAGE_RESULT"));
  std::vector<std::pair<int, int>> gains;
  for (const json& gain : cleared["LevelUpChar"]) gains.emplace_back(gain["ID"], gain["Value"]);
  // A hero can appear more than once, and the order counts. Hero 11 gains 2 + 1, hero 12 gains 1 +
  // 2 and hero 13 gains 3 at once, so the five entries give each hero 3.
  EXPECT_THAT(gains, testing::ElementsAre(testing::Pair(11, 2), testing::Pair(12, 1), testing::Pair(11, 1),
                                          testing::Pair(12, 2), testing::Pair(13, 3)));
  EXPECT_EQ(cleared["LevelUpInfos"].size(), 3);
  EXPECT_EQ(cleared["CurrentStage"]["ID"], 201);

  // heroes refers to the account's own list, so this leaves the account with hero 11 alone. The
  // next command then yields two entries.
  heroes.resize(1);
  EXPECT_EQ(ask(std::make_shared<ShapedCommand>("REQ_TEMP_RESULT"))["LevelUpChar"].size(), 2);
  // One answer for each of the four calls of ask.
  EXPECT_EQ(answers, 4);
}

TEST_F(WebRecords, TravelInBlockingRequests) {
  std::string asked;
  // The server keeps the latest request in asked, so a request must be checked before the next one
  // is sent. Paths that begin with /lost get a 404, and all others get the same JSON.
  const WebServer server([&](const std::string& request) {
    asked = request;
    return request.starts_with("POST /lost") ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"
                                             : WebServer::Ok(R"({"result":1,"tokenID":"T"})");
  });
  ShapedCommand command("REQ_TEAM_INFO");
  // The path parts "a" and "b" are joined to /a/b behind the address. With a result type the call
  // returns the parsed body; without one, as further below, it returns the status.
  EXPECT_EQ(HttpUtility::HttpPost<LoginResult>(server.Url(""), command, {"a", "b"}).tokenID, "T");
  EXPECT_THAT(asked,
              testing::AllOf(testing::StartsWith("POST /a/b HTTP"), HasSubstr(R"("cmdString":"TEAM_INFO")")));
  EXPECT_EQ(HttpUtility::HttpPost(server.Url(""), command), 200);
  EXPECT_EQ(HttpUtility::HttpGet<LoginResult>(server.Url(""), {"c"}).tokenID, "T");
  std::string body;
  EXPECT_EQ(HttpUtility::HttpDelete(server.Url(""), "x", &body), 200);
  EXPECT_THAT(body, HasSubstr("tokenID"));
  // A 404 isn't returned as a status but thrown.
  EXPECT_THROW(HttpUtility::HttpPost(server.Url("/lost"), command), std::runtime_error);
}

TEST_F(WebRecords, ArePackedAndEnciphered) {
  // The round trip drops the blanks and the line break at both ends, but keeps the inner blank and
  // the Korean letters.
  EXPECT_EQ(HttpUtility::GZipFromString(HttpUtility::GZipToString("  길드 war \n")), "길드 war");
  EXPECT_EQ(HttpUtility::GZipFromString("H4sIAAAA"), std::nullopt);
  Security::keySource.clear();
  EXPECT_EQ(HttpUtility::SetEncryptGzip("text"), std::nullopt);
  Security::keySource = "key";
  const auto cipher = HttpUtility::SetEncryptGzip("text");
  ASSERT_TRUE(cipher);
  EXPECT_EQ(HttpUtility::GetDecryptGzip(*cipher), "text");
  // Text that can't be deciphered gives nullopt instead of an exception, just like text that can't
  // be unpacked.
  EXPECT_EQ(HttpUtility::GetDecryptGzip("no cipher"), std::nullopt);
}

TEST(GuildPositions, ComeFromTheNamesAndOrderTheMembers) {
  const auto order = [](json guild) {
    SetMemberPosition(guild);
    std::string members;
    for (const json& member : guild["Members"])
      members += fmt::format("{}{} ", member["nickname"].get<std::string>(), member["position"].get<int>());
    return members;
  };
  // The leader gets 2, a subleader 1 and others 0, and the members are sorted upwards by that
  // number. Of the two members named A, one gets the leader's 2 and the other stays at 0.
  EXPECT_EQ(order({{"GuildLeader", "A"},
                   {"SubLeaders", {"B"}},
                   {"Members",
                    {{{"nickname", "A"}}, {{"nickname", "B"}}, {{"nickname", "C"}}, {{"nickname", "A"}}}}}),
            "C0 A0 B1 A2 ");
  // Null lists are accepted and give no members.
  EXPECT_EQ(order({{"GuildLeader", "A"}, {"SubLeaders", nullptr}, {"Members", nullptr}}), "");
}
