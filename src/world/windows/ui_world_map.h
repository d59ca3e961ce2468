#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/scene/object.h"
#include "tables/rows/kinds/scene_type.h"
#include "ui/menu/event_delegate.h"

template <class T>
class Kind;
class Button;
class Label;
class UI_BossEventDungeon;
class UI_DungeonSignBoard;
class UI_WorldMapCastleOccupation;
class UI_ServerBattle;
class UI_PartyList;
enum class E_UIResultDungeon : std::int32_t;
struct QuestInfo;
struct Receive_GuildRaidInfo;
struct Receive_GuildRaid_Open;
struct Receive_GuildRaid_Unlock;

// The root of the HUD in all scenes that are shared with other players. It outlives the changes between these
// scenes. Its template includes one template for each panel.
class UI_WorldMap : public Component {
 public:
  enum Group { COMMON_UI, LOBBY_UI, FIELD_UI, UI_MAINCATEGORY, UI_SINGLEDUNGEON, CHILD_OBJECT_MAX };
  static constexpr std::string_view TOP_RIGHT = "UI/Common/Top_Right", CENTER = "UI/Common/Center";
  static constexpr std::string_view GACHAINVENTORY = "GachaInventory";

  static inline Ref<UI_WorldMap> instance;

  static void Describe(Kind<UI_WorldMap>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // Changes of scene. Calling Initialize twice in a scene does no harm.
  void Initialize();
  void Enable_SceneChange();
  void VisibleOff();
  void ClearUI();
  E_SceneType GetLoaded_SceneType() const { return eCurrentSceneType; }

  // The main menu and the list of dungeons replace the HUD.
  void FadeIN_MainCategory();
  void FadeOUT_MainCategory();
  void FadeOutDungeonMainCategory(eEventDelegate action);
  void DungeonOpenEvent(eEventDelegate action);

  void SetVisible_Joystick(bool visible);
  void SetVisible_BG(bool visible);
  bool GetActiveSelf_GlobalUIBG() const { return uiPanelBgObject && uiPanelBgObject->Active(); }
  void ActionButtonActive(bool active);
  // Hide and show the parts of the HUD that would cover a dungeon's result.
  void ActivateRaidDisableUIResult();
  void ResetRaidDisableUIResult();

  Ref<SceneObject> GetTranNickName() const { return nicknamesObject; }
  Ref<SceneObject> GetFieldParent() const { return newMarks[FIELD_UI]; } // nothing calls this
  Ref<UI_BossEventDungeon> GetBossEventDungeonUI() const { return bossEventDungeonUI; }

  // The buttons for changing the skill set. The shown number of the set only changes when the server has
  // agreed.
  void InitSkillSetUI(int index);
  void RefreshSkillSetUI(int index);
  void OnClickPrevSkillSet();
  void OnClickNextSkillSet();
  static int GetPrevSkillSetIndex();
  static int GetNextSkillSetIndex();

  // The windows of other features (sub_windows.cpp). Most of the functions open a new window. The first one
  // closes its window if it is open.
  void OpenGachaInventory();
  void CloseGachaInventory();
  void OpenEpisode(int episode, int step, int lastStep, std::shared_ptr<QuestInfo> quest);
  void CloseEpisode();
  void OpenQuestGradePopup(const std::vector<std::shared_ptr<QuestInfo>>& quests);
  void CloseQuestGradePopup();
  void OpenQuestCategory(const std::shared_ptr<QuestInfo>& quest); // `quest` may be null
  void CloseQuestCategory();
  void OpenPlayerInfo_Simple(std::uint32_t hero, int power);
  void ClosePlayerInfo_Simple();
  void OpenPartyList();
  Ref<UI_PartyList> GetPartyList() const;
  void ClosePartyList();

  // Raids. The server sends dungeon 0 for one that is closed. Time limits are in seconds.
  void DungeonDialog(int portalIndex);
  void SetDungeonID(std::int32_t id) { dungeonID = id; }
  void OpenDungeonSignBoard(std::int32_t dungeon, int timeLimit, int playCount, int playMax,
                            bool isAutoRelease);
  Ref<UI_DungeonSignBoard> OpenDungeonSignBoard(std::int32_t dungeon, int timeLimit, bool isAutoRelease);
  Ref<UI_DungeonSignBoard> GetDungeonSignBoard() const;
  void CloseDungeonSignBoard();
  void SetDungeonComplete(E_UIResultDungeon type);
  void CloseDungeonComplete();
  void OpenGuildRaidList(const Receive_GuildRaidInfo& raids);
  void OpenGuildRaid(const Receive_GuildRaid_Open& raid);
  void UnlockGuildRaid(const Receive_GuildRaid_Unlock& raid);

  // Castles.
  static void SendCastleAuction();
  void SetCastleOccupation(bool occupied) { castleOccupation = occupied; }
  void CreateCastleOccupation(); // replaces the party panel
  void DestroyCastleOccupation();

  E_SceneType eCurrentSceneType = E_SceneType::NONE;
  E_FIELDSCENE_SUBTYPE eCurrentSceneSubType = E_FIELDSCENE_SUBTYPE::NONE;
  Ref<SceneObject> tran_questmarks, tran_damages;
  bool castleOccupation = false; // the panel of the castle's war opens with the next scene
  Ref<UI_WorldMapCastleOccupation> castleOccupationSc;
  std::int32_t dungeonID = 0; // dungeon that the player last asked about at a portal

 private:
  struct SkillSetUI {
    Ref<Button> prevButton, nextButton;
    Ref<Label> skillSetNumLabel;
  };

  void FindParts();
  void RegisterRaidDisableUIResult();
  void RecordScene();
  void ShowOnly(std::initializer_list<Group> groups);
  void ShowHudOfScene();
  void AddRaidDungeonManager();
  void ShowSpecialHud();
  Routine CountDownGuildRaid();
  void ShowRaidIsClosed();
  Ref<UI_DungeonSignBoard> SignBoard();

  std::array<Ref<SceneObject>, CHILD_OBJECT_MAX> newMarks;
  Ref<SceneObject> uiPanelBgObject, actionButton1Object, actionButton2Object, nicknamesObject,
      raidDungeonManager;
  Ref<UI_BossEventDungeon> bossEventDungeonUI;
  Ref<UI_ServerBattle> serverBattleUI;
  std::vector<Ref<SceneObject>> resultDisableUIs;
  SkillSetUI skillSetUI;
};
