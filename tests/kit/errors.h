#pragma once
#include <string_view>

// Every error in the log fails the test, including a missing text, sprite, state or other asset. To allow an
// error, call one of these functions before or after it appears. HeadlessGame::Logged also allows the line
// that it searches for.

// An error that contains this text must appear.
void ExpectError(std::string_view part);
// Any number of such errors may appear. For fixtures that lack something on purpose.
void AllowErrors(std::string_view part);
