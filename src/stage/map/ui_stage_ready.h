#pragma once
#include <array>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "stage/map/difficulty.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class EntryButton;
class Label;
class Sprite;
class UI_StageCharSkillDesc;
struct CharacterStatus;
struct StageEventInfo;
struct TableDataSingleDungeon;

// The last window before a stage of the story or a sealed memory: the stage, the party, and what it costs.
class UI_StageReady : public Component {
 public:
  static constexpr int maxSkillCount = 6;
  static inline Ref<UI_StageReady> instance;
  // Entry rules of the stage that was shown last. They are also needed while it is played.
  static inline const TableDataSingleDungeon* table_data = nullptr;

  static void Describe(Kind<UI_StageReady>& kind);
  void OnCreate() override;

  void Activate(std::int32_t stageID, int clearGrade, Difficulty chosen);
  void UIclose() { CloseEvent(); }
  void SetEnergyIcon(std::string_view energyIcon);

  // The party (stage_ready_party.cpp).

  void ChoosePartner(std::int64_t hero); // 0: nobody
  // Makes that hero the partner. Null removes the partner.
  void SetFriendCharacter(const CharacterStatus* status);
  void UpdateSkillIcon();

  // The start of a stage (stage_start.cpp).

  // Starts the stage, offers a recharge, or tells the player why he can't play. Returns true if it has asked
  // the server for a start.
  static bool GameStart(const TableDataSingleDungeon* tableData, const StageEventInfo& baseInfo,
                        std::int32_t stageId);
  // Starts the stage without checking the payment. Returns true if it has asked the server for a start.
  static bool GameStart(std::int32_t stageId, const StageEventInfo& baseInfo);
  static void InitGameStartBtn();

  std::int32_t stageID = 0;

 private:
  struct PartySlot {
    Ref<SceneObject> character_slot, level_icon, battle_power_icon;
    Ref<Label> lbl_CharacterLevel, lbl_CharacterName, lbl_CharacterBattlePower;
    Ref<Sprite> character_image;
    std::array<Ref<Sprite>, maxSkillCount> skillIcons;
    Ref<UI_StageCharSkillDesc> charSkill_desc;
  };
  struct EnemyInfo {
    std::int32_t id = 0; // 0: no enemy to describe
    std::string icon_path, name, attribute;
    int lv = 0;
  };

  const StageEventInfo& BaseInfo() const;
  void CloseEvent();
  void Deactivate() { CloseIfOpen(); }
  void SetDifficultyLevel();
  void ShowDifficultyMark(Difficulty difficulty);
  void UpdateMonsterList(const StageEventInfo& stage);
  void ShowMonsterInfo(int place);
  void CloseMonsterInfo();
  void UpdateDropItemList(const StageEventInfo& stage);
  void OnClikcSkillManaged();
  void OnClickEquipManaged();
  void OnClickSuppression();
  void OnClickMainCharacterChange();
  void OnClickSubCharacterChange();

  void LinkParty();
  void BuildParty();
  const CharacterStatus* HeroAt(std::size_t slot) const;
  void SetModelViewUIInfo();
  static void ShowHero(const PartySlot& slot, const CharacterStatus* hero);
  void OpenSkillDesc(std::size_t slot);
  void OnClick_OpenSkillDesc_MainCharacter() { OpenSkillDesc(0); }
  void OnClick_OpenSkillDesc_SubCharacter() { OpenSkillDesc(1); }

  void OnClickGameStart();
  void RestoreCount();
  static void CloseIfOpen();

  bool preStageOpenEffectState = false; // the map's glow was visible when the window opened

  Ref<Label> stageNameLabel, starTimesLabel, stageStoryLabel, consumePointLabel, difficultyMarkLabel;
  Ref<Sprite> energyIconSprite, difficultyMarkSprite;
  std::vector<Ref<Sprite>> gradeStarSprites;

  Ref<Label> difficultyLabel, sumBattlePowerLabel, encourageBattlePowerLabel;
  std::vector<Ref<Sprite>> difficultyFlagSprites;
  std::vector<Color> color; // for an easy, a fair and a hard stage
  std::vector<std::string> spriteName; // for a flag that is off, and for an easy, a fair and a hard stage

  std::vector<std::int32_t> characters; // classes of the single-play team: the leader, then the partner
  std::array<PartySlot, 2> party;
  Ref<SceneObject> characterPositionText, partnerSkillInfoButton, changeDescSprite;

  std::vector<Ref<Sprite>> enemyIcons;
  std::array<EnemyInfo, 6> enemyInfos;
  Ref<SceneObject> monsterInfoObject;
  Ref<Sprite> monsterIcon;
  Ref<Label> monsterAttribute, monsterInfo;

  std::vector<Ref<Sprite>> dropItemSprites;
  std::vector<Ref<Label>> dropItemNameLabels;
  Ref<Label> dropItemDescLabel;

  Ref<EntryButton> startButton;
  BackEntry backEntry;
};
