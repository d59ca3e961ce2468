#pragma once
#include <string_view>

namespace practice {

struct Account;

// Returns true if the sign-in shows the account under that name. The second user of a channel is "Player 2".
bool IsCalled(const Account& account, std::string_view shownName);

} // namespace practice
