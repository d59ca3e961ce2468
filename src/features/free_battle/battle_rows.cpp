/*
 * Fills the rows of two free battle lists: the ranking by kills, and the players in the zone.
 * Describe ties the widgets to their names, and Show then writes all of a row's texts from the
 * values it is given.
 */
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
  kind.Widget("txt_Rank", &UI_PvpRankListItem::rankText);
  kind.Widget("txt_Name", &UI_PvpRankListItem::nameText);
  kind.Widget("txt_Point", &UI_PvpRankListItem::pointText);
}

void UI_PvpRankListItem::Show(int rank, const std::string& nickName, int kills) {
  rankText->SetText(Text("IDS_FightPlate_3", std::to_string(rank)));
  // A nickname may contain markup characters, so it is escaped to appear as plain text.
  nameText->SetText(EscapeMarkup(nickName));
  pointText->SetText(fmt::format("{}{}", kills, Text("IDS_FightPlate_4")));
}

void UI_PvpUserListItem::Describe(Kind<UI_PvpUserListItem>& kind) {
  kind.Widget("CharacterBG/CharacterIcon", &UI_PvpUserListItem::face);
  kind.Widget("txt_Level", &UI_PvpUserListItem::levelText);
  kind.Widget("txt_Name", &UI_PvpUserListItem::nameText);
  kind.Widget("txt_BattleTitle", &UI_PvpUserListItem::battleTitleText);
  kind.Widget("txt_BattleValue", &UI_PvpUserListItem::battleValueText);
}

void UI_PvpUserListItem::Show(const CSPACKET_FREEBATTLE_USER_DETAIL_INFO& user) {
  // A class without a known picture leaves the face as it was.
  ShowClassFace(face, static_cast<std::int32_t>(user.nCharType));
  levelText->SetText(std::to_string(user.nChaLevel));
  nameText->SetText(EscapeMarkup(user.wstrNickName));
  battleTitleText->SetText(fmt::format("{} : ", Text("IDS_Status_Power")));
  // A power of 0 leaves the value blank, while the title before it still shows.
  battleValueText->SetText(user.nBattlePower == 0 ? "" : CM::GetCommaText(user.nBattlePower));
}
