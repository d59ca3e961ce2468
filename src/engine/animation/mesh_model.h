#pragma once
#include "engine/drawing/visual.h"
#include "engine/scene/layer_mask.h"

class Animator;

// One simple solid of a mesh.
struct MeshPiece {
  static void Describe(RecordMembers<MeshPiece>& members);

  Solid solid = Solid::Box;
  std::string bone; // name of the object that carries the piece; empty: the model's own object
  Vec3 at{0}, size{1}, turn{0}; // position of the middle, size and rotation; metres and degrees
  std::string color; // "RRGGBB", or the name of a colour in the model's palette
  bool glows = false;
  bool mirror = false; // adds a copy on the left side, on the bone with " L " instead of " R " in its name

  Mat4 place{1};
  std::optional<Color> ownColor;
};

// Named colours. The text "cloth=C8553D, hair=402818" in a file changes these two and keeps the others.
struct Palette {
  Material::Values<Color> colors;
};
bool ReadValue(std::string_view text, Palette& palette);

// Named meshes, each made of simple solids. The attributes of a mesh are the defaults for its pieces.
//   <meshes palette="leather=6B4428">
//     <mesh name="Boots" bone="Bip001 R Calf" color="leather" mirror="1"> <Box at="0 -0.3 0" size="…"/>
//     </mesh>
//   </meshes>
class MeshLibrary : public Asset {
 public:
  static constexpr std::string_view ending = ".meshes";

  MeshLibrary(std::string text, const std::string& file);

  std::map<std::string, std::vector<MeshPiece>, std::less<>> meshes;
  Palette palette; // for names that are missing in a model's own palette
};

// Draws meshes of a library with one material, for example a body, a helmet or a house. Each piece is drawn
// on its bone, even if the bone is hidden. If the model has a shadow, the shadow is as wide as `size` says.
class MeshModel : public Model {
 public:
  static void Describe(Kind<MeshModel>& kind);
  MeshModel() { shadow = false; }

  const std::vector<std::string>& Meshes() const { return meshes; }
  void SetMeshes(std::vector<std::string> names);
  // Takes library, meshes and palette of another model, but keeps its own skeleton and material.
  void DressAs(const MeshModel& other);
  // Takes over the colours in that template's palette. Colours that the template doesn't name stay the same.
  void Dye(std::string_view materialTemplate);

  void Draw(WorldPicture& picture) const override;

  std::shared_ptr<MeshLibrary> library;
  Palette palette;
  Ref<SceneObject> skeleton; // object that contains the bones; null: the model's own object
  LayerMask ground; // layers on which the shadow falls; empty: the shadow is at the model's feet

 private:
  struct BoundPiece {
    Solid solid;
    Mat4 place;
    Color color;
    bool glows;
  };
  struct Bone {
    Ref<SceneObject> object;
    std::vector<BoundPiece> pieces;
  };
  struct Bound {
    std::vector<Bone> bones;
    Ref<Animator> animator;
    float reach = 0; // greatest distance from the model's object, in its local scale
    std::optional<float> lastHeight{}; // height at the last search for the ground
    float aboveGround = 0;
  };

  Bound Bind() const;
  Vec3 GroundBelow(const Vec3& position) const;
  Color ColorOf(const MeshPiece& piece) const;

  std::vector<std::string> meshes;
  mutable std::optional<Bound> bound; // created when the model is first drawn
};
