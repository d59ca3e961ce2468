#pragma once
#include <string>

namespace practice {

class SaveFile;
class WorldService;

// Returns the name under which a save file knows this program and the tables that it reads. Another program
// and other tables can both take something from a hero.
std::string NameOfBuild(const std::string& commit);

// Prepares the file for this build. If another build has written it last, this copies the file, unless
// `isPassing` says that the file itself is a copy that will be deleted. Returns false if the disk refuses
// that, or if this build can't read an account, a player or a hero. The file is unchanged then.
bool TakeOver(SaveFile& file, const std::string& build, bool isPassing, WorldService& world);

} // namespace practice
