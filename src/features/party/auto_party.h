#pragma once

// Whoever wants that looks for a party by himself once, when he has entered: ThisAccount().Of<AutoParty>().
struct AutoParty {
  bool hasBegun = false;
};
