/*
 * Fills the list of worlds and its rows. Both SetScrollView methods take worlds from
 * NetworkManager's lst_world, and Show drops those of other categories before it gives the rest to
 * the base class. A row works on its own copy of a world, in which it corrects a badge or state
 * out of range. A click on the row asks for confirmation, and only a yes calls SendServerSelect.
 */
#include "entry/worlds/ui_server_scroll_view_kestrix.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/worlds/ui_server_select_kestrix.h"
#include "net/network_manager.h"
#include "net/server_requests.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_ServerScrollItemKestrix);
COMPONENT(UI_ServerScrollViewKestrix);

namespace {

// Sprites and texts for a world's badge, and sprites for its state. Badges and states count from 1.
constexpr std::array serverEventSpriteNames{"Label_NewServer", "Label_RecommendServer", "Label_NormalServer",
                                            "Label_TestServer", "Label_EventServer"};
constexpr std::array serverEventLabelNames{"IDS_Server_New", "IDS_Server_Recommend", "IDS_Server_Normal",
                                           "IDS_Server_Test", "IDS_Server_Event"};
constexpr std::array serverStateSpriteNames{"UI/prefab/ATL_Common/btn_regular_01",
                                            "UI/prefab/ATL_Common/btn_regular_02_2",
                                            "UI/prefab/ATL_Common/btn_regular_02"};
constexpr int noBadge = 0, normalBadge = 3;

} // namespace

void UI_ServerScrollItemKestrix::Describe(Kind<UI_ServerScrollItemKestrix>& kind) {
  using Self = UI_ServerScrollItemKestrix;
  kind.Widget("LabelServerName", &Self::nameLabel);
  kind.Widget("SpriteEvent", &Self::eventSprite);
  kind.Widget("SpriteEvent/Label", &Self::eventLabel);
  kind.Widget("SpriteIsCharacter", &Self::characterMark);
  kind.Widget("SpriteState", &Self::stateSprite);
  kind.Operation("OnClickEnterServer", &Self::OnClickEnterServer);
}

void UI_ServerScrollItemKestrix::SetScrollItem(const RES_WorldEntity& resWorldEntity) {
  worldEntity = resWorldEntity;
  std::int32_t &badge = worldEntity.eventTab, &state = worldEntity.worldStatus;
  // Keeps badge - 1 a valid index below, while 0 stays and hides the badge. With five sprites, a
  // badge of 7 becomes 3 and takes the element at index 2.
  if (badge < noBadge || badge > std::ssize(serverEventSpriteNames)) badge = normalBadge;
  if (state < 1 || state > std::ssize(serverStateSpriteNames)) state = 1;

  nameLabel->SetText(worldEntity.worldname);
  eventSprite->Object().SetActive(badge != noBadge);
  if (badge != noBadge) {
    eventSprite->SetName(serverEventSpriteNames[badge - 1]);
    eventLabel->SetText(Text(serverEventLabelNames[badge - 1]));
  }
  // UI_ServerSelectKestrix::OnServerList removes entries without a nickname from this list, so
  // they don't count for the mark.
  characterMark->SetActive(std::ranges::count(NetworkManager::instance().lst_account_world,
                                              worldEntity.worldIdx,
                                              &RES_AccountWorldListEntity::worldIdx) > 0);
  CommonMethod::SetSprite(stateSprite, serverStateSpriteNames[state - 1]);
}

void UI_ServerScrollItemKestrix::OnClickEnterServer() const {
  // The lambda holds a copy of the world, so a yes enters the world named in the question even if
  // this row shows another one by then.
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text("IDS_SERVER_Select"),
       .text = Text("IDS_choice_ServerList", worldEntity.worldname),
       .yes = Text("IDS_System_Button_Accept"),
       .no = Text("IDS_System_Button_Cancel"),
       .onYes = [world = worldEntity] { CommonMethod::SendServerSelect(world.worldIdx, world.worldname); }});
}

void UI_ServerScrollViewKestrix::Describe(Kind<UI_ServerScrollViewKestrix>& kind) {
  kind.Extends<UI_ScrollViewBase>();
}

void UI_ServerScrollViewKestrix::SetScrollView(int worldCategoryIndex, bool initialized) {
  // Both methods share the caller's flag: whichever runs first initializes the list, and the other
  // must not do it again.
  if (!initialized) Initialize();
  const auto& worlds = NetworkManager::instance().lst_world;
  Show({worlds.rbegin(), worlds.rend()}, worldCategoryIndex);
}

void UI_ServerScrollViewKestrix::SetScrollView(int worldCategoryIndex, bool initialized, int viewidx) {
  if (!initialized) Initialize();
  const auto& worlds = NetworkManager::instance().lst_world;
  const auto world = std::ranges::find(worlds, viewidx, &RES_WorldEntity::worldIdx);
  // Show filters this world too, so with a category that isn't its own the list becomes empty.
  if (world != worlds.end()) Show({*world}, worldCategoryIndex);
}

void UI_ServerScrollViewKestrix::Show(std::vector<RES_WorldEntity> worlds, int category) {
  // Compares the result of TabOf instead of the raw country, so worlds of a category without a
  // name appear under the first one.
  std::erase_if(worlds, [category](const RES_WorldEntity& world) {
    return UI_ServerSelectKestrix::TabOf(world) != category;
  });
  SetListInfo(std::move(worlds));
  Reset();
}
