#pragma once
#include <functional>
#include <string_view>

// Fails the test on all that looks wrong (app/developer/look_check.h), at 16:9 and 20:9, in Korean and in
// English: in the window of that path, or in all that is shown. A window that puts its texts together gives
// `fill`, which is run anew for each of the four.
void ExpectGoodLooks(std::string_view window = {}, const std::function<void()>& fill = {});
