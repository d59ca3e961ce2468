#include <filesystem>
#include <map>
#include <set>

#include "engine/scene/template.h"
#include "kit/headless_game.h"

// If code looks for a widget at a wrong path, nothing reports it: the widget is skipped, or replaced by one
// of the common UI. So every path that the code names has to exist in some template.

namespace {

namespace fs = std::filesystem;

// Widgets that code creates, and widgets that templates may leave out.
const std::set<std::string_view> inNoLayout = {
    "BeadPos",
    "Bip001/EffectPos",
    "Camera/HuntingGround",
    "CutSceneUI",
    "DestPosition",
    "DestPosition_{}",
    "Directional Light",
    "Directional light",
    "Grade/LB_Grade",
    "InfoGroup/Right_Groups",
    "ItemBG",
    "ItemExplain",
    "ItemName",
    "Rank/Frame/RankInfo/GuildInfo_0{0}",
    "SkillEffectParent/ButtEffect/FX_Marker001",
    "SpriteTabFriendChar",
    "SpriteTagMyChar",
    "UITransform",
    "UI_CommonMovePopup(Clone)",
    "WarpTarget",
    "ptcl",
    "root",
};

// "Slot_{}" stands for Slot_1 and all others.
bool Matches(std::string_view name, std::string_view pattern) {
  const auto open = pattern.find('{'), close = pattern.rfind('}');
  if (open == pattern.npos || close == pattern.npos) return name == pattern;
  const std::string_view start = pattern.substr(0, open), end = pattern.substr(close + 1);
  return name.size() >= start.size() + end.size() && name.starts_with(start) && name.ends_with(end);
}

bool HasPath(const SceneObject& object, std::string_view path) {
  const auto slash = path.find('/');
  if (!Matches(object.name, path.substr(0, slash))) return false;
  if (slash == path.npos) return true;
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    if (HasPath(object.Child(i), path.substr(slash + 1))) return true;
  }
  return false;
}

class WidgetPaths : public HeadlessGame {
 public:
  WidgetPaths() {
    for (const char* folder : {ASSETS, "bundles"}) {
      for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (file.extension() != ".template" && file.extension() != ".scene") continue;
        layouts.push_back(TemplateReader(*ReadTextFile(file), file.string()).Finish());
        List(*layouts.back());
      }
    }
  }
  void List(const SceneObject& object) {
    byName[object.name].push_back(&object);
    for (const auto& component : object.Components()) kinds.insert(component->KindName());
    for (std::size_t i = 0; i < object.ChildCount(); ++i) List(object.Child(i));
  }
  bool IsInALayout(std::string_view path) const {
    const std::string_view first = path.substr(0, path.find('/'));
    return std::ranges::any_of(byName, [&](const auto& entry) {
      return Matches(entry.first, first) &&
             std::ranges::any_of(entry.second, [path](const auto* object) { return HasPath(*object, path); });
    });
  }

  // Returns true if a template contains a component of that class. A class without any template is accepted,
  // because its code may be written first.
  bool IsLaidOut(std::string_view owner) const { return !KindInfo::Find(owner) || kinds.contains(owner); }

  std::set<std::string, std::less<>> kinds;
  std::vector<std::unique_ptr<SceneObject>> layouts;
  std::map<std::string, std::vector<const SceneObject*>, std::less<>> byName;
};

struct NamedPath {
  std::string path;
  std::string_view owner; // the class whose operation names it
};

// Finds the class by the last line before that position that begins like "void UI_Mail::Open(".
std::string_view OwnerAt(std::string_view code, std::size_t at) {
  for (std::size_t end = code.rfind('\n', at); end != code.npos && end > 0; end = code.rfind('\n', end - 1)) {
    const std::string_view line = code.substr(end + 1, code.find('\n', end + 1) - end - 1);
    const std::string_view head = line.substr(0, line.find('('));
    const std::size_t colons = head.rfind("::");
    if (line.starts_with(' ') || colons == head.npos || head.size() == line.size()) continue;
    const std::size_t name = head.find_last_of(" &*", colons) + 1;
    return head.substr(name, colons - name);
  }
  return {};
}

// Returns the first text among the arguments of each call that searches for an object or a widget.
std::vector<NamedPath> PathsNamedIn(std::string_view code) {
  std::vector<NamedPath> paths;
  for (const std::string_view call : {"Find(", "FindNamed(", "FindTransform(", "FindWidget<", "GetNGUI<",
                                      "GetUIComponent(", "GetUIComponents("}) {
    for (std::size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
      const char before = at > 0 ? code[at - 1] : ' ';
      if (std::isalnum(static_cast<unsigned char>(before))) continue;
      const std::string_view arguments = code.substr(at, code.find(';', at) - at);
      const auto open = arguments.find('"'), close = arguments.find('"', open + 1);
      if (close == arguments.npos || arguments.substr(0, open).find(')') != arguments.npos) continue;
      std::string path(arguments.substr(open + 1, close - open - 1));
      if (path.starts_with('/')) path.erase(0, 1);
      const auto next = arguments.find_first_not_of(" \n", close + 1);
      if (next != arguments.npos && arguments[next] == '+') path += "{}"; // the rest of the path is computed
      if (!path.empty()) paths.push_back({path, OwnerAt(code, at)});
    }
  }
  return paths;
}

} // namespace

TEST_F(WidgetPaths, ThatCodeNamesAreInALayout) {
  int found = 0;
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file() || entry.path().string().starts_with("src/engine")) continue;
    const std::string code = *ReadTextFile(entry.path());
    for (const auto& [path, owner] : PathsNamedIn(code)) {
      if (inNoLayout.contains(path) || !IsLaidOut(owner)) continue;
      EXPECT_TRUE(IsInALayout(path)) << entry.path() << " looks for " << path;
      ++found;
    }
  }
  EXPECT_GT(found, 300);
}
