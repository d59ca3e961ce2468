/*
 * Reads meshes made of simple solids from XML and draws them on the bones of a figure. Reading
 * gives each piece a matrix relative to its bone and adds the mirrored copies. The first draw
 * looks up the bones and colours once and keeps the result in `bound`; later draws reuse it and
 * only read the bones' present matrices. SetMeshes drops that result, so the next draw looks
 * everything up again.
 */
#include "engine/animation/mesh_model.h"

#include <glm/gtx/transform.hpp>

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/base/xml_file.h"
#include "engine/drawing/quality.h"
#include "engine/physics/physics.h"
#include "engine/scene/asset_faults.h"
#include "engine/scene/assets.h"

COMPONENT(MeshModel);

namespace {

// Factor by which a pose may move a piece further away than at rest.
constexpr float poseReach = 1.5f;
// Metres below and above the feet in which the shadow searches for the ground. The feet may be slightly
// inside the ground.
constexpr float shadowReach = 10, shadowStart = 0.5f;

MeshPiece Placed(MeshPiece piece) {
  // A capsule of size 1 is 2 high, so halve it.
  const Vec3 scale = piece.size * Vec3(1, piece.solid == Solid::Capsule ? 0.5f : 1, 1);
  // Works from right to left: the solid is scaled, then turned, then moved to its place on the
  // bone. A capsule of height 1.8 gets a y scale of 0.9.
  piece.place = glm::translate(piece.at) * glm::mat4_cast(FromEuler(piece.turn)) * glm::scale(scale);
  // Text that doesn't read as a colour is left for ColorOf, which looks it up as a palette name.
  if (Color color; ReadColor(piece.color, color)) piece.ownColor = color;
  return piece;
}

MeshPiece Mirrored(MeshPiece piece) {
  // Reflects the piece at the bone's plane x = 0. A mirror reverses rotations about y and z but
  // not about x, so a turn of (10, 20, 30) becomes (10, -20, -30).
  piece.at.x = -piece.at.x;
  piece.turn *= Vec3(1, -1, -1);
  // `side` is the index of the space, so the letter is one further: "Bip001 R Calf" becomes
  // "Bip001 L Calf". Without " R ", the copy stays on the same bone.
  if (const auto side = piece.bone.find(" R "); side != std::string::npos) piece.bone[side + 1] = 'L';
  return piece;
}

void ReadPiece(const XmlFile& file, const pugi::xml_node& node, MeshPiece& piece) {
  Attributes attributes = AttributesOf(node);
  std::erase_if(attributes, [](const auto& attribute) { return attribute.first == "name"; });
  const auto wrong = RecordMembers<MeshPiece>::Get().Read(attributes, {}, piece);
  if (wrong) file.ComplainOfAttribute(node, *wrong);
}

std::vector<MeshPiece> ReadMesh(const XmlFile& file, const pugi::xml_node& mesh) {
  MeshPiece usual;
  ReadPiece(file, mesh, usual);
  std::vector<MeshPiece> pieces;
  for (const pugi::xml_node& node : mesh.children()) {
    MeshPiece piece = usual;
    if (!ReadEnumeration(node.name(), piece.solid)) {
      file.Complain(node, fmt::format("there is no solid {}", node.name()));
      continue;
    }
    ReadPiece(file, node, piece);
    // Place and own colour derive from the attributes, so this must follow ReadPiece. The mirrored
    // copy starts from the unplaced piece and gets its own matrix.
    pieces.push_back(Placed(piece));
    if (piece.mirror) pieces.push_back(Placed(Mirrored(piece)));
  }
  return pieces;
}

// The constant exists for its initializer, which registers the reader when the program starts.
const bool readsMeshes =
    RegisterAssetReader(std::string(MeshLibrary::ending), [](const std::filesystem::path& file) {
      auto text = ReadTextFile(file);
      return text ? std::make_shared<MeshLibrary>(*std::move(text), file.string()) : nullptr;
    });

} // namespace

void MeshPiece::Describe(RecordMembers<MeshPiece>& members) {
  members.Member("bone", &MeshPiece::bone);
  members.Member("at", &MeshPiece::at);
  members.Member("size", &MeshPiece::size);
  members.Member("turn", &MeshPiece::turn);
  members.Member("color", &MeshPiece::color);
  members.Member("glows", &MeshPiece::glows);
  members.Member("mirror", &MeshPiece::mirror);
}

MeshLibrary::MeshLibrary(std::string text, const std::string& name) {
  const XmlFile file(std::move(text), name);
  if (!ReadValue(file.Top().attribute("palette").value(), palette))
    file.ComplainOfAttribute(file.Top(), "palette");
  for (const pugi::xml_node& mesh : file.Top().children()) {
    // emplace keeps the mesh that is already there, so of two meshes with one name the first
    // counts.
    const bool isNew = meshes.emplace(mesh.attribute("name").value(), ReadMesh(file, mesh)).second;
    if (!isNew) file.Complain(mesh, "there is a mesh of that name already");
  }
}

bool ReadValue(std::string_view text, Palette& palette) {
  // Stops at the first wrong entry; the colours of the entries before it have been stored by then.
  return std::ranges::all_of(SplitList(text), [&palette](const std::string& entry) {
    const auto sign = entry.find('=');
    return sign != std::string::npos &&
           ReadColor(entry.substr(sign + 1), palette.colors[entry.substr(0, sign)]);
  });
}

