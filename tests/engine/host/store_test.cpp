/*
 * Saves key-value stores to temporary folders and reads them back through a fresh object, as a
 * later run would. A limit on the size of files stands in for a full disk, and also sets the
 * moment at which a saving process dies.
 */
#include "engine/host/store.h"

#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <limits>

#include "kit/log_lines.h"
#include "kit/temporary_folder.h"

TEST(Store, KeepsValuesOfEachKindFromRunToRun) {
  const TemporaryFolder folder;
  const auto file = folder.path / "new" / "store.json";
  {
    KeyValueStore store(file);
    store.SetInt("BGM", -10);
    store.SetFloat("CAMERA", 35);
    // The last byte isn't valid UTF-8 and comes back as the replacement character, while the
    // quotes, the line break and the Korean text survive.
    store.SetText("이름", "\"검\"\n\xFF");
    // JSON has no way to write NaN, so the key is expected to be missing afterwards.
    store.SetFloat("none", std::numeric_limits<float>::quiet_NaN());
    store.SetInt("gone", 1);
    store.Delete("gone");
    store.Save();
  }
  KeyValueStore store(file);
  EXPECT_EQ(store.GetInt("BGM"), -10);
  EXPECT_EQ(store.GetFloat("CAMERA"), 35);
  EXPECT_EQ(store.GetText("이름"), "\"검\"\n\uFFFD");
  EXPECT_FALSE(store.Has("none"));
  EXPECT_FALSE(store.Has("gone"));
  EXPECT_EQ(store.GetInt("gone", 7), 7);
  // A value of another kind counts as absent, so the caller's default is returned.
  EXPECT_EQ(store.GetText("BGM", "a number"), "a number");
  store.DeleteAll();
  store.Save();
  EXPECT_FALSE(KeyValueStore(file).Has("BGM"));
}

TEST(Store, SetsADamagedFileAside) {
  const TemporaryFolder folder;
  const auto file = folder.path / "store.json";
  // Empty, cut off, a list at the top, a list as a value, and bytes that aren't text. From the
  // second round on, a file set aside earlier is already there and must not get in the way.
  for (const auto* damaged : {"", "{\"BGM\": 1", "[1]", "{\"BGM\": [1]}", "\xFF\xFE"}) {
    std::ofstream(file) << damaged;
    const LogLines log;
    KeyValueStore store(file);
    EXPECT_EQ(log.lines.size(), 1u) << damaged;
    EXPECT_FALSE(store.Has("BGM"));
    EXPECT_TRUE(exists(folder.path / "store.json.damaged"));
    store.SetInt("BGM", 2);
    store.Save();
    EXPECT_EQ(KeyValueStore(file).GetInt("BGM"), 2);
  }
}

TEST(Store, KeepsWhatAnotherClientHasChanged) {
  const TemporaryFolder folder;
  const auto file = folder.path / "store.json";
  KeyValueStore(file).Save();
  // Both read the file while it is empty. Saving therefore has to put only a store's own changes
  // on top of what the file holds now: the last save of the first store removes "gone" but keeps
  // CAMERA, which that store never set.
  KeyValueStore one(file), other(file);
  one.SetInt("BGM", 1);
  one.SetInt("gone", 1);
  one.Save();
  other.SetInt("CAMERA", 2);
  other.Save();
  one.Delete("gone");
  one.Save();
  const KeyValueStore both(file);
  EXPECT_EQ(both.GetInt("BGM"), 1);
  EXPECT_EQ(both.GetInt("CAMERA"), 2);
  EXPECT_FALSE(both.Has("gone"));
}

TEST(Store, WaitsForRoomOnAFullDisk) {
  const TemporaryFolder folder;
  KeyValueStore store(folder.path / "store.json");
  store.SetInt("BGM", 1);
  store.Save();

  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Only the soft limit drops. The hard one stays, so the process may raise its limit again below.
  const rlimit little{1000, before.rlim_max};
  // By default this signal ends the process. Ignored, it lets the write fail with an error that
  // Save() can handle.
  const auto handler = signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &little);
  const LogLines log;
  store.SetInt("BGM", 2);
  store.SetText("filling", std::string(2000, 'x'));
  store.Save();
  store.Save();
  setrlimit(RLIMIT_FSIZE, &before);
  signal(SIGXFSZ, handler);
  EXPECT_EQ(log.lines.size(), 1u);
  EXPECT_EQ(KeyValueStore(folder.path / "store.json").GetInt("BGM"), 1);

  // The failed saves have kept the change in memory, so it reaches the file as soon as there is
  // room.
  store.Save();
  EXPECT_EQ(KeyValueStore(folder.path / "store.json").GetInt("BGM"), 2);
  // One entry means that no half-written file is left beside the store.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 1);
}

TEST(Store, LosesNothingSavedWhenKilledWhileItSaves) {
  const TemporaryFolder folder;
  const auto file = folder.path / "store.json";
  KeyValueStore store(file);
  store.SetInt("BGM", 1);
  store.SetText("filling", std::string(10'000, 'x'));
  store.Save();
  store.SetInt("BGM", 2);
  // The system ends a program at exactly the byte that makes a file larger than its limit.
  for (const rlim_t bytes : {0, 5, 9'000}) {
    const pid_t child = fork();
    if (child == 0) {
      const rlimit little{bytes, bytes};
      setrlimit(RLIMIT_FSIZE, &little);
      // SIGKILL can't be caught, so nothing in Save() gets a chance to tidy up.
      signal(SIGXFSZ, [](int) { raise(SIGKILL); });
      store.Save();
      // Reached only if the limit didn't strike. The child then exits normally and the check for a
      // signal fails.
      _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << bytes;
    EXPECT_EQ(KeyValueStore(file).GetInt("BGM"), 1) << bytes;
  }
  store.Save();
  EXPECT_EQ(KeyValueStore(file).GetInt("BGM"), 2);
}
