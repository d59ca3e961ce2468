#pragma once
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/units/unit_target.h"
#include "core/settings/game_option.h"
#include "curve/saved_heroes.h"
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "engine/widgets/tap_target.h"
#include "kit/field_game.h"
#include "kit/trial_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "practice/field/monsters.h"
#include "practice/guilds/war.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "practice/single/arena.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_war.h"
#include "stage/guild_war/guild_war_attack.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/trials/memory_lobby.h"
#include "stage/trials/seal_stone.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "tables/known_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/result_tables.h"

// Programs that play fights like a player, and measure them.
namespace curve {

inline const practice::Table<TableDataStageResultDayDungeon> trainings("Kestrix/StageResult_DayDungeon");

enum class Way { Auto, Neglected, ByHand, Blows, Still };
constexpr std::array wayNames{"auto", "neglected", "hand", "blows", "still"};

// All numbers are shares of the full health. Lost health counts again after healing, so the loss can exceed
// 1.
struct Outcome {
  enum class End { Won, Fell, Neither } end = End::Neither;
  double seconds = 0, withBoss = 0;
  double withPartner = 0; // seconds of the boss's fight in which the story's partner stood
  float healthLost = 0, hardestBlow = 0;
};

// Options of the command line.
struct Asked {
  int heroClass = 0; // number of the class's card
  bool isGrown = false;
  bool wearsBest = false; // the hero wears the best pieces in his bag that his level allows
  std::filesystem::path advised; // folder with the heroes that `advised` has written; empty: none
  int armed = 0; // enchant level of the weapon; 0 leaves the hero's gear as it is
  int fights = 1; // number of fights of each kind
  std::vector<std::string> contents;
  std::vector<Way> ways; // empty: all of them
  std::map<std::int32_t, int> trained; // levels of skills, by the first of their grades

  bool Names(std::string_view content) const { return std::ranges::count(contents, content) > 0; }
  bool Wants(std::string_view kind, std::int32_t number) const {
    return contents.empty() || Names(kind) || Names(std::to_string(number));
  }
};

constexpr double frame = 0.05, longest = 200; // seconds

// Adds up the health that a unit loses, without subtracting what is healed.
class Losses {
 public:
  void Count(float health) {
    const float blow = std::max(std::exchange(before, health) - health, 0.0f);
    lost += blow;
    hardest = std::max(hardest, blow);
  }
  void AddTo(Outcome& outcome) const { outcome.healthLost = lost, outcome.hardestBlow = hardest; }
  float lost = 0, hardest = 0;

 private:
  float before = 0;
};

// Plays a fight in one of the tests' fixtures.
template <class Fixture>
class Player : public Fixture {
 public:
  Player(const Asked& how, int fight) : asked(how), seed(static_cast<std::uint64_t>(fight)) {}
  void TestBody() override {}

  void Dress(int level, Way way) {
    practice::Player& player = *this->Client().player;
    if (!asked.advised.empty()) {
      // There may be no file for this level, because a quest's reward gave two levels at once.
      while (level > 0 &&
             !LoadHeroes(HeroFile(asked.advised, asked.heroClass, level), player, this->server.world))
        --level;
      return;
    }
    if (asked.armed > 0) Arm(player.Leader(), asked.armed);
    if (asked.wearsBest) {
      constexpr int grade = 5;
      WearAll(player.Leader(), grade); // the button leaves his partners as they are
    }
    if (asked.isGrown) return;
    const auto kept = way == Way::Neglected ? practice::NeglectedHero : practice::OrdinaryHero;
    for (practice::Hero& hero : player.heroes) {
      const bool leads = &hero == &player.Leader();
      hero = kept(hero.heroClass, leads ? level : std::max(level / 2, 1));
      for (const auto& [skill, reached] : asked.trained) Train(hero.skills, skill, reached);
    }
  }

 protected:
  // Makes the fight independent of the machine's speed: the sign-in takes more or fewer frames, and each
  // frame draws random numbers.
  void BeginFight() const { SeedRandom(seed); }

