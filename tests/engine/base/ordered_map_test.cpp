/*
 * Checks that the map keeps insertion order, not key order, and that its lookup stays right after
 * erasures move entries.
 */
#include "engine/base/ordered_map.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMap, FindsEachEntryAfterOthersWereErased) {
  OrderedMap<std::string, int> map{{"c", 1}, {"a", 2}, {"d", 3}, {"b", 4}, {"a", 5}};
  EXPECT_THAT(map, ElementsAre(Pair("c", 1), Pair("a", 2), Pair("d", 3), Pair("b", 4)));

  EXPECT_EQ(map.erase("a"), 1);
  EXPECT_EQ(map.erase("a"), 0);
  EXPECT_EQ(map.erase(map.begin())->first, "d");
  EXPECT_FALSE(map.try_emplace("b", 6).second);
  // By now only d=3 and b=4 are left. This makes d 13 in place, while the erased a comes back as a
  // new last entry.
  map["d"] += 10;
  map["a"] = 7;
  const auto copy = map;
  map.clear();
  EXPECT_EQ(map.find("d"), map.end());
  EXPECT_THAT(copy, ElementsAre(Pair("d", 13), Pair("b", 4), Pair("a", 7)));
  for (const auto& [key, value] : copy) EXPECT_EQ(copy.at(key), value) << key;
}
