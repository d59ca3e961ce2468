#pragma once

// Removes the informational lines of LogEnum::Default from the log from now on. They trace single steps of
// the code, and only help developers.
void HideTraces();
