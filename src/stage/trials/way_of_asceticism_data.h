#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <tuple>

#include "engine/base/enum_names.h"
#include "stage/run/entry_payment.h"
#include "tables/rows/kinds/weekly_trial_type.h"

struct Receive_Basic_Info_Week;
struct Receive_Game_Finish_Week;
struct TableDataStageResultDayDungeon;

NAMED_ENUM(ThemeDifficultyButtonType, std::int32_t, Prev, Next)

// The weekly trials: how far the player has come in each kind, and what he has selected. A stage has a
// number within its difficulty, which is the last digit of its reference id.
class WayOfAsceticismData {
 public:
  using Row = TableDataStageResultDayDungeon;
  using Type = E_WayOfAsceticismType;

  static constexpr int AsceticismTypeCount = 2, AsceticismStageLastStageID = 7;

  static int NumberOf(std::int32_t referenceId) { return referenceId % 10; }

  static void Reset();
  static void Init(const Receive_Basic_Info_Week& reply);
  // Stores the result of a stage. The selected kind and difficulty don't change.
  static void SetData(const Receive_Game_Finish_Week& reply);
  static void InitGameStart();
  static void GameStart() { game_start = true; } // nothing calls this

  // If that kind is closed today, changes nothing and returns false.
  static bool SetSelectedType(Type type);
  static void SetSelectedType(); // selects a kind that is open
  static bool GetEnableType(Type type);
  static Type GetSelectedType() { return selected_type; }

  // All following functions are about the selected kind.
  static int GetDifficulty() { return Selected().difficulty; }
  static int GetSelectedDifficulty() { return Selected().selected_difficulty.value_or(0); }
  static void SetStageDifficulty(ThemeDifficultyButtonType arrow);

  static void SetSelectedStageReferenceID(int number);
  // Also selects the stage's kind and difficulty.
  static void SelectStage(std::int32_t referenceId);
  static std::int32_t GetSelectedStageReferenceId();
  static int GetSelectedStageID() { return NumberOf(GetSelectedStageReferenceId()); }
  static int GetLastStageID() { return NumberOf(Selected().last_stage_reference_id); }
  static const Row* GetSelectedTableData() { return GetSelectedTableData(GetSelectedStageID()); }
  static const Row* GetSelectedTableData(int number) { return GetSelectedTableData(selected_type, number); }
  static const Row* GetSelectedTableData(Type type, int number);

  static bool CheckIsNextStage(int number);
  // Selects the stage after the one with this number.
  static void SetNextState(int number);

  // Returns `nullopt` if the tables have no rules for the trials.
  static std::optional<EntryPayment> Payment();
  static bool CheckIsRemainEnterCount();

  static inline bool game_start = false;
  static inline float play_total_time = 0, play_time = 0, remained_time = 0;

 private:
  struct Progress {
    int difficulty; // the highest that is open
    // the first stage of that difficulty that isn't cleared, or the very last one
    std::int32_t last_stage_reference_id;
    std::optional<int> selected_difficulty;
    std::map<int, std::int32_t> selected_stage_reference_id; // by difficulty
  };

  static Progress& Selected() { return progress[selected_type]; }
  static void TakeProgress(const auto& info);
  static void TakeProgress(Type type, std::uint32_t grade, std::uint32_t lastCleared);
  static const Row* Find(Type type, int difficulty, int number);
  static void SetSelectedStageReferenceID(Type type, int difficulty, int number);
  static void SetStage();
  static void PrintLog();

  // by kind, difficulty and number
  static inline std::map<std::tuple<Type, int, int>, const Row*> dic_stage_result;
  static inline std::map<Type, Progress> progress;
  static inline Type selected_type = Type::Annihilation;
};
