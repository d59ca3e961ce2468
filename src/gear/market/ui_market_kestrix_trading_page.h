#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Button;
class DimButton;
class Label;
class NumberPad;
struct Receive_FT_Exchange_Base_Info;

// The exchange of the token edition's currency, Ferl, for red rubies. Shows the rate and how much the player
// could exchange; the exchange itself happens in his wallet. In the edition KW, a number pad replaces the
// popup.
class UI_MarketKestrixTradingPage : public Component {
 public:
  enum class PopupType : std::int32_t { None, RedRubyToFerl, FerlToRedRuby };

  static void Describe(Kind<UI_MarketKestrixTradingPage>& kind);

  void ReceiveFTExchangeBaseInfo(const Receive_FT_Exchange_Base_Info& receive);
  void RefreshWealthData(double balanceOfFerl); // below 0: unknown

  void OnClickExchange(PopupType type); // called by a row
  void OnClickInputRedRuby(PopupType type);
  void OnClickCloseInputNumberPad() { ShowNumberPad(false); }

  void ClosePopupFerlExchange() { backEntry.Close(); }
  void OnClickPopupPlus();
  void OnClickPopupMinus();
  void OnClickPopupMax();
  void OnClickPopupExchange();

 private:
  // One direction of the exchange.
  struct Way {
    static void Describe(RecordMembers<Way>& members);

    Ref<Label> title, redRuby, ferl;
    Ref<Button> input;
    double ratio = 0; // red rubies for one Ferl; 0: unknown
  };
  Way& WayOf(PopupType type) { return ways[type == PopupType::FerlToRedRuby ? 1 : 0]; }

  Routine CheckResetTime(int resetHour);
  void ShowNumberPad(bool isShown);
  void ShowWay(Way& way, std::int64_t redRubies);
  void RefreshPopup();
  double MostFerl();
  bool CanExchange() { return exchangeFerlAmount >= 1 && exchangeFerlAmount <= MostFerl(); }
  void HidePopup();

  std::vector<Way> ways; // into Ferl, and out of Ferl
  Ref<Label> redRubyAmountLabel, ownedFerlLabel, ownedRedRubyLabel, titleExchangeCountLabel,
      exchangeCountLabel;
  Ref<SceneObject> popupFerlExchangeObj, popupRemainExchangeObj, rightFerl, rightRedruby, inputNumberPad;
  Ref<Label> popupTitleLeftLabel, popupTitleRightLabel, popupExchangeRedRubyValueLabel,
      popupExchangeFerlValueLabel, popupRemainExchangeValueLabel;
  Ref<DimButton> popupExchangeButton;
  Ref<NumberPad> pad;

  PopupType popupType = PopupType::None;
  double myFerlBalance = -1, exchangeFerlAmount = 1;
  std::int64_t remainExchangeCount = 0;
  RoutineHandle resetWait;
  BackEntry backEntry;
};
