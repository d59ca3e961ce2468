#pragma once
#include <functional>

struct Receive_BalanceOf_Info;

// Requests the token balance of the player's wallet, and calls `callback` once. If this is called again
// meanwhile, only the last callback is called. Passes -1 if no wallet is linked.
void SendBalanceOfFerl(std::function<void(double)> callback);
void ReceiveBalanceOfFerl(const Receive_BalanceOf_Info& answer);
