/*
 * Tells the player that he has moved to another tier. OnCreate hides the window, InitChangeRank
 * opens it and fills it from the rows of both tiers, and OnClick_Close claims the LEVEL_UP reward
 * and hides it again. A greater id counts as the higher tier, so comparing the two ids picks the
 * text, the sound and the order of the rows.
 */
#include "stage/arena/ui_pve_change_rank.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/hud_widgets.h"
#include "stage/arena/pve_reward.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_ChangeRank);

void UI_PVE_ChangeRank::Describe(Kind<UI_PVE_ChangeRank>& kind) {
  using Self = UI_PVE_ChangeRank;
  kind.Member("obj_info", &Self::obj_info);
  kind.Member("obj_win", &Self::obj_win);
  kind.Member("obj_lose", &Self::obj_lose);
  kind.Member("lb_rankUp_info", &Self::lb_rankUp_info);
  kind.Member("lb_rankDown_info", &Self::lb_rankDown_info);
  // Both rows are bound by the same names with another ending, such as icon_tier_top and
  // icon_tier_bottom.
  for (const auto& [place, row] :
       {std::pair<std::string, TierRow Self::*>{"top", &Self::top}, {"bottom", &Self::bottom}}) {
    kind.Member("icon_tier_" + place, row, &TierRow::icon);
    kind.Member("lb_tierName_" + place, row, &TierRow::name);
    kind.Member("lb_option_desc_" + place, row, &TierRow::description);
  }
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PVE_ChangeRank::OnCreate() {
  SetShown(obj_info, false);
}

void UI_PVE_ChangeRank::InitChangeRank(int beforeTier, int curTier) {
  if (beforeTier == curTier || !obj_info) return;
  const bool rises = curTier > beforeTier;
  SetShown(obj_info, true);
  SetShown(obj_win, rises);
  SetShown(obj_lose, !rises);

  const auto& tiers = TableManager::instance->tableDataRankTier;
  const auto *before = tiers.GetData(beforeTier), *now = tiers.GetData(curTier);
  if (!before || !now) return;
  SoundManager::Play(rises ? SoundDefine::FX::PVE_RANK_UP : SoundDefine::FX::PVE_RANK_DOWN);
  SetText(rises ? lb_rankUp_info : lb_rankDown_info,
          Text(rises ? "IDS_Battle_Message_2" : "IDS_Battle_Message_3", Text(before->name_kor),
               Text(now->name_kor)));
  // From tier 4 to 5, the top row shows the new tier 5. From 5 to 4, it shows the old tier 5.
  top.Show(rises ? *now : *before, rises);
  bottom.Show(rises ? *before : *now, rises);
}

void UI_PVE_ChangeRank::TierRow::Show(const TableDataRankTier& tier, bool withIcon) const {
  if (withIcon) CommonMethod::SetSprite(icon, tier.rank_tier_icon);
  SetText(name, Text(tier.name_kor));
  SetText(description, Text(tier.rank_desc));
}

void UI_PVE_ChangeRank::OnClick_Close() {
  if (!obj_info) return;
  ClaimCombatReward(PVE_REWARD_TYPE::LEVEL_UP);
  SetShown(obj_info, false);
}
