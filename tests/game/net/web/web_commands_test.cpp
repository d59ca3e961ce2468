/*
 * Checks the channel that sends web commands one after another and hands each answer to its
 * caller. Echo commands go to a small local server, or to a handler in the client when the network
 * is off, and Ask records each result code with the returned text. A login supplies the token for
 * the later addresses and the seed for the command numbers. The failure tests share
 * NetworkManager's isReconnecting flag, which they must reset themselves.
 */
#include "net/web/web_commands.h"

#include <gmock/gmock.h>

#include "engine/base/crypto.h"
#include "engine/scene/object.h"
#include "kit/headless_game.h"
#include "kit/web_server.h"
#include "net/network_manager.h"
#include "net/web/security.h"

using testing::ElementsAre;

namespace {

struct REQ_ECHO : REQ_BASE {
  REQ_ECHO(std::string text) : REQ_BASE(WebCmd::REQUEST_QUEST_INFO), text(std::move(text)) {}
  void Fields(JsonFields& io) override {
    // The base class has to add its fields too, since the server's echo reads "cmd" and "seq" from
    // the same object.
    REQ_BASE::Fields(io);
    io("text", text);
  }
  std::string text;
};

struct RES_ECHO : RES_BASE {
  void Fields(JsonFields& io) override {
    RES_BASE::Fields(io);
    io("text", text);
  }
  std::string text;
};

class WebChannel : public WebCommands {
 public:
  static void Describe(Kind<WebChannel>&) {}
};

class WebCommandsTest : public HeadlessGame {
 public:
  // Adds "CODE text" to the answers. A failed command has an empty text, which leaves the space at
  // the end, as in "CONNECT_ERROR ".
  void Ask(const std::string& text) {
    channel.Request<RES_ECHO>(std::make_shared<REQ_ECHO>(text),
                              [this](Ref_CmdResult code, const RES_ECHO& echo) {
                                answers.push_back(NameOf(code) + " " + echo.text);
                              });
  }

  WebChannel& channel = NewObject("web").Add<WebChannel>();
  std::vector<std::string> answers;
};

// Answers with the content of the command, and records its number.
std::string Echo(const std::string& request, std::vector<std::int32_t>& numbers) {
  // The body begins after the blank line that ends the HTTP headers, hence the 4 for its two line
  // ends.
  const auto body = FromBase64(std::string_view(request).substr(request.find("\r\n\r\n") + 4));
  const auto command = nlohmann::json::parse(body->begin(), body->end());
  numbers.push_back(command["seq"]);
  const nlohmann::json data = {{"text", command["text"]}};
  // The data is JSON kept as a string inside the outer JSON, so it is dumped once by itself and
  // again with the envelope. The whole is then put into Base64.
  const nlohmann::json answer = {{"cmd", command["cmd"]}, {"cmdResult", 0}, {"data", data.dump()}};
  return WebServer::Ok(ToBase64(BytesOf(answer.dump())));
}

} // namespace

TEST_F(WebCommandsTest, GoOutOneByOneInTheirSession) {
  std::vector<std::int32_t> numbers;
  std::vector<std::string> paths;
  const WebServer server([&](const std::string& request) {
    paths.push_back(request.substr(0, request.find(" HTTP")));
    // The token T replaces "7:me" in the later paths, and the 5 seeds the numbers. The field
    // "extra" is one the client doesn't know and must pass over.
    if (request.starts_with("GET")) return WebServer::Ok(R"({"result":0,"tokenID":"T","data":5,"extra":1})");
    return Echo(request, numbers);
  });
  bool begun = false;
  channel.Login(server.Url(""), "7", "me", [&](const LoginResult&) { begun = true; });
  ASSERT_TRUE(InTime([&] { return begun; }));
  Ask("one");
  Ask("two");
  ASSERT_TRUE(InTime([&] { return answers.size() == 2; }));
  EXPECT_THAT(answers, ElementsAre("SUCCESS one", "SUCCESS two"));
  EXPECT_THAT(paths, ElementsAre("GET /Contents/7:me/", "POST /Contents/T/", "POST /Contents/T/"));
  std::mt19937 sequence(5);
  // The generator gives unsigned 32-bit values, while the numbers travel signed, so large ones
  // turn negative.
  for (const std::int32_t number : numbers) EXPECT_EQ(number, static_cast<std::int32_t>(sequence()));
}

TEST_F(WebCommandsTest, AreForgottenWhenASessionBegins) {
  std::vector<std::int32_t> numbers;
  const WebServer server([&](const std::string& request) {
    return request.starts_with("GET") ? WebServer::Ok(R"({"tokenID":"T"})") : Echo(request, numbers);
  });
  channel.m_url = server.Url("");
  // This command waits without a session, and the login below must discard it. The second login
  // likewise replaces the first, so only the last callback's command is answered.
  Ask("before");
  channel.Login(server.Url(""), "7", "other", [this](const LoginResult&) { Ask("of the other"); });
  channel.Login(server.Url(""), "7", "me", [this](const LoginResult&) { Ask("after"); });
  ASSERT_TRUE(InTime([&] { return !answers.empty(); }));
  EXPECT_THAT(answers, ElementsAre("SUCCESS after"));
}

