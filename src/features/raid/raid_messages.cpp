// Handlers of the server's messages about field dungeons and their rewards.
#include "combat/cutscenes/cut_scene_manager.h"
#include "core/events/notices.h"
#include "features/party/ui_party_alarm_mmo.h"
#include "features/raid/ui_dungeon_info.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

using enum WorldMap_SM_Protocol;
using RaidWords = TableDataWorld_BossRaidLocalize;

// Plays the opening of a raid. A player who joins a running fight only gets a text, because he is needed at
// once.
void ShowOpening(std::int32_t dungeon, std::uint32_t secondsLeft) {
  const auto* raid = RaidRow(dungeon);
  const auto clock = UI_DungeonInfo::instance;
  if (!raid || (clock && clock->Object().Active())) return; // the opening was shown already
  if (!std::cmp_equal(secondsLeft, raid->ingameTime)) return SayInRaid(&RaidWords::player_timeout);
  if (const auto cutscenes = CutSceneManager::instance)
    cutscenes->PlayCutScene(E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  const auto windows = UI_DungeonManager::instance;
  const bool hasBoss = windows && windows->boss_object_id != 0;
  if (!hasBoss) SayInRaid(&RaidWords::before_boss_appear);
}

void BeginDungeon(const Receive_Indun_Start& start) {
  const std::int32_t dungeon = WorldMap_FieldManager::instance->dungeonID;
  ShowOpening(dungeon, start.play_time);
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->BeginDungeon(dungeon);
  if (UI_DungeonInfo::instance) UI_DungeonInfo::instance->InitDungeonUI(dungeon, start.play_time);
  if (UserInfo::instance().partyMemberCount > 0 && UI_PartyAlarm_mmo::instance)
    UI_PartyAlarm_mmo::instance->DisplayAlarm_Dungeon(false, dungeon, true);
}

// Adds to a member's contribution. The player has a line of his own, with or without a party.
void CountContribution(const Receive_Indun_Contribution& part) {
  if (!UI_DungeonManager::instance) return;
  const bool isOwn = WorldMap_FieldManager::instance->CheckLocalPlayer(part.objectID);
  const PartyMemberInfo* member = isOwn ? nullptr : ThisHero().Of<Party>().FindHere(part.objectID);
  if (isOwn || member)
    UI_DungeonManager::instance->SetContribution(member ? member->partyMemberKey : 0, part.value);
}

void HandleDefeat(const ReceivePacket&) {
  if (UI_PartyAlarm_mmo::instance) UI_PartyAlarm_mmo::instance->Release();
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->InitDungeonFail();
}

// Returns true if the bag had no room for the item, so that the server has mailed it.
bool IsMailed(const CSPACKET_BOSSRAID_ITEM& won) {
  return won.itemDBIndex == 0;
}

// Puts equipment and secret books into the bag. Other items come in a message of their own, which contains
// the new total.
void TakeItems(const std::vector<CSPACKET_BOSSRAID_ITEM>& items) {
  for (const CSPACKET_BOSSRAID_ITEM& won : items) {
    if (IsMailed(won) || (won.itemType != ProductType::Equip && won.itemType != ProductType::SecretBook))
      continue;
    const auto item = std::make_shared<CommonClass::ItemInfo>(
        won.itemType, static_cast<std::int64_t>(won.itemDBIndex), static_cast<std::int32_t>(won.itemID),
        static_cast<std::int32_t>(won.itemAmount));
    GameItem::instance->AddInventoryItemData(item, true);
    GameItem::instance->AddNewItem(item);
  }
}

void TakeReward(const Receive_Indun_Success_Private& success) {
  const CSPACKET_BOSSRAID_REWARD& reward = success.itemInfo;
  TakeItems(reward.normalReward);
  TakeItems(reward.addReward);
  const auto* words = WordsOfRaid();
  if (words &&
      (std::ranges::any_of(reward.normalReward, IsMailed) || std::ranges::any_of(reward.addReward, IsMailed)))
    CommonMethod::CreateEventOpenSystemNotice(Text(words->inventory_lack));
  if (!WorldMap_FieldManager::instance->CheckLocalPlayer(reward.objectID)) return;
  UI_WorldMap_FieldDrop::ForceDropExp(static_cast<std::int64_t>(reward.totalExp),
                                      static_cast<int>(reward.level));
}

const PacketFamily dungeons(PacketFamily::Field, [](PacketHandlers& handlers) {
  handlers.On<ReceivePacket>({FIELD_SM_INDUN_LEAVE},
                             [](const auto&) { WorldMap_FieldManager::instance->IsExitDungeon = false; });
  handlers.On<Receive_Indun_Start>({FIELD_SM_INDUN_START}, BeginDungeon);
  handlers.On<ReceivePacket>({FIELD_SM_INDUN_FAIL}, HandleDefeat);
  handlers.On<Receive_Indun_Contribution>({SM_INDUN_CONTRIBUTION}, CountContribution);
  handlers.On<Receive_Indun_Success_Private>({SM_INDUN_SUCCESS_PRIVATE}, TakeReward);
  Forward(handlers, FIELD_SM_INDUN_SUCCESS, &UI_DungeonManager::InitDungeonSuccess);
  Forward(handlers, FIELD_SM_INDUN_ADDCONDITIONINFO, &UI_DungeonManager::InitAddMission);
  Forward(handlers, FIELD_SM_INDUN_ADDCONDITION_CHANGED, &UI_DungeonManager::SetAddMissionValue);
});

} // namespace
