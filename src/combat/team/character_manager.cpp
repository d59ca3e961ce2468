/*
 * Builds the player's team for a stage and controls who in it is steered by the AI. OnCreate lists
 * the heroes from TeamStatuses and creates them in the way the stage type needs, and OnStart then
 * fills the HUD and adds the enchant glows. Heroes, statuses and list entries are all found by the
 * same key, made of nickname and class number. The other methods work through current_character
 * and swap_character, which hold the keys of the main hero and his partner.
 */
#include "combat/team/character_manager.h"

#include "combat/cameras/main_camera_manager.h"
#include "combat/fight_teacher.h"
#include "combat/heroes/class_controllers.h"
#include "combat/heroes/demon_form.h"
#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/hero_figure.h"
#include "combat/heroes/player_parts.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/physics/agent.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "hud/in_game_events.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "hud/ui_user_info.h"
#include "net/network_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/enchant_looks.h"
#include "player/records_of.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/table_manager.h"
#include "ui/popups/questions.h"

COMPONENT(CharacterManager);

namespace {

bool AgainstHeroes() {
  return PlayedStage::type == E_StageEventType::PVE || PlayedStage::type == E_StageEventType::GUILD;
}

// Hides a glow whose item isn't worn, and creates a missing one. Returns true if there is a glow to colour.
bool PrepareGlow(Ref<SceneObject>& glow, bool isWorn, EffectType type) {
  if (glow && !isWorn) glow->SetActive(false);
  // The glow is a reference to the hero's own field, so one that is created here is found again by
  // the next call.
  if (!glow && isWorn && EffectManager::instance)
    glow = EffectManager::instance->Fetch(type, Vec3(0), noRotation, false);
  return glow && isWorn;
}

void Enchant(EnchantGlow& glow, std::int32_t heroClass, const CharacterStatus& status) {
  const auto weapon = CharacterManager::GetEquipmentInfo(status.Equip, static_cast<int>(ItemKind::WEAPON));
  // The weapon can't be null in the next line, because PrepareGlow returns false if none is worn.
  if (PrepareGlow(glow.EnChantNode, weapon != nullptr, CommonMethod::GetEnchantType(heroClass)))
    SetEnchantEff(glow.EnChantNode_Parent, glow.EnChantNode, weapon->enchant_level);

  const auto armor = CharacterManager::GetEquipmentInfo(status.Equip, static_cast<int>(ItemKind::ARMOR));
  if (!PrepareGlow(glow.Armor_EnChantNode, armor != nullptr, EffectType::FX_ARMOR_ENCHANT)) return;
  SetArmorEnchantEff(glow.Armor_EnChantNode_Parent, glow.Armor_EnChantNode, ThisHero().Of<ArmorGlow>().level,
                     true);
}

} // namespace

void CharacterManager::CharacterInfo::Describe(RecordMembers<CharacterInfo>& members) {
  members.Member("id", &CharacterInfo::id);
  members.Member("nick_name", &CharacterInfo::nick_name);
  members.Member("e_character", &CharacterInfo::e_character);
  members.Member("obj_character", &CharacterInfo::obj_character);
}

void CharacterManager::Describe(Kind<CharacterManager>& kind) {
  kind.Member("swapCoolTime", &CharacterManager::swapCoolTime);
  kind.Member("lst_character", &CharacterManager::lst_character);
  kind.Operation("DeactivateDemonForm", &CharacterManager::DeactivateDemonForm);
  kind.Operation("DeactivateShinmu", &CharacterManager::DeactivateShinmu);
}

void CharacterManager::OnCreate() {
  instance = *this;
  // Start without enemies, so that HeroOf can't return one from an earlier stage.
  dic_enemyCharacters.clear();
  if (NetworkManager::instance().UseNetwork) {
    // The tutorial must make its team first, because ListTeam reads the statuses right after it.
    // Without the network, the list that the component already holds is used.
    if (const auto tutorial = FightTeacher::Running()) tutorial->MakeTeam();
    lst_character = ListTeam(Side::Own);
  }

  if (PlayedStage::type == E_StageEventType::PVE) {
    InitPVE_BattleSetting();
  } else if (PlayedStage::type == E_StageEventType::GUILD) {
    AwakeGuildWar();
  } else {
    // Every other stage type comes here, the tutorial included.
    CreateStoryTeam();
  }
  // Do this last, because the camera needs a current hero to aim at.
  AimCamera();
}

