/*
 * Turns key presses into developer actions for testing quests, dungeons, fights and windows.
 * OnFrame drives all the keys: it handles the on/off switch first, then either the keys that need
 * left Shift or the keys of the loaded scene followed by those of the stage. Tables of Shortcut
 * pair a key with a function, and RunPressed goes through the table that fits the situation. The
 * functions reach the game through its singletons and check most of them for null, because many
 * exist only in some scenes. The member functions at the end aren't bound to keys; they are
 * registered by name in Describe and mostly open result windows with made-up items.
 */
#include "app/developer/game_cheat.h"

#include <algorithm>
#include <span>

#include "app/developer/test_ckeck_dis.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/base/game_time.h"
#include "engine/host/application.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"
#include "features/chat/system_notice.h"
#include "features/chat/ui_chatting.h"
#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/epilogue_manager.h"
#include "gear/bag/ui_char_management.h"
#include "hud/pad_keys.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_user_info.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "player/stats/status_data.h"
#include "protocol/field/combat.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/in_game_manager.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/quest_tables.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/fragments.h"

COMPONENT(GameCheat);

namespace {

constexpr std::string_view sampleName = "Aru";

// Relies on Key giving letters their character codes. The tables pass lower case letters.
constexpr Key Letter(char letter) {
  return static_cast<Key>(letter);
}

// Holds a plain function pointer, so the lambdas in the tables can't capture anything and the
// tables can be constexpr.
struct Shortcut {
  Key key;
  void (*run)();
};

// Doesn't stop at the first match: if two keys of a table go down in the same frame, both
// functions run, in the order of the table.
void RunPressed(std::span<const Shortcut> shortcuts) {
  for (const auto& [key, run] : shortcuts) {
    if (KeyPressed(key)) run();
  }
}

// The content is a template argument, so that each instance has no parameters and fits into
// Shortcut::run.
template <SingleDungeonType content>
void Enter() {
  EnterContent(content);
}

// F3 slows the game down and F4 speeds it up. With left Alt they move in steps of 0.1, between 0
// and 100; without it they jump to 0.1 or back to 1. Starting at 1, Alt and F3 give 0.9, while F3
// alone gives 0.1.
void ChangeTimeScale() {
  float& scale = Time().scale;
  const bool isStepwise = KeyHeld(Key::LeftAlt);
  if (KeyPressed(Key::F3)) {
    scale = isStepwise ? std::max(scale - 0.1f, 0.0f) : 0.1f;
  } else if (KeyPressed(Key::F4)) {
    scale = isStepwise ? std::min(scale + 0.1f, 100.0f) : 1;
  }
}

// Completes the next step of the current quest, or claims its reward.
void AdvanceQuest() {
  const auto id = UserInfo::instance().GetCurrentQuestID();
  const auto guide = QuestGuideManager::instance;
  if (id <= 0 || !guide) return;
  // Comes before the quest is looked up, so the hero stops even if there turns out to be no quest
  // info.
  StopHeroNavigation(eSTATUSPLAYER_AUTOPILOT::CHEAT_EXECUTE);
  const auto quest = guide->GetCurrentQuestInfo(id);
  if (!quest) return;
  // A finished quest is claimed at once, in any scene. Without QuestMMO there is no NPC to name,
  // so 0 is sent.
  if (quest->Complete) {
    return guide->Request_QuestComplete(id, quest->QuestMMO ? quest->QuestMMO->npc_end_id : 0);
  }
  const bool isInWorld = IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType());
  const auto repeatType = guide->GetQuest_RepeatType(id);
  const auto chat = UI_Chatting::instance;
  // The chat command below takes the number of the repeat type as its argument, so a quest with
  // the type NONE can't be filled this way. It also has to be in progress, with a town or field
  // loaded.
  if (!quest->Proceeding || !isInWorld || !chat || repeatType == QuestRepeatType::NONE) return;
  chat->StartRoutine(
      chat->SendCheatMessage_Quest(fmt::format("@fillmaxquest {}", static_cast<int>(repeatType))));
}

// Shows the answer locally, both as a tooltip and in the chat window, with sampleName as the value
// for the text.
void AnswerGuild(std::string_view key) {
  const std::string text = Text(key, sampleName);
  CommonMethod::CreateEventOpenTooltip(text);
  ShowSystemNoticeInChatWindow(text);
}

