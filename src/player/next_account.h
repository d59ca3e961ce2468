#pragma once

// What an account leaves behind outside of its records (records_of.h). Whoever keeps it puts it back, in his
// own file:
//   const ForNextAccount noGoods([] { StoreData::Init(); });
class ForNextAccount {
 public:
  using PutBack = void (*)();

  explicit ForNextAccount(PutBack putBack);
  static void PutBackAll(); // at a sign-in
};
