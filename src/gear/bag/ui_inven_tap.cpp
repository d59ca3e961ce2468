/*
 * Runs a strip of tab buttons: which tabs are shown, which one looks chosen and which carry a mark
 * for new items. InitTab stores the sprite names that SetInvenTab later applies, and goes back to
 * the tabs of equipment. Both call SetUpOnce themselves, so they don't depend on OnCreate having
 * run. The strip doesn't remember the chosen tab; the caller passes the index each time.
 */
#include "gear/bag/ui_inven_tap.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "player/items/game_item.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InvenTap);

namespace {

// Tabs 0 to 6 belong to the equipment view, 7 to 11 to the costumes, and 12 is the token tab. That
// makes 13 in the bag, and 12 in a strip without the token tab.
constexpr std::size_t tabsOfTheBag = 13, tabsElsewhere = 12;
constexpr int firstCostumeTab = 7, lastCostumeTab = 11, tokenTab = 12;
constexpr float labelWidth = 180;

// Returns null if the index is out of range.
template <class T>
Ref<T> At(const std::vector<Ref<T>>& list, int index) {
  return index >= 0 && static_cast<std::size_t>(index) < list.size() ? list[static_cast<std::size_t>(index)]
                                                                     : nullptr;
}

bool IsTokenEdition() {
  return GameOption::instance && GameOption::instance->isShowP2EUI;
}

bool IsOfCostumes(int tab) {
  // Tabs 7 to 10 can pass in the Kw edition and 7 to 11 elsewhere; those of payment costumes also
  // need UsePaymentCostume.
  if (tab < firstCostumeTab || tab > lastCostumeTab || (IsKwEdition() && tab == lastCostumeTab)) return false;
  return GameItem::UsePaymentCostume() || !GameItem::IsPaymentCostumeTabType(tab);
}

} // namespace

void UI_InvenTap::Describe(Kind<UI_InvenTap>& kind) {
  kind.Member("arrBtnInvenTab", &UI_InvenTap::arrBtnInvenTab);
  kind.Member("arrNewMark", &UI_InvenTap::arrNewMark);
}

void UI_InvenTap::SetUpOnce() {
  // While there are no buttons isInit stays false, so a later call tries again.
  if (isInit || arrBtnInvenTab.empty()) return;
  isInit = true;
  // One entry for each button lets SetTabImage index this list even before InitTab; the names are
  // then empty and the sprites stay as they are.
  spriteNames.resize(arrBtnInvenTab.size());
  for (const Ref<SceneObject>& mark : arrNewMark) SetShown(mark, false);
}

void UI_InvenTap::InitTab(std::string_view onSprite, std::string_view offSprite) {
  SetUpOnce();
  if (!isInit) return;
  spriteNames.assign(arrBtnInvenTab.size(), {std::string(onSprite), std::string(offSprite)});
  TabUIViewSetting(0);
}

void UI_InvenTap::SetInvenTab(int index) {
  SetUpOnce();
  // The loop redraws each tab, so an index outside the strip leaves none chosen.
  for (std::size_t tab = 0; tab < arrBtnInvenTab.size(); ++tab) {
    const bool isOn = static_cast<int>(tab) == index;
    SetTabImage(tab, isOn);
    const SceneObject& button = arrBtnInvenTab[tab]->Object();
    SetShown(button.Find("TapLight_All"), isOn);
    if (const auto name = FindWidget<Label>(button, "LB_text"))
      name->color = isOn ? Color() : FromRgb(184, 184, 184);
  }
}

void UI_InvenTap::SetTabImage(std::size_t index, bool isOn) {
  const std::string& name = isOn ? spriteNames[index].on : spriteNames[index].off;
  if (name.empty()) return;
  // The three states get the same sprite, so hovering or pressing doesn't change the look of the
  // tab.
  for (const auto state : {Button::State::Normal, Button::State::Hover, Button::State::Pressed})
    arrBtnInvenTab[index]->SetSprite(state, name);
  if (const auto background = FindWidget<Sprite>(arrBtnInvenTab[index]->Object(), "Background"))
    background->SetName(name);
}

void UI_InvenTap::SetActiveTabLabel(int index) {
  for (int tab = 0; At(arrBtnInvenTab, tab); ++tab) {
    const auto name = FindWidget<Label>(At(arrBtnInvenTab, tab)->Object(), "LB_text");
    if (!name) continue;
    SetShown(name, tab == index);
    name->SetWidth(labelWidth);
  }
}

void UI_InvenTap::SetTabLabel(int index, std::string_view text) {
  const Ref<Button> tab = At(arrBtnInvenTab, index);
  const Ref<Label> name = tab ? FindWidget<Label>(tab->Object(), "LB_text") : nullptr;
  if (name) name->SetText(text);
}

void UI_InvenTap::SetNewMark(int index, bool isNew) {
  SetShown(At(arrNewMark, index), isNew);
}

void UI_InvenTap::SetShowTap(int index, bool isShow) {
  SetShown(At(arrBtnInvenTab, index), isShow);
}

bool UI_InvenTap::ListsCategories() const {
  const auto bag = UI_CharManagement::instance;
  // The strip is recognised by its size: 13 buttons while the window shows the bag, otherwise 12.
  // TabUIViewSetting leaves a strip of another size alone.
  return arrBtnInvenTab.size() == (bag && bag->IsInventory ? tabsOfTheBag : tabsElsewhere);
}

void UI_InvenTap::TabUIViewSetting(int type) {
  if (!ListsCategories()) return;
  const bool equipment = type == 0;
  for (int tab = 0; tab < firstCostumeTab; ++tab) SetShowTap(tab, equipment);
  for (int tab = firstCostumeTab; tab <= lastCostumeTab; ++tab)
    SetShowTap(tab, !equipment && IsOfCostumes(tab));
  SetShowTap(tokenTab, equipment && IsTokenEdition());
}