void CharacterManager::OnStart() {
  if (PlayedStage::type == E_StageEventType::PVE) InitUI_PVE();
  ShowCurrentHero();
  if (const CharacterInfo* hero = GetCurrentCharacterInfo()) {
    // The icon for the charge attack depends on the class of the current hero, so it is set here
    // and not in the layout.
    const auto* row = TableManager::instance->tableBaseCharacter.GetData(static_cast<int>(hero->e_character));
    if (row && UI_ButtonIcons::instance)
      UI_ButtonIcons::instance->SetButtonIcon(E_BUTTONS::CHARGE, row->chargeAttackID);
    if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
  }
  SetEnchantEffect();
}

void CharacterManager::OnDestroy() {
  // Do nothing if the next stage has started, because its team may have the same keys.
  if (instance.Get() != this) return;
  for (const CharacterInfo& info : lst_character) {
    // The key stays in the map with a null hero, so loops over the map must check for null. The
    // test with contains keeps the index operator from adding keys that were never there.
    if (dic_characters.contains(info.Key())) dic_characters[info.Key()] = nullptr;
  }
  lst_character.clear();
  instance = nullptr;
}

std::string CharacterManager::KeyOf(std::string_view nickName, std::int32_t heroClass) {
  // There is no separator: "Hero" and class 2 give "Hero2". Code that looks up a hero or a status
  // must build its key in the same way.
  return fmt::format("{}{}", nickName, heroClass);
}

Ref<SceneObject> CharacterManager::HeroOf(const std::string& key, Side side) {
  const Heroes& team = side == Side::Own ? dic_characters : dic_enemyCharacters;
  // Uses find, so a missing key adds no entry. The caller gets null both for an unknown key and
  // for a hero that OnDestroy has cleared.
  const auto found = team.find(key);
  return found != team.end() ? found->second : nullptr;
}

Ref<PlayerUnitController2> CharacterManager::ControllerOf(const std::string& key) {
  const auto hero = HeroOf(key);
  return hero ? hero->Get<PlayerUnitController2>() : nullptr;
}

std::shared_ptr<StatusData> CharacterManager::StatusOf(const std::string& key, Side side) {
  const TeamStatuses& teams = TeamStatuses::instance();
  return side == Side::Own ? teams.GetTeamCharacterStatusData(key) : teams.GetTeamEnemyStatusData(key);
}

// The pointer leads into lst_character, so don't keep it beyond a change of that list. Returns
// null for an unknown key.
const CharacterManager::CharacterInfo* CharacterManager::InfoOf(const std::string& key) const {
  const auto found = std::ranges::find(lst_character, key, &CharacterInfo::Key);
  return found != lst_character.end() ? &*found : nullptr;
}

void CharacterManager::PlaceAt(SceneObject& hero, Ref<SceneObject> point) {
  // Without a point, the hero stays where he is.
  if (!point) return;
  hero.SetPosition(point->Position());
  hero.SetRotation(point->Rotation());
}

std::vector<CharacterManager::CharacterInfo> CharacterManager::ListTeam(Side side) {
  const TeamStatuses& teams = TeamStatuses::instance();
  std::vector<CharacterInfo> team;
  for (const auto& [key, status] : side == Side::Own ? teams.dicStatus : teams.dicEnemyStatus) {
    const auto* row = TableManager::instance->tableBaseCharacter.GetData(status->unitID);
    const auto pattern = row ? LoadTemplate(row->ingameprefabPath) : nullptr;
    // A unit without a table row, or whose template doesn't load, is left out of the team.
    if (!pattern) continue;
    const E_CHARACTER heroClass{status->unitID};
    // The player's own SHINMU is listed with the class value 0. On the enemy side he keeps his
    // class.
    const bool isClassless = side == Side::Own && heroClass == E_CHARACTER::SHINMU;
    team.push_back(
        {status->uniqueUnitID, status->unitName, isClassless ? E_CHARACTER{} : heroClass, pattern});
  }
  return team;
}

void CharacterManager::NameHeroes(std::int32_t leaderClass) {
  const std::string& nickName = UserInfo::instance().Account().NickName;
  shinmu = KeyOf(nickName, static_cast<int>(E_CHARACTER::SHINMU));
  // At first the leader is both the start hero and the current one. The partner's key isn't set
  // here, but while the story team is created.
  start_character = current_character = KeyOf(nickName, leaderClass);
}

