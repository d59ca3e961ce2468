/*
 * Points CLIENT_DATA at a folder that doesn't exist yet, and checks that the data folder follows
 * it and the device answers simple questions.
 */
#include "engine/host/device.h"

#include "kit/temporary_folder.h"

TEST(Device, KeepsItsFilesWhereItIsTold) {
  const TemporaryFolder folder;
  const std::string before = getenv("CLIENT_DATA");
  setenv("CLIENT_DATA", (folder.path / "new").c_str(), 1);
  EXPECT_EQ(DataFolder(), folder.path / "new");
  EXPECT_GT(ThisDevice().FreeDiskSpace(), 0u);
  setenv("CLIENT_DATA", before.c_str(), 1);
  EXPECT_THAT(ThisDevice().SystemLanguage().language, testing::SizeIs(2));
}
