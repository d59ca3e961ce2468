// Shows the windows for the end of a stage, also those that no stage opens. Replaces the object that runs a
// stage.
#include "app/showrooms/exhibits.h"
#include "app/showrooms/stage_stars.h"
#include "app/showrooms/team_windows.h"
#include "app/showrooms/weapon_windows.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "features/dungeons/stage_menus.h"
#include "features/notices/ui_season_reward_popuop.h"
#include "gear/bag/ui_level_slider_bar.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "net/network_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/character_status.h"
#include "protocol/hero/hero.h"
#include "stage/map/map_pieces.h"
#include "stage/map/ui_theme_reward.h"
#include "stage/results/ui_result.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"
#include "stage/run/web_stage_results.h"
#include "stage/windows/ui_start_message.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/stage_event_info.h"
#include "ui/popups/stage_popups.h"

namespace {

using enum InGameEvent;

constexpr std::int32_t warrior = 10101001, archer = 10103001, storyTicket = 56001001;

// Copies a template below UI/Stage and gives the copy the template's own name. The folder goes in
// front of the path, so BonusStage with UI/StageMap loads UI/StageMap/BonusStage.
Ref<SceneObject> Make(std::string_view path, std::string_view folder = "Prefabs") {
  const Ref<SceneObject> pattern = LoadTemplate(fmt::format("{}/{}", folder, path));
  const Ref<SceneObject> window = pattern->CopyUnder(FindObject("UI/Stage"));
  window->name = pattern->name;
  return window;
}

// Builds the path from the name of the type, so it works only for windows whose template is named
// like their class. The scene owns the window, so the reference is good only until the window is
// destroyed.
template <class Window>
Window& MakeWindow() {
  return *Make("OutGame/StageWindows/" + KindOf<Window>().name)->template Get<Window>();
}

// Creates the window first, so that it exists when the event arrives. The part completes the
// template's name: StageSuccess loads InGameUIPart/UI_InGameStageSuccess.
void OpenResult(std::string_view part, InGameEvent event, Value payload = {}) {
  Make(fmt::format("InGameUIPart/UI_InGame{}", part));
  // The payload is attached after posting, through the returned event. This relies on events being
  // handled later and not inside the call that posts them.
  PostInGameEvent(event).param = std::move(payload);
}

// The next level always needs 4,000 here, so 500 experience fills an eighth of the bar and 1,600
// fills two fifths.
CharacterStatus Hero(std::int32_t heroClass, int level, std::int64_t exp) {
  CharacterStatus hero(heroClass);
  hero.Level = level;
  hero.Exp = exp;
  hero.NextLevelExp = 4'000;
  return hero;
}

// Returns a result with the rewards that all windows show.
template <class Record>
Record Won() {
  // Works for any record that has Gold and a list RewardItem of shared items. Whatever else a
  // record needs is left to the caller.
  Record record;
  record.Gold = 4'800;
  for (const std::int32_t id : {41001001, teleportTicket, 52001004}) {
    // The reference is used only within its own round, because the next emplace_back may move the
    // elements of the list.
    auto& item = record.RewardItem.emplace_back(std::make_shared<BaseItem>());
    item->ID = id;
    // The type is worked out from the id, so another id in the list needs no second change.
    item->Type = static_cast<std::int32_t>(GameItem::GetItemType_ProductType(id));
    item->Value = 1;
  }
  return record;
}

// Fills in the result of the window's kind of stage, as the web server would send it.
void FillResult(CommonClass::StageResultInfo& result, std::string_view window) {
  // The state after the stage. ShowResult holds the state before it, and the two must fit
  // together.
  const CharacterStatus leader = Hero(warrior, 12, 500), partner = Hero(archer, 9, 1'600);
  if (window == "PVE") {
    RES_HERO_COMBAT_RESULT arena;
    arena.GradeID = 2;
    arena.AddScore = 30;
    arena.SuccScore = 5;
    arena.GradeScore = 1'235;
    result.SetData(arena, 0, 0);
  } else if (window == "SealedMemory") {
    auto memory = Won<RES_SEAL_STONE_STAGE_RESULT>();
    memory.ClearGrade = 2;
    memory.Exp = 1'200;
    memory.Leader = leader;
    memory.SubCharacter = partner;
    result.SetData(memory);
  } else if (window == "Ordeal") {
    auto floor = Won<RES_TRIAL_TOWER_STAGE_RESULT>();
    floor.ClearGrade = 2;
    result.SetData(floor);
  } else if (window == "WayOfAsceticism") {
    auto trial = Won<RES_DAILY_DUNGEON_RESULT>();
    trial.Character = leader;
    result.SetData(trial);
  } else {
    // Also serves the windows without a branch of their own: TypeA, TypeB, GuildWar and Adventure.
    auto stage = Won<RES_STORY_STAGE_RESULT>();
    stage.ClearGrade = 2;
    stage.Exp = 1'200;
    stage.LevelUpChar = {{warrior, 1}};
    stage.LevelUpInfos = {leader, partner};
    result.SetData(stage);
  }
  // Set after SetData, so that nothing SetData writes can replace it. 125 seconds are 2 minutes
  // and 5 seconds.
  result.ClearTime = 125;
}

void ShowResult(std::string_view window) {
  UserInfo::instance().Account().LeaderCharater = warrior;
  // The state before the stage, which matches FillResult with its 1,200 experience. The warrior
  // goes from 3,300 to 4,500, passes 4,000 and reaches level 12 with 500 left. The archer goes
  // from 400 to 1,600 and stays at level 9.
  SingleDungeonData::instance().listMyStatusData = {Hero(warrior, 11, 3'300), Hero(archer, 9, 400)};
  CommonClass::StageResultInfo result;
  FillResult(result, window);
  result.singleDungeonPlayData = {
      .dungeonType = 1, .playCount = 4, .ticketID = storyTicket, .ticketCount = 12};
  result.attacker = "Trainee";
  result.defender = "Rival";
  result.destroyed_rate = 75;
  OpenResult(fmt::format("Result{}", window), OpenStageResultUI, result);
  // The play count is a window of its own, and the guild war is the one result shown without it.
  if (window != "GuildWar") Make("InGameUIPart/UI_InGamePlayCount");
  PostInGameEvent(SetResultUIStageName).param = Text("IDS_Stage_101");
}

// Uses the same event as ShowResult but with another payload type, so the window made here must be
// the one that expects an attack result.
void ShowAttack() {
  RES_GUILDWAR_ENEMY_ATTACK_RESULT attack;
  attack.Destroy = 7'550;
  OpenResult("ResultInfo", OpenStageResultUI, attack);
}

// Puts several small windows on the screen together. They get positions of their own because they
// would otherwise cover each other.
void ShowSmallOnes() {
  auto& clock = MakeWindow<UI_StageScore>();
  clock.Object().SetLocalPosition({0, -230, 0});
  clock.StartPlayTime(true);
  // The score is handed to the window directly, wrapped in the parameter it would get with an
  // event. Nothing is posted.
  EventParam twoStars;
  twoStars.param = 2;
  MakeWindow<UI_Score>().EventSetScore(twoStars);
  Make("InGameUIPart/UI_InGamePause");
  MakeWindow<UI_SelectStageMenu>().Object().SetLocalPosition({-360, -100, 0});
  SceneObject& exit = MakeWindow<UI_SceneExit>().Object();
  exit.SetLocalPosition({360, 60, 0});
  exit.SetActive(true);
  Make("InGameUIPart/UI_Timer")->SetLocalPosition({0, 200, 0});
  // Sent after the timer window exists, so that the window can receive it.
  InGameManager::CreateEventSetTimer(125);
  // Must come before the title is read below, because Main::Stage() refers to the stage chosen
  // here.
  Main::SetStageInfo(103);
  const auto title = Make("InGameUIPart/UI_InGameStageInfo");
  FindWidget<Label>(*title, "LabelStageName")->SetText(Main::Stage().NumberedTitle());
}

void ShowStageInfo() {
  auto& info = MakeWindow<UI_StageInfo>();
  // Runs before the calls that go through stageInfoWindow, so that they change a window that is
  // already set up.
  info.Initialize(0, 2);
  info.stageInfoWindow->UpdateClearGrade(2);
  info.stageInfoWindow->ShowDrops(std::array{52001001, 52001002, 54001001});
  for (const auto& slot : info.Object().GetAllBelow<UI_SummonInfo>()) slot->Initialize(archer, "Lv.4");
}

void ShowTeam() {
  auto& team = MakeWindow<UI_TeamManagement>();
  // Needs at least one panel in the list, because front() on an empty list is undefined.
  team.lst_panel.front()->Activate(warrior, 12);
  // The details belong to another class, reached through its instance. Creating the team window
  // must have set that instance, so this line cannot move above it.
  const auto& info = *UI_UnitDetailInfomation::instance;
  // Filled by hand because Hero() fixes the next level at 4,000, while this bar is to show 2,600
  // of 9,000.
  CharacterStatus hero;
  hero.Level = 12;
  hero.Exp = 2'600;
  hero.NextLevelExp = 9'000;
  info.ui_levelSlideBar->Activate(hero, 100);
  info.ui_skillLayout[0]->Initialize(warrior, 3);
  info.ui_skillLayout[1]->Initialize(archer, 0);
  info.ui_equipmentLayout[0]->Activate(0, 7);
}

// Activates two parts of one window for the same sword, so both can be seen without going through
// the bag.
void ShowWeapon() {
  const SceneObject& window = MakeWindow<UI_WeaponManagement>().Object();
  window.GetBelow<UI_WeaponDetail>()->Activate(shownSword, {});
  window.GetBelow<UI_WeaponLevelUp>()->Activate(shownSword, 1);
}

void ShowMapPieces() {
  using enum BonusStage::BonusIconState;
  // Passes on the old x and then adds 120, so the three icons stand at 150, 270 and 390, one for
  // each state.
  for (float x = 150; const auto state : {BIS_NORMAL, BIS_LOCKED, BIS_FORBIDDEN}) {
    const Ref<SceneObject> icon = Make("BonusStage", "UI/StageMap");
    icon->SetLocalPosition({std::exchange(x, x + 120), 160, 0});
    icon->Get<BonusStage>()->SetState(state);
  }
  auto& frame = MakeWindow<scStageInfoFrame>();
  frame.Object().SetLocalPosition({-270, 160, 0});
  frame.Set({Text("IDS_Stage_101"), 1, "hero_10101001", 2});
  Make("OutGame/StageWindows/UI_StageComplete")->SetLocalPosition({-270, -100, 0});
  Make("OutGame/StageWindows/UI_SelectMainCharacterManager")->SetLocalPosition({270, -100, 0});
}

void ShowThemeReward() {
  BaseItem reward;
  reward.ID = shownSword;
  reward.Value = 1;
  Make("UI_ThemeReward", "UI/StageMap")->Get<UI_ThemeReward>()->ReceiveReward(100, {reward});
}

void ShowRaidStart() {
  // The flag is on only while the message is activated, so the exhibits opened later do not run in
  // raid mode. It works because Activate reads the flag during the call.
  NetworkManager::instance().isRaidMode = true;
  MakeWindow<UI_StartMessage>().Activate({});
  NetworkManager::instance().isRaidMode = false;
}

// The windows that need no more than a line are written here. The l in lStageDraw and lStageFail
// belongs to the template names and must stay. Victory and Defeat are not created by Make, so they
// get their own closing events as callbacks.
const std::pair<std::string_view, void (*)()> resultExhibits[] = {
    {"Attack", ShowAttack},
    {"Clear", [] { OpenResult("StageSuccess", OpenStageClearUI); }},
    {"Draw", [] { OpenResult("lStageDraw", OpenStageDrawUI, false); }},
    {"Fail", [] { OpenResult("lStageFail", OpenStageFailUI, true); }},
    {"Paused", [] { OpenResult("DecisionExit", OpenDecisionExit); }},
    {"Revival", [] { OpenResult("DecisionRevival", OpenDecisionRevival); }},
    {"Victory",
     [] { CommonMethod::CreateEventOpenPopupVictory(CommonMethod::CreateEventClosePopupVictory); }},
    {"Defeat", [] { CommonMethod::CreateEventOpenPopupDefeat(CommonMethod::CreateEventClosePopupDefeat); }},
    {"Cleared", [] { MakeWindow<UI_Result>().Activate(E_UIResultMessage::STAGE_CLEAR); }},
    {"Defeated", [] { MakeWindow<UI_Result>().Activate(E_UIResultMessage::DEFEATED); }},
    {"Menu", [] { MakeWindow<UI_Menu_mmo>().ActivateNonStop(); }},
    {"Season",
     [] {
       Receive_SeasonReward season;
       season.nCombatSeasonReward = season.nFreebattleSeasonReward = 1;
       // MakeWindow does not fit here, because the template's name differs from the name of the
       // class and it lies in another folder.
       Make("OutGame/OutGame_Common/UI_PvpSeasonResult")->Get<UI_SeasonRewardPopuop>()->init(season);
     }},
    {"SmallOnes", ShowSmallOnes},
    {"StageInfo", ShowStageInfo},
    {"Team", ShowTeam},
    {"Weapon", ShowWeapon},
    {"MapPieces", ShowMapPieces},
    {"ThemeReward", ShowThemeReward},
    {"RaidStart", ShowRaidStart},
};

} // namespace

// Shows either the buttons or the opened windows. Add hides the shelf when a button is pressed,
// and Clear removes the windows and brings the shelf back.
class ResultShowroom : public Component {
 public:
  static void Describe(Kind<ResultShowroom>& kind) {
    kind.Widget("Exhibits", &ResultShowroom::shelf);
    kind.Widget("Exhibit", &ResultShowroom::button);
    kind.Widget("Stage", &ResultShowroom::stage);
    kind.Operation("Clear", &ResultShowroom::Clear);
  }

  void OnStart() override {
    StartCommonWindows();
    // Takes on the in-game events for this object. It happens before the first button is added, so
    // the state is there when OpenResult posts something.
    EventManager::instance().CreateEventState(EventOwner<InGameEvent>(), 0, 0, Object(), [] { return true; });
    // No stage has been played, so the kind of stage is set by hand. It stays the same for all
    // exhibits, whichever window they open.
    PlayedStage::type = E_StageEventType::STORY;
    // The names are views of literals, so the callbacks may keep them after the loop has ended.
    for (const std::string_view window :
         {"TypeA", "TypeB", "PVE", "GuildWar", "Adventure", "SealedMemory", "Ordeal", "WayOfAsceticism"})
      Add(window, [window] { ShowResult(window); });
    for (const auto& [name, open] : resultExhibits) Add(name, open);
  }

 private:
  // The callback holds its own copy of open, because it is called long after Add has returned. The
  // shelf is hidden first, so the new window does not appear together with the buttons.
  void Add(std::string_view name, std::function<void()> open) {
    AddExhibit(*button, *shelf, name, [this, open] {
      shelf->SetActive(false);
      open();
    });
  }

  // Destroys everything below the stage object, since one exhibit can create several windows. Only
  // then do the buttons return for the next choice.
  void Clear() {
    for (const Ref<SceneObject>& window : stage->Children()) window->Destroy();
    shelf->SetActive(true);
  }

  Ref<SceneObject> shelf, button, stage;
};

COMPONENT(ResultShowroom);
