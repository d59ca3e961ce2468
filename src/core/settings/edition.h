#pragma once

// Returns true if the client runs as KW, the edition of the game with a token store. The setting `servermode`
// selects it.
bool IsKwEdition();
