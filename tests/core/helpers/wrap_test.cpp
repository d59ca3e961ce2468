#include "core/helpers/wrap.h"

#include <gtest/gtest.h>

TEST(WrapList, LetsGoOfItsElements) {
  WrapList<WrapString> list;
  const std::weak_ptr<WrapString> element = list.resource.emplace_back(std::make_shared<WrapString>());
  static_cast<WrapBase&>(list).Release();
  EXPECT_TRUE(element.expired());
  EXPECT_TRUE(list.resource.empty());
}
