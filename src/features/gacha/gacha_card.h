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

// Returns where on a full-screen interface the camera shows a position of the world.
Vec3 OnScreen(const Camera& camera, const Vec3& world);

// A card of a draw. Its back and its light are objects in the world. Its face is an item's icon on the
// interface, which follows the card on the screen.
class GachaCard : public Component {
 public:
  static void Describe(Kind<GachaCard>& kind);
  void OnLateFrame() override { PlaceFace(); }
  void OnDisable() override;

  // Shows the card face down. The face is created below `faces`, which must fill the screen of the camera
  // `seenBy`. With `isOneOfMany`, only cards of high grades shine.
  void Show(const SharedItem& item, SceneObject& faces, Ref<Camera> seenBy, bool isOneOfMany);
  void Whiten(float part) const; // the card's back; 0: normal, 1: white
  void PutAt(const Vec3& place, float size);
  void FlyTo(const Vec3& place, float size, float seconds, TweenCurve curve);
  void Open(); // turns the card over and lights it in the colour of its grade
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
