/*
 * Lets the player pick a tower to take the place of the selected one, and then asks for
 * confirmation. Open fills a fixed set of slots from the manager's towers, a click on a slot
 * stores its tower as the target, and the button passes both ids to the confirmation window. That
 * window sits below the panel in the scene and closes it along with itself, whichever answer is
 * given.
 */
#include "features/guild_strength/tower_change.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild_strength/mercenary_manager.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_GuildStrengthPanelTowerChange);
COMPONENT(UI_GuildStrengthPanelTowerChangeConfirm);
COMPONENT(UI_GuildStrengthScrollItemChangingTower);

using Candidate = UI_GuildStrengthScrollItemChangingTower;
using TowerChange = UI_GuildStrengthPanelTowerChange;
using Confirm = UI_GuildStrengthPanelTowerChangeConfirm;

namespace {

std::string NameOf(std::int32_t tower) {
  // Builds a temporary unit at level 0, since only its id matters for the name.
  return GuildStrengthMercenary(tower, 0, 0).GetMonsterName();
}

// Returns the amount of material in the row of the tower's present level, or an empty text at the highest
// level. The windows that feed a tower show the next level's amount.
std::string MaterialCost(const GuildStrengthMercenary& tower) {
  // Rows are found by tower and level together, so the same tower has a different amount at each
  // level.
  const auto* row =
      TableManager::instance->tableDataLevelUpExpWarUnit.GetData(tower.GetID(), tower.GetLevel());
  if (!row || tower.GetLevel() >= TableDataBaseInfoWarUnit::max_level) return {};
  return CommonMethod::GetLocalTextDirect(
      CommonMethod::GetCommaText(row->material_value) + Text("IDS_Inventory_Msg_Unit"), {});
}

} // namespace

void Candidate::Describe(Kind<Candidate>& kind) {
  kind.Widget("LabelName", &Candidate::name);
  kind.Widget("LabelCost", &Candidate::cost);
  kind.Widget("GuildStrengthItemTower", &Candidate::tower);
  kind.Widget("SpriteSelectedEffect", &Candidate::selectedEffect);
}

void Candidate::SetInfo(const GuildStrengthMercenary& shown) {
  id = shown.GetID();
  name->SetText(shown.GetMonsterName());
  CommonMethod::SetSprite(tower, shown.GetSmallSpritePath());
  cost->SetText(MaterialCost(shown));
}

void Candidate::ShowSelected(bool isSelected) {
  selectedEffect->SetActive(isSelected);
}

void TowerChange::Describe(Kind<TowerChange>& kind) {
  kind.Member("lst_scroll_item", &TowerChange::lst_scroll_item);
  kind.Widget("Frame/ButtonChange/LabelCoin", &TowerChange::coin);
  kind.Widget("Confirm", &TowerChange::confirm);
  kind.Operation("ClickedSelectChangeTower", &TowerChange::ClickedSelectChangeTower);
  kind.Operation("ClickedChangeTowerButton", &TowerChange::ClickedChangeTowerButton);
  kind.Operation("Close", &TowerChange::Close);
}

void TowerChange::Open(const MercenaryManager& units) {
  const auto* changing = units.GetClickedMercenary(GuildStrengthType::Tower);
  if (!changing) return;
  from = changing->GetID();
  // The id 0 means that no tower is chosen yet. Without this, the choice from the last opening
  // would still count.
  target = 0;
  Object().SetActive(true);
  auto slot = lst_scroll_item.begin();
  // Lists every tower but the one being changed, as far as the slots reach. Each is drawn at the
  // level of the present tower, not its own: when a level 6 tower is changed, all the candidates
  // show the material amount for level 6.
  for (const auto& tower : units.GetMercenaryList(GuildStrengthType::Tower)) {
    if (tower.GetID() == from || slot == lst_scroll_item.end()) continue;
    (*slot)->Object().SetActive(true);
    (*slot)->SetInfo({tower.GetID(), changing->GetLevel(), 0});
    (*slot++)->ShowSelected(false);
  }
  // Slots left over are hidden, as they may still show a tower from an earlier opening. With five
  // slots and three candidates, the last two disappear.
  for (; slot != lst_scroll_item.end(); ++slot) (*slot)->Object().SetActive(false);
  coin->Show({WealthType::guild_gold, changing->GetNecessaryGold()});
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &TowerChange::Hide});
}

void TowerChange::ClickedSelectChangeTower(int slot) {
  // The scene passes the slot's position, counted from 0. It must lie within the list, because the
  // access isn't checked.
  target = lst_scroll_item[static_cast<std::size_t>(slot)]->id;
  // Goes through all the slots, so that the mark on the previous choice is removed as well.
  for (const auto& item : lst_scroll_item) item->ShowSelected(item->id == target);
}

void TowerChange::ClickedChangeTowerButton() {
  if (target == 0) return ShowTooltipText("IDS_GuildWar_Msg_SelectTower");
  confirm->Open(from, target);
}

void Confirm::Describe(Kind<Confirm>& kind) {
  kind.Widget("Frame/Question", &Confirm::question);
  kind.Operation("ClickedTowerChangeOKButton", &Confirm::ClickedTowerChangeOKButton);
  kind.Operation("ClickedTowerChangeCancelButton", &Confirm::ClickedTowerChangeCancelButton);
}

void Confirm::Open(std::int32_t from, std::int32_t to) {
  Object().SetActive(true);
  question->SetText(Text("IDS_GuildWar_Msg_ChangeAsk", NameOf(from), NameOf(to)));
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Confirm::Hide});
}

// The protocol has an id for this request, but no message yet.
void Confirm::ClickedTowerChangeOKButton() {
  // Closes both windows first, and then shows the message.
  ClickedTowerChangeCancelButton();
  ShowTooltipText("IDS_GuildWar_Msg_ChangeNotYet");
}

void Confirm::ClickedTowerChangeCancelButton() {
  backEntry.Close();
  // Looks for the panel on the direct parent, so the confirmation object must stay an immediate
  // child of it. Its own back entry, opened last, is closed first.
  Object().Parent()->Get<TowerChange>()->Close();
}
