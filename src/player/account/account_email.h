#pragma once

// Whether the account has an email address: ThisAccount().Of<AccountEmail>().
struct AccountEmail {
  bool exists = false;
};
