/*
 * Starts a practice server for each test, asks it for files and faults, and checks what comes
 * back. Get sends one request and waits for its end before it returns, so a test's requests run
 * one after the other. A fault that one request orders stays pending until a later request or
 * connection meets it, so the order of the lines within a test matters.
 */
#include <gmock/gmock.h>

#include "engine/base/replace_file.h"
#include "engine/host/web.h"
#include "kit/practice_game.h"
#include "kit/temporary_folder.h"
#include "net/server_connector.h"
#include "practice/patch_files.h"

using namespace std::string_literals;

namespace {

class PatchServer : public TemporaryFolder, public PracticeGame {
 public:
  // The temporary folder is the first base class, so path is ready when PracticeGame receives it.
  PatchServer() : PracticeGame(path / "patch") {
    std::filesystem::create_directories(path / "patch/ui");
    ReplaceFile(path / "patch/ui/shop.unity3d", "123456789");
    ReplaceFile(path / "secret", "not to be served");
  }

  WebAnswer Get(const std::string& page, std::vector<std::string> headers = {}) {
    const auto call = SendWeb({.url = server.web.Url(page), .headers = std::move(headers)});
    EXPECT_TRUE(Soon([&] { return call->Finished(); }));
    return call->Answer();
  }
};

} // namespace

TEST_F(PatchServer, ServesTheFilesOfItsFolderAndNoOthers) {
  EXPECT_EQ(Get("/patch/ui/shop.unity3d").body, "123456789");
  // The third page carries the real path of a file that exists, so its 404 can't come from a
  // missing file.
  for (const std::string& page : {"/patch/ui"s, "/patch/none"s, "/patch/" + (path / "secret").string(), "/"s})
    EXPECT_EQ(Get(page).status, 404) << page;
  // From patch/ui two steps up lead to the parent of patch, where the constructor has put a file
  // of that name.
  EXPECT_FALSE(practice::PatchFile(path / "patch", "ui/../../secret"));
}

TEST_F(PatchServer, RefusesWhatAWebPageOfAnotherSiteSends) {
  for (const char* header : {"Host: example.org", "Origin: http://example.org", "Sec-Fetch-Site: cross-site"})
    EXPECT_EQ(Get("/misbehave/web?how=cut", {header}).status, 403) << header;
  EXPECT_TRUE(Get("/patch/ui/shop.unity3d", {"Sec-Fetch-Site: none"})
                  .Ok()); // complete, because the client opens this page
}

TEST_F(PatchServer, MisbehavesOnRequest) {
  EXPECT_EQ(Get("/misbehave/web?how=badly").status, 404);
  EXPECT_TRUE(Get("/misbehave/web?how=cut&answer=/patch/ui/shop.unity3d").Ok());
  EXPECT_FALSE(Get("/patch/ui/shop.unity3d").Ok());
  EXPECT_TRUE(Get("/patch/ui/shop.unity3d").Ok()); // the fault happens only once
  // A garbled answer keeps its length: nine digits come back as nine 0xFF bytes.
  EXPECT_TRUE(Get("/misbehave/web?how=garbled").Ok());
  // The fault hits this answer, not the answer to the request for the fault.
  EXPECT_EQ(Get("/patch/ui/shop.unity3d").body, std::string(9, '\xFF'));

  EXPECT_TRUE(Get("/misbehave/world?how=dropped").Ok());
  ServerConnector connector;
  connector.Join("127.0.0.1", server.world.Port());
  EXPECT_TRUE(Soon([&] { return connector.TakeEnd().has_value(); }));
}
