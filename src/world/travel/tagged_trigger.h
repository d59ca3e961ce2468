#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Label;

// A place of the world with a name tag over it: a portal, a way point or a warp gate.
class TaggedTrigger : public Component {
 public:
  void OnDestroy() override { DestroyUILabel(); }

  virtual void PivotSetting() = 0;
  virtual void PotalLabelSetting() = 0; // creates the tag
  void UpdateReturn(); // hides the tag
  void DestroyUILabel();

  Ref<Label> potalLable;
  Ref<SceneObject> uiTransform; // the tag

 protected:
  static constexpr std::string_view tagTemplate = "Prefabs/OutGame/CommonLobby/WorldMap_ObjectTag";

  // Returns false if there is no HUD that can hold the tag.
  bool FindParent();
  // Creates the tag as a hidden copy of `source`. It stays hidden if it lacks a part. `maker` names the class
  // in the log.
  void MakeTag(Ref<SceneObject> source, std::string_view textKey, int fieldType, std::string_view maker);
  void PlaceTag(bool hidesBehindView);

  Vec3 labelPosion{0};
  Vec3 pivot{0}; // from the object to its tag
  Ref<SceneObject> uiNameTransform; // object that the tag is shown over
  Ref<SceneObject> uiParent;
};
