// The hero's skills, their points, sets and books.
#include "core/events/notices.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_setting.h"
#include "hud/action_buttons.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;
using SkillWindow = UI_SkillManagement;

// These values are compared with the type in the server's messages. Their order gives the numbers,
// here Skill 0 and Rune 1, so don't reorder them or insert one in front.
enum Improved { Skill, Rune };
enum Reset { OneSkill, AllSkills };

// Does nothing while the window is closed. The handlers therefore store their data first and call
// this afterwards, so that nothing is lost without a window.
void CallSkillWindow(void (SkillWindow::*update)()) {
  if (SkillWindow::instance) std::invoke(update, *SkillWindow::instance);
}

// Takes any message that has these two fields, as KeepWealth does with its three.
void KeepPoints(const auto& message) {
  UserInfo::instance().UpdateUnitData_CurrentSkillPoint(message.cur_skill_point);
  UserInfo::instance().UpdateUnitData_MaxSkillPoint(message.max_skill_point);
}

// Stores the amounts as new totals, not as differences. Mind the names: cash_green is kept as
// Crystal and cash_red as Cash.
void KeepWealth(const auto& message) {
  UserInfo& user = UserInfo::instance();
  user.SetGoods(WealthType::Gold, message.gold);
  user.SetGoods(WealthType::Crystal, message.cash_green);
  user.SetGoods(WealthType::Cash, message.cash_red);
}

// Takes over the complete state of the skills: the list, the selection, the sets and the points.
// The other handlers change parts of it.
void KeepSkills(const Receive_Skills_Info& skills) {
  UserInfo& user = UserInfo::instance();
  user.InitCharacter_Skill(skills.listSkill, false);
  user.InitCharacter_SelectSkill(skills);
  if (UI_WorldMap::instance) UI_WorldMap::instance->InitSkillSetUI(skills.skillSets.selectedSkillSetIndex);
  // In a field the action buttons are left alone here; in all other scenes they get the selected
  // skills at once.
  if (!WorldMap_FieldManager::instance) CommonMethod::UpdateActionButtons(skills.select_skill);
  user.UpdateUnitData_BuySkillPoint(skills.buy_skill_point);
  KeepPoints(skills);
}

// Changes one skill and the current points, but not the maximum. The type decides only which
// animation or update the window gets; the skill is stored for any type.
void Improve(const Receive_Skill_LevelUp& improved) {
  UserInfo::instance().UpdateCharacter_Skill(improved.skill_info, false);
  UserInfo::instance().UpdateUnitData_CurrentSkillPoint(improved.skill_point);
  if (improved.type == Rune) CallSkillWindow(&SkillWindow::Complete_ImproveRune);
  if (improved.type == Skill) CallSkillWindow(&SkillWindow::Complete_ImproveSkill);
}

// Wealth and points are stored for every type, since a reset can change them. AllSkills then
// replaces the whole list, while OneSkill updates a single entry and leaves the others as they
// are.
void ResetSkills(const Receive_Skill_Point_Init& reset) {
  KeepWealth(reset);
  KeepPoints(reset);
  if (reset.type == AllSkills) {
    UserInfo::instance().InitCharacter_Skill(reset.listSkill, false);
    CallSkillWindow(&SkillWindow::Complete_ResetAllSkill);
  } else if (reset.type == OneSkill) {
    // Only the first entry counts. An empty list changes no skill, and front() mustn't be called
    // on it, but the window still learns that the reset is done.
    if (!reset.listSkill.empty()) UserInfo::instance().UpdateCharacter_Skill(reset.listSkill.front(), false);
    CallSkillWindow(&SkillWindow::Complete_ResetPartSkill);
  }
}

void BuyPoint(const Receive_Skill_Point_Buy& bought) {
  KeepWealth(bought);
  UserInfo::instance().UpdateUnitData_BuySkillPoint(bought.buy_skill_point);
  KeepPoints(bought);
  CallSkillWindow(&SkillWindow::Complete_BuyPoint);
}

void Learn(const Receive_Skill_Info& learned) {
  // The table supplies just the name for the tooltip. A skill that it doesn't list is still stored
  // below, without a tooltip.
  if (const auto* skill = TableManager::instance->tableDataSkillInfo.GetData(learned.info.skillID)) {
    CommonMethod::CreateEventOpenTooltip(Text("IDS_Learn_SkillBook_OK", Text(skill->name_kor)));
  }
  UserInfo::instance().UpdateCharacter_Skill(learned.info, false);
}

// Returns `nullopt` in a scene without the player's hero.
std::optional<std::uint32_t> OwnID() {
  const auto* hero = WorldHero();
  return hero ? std::optional(hero->objectID) : std::nullopt;
}

// Updates a hero's skills. In a town only the player's own hero needs them, because nobody uses skills there.
void Equip(std::uint32_t heroID, std::span<const std::uint32_t> skills) {
  // TownHero() is null in a field, so the gauge is cleared only in a town, and only if the ID is
  // the player's own. For fields, the manager below takes any hero's ID.
  if (const auto hero = TownHero(); hero && hero->objectID == heroID) hero->ClearSpecialSkillGauge(skills);
  if (const auto players = FieldPlayers()) {
    players->UpdateUserData_Skill(heroID, skills);
    players->ChangePlayerSkill(heroID, skills);
  }
}

