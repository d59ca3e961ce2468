/*
 * Sends requests to a small local server and checks answers, errors, log lines, downloads and
 * cancelling. Respond() chooses a misbehaviour by path; for other paths the answer repeats the
 * request, so a test can read in the body what was sent. Fetch() turns the asynchronous SendWeb()
 * into a plain call by waiting for its callback.
 */
#include "engine/host/web.h"

#include "engine/base/log.h"
#include "engine/scene/assets.h"
#include "kit/temporary_folder.h"
#include "kit/wait_until.h"
#include "kit/web_server.h"

namespace {

std::string Respond(const std::string& request) {
  if (request.starts_with("GET /missing")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";
  if (request.starts_with("GET /moved"))
    return "HTTP/1.1 302 Found\r\nLocation: /here\r\nContent-Length: 0\r\n\r\n";
  // Promises 100 bytes and gives 4, so the transfer never becomes complete.
  if (request.starts_with("GET /cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
  if (request.starts_with("GET /silent")) return {};
  return WebServer::Ok(request);
}

class Web : public testing::Test {
 protected:
  // Sends a request and waits for its answer.
  WebAnswer Fetch(WebRequest request) {
    WebAnswer answer;
    bool done = false;
    const auto call = SendWeb(std::move(request), [&](const WebAnswer& came) {
      answer = came;
      done = true;
    });
    EXPECT_TRUE(WaitUntil([&] { return done; }));
    EXPECT_TRUE(call->Finished());
    return answer;
  }

  const WebServer server{&Respond};
  const TemporaryFolder folder;
};

} // namespace

TEST_F(Web, SendsMethodHeadersAndBody) {
  // The body names /here and not /moved, which shows that the redirect was followed and the header
  // was sent to the new address too.
  const auto get = Fetch({.url = server.Url("/moved"), .headers = {"X-Token: 7"}});
  EXPECT_TRUE(get.Ok()) << get.error;
  EXPECT_EQ(get.status, 200);
  EXPECT_THAT(get.body, testing::AllOf(testing::StartsWith("GET /here "), testing::HasSubstr("X-Token: 7")));

  const auto post = Fetch({.url = server.Url("/"), .method = "POST", .body = "검\0!"});
  EXPECT_THAT(post.body, testing::AllOf(testing::StartsWith("POST / "), testing::EndsWith("\r\n\r\n검")));

  const auto removed = SendWebAndWait({.url = server.Url("/x"), .method = "DELETE"});
  EXPECT_THAT(removed.body, testing::StartsWith("DELETE /x "));
}

TEST_F(Web, SaysWhyItFailed) {
  const auto missing = Fetch({.url = server.Url("/missing")});
  // An error status still delivers its status number and body, beside the error text.
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.body, "gone");
  EXPECT_EQ(missing.error, "HTTP status 404");
  EXPECT_THAT(Fetch({.url = server.Url("/silent"), .timeout = 0.05}).error, testing::HasSubstr("timed out"));
  EXPECT_THAT(Fetch({.url = "http://127.0.0.1:1/"}).error, testing::HasSubstr("connect"));
  EXPECT_NE(Fetch({.url = "no address"}).error, "");
  // Only web addresses are accepted; this endless file must be refused and not read.
  EXPECT_THAT(Fetch({.url = "file:///dev/zero"}).error, testing::HasSubstr("\"file\""));
  EXPECT_EQ(Fetch({.url = server.Url("/"), .mostBytes = 5}).error, "the answer is longer than 5 bytes");
  // /dev/null is no folder, so the target file can't be created and the request has to report
  // that.
  EXPECT_NE(Fetch({.url = server.Url("/"), .file = "/dev/null/x"}).error, "");
}

TEST_F(Web, LogsWhatItRefusesOnceAndWithoutTheQuery) {
  std::vector<std::string> lines;
  const LogSink before = SetLogSink([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
  SendWebAndWait({.url = "file:///dev/zero"});
  Fetch({.url = server.Url("/long?key=secret"), .mostBytes = 5});
  Fetch({.url = server.Url("/missing")});
  // The sink writes to a local list, so the former one has to be back before the list goes.
  SetLogSink(before);
  // Three requests leave two lines, because a 404 is an answer and not a refusal. The second line
  // goes on right after the path, so the query has been cut off.
  EXPECT_THAT(lines, testing::ElementsAre(testing::StartsWith("file:///dev/zero is refused"),
                                          testing::HasSubstr("/long is refused")));
}

TEST_F(Web, DownloadsAFileWholeOrNotAtAll) {
  const auto file = folder.path / "bundles" / "a.bundle";
  EXPECT_TRUE(Fetch({.url = server.Url("/a"), .file = file}).Ok());
  EXPECT_THAT(*ReadTextFile(file), testing::StartsWith("GET /a "));
  // Both failures aim at the file that is already there, whose old content must stay untouched.
  for (const auto* broken : {"/cut", "/missing"})
    EXPECT_FALSE(Fetch({.url = server.Url(broken), .file = file, .timeout = 0.05}).Ok());
  EXPECT_THAT(*ReadTextFile(file), testing::StartsWith("GET /a "));
  // One entry means that the broken downloads left no partial file behind.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);
}

TEST_F(Web, CancelsAndShowsProgress) {
  bool called = false;
  const auto call = SendWeb({.url = server.Url("/cut")}, [&](const WebAnswer&) { called = true; });
  ASSERT_TRUE(WaitUntil([&] { return call->Received() == 4; }));
  // 4 of the 100 promised bytes have come: 4 / 100 = 0.04.
  EXPECT_FLOAT_EQ(call->Progress(), 0.04f);
  call->Cancel();
  EXPECT_TRUE(call->Finished());
  EXPECT_EQ(call->Answer().error, "cancelled");
  // Once the test holds the last reference, the transfer has let go of the call and can't run the
  // callback later. Only then does it mean something that the callback wasn't called.
  ASSERT_TRUE(WaitUntil([&] { return call.use_count() == 1; }));
  EXPECT_FALSE(called);
}

TEST(Url, AValueCanAddNothingToItsQuery) {
  // Characters with a meaning in an address are escaped, and the Korean letter becomes its three
  // UTF-8 bytes EA B0 80. Letters, digits and the hyphen stay.
  EXPECT_EQ(EscapeForUrl("a-1&b=/ #가"), "a-1%26b%3D%2F%20%23%EA%B0%80");
  EXPECT_EQ(EscapeForUrl({}), "");
}
