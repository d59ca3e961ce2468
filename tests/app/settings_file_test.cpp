/*
 * Checks that RenewSettings reads the file given to TakeSettings once more, so that a new port,
 * here 2000 after 1000, is used.
 */
#include "app/connection/settings_file.h"

#include <fstream>

#include "kit/headless_game.h"
#include "kit/temporary_folder.h"
#include "net/network_manager.h"

TEST_F(HeadlessGame, TheTitleKnowsTheNewPortOfAServerThatHasRestarted) {
  const TemporaryFolder folder;
  const auto file = folder.path / "practice.json";
  const auto write = [&file](const char* port) {
    // Opening the stream empties the file, so the new port replaces the old one.
    std::ofstream(file) << R"({"serverUrlList": "127.0.0.1:)" << port << "\"}";
  };
  write("1000");
  ASSERT_TRUE(TakeSettings(file));
  EXPECT_EQ(NetworkManager::instance().url(), "127.0.0.1:1000");
  write("2000");
  RenewSettings();
  EXPECT_EQ(NetworkManager::instance().url(), "127.0.0.1:2000");
}
