#pragma once
#include <string>
#include <string_view>

namespace practice {

struct Account;

// Returns the name under which the sign-in shows an account. The second user of a channel is "Player 2".
std::string ShownName(const std::string& accountName);
// Returns true if that is the account's name, or the one that the sign-in shows.
bool IsCalled(const Account& account, std::string_view shownName);

} // namespace practice