  static void Train(practice::Skills& skills, std::int32_t first, int level) {
    CSPACKET_SKILLINFO* skill = skills.Find(static_cast<std::uint32_t>(first));
    while (skill && std::cmp_less(skill->skillLevel, level)) {
      const auto* row = practice::skillLevelTable->GetData(skill->skillID, skill->skillLevel++);
      if (std::cmp_greater(skill->skillLevel, row->skill_maxLv))
        skills.Become(*skill, static_cast<std::uint32_t>(row->upgradeID));
    }
  }

  // Returns the partner on whom a player has spent most time.
  E_CHARACTER TrainedPartner() {
    const practice::Player& player = *this->Client().player;
    const auto experience = [&player](const practice::Hero& hero) {
      return std::cmp_equal(hero.heroClass, player.leader) ? 0 : hero.totalExp + 1;
    };
    return static_cast<E_CHARACTER>(std::ranges::max(player.heroes, {}, experience).heroClass);
  }

  // Puts on the pieces of that grade from the bag.
  static void WearAll(practice::Hero& hero, int grade) {
    for (auto& [id, piece] : hero.bag.pieces) {
      const TableDataBaseItem& row = *practice::equipmentTable->GetData(piece.itemID);
      if (row.grade == grade && !IsCostume(ItemKind{row.item_type}) &&
          ItemVariety{row.item_variety} == ItemVariety::NORMAL)
        hero.bag.Wear(piece, 1);
    }
  }

  // Puts on the pieces that open at level 51.
  static void Arm(practice::Hero& hero, int enchanted) {
    constexpr int grade = 6, level = 51;
    constexpr std::uint32_t mythicRuby = 42006001;
    hero.totalExp = practice::ExpOfLevel(level);
    hero.placedPoints.fill(
        static_cast<std::uint16_t>(practice::EarnedStatPoints(hero) / hero.placedPoints.size()));
    WearAll(hero, grade);
    CSPACKET_EQUIPITEMINFO& weapon = hero.bag.pieces.at(hero.bag.WornOn(ItemKind::WEAPON).uniqueID);
    weapon.enchant_level = static_cast<std::uint8_t>(enchanted);
    weapon.list_jewel.front() = mythicRuby;
  }

  const Asked& asked;
  std::uint64_t seed;
};

class StagePlayer : public Player<TrialGame> {
 public:
  using Player::Player;

