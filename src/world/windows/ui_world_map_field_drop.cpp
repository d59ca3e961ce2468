/*
 * Turns reward messages from the server into stored values and dropped items on the screen. A
 * monster's reward goes through TakeTotals and later TakeLoot, which fills the inventory and then
 * either shows everything through ShowReward or, on a hidden panel, takes the short way. AddReward
 * and AddItem handle rewards without a monster in a single step. All items shown by their id pass
 * through DropFrom, which chooses the place where they appear.
 */
#include "world/windows/ui_world_map_field_drop.h"

#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/player_kills.h"
#include "protocol/items/inventory.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/apply_experience.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using FieldDrop = UI_WorldMap_FieldDrop;

// The type is tested first, because only equipment can be compared: equip_item is dereferenced
// without a further test.
bool BeatsWhatIsWorn(const CSPACKET_EQUIPITEMINFO& piece) {
  return GameItem::GetItemType_ProductType(static_cast<std::int32_t>(piece.itemID)) == ProductType::Equip &&
         CommonMethod::CheckAbilityUP(*MakeItem(piece)->equip_item);
}

void MarkBetterEquipment(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces) {
  if (std::ranges::any_of(pieces, BeatsWhatIsWorn)) ShowBetterEquipment();
}

} // namespace

COMPONENT(UI_WorldMap_FieldDrop);

void FieldDrop::Describe(Kind<FieldDrop>& kind) {
  kind.Operation("CloseBlackCurtain", &FieldDrop::CloseBlackCurtain); // no layout calls this
}

void FieldDrop::OnCreate() {
  DropPanel::OnCreate();
  instance = *this;
}

// Overwrites the stored values with the final ones, so it must not be given the gains addGold and
// addExp.
void FieldDrop::TakeTotals(const Receive_Monster_Reward_Info& reward) {
  UserInfo::instance().SetGoods(WealthType::Gold, static_cast<std::int64_t>(reward.finalGold));
  ForceDropExp(static_cast<std::int64_t>(reward.finalExp), reward.level);
}

void FieldDrop::TakeLoot(const Receive_Monster_Reward_Info& reward) {
  if (const auto inventory = GameItem::instance) {
    inventory->AddInventoryItemData(reward.lst_equip_item);
    inventory->AddInventoryItemData(reward.lst_skillbook_item);
  }
  // The inventory has been filled above, so pieces and books are kept whichever branch runs.
  Object().Shown() ? ShowReward(reward) : TakeWithoutEffects(reward);
}

// The amounts here are gains. The matching totals of gold and experience come from TakeTotals.
void FieldDrop::ShowReward(const Receive_Monster_Reward_Info& reward) {
  ShowLoot(reward);
  DropWealth(WealthType::EXP, static_cast<std::int64_t>(reward.addExp));
  DropGold(static_cast<std::int32_t>(reward.addGold));
  DropRedRuby(static_cast<std::int32_t>(reward.addRedCash));
  if (reward.isLevelUp) CelebrateLevel();
}

void FieldDrop::ShowLoot(const Receive_Monster_Reward_Info& reward) {
  const auto field = WorldMap_FieldManager::instance;
  // Null if there is no field manager or the monster can't be found; DropFrom then places the loot
  // beside the hero.
  const Ref<SceneObject> monster = field ? field->GetMonster(reward.targetObjectID) : nullptr;
  for (const auto& piece : reward.lst_equip_item) DropFrom(monster, piece.itemID);
  for (const auto& stack : reward.lst_count_item) DropFrom(monster, stack.item_id);
  for (const auto& book : reward.lst_skillbook_item) DropFrom(monster, book.nID);
  MarkBetterEquipment(reward.lst_equip_item);
}

void FieldDrop::DropFrom(Ref<SceneObject> monster, std::uint32_t itemID) {
  const auto id = static_cast<std::int32_t>(itemID);
  // The last argument tells DropItem that there is no monster; the position is then just a zero
  // filler.
  DropItem(id, GameItem::GetItemType_ProductType(id), monster ? monster->Position() : Vec3(0), !monster);
}

void FieldDrop::TakeWithoutEffects(const Receive_Monster_Reward_Info& reward) {
  DropGold(static_cast<std::int32_t>(reward.addGold));
  ForgetWaiting();
}

// Mind the order: the total comes first here, but second in StoreExperience.
void FieldDrop::ForceDropExp(std::int64_t total, int level) {
  StoreExperience(level, total);
}

void FieldDrop::AddReward(const Receive_CollectReward& reward) {
  if (!FieldHero()) return;
  for (const auto& stack : reward.lst_ItemList) DropFrom({}, stack.item_id);
  DropWealth(WealthType::EXP, static_cast<std::int64_t>(reward.addExp));
  // An amount of 0 drops no item, yet `notify` is still called with 0. The number of the
  // WealthType serves as the item's id.
  const auto dropGems = [this](WealthType gem, std::uint32_t amount, void (*notify)(std::int32_t)) {
    if (amount != 0) DropItem(static_cast<std::int32_t>(gem), ProductType::Goods, Vec3(0), true);
    notify(static_cast<std::int32_t>(amount));
  };
  dropGems(WealthType::Cash, reward.addCashB, DropRedRuby);
  dropGems(WealthType::Crystal, reward.addCashA, DropGreenruby);
  ApplyExperience(reward.level, reward.totalExp);
}

void FieldDrop::AddItem(const Receive_PK_DropItem_Get& loot) {
  const CSPACKET_EQUIPITEMINFO& piece = loot.info.equipiteminfo;
  // An id of 0 means that the message carries no piece.
  if (piece.itemID == 0) return;
  DropFrom({}, piece.itemID);
  if (GameItem::instance) GameItem::instance->AddInventoryItemData(std::vector{piece});
}

void FieldDrop::CloseBlackCurtain() {
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
}
