#pragma once

// For a program that is its own server, and wants the same to happen in the same frame at each run.

// Blocks until all that its sockets have sent to one another has come, connections and their ends included.
// False when there was nothing to wait for.
bool WaitForSockets();
// Whether a web request is under way. One that has taken long, in real time, no longer counts: its server may
// wait for time to pass.
bool WebIsBusy();
