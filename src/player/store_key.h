#pragma once
#include <string>
#include <string_view>

enum class KeyOwner { Account, Hero };

// Returns the key under which the device stores a value of the signed-in account, or of its current hero.
// Only values of the device itself, such as the volume, have keys without an owner.
std::string StoreKey(std::string_view what, KeyOwner owner);

// Deletes all values of the signed-in account and its heroes. Call this when the account has no heroes yet:
// it may have had some before, which were deleted.
void ForgetStoredValues();
