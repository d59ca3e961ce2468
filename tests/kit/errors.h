#pragma once
#include <string_view>

// Any error line of the log fails the test, also that of a missing text, sprite, state or other asset, unless
// the test says one of these, before or after it comes. Asking HeadlessGame::Logged for a line allows it too.

// One with this in it must come.
void ExpectError(std::string_view part);
// Any number of them may come: for a fixture that lacks something on purpose.
void AllowErrors(std::string_view part);
