#pragma once

// Returns true if SetClock has set the date. Then only frames move the date and RealTime(), so that tests
// don't depend on the machine's speed.
bool ClocksFollowFrames();

// Returns the seconds since the computer started. Unlike RealTime(), it counts the time in which the computer
// sleeps.
double TimeWithSleep();