void MeshModel::Describe(Kind<MeshModel>& kind) {
  kind.Extends<Model>();
  kind.Name("mesh");
  kind.Member("library", &MeshModel::library);
  kind.Property("meshes", &MeshModel::Meshes, &MeshModel::SetMeshes);
  kind.Member("palette", &MeshModel::palette);
  kind.Member("skeleton", &MeshModel::skeleton);
  kind.Member("ground", &MeshModel::ground);
}

void MeshModel::SetMeshes(std::vector<std::string> names) {
  meshes = std::move(names);
  bound.reset();
  for (const std::string& name : meshes) {
    // Unknown names are reported but stay in the list; Bind skips them.
    if (!library || !library->meshes.contains(name)) AssetFaults::Report("there is no mesh " + name);
  }
}

void MeshModel::DressAs(const MeshModel& other) {
  library = other.library;
  palette = other.palette;
  // Must come last: it checks the names against the library just taken over, and drops what was
  // bound to the old one.
  SetMeshes(other.meshes);
}

void MeshModel::Dye(std::string_view materialTemplate) {
  const auto material = LoadTemplate(materialTemplate);
  const auto dye = material ? material->Get<MeshModel>() : nullptr;
  if (!dye) return;
  for (const auto& [name, color] : dye->palette.colors) palette.colors[name] = color;
}

// The piece's own colour comes first, then the model's palette, then the library's, so a model can
// override a library colour by name. Needs a library; Bind only calls this after finding the mesh
// in one.
Color MeshModel::ColorOf(const MeshPiece& piece) const {
  if (piece.ownColor) return *piece.ownColor;
  for (const auto* colors : {&palette.colors, &std::as_const(library->palette.colors)}) {
    if (const auto named = colors->find(piece.color); named != colors->end()) return named->second;
  }
  LogError("{}: there is no colour {} in the palette", Object().Path(), piece.color);
  return {};
}

MeshModel::Bound MeshModel::Bind() const {
  Bound made;
  made.animator = Object().GetAbove<Animator>();
  SceneObject& top = skeleton ? *skeleton : Object();
  for (const std::string& name : meshes) {
    if (!library || !library->meshes.contains(name)) continue;
    for (const MeshPiece& piece : library->meshes.at(name)) {
      const Ref<SceneObject> carrier =
          piece.bone.empty() ? Ref<SceneObject>(Object()) : top.FindNamed(piece.bone);
      if (!carrier) {
        LogError("{}: there is no bone {} for {}", Object().Path(), piece.bone, name);
        continue;
      }
      // Pieces with the same carrier share one entry, so Draw reads the matrix of each carrier
      // once instead of once per piece.
      auto bone = std::ranges::find(made.bones, carrier, &Bone::object);
      if (bone == made.bones.end()) bone = made.bones.insert(bone, {carrier, {}});
      bone->pieces.push_back({piece.solid, piece.place, ColorOf(piece), piece.glows});
      // Distance of the piece's middle plus half its diagonal. A cube of size 1 whose middle is 2
      // away reaches 2 + 0.87 = 2.87.
      const float away = glm::length(Object().ToLocal(carrier->ToWorld(piece.at)));
      made.reach = std::max(made.reach, away + glm::length(piece.size) / 2);
    }
  }
  // The reach was measured in the pose at binding, and an animator can move bones further out. The
  // 2.87 from above becomes about 5.3.
  if (made.animator) made.reach = made.reach * poseReach + 1;
  return made;
}

// Returns the position of the shadow. Only searches for the ground if the height has changed,
// because that costs a ray.
Vec3 MeshModel::GroundBelow(const Vec3& position) const {
  // lastHeight is empty at first and so differs from any height, which forces the first search.
  // With feet at height 3 and ground at 1, aboveGround is 2 and the shadow lies at 1. Without a
  // hit it is 0, and the shadow stays at the feet.
  if (ground != LayerMask() && std::exchange(bound->lastHeight, position.y) != position.y) {
    const auto hit = CastRay({position + up * shadowStart, -up, shadowReach}, ground);
    bound->aboveGround = hit ? position.y - hit->point.y : 0;
  }
  return position - up * bound->aboveGround;
}

void MeshModel::Draw(WorldPicture& picture) const {
  if (!bound) bound = Bind();
  const Vec3 position = Object().Position(), scale = glm::abs(Object().Scale());
  if (!picture.volume.Sees(position, bound->reach * std::max({scale.x, scale.y, scale.z}))) return;
  // Comes after the visibility test, so that a figure out of sight costs no posing here, and
  // before the bones' matrices are read, or they would show an older pose.
  if (bound->animator) bound->animator->Pose();

  const SolidLook whole = LookOf(material);
  for (const Bone& bone : bound->bones) {
    // The object existed when it was bound, so an empty reference means that it has gone since.
    if (!bone.object) continue;
    const Mat4 place = bone.object->Matrix();
    for (const BoundPiece& piece : bone.pieces) {
      SolidLook look = whole;
      look.color = whole.color * piece.color;
      if (piece.glows) look.glow = Blend(whole.glow, look.color, 0.6f);
      picture.scene.solids.push_back({piece.solid, place * piece.place, look});
    }
  }
  // The shadow fades with the figure: an alpha of 0.8 and half dissolved leave 0.4.
  const float left = whole.color.a * (1 - whole.dissolved);
  if (shadow && quality.HasShadows())
    AddShadow(picture.flat, GroundBelow(position), size.x / 2 * scale.x, left);
}
