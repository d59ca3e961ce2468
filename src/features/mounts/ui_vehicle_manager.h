#pragma once
#include <map>
#include <vector>

#include "engine/scene/object.h"
#include "player/account/vehicle_info.h"
#include "ui/hub/back_entry.h"
#include "world/travel/vehicle_window.h"

class Button;
class CharacterViewManager;
struct TableDataVehicleInfo;

// The window of the mounts: a row for each group, a preview of the chosen mount, its bonuses, and its
// buttons. It changes only when the server has answered.
class UI_VehicleManager : public VehicleWindow {
 public:
  static inline Ref<UI_VehicleManager> instance;

  static void Describe(Kind<UI_VehicleManager>& kind);
  void OnCreate() override;
  static void Ask(); // asks the server for the mounts; its answer opens the window
  static void Open();
  void Close(); // called by `backEntry`
  void CloseVehicle() { backEntry.Close(); }

  // Answers of the server.
  void UpdateAllItem(std::span<const VehicleInfo> vehicles) override;
  void UpdateItem(std::int32_t itemID, const VehicleInfo& info, bool itemNameChange) override;
  void LevelUp(std::int32_t id, int newLevel) override;
  void Change() override { SetVehicleModel("confirm"); }

  void OnClickVehicleSlot(SceneObject& item);
  void OnClick_Summon();
  void OnClick_LevelUp();
  void OnClick_Ride();
  void OnClick_ShowMaxStatus();
  void OnClick_Helper();
  void OnClickLevelUpPanel();

  std::int32_t selectVehicleID = 0;

 private:
  void Initialize();
  Ref<SceneObject> FindItem(std::int32_t id) const; // the name of a row is the id of the mount in its group
  void CreateItems();
  void RegisterEvent(SceneObject& item);
  void OnClickVehicleItem(Ref<SceneObject> item);
  void UpdateMaxStatus(bool isChangeButtonState);
  const TableDataVehicleInfo* GetMaxGradeVehicleInfo(std::int32_t id) const;
  void ShowModel(const VehicleInfo& info);
  void SetVehicleModel(std::string_view stateName);
  void OfferStore(std::string_view question, std::int32_t material, std::string_view no,
                  std::string_view yes);
  // after a mount's level-up, starts the limited shop offer for it, if there is one
  static void InitVehicleItem(std::int32_t groupId);
  Routine CloseLevelUpPanelSoon();

  // Display of a single mount (vehicle_window_parts.cpp).
  struct Cost {
    std::int32_t material = 0; // 0: the mount can't grow any more
    int amount = 0;
  };
  static Cost GetLevelUpCost(const VehicleInfo& info); // at the last level, the cost of the next grade
  static int Held(std::int32_t material);
  void UpdateVehicleCount() const;
  void UpdateVehicleItem(const SceneObject& item, const VehicleInfo& info) const;
  void UpdateItemState(const SceneObject& item, const VehicleInfo& info) const;
  void UpdateSelectFrame(const Vec3& position) const { selectFrame->SetPosition(position); }
  void UpdateVehicleStatus(const VehicleInfo& info) const;
  void SetCompareStatus(bool isActive, const VehicleInfo& currInfo, const VehicleInfo& maxInfo) const;
  void UpdateButtonState(const VehicleInfo& info) const;
  static void SetRedDot(const SceneObject& target, const VehicleInfo& info);
  static void SetLevelUpValues(const SceneObject& panel, std::int32_t id, int level);
  static void UpdateLabel(Ref<SceneObject> target, std::string_view text, bool active = true);

  Ref<SceneObject> scrollViewParent, selectFrame, levelupPanel;
  Ref<Button> summonButton, levelUpButton, rideButton, showMaxStatusButton;
  Ref<CharacterViewManager> view;
  Color callableColor, lockedColor;
  std::map<std::int32_t, std::vector<std::int32_t>> vehicleGroups; // ids, from the lowest grade up
  RoutineHandle levelUpTimer;
  BackEntry backEntry;
  bool isShowMaxStatus = false;
};
