#pragma once

// Leaves the informational lines of LogEnum::Default out of the log from now on: they trace single steps of
// the code, and only help its developers.
void HideTraces();
