#pragma once
#include <optional>
#include <string_view>

#include "practice/realm.h"

namespace practice {

// Returns true if both texts name the same player or guild. Capitals and outer blanks don't count.
bool IsSameName(std::string_view one, std::string_view other);

// Returns why neither a hero nor a guild can have that name: `wrong` for its length, for invisible letters
// and for blanks at its ends, or `ProhibitedWord`. Returns `nullopt` if the name is allowed.
std::optional<Refusal> CheckName(std::string_view name, Refusal wrong);

// Returns the present name of a player whose name was stored together with his key. If he no longer exists,
// returns the stored name in brackets, because somebody else may have taken it.
std::string PresentName(const Realm& realm, std::uint64_t key, const std::string& stored);

} // namespace practice