  // Plays a trial, or without one a stage of the story.
  Outcome Play(std::int32_t stage, const Trial* trial, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(Hero()); });
    if (trial) {
      practice::TrialProgress& progress = Progress();
      progress = {};
      progress.hasBegun = true; // or the player gets the progress of a grown hero
      if (trial == &tower && stage != firstFloor) progress.floor = stage - 1;
      for (const auto* row : trainings->GetDatas()) {
        if (row->NextStageID == stage)
          progress.weekly[E_WayOfAsceticismType{row->DayChallengeType}] = row->reference_id;
      }
      for (const auto* row : practice::memoryTable->GetDatas()) {
        if (row->reference_id < stage) progress.memories[row->reference_id] = practice::allStars;
      }
      Dress(level, way);
      UserInfo::instance().SetLevel(level); // the lobby offers no floor above the player's level
      Enter(*trial);
      if (trial == &memory) {
        UI_SealedMemoryManager::instance->SelectStage({.stage_id = stage});
        Choose(trial->taps.back());
        AwaitRun();
      } else {
        Begin(*trial);
      }
    } else {
      EnterContent(SingleDungeonType::STORY);
      Reaches("StageSelectTemp4");
      Dress(level, way);
      if (!asked.advised.empty()) partner = TrainedPartner();
      Start(stage, partner.value_or(UsualPartner()));
    }
    OfStageHero<PlayerUnitController2>()->SetUseSkill_AI(way != Way::Blows);
    return Watch(way, trial == &defence);
  }

  // Attacks a member of the guild that the server finds as an opponent. Each fight meets another member.
  Outcome PlayWar(int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(Hero()); });
    Dress(level, way);
    practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
    PlayUntil([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && Hero(); });
    for (int phase = 0; phase < 2; ++phase) practice::RunDebugCommand(server.world, "guild-war");
    practice::Guild& guild = *Client().player->guild.lock();
    const auto& enemies = practice::WarOf(guild)->EnemyOf(guild).fighters;
    const std::string& defender = enemies.at(seed % enemies.size()).player->nickname;
    Request_Guild_War_Battle_Start request(CM_GUILD_WAR_BATTLE_START);
    request.m_wstrTargetNick = UI_GuildWarData::ClickedMember.nick_name = defender;
    AskOnce(request, {std::nullopt, EnterGuildWarBattle, Nothing});
    PlayUntil([] { return Is(InGameManager::InGameStatus::Started); }, 30);
    CharacterManager::instance->SetMainCharacterControll(true);
    OfStageHero<PlayerUnitController2>()->SetUseSkill_AI(way != Way::Blows);
    return Watch(way, false);
  }

  // These two only count in the story.
  std::optional<E_CHARACTER> partner; // empty: the usual one
  bool isAlone = false; // the partner is hidden

 private:
  static constexpr std::int32_t firstFloor = 30000001;

  bool sees = true; // the boss's next blow
  double calmAt = 0; // when the boss last didn't strike

  // Returns null before the boss has appeared.
  static Ref<MonsterController> FightingBoss() {
    for (const auto& object : SpawnManager::instance->GetActivateMonster()) {
      const auto monster = object->template Get<MonsterController>();
      if (monster && monster->IsBoss() && monster->stateMgr->IsActivate && !monster->IsDie) return monster;
    }
    return {};
  }

  // A player needs a moment to see that the boss strikes, and looks elsewhere at every third blow: at other
  // monsters, or at his buttons. Otherwise the hero dodges away. He walks on, and returns once the attack is
  // over.
  void Evade(const MonsterController& boss, PlayerUnitController2& hero, SceneObject& refuge) {
    using enum E_MonsterState;
    constexpr double reaction = 0.4; // seconds
    constexpr int blowsPerMiss = 3;
    constexpr float strikesAt = 0.46f; // share of the attack's clip
    constexpr float farEnough = 5;
    constexpr std::array threats{BATTLE_ATTACK, BATTLE_SHORT_SKILL, BATTLE_LONG_SKILL};
    const bool strikes = std::ranges::count(threats, boss.stateMgr->curState) > 0 &&
                         boss.animator->NormalizedTime() < strikesAt;
    if (!strikes) {
      sees = Random(0, blowsPerMiss) > 0;
      calmAt = Time().time;
    }
    const Vec3 middle = boss.Object().Position(), here = hero.Object().Position();
    const bool flees =
        strikes && sees && Time().time > calmAt + reaction && glm::distance(middle, here) < farEnough;
    refuge.SetPosition(middle + DirectionTo(middle, here) * farEnough);
    if (flees && !hero.ai_con->compulsion_Movetarget) {
      FaceOnGround(hero.Object(), refuge.Position());
      hero.BtnEventDodge();
    }
    hero.ai_con->SetCompulsionMoveTarget(flees ? Ref(refuge) : nullptr);
  }

  static bool PartnerStands() {
    const auto partner = CharacterManager::instance->GetSwapCharacter();
    return partner && partner->Shown() && !partner->Get<UnitController>()->IsDie;
  }

  static Ref<UnitData> Stone() {
    const auto part = FindShown("Normal/probe01");
    const auto stone = part ? part->GetAbove<SealStoneController>() : nullptr;
    return stone ? stone->unit_data : nullptr;
  }

  // Plays a fight to its end. Counts the health that the hero has lost or, if `guardsStone`, that of the
  // stone.
  Outcome Watch(Way way, bool guardsStone) {
    BeginFight();
    Outcome outcome;
    Losses losses;
    SceneObject& refuge = NewObject("Refuge");
    bool standsStill = false;
    Ref<UnitData> stone;
    using enum Outcome::End;
    for (; outcome.seconds < longest; outcome.seconds += frame) {
      if (isAlone) SetShown(CharacterManager::instance->GetSwapCharacter(), false);
      Frame(1, frame);
      const auto hero = OfStageHero<UnitData>();
      if (!hero) continue;
      const auto boss = FightingBoss();
      if (boss) outcome.withBoss += frame;
      if (boss && PartnerStands()) outcome.withPartner += frame;
      if ((boss || guardsStone) && way == Way::Still && !std::exchange(standsStill, true)) {
        CharacterManager::instance->SetMainCharacterControll(false);
        hero->hp = hero->maxHp;
        losses = {};
      }
      if (boss && way == Way::ByHand) Evade(*boss, *OfStageHero<PlayerUnitController2>(), refuge);
      if (guardsStone && !stone) stone = Stone(); // a cracked stone is no longer found
      const UnitData& guarded = stone ? *stone : *hero;
      losses.Count(static_cast<float>(guarded.hp) / static_cast<float>(guarded.maxHp));
      const bool isOver = Is(InGameManager::InGameStatus::Finish);
      if (hero->hp < 1) outcome.end = Fell;
      if (isOver) outcome.end = Run().GetStageResult() == StageResult::Success ? Won : Fell;
      if (outcome.end != Neither) break;
    }
    losses.AddTo(outcome);
    return outcome;
  }
};