TEST_F(WebCommandsTest, TellWhenNoServerAnswers) {
  const WebServer silent([](const std::string&) { return ""; });
  channel.m_url = silent.Url("");
  Ask("late");
  // Still nothing after 19 seconds, but a timeout after 21, so the limit lies between the two.
  Wait(19);
  EXPECT_TRUE(answers.empty());
  Wait(2);
  EXPECT_THAT(answers, ElementsAre("SERVER_TIMEOUT "));
  // The timeout has set the flag. It is checked and cleared in one step, because a command asked
  // while it is set would get no answer.
  EXPECT_TRUE(std::exchange(NetworkManager::instance().isReconnecting, false));
  // Nothing is expected to listen on port 1. The failure of the first command must not leave the
  // second one waiting.
  channel.m_url = "http://127.0.0.1:1";
  Ask("lost");
  Ask("next");
  ASSERT_TRUE(InTime([&] { return answers.size() == 3; }));
  EXPECT_EQ(answers[1], "CONNECT_ERROR ");
  EXPECT_EQ(answers[2], "CONNECT_ERROR ");
  // Two commands are asked, but the count only goes from 3 to 4: the one asked on the way to the
  // sign-in is dropped without an answer.
  Ask("on the way to the sign-in");
  NetworkManager::instance().isReconnecting = false;
  Ask("after it");
  ASSERT_TRUE(InTime([&] { return answers.size() == 4; }));

  channel.m_url = silent.Url("");
  Ask("given up");
  Frame(2);
  NetworkManager::instance().isReconnecting = true;
  channel.Retry();
  // This is longer than the timeout, and still no fifth answer may come, not even after the retry.
  Wait(21);
  EXPECT_EQ(answers.size(), 4);
  NetworkManager::instance().isReconnecting = false;
}

TEST_F(WebCommandsTest, GoOnAfterAnswersThatCannotBeRead) {
  const std::string deep = std::string(10'000, '[') + std::string(10'000, ']');
  // Each body fails at a later step: no Base64, no JSON inside, JSON nested 10,000 deep, and at
  // last a readable envelope whose data can't be parsed.
  const std::vector<std::string> bodies{"<html>!", ToBase64(BytesOf("{no")), ToBase64(BytesOf(deep)),
                                        ToBase64(BytesOf(R"({"cmdResult":0,"data":"{no"})"))};
  std::size_t asked = 0;
  // Each command takes the next body, so a command sent twice would shift the rest.
  const WebServer server([&](const std::string&) { return WebServer::Ok(bodies.at(asked++)); });
  channel.m_url = server.Url("");
  for (const std::string& body : bodies) Ask(body.substr(0, 4));
  ASSERT_TRUE(InTime([&] { return answers.size() == bodies.size(); }));
  EXPECT_THAT(answers, testing::Each("SERVER_RESPONSE_IS_NULL "));
}

TEST_F(WebCommandsTest, AreAnsweredByTheClientWhenItPlaysAlone) {
  NetworkManager::instance().UseNetwork = false;
  Ask("nobody");
  channel.Register(WebCmd::REQUEST_QUEST_INFO,
                   [](const std::string& json) { return CmdResult{Ref_CmdResult::SUCCESS, json, {}}; });
  Ask("myself");
  // No frame passes in between: without the network the answer comes within the request itself.
  // The handler returns the request's own JSON, from which the echo reads its text.
  EXPECT_THAT(answers, ElementsAre("UNDEFINED_REQUEST ", "SUCCESS myself"));
}

TEST_F(WebCommandsTest, TellEntitiesWhatTheyAnswer) {
  NetworkManager::instance().UseNetwork = false;
  channel.Register(WebCmd::GUILD_WAR_ENTRY,
                   [](const std::string&) { return CmdResult{Ref_CmdResult::NOW_BATTLE, "why", {}}; });
  // An entity receives the command and the raw data, here not even JSON, although the result is no
  // success.
  channel.Request<RES_BASEEntity>(std::make_shared<REQ_BASE>(WebCmd::GUILD_WAR_ENTRY),
                                  [this](Ref_CmdResult, const RES_BASEEntity& entity) {
                                    answers.push_back(NameOf(entity.cmd) + " " + entity.data);
                                  });
  EXPECT_THAT(answers, ElementsAre("GUILD_WAR_ENTRY why"));
}

TEST(Security, EnciphersWithTheDigestsOfItsSettings) {
  Security::keySource = "key";
  Security::startSource = "start";
  EXPECT_EQ(Security::Encrypt("hello"), "qgMqMlRWK0GYH0UVudJDJg==");
  // The cipher works on blocks of 16 bytes, so the 5 letters come back with 11 zeros that Decrypt
  // doesn't remove.
  EXPECT_EQ(Security::Decrypt("qgMqMlRWK0GYH0UVudJDJg=="), "hello" + std::string(11, '\0'));
  // The last text is proper Base64, but its four characters make only 3 bytes, which is no whole
  // block.
  for (const auto* text : {"", "*", "YWJj"}) EXPECT_THROW(Security::Decrypt(text), std::invalid_argument);
}
