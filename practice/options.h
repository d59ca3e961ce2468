#pragma once
#include <string>
#include <string_view>

namespace practice {

class PracticeServer;

// An option of the command line or of a walk: "--captcha", or "--name=value". False when there is no such
// one.
bool ApplyOption(PracticeServer& server, std::string_view option);
// A line for each.
std::string DescribeOptions();

} // namespace practice