// Shows two buttons that switch the light of the world off and on. For designers of scenes.
void ShowDarknessButtons() {
  constexpr std::string_view name = "GlobalDarknessTest";
  // The object itself is the state of this switch: if it exists, it is destroyed, otherwise a new
  // copy is made.
  if (const auto shown = FindObject(name)) return shown->Destroy();
  CopyOf(fmt::format("Prefabs/ETC/{}", name));
}

// Hides monsters of a stage that are far from the player, or shows them again.
void HideFarMonsters() {
  SceneObject& tools = GameCheat::instance->Object();
  // The component is added only once. Later presses flip its enabled state instead.
  if (const auto running = tools.Get<TestCkeckDis>()) return running->SetEnabled(!running->Enabled());
  tools.Add<TestCkeckDis>();
}

// OnFrame and ChangeTimeScale read F1, F3 and F4 under the same Shift key. An entry here for one
// of these would run in addition to them.
constexpr Shortcut withShift[] = {
    {Key::F5, AdvanceQuest},
    {Key::F6, Enter<SingleDungeonType::STORY>},
    {Key::F7, Enter<SingleDungeonType::DAYDUNGEON>},
    {Key::F8, Enter<SingleDungeonType::TRIALTOWER>},
    {Key::F9, [] { CommonMethod::ShowEpilogue(1); }},
    {Letter('l'), [] { HandleSystemMessage(1001, 1); }}, // message about a boss who will appear soon
    {Letter('k'), [] { AnswerGuild("IDS_Guild_JoinSuccess"); }},
    {Letter('o'), [] { AnswerGuild("IDS_Guild_JoinFail"); }},
    {Letter('h'), Enter<SingleDungeonType::DAYDUNGEON>},
    {Letter('j'), Enter<SingleDungeonType::TRIALTOWER>},
    {Letter('g'), Enter<SingleDungeonType::SEALSTONE>},
    {Letter('m'), [] { CommonMethod::LoadLevel(SceneName::TUTORIAL_DIRECT, false); }},
    {Letter('n'), ShowDarknessButtons},
    {Letter('v'), HideFarMonsters},
};

// Sets up the packet manager, which is added if it doesn't exist yet, and the lobby type before it
// starts to load the level.
void GoToTown() {
  LogMgr::Log(LogEnum::Default, "CHEAT : GO MOVE");
  NetworkManager::instance().Object().GetOrAdd<WorldMap_PacketManager>().ChangeWorldMapScene(true);
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
  CommonMethod::LoadLevel(SceneName::WORLDMAP_LOBBY, true);
}

constexpr Shortcut inPrivateLobby[] = {{Letter('g'), GoToTown}};

// Only sends a number. The callers here use 1 for BeInvincible and 2 for F7 in the field.
void SendCheat(std::int32_t code) {
  Request_Cheat_NoDie request(WorldMap_CM_Protocol::FIELD_CM_CHEATKEY);
  request.code = code;
  SendRequest(request);
}

void BeInvincible() {
  SendCheat(1);
  if (const auto hero = FieldHero()) hero->ClearAllSkillCoolTime();
}

void RefreshItemNotice() {
  if (NoticeManager::instance) NoticeManager::instance->RefreshUpNotice(NoticeType::ITEM, 1);
}

void FillSkillGauge() {
  if (const auto players = FieldPlayers()) players->CheatSkillGauge_Local();
}

// RunStageKeys also reads the letter p, so where a CharacterManager exists, one press runs both
// actions.
constexpr Shortcut inWorld[] = {
    {Letter('b'), RefreshItemNotice}, {Key::F10, BeInvincible}, {Letter('p'), FillSkillGauge}};

// Shows a fragment at the hero's feet and picks it up. The server doesn't count it.
void PickUpFragment() {
  const auto hero = FieldHero();
  if (!hero || !UI_WorldMapFragmentInfo::instance) return;
  const Vec3 place = hero->Object().Position();
  // The place on the ground is passed as x and z, with the height y apart. The last argument is
  // the new total: a character with 4 fragments gets 5.
  UI_WorldMapFragmentInfo::instance->GetFragment_Test(
      {place.x, place.z}, place.y, UserInfo::instance().GetCurrentCharacterStatus().MFragment + 1);
}

// F7 and F8 also appear in withShift, but OnFrame never runs both tables in one frame.
constexpr Shortcut inField[] = {{Key::F7, [] { SendCheat(2); }}, {Key::F8, PickUpFragment}};

