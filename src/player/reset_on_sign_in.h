#pragma once

// Clears data of an account that is stored outside of its records (records_of.h). Define one in the file that
// holds the data:
//   const ResetOnSignIn noGoods([] { StoreData::Init(); });
class ResetOnSignIn {
 public:
  using PutBack = void (*)();

  explicit ResetOnSignIn(PutBack putBack);
  static void ResetAll(); // called at a sign-in
};
