#pragma once

// Functions for programs that contain both client and server. With them, each run gives the same result in
// the same frame.

// Blocks until all data between the program's own sockets has arrived, and all connections are opened or
// closed. Returns false if there was nothing to wait for.
bool WaitForSockets();
// Returns true if a web request is running. Ignores requests that take long in real time, because their
// server may be waiting for the game's time to pass.
bool WebIsBusy();
