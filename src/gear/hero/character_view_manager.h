#pragma once
#include <map>
#include <optional>
#include <span>

#include "core/effects/window_light.h"
#include "engine/scene/object.h"

class Camera;
class UI_CharacterRotate;
struct BaseEquipItem;
struct VehicleInfo;
enum class EffectType : std::int32_t;

enum class CharacterViewType : std::int32_t { None, UserInfo, VehicleInfo };

// Shows a hero with his equipment, or a vehicle, in a window. Has its own camera and lights.
class CharacterViewManager : public Component {
 public:
  static inline Ref<CharacterViewManager> instance; // shared by all windows that have no view of their own

  static void Describe(Kind<CharacterViewManager>&) {}
  void OnCreate() override;
  static bool IsOpen() { return instance && instance->cur_view_type != CharacterViewType::None; }

  void OpenCharacterView(CharacterViewType type, std::int32_t characterId,
                         std::span<const std::uint32_t> itemIds, int enchantLevel, int armorEnchantLevel);
  // If `info` is null, the hero wears the equipment of his template.
  void OpenCharacterView(CharacterViewType type, std::int32_t characterId,
                         const std::vector<std::shared_ptr<BaseEquipItem>>* info);
  void OpenVehicleVeiw(const VehicleInfo& info);
  void CloseCharacterView();
  void CloseVehicleView() { CloseCharacterView(); }

  void SetEnableCharacterView(bool isEnable);
  void ActiveCharacterRotate();
  void SetIsZoom();
  static void LetFingerTurn(); // the player turns the figure until he lifts his finger
  Ref<SceneObject> GetCurrentModel() const { return curCharModel; }

  std::int32_t char_id = 0; // class of the hero, or id of the vehicle
  CharacterViewType cur_view_type = CharacterViewType::None;

 private:
  struct ViewData {
    Ref<SceneObject> obj_group;
    Ref<Camera> camera;
    std::map<std::int32_t, Ref<SceneObject>> modelParents, characterLights; // by class
    Ref<UI_CharacterRotate> RotateCom;
  };

  bool SetUpOnce();
  ViewData* OpenView(); // returns null if the type of view has no objects in the layout
  // Creates the hero's figure. Returns true if it can wear equipment.
  bool ShowHero(CharacterViewType type, std::int32_t heroClass);
  void SetModel(Ref<SceneObject> model, Ref<SceneObject> parent);
  void RemoveModel();
  Ref<SceneObject> FetchGlow(EffectType type);
  void LetWeaponGlow(int level);
  void LetArmorGlow(int level);
  void SetCharacterLight(CharacterViewType viewType, std::int32_t charId);

  Ref<SceneObject> curCharModel;
  std::vector<std::pair<EffectType, Ref<SceneObject>>> glows; // borrowed from the scene's effect pool
  std::map<CharacterViewType, ViewData> viewData;
  std::optional<WindowLight> light;
};

// Plays the sounds of the heroes' animations on the selection screen.
class PC_SelectCharacterEvent : public Component {
 public:
  static void Describe(Kind<PC_SelectCharacterEvent>& kind);

  void AniEventPlaySound(std::string_view soundName);
};