void CharacterManager::CreateStoryTeam() {
  // The names must be known before the loop, which compares each key with start_character and
  // shinmu.
  NameHeroes(UserInfo::instance().Account().LeaderCharater);
  dic_characters.clear();
  const auto starts = FindObjectsWithTag("StartPoint");
  for (const CharacterInfo& info : lst_character) {
    if (!info.obj_character) continue;
    const std::string key = info.Key();
    // Store the hero before the steps below, because ControllerOf finds him through this map. If
    // there are start points, all heroes begin at the first one.
    const auto hero = dic_characters[key] =
        starts.empty() ? info.obj_character->Copy()
                       : info.obj_character->Copy(starts[0]->LocalPosition(), starts[0]->LocalRotation());
    UpdateCharacterStatus(info, *hero, Side::Own);
    // The rest of the loop is for companions. The leader stays under the player's control.
    if (key == start_character) continue;
    if (PlayedStage::IsStory()) ControllerOf(key)->isAutoChar = true;
    // SHINMU fights automatically in a story too, but he is not someone the player can swap to.
    if (key == shinmu) continue;
    // If several heroes get this far, the last one in the list becomes the partner.
    swap_character = key;
    constexpr float fromLeader = 1; // metres; the partner walks to the same places as the leader
    if (PlayedStage::IsStory()) hero->Get<Agent>()->stoppingDistance = fromLeader;
  }
  // With one status or none, there is nobody to swap to.
  if (TeamStatuses::instance().dicStatus.size() <= 1) HideSwap();
}

void CharacterManager::UpdateCharacterStatus(const CharacterInfo& info, SceneObject& hero, Side side) {
  UnitData& unit = *hero.Get<UnitData>();
  // Without user data the hero still gets his id and name, at level 1.
  if (!UserInfo::instance().data) return unit.Initialize(info.id, 1, info.nick_name, nullptr, nullptr);
  const auto status = StatusOf(info.Key(), side);
  // Without a status the unit is set up at level 0 and with an empty name, and keeps the parts of
  // its template.
  if (!status) return unit.Initialize(info.id, 0, "", nullptr, nullptr);

  // An enemy gets his status handed over here, while an own hero gets null.
  unit.Initialize(info.id, status->unitLevel, info.nick_name, nullptr,
                  side == Side::Enemy ? status : nullptr);
  if (const auto parts = hero.Get<PlayerParts>())
    parts->ChangeParts(E_CHARACTER{status->originStatus.ID}, status->originStatus.GetCurrentCharEquipInfo());
  // The child is optional. Heroes without a demon form skip this step.
  const auto node = hero.Find("Demonform");
  if (const auto form = node ? node->Get<DemonForm>() : nullptr) form->InitDemonFormEffect();
}

void CharacterManager::HideSwap() {
  // The swap button is hidden in two ways: by an event for its listeners, and directly in the
  // frame below the joystick, if there is one.
  PostInGameEvent(InGameEvent::SetSwapVisible).param = false;
  const auto pad = FindObject("UI_Joystick");
  if (const auto frame = pad ? pad->GetBelow<UI_UserInfo>() : nullptr) frame->VisibleSwap(false);
}

void CharacterManager::AimCamera() const {
  // Nothing happens if the free camera is switched off, or if the team has no current hero.
  if (!GlobalUtil::GetUseFreeCamera() || !GetCurrentCharacter()) return;
  MakeFreeCamera();
  if (MainCameraManager::instance) MainCameraManager::instance->SetCameraTarget(GetCurrentCharacter());
}

void CharacterManager::ShowCurrentHero() const {
  if (UI_UserInfo::instance) UI_UserInfo::instance->SetCurrentUnitInfoData();
  PostInGameEvent(InGameEvent::SetCurrentUnitInfoData);
  ShowSkillIcons(current_character);
}

void CharacterManager::ShowSkillIcons(const std::string& key) const {
  // A key that isn't in the list gives no status, and the icons then stay as they are.
  const auto status = InfoOf(key) ? StatusOf(key) : nullptr;
  if (status && UI_ButtonIcons::instance) UI_ButtonIcons::instance->SetButtonIcon(status->originStatus);
}

void CharacterManager::ShowAutoIcon() const {
  if (UI_Buttons::instance) UI_Buttons::instance->SetAutoIcon(isControlledByAI, isUseSkill_AI);
}

