/*
 * Books the contents of opened boxes and shows them to the player, in two steps that can lie
 * seconds apart. TakeContents hands items and experience to the player's data at once and returns
 * what is left to show. ShowContents pauses a hero on AUTO and opens the popup, whose callback
 * lets the game go on and celebrates a new level.
 */
#include "features/gacha/opened_boxes.h"

#include "engine/base/number.h"
#include "net/send_request.h"
#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"

namespace {

void AddGain(SharedItems& contents, WealthType kind, std::uint64_t gain) {
  const auto id = static_cast<std::int32_t>(kind);
  // Gold and experience become entries of the same list, so that one popup can show them beside
  // the items. A gain of 0 adds no entry.
  if (gain > 0) contents.push_back(MakeItem(ProductType::Goods, id, id, Convert<std::int64_t>(gain)));
}

void Celebrate() {
  if (WorldMap_FieldManager::instance) {
    WorldMap_FieldManager::instance->ShowLevelUp_LocalCharacter();
  } else if (WorldMapLobby::instance) {
    WorldMapLobby::instance->ShowLevelUp_LocalCharacter();
  }
}

} // namespace

OpenedBoxes TakeContents(const Receive_OpenGacha& opened) {
  OpenedBoxes boxes;
  boxes.contents = GameItem::instance->AddInventoryItemData(opened.lst_equip, opened.lst_countItemInfo,
                                                            opened.lst_skillBook);
  AddGain(boxes.contents, WealthType::Gold, opened.addGold);
  AddGain(boxes.contents, WealthType::EXP, opened.addExp);
  const auto level = static_cast<int>(opened.level);
  // Compared before StoreExperience receives the new level, as the old one is needed here.
  boxes.hasGrown = level > UserInfo::instance().GetLevel();
  StoreExperience(level, Convert<std::int64_t>(opened.totalExp));
  return boxes;
}

void ShowContents(const OpenedBoxes& boxes) {
  // Stays null for a hero who isn't on AUTO, so that one the player steers isn't set going
  // afterwards.
  const auto hunter = FieldHero() && FieldHero()->IsAuto() ? FieldHero() : nullptr;
  if (hunter) hunter->AutoPause();

  // Captures copies, because the popup can call this after ShowContents has returned and `boxes`
  // is gone.
  const auto goOn = [hasGrown = boxes.hasGrown, hunter] {
    if (WorldMap_FieldManager::instance)
      SendRequest(Request_Item_Open(WorldMap_CM_Protocol::FIELD_CM_ITEM_OPEN));
    if (hunter) hunter->AutoRestart();
    if (hasGrown) Celebrate();
  };
  if (boxes.contents.empty()) return goOn(); // continue now, since no popup opens whose button would do it
  // Lower the cover in the callback, because the event may keep the callback itself for longer.
  CommonMethod::CreateEventControllInputLimitation(true, 0.5f);
  CommonMethod::CreateEventOpenDirectGetItem(boxes.contents, [goOn] {
    CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
    goOn();
  });
}
