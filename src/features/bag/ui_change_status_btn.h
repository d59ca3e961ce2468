#pragma once
#include "engine/scene/kind.h"
#include "engine/widgets/control.h"

class UI_PanelStatusInfo;
class UI_PoupBuyPoint;
enum class MainStatusType : std::int32_t;

// Adds to a stat or takes from it: once at the touch, and again and again while it is held.
class UI_ChangeStatusBtn : public Control {
 public:
  static void Describe(Kind<UI_ChangeStatusBtn>& kind);
  void AddParts() override;
  void OnPress(const Touch&) override;
  void OnRelease(const Touch&) override { IsPress = false; }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  void InitBtn(UI_PanelStatusInfo& panel, MainStatusType stat, bool isPlus);

  bool isBtnPlus = true;
  float oneChangeTime = 0.05f; // seconds between the steps
  float retainPressTime = 0.5f; // before they begin
  int AccelCount = 1; // times as much at each of them
  int defaultNum = 1;

 protected:
  // Without its sign. The receiver keeps to its limits.
  virtual void SetChangeCount(int count);
  int Signed(int count) const { return isBtnPlus ? count : -count; }

 private:
  void Shade(float brightness);

  static constexpr float off = 0.4f; // how bright it is while it can't be pressed

  Ref<UI_PanelStatusInfo> mainPanel;
  MainStatusType statusType{};
  float curPressTime = 0, curOneChangeTime = 0;
  bool IsPress = false;
};

// The same for the number of skill points to be bought.
class UI_ChangeBuyPointBtn : public UI_ChangeStatusBtn {
 public:
  static void Describe(Kind<UI_ChangeBuyPointBtn>& kind) { kind.Extends<UI_ChangeStatusBtn>(); }

  void InitBtn_BuyPoint(UI_PoupBuyPoint& panel, bool isPlus);

 protected:
  void SetChangeCount(int count) override;

 private:
  Ref<UI_PoupBuyPoint> buyPanel;
};
