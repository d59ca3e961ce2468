#pragma once
#include <cstdint>

#include "engine/scene/object.h"

class Button;
class Label;
struct TableDataRevival;

enum class WorldMap_UI_DIE_STATE : std::int32_t { DEFAULT, REVIVAL, EXIT };

// What a dead hero can do in a field: rise where he lies, after a while and for a price, or leave. It only
// asks; the server's revival closes it.
class UI_WorldDie : public Component {
 public:
  static inline Ref<UI_WorldDie> instance;

  static void Describe(Kind<UI_WorldDie>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnFrame() override;

  // After a payment that was refused, the countdowns go on.
  void Activate(std::uint32_t hero, WorldMap_UI_DIE_STATE state, bool isGoodsEnough);
  void Deactivate();
  // The hero still lies there: one who would have paid has the choice again.
  void TakeRefusal();
  void SetDieWindowState(WorldMap_UI_DIE_STATE state);
  void SetinstantReviveButton(bool enabled);
  // For the experience that he has lost.
  static std::int32_t GetLostExpGreenRubyCost();

  void OnClickButtonRevival();
  void OnClickButtonExit();
  void OnClickResurrectionOK();
  void OnClickResurrectionCancel();

 private:
  void LocalTextSettting();
  void LabelSetting(std::string_view path, std::string_view key) const;
  void SetRevivalButton();
  void Revival();
  void UpdateUIInfo();
  void ShowPrice(); // on the button that costs it
  static const TableDataRevival* NextPrice();

  Ref<SceneObject> obj_selection, obj_revival, obj_exit, countdowns;
  Ref<Button> btn_Revival;
  Ref<Label> price, lbl_money, lbl_timer, lbl_autorevive;
  double curTime = 0; // at which the countdowns began
  double instantlyRevive = 100, autoExitTime = 300; // seconds after that
  bool hasAskedToLeave = false; // by itself
  bool isPaying = false; // what he last asked for has a price
};