void CharacterManager::ActiveCharacter() {
  LogMgr::Log(LogEnum::Default, "ActiveCharacter : current_character = {}", current_character);
  if (const auto hero = GetCurrentCharacter()) hero->SetActive(true);
  // The main hero starts under the AI, except against other heroes and in the tutorial, where the
  // player steers from the beginning.
  SetMainCharacterControll(!AgainstHeroes() && PlayedStage::type != E_StageEventType::TUTORIAL);
  // Just a story has a partner who fights beside the main hero.
  if (const auto partner = ControllerOf(swap_character); partner && PlayedStage::IsStory()) {
    partner->Object().SetActive(true);
    SetSubCharacterControll(true);
    // A cut-in for the partner would take the camera away from the hero the player watches. With
    // this flag off, his skill slots show none.
    partner->isUseDirect_SpecialSkill = false;
  }
  // Do this after the calls above, so that the icon shows the final value of isControlledByAI.
  ShowAutoIcon();
}

void CharacterManager::SetMainCharacterControll(bool isAI) {
  // Stores the new value and compares it with the old one in a single step. If nothing changes,
  // the hero isn't told again.
  if (std::exchange(isControlledByAI, isAI) == isAI) return;
  if (const auto hero = ControllerOf(current_character)) hero->SetControll(isAI);
}

void CharacterManager::ChangeMainCharacterControll() {
  SetMainCharacterControll(!isControlledByAI);
}

void CharacterManager::SetSubCharacterControll(bool isAI) {
  if (const auto partner = ControllerOf(swap_character)) partner->SetControll(isAI);
}

void CharacterManager::SendToAutoHero(Ref<SceneObject> hero, std::string_view operation) const {
  if (!hero || !hero->Shown()) return;
  // A hero the player steers gets nothing. The operation goes to him while the AI is on, or if he
  // is marked as automatic.
  if (isControlledByAI || hero->Get<PlayerUnitController2>()->isAutoChar) hero->SendRequired(operation);
}

void CharacterManager::Revival() {
  for (const auto& [key, hero] : dic_characters) {
    // In a story this revives the current hero alone, and in other stages the whole team. Entries
    // can be null after a stage has been torn down.
    if (hero && (key == current_character || !PlayedStage::IsStory())) hero->Send("Revival");
  }
  // The partner wasn't revived above, so all he gets is a call to go on under the AI.
  if (PlayedStage::IsStory()) PlayAI(GetSwapCharacter());
}

void CharacterManager::RecoveryHP() {
  for (const auto& [key, hero] : dic_characters) {
    if (hero) hero->Send("RecoveryHP");
  }
}

void CharacterManager::ReleaseSubCharacter() {
  StartRoutine(DismissPartner());
}

Routine CharacterManager::DismissPartner() {
  // The partner stays for 3 more seconds. He is looked up after the wait, because he may have
  // changed or gone by then.
  co_await Seconds(3);
  // Take the AI off him before he is hidden in the next step.
  SetSubCharacterControll(false);
  if (const auto partner = GetSwapCharacter()) partner->SetActive(false);
}

void CharacterManager::SetEndStage() {
  isEndStage = true;
  // A question about revival that is still open has no use once the stage has ended.
  CommonMethod::CreateEventClosePopupTwoButtonCost(revivalQuestion);
}

void CharacterManager::SetEnchantEffect() {
  for (const Side side : {Side::Own, Side::Enemy}) {
    for (const CharacterInfo& info : side == Side::Own ? lst_character : lst_enemyCharacter) {
      const auto hero = HeroOf(info.Key(), side);
      // The glow's fields belong to PC_WarriorController, so heroes with another controller are
      // passed over.
      const auto controller = hero ? hero->Get<PC_WarriorController>() : nullptr;
      const auto status = StatusOf(info.Key(), side);
      if (controller && status) Enchant(controller->glow, info.id, status->originStatus);
    }
  }
}

std::shared_ptr<BaseEquipItem> CharacterManager::GetEquipmentInfo(
    std::span<const std::shared_ptr<BaseEquipItem>> infos, std::int32_t parts) {
  // Entries can be null, so each one is checked before its type is read. If several items have the
  // same type, the first one counts, and the result is null if there is none.
  const auto found =
      std::ranges::find_if(infos, [=](const auto& item) { return item && item->EquipType == parts; });
  return found != infos.end() ? *found : nullptr;
}
