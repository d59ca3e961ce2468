#pragma once
#include <map>
#include <vector>

#include "engine/scene/object.h"

template <class T>
class Kind;
class UI_PVE_BattleCharInfo;
struct PartyMemberInfo;

// The members who are in a field dungeon. A member keeps his row for as long as the dungeon lasts.
class UI_Party_Dungeon : public Component {
 public:
  static void Describe(Kind<UI_Party_Dungeon>&) {}

  void InitPartyInfo();
  void Show(std::size_t place, const PartyMemberInfo& member);
  void SetHp(const PartyMemberInfo& member);

 private:
  std::vector<Ref<UI_PVE_BattleCharInfo>> Rows() const;

  std::map<std::int64_t, std::size_t> partyInfos; // each member's row, by his key
};
