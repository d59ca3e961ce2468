#pragma once
#include <any>
#include <map>
#include <typeindex>

// Data that the server has sent about an account or a hero, with a separate record for each topic:
//   ThisHero().Of<LostExp>().Amount()
// A record is created on first use and destroyed with its owner, so no code has to clear it. Only message
// handlers write to a record, in every scene. Windows that show it watch its changes (changes.h).
class RecordsOf {
 public:
  // Don't store the reference, because `Forget` destroys the record.
  template <class Record>
  Record& Of() {
    std::any& record = records[typeid(Record)];
    return record.has_value() ? std::any_cast<Record&>(record) : record.emplace<Record>();
  }
  void Forget() { records.clear(); }

 private:
  std::map<std::type_index, std::any> records;
};

// Records of the signed-in account. They are cleared at the next sign-in.
RecordsOf& ThisAccount();
// Records of the current hero. They are cleared when the player changes to another hero.
RecordsOf& ThisHero();
