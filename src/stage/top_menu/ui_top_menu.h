#pragma once
#include <functional>
#include <map>
#include <queue>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
enum class SingleDungeonType : std::int32_t;
enum class WealthType : std::int32_t;

// The bar at the top of a game mode's lobby: title, currencies, number of plays left, and the back button.
// At most one top bar can exist at a time.
class UI_TopMenu : public Component {
 public:
  using BackMethod = std::function<void()>;

  static inline Ref<UI_TopMenu> instance;

  static void Describe(Kind<UI_TopMenu>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // Refreshes the whole bar. Only the currencies are refreshed automatically.
  void Enable();
  void UpdateGoods();
  void SetCharIcon();
  void InitTopInfo();
  void GameCountSetting(SingleDungeonType type);
  // Called if no free play is left. The first function shows the number of tickets, the second one the price
  // of an entry.
  void SetTicketInfo(std::int32_t itemId, int value);
  void SetCashInfo(WealthType type, int value);
  void SetPageName(std::string_view pageNameId);
  void ChangeEnergeToSealStone();
  // The next two functions do nothing, because the bar reads the amounts from the player's data.
  void SetGoods(std::int32_t /*goods_id_*/, int /*value_*/) {} // nothing calls this
  void SetGold() {} // nothing calls this

  void ExitScene();
  void OnClickGotoLobby();
  void OnClick_TopMenu_Gold();
  void OnClick_TopMenu_GreenRuby();
  void OnClick_TopMenu_Helper();

  // Returns true in a lobby of single play. Only these show the number of plays.
  static bool IsContentLobby();

  Ref<Label> lbPageName;
  BackMethod backMenu; // called by the back button instead of leaving the lobby

 private:
  Ref<SceneObject> group_helper;
  Ref<Label> lbGold, lbCash, lbCrystal;
  Ref<Sprite> sprite_char_icon;
  Ref<SceneObject> object_energe, object_sealstone;
  Ref<Label> label_sealstone;
  Ref<SceneObject> object_gamecount, CountObj, ChargeObj;
  Ref<Sprite> TicketImg;
  Ref<Label> GameCountlb, lbEnterCount, ChargeValuelb;
  Ref<Sprite> icon_Charge;
};
