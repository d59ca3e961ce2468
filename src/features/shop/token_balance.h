#pragma once
#include <functional>

struct Receive_BalanceOf_Info;

// Asks for the wallet's balance of tokens. The last caller is told once; -1 when the player declines to link
// a wallet.
void SendBalanceOfFerl(std::function<void(double)> callback);
void ReceiveBalanceOfFerl(const Receive_BalanceOf_Info& answer);