class FieldPlayer : public Player<FieldGame> {
 public:
  using Player::Player;

  Outcome Play(const std::function<std::shared_ptr<practice::ZoneMonster>()>& make, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level, way);
    TravelTo(meadow, {100, 100});
    GameOption::instance->maxEyesight = 20;
    BeginFight();
    const auto monster = make();
    monster->position = monster->home = {103, 100};
    monster->comesBack = false;
    Zone().Add(monster);
    Frame(3);
    const double start = Time().time;
    if (way == Way::Still) monster->Provoke(Hero()->objectID);
    for (int presses = way == Way::Still ? 0 : way == Way::Blows ? 1 : 2; presses > 0; --presses) {
      Tap("UI_InGameAction/Auto");
      Wait(0.3);
    }
    Outcome outcome;
    Losses losses;
    for (; outcome.seconds < longest; Frame(1, frame)) {
      outcome.seconds = Time().time - start;
      const auto hero = Zone().HeroOf(Client());
      losses.Count(static_cast<float>(hero->Hp()) / static_cast<float>(hero->MaxHp()));
      if (monster->hp == 0) outcome.end = Outcome::End::Won;
      if (hero->Hp() == 0 || losses.lost >= 1) outcome.end = Outcome::End::Fell; // unless he drinks potions
      if (outcome.end != Outcome::End::Neither) break;
    }
    losses.AddTo(outcome);
    return outcome;
  }
};

class ArenaPlayer : public Player<StageGame> {
 public:
  using Player::Player;

  Outcome Play(int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level, way);
    EnterLobby();
    Begin();
    BeginFight();
    Outcome outcome;
    Losses losses;
    for (; outcome.seconds < longest && !Is(InGameManager::InGameStatus::Finish); outcome.seconds += frame) {
      for (const auto& [key, hero] : CharacterManager::dic_characters) {
        const auto ai = hero->Get<PlayerUnitController2>();
        ai->SetUseSkill_AI(way != Way::Blows);
        if (way == Way::Still) ai->StopAI();
      }
      losses.Count(TeamHealth());
      Frame(1, frame);
    }
    if (Is(InGameManager::InGameStatus::Finish))
      outcome.end = Run().GetStageResult() == StageResult::Success ? Outcome::End::Won : Outcome::End::Fell;
    losses.AddTo(outcome);
    return outcome;
  }

  // Returns true if the own heroes win. The player's leader must be one of them.
  bool Beats(const std::vector<practice::Hero>& own, const std::vector<practice::Hero>& other) {
    Meet(own, other);
    return Wins();
  }

  // Returns true if the player's leader beats one hero of another class. Both teams have the same heroes.
  bool BeatsAlone(const std::vector<practice::Hero>& heroes, E_CHARACTER rival) {
    Meet(heroes, heroes);
    LeaveOnly(CharacterManager::dic_characters, static_cast<E_CHARACTER>(Client().player->leader));
    LeaveOnly(CharacterManager::dic_enemyCharacters, rival);
    return Wins();
  }

 private:
  void Meet(const std::vector<practice::Hero>& own, const std::vector<practice::Hero>& other) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    practice::Player& player = *Client().player;
    player.heroes.assign(own.begin(), own.end());
    EnterLobby();
    for (practice::Rival& rival : practice::StandingOf(player).ranking.rivals) rival.heroes = other;
    Begin();
    BeginFight();
  }

  static bool Wins() {
    PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, longest);
    return Run().GetStageResult() == StageResult::Success;
  }

  static void LeaveOnly(const CharacterManager::Heroes& team, E_CHARACTER heroClass) {
    for (const auto& [key, hero] : team) {
      UnitData& unit = *hero->Get<UnitData>();
      if (E_CHARACTER(unit.unitId) == heroClass) continue;
      unit.hp = 0;
      hero->Get<PlayerUnitController2>()->Survives();
    }
  }

  void EnterLobby() {
    EnterContent(SingleDungeonType::HEROCOMBAT);
    Reaches("Level_Pve_01");
    Frame(10);
  }

  void Begin() {
    Tap("Plate_Cassia/Fight");
    Frame(4);
    Tap("ChallengeReady/StartButton");
    PlayUntil([] { return Is(InGameManager::InGameStatus::Started); });
  }

  static float TeamHealth() {
    float left = 0, all = 0;
    for (const auto& [key, hero] : CharacterManager::dic_characters) {
      left += static_cast<float>(hero->Get<UnitData>()->hp);
      all += static_cast<float>(hero->Get<UnitData>()->maxHp);
    }
    return left / all;
  }
};

