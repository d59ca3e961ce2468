#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/color.h"
#include "engine/scene/object.h"
#include "entry/heroes/character_data.h"
#include "ui/hub/back_entry.h"

class Animator;
class Button;
class InputField;
class JobStepsUIGroup;
class Label;
class Sprite;
struct CSPACKET_CHARACTERLIST_CHARINFO;

// The window in which the player creates the first hero, chooses one to enter the world, or changes to
// another.
class UI_CharacterSelect_Renewal : public Component {
 public:
  enum class SceneType { MAKE, CHANGESELECT, STARTSELECT, MAX };

  static void Describe(Kind<UI_CharacterSelect_Renewal>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // `preCharacterId` is the class to select first. If it is 0, that is the leader's class. If there is no
  // account either, the player must create a hero.
  void SetCharacterInfomation(const std::vector<CSPACKET_CHARACTERLIST_CHARINFO>& list,
                              std::uint32_t preCharacterId, const std::string& nickname);

  SceneType CurrScene = SceneType::MAX;
  std::int32_t CurrCharId = 0, PreCharId = 0; // class that is shown, and class that was played last

 private:
  enum PageType { SELECT_INFO, JOBSTEP, NICKNAME, SKIP };
  enum InfoNameType { JOB_NAME, CHARACTER_NAME };
  enum InputNameButtonType { OK, RANDOM_NICKNAME };

  void Init();
  void ObjectInit();
  void EventSetting();
  void CharacterDataInit();
  void SelectInfoLabelSetting();
  void InputNameLabelSetting();

  // Choosing a class.
  void OnClickWarrior() { Choose(CharacterType::WARRIOR); }
  void OnClickTanker() { Choose(CharacterType::TANKER); }
  void OnClickArchor() { Choose(CharacterType::ARCHER); }
  void OnClickSorcerer() { Choose(CharacterType::SORCERER); }
  void OfferFirstHero();
  void Choose(CharacterType type) { SelectCharacterSetting(static_cast<int>(type)); }
  void SelectCharacterSetting(int index);
  void CurrCharacterUISetting(int index);
  void CameraPosSetting();
  void SelectEffectPosSetting();
  void LevelLabelSetting(int index, std::int32_t level);
  void BattlePowerLabelSetting(int index, std::uint32_t power);
  void SetCharacterNetworkData(std::int32_t classId, int jobStep);
  void Dress(std::int32_t classId, int jobStep, bool comesFromGame);
  void ShowNickname(const std::string& nickname);
  Routine HideSkipButton(float seconds);
  void SkipSetting();

  // Changing between the window's pages.
  void PageSetting(PageType page);
  void TweeningPage() { FadeIn(2); } // called by events of clips
  void FadeIn(float seconds); // fades the page in
  void OnClickJobStepInfo();
  void OnClickClose();
  void CloseEvent();

  // Buttons that confirm a choice or go back.
  void OnClickSelect();
  void CharacterSelect();
  Routine OnCharacterSelectClicked();
  void EventResultCharacterChangeFail();
  void EndChoice();
  void SetEnableCharacterSelectButton(bool enable);
  void OnClickRandomNickname();
  bool CheckInputName() const;
  void OnClickNickNameOk();
  void OnClickBack();
  void OnClickServerTestButton(); // for developers: changes a client of the edition KW to the other edition

  // Widgets of the scene. Lists without an enumeration are in the order of the classes.
  std::vector<Ref<SceneObject>> Page, CharacterObj, InputButtons;
  Ref<SceneObject> CharacterCamera, selectEffect, jobInfoButton, nickNameObj, serverTestButton;
  std::vector<Ref<Sprite>> JobIcon, InfoSubIcon;
  std::vector<Ref<Label>> LvLabel, BattlePowerLabel, InfoName, InfoSubValueLabel;
  Ref<Sprite> diagramImage;
  Ref<Label> jobStepInfoStoryLabel, nickNameLabel, selectLabel;
  Ref<Button> selectButton;
  std::vector<Ref<JobStepsUIGroup>> JobStepsUI;
  Ref<InputField> inputName;
  Color highPower, higherPower, lockedText;
  Vec3 okAlone{0}, okBesideRandom{0};

  std::vector<Ref<SceneObject>> cameraParents;
  std::vector<Ref<Animator>> modelAnimators, cameraAnimators;
  std::map<int, CharacterData> characterData;
  PageType currentPage = SELECT_INFO;
  BackEntry pageEntry; // back entry of every page but the first
  int currentChar = static_cast<int>(CharacterType::MAX);
  RoutineHandle hidingSkip, choosing;
  bool isCharacterSelectLock = false;
  int characterSelectCount = 0, characterChangeCount = 0; // number of requests sent in this scene
};
