/*
 * Assigns party members to the rows below this object and keeps each assignment in `partyInfos`.
 * `Show` makes it, `SetHp` relies on it, and `InitPartyInfo` clears it.
 */
#include "features/party/ui_party_dungeon.h"

#include "player/social/party.h"
#include "stage/arena/ui_pve_battle_char_info.h"

COMPONENT(UI_Party_Dungeon);

std::vector<Ref<UI_PVE_BattleCharInfo>> UI_Party_Dungeon::Rows() const {
  return Object().GetAllBelow<UI_PVE_BattleCharInfo>(true);
}

void UI_Party_Dungeon::InitPartyInfo() {
  for (const Ref<UI_PVE_BattleCharInfo>& row : Rows()) row->Object().SetActive(false);
  partyInfos.clear();
}

void UI_Party_Dungeon::Show(std::size_t place, const PartyMemberInfo& member) {
  const auto rows = Rows();
  if (member.IsEmpty() || place >= rows.size()) return;
  // `emplace` doesn't overwrite: a member first shown at place 0 and later passed with place 1
  // stays in row 0 and is only updated.
  const auto [known, isNew] = partyInfos.emplace(member.partyMemberKey, place);
  UI_PVE_BattleCharInfo& row = *rows[known->second];
  row.Object().SetActive(true);
  isNew ? row.InitCharInfo(member) : row.UpdateCharInfo(member);
}

void UI_Party_Dungeon::SetHp(const PartyMemberInfo& member) {
  const auto known = partyInfos.find(member.partyMemberKey);
  // Health of a member who was never shown is ignored.
  if (known != partyInfos.end()) Rows()[known->second]->SetHp(member.HP, member.MaxHP);
}
