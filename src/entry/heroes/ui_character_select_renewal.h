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

// The window in which the player makes the first hero, chooses one to enter the world, or changes to another.
class UI_CharacterSelect_Renewal : public Component {
 public:
  enum class SceneType { MAKE, CHANGESELECT, STARTSELECT, MAX };

  static void Describe(Kind<UI_CharacterSelect_Renewal>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // Without a class to preselect the account's leader is; without an account either, a hero is to be made.
  void SetCharacterInfomation(const std::vector<CSPACKET_CHARACTERLIST_CHARINFO>& list,
                              std::uint32_t preCharacterId, const std::string& nickname);

  SceneType CurrScene = SceneType::MAX;
  std::int32_t CurrCharId = 0, PreCharId = 0; // the class that is shown, and the one that played last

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

  // The classes.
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

  // The pages.
  void PageSetting(PageType page);
  void TweeningPage() { FadeIn(2); } // for events of clips
  void FadeIn(float seconds); // the page
  void OnClickJobStepInfo();
  void OnClickClose();
  void CloseEvent();

  // The ways on, and back.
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
  void OnClickServerTestButton(); // a developer's client of the edition KW goes on as the other one

  // From the scene; those without an enumeration go by the index of the class.
  std::vector<Ref<SceneObject>> Page, CharacterObj, InputButtons;
  Ref<SceneObject> CharacterCamera, SelectEffect, jobInfoButton, nickNameObj, serverTestButton;
  std::vector<Ref<Sprite>> JobIcon, InfoSubIcon;
  std::vector<Ref<Label>> LvLabel, BattlePowerLabel, InfoName, InfoSubValueLabel;
  Ref<Sprite> DiagramImg;
  Ref<Label> JobStepInfoStoryLabel, nickNameLabel, selectLabel;
  Ref<Button> selectButton;
  std::vector<Ref<JobStepsUIGroup>> JobStepsUI;
  Ref<InputField> InputName;
  Color highPower, higherPower, lockedText;
  Vec3 okAlone{0}, okBesideRandom{0};

  std::vector<Ref<SceneObject>> CameraParent;
  std::vector<Ref<Animator>> AnimModel, AnimCamera;
  std::map<int, CharacterData> dic_CharacterData;
  PageType CurrPage = SELECT_INFO;
  BackEntry pageEntry; // of a page behind the first
  int CurrChar = static_cast<int>(CharacterType::MAX);
  RoutineHandle hidingSkip, choosing;
  bool isCharacterSelectLock = false;
  int characterSelectCount = 0, characterChangeCount = 0; // requests sent in this scene
};
