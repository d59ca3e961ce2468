#pragma once
#include <string>
#include <string_view>

namespace practice {

class PracticeServer;

// Applies an option of the command line or of a walk, such as "--captcha" or "--name=value". Returns false if
// there is no such option.
bool ApplyOption(PracticeServer& server, std::string_view option);
// Returns one line for each option, as shown by --help.
std::string DescribeOptions();

} // namespace practice
