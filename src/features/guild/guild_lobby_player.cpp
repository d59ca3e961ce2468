#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "world/windows/ui_world_map_nick_name.h"

#include "core/global_util.h"

namespace {

constexpr float below = 0.2f; // the plate hangs under its marker

constexpr int luck = 60;
struct Title {
  int first; // from this number on
  std::string_view name;
};
constexpr Title titles[] = {{51, "만인지하"}, {41, "천하제일"}, {31, "무림사황"}, {21, "십대고수"},
                            {11, "백대고수"}, {6, "강호초출"},  {0, "신출내기"}};

std::string_view AnyTitle() {
  const int number = Random(0, luck);
  return std::ranges::find_if(titles, [number](const Title& title) { return number >= title.first; })->name;
}

} // namespace

// Somebody who only stands in a lobby: a plate over his head has his object's name, and any title.
class GuildLobbyPlayer : public Component {
 public:
  static void Describe(Kind<GuildLobbyPlayer>& kind) {
    kind.Widget("NickName", &GuildLobbyPlayer::nickNameT);
  }

  void OnStart() override {
    nickNameLabel = GlobalUtil::CreateNickName();
    if (!nickNameLabel) return;
    nickNameT->SetLocalPosition(nickNameT->LocalPosition() - Vec3(0, below, 0));
    const auto plate = nickNameLabel->Get<UI_WorldMapNickName>();
    plate->SetInfo(UI_WorldMapNickName::LobbyInfo{Object().name, std::string(AnyTitle())});
    plate->SetTargetPos(nickNameT);
  }
  void OnDestroy() override {
    if (nickNameLabel) nickNameLabel->Destroy();
  }

 private:
  Ref<SceneObject> nickNameT, nickNameLabel;
};
COMPONENT(GuildLobbyPlayer);
