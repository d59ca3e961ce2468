/*
 * Reads a table of layers from text and checks which of them meet, and that an unknown name is
 * logged once.
 */
#include "engine/physics/layer_table.h"

#include <gmock/gmock.h>

#include "engine/physics/physics.h"
#include "kit/log_lines.h"

TEST(LayerTable, SaysWhichLayersThereAreAndWhichMeet) {
  const LogLines log;
  // Both sides have to agree: Eye lists Ghost, but Ghost's empty list rules that out. Prey has no
  // list and meets Eye and itself.
  ReadLayerTable(R"(<layers>
      <layer name="Eye" meets="Prey, Ghost"/><layer name="Prey"/><layer name="Ghost" meets=""/>
    </layers>)",
                 "test.xml");
  const auto meet = [](auto one, auto other) { return LayersMeet(LayerNamed(one), LayerNamed(other)); };
  EXPECT_TRUE(meet("Prey", "Eye"));
  EXPECT_TRUE(meet("Prey", "Prey"));
  EXPECT_FALSE(meet("Eye", "Eye"));
  EXPECT_FALSE(meet("Eye", "Ghost"));
  EXPECT_THAT(log.lines, testing::IsEmpty());
  EXPECT_EQ(LayerNamed("Pray"), LayerNamed("Pray"));
  EXPECT_THAT(log.lines, testing::ElementsAre("The layer Pray is not listed"));
  // The table outlives the test, so it is emptied again.
  ReadLayerTable("<layers/>", "test.xml");
}
