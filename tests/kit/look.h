#pragma once
#include <functional>
#include <string_view>

// Fails the test if something looks wrong (app/developer/look_check.h), at 16:9 and 20:9, in Korean and in
// English. Checks the window of that path, or everything that is shown. If the window composes its texts in
// code, pass `fill`, which runs again before each of the four checks.
void ExpectGoodLooks(std::string_view window = {}, const std::function<void()>& fill = {});
