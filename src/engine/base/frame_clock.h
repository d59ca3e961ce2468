#pragma once

// Whether SetClock has set the date. From then on only frames move it, and RealTime() with it: tests and
// walks have one clock, however fast or slow they run.
bool ClocksFollowFrames();
