#include "core/global_util.h"
#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "tables/local_text.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

constexpr float below = 0.2f; // the plate hangs under its marker

// How likely each title is, in sixtieths.
constexpr std::array shares{6, 5, 10, 10, 10, 10, 9};

std::string AnyTitle() {
  int draw = Random(0, 60), title = 0;
  while (draw >= shares[static_cast<std::size_t>(title)]) draw -= shares[static_cast<std::size_t>(title++)];
  return Text(fmt::format("IDS_GuildLobby_Title_{}", title + 1));
}

} // namespace

// A figure that only stands in a guild's lobby. The plate above its head shows the name of its object, and a
// random title.
class GuildLobbyPlayer : public Component {
 public:
  static void Describe(Kind<GuildLobbyPlayer>& kind) {
    kind.Widget("NickName", &GuildLobbyPlayer::nickNameT);
  }
  void OnStart() override { SetName(); }
  void OnDestroy() override {
    if (nickNameLabel) nickNameLabel->Destroy();
  }

 private:
  void SetName() {
    nickNameLabel = GlobalUtil::CreateNickName();
    if (!nickNameLabel) return;
    nickNameT->SetLocalPosition(nickNameT->LocalPosition() - Vec3(0, below, 0));
    const std::string& name = Object().name;
    const auto plate = nickNameLabel->Get<UI_WorldMapNickName>();
    plate->SetInfo(UI_WorldMapNickName::LobbyInfo{HasLocalText(name) ? Text(name) : name, AnyTitle()});
    plate->SetTargetPos(nickNameT);
  }

  Ref<SceneObject> nickNameT, nickNameLabel;
};
COMPONENT(GuildLobbyPlayer);
