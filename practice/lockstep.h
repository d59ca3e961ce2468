#pragma once

namespace practice {

class PracticeServer;

// Updates a server that runs in the same program as the client. Call it once for each frame of the client:
// the server handles everything that the client has sent, and its answers are there in the next frame, even
// on a slow machine.
void UpdateInStep(PracticeServer& server, double seconds);

} // namespace practice
