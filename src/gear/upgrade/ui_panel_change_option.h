#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/base_items.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class Label;
class Price;
class Sprite;
class UI_SlotItemChangeOption;
class UI_WantedOption;
enum class eITEM_POPUP_TYPE : std::int32_t;

// Rerolls the random options of an item, except those that the player has locked. Does so once, or repeatedly
// until an option that he wants is good enough.
class UI_PanelChangeOption : public Component {
 public:
  static void Describe(Kind<UI_PanelChangeOption>& kind);
  void OnCreate() override;

  enum class eSlotGrade { NONE, COMMON, UNCOMMON, RARE, EPIC, LEGENDARY };

  // Returns how good the value of an option is (option_grades.cpp).
  static eSlotGrade GetGrade(std::int32_t optionId, float value);
  static std::string_view GradeColor(eSlotGrade grade); // returns a colour tag
  static std::string GetGradeText(std::int32_t optionId, float value);

  void OpenChangeOption(std::int64_t uniqueId, std::int32_t tableId, const std::vector<RStatV>& options,
                        eITEM_POPUP_TYPE type);
  void CloseChangeOption();
  bool Shows(std::int64_t uniqueId) const;
  void UpdateOptionData(const std::vector<RStatV>& options);
  void CalculateCost(); // locks raise the price

  void OnTouch_Confirm() { Change(); }
  void OnTouch_Cancel();
  void OnClick_AddOption();

  // Repeated rerolls (auto_change.cpp).
  void OnTouch_AutoConfirm();
  void OnClick_GradeLeft() { SelectGrade(-1); }
  void OnClick_GradeRight() { SelectGrade(1); }
  bool ToggleWanted(std::int32_t optionId); // returns true if the option is wanted now
  void Excute_AutoChange(); // sends the next reroll after a second
  bool isAuto = false; // true during repeated rerolls

 private:
  void ShowOptions();
  std::vector<int> UnlockedSlots() const;
  std::string_view WhyNotChange() const; // key of a text; empty if there is an option that can be changed
  bool Change(); // sends a reroll; returns false if that isn't possible

  void InitWantedOptions();
  void SelectGrade(int step);
  bool IsWanted(const RStatV& option) const; // true if the player has marked it, and its grade is high enough
  bool FindCheckOptionInSlot() const;
  void StartAuto();
  void StopAuto();
  void DoAutoTouch();
  Routine NextChange();

  Ref<SceneObject> changeOptionPopup, wantedOptions, loadingObject;
  std::vector<Ref<UI_SlotItemChangeOption>> listSlots;
  Ref<Price> cost;
  Ref<Sprite> wealthAutoIcon;
  Ref<DimButton> changeButton;
  Ref<Label> autoChangeStatusLabel, gradeLabel;
  RowPool<UI_WantedOption> rows;

  std::int64_t itemId = 0;
  std::int32_t tableItemId = 0;
  std::vector<RStatV> listOptionData;
  eITEM_POPUP_TYPE popupType{};
  std::set<std::int32_t> wanted; // ids of options; kept as long as the window exists
  eSlotGrade selectGrade = eSlotGrade::UNCOMMON, minGrade = eSlotGrade::COMMON,
             maxGrade = eSlotGrade::LEGENDARY;
  int autoCount = 0; // rerolls that are left
  RoutineHandle next;
  BackEntry backEntry;
};
