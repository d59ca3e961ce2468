#pragma once
#include <cstdint>

#include "engine/scene/object.h"

class Button;
class Label;
struct TableDataRevival;

enum class WorldMap_UI_DIE_STATE : std::int32_t { DEFAULT, REVIVAL, EXIT };

// The choices of a dead hero in a field: to be revived where he lies, after a while and for a price, or to
// leave. The window only sends requests. It closes when the server revives the hero.
class UI_WorldDie : public Component {
 public:
  static inline Ref<UI_WorldDie> instance;

  static void Describe(Kind<UI_WorldDie>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnFrame() override;

  // `isGoodsEnough` is false after a payment that was refused. The countdowns continue in that case.
  void Activate(std::uint32_t /*hero*/, WorldMap_UI_DIE_STATE state, bool isGoodsEnough);
  void Deactivate();
  // Called when a request was refused. If it was for a paid revival, the player may choose again.
  void TakeRefusal();
  void SetDieWindowState(WorldMap_UI_DIE_STATE state);
  void SetinstantReviveButton(bool enabled);
  // Returns the price for getting back the experience that the hero has lost.
  static std::int32_t GetLostExpGreenRubyCost();

  void OnClickButtonRevival();
  void OnClickButtonExit();
  void OnClickResurrectionOK();
  void OnClickResurrectionCancel();

 private:
  enum Resurrection : std::uint16_t { byLeaving, inPlace };

  // Returns false if nothing was sent, because the last request is unanswered or there is no connection.
  bool AskFor(Resurrection kind);
  void SetLocalTexts();
  void ShowAttacker(); // says who has felled the hero
  void LabelSetting(std::string_view path, std::string_view key) const;
  void SetRevivalButton();
  void Revival();
  void UpdateUIInfo();
  void ShowPrice(); // on the button of the paid revival
  static const TableDataRevival* NextPrice();

  Ref<SceneObject> selectionObject, revivalObject, exitObject, countdowns;
  Ref<Button> revivalButton;
  Ref<Label> price, moneyLabel, timerLabel, autoReviveLabel;
  double curTime = 0; // time at which the countdowns began
  double instantlyRevive = 100, autoExitTime = 300; // seconds after `curTime`
  bool hasAskedToLeave = false; // the countdown has sent the request to leave
  bool isPaying = false; // the last request was for a paid revival
};
