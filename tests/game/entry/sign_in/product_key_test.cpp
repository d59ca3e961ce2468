/*
 * Checks which product key is read from the channel's XML file, and that a missing file or a
 * malformed key gives -1.
 */
#include "entry/sign_in/product_key.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/scene/assets.h"
#include "kit/temporary_folder.h"
#include "kit/window_game.h"

using ProductKey = WindowGame;

TEST_F(ProductKey, IsTheLastOfTheFirstEntryThatHasOne) {
  EXPECT_EQ(GetChannelSdkProductKey(), -1);
  const TemporaryFolder folder;
  const auto file = folder.path / "NotBundle/Sdk/Channel.xml";
  std::filesystem::create_directories(file.parent_path());
  // The last key of the second entry counts, so 4x gives -1 and doesn't fall back to the 1 before
  // it.
  for (const auto& [text, key] : {std::pair("42", 42), {"4x", -1}, {"", -1}}) {
    std::ofstream(file) << "<resources><string/><string><product_key>1</product_key><product_key>" << text
                        << "</product_key></string><string><product_key>3</product_key></string></resources>";
    AddAssetFolder(folder.path);
    EXPECT_EQ(GetChannelSdkProductKey(), key) << text;
  }
}