void ChangeSkills(const Receive_Skill_Change& change) {
  Equip(change.nObjectId, change.m_nSelectSkill);
  // The message may concern another hero, whose change mustn't reach the window. Without an own
  // hero OwnID is empty, which equals no ID, so the window isn't called then either.
  if (OwnID() == change.nObjectId) CallSkillWindow(&SkillWindow::Complete_EquipSkills);
}

// Takes in an edited set. The hero is updated only if there is one in the scene, while the stored
// set changes in any case.
void EditSet(const ReceiveSkillChangeResult& edited) {
  if (const auto id = OwnID()) Equip(*id, edited.selectedSkills32);
  UserInfo& user = UserInfo::instance();
  // Must be read before ChangeSkillSet, or the old and new skills passed on below would be the
  // same.
  const auto before = user.GetCurrentCharacterSkill();
  user.ChangeSkillSet(edited.skillSetIndex, edited.selectedSkills32);
  // The manual skills are adjusted only if this client has asked for the change.
  if (Asked<Request_Skill_Change>())
    UI_SkillSetting::UpdateManualSkills(before, user.GetCurrentCharacterSkill());
  CallSkillWindow(&SkillWindow::Complete_EquipSkills);
}

void SwitchSet(const ReceiveSkillSetChange& change) {
  UserInfo& user = UserInfo::instance();
  // Reads the new set by its index, so this works before the switch. In a field TownHero() is null
  // and no gauge is touched here.
  if (const auto hero = TownHero()) hero->ClearSpecialSkillGauge(user.GetSkills(change.skillSetIndex));
  user.ChangeSkillSet(change.skillSetIndex);
  CallSkillWindow(&SkillWindow::Complete_EquipSkills);
  CallSkillWindow(&SkillWindow::OnSkillSetChanged);
  if (UI_WorldMap::instance) UI_WorldMap::instance->RefreshSkillSetUI(change.skillSetIndex);
}

// Puts one skill book in place of another: marks the new one as equipped, links it to the skill,
// then takes the mark off the replaced one.
void Complete_EquipSkillSecretBook_MMO(const Receive_Inven_SkillBook_EquipItem& answer) {
  const auto& [book, skill, replaced] = answer.info;
  GameItem& bag = *GameItem::instance;
  // Both the item and its book data must be there. If not, nothing is linked, but the replaced
  // book still loses its mark and the window is still updated.
  if (const auto item = bag.GetInventoryItem(static_cast<std::int64_t>(book)); item && item->skill_book) {
    bag.SetInventoryItem_EquipInfo(item->GetUniqueID(), true);
    UserInfo::instance().UpdateUnitData_EquipSkillBook(static_cast<std::int32_t>(skill), *item->skill_book);
  }
  bag.SetInventoryItem_EquipInfo(static_cast<std::int64_t>(replaced), false);
  CallSkillWindow(&SkillWindow::CompleteEquipSkillSecretBook);
}

void Complete_UnEquipSkillSecretBook_MMO(const Receive_Inven_SkillBook_UnEquipItem& answer) {
  GameItem::instance->SetInventoryItem_EquipInfo(static_cast<std::int64_t>(answer.info.item_DB_index), false);
  // Here the skill's ID is enough to undo the link, so the book needn't be found in the bag.
  UserInfo::instance().UpdateUnitData_UnEquipSkillBook(static_cast<std::int32_t>(answer.info.skill_id));
  CallSkillWindow(&SkillWindow::CompleteEquipSkillSecretBook);
}

// These handlers also run in scenes without a town, field or skill window, which is why they check
// each of those before use.
const PacketFamily skills(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Skills_Info>({SM_SKILLS_INFO}, KeepSkills);
  handlers.On<Receive_Skill_LevelUp>({SM_SKILL_LEVELUP}, Improve);
  handlers.On<Receive_Skill_Point_Init>({SM_SKILL_POINT_INIT}, ResetSkills);
  handlers.On<Receive_Skill_Point_Buy>({SM_SKILL_POINT_BUY}, BuyPoint);
  handlers.On<Receive_Skill_Info>({SM_SKILL_INFO}, Learn);
  handlers.On<Receive_Skill_Change>({SM_SKILL_CHANGE}, ChangeSkills);
  handlers.On<ReceiveSkillChangeResult>({SM_SKILL_CHANGE_RESULT}, EditSet);
  handlers.On<ReceiveSkillSetChange>({SM_SKILL_SET_CHANGE}, SwitchSet);
  handlers.On<Receive_Inven_SkillBook_EquipItem>({SM_INVEN_SKILLBOOK_EQUIPITEM},
                                                 Complete_EquipSkillSecretBook_MMO);
  handlers.On<Receive_Inven_SkillBook_UnEquipItem>({SM_INVEN_SKILLBOOK_UNEQUIPITEM},
                                                   Complete_UnEquipSkillSecretBook_MMO);
});

} // namespace
