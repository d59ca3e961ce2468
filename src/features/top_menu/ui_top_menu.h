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

// The bar at the top of a content's lobby: its title, the currencies, the plays that are left, and the way
// back. There is one at a time.
class UI_TopMenu : public Component {
 public:
  using BackMethod = std::function<void()>;

  static inline Ref<UI_TopMenu> instance;

  static void Describe(Kind<UI_TopMenu>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // Nothing refreshes by itself.
  void Enable();
  void UpdateGoods();
  void SetCharIcon();
  void InitTopInfo();
  void GameCountSetting(SingleDungeonType _type);
  // What a further entry takes, once no free one is left: a ticket, or this much.
  void SetTicketInfo(std::int32_t _item_id, int _value);
  void SetCashInfo(WealthType _type, int _value);
  void SetPageName(std::string_view pageNameId);
  void ChangeEnergeToSealStone();
  // Amounts are read from the player, never given.
  void SetGoods(std::int32_t /*goods_id_*/, int /*value_*/) {}
  void SetGold() {}

  void ExitScene();
  void OnClickGotoLobby();
  void OnClick_TopMenu_Gold();
  void OnClick_TopMenu_GreenRuby();
  void OnClick_TopMenu_Helper();

  // The group of the play count belongs to the lobbies of single play.
  static bool IsContentLobby();

  Ref<Label> lbPageName;
  BackMethod backMenu; // in the place of leaving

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
