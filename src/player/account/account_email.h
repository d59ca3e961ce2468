#pragma once

// Whether the account has an address: ThisAccount().Of<AccountEmail>().
struct AccountEmail {
  bool exists = false;
};
