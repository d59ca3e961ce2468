#pragma once
#include <any>
#include <map>
#include <typeindex>

// What the server has told of an owner, each matter in a record of its own:
//   ThisHero().Of<LostExp>().Amount()
// A record is made when it is first asked for, and goes with its owner, so nothing has to be forgotten by
// name. Its messages' handlers alone write it, in every scene; whoever shows it hears of its changes
// (changes.h).
class RecordsOf {
 public:
  // Good for this call only.
  template <class Record>
  Record& Of() {
    std::any& record = records[typeid(Record)];
    return record.has_value() ? std::any_cast<Record&>(record) : record.emplace<Record>();
  }
  void Forget() { records.clear(); }

 private:
  std::map<std::type_index, std::any> records;
};

// The signed-in account: until the next sign-in.
RecordsOf& ThisAccount();
// The hero who plays: until another does.
RecordsOf& ThisHero();
