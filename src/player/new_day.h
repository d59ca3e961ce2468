#pragma once

// Renews data that depends on the server's day, such as free draws and rewards of the day. Define one in the
// file that holds the data. `renew` usually requests the data again:
//   const DailyData draws([] { AskForFreeDraws(); });
// The client calls `renew` some seconds after the server's midnight, once the player is in a town or a field.
// The client then reports `Change::Day`, so that windows and red dots request or calculate their data again.
class DailyData {
 public:
  using Renew = void (*)();

  explicit DailyData(Renew renew);
};

// Call this after each reconnect. Renews the data again if the last requests after midnight may have been
// lost: a computer that wakes up notices late that its connection is dead.
void RenewLostDailyData();
// Starts to watch the server's clock. Call this when the server has sent it; further calls do nothing.
void WatchForNewDays();
