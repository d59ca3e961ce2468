#pragma once

// Opens the window in which a member gives gold or gems to his guild. Does nothing if it is open already.
void OpenGuildDonation();
