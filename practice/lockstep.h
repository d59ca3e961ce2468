#pragma once

namespace practice {

class PracticeServer;

// Updates a server that shares its program with the client, once for each of the client's frames. It hears
// all that the client has sent, and the next frame finds its answers, however slow the machine is.
void UpdateInStep(PracticeServer& server, double seconds);

} // namespace practice
