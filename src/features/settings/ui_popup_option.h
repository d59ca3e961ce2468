#pragma once
#include <span>

#include "ui/hub/back_entry.h"
#include "ui/widgets/ngui_container.h"

class Label;
class UI_Popup_GameOut;
struct OptionRow;

// The window of the settings, created again each time that it opens. Every change applies at once, and stays
// however the player closes the window.
class UI_PopupOption : public Component {
 public:
  static constexpr int MAX_CHANGE_LANGUAGE = 8;

  static void Describe(Kind<UI_PopupOption>& kind);
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnDestroy() override { ReleaseEventObject(); }

  void Open();
  void CloseEvent();
  static int camDislablePivot(float distance) { return static_cast<int>(distance + 0.5f); }

 private:
  void Initialize();
  void RegisterEventObject();
  void ReleaseEventObject();
  void EventClose();
  void SetDirtyFlag() { dirtyFlag = true; }

  // The tabs Game and Battle.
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
  void ShowVolumes();
  void ShowPotionThreshold();
  void ShowHuntingRange();
  void OnChangeBgm(float value);
  void OnChangeAudioFx(float value);
  void OnChangeCamDistance(float value);
  void OnChangeBattleSlider(float value);
  void OnChangeAutoBattleSlider(float value);
  void OnTutorial();

  // The tabs Account and Info (option_account.cpp).
  static void DescribeAccount(Kind<UI_PopupOption>& kind);
  void InitializeAccount();
  void ShowInformation();
  void ShowAccount();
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
  void NotOffered() {} // linking accounts, the wallet and customer service aren't available
  void ConfigChangeLanguage();
  void LabelChangeLanguage();
  void ChangeLanguageButtonClick();
  void ShowLanguageDropdownMenu();
  void LanguageButtonClick(const std::string& languageLabel);

  Ref<SceneObject> Part(std::string_view name) const { return NGUIContainer::FindTransform(Object(), name); }
  void Write(std::string_view label, std::string_view key);

  NGUIContainer uiContainer;
  Ref<Label> bgmLabel, audioFxLabel, camDistanceLabel, battleLabel, autoBattleLabel;
  Ref<UI_Popup_GameOut> gameOutPopup;
  bool dirtyFlag = false; // false while the window fills its controls, whose changes must be ignored
  bool isFirstTabFilled = false, isBattleTabFilled = false; // true if the tab has been filled
  bool hasBattleTabReported = false; // true after the Battle tab has reported its first state
  bool hasNewCameraDistance = false;
  bool showLanguageDropdownMenu = false;
  BackEntry backEntry;
};
