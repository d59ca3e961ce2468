#pragma once
#include <filesystem>
#include <string>

namespace practice {

class SaveFile;
class WorldService;

// Returns true if the server can save in a file that the player has named. Otherwise logs the reason. The
// file may only be missing or empty if `mayBeNew` is set.
bool CanSaveIn(const std::filesystem::path& path, bool mayBeNew);
// Returns the name under which save files store this build. It also changes with the tables, because a
// missing row can cost a hero something, too.
std::string NameOfBuild(const std::string& commit);

// Call this before the server changes the file. Copies the file if another build has written it. Returns
// false if the disk refuses the copy, or if this build can't read an account, a player or a hero. The file is
// unchanged then. `isPassing`: the server will delete the file, so it needs no copy.
bool TakeOver(SaveFile& file, const std::string& build, bool isPassing, WorldService& world);

} // namespace practice
