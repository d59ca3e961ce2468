#pragma once

// What an account leaves behind outside of its records (records_of.h). Whoever keeps it puts it back, in his
// own file:
//   const ResetOnSignIn noGoods([] { StoreData::Init(); });
class ResetOnSignIn {
 public:
  using PutBack = void (*)();

  explicit ResetOnSignIn(PutBack putBack);
  static void ResetAll(); // at a sign-in
};
