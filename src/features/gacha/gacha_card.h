#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Camera;
class Model;
class ParticleSystem;
class PositionTween;
class RotationTween;
class UI_ItemObjectSlot;
enum class TweenCurve : int;

// Where an interface that fills the screen has what the camera sees there.
Vec3 OnScreen(const Camera& camera, const Vec3& world);

// A card of a draw. Its back and its light stand in the world; its face is an item's icon that lies over them
// on the screen, and follows.
class GachaCard : public Component {
 public:
  static void Describe(Kind<GachaCard>& kind);
  void OnLateFrame() override { PlaceFace(); }
  void OnDisable() override;

  // Face down. The face is made below `faces`, which fills the screen that the camera sees.
  // Of many only the better ones shine.
  void Show(const SharedItem& item, SceneObject& faces, Ref<Camera> seenBy, bool isOneOfMany);
  void Whiten(float part) const; // its back: 0 as it is, 1 all white
  void PutAt(const Vec3& place, float size);
  void FlyTo(const Vec3& place, float size, float seconds, TweenCurve curve);
  void Open(); // turns it over, into the light of its grade
  static constexpr double turnSeconds = 0.5;

 private:
  void PlaceFace();
  void ShowLight();

  Ref<SceneObject> turn, normalEff, rareEff;
  Ref<RotationTween> turning;
  Ref<Model> white;
  std::vector<Ref<Model>> auras;
  Ref<ParticleSystem> rays;
  Ref<UI_ItemObjectSlot> face;
  Ref<Camera> camera;
  int grade = 0;
  bool isOpen = false, shines = true;
};
