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

// Shows a dressed hero, or a vehicle, in a window, with a camera and lights of its own.
class CharacterViewManager : public Component {
 public:
  static inline Ref<CharacterViewManager> instance; // the one of all windows that have none of their own

  static void Describe(Kind<CharacterViewManager>&) {}
  void OnCreate() override;
  static bool IsOpen() { return instance && instance->cur_view_type != CharacterViewType::None; }

  void OpenCharacterView(CharacterViewType _type, std::int32_t _character_id,
                         std::span<const std::uint32_t> _item_ids, int _enchant_level,
                         int _armor_enchant_level);
  // Without a list he wears what his template has.
  void OpenCharacterView(CharacterViewType _type, std::int32_t _character_id,
                         const std::vector<std::shared_ptr<BaseEquipItem>>* _info);
  void OpenVehicleVeiw(const VehicleInfo& info);
  void CloseCharacterView();
  void CloseVehicleView() { CloseCharacterView(); }

  void SetEnableCharacterView(bool _isEnable);
  void ActiveCharacterRotate();
  void SetIsZoom();
  static void LetFingerTurn(); // the shown figure, for as long as it is down
  Ref<SceneObject> GetCurrentModel() const { return curCharModel; }

  std::int32_t char_id = 0; // or the vehicle's
  CharacterViewType cur_view_type = CharacterViewType::None;

 private:
  struct ViewData {
    Ref<SceneObject> obj_group;
    Ref<Camera> camera;
    std::map<std::int32_t, Ref<SceneObject>> dicModelParent, dicCharacterLight; // by class
    Ref<UI_CharacterRotate> RotateCom;
  };

  bool InitObjectLink();
  ViewData* OpenView(); // none for a kind that has no group
  // True when a new figure stands there that can be dressed.
  bool ShowHero(CharacterViewType type, std::int32_t heroClass);
  void SetModel(Ref<SceneObject> model, Ref<SceneObject> parent);
  void RemoveModel();
  Ref<SceneObject> FetchGlow(EffectType type);
  void LetWeaponGlow(int level);
  void LetArmorGlow(int level);
  void SetCharacterLight(CharacterViewType _view_type, std::int32_t _char_id);

  Ref<SceneObject> curCharModel;
  std::vector<std::pair<EffectType, Ref<SceneObject>>> glows; // lent by the scene's pool
  std::map<CharacterViewType, ViewData> dicViewData;
  std::optional<WindowLight> light;
};

// Hears the clips of the heroes on the selection screen.
class PC_SelectCharacterEvent : public Component {
 public:
  static void Describe(Kind<PC_SelectCharacterEvent>& kind);

  void AniEventPlaySound(std::string_view soundName);
};
