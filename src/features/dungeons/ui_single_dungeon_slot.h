#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
class Tween;
enum class SingleDungeonType : std::int32_t;

enum class eLockState : std::int32_t { UNLOCK, LOCK };
enum class eOpenCondition_Type : std::int32_t { LEVEL = 1, QUEST };
enum class DungenTagType : std::int32_t { NONE, HOT };

// A row of the list of dungeons.
class UI_SingleDungeon_Slot : public Component {
 public:
  static void Describe(Kind<UI_SingleDungeon_Slot>& kind);

  // If the row still has to show that it is unlocked, it looks locked at first.
  void InitDataSingleSlot(std::int32_t tableID, bool playUnlockEffect);
  void SetLockState(); // by the hero's level or quests
  void SetLockState(eLockState state) { currentState = state; }
  SingleDungeonType GetSingleDungeonType() const { return eDungeonType; } // nothing calls this
  // Shows the red dot if there are free plays. Ignores the other two parameters.
  void SetDirtyMark(int freeCoin, int /*ticketCoin*/, std::int64_t /*chargeCoin*/);
  void SetTag(DungenTagType tag);
  void SetDesc();
  void SetLabel();
  void UnlockEffectOn();
  void UnlockEffectEnd();

  void OnClicked_Enter();
  void OnClick_Helper();
  // Opens the game mode, or says what unlocks it.
  void ValidateAndGoto(SingleDungeonType dungeonType);
  // Opens the game mode through the shortcut menu.
  static void OpenContent(SingleDungeonType type, std::int32_t dungeonID);

  bool isDirty = false;

 private:
  void InitComponent();
  // Returns the text of that key, with the level or quest that unlocks the row. Returns `nullopt` if the
  // quest has no title.
  std::optional<std::string> ConditionText(std::string_view levelKey, std::string_view questKey) const;

  Ref<SceneObject> lockObject, chainObject, optionObject, effectObject, helperButtonObject;
  Ref<Sprite> pictureSprite, dirtySprite, tagSprite;
  Ref<Label> titleLabel, titleLockLabel, descLabel, rewardLabel;
  Ref<Tween> LockAlphaTwCom;

  eLockState currentState = eLockState::LOCK;
  SingleDungeonType eDungeonType{};
  eOpenCondition_Type eOpenType = eOpenCondition_Type::LEVEL;
  std::int32_t conditionValue = 0; // a level or a quest
  std::int32_t freeEnterMax = 0;
  std::int32_t dungeonID = 0;
  bool isPlayUnLockEffect = false;
};
