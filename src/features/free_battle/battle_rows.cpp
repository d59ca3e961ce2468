#include "features/free_battle/battle_rows.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/free_battle/ui_pvp.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"

COMPONENT(UI_PvpRankListItem);
COMPONENT(UI_PvpUserListItem);

namespace CM = CommonMethod;

void UI_PvpRankListItem::Describe(Kind<UI_PvpRankListItem>& kind) {
  kind.Widget("txt_Rank", &UI_PvpRankListItem::txt_Rank);
  kind.Widget("txt_Name", &UI_PvpRankListItem::txt_Name);
  kind.Widget("txt_Point", &UI_PvpRankListItem::txt_Point);
}

void UI_PvpRankListItem::Show(int rank, const std::string& nickName, int kills) {
  txt_Rank->SetText(Text("IDS_FightPlate_3", std::to_string(rank)));
  txt_Name->SetText(EscapeMarkup(nickName));
  txt_Point->SetText(fmt::format("{}{}", kills, Text("IDS_FightPlate_4")));
}

void UI_PvpUserListItem::Describe(Kind<UI_PvpUserListItem>& kind) {
  kind.Widget("CharacterBG/CharacterIcon", &UI_PvpUserListItem::face);
  kind.Widget("txt_Level", &UI_PvpUserListItem::txt_Level);
  kind.Widget("txt_Name", &UI_PvpUserListItem::txt_Name);
  kind.Widget("txt_BattleTitle", &UI_PvpUserListItem::txt_BattleTitle);
  kind.Widget("txt_BattleValue", &UI_PvpUserListItem::txt_BattleValue);
}

void UI_PvpUserListItem::Show(const CSPACKET_FREEBATTLE_USER_DETAIL_INFO& user) {
  ShowClassFace(face, static_cast<std::int32_t>(user.nCharType));
  txt_Level->SetText(std::to_string(user.nChaLevel));
  txt_Name->SetText(EscapeMarkup(user.wstrNickName));
  txt_BattleTitle->SetText(fmt::format("{} : ", Text("IDS_Status_Power")));
  txt_BattleValue->SetText(user.nBattlePower == 0 ? "" : CM::GetCommaText(user.nBattlePower));
}
