#pragma once

// Whether the client runs in the server mode KW.
bool IsKwEdition();
