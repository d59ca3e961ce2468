/*
 * Writes states to a save, closes it and reads them back, and tries out how a save is told from
 * other files, copied and protected. Rows go in through Write, which returns before they are
 * stored, and come back through TakeOwners by owner and name once the file is opened again. Each
 * test has a temporary folder of its own. Where a test needs to act as another program, it goes
 * around SaveFile and uses SQLite directly.
 */
#include "practice/memory/save_file.h"

#include <sqlite3.h>

#include <fstream>

#include "kit/temporary_folder.h"
#include "kit/wait_until.h"

using practice::SaveFile;

namespace {

// Uses a connection of its own and returns SQLite's code for the statement. The connection is
// closed after a failure, too, so it can't keep the file busy.
int Execute(const std::filesystem::path& path, const char* statement) {
  sqlite3* database = nullptr;
  sqlite3_open(path.c_str(), &database);
  const int result = sqlite3_exec(database, statement, nullptr, nullptr, nullptr);
  sqlite3_close(database);
  return result;
}

} // namespace

TEST(SaveFile, HasTheLastStateOfEachOwnerWhenItIsOpenedAgain) {
  const TemporaryFolder folder;
  // The folder named new doesn't exist yet, so opening the save has to create it.
  const auto path = folder.path / "new/memory.sqlite";
  const auto row = [](int owner, std::uint8_t value) {
    return SaveFile::Row{std::to_string(owner), "purse", {"1", {value}}};
  };
  {
    const auto file = SaveFile::Open(path);
    ASSERT_TRUE(file);
    for (std::uint8_t value = 0; value < 100; ++value) file->Write({row(1, value), row(2, value)});
    // Waits for the first hundred rounds, so that the write on the next line is the one still
    // under way when the file is closed.
    EXPECT_TRUE(WaitUntil([&] { return !file->IsBusy(); }));
    file->Write({row(2, 200)}); // the file's end waits for it
  }
  const auto file = SaveFile::Open(path);
  ASSERT_TRUE(file);
  auto owners = file->TakeOwners();
  EXPECT_EQ(owners["1"]["purse"].bytes, std::vector<std::uint8_t>{99});
  EXPECT_EQ(owners["2"]["purse"].bytes, std::vector<std::uint8_t>{200});
}

TEST(SaveFile, KnowsOtherProgramsFilesAndLeavesThemAlone) {
  const TemporaryFolder folder;
  const auto text = folder.path / "text", other = folder.path / "other", save = folder.path / "save";
  const auto empty = folder.path / "empty";
  std::ofstream(text) << "Dear diary,\n";
  std::ofstream{empty};
  // The journal mode is stored in the database itself, so a check that changed it would show in
  // the bytes compared below.
  Execute(other, "PRAGMA journal_mode = WAL; CREATE TABLE songs (title)");
  // Nobody keeps the result, so the save is closed again at once and isn't in use when it is
  // checked.
  SaveFile::Open(save);
  const auto bytes = [](const std::filesystem::path& path) {
    std::ifstream stream(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(stream), {});
  };
  for (const auto& path : {text, other}) {
    const std::string before = bytes(path);
    EXPECT_NE(SaveFile::WhyNoSave(path), "") << path;
    EXPECT_EQ(bytes(path), before) << path;
  }
  EXPECT_EQ(SaveFile::WhyNoSave(empty), SaveFile::empty);
  EXPECT_EQ(SaveFile::WhyNoSave(save), "");
  const auto server = SaveFile::Open(save);
  EXPECT_EQ(SaveFile::WhyNoSave(save), SaveFile::inUse);
}

TEST(SaveFile, KeepsTheNewestCopiesAndTheFirstOfEachDay) {
  const TemporaryFolder folder;
  const auto path = folder.path / "save";
  const auto first = SaveFile::Open(path)->Copy();
  ASSERT_TRUE(first);
  // Builds names like save.copy-20200102-000012, for the second day and second 12.
  const auto copy = [&](int day, int second) {
    return fmt::format("{}.copy-202001{:02}-0000{:02}", path.string(), day, second);
  };
  for (int day = 1; day <= 3; ++day) {
    for (int second = 0; second < 30; ++second) std::filesystem::copy_file(*first, copy(day, second));
  }
  // Making a copy also clears out old ones. There are 92 by now: 90 with made-up dates and two of
  // today.
  const auto last = SaveFile::Open(path)->Copy();
  ASSERT_TRUE(last);
  EXPECT_TRUE(std::filesystem::exists(*last));
  EXPECT_TRUE(std::filesystem::exists(*first));
  for (int day = 1; day <= 3; ++day) {
    for (int second = 0; second < 30; ++second) {
      // Today's 2, the 30 of day 3 and the 18 of day 2 from second 12 on make 50. Second 0 of days
      // 1 and 2 stays as the first of its day.
      const bool isNew = day == 3 || (day == 2 && second >= 12); // with the two of today, 50 copies
      EXPECT_EQ(std::filesystem::exists(copy(day, second)), second == 0 || isNew) << copy(day, second);
    }
  }
}

TEST(SaveFile, OldBuildsCanOnlyAddToACopy) {
  const TemporaryFolder folder;
  const auto path = folder.path / "save";
  SaveFile::Open(path)->NoteBuild("new");
  const auto copy = SaveFile::Open(path)->Copy();
  EXPECT_EQ(Execute(path, "SELECT owner, name, shape, data FROM states"), SQLITE_OK);
  constexpr const char* insertion = "INSERT OR REPLACE INTO states VALUES ('a', 'b', 'c', 'd')";
  // A program that writes with four plain values can still read the save, as the line above shows,
  // but it can't change it. The copy takes the same statement.
  EXPECT_EQ(Execute(path, insertion), SQLITE_ERROR);
  ASSERT_TRUE(copy);
  EXPECT_EQ(Execute(*copy, insertion), SQLITE_OK);
}
