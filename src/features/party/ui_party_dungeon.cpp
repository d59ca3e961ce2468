#include "features/party/ui_party_dungeon.h"

#include "features/arena/ui_pve_battle_char_info.h"
#include "features/party/party_records.h"

COMPONENT(UI_Party_Dungeon);

std::vector<Ref<UI_PVE_BattleCharInfo>> UI_Party_Dungeon::Rows() const {
  return Object().GetAllBelow<UI_PVE_BattleCharInfo>(true);
}

void UI_Party_Dungeon::InitPartyInfo() {
  for (const Ref<UI_PVE_BattleCharInfo>& row : Rows()) row->Object().SetActive(false);
  dicPartyInfo.clear();
}

void UI_Party_Dungeon::SetPartyInfo(std::size_t index, const PartyMemberInfo& member) {
  const auto rows = Rows();
  if (index >= rows.size()) return;
  rows[index]->Object().SetActive(true);
  rows[index]->InitCharInfo(member);
  dicPartyInfo[member.partyMemberKey] = index;
}

void UI_Party_Dungeon::UpdatePartyInfo(const PartyMemberInfo& member) {
  const auto known = dicPartyInfo.find(member.partyMemberKey);
  if (known == dicPartyInfo.end()) return SetPartyInfo(dicPartyInfo.size(), member);
  const auto row = Rows()[known->second];
  row->Object().SetActive(true);
  row->UpdateCharInfo(member);
}

void UI_Party_Dungeon::SetHp(std::int64_t memberKey, float value, float maxValue) {
  const auto known = dicPartyInfo.find(memberKey);
  if (known != dicPartyInfo.end()) Rows()[known->second]->SetHp(value, maxValue);
}
