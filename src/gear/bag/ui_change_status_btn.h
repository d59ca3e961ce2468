#pragma once
#include "engine/scene/kind.h"
#include "engine/widgets/control.h"

class UI_PanelStatusInfo;
class UI_PoupBuyPoint;
enum class MainStatusType : std::int32_t;

// A plus or minus button of a stat. Changes the stat once when touched, then repeatedly while it is held.
class UI_ChangeStatusBtn : public Control {
 public:
  static void Describe(Kind<UI_ChangeStatusBtn>& kind);
  void AddParts() override;
  void OnPress(const Touch&) override;
  void OnRelease(const Touch&) override { isPressed = false; }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  void InitBtn(UI_PanelStatusInfo& panel, MainStatusType stat, bool isPlus);

  bool isBtnPlus = true;
  float oneChangeTime = 0.05f; // seconds between the steps
  float retainPressTime = 0.5f; // seconds until the steps begin
  int AccelCount = 1; // each step changes the number by this
  int defaultNum = 1;

 protected:
  // Passes on the change. `count` has no sign; see Signed. The panel keeps the value within its limits.
  virtual void SetChangeCount(int count);
  int Signed(int count) const { return isBtnPlus ? count : -count; }

 private:
  void Shade(float brightness);

  static constexpr float off = 0.4f; // brightness while disabled

  Ref<UI_PanelStatusInfo> mainPanel;
  MainStatusType statusType{};
  float curPressTime = 0, curOneChangeTime = 0;
  bool isPressed = false;
};

// A plus or minus button for the number of skill points to buy.
class UI_ChangeBuyPointBtn : public UI_ChangeStatusBtn {
 public:
  static void Describe(Kind<UI_ChangeBuyPointBtn>& kind) { kind.Extends<UI_ChangeStatusBtn>(); }

  void InitBtn_BuyPoint(UI_PoupBuyPoint& panel, bool isPlus);

 protected:
  void SetChangeCount(int count) override;

 private:
  Ref<UI_PoupBuyPoint> buyPanel;
};
