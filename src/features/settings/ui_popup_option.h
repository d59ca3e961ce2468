#pragma once
#include <span>

#include "ui/hub/back_entry.h"
#include "ui/widgets/ngui_container.h"

class Label;
class UI_Popup_GameOut;
struct OptionRow;

// The window of the settings, made anew for each opening. A choice holds at once; the sliders of sound,
// potion and range wait for the close button, and the back key drops them.
class UI_PopupOption : public Component {
 public:
  static constexpr int MAX_CHANGE_LANGUAGE = 8;

  static void Describe(Kind<UI_PopupOption>& kind);
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnDestroy() override { ReleaseEventObject(); }

  void Open();
  void CreateEventClickedCloseButton();
  void CloseEvent();
  static int camDislablePivot(float distance) { return static_cast<int>(distance + 0.5f); }

 private:
  void Initialize();
  void RegisterEventObject();
  void ReleaseEventObject();
  void EventClose();
  void SetDirtyFlag() { dirtyFlag = true; }

  // The Game and the Battle tab.
  void BindTabs();
  void Bind(const OptionRow& row, std::function<void(int)> choose);
  void BindSlider(std::string_view name, void (UI_PopupOption::*handler)(float));
  void Mark(std::span<const std::string_view> toggles, int chosen);
  void ShowHDR();
  void FirstSetting();
  void First_BattleSettiong();
  void FillBattleTab();
  void OnBattleTypeB();
  void ShowCameraDistance();
  void ShowPotionThreshold(int percent);
  void OnChangeBgm(float value);
  void OnChangeAudioFx(float value);
  void OnChangeCamDistance(float value);
  void OnChangeBattleSlider(float value);
  void OnChangeAutoBattleSlider(float value);
  void OnTutorial();

  // The Account and the Info tab (option_account.cpp).
  static void DescribeAccount(Kind<UI_PopupOption>& kind);
  void InitializeAccount();
  void First_InformationSetting();
  void First_AccountSettiong();
  void EventUpdateAccountOption();
  void ShowReferrerAndEmail(bool shown);
  void ShowReferrer();
  void AddReferrerSuccess(const std::string& name);
  void AddEMailSuccess();
  void OnClickTermButton();
  void CreateEventClickedPersonalButton();
  void CreateEventClickedCouponButton();
  void LogoutButtonClick();
  void NickNameChangeButtonClick();
  void KestrixAirDropButtonClick();
  void CreateEventAddReferrerButton();
  void CreateEventAddEMailButton();
  void GameOutButtonClick();
  void GameOutButtonClose();
  void OnClickGameOutLink();
  void CreateEventClickedLogoutButton();
  void CreateEventClickedQuitButton();
  void NotOffered() {} // linking accounts, the wallet and the customer centre
  void ConfigChangeLanguage();
  void LabelChangeLanguage();
  void ChangeLanguageButtonClick();
  void ShowLanguageDropdownMenu();
  void LanguageButtonClick(const std::string& languageLabel);

  Ref<SceneObject> Part(std::string_view name) const { return NGUIContainer::FindTransform(Object(), name); }
  void Write(std::string_view label, std::string_view key);

  NGUIContainer ui_container;
  Ref<Label> bgmLabel, audioFxLabel, camDistanceLabel, battleLabel, autoBattleLabel;
  Ref<UI_Popup_GameOut> popup_gameout;
  bool dirtyFlag = false; // armed: until then controls only report how they were filled
  bool FirstCh = false, battleFlag = false; // the tab has been filled
  bool toggleFlag = false; // the Battle tab has told its first state
  int tempbgm = -1, tempsfxsound = -1, tempUseHp = -1, tempAutoBattle_rang = -1; // -1: unchanged
  bool iscam = false;
  bool showLanguageDropdownMenu = false;
  BackEntry backEntry;
};
