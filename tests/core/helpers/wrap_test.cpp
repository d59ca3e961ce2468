/*
 * Checks that a released list lets go of its elements and that the pool then gives the same list
 * out once more.
 */
#include "core/helpers/wrap.h"

#include <gtest/gtest.h>

TEST(WrapList, LetsGoOfItsElements) {
  WrapList<WrapString> list;
  // A weak pointer doesn't keep the element alive, so it shows whether the list was its last
  // owner.
  const std::weak_ptr<WrapString> element = list.resource.emplace_back(std::make_shared<WrapString>());
  static_cast<WrapBase&>(list).Release();
  EXPECT_TRUE(element.expired());
  EXPECT_TRUE(list.resource.empty());
}

TEST(ClassManager, HandsOutAgainWhatWasReleased) {
  auto list = ClassManager::Fetch<WrapList<int>>();
  list->resource.push_back(std::make_shared<int>());
  std::shared_ptr<WrapBase> given = list;
  // Empties the caller's pointer too, so the released list can't be used through it by mistake.
  ClassManager::Release(given);
  EXPECT_FALSE(given);
  EXPECT_TRUE(list->resource.empty());
  EXPECT_EQ(ClassManager::Fetch<WrapList<int>>(), list);
  // The list has already been handed out again, so this call has to give another one.
  EXPECT_NE(ClassManager::Fetch<WrapList<int>>(), list);
}