// Runs the click listeners of an action button as if it had been clicked. Only one button per
// frame: if several keys go down together, the first in the table wins.
void PressActionButton() {
  using enum E_BUTTONS;
  constexpr std::pair<Key, E_BUTTONS> buttons[] = {
      {Key::Keypad1, SKILL1},  {Key::Keypad2, SKILL2},           {Key::Keypad3, SKILL3},
      {Key::Keypad4, SKILL4},  {Key::Keypad5, SKILL5},           {Key::Keypad6, CHARGE},
      {Key::Keypad7, AUTO},    {Key::Keypad8, ITEM_QUICK_SLOT2}, {Key::Keypad9, ITEM_QUICK_SLOT1},
      {Key::Keypad0, VEHICLE}, {Key::KeypadPeriod, DODGE}};
  const auto pressed =
      std::ranges::find_if(buttons, [](const auto& button) { return KeyPressed(button.first); });
  if (pressed == std::end(buttons) || !UI_Buttons::instance) return;
  if (const auto button = UI_Buttons::instance->GetEventListener(pressed->second)) button->click.Run();
}

void ChargeSpecialSkills(UnitData& hero) {
  for (int i = 0; i < 5; ++i) {
    hero.special_skillAmount[i] = 1000;
    // Skill i belongs to the button i places after SKILL1, so i = 2 gives SKILL3. This needs
    // SKILL1 to SKILL5 to stay consecutive in E_BUTTONS.
    const auto button = static_cast<E_BUTTONS>(static_cast<int>(E_BUTTONS::SKILL1) + i);
    hero.AccumSkillSpecialCharge(button, hero.special_skillAmount[i],
                                 static_cast<float>(hero.special_SkillMax[i]));
  }
}

// The unit's data and the display are updated separately, so the gauge of the unit is filled even
// when UI_Shinmu doesn't exist.
void ChargeTransformation(UnitData& hero) {
  constexpr int full = 180;
  hero.demonformGauge_amount = full;
  if (UI_Shinmu::instance) UI_Shinmu::instance->AccumCharge(full);
}

void Heal(UnitData& hero) {
  if (hero.unitType != UnitDataType::PLAYER || !hero.statusData) return;
  hero.AddExp(500);
  // Read after the experience is added, so that a change this makes to the default HP is already
  // included.
  const int full = static_cast<int>(hero.statusData->DefaultHP());
  hero.SetUnitHP(full, full);
  if (UI_UserInfo::instance) UI_UserInfo::instance->SetHp(full, full, false);
  EventManager::instance().PostEvent(eEventMainKey::EMK_INGAME, InGameManager::InGameEvent::SetUserInfoHP,
                                     Ref<SceneObject>(GameCheat::instance->Object()));
}

// Needs CharacterManager::instance, which OnFrame checks before the call.
void RunStageKeys() {
  if (KeyPressed(Letter('i')) && KeyHeld(Key::LeftControl) && SpawnManager::instance)
    SpawnManager::instance->ClearCurState();
  if (KeyPressed(Letter('j'))) {
    if (!InGameManager::instance) return;
    InGameManager::instance->SetPlayTime(30);
    // Leaves the function, so the keys for the hero below are skipped in the frame that ends the
    // stage.
    return InGameManager::instance->GameFinish(StageResult::Success);
  }
  const auto hero = CharacterManager::instance->GetCurrentCharacter();
  const auto controller = hero ? hero->Get<UnitController>() : nullptr;
  if (!controller || !controller->unitData) return;
  UnitData& data = *controller->unitData;
  // These checks are independent and run in this order. If e and y go down together, the HP first
  // drops to 10 and Heal comes last.
  if (KeyPressed(Letter('e'))) data.SetHP(10);
  if (KeyPressed(Letter('o'))) ChargeTransformation(data);
  if (KeyPressed(Letter('p'))) ChargeSpecialSkills(data);
  if (KeyPressed(Letter('y'))) Heal(data);
}

// The conditions aren't exclusive. A FIELD scene runs inWorld and then inField, a DUNGEON scene
// only inWorld of these two.
void RunSceneKeys(E_SceneType scene) {
  if (scene == E_SceneType::PRIVATELOBBY) RunPressed(inPrivateLobby);
  if (scene == E_SceneType::FIELD || scene == E_SceneType::DUNGEON) RunPressed(inWorld);
  if (scene == E_SceneType::FIELD) RunPressed(inField);
  if (IsField(scene)) PressActionButton();
}