// Attacks another hero in the free battle, where the server decides.
class BattlePlayer : public Player<FieldGame> {
 public:
  using Player::Player;

  // Returns how long the hero needs on average to beat the other one, who stands some steps away and doesn't
  // defend himself. The other hero is healed all the time, so that each skill has its turn.
  double SecondsToBeat(const practice::Hero& own, const practice::Hero& other) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Client().player->Leader() = own;
    practice::RunDebugCommand(server.world, "free-battle");
    Frame(3);
    TravelTo(battleRegion, {100, 112});
    for (const auto& golem : Zone().All<practice::ZoneMonster>()) Zone().Remove(golem->objectId);
    rival = Enter(other, {100, 120});
    BeginFight();
    const double start = Time().time;
    for (int turn = 0; turn < 2 * skillButtons; ++turn) {
      Approach();
      Tap(fmt::format("UI_InGameAction/Skill{}", turn % skillButtons + 1));
      PlayOn(1);
      Approach();
      Press("UI_InGameAction/Attack");
      PlayOn(1.5);
      Release();
    }
    return (Time().time - start) / losses.lost;
  }

 private:
  static constexpr int skillButtons = 5;

  std::shared_ptr<practice::ZoneHero> Enter(const practice::Hero& hero, vector2 position) {
    const auto player = std::make_shared<practice::Player>(Client().player->world);
    player->nickname = "Rival";
    player->heroes.push_back(hero);
    player->Choose(static_cast<std::uint32_t>(hero.heroClass));
    player->location.position = position;
    server.world.Enter(*Client().place, player);
    Frame(3);
    return Zone().Find<practice::ZoneHero>(player->location.objectId);
  }

  // Runs to the rival until an attack can reach him.
  void Approach() {
    constexpr float speed = 5, armsLength = 2, bowshot = 7;
    const auto heroClass = static_cast<E_CHARACTER>(Client().player->leader);
    const bool shoots = heroClass == E_CHARACTER::BOW || heroClass == E_CHARACTER::SORCERER;
    const Vec3 goal{rival->position.x, 0, rival->position.z};
    SceneObject& body = Hero()->Object();
    while (glm::distance(body.Position(), goal) > (shoots ? bowshot : armsLength)) {
      body.SetPosition(body.Position() +
                       DirectionTo(body.Position(), goal) * speed * static_cast<float>(frame));
      Frame(1, frame);
    }
    FaceOnGround(body, goal);
  }

  void PlayOn(double seconds) {
    for (double played = 0; played < seconds; played += frame) {
      Frame(1, frame);
      losses.Count(static_cast<float>(rival->Hp()) / static_cast<float>(rival->MaxHp()));
      rival->SetHp(rival->MaxHp());
      losses.Count(1);
    }
  }

  std::shared_ptr<practice::ZoneHero> rival;
  Losses losses;
};

} // namespace curve
