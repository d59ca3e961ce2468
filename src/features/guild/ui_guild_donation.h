#pragma once

// The window in which a member gives his guild gold or gems; however often it is asked for, there is one.
void OpenGuildDonation();
