/*
 * Runs the two stages of opening a box. OpenBox lets the bag's effect play out before it calls
 * back, and ShowBoxItems hands the items on together with the step that follows them.
 */
#include "world/windows/box_opening.h"

#include "core/common_method.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "features/gacha/unpacked_box.h"
#include "features/quest/quest_guide_manager.h"
#include "hud/ui_panel_exp.h"
#include "hud/ui_user_info_mmo.h"
#include "player/account/user_info.h"

Routine OpenBox(std::shared_ptr<RES_UNPACKAGE_GACHA> box, std::function<void()> showItems) {
  constexpr double openingSeconds = 2;
  const auto bag = UI_WorldMap_Inventory::instance;
  const Ref<SceneObject> effect = bag ? bag->GetClearEffect() : nullptr;
  if (effect) effect->SetActive(true);
  if (bag) SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_OPEN);
  // Without a bag there is no effect to wait for, so the items follow after 0 seconds.
  co_await Seconds(bag ? openingSeconds : 0);

  if (effect) effect->SetActive(false);
  showItems();
  // Both the box and its Characters may be null; the gauge then stays as it is.
  if (box && box->Characters && UI_PanelEXP::instance)
    UI_PanelEXP::instance->SetEXPGauge(box->Characters->Exp, box->Characters->ID, box->Characters->Level);
  // The bag may have been opened meanwhile.
  if (UI_WorldMap_Inventory::instance) UI_WorldMap_Inventory::instance->ClearItemBoxInventory();
}

void ShowBoxItems(const RES_UNPACKAGE_GACHA& box, int newLevel, const std::function<void()>& goOn) {
  if (newLevel > 0 && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetLevel(newLevel);
  CommonMethod::CreateEventControllInputLimitation(true, 0.5f);
  CommonMethod::CreateEventOpenDirectGetItem(box.EquipItems, box.RewardItems, box.BookItems, goOn);
  // A box without items goes on at once, or nothing here would free the input held above.
  if (!box.HasItems()) goOn();
  if (newLevel > 0 && QuestGuideManager::instance)
    QuestGuideManager::instance->Call_UnlockMessage(0, newLevel);
}
