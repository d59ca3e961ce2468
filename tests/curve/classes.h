#pragma once

namespace curve {

struct Asked;

// Compares the four classes if `asked` names one of the contents below, or "classes" for all of them. Returns
// false if it names none.
//   normal, hard, very-hard, hell   stages of the story, alone, with a partner, and without any input
//   duels                           fights of one hero against another in the arena
//   battle                          the same in the free battle
bool PrintClasses(const Asked& asked);

} // namespace curve
