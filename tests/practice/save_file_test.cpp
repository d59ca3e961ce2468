#include "practice/memory/save_file.h"

#include "kit/temporary_folder.h"
#include "kit/wait_until.h"

using practice::SaveFile;

TEST(SaveFile, HasTheLastStateOfEachOwnerWhenItIsOpenedAgain) {
  const TemporaryFolder folder;
  const auto path = folder.path / "new/memory.sqlite";
  const auto row = [](int owner, std::uint8_t value) {
    return SaveFile::Row{std::to_string(owner), "purse", {"1", {value}}};
  };
  {
    const auto file = SaveFile::Open(path);
    ASSERT_TRUE(file);
    for (std::uint8_t value = 0; value < 100; ++value) file->Write({row(1, value), row(2, value)});
    EXPECT_TRUE(WaitUntil([&] { return !file->IsBusy(); }));
    file->Write({row(2, 200)}); // the file's end waits for it
  }
  const auto file = SaveFile::Open(path);
  ASSERT_TRUE(file);
  auto owners = file->TakeOwners();
  EXPECT_EQ(owners["1"]["purse"].bytes, std::vector<std::uint8_t>{99});
  EXPECT_EQ(owners["2"]["purse"].bytes, std::vector<std::uint8_t>{200});
}
