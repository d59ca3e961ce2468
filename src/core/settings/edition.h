#pragma once

// Returns true if the client runs in the server mode KW.
bool IsKwEdition();
