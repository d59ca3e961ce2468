#pragma once
#include "combat/skills/archer/arrow.h"
#include "combat/units/hit_data.h"

// The flash at a bow. After each call of Fire it waits a moment, and then shoots one arrow.
class BowLauncher : public Component {
 public:
  static void Describe(Kind<BowLauncher>& kind);
  void OnFrame() override;

  void SetPower(Ref<UnitData> owner) { unitData = owner; }
  void Fire();

  float arrow_launcher_time = 0; // delay between Fire and the shot, in seconds

 protected:
  // Shoots the arrow. Returns false if no unused arrow was available; then it is called again in the next
  // frame.
  virtual bool Launch() = 0;

  Ref<UnitData> unitData;

 private:
  float accumulateTime = 0;
  bool launched = false;
};

class ArrowLauncher : public BowLauncher {
 public:
  static void Describe(Kind<ArrowLauncher>& kind) { kind.Extends<BowLauncher>(); }

  // Sets the server's result for an arrow in a field.
  void SetTargetInfo(ArrowResult blow) { result = std::move(blow); }

 private:
  bool Launch() override;

  ArrowResult result;
};

class ChargeArrowLauncher : public BowLauncher {
 public:
  static void Describe(Kind<ChargeArrowLauncher>& kind) { kind.Extends<BowLauncher>(); }

 private:
  bool Launch() override;
};

// The archer's charge attack in a stage. Hits all targets in front within the weapon area below its object.
class Charge_Shot : public Component {
 public:
  static void Describe(Kind<Charge_Shot>&) {}
  void OnCreate() override;
  void OnFrame() override;

  void SetData(Ref<SceneObject> /*attacker*/, Ref<UnitData> /*owner*/);

 private:
  static constexpr float Maxdelaytime = 0.2f;

  Hit_Data hitData;
  float delaytime = 0;
  bool datasetOK = false;
};

// The archer's charge attack in a field. Only counts the time, because the hero shows the server's result.
class Charge_Shot_World : public Component {
 public:
  static void Describe(Kind<Charge_Shot_World>&) {}
  void OnCreate() override;
  void OnFrame() override;

  void SetData(Ref<SceneObject> attacker, Ref<UnitData> owner);

  float delaytime = 0;
  bool datasetOK = false;
};
