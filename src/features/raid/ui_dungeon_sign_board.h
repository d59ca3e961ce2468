#pragma once
#include <vector>

#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class ChoiceList;
class Countdown;
class DimButton;
class Label;
class Sprite;
struct TableDataWorld_BossRaid;
struct TableDataWorld_BossRaidLocalize;

// The board at a raid's gate. The player who opens it takes his party along. A member whom another one has
// asked accepts or refuses here.
class UI_DungeonSignBoard : public Component {
 public:
  static void Describe(Kind<UI_DungeonSignBoard>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // `InitData_SignBoard` is for the player who opens the board himself, `SetData_SignBoard` for a member who
  // was asked. They may be called again while the board is open. `timeLimit` is in seconds. If
  // `isAutoRelease` is true, the board closes at the end of that time.
  void InitData_SignBoard(std::int32_t dungeon, int timeLimit, int playCount, int playMax,
                          bool isAutoRelease);
  void SetData_SignBoard(std::int32_t dungeon, int timeLimit, bool isAutoRelease);
  void CloseBoard() { backEntry.Close(); }
  Ref<SceneObject> GetTran_AnaswerBox() const {
    return answerBoxObject;
  } // place for the answers of the party
  std::int32_t Dungeon() const { return dungeonID; }

  void OnClicked_Accept();
  void OnClicked_Refuse();
  void OnClicked_Helper() const;

  bool isFirst = false; // true if the player has opened the board himself

 private:
  void Open(std::int32_t dungeon, int timeLimit, bool isAutoRelease);
  void SetUIData();
  void ShowRewards(const TableDataWorld_BossRaidLocalize& texts) const;
  void ShowEntries() const;
  void ShowTimeLeft(int timeLimit, bool isAutoRelease);
  void InitSelectBtnGroup();
  void ChooseDifficulty();
  bool HasNeededItem() const;
  void SendPartyMove() const;
  void CloseEvent();

  BackEntry backEntry;
  Ref<SceneObject> answerBoxObject, limitTimeObject, groupSelectObject, helpButton;
  Ref<Label> titleLabel, bossNameLabel, battlePowerValueLabel, speciesValueLabel, attributeValueLabel;
  Ref<Label> dungeonStoryLabel, dungeonHiddenLabel, enterConditionLabel, openTime;
  Ref<Countdown> limitTimeLabel;
  Ref<Sprite> bossImage, bgBossImage;
  Ref<ChoiceList> difficulties;
  Ref<DimButton> acceptButton;
  const TableDataWorld_BossRaid* raid = nullptr;
  std::int32_t dungeonID = 0; // depends on the chosen difficulty
  // How often the player can still enter today. Only known for the difficulty that the gate has offered.
  struct Entries {
    std::int32_t dungeon = 0;
    int left = 0, most = 0;
  } entries;
  std::vector<std::int32_t> listDiff; // the dungeons that can be chosen, in the order of `difficulties`
  bool isOver = false; // the raid has closed while the board was open
};
