#pragma once
#include "world/travel/tagged_trigger.h"

struct TableDataRegionWP;

// A crossing between regions, which shows its name from afar. Nothing happens if the hero walks in, but other
// objects of the scene may call its requests.
class WayPointTrigger : public TaggedTrigger {
 public:
  static void Describe(Kind<WayPointTrigger>& kind);
  void OnCreate() override;
  void OnLateFrame() override;

  void PivotSetting() override;
  void PotalLabelSetting() override; // uses the label that the scene has set

  int mapIndex = 0;

 protected:
  virtual bool IsUnset() const = 0;
  virtual int RowIndex() const { return mapIndex; }

 private:
  const TableDataRegionWP* Row() const;
};

class WorldMap_Field_PotalTrigger : public WayPointTrigger {
 public:
  static void Describe(Kind<WorldMap_Field_PotalTrigger>& kind);

  void SendGoToField() const;
  void SendGoToLobby() const;

 protected:
  bool IsUnset() const override { return mapIndex == -1; }
  int RowIndex() const override { return mapIndex == 0 ? 5 : mapIndex; }
};

class WorldMap_Lobby_PotalTrigger : public WayPointTrigger {
 public:
  static void Describe(Kind<WorldMap_Lobby_PotalTrigger>& kind) { kind.Extends<WayPointTrigger>(); }

 protected:
  bool IsUnset() const override { return mapIndex == 0; }
};

// A gate that takes the hero to its sibling "WarpTarget", in another area of the same field. No
// scene has one: its gates are ordinary portals.
class WarpTrigger : public TaggedTrigger {
 public:
  static void Describe(Kind<WarpTrigger>& kind);
  void OnCreate() override;
  void OnLateFrame() override { PlaceTag(false); }
  void OnDisable() override { UpdateReturn(); } // hides the tag together with the gate's area
  void OnTriggerEnter(Collider& other) override;

  void PivotSetting() override;
  void PotalLabelSetting() override;

  int PotalIndex = 0; // its row of the way points; 0 for a gate without a name
  int warpAreaIndex = 0;

 private:
  Ref<SceneObject> warpTarget;
};