// Sets nothing but the id; the caller fills in whatever else its window needs.
std::shared_ptr<BaseEquipItem> SampleItem(std::int32_t itemId) {
  auto item = std::make_shared<BaseEquipItem>();
  item->ItemID = itemId;
  return item;
}

void ShowEnchanted(ITEM_ENCHANT_RESULT result, bool isGuarded, int before, int after) {
  const auto window = UI_CharManagement::instance;
  if (!window) return;
  // Closes a result that may still be open from an earlier test before the next one is shown.
  window->CloseEnchantResult();
  // Makes a new item for each level, because the window gets the states before and after as two
  // separate items.
  const auto item = [](int enchant) {
    auto sample = SampleItem(12011001);
    sample->enchant_level = enchant;
    return MakeItem(sample);
  };
  window->ShowEnchantResult(result, isGuarded, item(before), item(after));
}

} // namespace

void GameCheat::Describe(Kind<GameCheat>& kind) {
  kind.Operation("ReslutReqStageList", &GameCheat::ReslutReqStageList); // no layout calls this
  kind.Operation("TestSellItem", &GameCheat::TestSellItem); // no layout calls this
  kind.Operation("TestFx", &GameCheat::TestFx); // no layout calls this
  kind.Operation("TestFx_Success", &GameCheat::TestFx_Success); // no layout calls this
  kind.Operation("TestFx_P_Success", &GameCheat::TestFx_P_Success); // no layout calls this
  kind.Operation("TestFx_Fail", &GameCheat::TestFx_Fail); // no layout calls this
  kind.Operation("TestFx_P_Fail", &GameCheat::TestFx_P_Fail); // no layout calls this
}

void GameCheat::OnFrame() {
  // Returns before PadKeys is touched, so without developer tools the game's own keys keep their
  // state.
  if (!hasDeveloperTools) return;
  // Disable the game's own keys, because the shortcuts use letters and digits, too.
  if (const auto pad = UI_Buttons::instance ? UI_Buttons::instance->Object().Get<PadKeys>() : nullptr)
    pad->SetEnabled(!isUseCheat);
  const bool isShifted = KeyHeld(Key::LeftShift);
  if (isShifted && KeyPressed(Key::F1)) {
    // PadKeys was already set above with the old value, so it follows this switch one frame later.
    isUseCheat = !isUseCheat;
    if (QuestGuideManager::instance) QuestGuideManager::instance->SetCheatWorking(isUseCheat);
    LogMgr::Log(LogEnum::Default, "CHEAT MODE: ==== {}", isUseCheat ? "True" : "False");
  }
  if (!isUseCheat) return;
  if (isShifted) {
    ChangeTimeScale();
    // Returning here keeps the scene and stage keys from reacting to the same letters while Shift
    // is held.
    return RunPressed(withShift);
  }
  RunSceneKeys(GlobalUtil::GetApplicationLoaded_SceneType());
  if (CharacterManager::instance) RunStageKeys();
}

void GameCheat::ReslutReqStageList() {
  CommonMethod::LoadLevel(SceneName::STAGE_SELECT, false);
}

void GameCheat::TestSellItem() {
  if (UI_CharManagement::instance) UI_CharManagement::instance->ClearMultiSelectItem();
}

void GameCheat::TestFx() {
  CommonMethod::CreateEventOpenPopupCombineResult(SampleItem(12011001), SampleItem(12012001));
}
void GameCheat::TestFx_Success() {
  ShowEnchanted(ITEM_ENCHANT_RESULT::SUCCESS, false, 0, 1);
}
void GameCheat::TestFx_P_Success() {
  ShowEnchanted(ITEM_ENCHANT_RESULT::PERFECT_SUCCESS, false, 1, 4);
}
// The levels shown are 3 and 2 in either case; isGuard is only passed on to the window.
void GameCheat::TestFx_Fail(bool isGuard) {
  ShowEnchanted(ITEM_ENCHANT_RESULT::FAIL, isGuard, 3, 2);
}
void GameCheat::TestFx_P_Fail(bool isGuard) {
  ShowEnchanted(ITEM_ENCHANT_RESULT::PERFECT_FAIL, isGuard, 3, 2);
}
