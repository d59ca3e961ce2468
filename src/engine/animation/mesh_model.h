#pragma once
#include "engine/drawing/visual.h"
#include "engine/scene/layer_mask.h"

class Animator;

// A plain solid as a part of a mesh.
struct MeshPiece {
  static void Describe(RecordMembers<MeshPiece>& members);

  Solid solid = Solid::Box;
  std::string bone; // the name of the object that carries it; without one, the model's own does
  Vec3 at{0}, size{1}, turn{0}; // of its middle; metres and degrees
  std::string color; // "RRGGBB", or a name in the model's palette
  bool glows = false;
  bool mirror = false; // there is another one on the left side, on the bone that has " L " for " R "

  Mat4 place{1};
  std::optional<Color> ownColor;
};

// Colours by name. In files: "cloth=C8553D, hair=402818", which changes those two and keeps the others.
struct Palette {
  Material::Values<Color> colors;
};
bool ReadValue(std::string_view text, Palette& palette);

// Meshes by name, each made of plain solids. What a mesh says is the default for its pieces.
//   <meshes palette="leather=6B4428">
//     <mesh name="Boots" bone="Bip001 R Calf" color="leather" mirror="1"> <Box at="0 -0.3 0" size="…"/>
//     </mesh>
//   </meshes>
class MeshLibrary : public Asset {
 public:
  static constexpr std::string_view ending = ".meshes";

  MeshLibrary(std::string text, const std::string& file);

  std::map<std::string, std::vector<MeshPiece>, std::less<>> meshes;
  Palette palette; // for the names that a model's own lacks
};

// Draws meshes of a library with one material, each piece on its bone: a body, a helmet, a house. The bones
// may be hidden. With a shadow, that is as wide as `size` says.
class MeshModel : public Model {
 public:
  static void Describe(Kind<MeshModel>& kind);
  MeshModel() { shadow = false; }

  const std::vector<std::string>& Meshes() const { return meshes; }
  void SetMeshes(std::vector<std::string> names);
  // Takes library, meshes and palette of another one, and keeps its own skeleton and material.
  void DressAs(const MeshModel& other);
  // Takes the colours that the model of that template names, and keeps its others.
  void Dye(std::string_view materialTemplate);

  void Draw(WorldPicture& picture) const override;

  std::shared_ptr<MeshLibrary> library;
  Palette palette;
  Ref<SceneObject> skeleton; // the bones are found below it; without one, below the model
  LayerMask ground; // its shadow falls on these; without any, it lies at the model's foot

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
    float reach = 0; // from the model's object, in its own measure
    std::optional<float> lastHeight{}; // at which the ground was looked for
    float aboveGround = 0;
  };

  Bound Bind() const;
  Vec3 GroundBelow(const Vec3& position) const;
  Color ColorOf(const MeshPiece& piece) const;

  std::vector<std::string> meshes;
  mutable std::optional<Bound> bound; // when it is first drawn
};
